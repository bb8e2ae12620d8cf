// What comes between the built restaurant and its first guest. A window that can't be had is left out.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct LevelInfo;

namespace LevelOpening {

void PayHeart(const LevelInfo& level);           // unless a pet saves it
Task<> ShowMissionCard(const LevelInfo& level);  // of levels with special guests
Task<> ShowGoal(const LevelInfo& level);         // ends when its icons have flown to the display
void OfferLessons(const LevelInfo& level);       // the tutorial takes the first that it hasn't given yet

}  // namespace LevelOpening

}  // namespace Game
