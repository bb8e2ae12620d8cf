// The guild's two events in a whole game on the real server, from the first point to the prize: paid once.
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Claims/Claims.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildPage.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/TeamChest.h"
#include "Game/Server/DataModels/TeamTournament.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Photograph.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/GuildGame.h"

namespace GameServer {
namespace {

// Plays the guild's tournament and its chests through the game's own windows while a real server
// keeps the scores. A finished level goes out as messages, the event profiles count it and pass it
// on, and opening a page afterwards shows and pays what has been reached. The tests compare the
// purse before and after, mostly to prove that nothing is paid twice. GoTo moves the time on both
// sides. Requests in another person's name go through the same BackendSession, so the player's
// ticket has to be put back before the game goes on.
class GuildFeast : public InAnnsGuild {
protected:
    static constexpr int64_t Day = 86400;

    void Finish(const Task<>& task) {
        EXPECT_TRUE(Until([&] { return task.IsDone(); }));
    }
    // Both clocks, and what is known about events is old.
    void GoTo(int64_t time) {
        // The server's clock comes first, because the game then takes over the time from there.
        Here.Time = time;
        HearTime();
        // Otherwise the profiles would go on with what they fetched before the jump.
        Profile<GuildTournamentProfile>()->IsDataFetched = Profile<GuildChestsProfile>()->IsDataFetched = false;
    }
    void Win(int hearts, int stars = 3) {
        auto statistics = std::make_shared<LevelStatistics>();
        auto level = std::make_shared<LevelInfo>();
        statistics->HeartCount = hearts;
        // Dishes and customers get the same number as the hearts; the stars travel separately as
        // LevelScore.
        statistics->CurDishCount = statistics->CurServerCustomerCount = hearts;
        statistics->LevelScore = stars;
        // A level is started before it is completed, as in play, and the short Play afterwards
        // lets the game deal with both messages.
        Messages().DispatchMessage(MessageKey::LevelManager_LevelStart);
        Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, statistics, level);
        Play(0.3);
    }
    Handle<GuildPage> Open(GuildCenterPage page) {
        // Any open window goes first, so the page is built anew and does whatever it does on being
        // opened.
        Windows().DestroyAllWindows();
        BackendSession::Instance().Ticket = Me.Ticket;
        UIWindowHelper::OpenGuildWindow(page);
        EXPECT_TRUE(Until([&] { return Windows().IsShowingWindow("GuildCenterWindow"); }));
        // The page's node bears the name of its enum value, so renaming one without the other
        // breaks this path.
        return In("GuildCenterWindow")->Need<GuildPage>("BG/Pages/" + EnumName(page));
    }
    bool SeesPrize() {
        return Until([] { return Windows().IsShowingWindow("CommonRewardWindow"); });
    }
    void Tidy() {
        // Taps again in each round until the window has gone, as one tap needn't be enough.
        Until([this] {
            if (auto won = In("CommonRewardWindow")) Game.Tap(won);
            return !Windows().IsShowingWindow("CommonRewardWindow");
        });
    }
    static int64_t Has(int currency) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currency); }
    Handle<GuildTournamentProfile> Tournament() { return Profile<GuildTournamentProfile>(); }
    Handle<GuildChestsProfile> Chests() { return Profile<GuildChestsProfile>(); }
    static bool Shows(const Handle<GuildPage>& page, const char* panel) {
        // A missing page counts as not showing the panel, so this can be asked while windows are
        // still coming and going.
        return page && page->Page("EventOpened") == panel;
    }
};

TEST_F(GuildFeast, WhoeverCooksForTheLongTableIsPaidOnce) {
    GoTo(Monday + 5 * Day);
    auto page = Open(GuildCenterPage::GuildEventsPage);
    ASSERT_TRUE(Until([&] { return Shows(page, "Opened"); }));
    // The player's guild and the six of the town's cooks.
    EXPECT_EQ(page->Need<UIList>("EventOpenedPanel/Left/TeamList/List")->Count(), 7);
    Windows().DestroyAllWindows();

    Win(40);
    Win(5000, 1);  // stars don't matter here
    // 40 + 5000: the win with a single star counts in full. InGameReward, on the other hand,
    // speaks of the last level only.
    EXPECT_EQ(Tournament()->Score, 5040);
    EXPECT_EQ(Tournament()->InGameReward().at(0).Amount, 5000);

    // The guild climbs before the player's eyes, and the stages' gifts open.
    int64_t coins = Has(GuildCoin);
    page = Open(GuildCenterPage::GuildEventsPage);
    ASSERT_TRUE(Until([&] { return Shows(page, "Opened"); }));
    Play(1.5);
    Photograph("TournamentClimb");
    Play(4);
    EXPECT_EQ(Tournament()->CurrentDisplayRank, 1);
    Photograph("TournamentLeads");
    auto tables = page->Need<UIComponent>("EventOpenedPanel/Tables");
    tables->Scroll()->SetX(5000);
    Photograph("TournamentSea");
    Touch("GuildCenterWindow", "BG/Pages/GuildEventsPage/EventOpenedPanel/Right/GiftContent/Gift1");
    // The coins are in the purse right after the tap, before the window with the prize is waited
    // for.
    EXPECT_EQ(Has(GuildCoin), coins + 10);
    ASSERT_TRUE(SeesPrize());
    Tidy();
    Play(1);
    Touch("GuildCenterWindow", "BG/Pages/GuildEventsPage/EventOpenedPanel/Right/GiftContent/Gift1");
    EXPECT_EQ(Has(GuildCoin), coins + 10) << "it is open";

    // On Monday the guild has won.
    GoTo(Monday + 7 * Day + 3600);
    EXPECT_EQ(Tournament()->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
    // Last week's chests pay guild coins as well. They have to be settled before the purse is
    // read, or their coins would be mixed up with the tournament's.
    Finish(Chests()->GetNewEvent());
    EXPECT_TRUE(Until([&] { return Chests()->GetStatus() == ActivityStatus::IsActive; })) << "last week's has paid";
    coins = Has(GuildCoin);
    const int64_t gems = Has(Gem);
    page = Open(GuildCenterPage::GuildEventsPage);
    ASSERT_TRUE(SeesPrize());
    EXPECT_EQ(Has(Gem), gems + 8);
    // 40 coins from the tournament's prize and 20 from the second stage, which is paid along with
    // it. The first stage's 10 were paid on the tap and must not come again.
    EXPECT_EQ(Has(GuildCoin), coins + 40 + 20) << "with the second stage's, which nobody has tapped";
    Tidy();
    Play(2);
    Photograph("TournamentLeagueUp");
    Touch("GuildCenterWindow", "CompLeagueChange/BtnContinue");
    EXPECT_TRUE(Until([] { return Windows().IsShowingWindow("GuildPayGiftWindow"); }))
        << "the offer after a tournament";
    // Opened once more, the page has nothing left to pay and the gems stay as they are.
    page = Open(GuildCenterPage::GuildEventsPage);
    Play(2);
    EXPECT_TRUE(Shows(page, "Unopened"));
    EXPECT_EQ(Has(Gem), gems + 8);
}

TEST_F(GuildFeast, ALostAnswerIsAskedForAgain) {
    GoTo(Monday + 5 * Day);
    // No page is opened here, so the profile has to fetch its event before a win can count for it.
    Finish(Tournament()->GetNewEvent());
    Win(500);
    GoTo(Monday + 7 * Day + 3600);
    const int64_t gems = Has(Gem);
    BadLine line;
    line.LeadTo(Here.Address());
    // From here on the game reaches the server only through the line that loses answers.
    Settings::Set("GameServer", line.Address());
    Open(GuildCenterPage::GuildEventsPage);
    EXPECT_TRUE(Until([&] { return Has(Gem) > gems; }));
    Settings::Set("GameServer", Here.Address());
    // Shows that answers really were lost, so the prize has come in spite of that.
    EXPECT_GT(line.Lost, 0);
    Play(2);
    // Looked at only after two more seconds on the good line, so that a second payment would have
    // had time to arrive.
    EXPECT_EQ(Has(Gem), gems + 8);
}

// A guild that is younger than the tournament has nothing to expect of it, and no badge says otherwise.
TEST_F(GuildFeast, WhoeverComesTooLateWaitsForTheNextTable) {
    GoTo(Monday + 5 * Day);
    Finish(Tournament()->GetNewEvent());
    GoTo(Monday + 7 * Day + 3600);
    auto page = Open(GuildCenterPage::GuildEventsPage);
    // Counts as claimed although nothing was paid, which closes the matter for this guild.
    EXPECT_TRUE(Until([&] { return Tournament()->LeaderBoardRewardHasClaimed; }));
    Play(1);
    EXPECT_TRUE(Shows(page, "Unopened"));
    EXPECT_EQ(Tournament()->GetStatus(), ActivityStatus::Unavailable);
    EXPECT_FALSE(Windows().IsShowingWindow("CommonRewardWindow"));
}

TEST_F(GuildFeast, WhoeverBroughtNothingSeesAnEmptyBox) {
    GoTo(Monday + 5 * Day);
    Finish(Tournament()->GetNewEvent());
    // The one step that the test before lacks: the guild's data is fetched while the tournament is
    // still on. With it the player gets to see an empty box at the end, without it no box at all.
    EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    GoTo(Monday + 7 * Day + 3600);
    const int64_t gems = Has(Gem);
    Open(GuildCenterPage::GuildEventsPage);
    ASSERT_TRUE(SeesPrize());
    Play(4);
    // Only the first 16 characters are compared, which is the length of the expected words.
    EXPECT_EQ(In("CommonRewardWindow")->Need("TextTips")->Text().substr(0, 16), "Nothing from you");
    Photograph("TournamentNothing");
    Tidy();
    EXPECT_EQ(Has(Gem), gems);
    // The empty box is settled like a full one, so it won't be offered again.
    EXPECT_TRUE(Tournament()->LeaderBoardRewardHasClaimed);
}

TEST_F(GuildFeast, WithoutANetworkBothPagesOfferToAskAgain) {
    GoTo(Monday + 5 * Day);
    auto page = Open(GuildCenterPage::GuildCenterPage);
    Play(1);
    // The network goes only when the guild window is already open, so it is the events page that
    // fails to load and not the window around it.
    Game.Phone.NetworkNow = NetworkKind::None;
    Windows().FindUIView<GuildCenterWindow>()->SwitchPage(GuildCenterPage::GuildEventsPage);
    Play(1);
    // Until now page meant the centre page, with which the window was opened.
    page = In("GuildCenterWindow")->Need<GuildPage>("BG/Pages/GuildEventsPage");
    EXPECT_TRUE(Shows(page, "Unopened"));
    Photograph("TournamentOffline");
    Game.Phone.NetworkNow = NetworkKind::Local;
    Touch("GuildCenterWindow", "BG/Pages/GuildEventsPage/EventUnopenedPanel/BtnRetry");
    EXPECT_TRUE(Until([&] { return Shows(page, "Opened"); }));
}

TEST_F(GuildFeast, WhoeverIsRemovedMeanwhileIsTold) {
    for (GuildCenterPage page : {GuildCenterPage::GuildEventsPage, GuildCenterPage::GuildActivityPage}) {
        // Each page is tried while its own event is on: the tournament on day 5, the chests on day
        // 7, both an hour after midnight.
        GoTo(Monday + (page == GuildCenterPage::GuildEventsPage ? 5 : 7) * Day + 3600);
        Finish(Chests()->GetNewEvent());
        Open(GuildCenterPage::GuildCenterPage);
        Play(1);
        GuildWebSocketHandle::Instance().SocketClose();  // it would have told him at once
        auto removal = Of<LeaveTeamRequest>(Team);
        // The request for leaving also removes somebody else when the owner names him in it.
        removal.UserId = Me.Id;
        EXPECT_EQ(Try(Ann, ServerHttpApi::LeaveTeam, removal), 0);
        BackendSession::Instance().Ticket = Me.Ticket;
        Windows().FindUIView<GuildCenterWindow>()->SwitchPage(page);
        EXPECT_TRUE(Until([] { return !Windows().IsShowingWindow("GuildCenterWindow"); })) << EnumName(page);
        // The player joins again, because the second round of the loop needs him to be a member.
        EXPECT_TRUE(Wait(GuildManager::Instance().GuildJoinRequest(Team)));
        EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    }
}

// One of several invitations opens in a visit; its button leads to the event.
TEST_F(GuildFeast, TheTownInvitesToWhatIsOn) {
    const struct {
        int64_t Time;
        const char *Window, *Play;
        GuildCenterPage Page;
    } days[] = {{Monday + 3600, "GuildChestsPreviewWindow", "CompBase/BtnPlay", GuildCenterPage::GuildActivityPage},
                {Monday + 5 * Day, "GuildEventPreviewWindow", "BaseNode/BtnPlay", GuildCenterPage::GuildEventsPage}};
    Guides().Complete(Lessons::GuildTournament, false);
    for (const auto& day : days) {
        GoTo(day.Time);
        // Since a visit may bring another invitation, up to 20 are made, each with no windows open
        // and the town loaded afresh.
        for (int visit = 0; visit < 20 && !Windows().IsShowingWindow(day.Window); ++visit) {
            Windows().DestroyAllWindows();
            Scene::Load("MainTown", false);
            // Either window ends the wait; the three seconds after it leave time for an invitation
            // to open over the map.
            Until([&] { return Windows().IsShowingWindow(day.Window) || Windows().IsShowingWindow("MainMapWindow"); });
            Play(3);
        }
        ASSERT_TRUE(Windows().IsShowingWindow(day.Window)) << day.Window;
        Photograph(day.Window);
        Touch(day.Window, day.Play);
        ASSERT_TRUE(Sees("GuildCenterWindow"));
        EXPECT_EQ(Windows().FindUIView<GuildCenterWindow>()->CurrentPage(), day.Page);
    }
}

// Each opens the doors for himself, also when the week is over, and in no other guild a second time.
TEST_F(GuildFeast, TheCupboardOpensOnceForEverybody) {
    GoTo(Monday + 3600);
    Open(GuildCenterPage::GuildActivityPage);
    Play(2);
    ASSERT_EQ(Chests()->GetStatus(), ActivityStatus::IsActive);
    int64_t coins = Has(GuildCoin);
    Windows().DestroyAllWindows();
    // Unlike in the tournament, stars matter here: with two of them the win isn't counted and pays
    // nothing.
    Win(1, 2);
    EXPECT_EQ(Chests()->TotalScore, 0);
    Win(1);
    EXPECT_EQ(Chests()->TotalScore, 1);
    // All three coins come from the win with three stars, since the one before brought none.
    EXPECT_EQ(Has(GuildCoin), coins + 3);
    EXPECT_EQ(Chests()->InGameReward().size(), 2u);

    auto others = Of<UpdateTeamChestUserScoreRequest>(Team);
    others.EventId = Chests()->EventId;
    // With the player's own point the guild has at least 86, enough for the first door.
    others.Score = 85;
    EXPECT_EQ(Try(Ann, ServerHttpApi::UpdateTeamChestUserScore, others), 0);
    coins = Has(GuildCoin);
    Open(GuildCenterPage::GuildActivityPage);
    ASSERT_TRUE(SeesPrize());
    EXPECT_EQ(Has(GuildCoin), coins + 20);
    Photograph("CupboardFirstDoor");
    EXPECT_EQ(Chests()->LocalClaimedStage, 1);
    Windows().DestroyAllWindows();  // called away between two doors

    // When the week is over the town's cooks have helped, and another door is open.
    GoTo(Monday + 4 * Day + 600);
    EXPECT_EQ(Chests()->GetStatus(), ActivityStatus::IsJustShow);
    auto page = Open(GuildCenterPage::GuildActivityPage);
    ASSERT_TRUE(SeesPrize());
    EXPECT_TRUE(Until([&] {
        if (auto won = In("CommonRewardWindow")) Game.Tap(won);
        return page->Page("ActivityController") == "None";
    }));
    // From door 1 to door 3 in one visit. The purse was read before the first door, so the sum
    // holds its 20 coins and 30 for the other two.
    EXPECT_EQ(Chests()->LocalClaimedStage, 3);
    EXPECT_EQ(Has(GuildCoin), coins + 20 + 30);

    GoTo(Monday + 7 * Day + 600);
    Open(GuildCenterPage::GuildActivityPage);
    Play(2);
    EXPECT_EQ(Chests()->GetStatus(), ActivityStatus::IsActive);
    // A new week begins with all doors closed.
    EXPECT_EQ(Chests()->LocalClaimedStage, 0);
}

TEST_F(GuildFeast, WinsCountFromTheFirstDayWithoutALookAtTheCupboard) {
    auto arrive = [this] {
        BackendSession::Instance().Ticket = Me.Ticket;
        // What has ended is settled before the new event is fetched and takes its place.
        Finish(Chests()->SettleEndedEvent());
        Finish(Chests()->GetNewEvent());
        Play(0.5);
    };
    // Nothing has asked for the event here; the game has to fetch it by itself after the player
    // has joined.
    EXPECT_TRUE(Until([&] { return Chests()->GetStatus() == ActivityStatus::IsActive; })) << "he has just joined";
    Win(1);
    EXPECT_EQ(Chests()->TotalScore, 1);

    GoTo(Monday + 4 * Day + 600);
    arrive();
    EXPECT_TRUE(Chests()->IsPrizeWaiting()) << "the town leads there";
    // Read after the visit on day 4, so the 50 coins below have to come from the one on day 7,
    // without the page ever being opened.
    const int64_t coins = Has(GuildCoin);
    GoTo(Monday + 7 * Day + 600);
    arrive();
    EXPECT_EQ(Has(GuildCoin), coins + 20 + 30) << "of the doors that the guild had opened";
    EXPECT_FALSE(Claims::TakeLate().IsEmpty()) << "and the town shows it";
    EXPECT_EQ(Chests()->GetStatus(), ActivityStatus::IsActive);
    Win(1);
    Win(1);
    // Two and not three, as last week's win doesn't count any more.
    EXPECT_EQ(Chests()->TotalScore, 2);
}

TEST_F(GuildFeast, ThePrizeOfTheLongTableDoesntKeepTheNextOneOut) {
    GoTo(Monday + 5 * Day);
    Finish(Tournament()->GetNewEvent());
    Win(500);
    EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    // A whole week passes without a visit, up to the next tournament, while the first one's prize
    // is still unpaid.
    GoTo(Monday + 12 * Day);
    const int64_t gems = Has(Gem);
    // One call has to do both: pay the old prize and put the new event in its place.
    Finish(Tournament()->GetNewEvent());
    EXPECT_TRUE(Until([&] { return Tournament()->IsActive(); }));
    EXPECT_EQ(Has(Gem), gems + 8);
    Win(30);
    // 30 and not 530: the old score doesn't run on into the new tournament.
    EXPECT_EQ(Tournament()->Score, 30);
}

TEST_F(GuildFeast, AnotherGuildsDoorsDontPayASecondTime) {
    GoTo(Monday + 2 * Day);
    Finish(Chests()->GetNewEvent());
    auto fill = [this](const Person& who, int team) {
        auto score = Of<UpdateTeamChestUserScoreRequest>(team);
        score.EventId = Chests()->EventId;
        score.Score = 240;
        EXPECT_EQ(Try(who, ServerHttpApi::UpdateTeamChestUserScore, score), 0);
    };
    fill(Ann, Team);
    BackendSession::Instance().Ticket = Me.Ticket;
    // Ann's points went straight to the server, so the game learns of them only by asking.
    EXPECT_TRUE(Wait(Chests()->UpdateRemoteData()));
    // Each call opens one door and returns what was behind it; an empty result means that there is
    // none left to open. The 240 points are enough for four.
    int opened = 0;
    while (!Chests()->OpenNextChest().IsEmpty()) ++opened;
    EXPECT_EQ(opened, 4);

    const Person ben = Come("Ben");
    const int other = Found(ben, "Open", "Stone soup");
    // The other guild gets the same 240 points, so its doors are full as well.
    fill(ben, other);
    BackendSession::Instance().Ticket = Me.Ticket;
    EXPECT_TRUE(Wait(GuildManager::Instance().GuildLeaveRequest()));
    // Without a guild there is no event either, until he has joined the next one and fetched it
    // again.
    EXPECT_EQ(Chests()->GetStatus(), ActivityStatus::Unavailable);
    EXPECT_TRUE(Wait(GuildManager::Instance().GuildJoinRequest(other)));
    EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    Finish(Chests()->GetNewEvent());
    EXPECT_TRUE(Wait(Chests()->UpdateRemoteData()));
    EXPECT_EQ(Chests()->GetStatus(), ActivityStatus::IsActive);
    // Proves that the new guild has points enough for its doors. That nothing opens below is
    // therefore due to what the player has already taken this week.
    EXPECT_GE(Chests()->RemoteGuildScore, 240);
    EXPECT_TRUE(Chests()->OpenNextChest().IsEmpty());
}

}  // namespace
}  // namespace GameServer
