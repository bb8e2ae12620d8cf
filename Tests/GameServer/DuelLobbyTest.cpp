#include "Tests/GameServer/DuelLobby.h"

namespace GameServer {
namespace {

constexpr const char *Lobby = "RestaurantPKMainWindow", *Search = "RestaurantPKMatchmakingWindow";

TEST_F(DuelLobby, WhoIsAloneCooksAgainstACookOfTheTown) {
    ASSERT_TRUE(Duels()->IsActiveStatus());
    ComeToTown();
    OpenLobby();
    Play(1);
    Photos("Lobby");
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    ASSERT_TRUE(Sees(Search));
    Play(1);
    Photos("Search");
    Here.Time += 15;
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    EXPECT_TRUE(Until([&] { return match->QueryOpponentData() != nullptr; }));
    EXPECT_TRUE(Until([&] { return match->LevelEntry != nullptr; }));
    Play(2);
    Photos("Found");
    EXPECT_TRUE(Until([] { return Scene::Active().Name() == "GameScene"; }));
    EXPECT_EQ(ChosenLevel().LevelType, LevelType::RestaurantPK);
}

}  // namespace
}  // namespace GameServer
