// What a duel does to a rating, in whole points. The game and its server work it out alike.
#pragma once

#include <vector>

#include "Game/RestaurantPK/DuelTypes.h"

namespace Game {

// How far one match moves a rating below the limit.
struct RestaurantPKScoreFactor {
    int ScoreLimit = 0;
    int Factor = 0;
    RECORD(RestaurantPKScoreFactor, ScoreLimit, Factor)
};

// By the first row that fits; beyond all limits by the last.
int KFactorOf(int rating, const std::vector<RestaurantPKScoreFactor>& rows);
int DuelRatingChange(int own, int opponent, int kFactor, RestaurantPKResult result);

}  // namespace Game
