#include "Game/RestaurantPK/DuelRating.h"

#include <cmath>

#include "Game/Rating/EloRating.h"

namespace Game {

int DuelRatingChange(int own, int opponent, int kFactor, RestaurantPKResult result) {
    auto rating = result == RestaurantPKResult::Win    ? EloRating::WinRating
                  : result == RestaurantPKResult::Fail ? EloRating::LoseRating
                                                       : EloRating::DrawRating;
    const auto change = static_cast<float>((rating(own, opponent, kFactor) - own).ToDouble());
    return static_cast<int>(change >= 0 ? std::ceil(change) : std::floor(change));
}

}  // namespace Game
