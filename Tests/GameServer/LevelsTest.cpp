// What a player has reached arrives, however far he has come.
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/Server/DataModels/LevelRecord.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/DataModels/Team.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

struct Levels : OnlineTest {
    bool Upload(const std::string& player, int levels) {
        auto results = As<UpdateBackendStatisticsRequest>(player);
        results.Statistics = {{"Levels", levels}, {"Stars", 3 * levels}};
        return Ask(ServerHttpApi::UpdateBackendStatistics, results).has_value();
    }
};

TEST_F(Levels, OfTheServerAreThoseOfTheGame) {
    GameWindows game;
    game.Phone.NetworkNow = NetworkKind::Local;
    const std::string ann = LogIn("phone").PlayerId;
    const auto& levels = Config<LevelConfig>().AllEntries();
    EXPECT_TRUE(Upload(ann, static_cast<int>(levels.size())));
    EXPECT_FALSE(Upload(ann, static_cast<int>(levels.size()) + 1));
    for (const LevelEntry& level : levels) {
        auto record = As<UpdateLevelRecordRequest>(ann);
        record.LevelId = level.Id;
        record.LevelGoal = level.LevelGoal();
        record.LevelRecord = 1;
        EXPECT_TRUE(Ask(ServerHttpApi::UpdateLevelRecord, record)) << level.Id;
    }
}

TEST_F(Levels, OfTheTownsCooksAreNearEverybodys) {
    auto question = As<GetLeaderboardRequest>(LogIn("phone").PlayerId);
    question.StatisticName = "Levels";
    question.MaxResultsCount = 100;
    const auto ranking = Ask(ServerHttpApi::GetLeaderboard, question)->Leaderboard;
    for (auto [from, to] : {std::pair{1, 5}, {5, 10}, {10, 20}, {20, 40}, {40, 80}, {80, 160}, {160, 1000}})
        EXPECT_TRUE(std::ranges::any_of(ranking, [&](const auto& cook) {
            return cook.StatValue >= from && cook.StatValue <= to;
        })) << from;
    // A guild shows its members as the ranking does.
    GetTeamDetailsRequest guild;
    guild.TeamId = 1;
    const auto members = Ask(ServerHttpApi::GetTeamDetails, guild)->TeamMembers;
    EXPECT_EQ(members.size(), 4u);
    for (const TeamMemberProfile& member : members)
        EXPECT_EQ(member.Levels, std::ranges::find(ranking, member.UserId, &UserProfile::UserId)->StatValue);
}

}  // namespace
}  // namespace GameServer
