// What follows a level that has ended: sounds, windows and, where a window can't be had, the way home.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Engine.h"

namespace Game {

class Granted;

namespace LevelEnding {

void FadeOutSounds();
void HoldSounds();   // until the level runs again
void PlayVictory();  // over softer music
void RestoreMusic();
Task<> ShowAdvert(AdPlacement placement);  // when one is due; nothing should happen unseen behind it
Task<> OfferToContinue();                  // after a loss
Task<> ShowWin(Granted rewards);
Task<> GoToTown();

}  // namespace LevelEnding

}  // namespace Game
