// What a member does for the guild and gets for it, in a whole game on the real server.
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Guild/CompProgressGiftItem.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildDonateWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildRankWindow.h"
#include "Game/Guild/GuildSignWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Ads/ScriptedNetwork.h"
#include "Tests/Game/Photograph.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/GuildGame.h"

namespace GameServer {
namespace {

// Plays a member of Ann's guild through the real windows: a test opens one, taps its buttons, lets
// the game run and compares the purse on the device with what the server says. The helpers set a
// currency to an exact amount, clear away reward windows and ask the server about today's
// check-in. Waiting comes before most checks, since an answer or an animation may still be under
// way.
class GuildSign : public InAnnsGuild {
protected:
    template <class Window>
    void Show() {
        Windows().Open<Window>().Detach();
        ASSERT_TRUE(Sees(Window::ClassViewName));
        Until([this] { return In(Window::ClassViewName)->Need("BaseNode")->IsVisible(); });
    }
    // Until what was won has been looked at.
    void Tidy() {
        // Taps on until the reward window is gone and touches are accepted again. If no such
        // window has opened yet it may return at once, so a test that must see one waits for it
        // first.
        Until([this] {
            if (auto won = In("CommonRewardWindow")) Game.Tap(won);
            return !Windows().IsShowingWindow("CommonRewardWindow") && UITouchController::IsEnabled();
        });
    }
    static int64_t Has(int currency) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currency); }
    static void Own(int currency, int64_t amount) {
        // Adds the difference, which may be negative: with 100 in the purse, Own(Gem, 14) adds
        // -86.
        Profile<CurrencyProfile>()->AddCurrencyNumById(currency, amount - Has(currency));
    }
    // Asks the server and not the window, so it shows whether a check-in has really counted. A
    // refused request gives an empty TeamCheckin.
    TeamCheckin Today(const Person& person) {
        auto answer = Ask(person, ServerHttpApi::GetTeamCheckin, Of<GetTeamCheckinRequest>(Team));
        return answer ? answer->TeamCheckin : TeamCheckin();
    }
    // The ways to check in are 1 for free, 2 for a video and 3 for gems.
    Handle<UIComponent> Way(int type) {
        return In("GuildSignWindow")->Need<UIComponent>("BaseNode/CheckInList/Way" + std::to_string(type));
    }
};

TEST_F(GuildSign, WhoBringsTheBestPaysWhenTheServerAgreesAndOnce) {
    // The check-in costs 15 gems, as 40 become 25 below, so 14 are just one too few.
    Own(Gem, 14);
    Own(GuildCoin, 0);
    Show<GuildSignWindow>();
    Touch("GuildSignWindow", "BaseNode/CheckInList/Way3/DiamondBtn");
    Play(0.5);
    EXPECT_TRUE(Today(Me).CanCheckin) << "a gem is missing";

    Own(Gem, 40);
    Settings::Set("GameServer", "http://127.0.0.1:1");
    Touch("GuildSignWindow", "BaseNode/CheckInList/Way3/DiamondBtn");
    // Waits until the game has given up on the dead address; only then is it certain that no gems
    // were taken.
    Until([this] { return In("GuildSignWindow")->Page("Loading") == "Idle"; });
    EXPECT_EQ(Has(Gem), 40);
    EXPECT_TRUE(Way(3)->Need("DiamondBtn")->IsVisible()) << "to try again";

    BadLine line;
    // This line has no Losing callback, so after the lost answer it still leads to the server and
    // another try can get through.
    line.LeadTo(Here.Address());
    Settings::Set("GameServer", line.Address());
    Play(2);
    Touch("GuildSignWindow", "BaseNode/CheckInList/Way3/DiamondBtn");
    Until([] { return Has(GuildCoin) > 0; });
    EXPECT_EQ(line.Lost, 1);
    Settings::Set("GameServer", Here.Address());
    // 40 - 15: the price is taken once, although the first answer never arrived.
    EXPECT_EQ(Has(Gem), 25);
    EXPECT_EQ(Has(GuildCoin), 10);
    Tidy();
    EXPECT_EQ(Today(Me).CheckinType, CheckinTypes::CHECKIN_GEM);
    EXPECT_TRUE(Way(3)->Need("ImageSignedIn")->IsVisible());
    // One check-in uses up the day, so the free way is closed as well.
    EXPECT_TRUE(Way(1)->Need("SignedBtn")->IsVisible());
    EXPECT_FALSE(Way(1)->Need("FreeBtn")->IsVisible());
    Photograph("GuildSignDone");
}

TEST_F(GuildSign, WhatAllHaveBroughtOpensAPresentForWhoeverSaidHello) {
    Own(GuildCoin, 0);
    Show<GuildSignWindow>();
    // Looks the boxes up at every call, so a test doesn't hold on to old ones.
    auto gifts = [this] {
        return In("GuildSignWindow")
            ->Need<UIComponent>("BaseNode/CheckInTop/GiftsBox")
            ->ChildrenOf<CompProgressGiftItem>();
    };
    auto touch = [&](size_t gift) {
        // A tap is lost while touches are switched off, as they may be after the last reward.
        Until([] { return UITouchController::IsEnabled(); });
        Game.Tap(gifts()[gift]->Need("BoxImage"));
        Play(0.5);
    };
    ASSERT_EQ(gifts().size(), 4u);
    touch(0);  // the town's two cooks have brought six points
    EXPECT_EQ(Has(GuildCoin), 0) << "he hasn't said hello yet";
    // The last box hasn't been reached yet, so a tap only explains it.
    touch(3);
    EXPECT_TRUE(In("GuildSignWindow")->Need("BaseNode/CompRewardTip")->IsVisible()) << "what would be in it";
    Photograph("GuildSignTip");

    Touch("GuildSignWindow", "BaseNode/CheckInList/Way1/FreeBtn");
    Until([] { return Has(GuildCoin) == 2; });
    Tidy();
    touch(0);
    // 2 coins for the hello and 3 from the first box.
    EXPECT_TRUE(Until([] { return Has(GuildCoin) == 5; }));
    Tidy();
    EXPECT_FALSE(gifts()[0]->Need("BoxImage")->IsTouchable());
    // The server knows the first box as stage 3, not by its place in the row.
    EXPECT_EQ(Today(Me).ClaimedStages, std::vector{3});

    touch(2);
    Windows().DestroyAllWindows();  // before the answer
    // The third box brings 5 more coins although its window is gone. Touches must come back too,
    // with no window left to switch them on.
    EXPECT_TRUE(Until([] { return Has(GuildCoin) == 10; }));
    EXPECT_TRUE(Until([] { return UITouchController::IsEnabled(); }));
}

TEST_F(GuildSign, AVideoCountsOnceItWasSeen) {
    auto adverts = std::make_shared<ScriptedNetwork>();
    AdsProvider::Instance().Initialize(adverts);
    Own(GuildCoin, 0);
    Show<GuildSignWindow>();
    // The skipped video has to come first, since the watched one uses up the day's check-in.
    for (AdOutcome outcome : {AdOutcome::Skipped, AdOutcome::Watched}) {
        adverts->Outcome = outcome;
        Touch("GuildSignWindow", "BaseNode/CheckInList/Way2/AdsBtn");
        Play(1.5);
        EXPECT_EQ(Today(Me).CanCheckin, outcome == AdOutcome::Skipped);
    }
    EXPECT_TRUE(Until([] { return Has(GuildCoin) == 4; }));
    Tidy();
    Game.Tap(In("GuildSignWindow")->Need("BaseNode/CheckInTop/Pot"));
    Play(0.5);
    Photograph("GuildSignExplained");
}

TEST_F(GuildSign, ANewDayBeginsWhileTheWindowIsOpen) {
    // Two seconds before the day ends, on the server and on the device, so that the check-in still
    // belongs to the old day.
    Here.Time = Monday + 86400 - 2;
    TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
    Show<GuildSignWindow>();
    Touch("GuildSignWindow", "BaseNode/CheckInList/Way1/FreeBtn");
    Until([this] { return Way(1)->Need("ImageSignedIn")->IsVisible(); });
    Tidy();
    Here.Time = Monday + 86400 + 10;
    // The window stays open throughout, so it has to notice the new day by itself and offer the
    // free way again.
    EXPECT_TRUE(Until([this] { return Way(1)->Need("FreeBtn")->IsVisible(); }));
}

TEST_F(GuildSign, ADonationHasChangedHandsBeforeAnythingFlies) {
    constexpr int Organic = Boosters::OrganicFood;
    auto experience = [this] {
        auto guild = Ask(Ann, ServerHttpApi::GetTeamLobby);
        return guild->TeamLobby->TeamProfile.Xp;
    };
    auto left = [this](const std::string& panel) {
        return In("GuildDonateWindow")->Need("BaseNode/" + panel + "/PropDonateTimes")->Text();
    };
    auto donate = [this](const std::string& panel) { Touch("GuildDonateWindow", "BaseNode/" + panel + "/DonateBtn"); };
    // Taken from the server, so the growth checked later is what the guild really got.
    const int before = experience();
    Own(Gem, 12);
    Own(GuildCoin, 0);
    Profile<ConsumablesProfile>()->AddConsumable(Organic, 5 - Profile<ConsumablesProfile>()->GetCount(Organic));
    Show<GuildDonateWindow>();
    EXPECT_EQ(left("GemDonate"), "2 left");
    Game.Tap(In("GuildDonateWindow")->Need("BaseNode/Pot"));
    Play(0.5);
    Photograph("GuildDonateExplained");
    Game.Tap(In("GuildDonateWindow")->Need("BaseNode/Level"));
    Play(0.5);
    EXPECT_EQ(In("GuildDonateWindow")->Need("BaseNode/WeeklyGift/PropTip/Prop0/TextCount")->Text(), "x20");
    Photograph("GuildWeeklyGift");
    donate("GemDonate");
    // Checked with no Play after the tap: 12 - 5 gems are left and the 10 coins are there before
    // the animation has run.
    EXPECT_EQ(Has(Gem), 7);
    EXPECT_EQ(Has(GuildCoin), 10);
    Play(0.6);
    Photograph("GuildDonating");
    // Closing the windows in mid-flight must neither lose the experience, nor pay the coins twice,
    // nor leave touches switched off.
    Windows().DestroyAllWindows();
    EXPECT_TRUE(Until([] { return UITouchController::IsEnabled(); }));
    EXPECT_TRUE(Until([&] { return experience() == before + 30; }));
    EXPECT_EQ(Has(GuildCoin), 10);

    Show<GuildDonateWindow>();
    EXPECT_EQ(left("GemDonate"), "1 left");
    Game.Phone.NetworkNow = NetworkKind::None;
    donate("GemDonate");
    // Without a network nothing is taken, so the second donation of the day is still to be had
    // below.
    EXPECT_EQ(Has(Gem), 7) << "the guild wouldn't hear of it";
    Windows().DestroyAllWindows();
    Game.Phone.NetworkNow = NetworkKind::Local;
    Show<GuildDonateWindow>();
    donate("GemDonate");
    Tidy();
    // Two gem donations are allowed a day, and this was the second.
    EXPECT_FALSE(In("GuildDonateWindow")->Need("BaseNode/GemDonate/DonateBtn")->IsEnabled());

    // Read only now, so that the coins of both gem donations are already in it.
    const int64_t coins = Has(GuildCoin);
    for (int given = 1; given <= 2; ++given) {
        donate("PropsDonate");
        // Each donation takes two of the five: 3 are left, then 1.
        EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Organic), 5 - 2 * given);
        Play(0.8);
        Tidy();
    }
    EXPECT_EQ(Has(GuildCoin), coins + 2 * 8);
    donate("PropsDonate");
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Organic), 1) << "it takes two";
    // The refused try doesn't use up one of the day's three donations.
    EXPECT_EQ(left("PropsDonate"), "1 left");

    // Only the device's clock moves on a day, and that is enough to bring the count back to two.
    TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time).AddDays(1));
    Windows().DestroyAllWindows();
    Show<GuildDonateWindow>();
    EXPECT_EQ(left("GemDonate"), "2 left");
}

TEST_F(GuildSign, ADonationMayLiftTheGuildToANewLevel) {
    auto grow = Of<AddTeamXpRequest>(Team);
    // These 180 points leave the guild on level 1, but so close to the next that the 30 of one gem
    // donation will do.
    grow.AddXp = 180;
    EXPECT_EQ(Try(Ann, ServerHttpApi::AddTeamXp, grow), 0);
    Own(Gem, 5);
    BackendSession::Instance().Ticket = Me.Ticket;
    // Ann's points went straight to the server, so the device fetches the guild again before the
    // window shows it.
    EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    Show<GuildDonateWindow>();
    auto level = [this] { return In("GuildDonateWindow")->Need("BaseNode/GuildLevelValue")->Text(); };
    EXPECT_EQ(level(), "1");
    Touch("GuildDonateWindow", "BaseNode/GemDonate/DonateBtn");
    Tidy();
    EXPECT_TRUE(Until([&] { return level() == "2"; }));
    Play(1);
    Photograph("GuildLevelTwo");
}

TEST_F(GuildSign, TheInboxKeepsHeartsAndPresentsUntilTheyAreTaken) {
    constexpr const char* Inbox = "GuildGiftsWindow";
    EnergyManager& energy = EnergyManager::Instance();
    while (energy.GetWaitingRecoveryEnergyCount() < 2) energy.UseEnergy();
    // Two energies are missing by now, while three helpers will send a heart each, so one heart is
    // left over.
    const auto asked = Wait(GuildManager::Instance().GuildChatRequestHeart());
    ASSERT_TRUE(asked);
    for (const char* name : {"Ben", "Cleo", "Dan"}) {
        const Person helper = Come(name);
        Join(helper, Team);
        auto heart = Of<SendHeartHelpRequest>(Team);
        heart.MsgId = asked->MsgId;
        EXPECT_EQ(Try(helper, ServerHttpApi::SendHeartHelp, heart), 0);
    }
    auto grow = Of<AddTeamXpRequest>(Team);
    grow.AddXp = 1000;  // three levels, each with a present for all
    EXPECT_EQ(Try(Ann, ServerHttpApi::AddTeamXp, grow), 0);

    // The requests above were made by others, so the shared ticket goes back to Me before his game
    // asks for anything.
    BackendSession::Instance().Ticket = Me.Ticket;
    Windows().Open<GuildCenterWindow>({GuildCenterPage::GuildChatPage}).Detach();
    ASSERT_TRUE(Sees("GuildCenterWindow"));
    Until([this] { return !In("GuildCenterWindow")->Need("BG/Loading")->IsVisible(); });
    Touch("GuildCenterWindow", "BG/Pages/GuildChatPage/GiftsBtn");
    ASSERT_TRUE(Sees(Inbox));
    // Finds the list anew at every call, because its rows are replaced when something has been
    // taken.
    auto rows = [&](const std::string& page) {
        return In(Inbox)->Need<UIList>("BaseNode/" + page + "ItemList/" + page + "ItemList")->Children();
    };
    auto turnTo = [&](int page) {
        Game.Tap(In(Inbox)->Need<UIComponent>("BaseNode/SwitchBtns")->ChildAt(page));
        Play(0.2);
    };
    Until([&] { return !rows("Help").empty() || !rows("Gift").empty(); });
    turnTo(0);
    ASSERT_EQ(rows("Help").size(), 1u);
    Photograph("GuildHearts");
    auto request = rows("Help")[0].As<UIComponent>();
    EXPECT_EQ(request->Need("HelpCount")->Text(), "3");
    Game.Tap(request->Need("ClaimBtn"));
    EXPECT_TRUE(Until([&] { return energy.IsFull(); })) << "two were missing";
    // Waits for a different row and not just for one row, or the old one with its 3 could still be
    // read below.
    Until([&] { return rows("Help").size() == 1 && rows("Help")[0] != request; });
    // 3 hearts less the 2 that were missing.
    EXPECT_EQ(rows("Help")[0].As<UIComponent>()->Need("HelpCount")->Text(), "1")
        << "it waits until one is missing again";
    Until([] { return UITouchController::IsEnabled(); });

    turnTo(1);
    ASSERT_EQ(rows("Gift").size(), 3u);
    Photograph("GuildPresents");
    Own(GuildCoin, 0);
    Game.Tap(rows("Gift")[0].As<UIComponent>()->Need("InteractBtn"));
    EXPECT_TRUE(Until([] { return Has(GuildCoin) == 20; }));
    // The coins are there before the window that shows them, and Tidy would return too early
    // without this wait.
    Until([] { return Windows().IsShowingWindow("CommonRewardWindow"); });
    Tidy();
    EXPECT_TRUE(Until([&] { return rows("Gift").size() == 2; }));
    Touch(Inbox, "BaseNode/AcceptAllBtn");
    // 20 from the first present and 20 from each of the other two.
    EXPECT_TRUE(Until([] { return Has(GuildCoin) == 60; }));
    Until([] { return Windows().IsShowingWindow("CommonRewardWindow"); });
    Tidy();
    EXPECT_TRUE(Until([&] { return In(Inbox)->Need("BaseNode/Empty")->IsVisible(); }));
    Play(0.5);
    Photograph("GuildNoPresents");
    // Still 60 after a while, so no present was paid twice.
    EXPECT_EQ(Has(GuildCoin), 60);
}

TEST_F(GuildSign, TheOwnGuildStaysInSightOnTheBoard) {
    Show<GuildRankWindow>();
    auto list = [this] { return In("GuildRankWindow")->Need<UIComponent>("BaseNode/RankList"); };
    auto rows = [&] { return list()->Need<UIList>("GuildList"); };
    auto shows = [&](const char* pinned) { return list()->Need(pinned)->IsVisible(); };
    ASSERT_TRUE(Until([&] { return rows()->Count() == 7; })) << "six of the town and this one";
    Photograph("GuildRank");
    // His own row is in view, so it isn't pinned as well.
    EXPECT_FALSE(shows("MyGuildTop") || shows("MyGuildBottom")) << "it is the first one";
    rows()->Scroll()->ScrollToBottom();
    Play(0.1);
    // At the end of the list his row lies above what is visible, so it is pinned to the top edge
    // and not to the bottom.
    EXPECT_TRUE(shows("MyGuildTop"));
    EXPECT_FALSE(shows("MyGuildBottom"));
    EXPECT_EQ(list()->Need("MyGuildTop/GuildNameText")->Text(), "Soup kitchen");

    // No row has this id, so the guild can't be found in the list that the next tap brings up.
    GuildManager::Instance().GuildMainCache->MyTeamInfo->TeamId = 999;  // as if it weren't on the board
    Game.Tap(In("GuildRankWindow")->Need<UIComponent>("BaseNode/AreaBtnList")->ChildAt(1));
    ASSERT_TRUE(Until([&] { return shows("MyGuildBottom"); }));
    // A guild that isn't on the board is pinned at the bottom, with 100+ in place of a rank.
    EXPECT_EQ(list()->Need("MyGuildBottom/RankNumber")->Text(), "100+");

    Messages().DispatchMessage(MessageKey::GuildSystem_CloseActiveWindow);
    EXPECT_TRUE(Until([] { return !Windows().IsShowingWindow("GuildRankWindow"); }));
}

}  // namespace
}  // namespace GameServer
