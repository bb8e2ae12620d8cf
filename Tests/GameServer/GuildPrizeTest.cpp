// The prize of a tournament while games are killed: whenever that happens, it is paid, and once.
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Server/DataModels/TeamTournament.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/EconomyWorld.h"
#include "Tests/GameServer/GuildTest.h"

namespace GameServer {
namespace {

class GuildPrize : public GuildTest {
protected:
    struct Device : EconomyWorld {
        using EconomyWorld::Balance;
        using EconomyWorld::Gem;
        using EconomyWorld::Phone;
        using EconomyWorld::Restart;
        void TestBody() override {}
    } Mine;
    const Person Me = Come("Me");
    const int Team = Found(Me);

    template <class T>
    T Wait(Task<T> task) {
        WaitUntil([&] { return task.IsDone(); });
        return task.await_resume();
    }
    // Nothing is left but what the disk has.
    void Start() {
        GuildManager::Instance().ReleaseCache();
        GuildManager::Instance().EventController = nullptr;
        Mine.Restart();
        Mine.Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("GameServer", Here.Address());
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
        Profile<PlayerProfile>()->BackendId = Me.Id;
        BackendSession::Instance().Ticket = Me.Ticket;
        Task<> known = Event()->GetNewEvent();
        WaitUntil([&] { return known.IsDone(); });
        EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    }
    static Handle<GuildTournamentProfile> Event() { return Profile<GuildTournamentProfile>(); }
    static std::shared_ptr<GuildEventController> Table() { return GuildManager::Instance().EventController; }
};

TEST_F(GuildPrize, IsPaidOnceWheneverTheGameIsKilled) {
    constexpr int64_t Day = 86400;
    int64_t friday = Monday + 4 * Day;
    for (int frames : {0, 1, 2, 3, 5, 8, 13, 40}) {
        friday += 7 * Day;
        Here.Time = friday + 3600;
        Start();
        auto points = Of<UpdateTeamTournamentUserScoreRequest>(Team);
        points.EventId = Event()->EventId;
        points.Score = 3000;
        EXPECT_EQ(Try(Me, ServerHttpApi::UpdateTeamTournamentUserScore, points), 0);

        Here.Time = friday + 3 * Day + 3600;
        Start();
        EXPECT_EQ(Event()->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
        const auto after = Mine.Balance(Device::Gem) + Table()->GetSettlementRewardsByRank(0).at(0).Amount;
        Table()->ClaimLeaderBoardReward().Detach();
        Rest(frames);

        Start();
        if (!Event()->LeaderBoardRewardHasClaimed) Wait(Table()->ClaimLeaderBoardReward());
        EXPECT_TRUE(Event()->LeaderBoardRewardHasClaimed);
        EXPECT_EQ(Mine.Balance(Device::Gem), after) << "killed after " << frames << " frames";
        Rest(2);
        Start();
        EXPECT_EQ(Event()->GetStatus(), ActivityStatus::Unavailable);
        EXPECT_EQ(Mine.Balance(Device::Gem), after);
    }
}

}  // namespace
}  // namespace GameServer
