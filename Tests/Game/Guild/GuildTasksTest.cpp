/*
 * Runs the guild's daily tasks through their life: drawn by place, opened by the guild's level,
 * counted, claimed, changed and drawn anew. The fixture's config has one task for each place,
 * which makes a random draw certain. Progress comes in through CheckGuildTask or, closer to play,
 * through Did with a deed; a task then goes from OnGoing to Receivable and, once claimed, to
 * Received. Tests that need other tasks replace the config, and the profile is then asked for its
 * list or refreshed.
 */
#include <algorithm>

#include "Game/Common/Message/Deed.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/Guild/GuildMessages.h"
#include "Tests/Game/Guild/GuildWorld.h"

namespace Game {
namespace {

using enum DailyTaskType;
using enum SetValueMethod;
using enum TaskState;

// One task for each of three places; the third opens with the guild's fifth level.
class GuildTasks : public GuildWorld {
protected:
    static constexpr int Wins = 31030101, Help = 31030201, Buy = 31030301;

    // Both configs must be in place before the refresh, which draws from them. The line that
    // begins with each gives its values to the lines after it.
    GuildTasks() {
        Use<DailyTaskConfig>(R"(
            each RefreshType=3 Activity=10 RewardId=1700159
            31030101 TaskPositionNum=1 CompleteType=81 CompleteParam=3
            31030201 TaskPositionNum=2 CompleteType=76 CompleteParam=1
            31030301 TaskPositionNum=3 CompleteType=74 CompleteParam=2)");
        Use<GuildConfig>("TaskUnlockLv 1 1 5");
        Guild()->CheckRefreshTasks();
    }
    TaskEntryRef Task(int id) { return Guild()->GetTaskById(id); }
    // The order is the one shown to the player, not that of the places.
    std::vector<int> Shown() {
        std::vector<int> ids;
        for (const TaskEntryRef& task : Guild()->GetTasks()) ids.push_back(task->Id);
        return ids;
    }
};

TEST_F(GuildTasks, CountWinsInARowAndMoreThanTheirTarget) {
    // The steps work on one task in turn. Progress may pass the target of 3 and stand at 5, and
    // Equals with 0 takes it back even after the reward could be claimed.
    struct {
        int Value;
        SetValueMethod Method;
        int Progress;
        TaskState State;
    } steps[] = {
        {2, Add, 2, OnGoing},    {0, Equals, 0, OnGoing}, {3, Add, 3, Receivable},
        {2, Add, 5, Receivable}, {0, Equals, 0, OnGoing},
    };
    for (const auto& step : steps) {
        Guild()->CheckGuildTask(GTT_Win, step.Value, step.Method);
        EXPECT_EQ(Task(Wins)->Progress, step.Progress);
        EXPECT_EQ(Task(Wins)->State, step.State);
    }
}

TEST_F(GuildTasks, CountWinsInARowUntilALevelIsLostForGood) {
    // The second round starts from the zero left by the first, so both ways of ending are tried
    // from the same state.
    for (Deed end : {Deed::LeftLevel, Deed::GaveUpLevel}) {
        Guild()->CheckGuildTask(GTT_Win, 2, Add);
        Did(Deed::LostLevel);
        EXPECT_EQ(Task(Wins)->Progress, 2) << "he may still pay to go on, and win";
        Did(end);
        EXPECT_EQ(Task(Wins)->Progress, 0);
    }
}

TEST_F(GuildTasks, OpenWithTheGuildsLevel) {
    EXPECT_EQ(Task(Buy)->State, Locked);
    // What is bought while the place is locked is not saved up: progress stays 0.
    Guild()->CheckGuildTask(GTT_BuyOnGuildShop, 2, Add);
    EXPECT_EQ(Task(Buy)->Progress, 0);
    Join(12, 5);
    // Called for its effect, not for the list: the place has to open for the new level before the
    // purchases are counted.
    Guild()->GetTasks();
    Guild()->CheckGuildTask(GTT_BuyOnGuildShop, 2, Add);
    EXPECT_EQ(Task(Buy)->State, Receivable);
    EXPECT_EQ(Shown(), (std::vector{Buy, Wins, Help})) << "those to claim first";
}

TEST_F(GuildTasks, PayOnceAlsoAfterAKill) {
    auto claimed = Count(MessageKey::GuildSystem_TaskCompleted);
    const int64_t gems = Balance(Gem);
    // Kept through the restart, when it belongs to the list from before. It must not pay a second
    // time from there.
    TaskEntryRef help = Task(Help);
    // An unfinished task pays nothing and stays claimable, as the claim further down shows.
    EXPECT_TRUE(Guild()->FinishedTask(help).IsEmpty());
    Did(Deed::HelpedGuildmate);
    EXPECT_TRUE(Guild()->AnyTaskCanClaim());
    EXPECT_EQ(Guild()->FinishedTask(help).AmountOf(Gem), 20);
    EXPECT_TRUE(Guild()->FinishedTask(help).IsEmpty());

    Frame::Step(0.02);  // and the power goes
    // The reward and the Received state have to be saved together, or a restart would lose the
    // gems or pay them twice.
    Restart();
    EXPECT_EQ(Task(Help)->State, Received);
    EXPECT_TRUE(Guild()->FinishedTask(Task(Help)).IsEmpty());
    EXPECT_TRUE(Guild()->FinishedTask(help).IsEmpty()) << "of a list that is gone";
    EXPECT_EQ(Balance(Gem), gems + 20);
    EXPECT_EQ(*claimed, 1);
}

// Progress is lost with a change. The fourth change still gives a task, but the number of free
// ones stops at 0 instead of going below.
TEST_F(GuildTasks, AreChangedThreeTimesForFree) {
    Guild()->CheckGuildTask(GTT_Help, 1, Add);
    for (int left : {2, 1, 0, 0}) {
        TaskEntryRef changed = Guild()->ChangeTask(Task(Help), false);
        EXPECT_EQ(changed->Progress, 0);
        // The second place has just one task to draw, so the same id comes back and Task(Help)
        // finds it in each round.
        EXPECT_EQ(changed, Guild()->GuildTaskInfo.Tasks[1]) << "in the same place";
        EXPECT_EQ(Guild()->GetFreeChangeTimes(), left);
    }
}

TEST_F(GuildTasks, AreDrawnAnewEachDay) {
    Guild()->CheckGuildTask(GTT_Help, 1, Add);
    Guild()->ChangeTask(Task(Wins), false);
    // Eleven hours from the fixture's starting time stay within the day; the two added below cross
    // midnight.
    PassTime(11 * 3600);
    Guild()->CheckRefreshTasks();
    EXPECT_EQ(Task(Help)->State, Receivable) << "the same day";
    PassTime(2 * 3600);
    // Counted from here, so that only the three tasks of the new draw are in it. The free change
    // used before is given back as well.
    auto shown = Count(MessageKey::GuildSystem_TaskShown);
    Guild()->CheckRefreshTasks();
    EXPECT_EQ(*shown, 3);
    EXPECT_EQ(Task(Help)->Progress, 0);
    EXPECT_EQ(Guild()->GetFreeChangeTimes(), 3);
}

// Flag=-1 takes 31030201 out, and its place is filled with 31030202. Asking for the list is enough
// to bring this about, and it costs no free change.
TEST_F(GuildTasks, ThatWereSwitchedOffAreReplaced) {
    Use<DailyTaskConfig>(R"(
        each RefreshType=3 Activity=10
        31030101 TaskPositionNum=1 CompleteType=81 CompleteParam=3
        31030201 TaskPositionNum=2 CompleteType=76 CompleteParam=1 Flag=-1
        31030202 TaskPositionNum=2 CompleteType=77 CompleteParam=1)");
    auto tasks = Shown();  // nothing is left for the third place
    // Sorted because only the choice of tasks matters here, not their order.
    std::ranges::sort(tasks);
    EXPECT_EQ(tasks, (std::vector{Wins, 31030202}));
    EXPECT_EQ(Guild()->GetFreeChangeTimes(), 3);
}

TEST_F(GuildTasks, AskForNothingThatTheDayAsksForToo) {
    Use<DailyTaskConfig>(R"(
        31010101 RefreshType=1 GroupID=1 FoundationType=yes Activity=10 CompleteType=12 CompleteParam=1
        each RefreshType=3 Activity=10 TaskPositionNum=1
        31030101 CompleteType=12 CompleteParam=3
        31030102 CompleteType=81 CompleteParam=3)");
    // The day's tasks have to be drawn first, since the guild's draw avoids their CompleteType: 12
    // is taken, which leaves 31030102.
    Profile<DailyTaskProfile>()->DailyTaskInfo.RefreshTask();
    // A draw between two tasks could be right by luck; ten even draws in a row would be so once in
    // 1024.
    for (int i = 0; i < 10; ++i) {
        // Without clearing, the task from the last round would still fill the place and nothing
        // would be drawn.
        Guild()->GuildTaskInfo.Tasks.clear();
        Guild()->GuildTaskInfo.RefreshTask();
        ASSERT_EQ(Guild()->GuildTaskInfo.Tasks.size(), 1u);
        EXPECT_EQ(Guild()->GuildTaskInfo.Tasks[0]->Id, 31030102);
    }
}

}  // namespace
}  // namespace Game
