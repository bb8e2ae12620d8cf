/*
 * Turns the outcome of a match into whole rating points, with a factor that a table can give by
 * rating.
 */
#include "Game/RestaurantPK/DuelRating.h"

#include <algorithm>
#include <cmath>

#include "Game/Rating/EloRating.h"

namespace Game {

int KFactorOf(int rating, const std::vector<RestaurantPKScoreFactor>& rows) {
    constexpr int Usual = 32;
    if (rows.empty()) return Usual;
    // Limits are exclusive and rows must rise: with limits 1000 and 2000, a rating of 1000 takes
    // the second row.
    auto found = std::ranges::find_if(rows, [rating](const auto& row) { return row.ScoreLimit > rating; });
    return found == rows.end() ? rows.back().Factor : found->Factor;
}

int DuelRatingChange(int own, int opponent, int kFactor, RestaurantPKResult result) {
    auto rating = result == RestaurantPKResult::Win    ? EloRating::WinRating
                  : result == RestaurantPKResult::Fail ? EloRating::LoseRating
                                                       : EloRating::DrawRating;
    const auto change = static_cast<float>((rating(own, opponent, kFactor) - own).ToDouble());
    // Rounds away from zero: 0.2 gives 1, -0.2 gives -1, and 0 stays 0.
    return static_cast<int>(change >= 0 ? std::ceil(change) : std::floor(change));
}

}  // namespace Game
