// The activity pass from the first task to the last order.
#include "Engine/Data/Records.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/ActivePack/ActivityPassProfile.h"
#include "Game/ActivePack/ActivityPassWindow.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

using enum PassStageState;

class ActivityPassDays : public testing::Test, protected GameWindows {
protected:
    ActivityPassDays() {
        Profile<RestaurantProfile>()->LevelId = 21002010;
        Begin(1);
    }
    static Handle<ActivityPassProfile> Pass_() { return Profile<ActivityPassProfile>(); }
    static void Begin(int eventId) {
        const int64_t now = TimeKit::GetServerUnixTime();
        ActivityPassConfig config{.Requirement = 10};
        for (int points : {20, 50, 100, 150, 200, 260, 320})
            config.Stages.push_back(
                {points, {{CurrencyConfig::Gem, points / 10}}, {{12010011, 1}, {CurrencyConfig::Gem, 5}}});
        InGameEvent event{.ActivityName = "activity_pass",
                          .EventId = eventId,
                          .StartTime = now - 60,
                          .EndTime = now + 200000,
                          .Config = Json::Parse(ToJsonText(config, FieldNames::Wire))};
        Pass_()->OnServerDataFetched(&event);
    }
    static void Earn(int points) { Messages().DispatchMessage(MessageKey::DailyTask_GetActiveValue, points); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
};

TEST_F(ActivityPassDays, PointsOpenStagesOnceTheyAreCountedIn) {
    Earn(45);
    EXPECT_EQ(Pass_()->GetStageState(20), NotComplete);
    EXPECT_TRUE(Pass_()->BubbleEnabled()) << "the town tells at once";
    EXPECT_TRUE(Pass_()->ClaimStageReward(20, true).empty());
    Pass_()->AfterProgressAnim();
    EXPECT_EQ(Pass_()->GetStageState(20), CanClaim);
    EXPECT_EQ(Pass_()->GetStageState(50), NotComplete);
    EXPECT_EQ(Pass_()->ClaimStageReward(20, false).size(), 2u);
    EXPECT_EQ(Pass_()->GetStageState(20), ClaimedPremium);
    EXPECT_FALSE(Pass_()->BubbleEnabled());
    EXPECT_TRUE(Pass_()->ClaimStageReward(20, false).empty()) << "once";
    EXPECT_FALSE(Pass_()->ClaimStageReward(20, true).empty());
    EXPECT_EQ(Pass_()->GetStageState(20), ClaimedBoth);
    Earn(1000);
    EXPECT_EQ(Pass_()->ActiveSave.TempValue, 275) << "no more than the last stage takes";

    Begin(1);
    EXPECT_EQ(Pass_()->ActiveSave.ActiveValue, 45);
    Begin(2);
    EXPECT_EQ(Pass_()->GetStatus(), ActivityStatus::IsActive);
    EXPECT_EQ(Pass_()->GetStageState(20), NotComplete);
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(200001));
    Earn(45);
    EXPECT_EQ(Pass_()->ActiveSave.TempValue, 0) << "it is over";
}

TEST_F(ActivityPassDays, OrdersAreTakenFromTheRail) {
    Earn(55);
    auto window = Open<ActivityPassWindow>();
    ASSERT_TRUE(window);
    Pass(0.3);
    EXPECT_EQ(Pass_()->ActiveSave.ActiveValue, 55) << "whatever becomes of the window";
    Pass(3);
    Save("Pass_Open");
    auto rail = window->Content()->Need<UIList>("BaseNode/PassGList");
    auto order = rail->ItemAt(1).As<UIComponent>();
    const int64_t before = Gems();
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
    EXPECT_FALSE(window);
}

}  // namespace
}  // namespace Game
