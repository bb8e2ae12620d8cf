// What follows from the ids of restaurants, levels, devices and dishes, so that nobody writes it into tables.
#pragma once

#include "Game/Common/DataConfiguration/AuthoredTables.h"

namespace RestaurantRows {

// Region and CityId of every row that says none; a level's places in its restaurant, its city and the whole game; and
// the groups of dishes, with their devices and the dishes in written order.
void Complete(Game::AuthoredTables& tables);

// Once the rows have been checked: levels are played in the order of their ids, wherever they stand, and a restaurant
// without extra levels gets them from its own ones.
void Finish(const Game::AuthoredTables& tables);

}  // namespace RestaurantRows
