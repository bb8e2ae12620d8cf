// Where the player's way leads next: to a level, to the next city, or to what is left to do while more is being built.
// The button over the town and each "Go" of a task follow it.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct CityEntry;
struct LevelEntry;

namespace Road {

const LevelEntry* NextLevel();   // in this city; null when all are won, or the restaurant is still to be built
const CityEntry* NextCity();     // null when it is still to be built, too
int LastRestaurant(int cityId);  // the number of the last one with a kitchen; 0: none
Task<> GoOn();

}  // namespace Road

}  // namespace Game
