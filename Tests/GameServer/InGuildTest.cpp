// A player's game in a guild, on the real server, with others beside it.
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildCheckInController.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildEditController.h"
#include "Game/Guild/GuildGiftsController.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildRankController.h"
#include "Game/Guild/GuildSearchController.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/EconomyWorld.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/GuildTest.h"

namespace GameServer {
namespace {

// Plays one player's guild life through the game's own managers and controllers against the
// running server, while others act beside it by direct calls. The session ticket is shared by
// everybody in the process, so the player's calls start from Guild(), which puts the right one
// back. JoinAnn brings a test to the point where guild data, chat and socket are ready. BeReached
// cuts the server off and BadLine loses its answers; the tests then compare the game's caches and
// balances with what the server really did.
class InGuild : public GuildTest {
protected:
    // A test fixture used as a plain member. The using lines open up members that are otherwise
    // closed to outsiders, and the empty TestBody is there because the class could not be created
    // without one.
    struct Device : EconomyWorld {
        using EconomyWorld::Balance;
        using EconomyWorld::Count;
        using EconomyWorld::Gem;
        using EconomyWorld::Phone;
        using EconomyWorld::Use;
        void TestBody() override {}
    } Mine;
    const Person Me = Come("Me");

    InGuild() {
        Mine.Phone.NetworkNow = NetworkKind::Local;
        // The game takes over the server's time, so that both mean the same day when it comes to
        // checking in.
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
        // The player came by way of Come and not through the game's login, so the profile has to
        // be told by hand who is playing.
        Profile<PlayerProfile>()->BackendId = Me.Id;
        Profile<PlayerProfile>()->PlayerName = "Me";
        BeReached(true);
    }
    // Nothing is expected to listen on port 1 of this machine, so calls fail quickly instead of
    // hanging.
    void BeReached(bool isReached) { Settings::Set("GameServer", isReached ? Here.Address() : "http://127.0.0.1:1"); }
    // Lets the game run until the task is done and hands out its result. The check marks a task
    // that did not end as a failure.
    template <class T>
    T Wait(Task<T> task) {
        WaitUntil([&] { return task.IsDone(); });
        EXPECT_TRUE(task.IsDone());
        return task.await_resume();
    }
    // My game asks in my name, whoever asked last.
    GuildManager& Guild() {
        BackendSession::Instance().Ticket = Me.Ticket;
        return GuildManager::Instance();
    }
    // Ann's guild, with me in it and its chat open.
    int JoinAnn() {
        const int team = Found(Ann);
        EXPECT_TRUE(Wait(Guild().GuildJoinRequest(team)));
        EXPECT_TRUE(Wait(Guild().GetPlayerGuildData()));
        EXPECT_TRUE(Wait(Guild().GetGuildChatData()));
        // This only begins to connect, so the open line has to be waited for. Guild and chat are
        // loaded before, and the short rest lets the news of the joining arrive before a test
        // begins to count.
        GuildWebSocketHandle::Instance().SocketInit(Me.Id);
        WaitUntil([] { return GuildWebSocketHandle::Instance().SocketStatus(); });
        Rest(30);
        return team;
    }
    // What people have said; the town's own cooks chat, too.
    std::vector<std::string> Shown() {
        std::vector<std::string> texts;
        // The type is asked first, because only a TEXT message is read as MsgText.
        for (const auto& message : Guild().GuildChatCache->ChatList())
            if (message->MsgType == MsgTypes::TEXT && !IsCook(message->SenderId))
                texts.push_back(ReadContent<MsgText>(*message)->Text);
        return texts;
    }
    using Texts = std::vector<std::string>;
    const Person Ann = Come("Ann");
};

TEST_F(InGuild, APlayerFoundsLeadsAndLeavesOne) {
    EXPECT_TRUE(Wait(Guild().GetPlayerGuildData()));
    EXPECT_FALSE(Guild().PlayerHasGuild());
    GuildEditController founding;
    // With no guild in the cache the controller is left with HasGuild false, and submitting then
    // founds a guild. The same call further down, made with a guild, edits it.
    founding.GetGuildDataFromCache();
    EXPECT_FALSE(founding.HasGuild);
    founding.EditGuild->Name = "Soup kitchen";
    founding.EditGuild->Type = "Close";
    Mine.Use<GuildConfig>("GuildCreateSpend 50");
    // Adding the difference brings the balance to exactly 49, one short of the price. Two more
    // make 51, and the 1 left after paying 50 also shows that the refused try cost nothing.
    Profile<CurrencyProfile>()->AddCurrencyNumById(Device::Gem, 49 - Mine.Balance(Device::Gem));
    EXPECT_FALSE(Wait(founding.SubmitGuildEditData()));
    Profile<CurrencyProfile>()->AddCurrencyNumById(Device::Gem, 2);
    EXPECT_TRUE(Wait(founding.SubmitGuildEditData()));
    EXPECT_EQ(Mine.Balance(Device::Gem), 1);
    EXPECT_TRUE(Wait(Guild().GetPlayerGuildData()));
    EXPECT_TRUE(Guild().IsLeaderInGuild());
    EXPECT_EQ(Profile<GuildInformationProfile>()->CacheTeamId, Guild().TeamId());

    GuildEditController editing;
    editing.GetGuildDataFromCache();
    editing.EditGuild->Name = "Cake kitchen";
    // The controller works on a copy, so the cached guild keeps its old name until the change has
    // been submitted.
    EXPECT_EQ(Guild().GuildMainCache->MyTeamInfo->Name, "Soup kitchen");
    EXPECT_TRUE(Wait(editing.SubmitGuildEditData()));
    EXPECT_EQ(Guild().GuildMainCache->MyTeamInfo->Name, "Cake kitchen");
    EXPECT_TRUE(std::exchange(Guild().GuildInfoNeedRefresh, false));

    const Person ben = Come("Ben");
    const int team = Guild().TeamId();
    // The guild is closed, so people have to apply. Ann applies before Ben, which the order of the
    // list below depends on. Try gives 0 for success.
    EXPECT_EQ(Try(Ann, ServerHttpApi::RequestTeams, {.Teams = {team}}), 0);
    EXPECT_EQ(Try(ben, ServerHttpApi::RequestTeams, {.Teams = {team}}), 0);
    auto requests = Wait(Guild().GetGuildRequestJoinList(team));
    ASSERT_TRUE(requests && requests->size() == 2);
    EXPECT_EQ(requests->front()->UserId, ben.Id) << "the newest first";
    EXPECT_TRUE(Wait(Guild().GuildDenyJoinRequest(ben.Id)));
    EXPECT_TRUE(Wait(Guild().GuildAcceptJoinRequest(Ann.Id)));
    EXPECT_EQ(Guild().GetPlayerName(Ann.Id), "Ann");
    // Handing over takes away my own right to remove people, so the same player who could admit
    // Ann a moment ago cannot put her out.
    EXPECT_TRUE(Wait(Guild().GuildTransferLeader(Ann.Id)));
    EXPECT_FALSE(Wait(Guild().GuildKitOutMember(Ann.Id))) << "she leads now";

    // A leave that did not reach the server must not be believed: the team stays in the cache.
    // Only the successful one drops the cache, after which TeamId gives -1.
    BeReached(false);
    EXPECT_FALSE(Wait(Guild().GuildLeaveRequest()));
    EXPECT_EQ(Guild().TeamId(), team);
    BeReached(true);
    EXPECT_TRUE(Wait(Guild().GuildLeaveRequest()));
    EXPECT_FALSE(Guild().GuildMainCache);
    EXPECT_EQ(Guild().TeamId(), -1);
}

TEST_F(InGuild, AnApplicantMayHaveGoneElsewhere) {
    const int soup = Found(Ann, "Close", "Soup kitchen");
    const Person ben = Come("Ben");
    Found(ben, "Open", "Cake kitchen");
    EXPECT_TRUE(Wait(Guild().GuildRequestJoinRequest({soup})));
    // Part of the name in small letters is enough to find "Cake kitchen", and the other kitchen
    // must not turn up.
    auto found = Wait(GuildSearchController::GetGuildByName("cake"));
    ASSERT_TRUE(found && found->size() == 1);
    EXPECT_FALSE(Wait(Guild().GuildJoinRequest(soup))) << "it is closed";
    EXPECT_TRUE(Wait(Guild().GuildJoinRequest(found->front()->TeamId)));
    EXPECT_TRUE(Wait(Guild().GetPlayerGuildData()));
    EXPECT_EQ(Guild().GuildMainCache->MyTeamInfo->Name, "Cake kitchen");
    auto board = Wait(GuildRankController::GetGuildRankInGlobal());
    ASSERT_TRUE(board);
    EXPECT_TRUE(std::ranges::count(*board, soup, &TeamBasicProfile::TeamId));
}

TEST_F(InGuild, WhoIsRemovedHearsItAtOnceOrWhenHeComesBack) {
    const int team = JoinAnn();
    // The counting has to start before the removal, or the message could pass unnoticed.
    auto closed = Mine.Count(MessageKey::GuildSystem_CloseActiveWindow);
    // Leaving and removing are one request: UserId names who goes, and the session tells who asks.
    // Sent by Ann, the leader, it puts me out.
    auto remove = Of<LeaveTeamRequest>(team);
    remove.UserId = Me.Id;
    EXPECT_EQ(Try(Ann, ServerHttpApi::LeaveTeam, remove), 0);
    WaitUntil([&] { return *closed > 0; });
    EXPECT_EQ(*closed, 1);
    EXPECT_EQ(Profile<GuildInformationProfile>()->CacheTeamId, -1);

    Wait(Guild().GuildJoinRequest(team));
    Wait(Guild().GetPlayerGuildData());
    EXPECT_EQ(Guild().TeamId(), team);
    // With the line closed nobody can tell the game, so it goes on naming the old team until the
    // next load finds out.
    GuildWebSocketHandle::Instance().SocketClose();
    Guild().ReleaseCache();
    EXPECT_EQ(Try(Ann, ServerHttpApi::LeaveTeam, remove), 0);
    EXPECT_EQ(Guild().TeamId(), team) << "as far as the game knows";
    EXPECT_TRUE(Wait(Guild().GetPlayerGuildData()));
    EXPECT_FALSE(Guild().PlayerHasGuild());
    EXPECT_EQ(Profile<GuildInformationProfile>()->CacheTeamId, -1);
}

TEST_F(InGuild, TheChatsLineComesBackAfterAnErrorUnlessItWasClosed) {
    JoinAnn();
    auto& line = GuildWebSocketHandle::Instance();
    // The first round lets the line recover by itself; the second closes it after the failure,
    // which must call off the next try.
    for (bool isClosed : {false, true}) {
        line.SocketClose();
        BeReached(false);
        // The address is out of reach at this point, so the connecting is bound to fail and leaves
        // the line neither open nor connecting.
        line.SocketInit(Me.Id);
        EXPECT_TRUE(line.SocketIsConnecting());
        WaitUntil([&] { return !line.SocketIsConnecting(); });
        EXPECT_FALSE(line.SocketStatus());
        if (isClosed) line.SocketClose();
        BeReached(true);
        // 32 steps of 0.1 make 3.2 of game time, enough for the next try to begin. The server can
        // be reached again by then, so only the closed line may stay idle.
        for (int i = 0; i < 32; ++i) Frame::Step(0.1);
        EXPECT_EQ(line.SocketIsConnecting(), !isClosed);
        WaitUntil([&] { return !line.SocketIsConnecting(); });
        EXPECT_EQ(line.SocketStatus(), !isClosed);
    }
}

TEST_F(InGuild, WhatIsSaidStandsThereOnceAndOnlyIfItWasHeard) {
    const int team = JoinAnn();
    // Held as a task and not waited for at once, so that the chat can be looked at while the
    // answer is still on its way.
    auto saying = Guild().GuildChatSendMessage(MsgTypes::TEXT, "Who has salt?");
    EXPECT_EQ(Shown(), Texts{"Who has salt?"}) << "before the server has answered";
    EXPECT_TRUE(Wait(saying));
    Say(Ann, team, "I do");
    WaitUntil([&] { return Shown().size() > 1; });
    // Three sends fail in turn: the server is out of reach, the phone has no network, and the type
    // is not one a player may send. None may leave anything in the chat.
    BeReached(false);
    EXPECT_FALSE(Wait(Guild().GuildChatSendMessage(MsgTypes::TEXT, "Thanks")));
    BeReached(true);
    Mine.Phone.NetworkNow = NetworkKind::None;
    EXPECT_FALSE(Wait(Guild().GuildChatSendMessage(MsgTypes::TEXT, "Thanks")));
    Mine.Phone.NetworkNow = NetworkKind::Local;
    EXPECT_FALSE(Wait(Guild().GuildChatSendMessage(MsgTypes::PURCHASE, "Forged")));
    EXPECT_EQ(Shown(), (Texts{"Who has salt?", "I do"}));

    // The server now sends the same messages that the game already shows. They must not stand
    // there twice, and asking for older ones adds nothing, as there are none.
    EXPECT_TRUE(Wait(Guild().GetGuildChatData()));
    EXPECT_EQ(Shown(), (Texts{"Who has salt?", "I do"}));
    EXPECT_TRUE(Wait(Guild().GetMoreGuildChatData()));
    EXPECT_EQ(Shown().size(), 2u);
}

TEST_F(InGuild, HeartsComeAndGoByTheChat) {
    const int team = JoinAnn();
    auto asked = Wait(Guild().GuildChatRequestHeart());
    ASSERT_TRUE(asked);
    const int mine = asked->MsgId;
    auto help = Of<SendHeartHelpRequest>(team);
    help.MsgId = mine;
    EXPECT_EQ(Try(Ann, ServerHttpApi::SendHeartHelp, help), 0);
    // Looks the message up by its id each time and keeps no pointer, since the list changes as
    // news comes in. The result is empty once the message is gone.
    auto request = [&] {
        const ChatMessages& all = Guild().GuildChatCache->ChatList();
        auto found = std::ranges::find(all, mine, &TeamMessage::MsgId);
        return found == all.end() ? std::nullopt : ReadContent<MsgHeartHelp>(**found);
    };
    WaitUntil([&] { return !request()->Helpers.empty(); });
    EXPECT_EQ(request()->Helpers, Texts{Ann.Id});

    // The answer comes later and by way of the profile, so the flag has to be waited for.
    Guild().CheckGuildShowRedPoint();
    auto profile = Profile<GuildInformationProfile>();
    WaitUntil([&] { return profile->NeedShowHeartCanClaimRedPoint; });
    EXPECT_TRUE(profile->NeedShowHeartCanClaimRedPoint);
    // Ann has given one heart, so claiming one works once, and a second claim finds nothing left.
    EXPECT_TRUE(Wait(Guild().GuildChatHeartClaim(mine, 1)));
    EXPECT_FALSE(Wait(Guild().GuildChatHeartClaim(mine, 1)));
    EXPECT_TRUE(request()) << "four more can help";

    auto count = [&] { return Guild().GuildChatCache->ChatList().size(); };
    // Taken before Ann asks for hearts. Her message adds to the count, and helping her must bring
    // it back to this number.
    const size_t before = count();
    auto hers = Ask(Ann, ServerHttpApi::SendHeartHelpRequest, Of<SendHeartHelpRequestRequest>(team));
    ASSERT_TRUE(hers);
    WaitUntil([&] { return count() > before; });
    // Not waited for yet: while this help is under way, CanHelpTarget says no and a second help is
    // refused, although it names the same message.
    auto helping = Guild().GuildChatHelpTarget(hers->MsgId);
    EXPECT_FALSE(Guild().CanHelpTarget());
    EXPECT_FALSE(Wait(Guild().GuildChatHelpTarget(hers->MsgId))) << "one after the other";
    EXPECT_TRUE(Wait(helping));
    EXPECT_EQ(count(), before) << "the player has helped";
}

TEST_F(InGuild, ALostAnswerNeitherCostsNorPaysTwice) {
    Mine.Use<GuildConfig>("GuildCreateSpend 50\nCheckInCostByGem 15");
    Mine.Use<CurrencyConfig>("1100100 Type=Gem\n1101000 Type=GuildCoin");
    Profile<CurrencyProfile>()->AddCurrencyNumById(Device::Gem, 100 - Mine.Balance(Device::Gem));
    BadLine line;
    // The line stands between game and server. The game is given its address, and it passes
    // requests on to the real one.
    line.LeadTo(Here.Address());
    Settings::Set("GameServer", line.Address());
    GuildEditController founding;
    founding.GetGuildDataFromCache();
    founding.EditGuild->Name = "Soup kitchen";
    founding.EditGuild->Type = "Open";
    // The controller does not pass through Guild(), so this call is made just to put my ticket
    // into the session before founding.
    Guild();
    EXPECT_TRUE(Wait(founding.SubmitGuildEditData()));
    EXPECT_TRUE(Wait(Guild().GetPlayerGuildData()));
    GuildCheckInController checkIn;
    EXPECT_TRUE(Wait(checkIn.GetGuildCheckInData()));
    EXPECT_TRUE(Wait(checkIn.SetGuildCheckIn(CheckinTypes::CHECKIN_GEM)));
    // 35 are left, so each price was paid once although the game had to ask again.
    EXPECT_EQ(Mine.Balance(Device::Gem), 100 - 50 - 15);
    EXPECT_TRUE(Wait(Guild().GetGuildChatData()));
    EXPECT_TRUE(Wait(Guild().GuildChatSendMessage(MsgTypes::TEXT, "Hello")));
    EXPECT_TRUE(Wait(Guild().GetGuildChatData()));
    EXPECT_EQ(Shown(), Texts{"Hello"});
    // Three things were done that must not happen twice: the founding, the check-in and the
    // message. The number shows that answers really were lost, without which the test would prove
    // nothing.
    EXPECT_EQ(line.Lost, 3);
}

TEST_F(InGuild, WhatTheServerDidUnheardIsMadeUpForOnce) {
    Mine.Use<GuildConfig>("CheckInCostByGem 15");
    Mine.Use<CurrencyConfig>("1100100 Type=Gem\n1101000 Type=GuildCoin");
    constexpr int GuildCoin = 1101000;
    JoinAnn();
    Profile<CurrencyProfile>()->AddCurrencyNumById(Device::Gem, 40 - Mine.Balance(Device::Gem));
    auto ask = std::make_unique<GuildCheckInController>();
    Wait(ask->GetGuildCheckInData());
    BadLine line;
    line.LeadTo(Here.Address());
    line.Losing = [&line] { line.LeadTo("http://127.0.0.1:1"); };  // the second try fails as well
    Settings::Set("GameServer", line.Address());
    // The server has checked me in, but the game has heard nothing and takes no gems, so the 40
    // are still there. Both sides now disagree.
    EXPECT_FALSE(Wait(ask->SetGuildCheckIn(CheckinTypes::CHECKIN_GEM)));
    EXPECT_EQ(Mine.Balance(Device::Gem), 40);

    BeReached(true);
    // A new controller stands for the game after a restart. Loading the data shows it the
    // check-in, and it settles the account: 40 less 15 makes 25, and the coins are paid out.
    GuildCheckInController afterRestart;
    Wait(afterRestart.GetGuildCheckInData());
    const int64_t paid = Mine.Balance(GuildCoin);
    EXPECT_EQ(Mine.Balance(Device::Gem), 25);
    EXPECT_GT(paid, 0);
    EXPECT_FALSE(Wait(ask->SetGuildCheckIn(CheckinTypes::CHECKIN_GEM))) << "it is settled";
    // Loading once more must not settle a second time, so gems and coins stay as they were.
    Wait(afterRestart.GetGuildCheckInData());
    EXPECT_EQ(Mine.Balance(Device::Gem), 25);
    EXPECT_EQ(Mine.Balance(GuildCoin), paid);
}

TEST_F(InGuild, TheCheckInPaysOnceADayAndWithoutItsWindow) {
    Mine.Use<GuildConfig>("CheckInCostByGem 15");
    Mine.Use<CurrencyConfig>("1100100 Type=Gem\n1101000 Type=GuildCoin\n1100400");
    static constexpr int GuildCoin = 1101000;
    JoinAnn();
    auto profile = Profile<GuildInformationProfile>();
    Guild().CheckGuildShowRedPoint();
    WaitUntil([&] { return profile->GuildSignCanClaim; });
    EXPECT_TRUE(profile->GuildSignCanClaim);

    GuildCheckInController checkIn;
    EXPECT_TRUE(Wait(checkIn.GetGuildCheckInData()));
    EXPECT_TRUE(checkIn.CanCheckIn());
    EXPECT_TRUE(checkIn.GetCheckInReward(CheckinTypes::NOT_CHECKIN).empty());
    // Gives 0 if the rewards hold no guild coins, so that a stage without them can be added up
    // like the rest.
    auto coinsIn = [](const std::vector<Reward>& rewards) {
        auto coins = std::ranges::find(rewards, GuildCoin, &Reward::Id);
        return coins == rewards.end() ? 0 : coins->Amount;
    };
    const int coins = coinsIn(checkIn.GetCheckInReward(CheckinTypes::CHECKIN_GEM));
    EXPECT_GT(coins, 0);
    Profile<CurrencyProfile>()->AddCurrencyNumById(Device::Gem, 20 - Mine.Balance(Device::Gem));
    // A second controller sends the check-in and is destroyed while the answer is out. The payment
    // must arrive all the same: 20 less 15 leaves 5, and the coins come once.
    auto closed = std::make_unique<GuildCheckInController>();
    Wait(closed->GetGuildCheckInData());
    closed->SetGuildCheckIn(CheckinTypes::CHECKIN_GEM).Detach();
    closed.reset();
    WaitUntil([&] { return Mine.Balance(GuildCoin) > 0; });
    EXPECT_EQ(Mine.Balance(GuildCoin), coins);
    EXPECT_EQ(Mine.Balance(Device::Gem), 5);
    // This controller loaded its data before that check-in. Gems fail on the price, 5 against 15,
    // and the normal way fails because the day is used up.
    EXPECT_FALSE(Wait(checkIn.SetGuildCheckIn(CheckinTypes::CHECKIN_GEM))) << "too few gems";
    EXPECT_FALSE(Wait(checkIn.SetGuildCheckIn(CheckinTypes::CHECKIN_NORMAL))) << "once a day";

    // Loaded again, because the stages are measured by the points that the check-in has just
    // brought.
    EXPECT_TRUE(Wait(checkIn.GetGuildCheckInData()));
    int reached = coins, stages = 0;
    for (const CheckInStageReward& stage : checkIn.CheckinStage) {
        const bool isReached = stage.Stage <= checkIn.CheckinCache->CheckinPoints;
        // Every earlier stage has been claimed if it was reached, so something can be claimed now
        // only if this stage is reached. That holds as long as the stages come in rising order.
        EXPECT_EQ(checkIn.AnyRewardsCanClaim(), isReached);
        EXPECT_EQ(bool(Wait(checkIn.ClaimCheckinStageReward(stage.Stage))), isReached);
        EXPECT_FALSE(Wait(checkIn.ClaimCheckinStageReward(stage.Stage)));
        if (isReached) reached += coinsIn(stage.Rewards), ++stages;
    }
    // Without at least one stage reached, the loop would have tried refusals only.
    EXPECT_GT(stages, 0);
    EXPECT_EQ(Mine.Balance(GuildCoin), reached);

    BeReached(false);
    // A question that gets no answer must take the flag away and not leave the last answer
    // standing.
    Guild().CheckGuildShowRedPoint();
    WaitUntil([&] { return !profile->GuildSignCanClaim; });
    EXPECT_FALSE(profile->GuildSignCanClaim) << "nobody knows";
}

}  // namespace
}  // namespace GameServer
