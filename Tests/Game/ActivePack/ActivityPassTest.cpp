// The activity pass from the first task to the last order.
#include "Engine/Data/Records.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/ActivePack/ActivityPassProfile.h"
#include "Game/ActivePack/ActivityPassWindow.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

using enum PassStageState;

Handle<ActivityPassProfile> Orders() {
    return Profile<ActivityPassProfile>();
}
// Hands the profile an event as if the server had sent it, its config turned into JSON with the
// wire's field names. It began a minute ago and ends in 200000 seconds. Calling it again with the
// same id is a refresh, with another id a new event.
void Begin(int eventId) {
    const int64_t now = TimeKit::GetServerUnixTime();
    ActivityPassConfig config{.Requirement = 10};
    // Seven stages. The first list is the free reward, a tenth of the points in gems; the second
    // is the premium one, an item and 5 gems. The stage at 50 points therefore gives 5 gems on
    // each side.
    for (int points : {20, 50, 100, 150, 200, 260, 320})
        config.Stages.push_back(
            {points, {{CurrencyConfig::Gem, points / 10}}, {{12010011, 1}, {CurrencyConfig::Gem, 5}}});
    InGameEvent event{.ActivityName = "activity_pass",
                      .EventId = eventId,
                      .StartTime = now - 60,
                      .EndTime = now + 200000,
                      .Config = Json::Parse(ToJsonText(config, FieldNames::Wire))};
    Orders()->OnServerDataFetched(&event);
}

class ActivityPassDays : public testing::Test, protected GameWindows {
protected:
    // The level is set before the event arrives.
    ActivityPassDays() {
        Profile<RestaurantProfile>()->LevelId = 21002010;
        Begin(1);
    }
    // Points come in by the message of the daily tasks, not by a call to the profile.
    static void Earn(int points) { Messages().DispatchMessage(MessageKey::DailyTask_GetActiveValue, points); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
};

TEST_F(ActivityPassDays, PointsOpenStagesOnceTheyAreCountedIn) {
    // New points wait in TempValue, and stages open only by ActiveValue. Until AfterProgressAnim
    // moves them over, the stage at 20 stays closed and a claim returns nothing, though the bubble
    // shows already.
    Earn(45);
    EXPECT_EQ(Orders()->GetStageState(20), NotComplete);
    EXPECT_TRUE(Orders()->BubbleEnabled()) << "the town tells at once";
    EXPECT_TRUE(Orders()->ClaimStageReward(20, true).empty());
    // The 45 points are now counted in: enough for the stage at 20, not for the one at 50.
    Orders()->AfterProgressAnim();
    EXPECT_EQ(Orders()->GetStageState(20), CanClaim);
    EXPECT_EQ(Orders()->GetStageState(50), NotComplete);
    // The second argument chooses the side: false takes the premium reward with its two entries,
    // true the free one. Each side is claimed by itself.
    EXPECT_EQ(Orders()->ClaimStageReward(20, false).size(), 2u);
    EXPECT_EQ(Orders()->GetStageState(20), ClaimedPremium);
    EXPECT_FALSE(Orders()->BubbleEnabled());
    EXPECT_TRUE(Orders()->ClaimStageReward(20, false).empty()) << "once";
    EXPECT_FALSE(Orders()->ClaimStageReward(20, true).empty());
    EXPECT_EQ(Orders()->GetStageState(20), ClaimedBoth);
    // 45 points are counted already and the last stage lies at 320, so only 275 of the 1000 are
    // kept.
    Earn(1000);
    EXPECT_EQ(Orders()->ActiveSave.TempValue, 275) << "no more than the last stage takes";

    // The same event fetched again must not wipe the progress.
    Begin(1);
    EXPECT_EQ(Orders()->ActiveSave.ActiveValue, 45);
    // Another event id starts afresh, with the first stage closed again.
    Begin(2);
    EXPECT_EQ(Orders()->GetStatus(), ActivityStatus::IsActive);
    EXPECT_EQ(Orders()->GetStageState(20), NotComplete);
    // One second past the event's end, after which points are dropped.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(200001));
    Earn(45);
    EXPECT_EQ(Orders()->ActiveSave.TempValue, 0) << "it is over";
}

TEST_F(ActivityPassDays, OrdersAreTakenFromTheRail) {
    Earn(55);
    auto window = Open<ActivityPassWindow>();
    ASSERT_TRUE(window);
    // The points are counted in long before the animation is over, so closing the window early
    // can't lose them.
    Pass(0.3);
    EXPECT_EQ(Orders()->ActiveSave.ActiveValue, 55) << "whatever becomes of the window";
    Pass(3);
    Save("Pass_Open");
    auto rail = window->Content()->Need<UIList>("BaseNode/PassGList");
    // The second item is the stage at 50, which 55 points have opened.
    auto order = rail->ItemAt(1).As<UIComponent>();
    const int64_t before = Gems();
    // Each side is tapped twice. The first tap pays, the second must not bring up the reward
    // window again. Together they give 5 free and 5 premium gems, the 10 expected below.
    for (const char* part : {"FreeBtn", "Premium"}) {
        Tap(order->Need(part));
        Pass(1);
        Find("ActivityPassWindow", "BaseNode/CloseBtn");  // taps the reward away
        Tap(order->Need(part));
        Pass(0.5);
        EXPECT_FALSE(Windows().IsShowingWindow("CommonRewardWindow"));
    }
    EXPECT_EQ(Gems(), before + 10);
    Save("Pass_Taken");
    TouchIn("ActivityPassWindow", "BaseNode/HelpBtn");
    Pass(1);
    Save("Pass_Help");
    RunningGame::Tap(Phone.ScreenSize / 2);
    Pass(1);
    TouchIn("ActivityPassWindow", "BaseNode/XpBtn");
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("DailyTasksWindow"));
    // The handle turns empty once the pass window is gone, so this shows that it gave way to the
    // daily tasks.
    EXPECT_FALSE(window);
}

class ActivityPassLesson : public testing::Test, protected Beginner {};

TEST_F(ActivityPassLesson, LeadsFromTheTownToTheRail) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21002010;
    Begin(1);
    EXPECT_FALSE(Orders()->CanAutoOpenWindow()) << "first he is shown the way";
    Scene::Load("MainTown", false);
    // Up to 900 rounds of a tenth of a second. A running guide is followed to its end; otherwise a
    // window other than the town's own is closed with Back, since it would keep the lesson from
    // starting.
    for (int i = 0; i < 900 && !Windows().IsShowingWindow("ActivityPassWindow"); ++i) {
        if (Guides().IsInGuide())
            GoOn([] { return !Guides().IsInGuide(); });
        else if (Windows().GetTopWindow() && Windows().GetTopWindow()->ViewName() != "MainMapWindow")
            PressBack();
        Pass(0.1);
    }
    EXPECT_TRUE(Guides().CheckGuideComplete(Lessons::ActivityPass));
    EXPECT_TRUE(Windows().IsShowingWindow("ActivityPassWindow"));
}

}  // namespace
}  // namespace Game
