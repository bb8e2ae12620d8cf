// The player among the best of the world.
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankController.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/EconomyWorld.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// The player is known to the ranking by the id "me", so a test can place him in a list by giving
// an entry that id.
class WorldRanking : public EconomyWorld {
protected:
    WorldRanking() { Profile<PlayerProfile>()->BackendId = "me"; }
    // So many players, the best with that figure and each with one less.
    static std::vector<UserLeaderboardEntry> Players(int count, int best) {
        // Players(3, 10) gives p0 with 10, p1 with 9 and p2 with 8, at positions 1 to 3.
        std::vector<UserLeaderboardEntry> players;
        for (int i = 0; i < count; ++i) {
            UserLeaderboardEntry& one = players.emplace_back();
            one.UserId = Format("p{0}", i);
            one.StatValue = best - i;
            one.Position = i + 1;
        }
        return players;
    }
};

TEST_F(WorldRanking, AlwaysHasThePlayerWithWhatHeHasNow) {
    struct Case {
        int Count, Best, Own, Size, Rank;
    };
    // With 10, 9 and 8 in the list, an own 9 comes after the equal one, at rank 3 of 4. Among a
    // hundred players from 500 down to 401, an own 5 is added as number 101, while 450 takes rank
    // 52 and the list stays at 100 because the last one drops out.
    for (auto [count, best, own, size, rank] :
         {Case{0, 0, 0, 1, 1}, {3, 10, 9, 4, 3}, {100, 500, 5, 101, 101}, {100, 500, 450, 100, 52}}) {
        GlobalRankController ranking;
        // Before a result has been processed the player has no rank, which is told as -1.
        EXPECT_EQ(ranking.GetRankNum("me"), -1);
        Profile<PlayerBehaviorProfile>()->CollectCustomerHearts = own;
        // The pull says which figure is ranked; the list it would have fetched is handed over by
        // the next call.
        ranking.PullRankDataByTypeInGlobal(RankMethod::Hearts).Detach();  // nobody answers
        ranking.ProcessResult(Players(count, best));
        EXPECT_EQ(ranking.RankList().size(), static_cast<size_t>(size));
        EXPECT_EQ(ranking.GetRankNum("me"), rank) << "of equal ones he is the later";
        EXPECT_EQ(ranking.PlayerInfo().StatValue, own);
    }
}

TEST_F(WorldRanking, MovesHimFromWhereTheServerLastSawHim) {
    // The figures are 40, 39, 38 and 37, and the last of them is the player's old one. His present
    // 41 must count instead, which puts him before p0.
    auto players = Players(4, 40);
    players[3].UserId = "me";
    Profile<PlayerBehaviorProfile>()->CollectCustomerHearts = 41;
    GlobalRankController ranking;
    ranking.PullRankDataByTypeInLocal(RankMethod::Hearts).Detach();
    ranking.ProcessResult(players);
    EXPECT_EQ(ranking.GetRankNum("me"), 1);
    EXPECT_EQ(ranking.GetRankNum("p0"), 2);
}

// Another one may live at home.
TEST(WorldRankingWindow, ShowsThePlayerWithThePetThatHeTakesIntoLevels) {
    constexpr int Corgi = 26001001, Shorthair = 26001002;
    // The pet at home always differs from the expected one, so showing the wrong profile field
    // would fail. With no pet for levels, none may appear.
    for (auto [atHome, inLevels, shown] : {std::tuple{Corgi, Shorthair, "Pet_Shorthair(Clone)"},
                                           {Shorthair, Corgi, "Pet_Corgi(Clone)"},
                                           {Corgi, 0, ""}}) {
        // A game of its own for each case, so that no window or pet is left from the one before.
        GameWindows game;
        Profile<PlayerProfile>()->HomePetId = atHome;
        Profile<PlayerProfile>()->LevelPetId = inLevels;
        EXPECT_EQ(GlobalRankController().PlayerInfo().PetId, inLevels);
        auto window = game.Open<GlobalRankWindow>();
        game.Pass(3);
        // The pet is found by the start of its name among the children of the holder's target.
        // Without a target or such a child the name stays empty, as the third case expects.
        auto place = window->Content()->Need<UIGraph>("RoleInfo/PetNode")->Content().As<UIHolder>();
        std::string pet;
        if (place->Target())
            for (const auto& part : place->Target()->Children())
                if (part->Name().starts_with("Pet_")) pet = part->Name();
        EXPECT_EQ(pet, shown);
    }
}

TEST(WorldRankingWindow, SaysWhyItIsEmptyWithoutNetwork) {
    GameWindows game;
    auto window = game.Open<GlobalRankWindow>();
    ASSERT_TRUE(window);
    game.Pass(5);  // the tip is gone by then
    EXPECT_FALSE(window->Content()->Need("RankPanel/Note")->Text().empty());
}

}  // namespace
}  // namespace Game
