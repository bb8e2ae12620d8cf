#include "Tests/GameServer/DuelKitchen.h"

namespace GameServer {
namespace {

TEST_F(DuelKitchen, BothSeeTheSameResult) {
    Begin();
    EXPECT_NEAR(Duel()->RemainingTime(), 120, 8);
    ASSERT_TRUE(Cook(60, [] { return Match().SelfRestaurantScore() > 0; }));
    Ben.Earn(50);
    ASSERT_TRUE(Cook(10, [] { return Match().OpponentRestaurantScore() == 50; }));
    Photograph("DuelRuns");
    ASSERT_TRUE(Cook(130, [] { return Match().IsLevelEnd; }));
    ASSERT_TRUE(Live(10, [&] { return Ben.Heard.contains(MatchmakingOpCode::SMsgGameEnd); }));
    EXPECT_EQ(Ben.Scores(MatchmakingOpCode::SMsgGameEnd), std::pair(50, Match().SelfRestaurantScore()));
    EXPECT_EQ(Match().SelfRestaurantScore(), Duel()->SelfRestaurantTotalScore()) << "her last coins counted";
    EXPECT_EQ(Match().PKResult, RestaurantPKResult::Win);
}

}  // namespace
}  // namespace GameServer
