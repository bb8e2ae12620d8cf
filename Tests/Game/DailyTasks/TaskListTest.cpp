/*
 * Checks the bookkeeping behind daily and weekly tasks: how deeds count, what a claim pays, when a
 * date calls for new lists, what a changed config does to a list, and how evenly tasks and amounts
 * are drawn. The tests bring their own small tables, so the expected numbers follow from the rows
 * written here. Deeds go in as messages and results are read from the profile. A list has to be
 * drawn before deeds can count.
 */
#include <map>

#include "Game/BattlePass/SeasonStages.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

using enum DailyTaskType;
using enum SetValueMethod;

// Wins in a row, coins and claims for the day; coins and claims for the week.
class TaskLists : public EconomyWorld {
protected:
    static constexpr int Wins = 31010101, Coins = 31010201, Claims = 31010301, WeeksCoins = 31020101;
    static constexpr int System = 401018;

    TaskLists() {
        // A line beginning with "each" gives the values shared by the rows below it. So each of
        // the three daily tasks is worth 40 activity: one claim reaches the gift at 40, and it
        // takes all three to reach the one at 120.
        Use<DailyTaskConfig>(R"(
            each RefreshType=1 FoundationType=yes Activity=40
            31010101 GroupID=1 CompleteType=4 CompleteParam=3
            31010201 GroupID=2 CompleteType=9 CompleteParam=300
            31010301 GroupID=3 CompleteType=53 CompleteParam=2
            each RefreshType=2 Activity=20
            31020101 GroupID=101 CompleteType=9 CompleteParam=1000
            31020201 GroupID=102 CompleteType=53 CompleteParam=5
            each GroupID=999
            31990101 RefreshType=1 CompleteParam=40 RewardId=1700159
            31990102 RefreshType=1 CompleteParam=120 RewardId=1700159)");
        Profile<SystemProfile>()->Unlock(System);
        Profile<RestaurantProfile>()->LevelId = 21025060;  // before, wins are no task of a day
    }
    Handle<DailyTaskProfile> Tasks() { return Profile<DailyTaskProfile>(); }
    TaskEntryRef Day(int id) { return Tasks()->DailyTaskInfo.GetTaskById(id); }
    void Did(DailyTaskType type, int value = 1, SetValueMethod method = Add) {
        Tell(MessageKey::DailyTaskWindow_CheckTask, type, value, method);
    }
};

TEST_F(TaskLists, CountWhatThePlayerDoes) {
    Did(ETT_Wins);
    Tasks()->CheckRefreshTask();
    EXPECT_EQ(Day(Wins)->Progress, 0) << "nothing counts before there are tasks";

    // The steps build on each other, with 3 wins as the goal. Add sums up; Equals sets a higher
    // value or starts over at 0, but 1 after 2 changes nothing. Adding 5 to 2 stops at 3, and a
    // task that has become receivable stays so even when its progress falls to 0.
    struct {
        int Value;
        SetValueMethod Method;
        int Progress;
        TaskState State;
    } steps[] = {
        {1, Add, 1, TaskState::OnGoing},       {1, Add, 2, TaskState::OnGoing},    {0, Equals, 0, TaskState::OnGoing},
        {2, Equals, 2, TaskState::OnGoing},    {1, Equals, 2, TaskState::OnGoing}, {5, Add, 3, TaskState::Receivable},
        {0, Equals, 0, TaskState::Receivable},
    };
    for (const auto& step : steps) {
        Did(ETT_Wins, step.Value, step.Method);
        EXPECT_EQ(Day(Wins)->Progress, step.Progress);
        EXPECT_EQ(Day(Wins)->State, step.State);
    }

    auto purse = Profile<CurrencyProfile>();
    purse->AddCurrencyNumById(CityCoin, 1000);
    purse->SubCurrencyNumById(CityCoin, 250, {"Test"});
    EXPECT_EQ(Day(Coins)->Progress, 250);
    EXPECT_EQ(Tasks()->WeeklyTaskInfo.GetTaskById(WeeksCoins)->Progress, 250);
}

TEST_F(TaskLists, PayOnceForWhatIsDone) {
    Tasks()->CheckRefreshTask();
    // Of the three attempts to claim the wins below, one too early and one too late, just the
    // middle one may send this message.
    auto activity = Count(MessageKey::DailyTask_GetActiveValue);
    EXPECT_FALSE(Tasks()->FinishedTask(Wins)) << "not done yet";
    Did(ETT_Wins, 3);
    Did(ETT_SpendCoins, 300);
    EXPECT_TRUE(Tasks()->AnyTaskCanComplete(RefreshType::DailyTask));
    EXPECT_TRUE(Tasks()->FinishedTask(Wins));
    EXPECT_FALSE(Tasks()->FinishedTask(Wins));
    EXPECT_EQ(Tasks()->GetCurrentExp(RefreshType::DailyTask), 40);
    EXPECT_EQ(Day(Claims)->Progress, 1) << "a claimed task is one of the day's deeds itself";
    EXPECT_EQ(*activity, 1);

    EXPECT_TRUE(Tasks()->AnyGiftReceivable(RefreshType::DailyTask));
    EXPECT_FALSE(Tasks()->ReceivedGift(120, RefreshType::DailyTask)) << "too little activity";
    EXPECT_TRUE(Tasks()->ReceivedGift(40, RefreshType::DailyTask));
    EXPECT_FALSE(Tasks()->ReceivedGift(40, RefreshType::DailyTask));
    EXPECT_FALSE(Tasks()->AnyGiftReceivable(RefreshType::DailyTask));

    // The order matters: the wins were the first claim, the coins are the second, and only then
    // has the task that asks for two claims reached its goal. Three times 40 makes the 120.
    Tasks()->FinishedTask(Coins);
    Tasks()->FinishedTask(Claims);
    EXPECT_TRUE(Tasks()->HasCompleteAllTask(RefreshType::DailyTask));
    EXPECT_EQ(Tasks()->GetCurrentExp(RefreshType::DailyTask), 120);
}

TEST_F(TaskLists, BeginAnewWithTheDayAndOnMondays) {
    struct {
        DateTime Drawn, Now;
        bool IsNewDay, IsNewWeek;
    } cases[] = {
        {{2026, 3, 3, 0, 1}, {2026, 3, 3, 23, 59}, false, false},
        {{2026, 3, 3, 23, 59}, {2026, 3, 4}, true, false},
        {{2026, 3, 4, 10}, {2026, 3, 8, 23, 59}, true, false},  // a Wednesday to its Sunday
        {{2026, 3, 4, 10}, {2026, 3, 9}, true, true},
        {{2026, 3, 8, 23}, {2026, 3, 9}, true, true},       // a Sunday to its Monday
        {{2026, 3, 9, 1}, {2026, 3, 15, 23}, true, false},  // a Monday to its Sunday
        {{2026, 3, 9, 1}, {2026, 3, 16}, true, true},
        {{2031, 3, 9}, {2026, 3, 4}, true, true},  // the clock was ahead
    };
    for (const auto& one : cases) {
        // Drawing both lists under the first time gives each case its own start, whatever the case
        // before it left. Then just the clock moves: one minute over midnight makes a new day,
        // nearly 24 hours within one date don't.
        TimeKit::SetServerTimeUtc(one.Drawn);
        Tasks()->DailyTaskInfo.RefreshTask();
        Tasks()->WeeklyTaskInfo.RefreshTask();
        TimeKit::SetServerTimeUtc(one.Now);
        EXPECT_EQ(Tasks()->DailyTaskInfo.CheckRefreshTasks(), one.IsNewDay) << one.Now.ToText();
        EXPECT_EQ(Tasks()->WeeklyTaskInfo.CheckRefreshTasks(), one.IsNewWeek) << one.Now.ToText();
    }
}

TEST_F(TaskLists, ReplaceOnlyATaskThatIsSwitchedOff) {
    Tasks()->CheckRefreshTask();
    Did(ETT_Wins, 3);
    Tasks()->FinishedTask(Wins);
    // The new table keeps the wins, switches the coins off with Flag=-1, has no row for the claims
    // and adds one task. The wins stay although they are claimed already; the other two give way
    // to the new one.
    Use<DailyTaskConfig>(R"(
        each RefreshType=1 FoundationType=yes Activity=40
        31010101 GroupID=1 CompleteType=4 CompleteParam=3
        31010201 GroupID=2 CompleteType=9 CompleteParam=300 Flag=-1
        31010401 GroupID=4 CompleteType=12 CompleteParam=1)");
    std::vector<int> ids;
    for (const TaskEntryRef& task : Tasks()->GetTasksByType(RefreshType::DailyTask)) ids.push_back(task->Id);
    EXPECT_EQ(ids, (std::vector{31010101, 31010401}));
    EXPECT_EQ(Tasks()->GetCurrentExp(RefreshType::DailyTask), 40) << "what the day has brought stays";
}

TEST_F(TaskLists, DrawEachTaskOfAGroupAndEachAmountEquallyOften) {
    Use<DailyTaskConfig>(R"(
        each RefreshType=1 GroupID=1 CompleteType=48 CompleteParam=1
        31010101
        31010102
        31010103
        31010104
        31010105 Flag=-1)");
    // A fair draw gives 25000 for each of the four tasks and 20000 for each of the five amounts,
    // with a standard deviation below 140. A margin of 800 is more than five of these, so chance
    // hardly ever fails the test, while a missing amount would raise the others by 5000.
    constexpr int Draws = 100'000;
    std::map<int, int> tasks, amounts;
    for (int i = 0; i < Draws; ++i) {
        ++tasks[Config<DailyTaskConfig>().RandomTasksWithGroup(1, false)->Id];
        ++amounts[DrawRewards({{Gem, 2, 6}}).front().Amount];
    }
    ASSERT_EQ(tasks.size(), 4u);
    for (auto [id, count] : tasks) EXPECT_NEAR(count, Draws / 4, 800) << id;
    ASSERT_EQ(amounts.size(), 5u) << "2 to 6, both ends too";
    for (auto [amount, count] : amounts) EXPECT_NEAR(count, Draws / 5, 800) << amount;
}

}  // namespace
}  // namespace Game
