/*
 * Computes ratings by the Elo formula with a bonus on top. The three functions for a win, a loss
 * and a draw go through CalculateElo and return the first player's half, so the opponent's factor
 * doesn't matter to them.
 */
#include "Game/Rating/EloRating.h"

#include <cmath>

namespace Game {
namespace {

const Decimal ScoreWin = 1, ScoreLose = 0, ScoreDraw = Decimal(1) / 2;

Decimal Expect(const Decimal& own, const Decimal& other) {
    // Equal ratings give 0.5; being 400 points ahead gives 1 / 1.1, about 0.91.
    return Decimal(1) / (Decimal(1) + Decimal::FromDouble(std::pow(10, (other - own).ToDouble() / 400.0)));
}

}  // namespace

std::pair<Decimal, Decimal> EloRating::PredictResult(const Decimal& a, const Decimal& b) {
    return {Expect(a, b), Expect(b, a)};
}

std::pair<Decimal, Decimal> EloRating::CalculateElo(const Decimal& a, const Decimal& b, const Decimal& scoreA,
                                                    const Decimal& scoreB, int kFactorA, int kFactorB) {
    auto [expectedA, expectedB] = PredictResult(a, b);
    // Two players at 1500 with factor 32: the winner gets 16 + 10 and has 1526, the loser has
    // 1484, and a draw gives both 1505.
    return {a + kFactorA * (scoreA - expectedA) + VFactor * scoreA,
            b + kFactorB * (scoreB - expectedB) + VFactor * scoreB};
}

Decimal EloRating::WinRating(const Decimal& a, const Decimal& b, int kFactorA) {
    return CalculateElo(a, b, ScoreWin, ScoreLose, kFactorA, KFactor).first;
}
Decimal EloRating::LoseRating(const Decimal& a, const Decimal& b, int kFactorA) {
    return CalculateElo(a, b, ScoreLose, ScoreWin, kFactorA, KFactor).first;
}
Decimal EloRating::DrawRating(const Decimal& a, const Decimal& b, int kFactorA) {
    return CalculateElo(a, b, ScoreDraw, ScoreDraw, kFactorA, KFactor).first;
}

}  // namespace Game
