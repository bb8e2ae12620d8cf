/*
 * Works the tasks window by touch on its daily, weekly and achievement pages and compares what the
 * profiles hold before and after. Progress is put in first, by message, through the achievements
 * or straight into the task entries; then the window opens, and time passes around the taps before
 * results are read. Tasks must exist before deeds are reported, hence the early CheckRefreshTask.
 * No task rows are written here, so totals such as 55 follow from the loaded config.
 */
#include "Game/DailyTasks/DailyTasksWindow.h"

#include <set>

#include "Game/Achievement/AchievementProfile.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Achievement/AchievementsTipWindow.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsComponent.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class TasksWindow : public testing::Test, protected GameWindows {
protected:
    TasksWindow() {
        Profile<RestaurantProfile>()->LevelId = 21002003;
        Profile<SystemProfile>()->Unlock(401018);
        Profile<SystemProfile>()->Unlock(401003);
    }
    static void Play(DailyTaskType type, int count) {
        Messages().DispatchMessage(MessageKey::DailyTaskWindow_CheckTask, type, count, SetValueMethod::Add);
    }
    static int64_t Coins() {
        return Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().MaxUnlockedCityCoin());
    }
};

TEST_F(TasksWindow, ClaimsAllThatIsDoneAndFillsTheBarForAGift) {
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    tasks->CheckRefreshTask();
    Play(DailyTaskType::ETT_ClearLevel, 3);
    Play(DailyTaskType::ETT_Combo, 12);
    auto window = Open<DailyTasksWindow>();
    ASSERT_TRUE(window);
    Pass(1);
    Save("Tasks_Day");
    const std::string page = "BaseNode/CompDailyTaskPanel/";
    // One tap on a row's button claims whatever is done, not just that row: afterwards no daily
    // task is left to claim. The 55 activity this brings is enough for the gift at 40, which is
    // taken next.
    TouchIn("DailyTasksWindow", page + "TaskList/TaskList/CompTaskItemNew/BtnClaim");
    Save("Tasks_Flying");
    Pass(3);
    Save("Tasks_Claimed");
    EXPECT_EQ(tasks->GetCurrentExp(RefreshType::DailyTask), 55);
    EXPECT_FALSE(tasks->AnyTaskCanComplete(RefreshType::DailyTask));

    const int food = Profile<ConsumablesProfile>()->GetCount(Boosters::OrganicFood);
    TouchIn("DailyTasksWindow", page + "TaskProgress/GiftContainer/CompGift");
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Boosters::OrganicFood), food + 1);
    EXPECT_TRUE(tasks->CheckReceivedGift(40, RefreshType::DailyTask));
    Find("DailyTasksWindow", "BaseNode/BtnClose");
    Tap(window->Content()->Need<UIList>("BaseNode/ListPageSwitch")->ItemAt(1));
    Pass(0.5);
    Save("Tasks_Week");
    // Comparing the texts instead of their number lets a failure print the errors themselves.
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

// The rows are still leaving when a slow phone shows the list anew.
TEST_F(TasksWindow, ShowsEveryTaskAfterAClaimOnASlowPhone) {
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    tasks->CheckRefreshTask();
    // Counting on the entries themselves needs no matching deeds, so each task of the week moves
    // on, whatever kinds were drawn.
    for (const TaskEntryRef& task : tasks->WeeklyTaskInfo.Tasks) task->Count(1000, SetValueMethod::Add);
    auto window = Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::WeeklyTaskPage});
    Pass(1);
    const std::string path = "BaseNode/CompWeeklyTaskPanel/TaskList/TaskList";
    Tap(Find("DailyTasksWindow", path + "/CompTaskItemNew/BtnClaim"));
    // Sixty frames of 0.12 seconds are 7.2 seconds at about eight frames per second. With steps
    // this long, the end of one animation and the rebuilding of the list can fall close together,
    // which a fine step wouldn't show.
    for (int i = 0; i < 60; ++i) Frame::Step(0.12);
    EXPECT_FALSE(tasks->AnyTaskCanComplete(RefreshType::WeeklyTask));
    auto list = window->Content()->Need<UIList>(path);
    ASSERT_EQ(list->ChildCount(), static_cast<int>(tasks->WeeklyTaskInfo.Tasks.size()));
    for (int i = 0; i < list->ChildCount(); ++i) {
        // A row whose leaving was cut short would be found here, either hidden or shifted sideways
        // against the first one.
        EXPECT_TRUE(list->ItemAt(i)->IsVisible()) << i;
        EXPECT_EQ(list->ItemAt(i)->X(), list->ItemAt(0)->X()) << i;
    }
}

TEST_F(TasksWindow, ShowsWhatAClaimFinishesOnTheOtherPages) {
    constexpr int ClaimFifteen = 31021001, GetFiveBoosters = 31021501;
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    tasks->CheckRefreshTask();
    tasks->WeeklyTaskInfo.Tasks.clear();
    // The week's tasks are drawn at random, so the two this test needs are put in place of the
    // drawn ones. The result of QueryById is dereferenced, so both ids must exist in the config.
    for (int id : {ClaimFifteen, GetFiveBoosters})
        tasks->WeeklyTaskInfo.Tasks.push_back(std::make_shared<TaskEntry>(*Config<DailyTaskConfig>().QueryById(id)));
    // Both weekly tasks are left one short: 14 claims of 15 and 4 boosters of 5. The daily claim
    // completes the first, which lifts the activity from 70 to 90. The second gift then brings the
    // missing booster, and the other task makes it 110. All this happens in one open window, so
    // its pages have to keep up.
    Play(DailyTaskType::ETT_ClaimDailyActiveGift, 14);
    Play(DailyTaskType::ETT_ObtainConsumables, 4);
    Play(DailyTaskType::ETT_ClearLevel, 3);
    tasks->WeeklyTaskInfo.ExpValue = 70;
    auto window = Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::DailyTaskPage});
    Pass(1);
    TouchIn("DailyTasksWindow", "BaseNode/CompDailyTaskPanel/TaskList/TaskList/CompTaskItemNew/BtnClaim");
    Find("DailyTasksWindow", "BaseNode/BtnClose");
    Tap(window->Content()->Need<UIList>("BaseNode/ListPageSwitch")->ItemAt(1));
    const std::string claim = "BaseNode/CompWeeklyTaskPanel/TaskList/TaskList/CompTaskItemNew/BtnClaim";
    TouchIn("DailyTasksWindow", claim);
    EXPECT_EQ(tasks->GetCurrentExp(RefreshType::WeeklyTask), 90);
    Find("DailyTasksWindow", "BaseNode/BtnClose");
    auto gifts = window->Content()->Need<UIComponent>("BaseNode/CompWeeklyTaskPanel/TaskProgress/GiftContainer");
    Tap(gifts->ChildAt(1));  // brings boosters
    Pass(0.5);
    TouchIn("DailyTasksWindow", claim);
    EXPECT_EQ(tasks->GetCurrentExp(RefreshType::WeeklyTask), 110);
}

TEST_F(TasksWindow, PaysAchievementsTierByTier) {
    AchievementsManager& achievements = AchievementsManager::Instance();
    achievements.RecordNum(AchievementType::LevelMaster, 60);
    ASSERT_TRUE(Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::AchievementPage}));
    Pass(1);
    Save("Tasks_Achievements");
    const int64_t coins = Coins();
    const int food = Profile<ConsumablesProfile>()->GetCount(Boosters::OrganicFood);
    // The same button is tapped twice: once the first tier is claimed, the row offers the second.
    // A record of 60 reaches just these two, so nothing is left to claim afterwards.
    for (int tier : {33090001, 33090002}) {
        TouchIn("DailyTasksWindow", "BaseNode/CompAchievementPanel/ItemList/ItemList/CompAchievementItemNew/ClaimBtn");
        Save("Tasks_Achievement_" + std::to_string(tier));
        EXPECT_EQ(Profile<AchievementProfile>()->GetClaimedIdByCondition(9), tier);
        Pass(2);
    }
    EXPECT_EQ(Coins(), coins + 50);
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Boosters::OrganicFood), food + 2);
    EXPECT_FALSE(achievements.CheckAchievementCanGetReward());
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

// Whoever does everything gets the last gift, as a beginner and with a pet; and no task counts instead of another.
// The achievements are there before all that they count.
TEST_F(TasksWindow, TakesAllAchievementsAtOnce) {
    AchievementsManager& achievements = AchievementsManager::Instance();
    for (auto type : {AchievementType::LevelMaster, AchievementType::MasterOfFood, AchievementType::ServiceSpecialist})
        achievements.RecordNum(type, 500);
    const int waiting = Profile<AchievementProfile>()->CountClaimable();
    // More than three, the number of kinds recorded, so the button has to take several tiers and
    // not merely one for each kind.
    ASSERT_GT(waiting, 3);
    ASSERT_TRUE(Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::AchievementPage}));
    Pass(1);
    Save("Tasks_TakeAll");
    TouchIn("DailyTasksWindow", "BaseNode/CompAchievementPanel/BtnTakeAll");
    Pass(4);
    Save("Tasks_TakenAll");
    EXPECT_TRUE(Windows().IsShowingWindow("CommonRewardWindow"));
    EXPECT_EQ(Profile<AchievementProfile>()->GetCompleteNumOfAchievements(), waiting);
}

TEST_F(TasksWindow, SaysWhenAPlaceOpensThatIsStillLocked) {
    Profile<RestaurantProfile>()->LevelId = 21001003;
    const std::string scene = Scene::Active().Name();
    for (AchievementType locked :
         {AchievementType::MasterOfFurniture, AchievementType::PetLove, AchievementType::MasterOfDressing}) {
        AchievementsManager::GoToTarget(static_cast<int>(locked));
        EXPECT_EQ(Root.ChildrenOf<CommonTipsComponent>().size(), 1u) << EnumName(locked);
        // Four seconds let the tip go before the next round expects exactly one again, and would
        // also give a change of scene time to show.
        Pass(4);
        EXPECT_EQ(Scene::Active().Name(), scene) << EnumName(locked);
        EXPECT_FALSE(Windows().GetTopWindow()) << EnumName(locked);
    }
}

TEST_F(TasksWindow, HasEnoughForEveryGift) {
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    for (int level : {21001007, 21001010, 21002010, 21006010}) {
        Profile<RestaurantProfile>()->LevelId = level;
        for (int day = 0; day < 200; ++day) {
            // The casts give both elements one type, without which the braced list couldn't be
            // deduced.
            for (TaskInfoBase* list : {static_cast<TaskInfoBase*>(&tasks->DailyTaskInfo),
                                       static_cast<TaskInfoBase*>(&tasks->WeeklyTaskInfo)}) {
                list->RefreshTask();
                int activity = 0;
                std::set<int> kinds;
                for (const TaskEntryRef& task : list->Tasks) {
                    activity += Config<DailyTaskConfig>().QueryById(task->Id)->Activity;
                    kinds.insert(task->TaskType);
                }
                // The draw is random, so 200 of them are tried at each level. The activity of all
                // tasks together has to reach what the last gift in the list asks for, and as many
                // kinds as tasks means that no kind occurs twice. ASSERT ends the test at the
                // first bad list instead of reporting hundreds.
                ASSERT_GE(activity,
                          Config<DailyTaskConfig>().GetGiftListByType(list->RefreshType()).back()->CompleteParam);
                ASSERT_EQ(kinds.size(), list->Tasks.size());
                ASSERT_LE(list->Tasks.size(), 14u);
            }
        }
    }
}

TEST_F(TasksWindow, AnnouncesOneAchievementAfterAnother) {
    AchievementsManager& achievements = AchievementsManager::Instance();
    // The manager is a single instance, so tips that were already waiting would spoil the count of
    // two.
    achievements.ClearWaitTipList();
    achievements.RecordNum(AchievementType::LevelMaster, 50);
    ASSERT_EQ(achievements.GetWaitTipList().size(), 2u);
    auto window = Open<AchievementsTipWindow>();
    Pass(1);
    Save("Tasks_Tip");
    // Closing takes away just the announcement that is showing: the same window stays for the
    // second one. The tap in the middle of the screen then ends that one, and the handle turns
    // false as the window goes.
    window->CloseWindow();  // the back key
    Pass(1);
    EXPECT_TRUE(window) << "the second one isn't skipped";
    RunningGame::Tap(Phone.ScreenSize / 2);
    Pass(1);
    EXPECT_FALSE(window);
    EXPECT_TRUE(achievements.GetWaitTipList().empty());
}

TEST_F(TasksWindow, PraisesTheNewestOfManyAchievements) {
    AchievementsManager& achievements = AchievementsManager::Instance();
    achievements.ClearWaitTipList();
    for (AchievementType kind : {AchievementType::LevelMaster, AchievementType::GemCollector, AchievementType::PetLove})
        achievements.RecordNum(kind, 100'000);
    ASSERT_GT(achievements.GetWaitTipList().size(), 5u);
    auto window = Open<AchievementsTipWindow>();
    int seen = 0;
    // Each round closes one announcement, so the counter tells how many were shown: three, though
    // more than five were waiting. The limit of 10 ends the loop should the window never go.
    for (; window && seen < 10; ++seen) {
        window->CloseWindow();
        Pass(1);
    }
    EXPECT_EQ(seen, 3);
}

class TasksLesson : public testing::Test, protected Beginner {};

TEST_F(TasksLesson, ComesWithTheirButton) {
    // With the step set to the last forced guide, those guides don't come before the lesson that
    // is awaited here.
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21001007;
    Scene::Load("MainTown", false);
    // Up to 600 rounds of 0.1 seconds, plus the time spent inside a guide. A running guide is
    // followed to its end, and an achievement tip is sent away with the back key so that it
    // doesn't stand before the lesson.
    for (int i = 0; i < 600 && !Guides().CheckGuideComplete(3220280); ++i) {
        if (Guides().IsInGuide())
            GoOn([] { return !Guides().IsInGuide(); });
        else if (Windows().IsShowingWindow("AchievementsTipWindow"))
            PressBack();
        Pass(0.1);
    }
    EXPECT_TRUE(Guides().CheckGuideComplete(3220279));
    EXPECT_TRUE(Guides().CheckGuideComplete(3220280));
    EXPECT_TRUE(Windows().FindUIView<DailyTasksWindow>());
}

}  // namespace
}  // namespace Game
