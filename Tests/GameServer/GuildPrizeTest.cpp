// What a guild brings while games are killed and answers get lost: whenever that happens, it is paid, and once.
#include "Game/Activity/LeftPresents.h"
#include "Game/Claims/Claims.h"
#include "Game/Common/Energy/EnergyProfile.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildEditController.h"
#include "Game/Guild/GuildGiftsController.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/TeamTournament.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/EconomyWorld.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/GuildTest.h"

namespace GameServer {
namespace {

// Plays one guild member whose game is killed, or whose answers are lost, at awkward moments, and
// compares what the device holds with what was due. Start stands for a new launch: it drops the
// guild's caches, restarts the device from its disk, signs in and fetches the event and the guild.
// IsHeard lets the server do something and loses the answer. Most tests do one of these, call
// Start once or more and expect the balance to move by the exact amount and then to stay.
// Here.Time has to be set before Start, which copies it to the game's clock.
class GuildPrize : public GuildTest {
protected:
    static constexpr int64_t Day = 86400;
    static constexpr int Chocolate = 12010011;  // one of the stages has it
    struct Device : EconomyWorld {
        using EconomyWorld::Balance;
        using EconomyWorld::Gem;
        using EconomyWorld::Phone;
        using EconomyWorld::Restart;
        using EconomyWorld::Use;
        // Device is itself a test fixture, here used as a plain member, and without this body it
        // would be abstract.
        void TestBody() override {}
    } Mine;
    const Person Me = Come("Me");
    // Members are made in the order they are declared, so Me exists by the time the guild is
    // founded.
    const int Team = Found(Me);

    template <class T>
    T Wait(Task<T> task) {
        // The result may only be taken from a finished task, so frames go by until it is done.
        WaitUntil([&] { return task.IsDone(); });
        return task.await_resume();
    }
    // Nothing is left but what the disk has.
    void Start() {
        GuildManager::Instance().ReleaseCache();
        // The manager outlives the restart, so whatever it holds in memory has to be dropped by
        // hand.
        GuildManager::Instance().EventController = nullptr;
        Mine.Restart();
        Mine.Phone.NetworkNow = NetworkKind::Local;
        Mine.Use<CurrencyConfig>("1100100 Type=Gem\n1101000 Type=GuildCoin\n1100300 Type=CityCoin\n1100400");
        Mine.Use<GuildConfig>("GuildCreateSpend 50\nHelpGetCoin 4");
        Settings::Set("GameServer", Here.Address());
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
        Profile<PlayerProfile>()->BackendId = Me.Id;
        BackendSession::Instance().Ticket = Me.Ticket;
        Handle<GuildChestsProfile> cupboard = Profile<GuildChestsProfile>();  // has tests of its own
        cupboard->IsDataFetched = true;
        cupboard->LastUpdateTime = TimeKit::GetServerTimeUtc();
        Task<> known = Event()->GetNewEvent();
        // Start returns only when both fetches are over, because the tests use the event and the
        // guild right after it.
        WaitUntil([&] { return known.IsDone(); });
        EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    }
    // The server does it, and the line is dead before the game hears so.
    template <class T>
    bool IsHeard(std::function<Task<T>()> ask) {
        BackendSession::Instance().Ticket = Me.Ticket;
        BadLine line;
        line.LeadTo(Here.Address());
        // Once an answer is lost the line leads to a port where nobody listens, so trying again
        // can't rescue the request.
        line.Losing = [&line] { line.LeadTo("http://127.0.0.1:1"); };
        Settings::Set("GameServer", line.Address());
        const bool isHeard(Wait(ask()));
        // Without this, a request that never got through would look just like one whose answer was
        // lost.
        EXPECT_EQ(line.Lost, 1);
        Settings::Set("GameServer", Here.Address());
        return isHeard;
    }
    // Goes straight to the server, so the game knows nothing of the score until it fetches again.
    // The event's id comes from the game's profile, which is why a Start has to come first. 3000
    // points are enough for the first two stages.
    void BringPoints() {
        auto points = Of<UpdateTeamTournamentUserScoreRequest>(Team);
        points.EventId = Event()->EventId;
        points.Score = 3000;
        EXPECT_EQ(Try(Me, ServerHttpApi::UpdateTeamTournamentUserScore, points), 0);
    }
    static int Held(int booster) { return Profile<ConsumablesProfile>()->GetCount(booster); }
    int Xp() { return Ask(Me, ServerHttpApi::GetTeamLobby)->TeamLobby->TeamProfile.Xp; }
    static GuildManager& Guild() { return GuildManager::Instance(); }
    static Handle<GuildTournamentProfile> Event() { return Profile<GuildTournamentProfile>(); }
    // Start replaces the controller, so it is looked up at each use and not kept across a restart.
    static std::shared_ptr<GuildEventController> Table() { return GuildManager::Instance().EventController; }
};

TEST_F(GuildPrize, IsPaidOnceWheneverTheGameIsKilled) {
    int64_t friday = Monday + 4 * Day;
    for (int frames : {0, 1, 2, 3, 5, 8, 13, 40}) {
        // Every pass gets a tournament of its own. The first one plays on the Friday 11 days after
        // Monday and is settled three days later.
        friday += 7 * Day;
        Here.Time = friday + 3600;
        Start();
        BringPoints();

        Here.Time = friday + 3 * Day + 3600;
        Start();
        EXPECT_EQ(Event()->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
        // Worked out before the claim, as the one right balance whether the claim is finished
        // before the kill or after it.
        const auto after = Mine.Balance(Device::Gem) + Table()->GetSettlementRewardsByRank(0).at(0).Amount;
        // Nobody waits for the claim, so the number of frames decides how far it gets before the
        // next Start cuts it off.
        Table()->ClaimLeaderBoardReward().Detach();
        Rest(frames);

        Start();
        // A claim that got through must be known from the flag after the restart; only otherwise
        // does the player ask again.
        if (!Event()->LeaderBoardRewardHasClaimed) Wait(Table()->ClaimLeaderBoardReward());
        EXPECT_TRUE(Event()->LeaderBoardRewardHasClaimed);
        EXPECT_EQ(Mine.Balance(Device::Gem), after) << "killed after " << frames << " frames";
        Rest(2);
        Start();
        EXPECT_EQ(Event()->GetStatus(), ActivityStatus::Unavailable);
        EXPECT_EQ(Mine.Balance(Device::Gem), after);
    }
}

TEST_F(GuildPrize, WhatTheServerCountedUnheardComesWithTheNextStartAndOnce) {
    constexpr int GuildCoin = 1101000;
    const Person ann = Come("Ann");
    Join(ann, Team);
    Start();
    auto mine = Ask(Me, ServerHttpApi::SendHeartHelpRequest, Of<SendHeartHelpRequestRequest>(Team));
    auto hers = Ask(ann, ServerHttpApi::SendHeartHelpRequest, Of<SendHeartHelpRequestRequest>(Team));
    ASSERT_TRUE(mine && hers);
    auto help = Of<SendHeartHelpRequest>(Team);
    help.MsgId = mine->MsgId;
    EXPECT_EQ(Try(ann, ServerHttpApi::SendHeartHelp, help), 0);
    auto work = Of<AddTeamXpRequest>(Team);
    work.AddXp = 2000;
    EXPECT_EQ(Try(ann, ServerHttpApi::AddTeamXp, work), 0) << "a new level, with presents for all";
    // The ticket is shared and the last request was Ann's, so without this the inbox would be
    // asked for in her name.
    BackendSession::Instance().Ticket = Me.Ticket;
    GuildGiftsController inbox;
    // The lambda is a temporary that lives until Wait returns, so the coroutine can use its
    // captures to the end. Kept apart from the Wait call, it would have to be stored first.
    Wait([&]() -> Task<bool> {
        co_await inbox.PullDataRequest();
        co_return true;
    }());
    auto presents = inbox.GetMessagesByType(GuildGiftsPage::Gift);
    ASSERT_FALSE(presents.empty());
    // Gives 0 for an item that isn't among the rewards, so one sum fits claims that bring coins,
    // gems or neither.
    auto amountIn = [](const std::vector<Reward>& rewards, int item) {
        auto found = std::ranges::find(rewards, item, &Reward::Id);
        return found == rewards.end() ? 0 : found->Amount;
    };

    using Asking = std::function<Task<ServerAnswer<Granted>>()>;
    // A copy, because Start releases the cache it comes from.
    const auto weekly = Guild().GuildMainCache->TeamWeeklyRewards->Rewards;
    int64_t coins = Mine.Balance(GuildCoin), gems = Mine.Balance(Device::Gem);
    // Each claim is paired with what it should bring. The 4 coins for helping are the HelpGetCoin
    // of the config in Start.
    const std::pair<std::vector<Reward>, Asking> claims[] = {
        {weekly, [] { return Guild().GuildClaimWeeklyReward(); }},
        {presents[0]->Gifts, [&] { return Guild().GuildChatClaimMessage(presents[0]); }},
        {{{GuildCoin, 4}}, [&] { return Guild().GuildChatHelpTarget(hers->MsgId); }}};
    for (const auto& [brings, ask] : claims) {
        EXPECT_FALSE(IsHeard<ServerAnswer<Granted>>(ask));
        // Nothing may be booked on a guess: the coins come only with the next start.
        EXPECT_EQ(Mine.Balance(GuildCoin), coins);
        coins += amountIn(brings, GuildCoin);
        gems += amountIn(brings, Device::Gem);
        // The first start must bring the missing reward, and the second must not bring it again.
        for (const char* start : {"the next one", "the one after it"}) {
            Start();
            EXPECT_EQ(Mine.Balance(GuildCoin), coins) << start;
            EXPECT_EQ(Mine.Balance(Device::Gem), gems) << start;
        }
    }
    EXPECT_FALSE(Claims::TakeLate().IsEmpty()) << "and the town shows it";
    EXPECT_FALSE(IsHeard<bool>([&] { return Guild().GuildChatHeartClaim(mine->MsgId, 1); }));
    // A heart goes to the stored energy and not to a currency, so it is looked for there: none
    // while unheard, one after the start.
    EXPECT_EQ(Profile<EnergyProfile>()->EnergyCacheNum, 0);
    Start();
    EXPECT_EQ(Profile<EnergyProfile>()->EnergyCacheNum, 1);
}

TEST_F(GuildPrize, AGuildFoundedUnheardCostsItsPrice) {
    // The fixture has already made him the leader of a guild, and he has to be out of it to found
    // another.
    EXPECT_EQ(Try(Me, ServerHttpApi::LeaveTeam, Of<LeaveTeamRequest>(Team)), 0);
    Start();
    // Adds the difference, which may be negative, so that he has exactly 70 gems.
    Profile<CurrencyProfile>()->AddCurrencyNumById(Device::Gem, 70 - Mine.Balance(Device::Gem));
    GuildEditController founding;
    founding.GetGuildDataFromCache();
    founding.EditGuild->Name = "Late kitchen";
    founding.EditGuild->Type = "Open";
    EXPECT_FALSE(IsHeard<bool>([&] { return founding.SubmitGuildEditData(); }));
    EXPECT_EQ(Mine.Balance(Device::Gem), 70);
    for (int start : {1, 2}) {
        Start();
        EXPECT_TRUE(Guild().IsLeaderInGuild());
        // The price is the 50 of GuildCreateSpend: 70 - 50 = 20 after the first start, and still
        // 20 after the second.
        EXPECT_EQ(Mine.Balance(Device::Gem), 20) << start;
    }
}

TEST_F(GuildPrize, ExperienceWaitsForTheServerAndCountsOnce) {
    Start();
    const int before = Xp();
    // Nobody listens there, so both amounts have to wait on the device, and survive the restart
    // too.
    Settings::Set("GameServer", "http://127.0.0.1:1");
    Guild().AddGuildExperience(30);
    Rest(30);
    Guild().AddGuildExperience(5);
    Rest(30);
    Start();
    // Stops at the first growth it sees, so the next line holds only if the 30 and the 5 are both
    // in by then.
    WaitUntil([&] { return Xp() > before; });
    EXPECT_EQ(Xp(), before + 35);

    // The task returns false in any case; what counts here is IsHeard's own check that an answer
    // was lost.
    EXPECT_FALSE(IsHeard<bool>([]() -> Task<bool> {
        Guild().AddGuildExperience(7);
        while (Guild().IsBringingExperience()) co_await NextFrame();
        co_return false;
    }));
    // The server has counted the 7 but the game doesn't know. Bringing the 2 must not count the 7
    // again: 35 + 7 + 2 = 44 in all.
    Guild().AddGuildExperience(2);
    WaitUntil([] { return !Guild().IsBringingExperience(); });
    Start();
    // Time for a second delivery to show itself, if there were one.
    Rest(50);
    EXPECT_EQ(Xp(), before + 35 + 7 + 2);
}

TEST_F(GuildPrize, IsNotAskedForWithStandingsFromBeforeTheCount) {
    Here.Time = Monday + 11 * Day + 3600;
    Start();
    BringPoints();
    // Fetches the standings while the tournament is still running.
    Wait(Table()->InitEventData());

    Here.Time = Here.Time + 3 * Day;
    // Moves the game's clock along with the server's but without a Start, so the controller still
    // has the old standings although the event counts as settled.
    TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
    ASSERT_EQ(Event()->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
    EXPECT_FALSE(Wait(Table()->ClaimLeaderBoardReward()));
    // The refused claim must leave the flag alone, or the good one below could no longer be made.
    EXPECT_FALSE(Event()->LeaderBoardRewardHasClaimed);
    Wait(Table()->InitEventData());
    auto prize = Wait(Table()->ClaimLeaderBoardReward());
    ASSERT_TRUE(prize);
    EXPECT_FALSE(prize->IsEmpty());
}

// The stages that nobody tapped come with the prize, also to whoever was away while others took its place.
TEST_F(GuildPrize, WaitsForWhoeverWasAway) {
    constexpr int GuildCoin = 1101000;
    int64_t friday = Monday + 4 * Day;
    for (int weeksAway : {0, 1, 3}) {
        SCOPED_TRACE(weeksAway);
        friday += 7 * Day;
        Here.Time = friday + 3600;
        Start();
        BringPoints();
        Start();  // the game hears of the score
        ASSERT_EQ(Event()->Score, 3000);
        // Puts the score on the disk, as the next Start keeps nothing else.
        GameSave::StoreCacheFile(true);  // he puts his phone away
        const std::vector<Reward> prize = Table()->GetSettlementRewardsByRank(0);
        int coins = 0, chocolate = 0;
        // What is due is the prize for the rank and both stages reached, none of which has been
        // tapped.
        for (const std::vector<Reward>& rewards :
             {prize, Table()->GetStageRewards()[0].RewardsList, Table()->GetStageRewards()[1].RewardsList})
            for (const Reward& reward : rewards) {
                coins += reward.Id == GuildCoin ? reward.Amount : 0;
                chocolate += reward.Id == Chocolate ? reward.Amount : 0;
            }
        const auto before = std::pair(Mine.Balance(GuildCoin), Held(Chocolate));

        friday += weeksAway * 7 * Day;
        // With no week away it is the Monday after the tournament, and he claims by himself.
        // Otherwise a later tournament is already running, and the rewards must come without a
        // claim.
        Here.Time = friday + (weeksAway ? 0 : 3 * Day) + 3600;
        Start();
        if (weeksAway == 0) Wait(Table()->ClaimLeaderBoardReward());
        // An EventId of -1 means that nothing is owed any more. The comparison lets too many coins
        // through as well, so that the exact check below reports them.
        WaitUntil([&] { return Mine.Balance(GuildCoin) >= before.first + coins && Event()->Owed.EventId == -1; });
        for (int start : {1, 2}) {
            EXPECT_EQ(Mine.Balance(GuildCoin), before.first + coins) << start;
            EXPECT_EQ(Held(Chocolate), before.second + chocolate) << start;
            Rest(50);
            Start();
        }
    }
}

// The answer may get lost, and the next tournament may have begun by the next start.
TEST_F(GuildPrize, BringsTheStagesAlsoToWhoIsKilledBeforeItIsThere) {
    int64_t friday = Monday + 4 * Day + 3600;
    for (int frames : {0, 1, 3, 40}) {
        Here.Time = friday;
        Start();
        BringPoints();
        Here.Time = friday + 3 * Day;
        Start();
        const int before = Held(Chocolate);
        Table()->ClaimLeaderBoardReward().Detach();
        Rest(frames);
        // Moves on to the next tournament before the restart; the next pass then plays in that
        // same one.
        Here.Time = friday += 7 * Day;
        Start();
        Rest(40);
        EXPECT_EQ(Held(Chocolate), before + 1) << "killed after " << frames << " frames";
    }
}

TEST_F(GuildPrize, OwesNoStageThatWasKeptWhenALaterOneTookItsPlace) {
    Here.Time = Monday + 4 * Day + 3600;
    Start();
    BringPoints();
    Here.Time += 3 * Day;
    Start();
    ASSERT_TRUE(Table()->HasResults());
    // With the server out of reach, what is owed can't be fetched, and stays to be looked at.
    Settings::Set("GameServer", "http://127.0.0.1:1");
    InGameEvent later{.ActivityName = Event()->ActivityName, .EventId = Event()->EventId + 2};
    later.Config = Json::Parse("{}");
    Event()->OnServerDataFetched(&later);
    EXPECT_EQ(Event()->Owed.EventId, later.EventId - 2);
    // Both stages are already noted as claimed, since their rewards are kept on the device among
    // the left presents.
    EXPECT_EQ(Event()->Owed.ClaimedStages.size(), 2u);
    EXPECT_FALSE(Profile<LeftPresentsProfile>()->Rewards.empty());
}

}  // namespace
}  // namespace GameServer
