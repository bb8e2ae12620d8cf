// What developers do to a running game, whether by the debug window, by --setting or in a test.
#pragma once

#include "Game/Engine.h"

namespace Game {
enum class LevelResult : int;
enum class LevelType : int;
}  // namespace Game

namespace Game::Developers {

void Give(int itemId, int amount);  // and shows it
void JumpToLevel(int levelId);      // its player has won all levels before it and none after
void RaiseKitchen(int region, int delta);
void LiveIn(int cityId);
void TravelTo(int cityId);  // nothing happens while the city isn't on the device
void BeginAnew();           // as a new player
void PassTime(int hours);   // on the game's own clock; the server keeps its time

void ChooseLevel(int levelId, LevelType type);  // what the kitchen plays next, without boosters
void EndLevel(LevelResult result);              // the one that runs, so that what follows can be seen

}  // namespace Game::Developers
