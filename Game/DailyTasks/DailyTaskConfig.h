// The table of tasks: those of the day, the week, the guild and of players who come back, and the gifts that the activity
// of a list brings. It knows how a new list is drawn.
#pragma once

#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/DailyTasks/DailyTaskType.h"

namespace Game {

enum class RefreshType : int;

ENUM(DailyTaskSimilarType, Once, Restaurant, Consume, StackWinningAndCombo, Decoration, ChangeDressing, Pet, Heart,
     Guild, Activity, Advertisement, Achievements, NewLooks, Dialogue, Pay)

struct DailyTaskEntry : DataEntry {
    static constexpr int Off = -1, GiftGroup = 999, PetGroup = 9;

    int GroupID = 0;              // one task of a group is drawn
    bool FoundationType = false;  // from this group always
    bool SafetyTasks = false;     // only where the others don't fill the list
    int RefreshType = 0;
    int SimilarType = 0;
    int Flag = 0;
    int UnlockLv = 0;  // the level to have reached; 0: none
    std::string DesTextId;
    int CompleteType = 0;   // a DailyTaskType
    int CompleteParam = 0;  // its target; of a gift, the activity that it takes
    int ExtendParam = 0;    // the pet that the text names
    int Activity = 0;       // that it adds to its list
    int RewardId = 0;       // the bundle in a gift
    int TaskPositionNum = 0;  // the place in the guild's list, or the day after coming back

    bool Is(Game::RefreshType list) const { return RefreshType == static_cast<int>(list); }
    std::string Description() const;

    CLASS(DailyTaskEntry, DataEntry, GroupID, FoundationType, SafetyTasks, RefreshType, SimilarType, Flag, UnlockLv,
          DesTextId, CompleteType, CompleteParam, ExtendParam, Activity, RewardId, TaskPositionNum)
};

class DailyTaskConfig : public DataCollection<DailyTaskEntry> {
public:
    using Rows = std::vector<const DailyTaskEntry*>;
    static constexpr int MaxWeeklyTasks = 14;

    // A new list; empty when none can be drawn.
    Rows RandomTaskByType(RefreshType type) const;
    // Best one that the player doesn't have yet. Unless told not to, only one that can be done now, or null.
    const DailyTaskEntry* RandomTasksWithGroup(int groupId, bool dontCheckCondition) const;
    const DailyTaskEntry* RandomGuildTaskWithGroup(int posNum, bool dontCheckCondition) const;  // one in every case
    static bool CheckTaskUsable(const DailyTaskEntry& task);

    Rows ValidEntries() const;
    int GetTaskRefreshTypeById(int id) const;  // -1 without a row
    int GetCompleteParamById(int id) const;    // 0 without a row
    Rows GetGiftListByType(RefreshType type) const;
    Rows GetReturnTasksByDay(int day) const;  // -1: of all days
    static DateTime GetNextRefreshTime(RefreshType type);

    // Leads to where such a task is done, and closes the tasks' window.
    static void ToDoTask(DailyTaskType type);

    void Check(TableCheck& check) const override;

    CLASS(DailyTaskConfig, DataCollection<DailyTaskEntry>)

private:
    Rows TasksOf(RefreshType type) const;
    Rows RandomDailyTasks() const;
    Rows RandomWeeklyTasks() const;
    Rows RandomGuildTasks() const;
};

}  // namespace Game
