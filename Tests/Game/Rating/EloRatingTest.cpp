/*
 * Checks win, loss and draw ratings against a table of worked numbers, and then two results that
 * must be exact.
 */
#include "Game/Rating/EloRating.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

TEST(EloRatingTest, AWinAgainstAStrongerPlayerCountsMost) {
    // With K 0 a win still gives 10, a draw 5 and a loss 0. Equal players at K 32 move by 16: 1000
    // + 16 + 10 = 1026, 1000 - 16 = 984.
    struct {
        int Own, Other, K;
        double Win, Lose, Draw;
    } cases[] = {{1000, 1000, 32, 1026, 984, 1005},
                 {1200, 1000, 32, 1217.6881, 1175.6881, 1196.6881},
                 {1000, 1200, 32, 1034.3119, 992.3119, 1013.3119},
                 {1500, 900, 0, 1510, 1500, 1505}};
    for (const auto& c : cases) {
        EXPECT_NEAR(EloRating::WinRating(c.Own, c.Other, c.K).ToDouble(), c.Win, 0.00005);
        EXPECT_NEAR(EloRating::LoseRating(c.Own, c.Other, c.K).ToDouble(), c.Lose, 0.00005);
        EXPECT_NEAR(EloRating::DrawRating(c.Own, c.Other, c.K).ToDouble(), c.Draw, 0.00005);
    }
    EXPECT_EQ(EloRating::WinRating(1000, 1000, 32), 1026) << "exactly";
    EXPECT_EQ(EloRating::PredictResult(1000, 1000).second, Decimal(1) / 2);
}

}  // namespace
}  // namespace Game
