#include "Game/RestaurantPK/Match/ResultScore.h"

#include <gtest/gtest.h>

#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {
namespace {

TEST(DuelResultScore, BarsMeetWhereTheScoresSayAndNobodyLosesAllOfIt) {
    for (auto [self, opponent, meeting] : {std::tuple{300, 300, 0.5f},
                                           {0, 0, 0.5f},
                                           {0, 90, 0.15f},
                                           {90, 0, 0.85f},
                                           {950, 50, 0.85f},
                                           {1000, 600, 0.625f}})
        EXPECT_FLOAT_EQ(GetProgressBarValue(self, opponent), meeting) << self << " to " << opponent;
}

// What is left when everything else is told is what dishes have earned, whatever the record says about that.
TEST(DuelResultScore, DetailsFillAQuarterAtMostBeforeTheEarningsCome) {
    const auto stages =
        GetResultScoreStages({.Score = 1000, .Combo = 150, .Tips = 200, .PetAssist = 100, .Earnings = 7, .Skill = 50},
                             {.Score = 600, .Combo = 50, .Tips = 100, .PetAssist = 50});
    const int totals[][2] = {{100, 50}, {150, 50}, {350, 150}, {500, 200}, {1000, 600}};
    const float fills[][2] = {{0.05f, 0.025f}, {0.075f, 0.025f}, {0.175f, 0.075f}, {0.25f, 0.1f}, {0.625f, 0.375f}};
    for (size_t i = 0; i < stages.size(); ++i) {
        EXPECT_EQ(stages[i].Self.Total, totals[i][0]) << i;
        EXPECT_EQ(stages[i].Opponent.Total, totals[i][1]) << i;
        EXPECT_FLOAT_EQ(stages[i].Self.Fill, fills[i][0]) << i;
        EXPECT_FLOAT_EQ(stages[i].Opponent.Fill, fills[i][1]) << i;
    }
    EXPECT_EQ(stages.back().Self.Score, 500);
    EXPECT_EQ(stages.back().Opponent.Score, 400);
}

// A heart thief may have taken more than pet and tips have brought.
TEST(DuelResultScore, WhatSkillsTakeAwayEmptiesNoBar) {
    const auto stages = GetResultScoreStages({.Score = 100, .Combo = 10, .Skill = -40}, {.Score = 100});
    EXPECT_EQ(stages[1].Self.Total, -40);
    EXPECT_EQ(stages[1].Self.Fill, 0);
    EXPECT_EQ(stages.back().Self.Score, 130);
}

}  // namespace
}  // namespace Game
