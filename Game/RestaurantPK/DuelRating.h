// What a duel does to a rating, in whole points. The game and its server work it out alike.
#pragma once

#include "Game/RestaurantPK/DuelTypes.h"

namespace Game {

int DuelRatingChange(int own, int opponent, int kFactor, RestaurantPKResult result);

}  // namespace Game
