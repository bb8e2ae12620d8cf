// What follows from the ids of restaurants, levels, devices and dishes, so that nobody writes it into tables.
#pragma once

#include "Game/Common/DataConfiguration/AuthoredTables.h"

namespace RestaurantRows {

// Region and CityId of every row that says none; a level's places in its restaurant, its city and the whole game; and
// the groups of dishes, with their devices and the dishes in written order.
void Complete(Game::AuthoredTables& tables);

// Each restaurant's rows may stand in a file of its own. Levels are played in the order of their ids.
void Sort(const Game::AuthoredTables& tables);

}  // namespace RestaurantRows
