// A player who was away for a long time: the letter, the tasks, all gifts to the last.
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Activity/ReturnPack/ReturnPackProfile.h"
#include "Game/Activity/ReturnPack/ReturnPackWindow.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Activity/ReturnTask/ReturnTaskWindow.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// In seconds, as AddSeconds counts, and in doubles, so that parts of a day such as 15.9 * Day can
// be written.
constexpr double Hour = 3600, Day = 24 * Hour;

Handle<ReturnTaskProfile> Tasks() {
    return Profile<ReturnTaskProfile>();
}
Handle<ReturnPackProfile> Letter() {
    return Profile<ReturnPackProfile>();
}
void PassTime(double seconds) {
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(seconds));
}
// Reports progress over the message bus, so it is the shared profile that hears it. The test that
// keeps a profile of its own calls CheckTaskProgress on that one instead.
void Count(DailyTaskType type, int value, SetValueMethod method = SetValueMethod::Add) {
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_CheckTask, type, value, method);
}

class ComingBack : public testing::Test, protected GameWindows {
protected:
    ComingBack() { Profile<RestaurantProfile>()->LevelId = 21002010; }
    // In the save, as if the start window and the town had come by.
    static void Return(double secondsAway) {
        // The last login goes into the save first, because entering a scene is what makes the
        // profiles measure the absence.
        const DateTime last = TimeKit::GetServerTimeUtc().AddSeconds(-secondsAway);
        Profile<PlayerBehaviorProfile>()->LastLoginTime = DateTimeUtils::ToUnifiedString(last);
        for (const char* scene : {"GameStart", "MainTown_34001"})
            Messages().DispatchMessage(MessageKey::SceneController_SceneEntered, std::string(scene));
    }
};

// One row: how long he was away, whether tasks are due, and the stage of the letter, where -1
// means that none has come.
struct Away {
    double Seconds;
    bool HasTasks;
    int Letter;
};

// The rows sit on the edges: 3 days bring the first letter, an hour short of 7 days is still the
// first, and 7 days exactly bring the second one and the tasks.
TEST_F(ComingBack, TheLongerSomebodyWasAwayTheMoreWaitsForHim) {
    for (const auto& [seconds, hasTasks, letter] : {Away{2 * Day, false, -1},
                                                    {3 * Day, false, 1},
                                                    {7 * Day - Hour, false, 1},
                                                    {7 * Day, true, 2},
                                                    {45 * Day, true, 3}}) {
        ReturnTaskProfile tasks;
        ReturnPackProfile pack;
        const DateTime last = TimeKit::GetServerTimeUtc().AddSeconds(-seconds);
        Profile<PlayerBehaviorProfile>()->LastLoginTime = DateTimeUtils::ToUnifiedString(last);
        for (const char* scene : {"GameStart", "MainTown_34001"}) {
            tasks.CheckActive(scene);
            pack.CheckActive(scene);
            // This falls between the two scenes as well as after them, so whatever the first check
            // gave must outlive the Play button and the second check.
            Profile<PlayerBehaviorProfile>()->OnGameStart();  // his Play button
        }
        EXPECT_EQ(!tasks.Tasks.empty(), hasTasks) << seconds / Day;
        EXPECT_EQ(pack.Stage, letter) << seconds / Day;
    }
    // An empty login time is a player who has never been here; it must not be read as an endless
    // absence.
    Profile<PlayerBehaviorProfile>()->LastLoginTime.clear();
    ReturnPackProfile newcomer;
    for (const char* scene : {"GameStart", "MainTown_34001"}) newcomer.CheckActive(scene);
    EXPECT_EQ(newcomer.Stage, -1);
}

TEST_F(ComingBack, TheTasksComeOncePerMonthAndOpenDayByDay) {
    // Sets the last login 8 days before the present clock, a day over the limit of 7, and walks
    // through both scenes. It answers whether the profile holds tasks, not whether they are new,
    // so it needs a profile that has none yet.
    auto come = [](ReturnTaskProfile& tasks) {
        const DateTime last = TimeKit::GetServerTimeUtc().AddDays(-8);
        Profile<PlayerBehaviorProfile>()->LastLoginTime = DateTimeUtils::ToUnifiedString(last);
        for (const char* scene : {"GameStart", "MainTown_34001"}) tasks.CheckActive(scene);
        return !tasks.Tasks.empty();
    };
    ReturnTaskProfile first;
    ASSERT_TRUE(come(first));
    EXPECT_EQ(first.GetCurDay(), 1) << "in the same second, too";
    EXPECT_EQ(first.GetStatus(), ActivityStatus::IsActive);
    auto coins = [&] { return first.GetTasksByDay(3)[0]->Progress; };
    first.CheckTaskProgress(DailyTaskType::ETT_GetCoin, 50, SetValueMethod::Add);
    EXPECT_EQ(coins(), 0) << "its day hasn't come";
    // 49 hours after the start two whole days are over, which makes it day 3.
    PassTime(2 * Day + Hour);
    EXPECT_EQ(first.GetCurDay(), 3);
    first.CheckTaskProgress(DailyTaskType::ETT_GetCoin, 50, SetValueMethod::Add);
    // Equals replaces the count instead of adding to it, downwards too: 50 and then 20 gives 20,
    // not 70.
    first.CheckTaskProgress(DailyTaskType::ETT_GetCoin, 20, SetValueMethod::Equals);
    EXPECT_EQ(coins(), 20);
    // 20 + 5000 is cut to the target of 150, and reaching it makes the task Receivable. From then
    // on even Equals with 0 leaves the count alone.
    first.CheckTaskProgress(DailyTaskType::ETT_GetCoin, 5000, SetValueMethod::Add);
    EXPECT_EQ(coins(), 150);
    EXPECT_EQ(first.GetTasksByDay(3)[0]->State, TaskState::Receivable);
    first.CheckTaskProgress(DailyTaskType::ETT_GetCoin, 0, SetValueMethod::Equals);
    EXPECT_EQ(coins(), 150) << "what is done stays done";

    // 49 hours and 12 days make 14 days and an hour, just past the two weeks.
    PassTime(12 * Day);
    EXPECT_EQ(first.GetStatus(), ActivityStatus::Unavailable);
    // The clock runs on between the rows: 14 days and an hour plus 15.9 days is 29.9 days after
    // the start, too early for new tasks; 1.1 days more make 31, which is enough.
    for (auto [days, isAgain] : {std::pair{15.9, false}, {1.1, true}}) {
        PassTime(days * Day);
        ReturnTaskProfile later;
        // The new profile takes over nothing else, so this time alone is what holds the tasks
        // back.
        later.LastActiveTime = first.LastActiveTime;
        EXPECT_EQ(come(later), isAgain) << days;
    }
}

TEST_F(ComingBack, TheLetterIsPaidOnceAndTheWeekCounts) {
    Letter()->CheckReturnPack(10);
    ASSERT_TRUE(Letter()->CanAutoOpenWindow());
    const int chocolate = Profile<ConsumablesProfile>()->GetCount(12010011);
    auto window = Open<ReturnPackWindow>();
    ASSERT_TRUE(window);
    Pass(1);
    Save("Return_Letter");
    window->CloseWindow();
    // A second close straight after the first, with no frame between: the letter must still pay 2,
    // not 4.
    window->CloseWindow();
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(12010011), chocolate + 2);
    EXPECT_FALSE(Letter()->CanAutoOpenWindow());
    PassTime(7 * Day - Hour);
    EXPECT_TRUE(Letter()->CheckIsDuringReturned());
    PassTime(2 * Hour);
    EXPECT_FALSE(Letter()->CheckIsDuringReturned());
}

// By touches alone: he does what the tasks say, claims, and gets every gift, the pet last.
TEST_F(ComingBack, WhoDoesHisTasksGetsEveryGift) {
    Return(8 * Day);
    ASSERT_EQ(Tasks()->GetStatus(), ActivityStatus::IsActive);
    // Each round is one day: tasks are done by messages, gifts claimed by touches, and at the end
    // the clock moves on to open the next tab.
    for (int day = 1; day <= 7; ++day) {
        for (const auto& task : Tasks()->GetTasksByDay(day))
            Count(static_cast<DailyTaskType>(task->TaskType), task->Target());
        EXPECT_TRUE(RedPointEventUtil::CheckNoticState(RedPointEventType::ReturnTaskEntry));
        auto window = Open<ReturnTaskWindow>();
        ASSERT_TRUE(window);
        Pass(1);
        if (day < 3) Save("Return_Tasks" + std::to_string(day));
        const int gifts = Tasks()->StageRewardsClaimed;
        TouchIn("ReturnTaskWindow", "BaseNode/LoginBonus/BtnGift");
        EXPECT_FALSE(Tasks()->CanClaimLoginReward());
        auto tabs = Find("ReturnTaskWindow", "BaseNode/SwitchBtnList").As<UIList>();
        Tap(tabs->ItemAt(day - 1));
        Pass(0.3);
        auto list = window->Content()->Need<UIList>("BaseNode/TaskList");
        for (int i = 0; i < list->ChildCount(); ++i) {
            list->ScrollToItem(i);
            Pass(0.2);
            Tap(list->ItemAt(i).As<UIComponent>()->Need("BtnClaim"));
            Pass(2.5);
            // The third claim of day 5 reaches the last gift, the pet, whose window must be tapped
            // through before the list can go on. The taps stop as soon as it shows, after 10
            // seconds at the latest.
            if (day == 5 && i == 2) {
                for (int tap = 0; tap < 20 && !Windows().IsShowingWindow("PetUpgradeLevelWindow"); ++tap) {
                    RunningGame::Tap(Phone.ScreenSize / 2);
                    Pass(0.5);
                }
                Pass(5);
                Save("Return_Pet");
                Tap(Windows().FindUIView("PetUpgradeLevelWindow")->Content()->Need("BtnContinue"));
                Pass(1);
            }
            Find("ReturnTaskWindow", "BaseNode/BtnClose");  // taps gifts away
        }
        // One gift a day for the first five days; days 6 and 7 leave the count at 5.
        EXPECT_EQ(Tasks()->StageRewardsClaimed, std::min(5, day)) << "from " << gifts;
        if (day == 3) Save("Return_Gifts");
        TouchIn("ReturnTaskWindow", "BaseNode/BtnClose");
        Pass(1);
        EXPECT_FALSE(window);
        PassTime(Day);
    }
    EXPECT_EQ(Tasks()->Score, 175);
    EXPECT_FALSE(RedPointEventUtil::CheckNoticState(RedPointEventType::ReturnTaskEntry));
    EXPECT_TRUE(Profile<PetProfile>()->CheckContainsPet(Pets::Siamese));
}

// The game ended while the gifts were opening: a tap opens what is left, in its order.
TEST_F(ComingBack, AReachedGiftThatWasNotPaidWaitsForATap) {
    Return(8 * Day);
    // Set before the window opens, so that its bar is built from them. 80 points reach the second
    // gift but not the third, and the first counts as paid, so one gift is waiting.
    Tasks()->Score = 80;
    Tasks()->StageRewardsClaimed = 1;
    auto window = Open<ReturnTaskWindow>();
    Pass(1);
    Save("Return_Waiting");
    auto bar = window->Content()->Need<UIComponent>("BaseNode/RewardProgressBar");
    Handle<UIObject> second;
    for (const auto& gift : bar->ChildrenOf<CommonGift>())
        if (gift->IsCanClaim()) second = gift;
    ASSERT_TRUE(second);
    // The first tap pays the second gift; the other finds nothing more to pay, and the count stays
    // at 2.
    for (int i = 0; i < 2; ++i) {
        Tap(second);
        Pass(2);
        Find("ReturnTaskWindow", "BaseNode/BtnClose");
        EXPECT_EQ(Tasks()->StageRewardsClaimed, 2);
    }
    // 80 of 175 points are 45.7 percent: the bar fills in proportion to the full score.
    EXPECT_NEAR(ReturnTaskProgress::FillOf(80), 45.7, 0.1);
    EXPECT_EQ(ReturnTaskProgress::FillOf(175), 100);
}

TEST_F(ComingBack, WhoeverCollectsNothingGetsAllGiftsAfterTheTwoWeeks) {
    Return(8 * Day);
    // Six and a half days in, it is day 7, so the tasks of all seven days take reports.
    PassTime(6.5 * Day);
    for (int day = 1; day <= 7; ++day)
        for (const auto& task : Tasks()->GetTasksByDay(day))
            if (day < 7) Count(static_cast<DailyTaskType>(task->TaskType), task->Target());
    // Day 7 gets no reports of its own, but those for earlier days may also count for its tasks of
    // the same type. What is still open is therefore counted, not assumed.
    const int open = static_cast<int>(std::ranges::count(Tasks()->Tasks, TaskState::OnGoing, &DayTaskEntry::State));
    // 6.5 + 8 = 14.5 days, past the two weeks; the reports that follow must finish nothing.
    PassTime(8 * Day);
    for (const auto& task : Tasks()->Tasks) Count(static_cast<DailyTaskType>(task->TaskType), task->Target());
    EXPECT_EQ(std::ranges::count(Tasks()->Tasks, TaskState::OnGoing, &DayTaskEntry::State), open) << "it is over";
    auto left = Profile<LeftPresentsProfile>();
    // Gathers the unclaimed gifts of what has ended, and Receive pays them out. The second round
    // below must come out empty, or the gifts would be paid twice.
    left->KeepOfEndedEvents();
    EXPECT_FALSE(left->Receive("test").IsEmpty());
    EXPECT_EQ(Tasks()->StageRewardsClaimed, 5);
    EXPECT_TRUE(Profile<PetProfile>()->CheckContainsPet(Pets::Siamese));
    left->KeepOfEndedEvents();
    EXPECT_TRUE(left->Receive("test").IsEmpty());
}

}  // namespace
}  // namespace Game
