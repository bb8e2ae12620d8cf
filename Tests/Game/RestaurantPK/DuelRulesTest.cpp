#include <gtest/gtest.h>

#include <numeric>

#include "Engine/Core/Random.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKScoreProgressBar.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffect.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillNode.h"

namespace Game {

TEST(DuelRules, NobodyLosesAllOfTheBar) {
    struct {
        int Self, Opponent;
        float Share;
    } cases[] = {{0, 0, 0.5f},   {70, 70, 0.5f}, {60, 40, 0.6f}, {0, 10, 0.15f},
                 {10, 0, 0.85f}, {1, 99, 0.15f}, {99, 1, 0.85f}, {1 << 30, 1 << 30, 0.5f}};
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(RestaurantPKScoreProgressBar::GetSelfShare(c.Self, c.Opponent), c.Share)
            << c.Self << " " << c.Opponent;
}

TEST(DuelRules, ABlackHoleHelpsWhoIsBehind) {
    struct {
        int Self, Opponent, Least, Most;
    } cases[] = {{400, 1000, 240, 240}, {100, 300, 80, 80},  {450, 500, 80, 119},
                 {0, 50, 50, 50},       {500, 200, 80, 119}, {9, 0, 0, 0}};
    for (const auto& c : cases)
        for (int i = 0; i < 50; ++i) {
            const int value = RestaurantPKSkillNode::GetBlackHoleSkillValue(c.Self, c.Opponent);
            EXPECT_GE(value, c.Least) << c.Self << " " << c.Opponent;
            EXPECT_LE(value, c.Most) << c.Self << " " << c.Opponent;
        }
}

TEST(DuelRules, NoPointIsLostOnItsWay) {
    for (int points : {0, 3, 60, 100, 777})
        for (float seconds : {0.0f, 1.0f, 2.0f}) {
            const std::vector<int> portions = BlackHolePoints::Portions(points, seconds);
            EXPECT_EQ(std::accumulate(portions.begin(), portions.end(), 0), points);
            EXPECT_GE(std::ranges::min(portions), 0);
            EXPECT_EQ(portions.size(), seconds == 0 ? 1u : static_cast<size_t>(seconds * 10));
        }
}

}  // namespace Game
