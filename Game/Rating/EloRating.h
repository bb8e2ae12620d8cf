// What a duel does to a player's rating: the usual step towards the result that wasn't expected, and a present of up to
// ten points for who has won or drawn. Nothing is rounded here.
#pragma once

#include <utility>

#include "Engine/Data/Decimal.h"
#include "Game/Engine.h"

namespace Game::EloRating {

inline constexpr int KFactor = 32;  // of the opponent
inline constexpr int VFactor = 10;

// Between 0 and 1 for each of the two.
std::pair<Decimal, Decimal> PredictResult(const Decimal& a, const Decimal& b);
// Their new ratings. A score is 1 for a win, 0 for a loss and a half for a draw.
std::pair<Decimal, Decimal> CalculateElo(const Decimal& a, const Decimal& b, const Decimal& scoreA,
                                         const Decimal& scoreB, int kFactorA, int kFactorB);

// The new rating of a.
Decimal WinRating(const Decimal& a, const Decimal& b, int kFactorA);
Decimal LoseRating(const Decimal& a, const Decimal& b, int kFactorA);
Decimal DrawRating(const Decimal& a, const Decimal& b, int kFactorA);

}  // namespace Game::EloRating
