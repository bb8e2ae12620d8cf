/*
 * Plays the windows of the season pass by touch, in a running game with the season that the built
 * content delivers. The fixture sets up guides, level and season before a window opens. Tests put
 * points straight into the profile, but claim and buy through the windows, and then compare the
 * profile with what is on show. Score changes at once, while LastDisplayScore follows when the
 * window has shown the points, so the calls of Pass between touch and check are needed. The last
 * test starts in the town instead and lets the guide lead to the window.
 */
#include "Game/BattlePass/BattlePassMainWindow.h"
#include "Game/BattlePass/BattlePassPreviewWindow.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/BattlePass/MainStageRewardInfoBubble.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/BattlePass/SeasonEvents.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class SeasonWindows : public testing::Test, protected GameWindows {
protected:
    SeasonWindows() {
        Guides().Init();
        // Set before the season arrives, as a season can have a Requirement that a beginner
        // doesn't meet.
        Profile<RestaurantProfile>()->LevelId = 21003003;
        InGameEvent season = DeliveredSeason(BuiltContent());
        Season()->OnServerDataFetched(&season);
    }
    static Handle<BattlePassProfile> Season() { return Profile<BattlePassProfile>(); }
};

// Ten points arrive, the first golden reward is claimed by itself, the rest all at once, and then
// one more stage is bought.
TEST_F(SeasonWindows, ShowPointsArriveAndGiveWhatWasReached) {
    Season()->AddScore(10, false);
    ASSERT_TRUE(Open<BattlePassMainWindow>());
    Pass(6);
    EXPECT_EQ(Season()->LastDisplayScore, 10);
    Save("Season_Arrived");
    const std::string column = "MainPanel/CompRewardContent/ListReward/MainStageRewardItem/";
    TouchIn("BattlePassMainWindow", column + "CompGoldenReward");
    // Each special reward gets a window of its own, and a tap leads on to the next, so their
    // number decides how many taps are needed.
    const auto specials = std::ranges::count_if(Season()->Season().Stages.front().GoldenPremiumReward.Rewards,
                                                [](const RangedReward& reward) { return IsSeasonSpecial(reward.Id); });
    // With none, the loop below would check nothing.
    EXPECT_GT(specials, 0);
    for (int special = 0; special < specials; ++special) {
        Pass(2.5);
        Save("Season_Special" + std::to_string(special));
        EXPECT_TRUE(Windows().IsShowingWindow("BattlePassSpecialRewardsWindow"));
        RunningGame::Tap(Phone.ScreenSize / 2);
    }
    Pass(2);
    // Read after the golden reward was claimed, so that the 5 gems come from the rest alone.
    const int64_t gems = Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem);
    TouchIn("BattlePassMainWindow", "MainPanel/BtnClaimAll");
    Pass(3);
    Save("Season_All");
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem), gems + 5);
    EXPECT_FALSE(Season()->CheckHaveRewardsWaitingToBeClaimed());

    // Serves only as a way to its parent, the main panel, in which the list lies.
    Handle<UIObject> rest = Find("BattlePassMainWindow", "MainPanel/BtnClose");
    // Kept from before the purchase, which must move the newest stage on by exactly one.
    const StageData stage = Season()->QueryNewestStageData(false);
    auto column3 = rest->Parent()->Need("CompRewardContent/ListReward").As<UIList>()->ItemAt(stage.Stage);
    Tap(column3.As<UIComponent>()->Need("CompRewardLock/BtnBuyStage"));
    Pass(8);
    EXPECT_EQ(Season()->QueryNewestStageData(false).Stage, stage.Stage + 1);
    EXPECT_EQ(Season()->LastDisplayScore, Season()->Score);
    Save("Season_Bought");
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(SeasonWindows, SellTicketsThatArriveAtTheBar) {
    Phone.NetworkNow = NetworkKind::Local;
    ASSERT_TRUE(Open<BattlePassMainWindow>());
    Pass(1);
    // The order matters: the first pack leaves the score at 30, the other fills the ladder, after
    // which the same button opens the help instead of the sale.
    for (int pack : {0, 2}) {
        TouchIn("BattlePassMainWindow", "MainPanel/CompStageScore/BtnBuyScore");
        Pass(0.5);
        Save("Season_Sale");
        auto packs = Find("BattlePassScoreSaleWindow", "CompPanel/ListItem").As<UIList>();
        Tap(packs->ItemAt(pack).As<UIComponent>()->Need("BtnPurchase"));
        Pass(0.5);
        TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
        // The points count as soon as the purchase is confirmed; the bar catches up only after the
        // reward is tapped away.
        EXPECT_EQ(Season()->Score, pack == 0 ? 30 : Season()->Stages().MaxScore());
        Pass(1.5);
        Save("Season_Sold" + std::to_string(pack));
        Find("BattlePassMainWindow", "MainPanel/BtnClose");  // taps the reward away
        Pass(8);
        EXPECT_FALSE(Windows().IsShowingWindow("BattlePassScoreSaleWindow"));
        EXPECT_EQ(Season()->LastDisplayScore, Season()->Score);
    }
    Save("Season_Full");
    TouchIn("BattlePassMainWindow", "MainPanel/CompStageScore/BtnBuyScore");
    EXPECT_TRUE(Windows().IsShowingWindow("BattlePassScoreHelpWindow")) << "nothing is left to buy";
}

TEST_F(SeasonWindows, CelebrateTheLastRowToo) {
    Season()->AddScore(*Season()->Stages().MaxScore() - 1, false);
    // Marks all but the last point as already shown, so the window has only the step onto the last
    // row to present.
    Season()->UpdateLastDisplayScore();
    Season()->AddScore(1, false);
    ASSERT_TRUE(Season()->ScoreIsFull());
    auto window = Open<BattlePassMainWindow>();
    Handle<UIObject> words = window->Content()->Need("MainPanel/MainStageUnlockTips");
    // Looks again after each short step and stops as soon as the words appear, so it depends on no
    // exact moment. After 40 steps it gives up and the check below fails.
    for (int i = 0; i < 40 && !words->IsVisible(); ++i) Pass(0.1);
    EXPECT_TRUE(words->IsVisible());
    Pass(0.5);
    Save("Season_LastRow");
}

TEST_F(SeasonWindows, PresentWhatOnlyASeasonBringsOnEveryStallAndRow) {
    // Another id than the fixture's season, so it counts as a new one. The specials lie on the
    // silver stall of stage 0 and the free stall of stage 1, and 5 points reach both.
    InGameEvent season = SeasonEvent(1300002, -1, 28, R"(
config IsReusable=yes
    Stages
        0 0
            SilverPremiumReward
                Rewards
                    Id=12170331 AmountMin=1 AmountMax=1
        1 5
            FreeReward
                Rewards
                    Id=12140301 AmountMin=1 AmountMax=1)");
    Season()->OnServerDataFetched(&season);
    Season()->AddScore(5, false);
    ASSERT_TRUE(Open<BattlePassMainWindow>());
    Pass(6);
    TouchIn("BattlePassMainWindow", "MainPanel/BtnClaimAll");
    // One touch claims both, and their windows come one after the other.
    for (const char* present : {"Season_Hearts", "Season_Frame"}) {
        Pass(3);
        Save(present);
        EXPECT_TRUE(Windows().IsShowingWindow("BattlePassSpecialRewardsWindow")) << present;
        RunningGame::Tap(Phone.ScreenSize / 2);
        Pass(2);
    }
    // The third look finds no further window, and the main window is still there below.
    EXPECT_FALSE(Windows().IsShowingWindow("BattlePassSpecialRewardsWindow"));
    EXPECT_TRUE(Windows().IsShowingWindow("BattlePassMainWindow"));
}

// This player has been given no clothes, so a piece that is owned here is one that everybody
// starts with. Each outfit is checked piece by piece, since a single common one would already
// spoil the present.
TEST_F(SeasonWindows, GiveNoClothesThatEverybodyHas) {
    for (const char* theme : {"season_pass", "season_pass_harbour"}) {
        InGameEvent season = DeliveredSeason(BuiltContent(), theme);
        Season()->OnServerDataFetched(&season);
        for (auto track : {BattlePassRewardType::Silver, BattlePassRewardType::Golden})
            for (int outfit : Season()->GetOutfitIdsByRewardType(track))
                for (int piece : Config<ClothingConfig>().QueryById(outfit)->Collection)
                    EXPECT_FALSE(Config<ClothingConfig>().QueryById(piece)->CheckIsOwned()) << theme << ": " << piece;
    }
}

TEST_F(SeasonWindows, WarnBeforePointsAreLost) {
    Enter(21002004);
    Pass(1.2);
    Settings::Set("Result", "TimeOverFail");
    Find("GameFailReasonWindow", "BaseInfo/BtnClose");
    Pass(1);
    // The first touch on the button only turns the window into a warning about the points; the
    // second one closes it.
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    Pass(1.5);
    Save("Season_Warning");
    EXPECT_TRUE(Windows().IsShowingWindow("GameFailReasonWindow")) << "first it warns";
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    Pass(1);
    EXPECT_FALSE(Windows().IsShowingWindow("GameFailReasonWindow"));
}

TEST_F(SeasonWindows, WearTheLookOfTheirSeason) {
    InGameEvent soon = DeliveredSeason(BuiltContent(), "season_pass_harbour", 0.5);
    // DeliveredSeason gives the same id each time, and the fixture has already received it. With a
    // new one this is a season of its own, with a preview still to come.
    soon.EventId = 3900001;
    Season()->OnServerDataFetched(&soon);
    ASSERT_TRUE(Season()->CheckAutoOpenPreviewWindow());
    auto preview = Open<BattlePassPreviewWindow>();
    EXPECT_TRUE(preview->Content()->Need("CompNode/PreviewPanel/GraphTitleNode")->Icon().ends_with("_harbour"));
    Pass(1);
    Save("Season_Preview");
    preview->CloseWindow();
    // The preview offers itself only once.
    EXPECT_FALSE(Season()->CheckAutoOpenPreviewWindow());

    // The season begins in half a day, so a day later it is half a day old.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddDays(1));
    // Five points below the top and marked as shown, so nearly all rows are reached and no long
    // climb has to be waited for.
    Season()->AddScore(*Season()->Stages().MaxScore() - 5, false);
    Season()->UpdateLastDisplayScore();
    ASSERT_TRUE(Open<BattlePassMainWindow>());
    Pass(2);
    Save("Season_Harbour");
    auto rows = Find("BattlePassMainWindow", "MainPanel/CompRewardContent/ListReward").As<UIList>();
    // Row 30 has to be scrolled into view, and the list given a moment, before it can be tapped.
    rows->ScrollToItem(30);
    Pass(0.1);
    Tap(rows->ItemAt(30).As<UIComponent>()->Need("CompGoldenReward"));
    Pass(0.5);
    Save("Season_Contents");
    auto bubble = Find("BattlePassMainWindow", "MainPanel")
                      .As<UIComponent>()
                      ->Need<MainStageRewardInfoBubble>("MainStageRewardInfoBubble");
    EXPECT_TRUE(bubble->IsShow());
    EXPECT_EQ(bubble->Need("TextTitle")->Text(), "Grandma's treasure chest");
}

// Stands on Beginner instead of GameWindows, as this test follows the guide.
class SeasonLesson : public testing::Test, protected Beginner {};

TEST_F(SeasonLesson, LeadsFromTheTownToTheFirstPresent) {
    // Puts the forced guides behind the player, so that those of the season can have their turn.
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21003004;
    InGameEvent season = DeliveredSeason(BuiltContent());
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    pass->OnServerDataFetched(&season);
    Scene::Load("MainTown", false);
    // The goal of the walk: the free reward of the first stage has been claimed.
    auto hasPresent = [&] { return pass->IsReceivedReward(BattlePassRewardType::Free, 0); };
    // Each turn follows the guide if there is one, or else closes the achievements window, which
    // would stand in the way. The limit of 900 turns ends the walk if the guide gets stuck, and
    // the checks below then fail.
    for (int i = 0; i < 900 && !hasPresent(); ++i) {
        if (Guides().IsInGuide())
            GoOn([] { return !Guides().IsInGuide(); });
        else if (Windows().GetTopWindow() && Windows().GetTopWindow()->ViewName() == "AchievementsTipWindow")
            PressBack();
        Pass(0.1);
    }
    EXPECT_TRUE(Guides().CheckGuideComplete(3220566));
    EXPECT_TRUE(Guides().CheckGuideComplete(3220567));
    EXPECT_TRUE(hasPresent());
    EXPECT_TRUE(Windows().FindUIView<BattlePassMainWindow>());
}

}  // namespace
}  // namespace Game
