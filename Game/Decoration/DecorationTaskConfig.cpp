/*
 * Answers questions about the tasks of the homes and the gifts of their rooms, and checks both
 * tables. Tasks form groups within a city, and NextGroup leads from one group to the next, with -1
 * at the end. Rooms tie a task to its city and carry the stages at which gifts are given. The
 * checks use the same lookups as the game, so a row that passes is found in the same way later.
 */
#include "Game/Decoration/DecorationTaskConfig.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(DecorationTaskConfig);
REGISTER_CLASS(DecorationTaskStageRewardConfig);

// A task

int DecorationTaskEntry::TargetAt(int step) const {
    return step >= 0 && step < ProgressMax() ? Param[static_cast<size_t>(step)] : -1;
}

std::string DecorationTaskEntry::GetTaskIconUrl() const {
    const std::string own = Format("ui://DecorateIconRes_{0}Package/Task_{1}", CityId, Id);
    switch (Type) {
        case TaskType::Remove:
        case TaskType::Repair:
        case TaskType::UnlockRoom:
        case TaskType::GiveAway: return own;
        case TaskType::Dialog:
        case TaskType::NewDay:
        case TaskType::Celebrate: return Format("ui://DecorationTaskWindowPackage/Task_{0}", static_cast<int>(Type));
        default: break;
    }
    if (const DecorationEntry* piece = Config<DecorationConfig>().QueryById(TargetAt(0)))
        return piece->IconUrlByIndex(0);
    Log::Error(Format("Decoration task {0} has no picture: there is no piece {1}", Id, TargetAt(0)));
    return {};
}

Reward DecorationTaskEntry::TaskReward() const {
    return {IsPaidInGems ? CurrencyConfig::Gem : Config<CurrencyConfig>().CurrentCityCoin(), Rewards};
}

// All tasks

const DecorationTaskEntry* DecorationTaskConfig::GetFirstTaskByCityId(int cityId) const {
    const DecorationTaskEntry* first = nullptr;
    for (const DecorationTaskEntry& task : Entries)
        if (task.CityId == cityId && (!first || task.Id < first->Id)) first = &task;
    return first;
}

// The same group number may occur in several cities, so the city has to match too. The result
// points into the table and owns nothing.
DecorationTaskConfig::Rows DecorationTaskConfig::GetNextGroupTaskEntry(const DecorationTaskEntry& entry) const {
    Rows next;
    if (entry.NextGroup == -1) return next;
    for (const DecorationTaskEntry& task : Entries)
        if (task.CityId == entry.CityId && task.Group == entry.NextGroup) next.push_back(&task);
    return next;
}

// Goes by the order of the rows: each unlocked one of the player's home replaces the one before. 0
// means that there is none.
int DecorationTaskConfig::GetLastUnlockTaskId() const {
    const int home = Config<DecorationConfig>().HomeOfPlayer();
    int last = 0;
    for (const DecorationTaskEntry& task : Entries)
        if (!task.Lock && task.CityId == home) last = task.Id;
    return last;
}

int DecorationTaskConfig::GetCostStarsById(int taskId) const {
    const DecorationTaskEntry* task = QueryById(taskId);
    return task ? task->Stars : 0;
}

void DecorationTaskConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("19");
    for (const DecorationTaskEntry& task : Entries) {
        check.At(task);
        check.Needs<DecorationTaskStageRewardConfig>("RoomId", task.RoomId);
        check.Needs<DecorationConfig>("Param", task.Param);
        if (task.UnlockLv != 0) check.Needs<LevelConfig>("UnlockLv", task.UnlockLv);
        const bool actsOnPieces = task.Type == TaskType::Replace || task.Type == TaskType::Unlock ||
                                  task.Type == TaskType::Remove || task.Type == TaskType::Repair ||
                                  task.Type == TaskType::GiveAway;
        // Catches both mistakes: a Replace without pieces, and a Dialog that lists some.
        check.That(actsOnPieces == !task.Param.empty(), "needs pieces in Param if it changes some, and only then");
        // A group that exists only in another city fails here too, because the lookup stays within
        // the city of the task.
        check.That(task.NextGroup == -1 || !GetNextGroupTaskEntry(task).empty(), "has a NextGroup that no task is in");
    }
}

// Gifts

int StageRewardEntry::TaskCount() const {
    int count = 0;
    for (const Stage& stage : Stages) count += stage.TaskCount;
    return count;
}

int DecorationTaskStageRewardConfig::GetCityIdByRoomId(int roomId) const {
    const StageRewardEntry* room = QueryById(roomId);
    return room ? room->CityId : -1;
}

// Rooms are ordered by their ids. The room itself needn't be in the table, and a city without
// rooms gives true.
bool DecorationTaskStageRewardConfig::IsTheLastRoomThisCity(int cityId, int roomId) const {
    return std::ranges::none_of(
        Entries, [&](const StageRewardEntry& room) { return room.CityId == cityId && room.Id > roomId; });
}

void DecorationTaskStageRewardConfig::Check(TableCheck& check) const {
    for (const StageRewardEntry& room : Entries) {
        check.At(room);
        check.That(!room.Stages.empty(), "needs a gift: the last one opens the next room");
        const auto tasks =
            std::ranges::count(Config<DecorationTaskConfig>().AllEntries(), room.Id, &DecorationTaskEntry::RoomId);
        // The stages count tasks one after the other: stages of 3 and 4 need at least 7 tasks in
        // the room, or the last gift could never be reached.
        check.That(room.TaskCount() <= tasks, "has a gift for more tasks than there are in the room");
        std::set<int> bundles;
        for (const Stage& stage : room.Stages) {
            check.Needs<RewardBundleConfig>("RewardBundleId", stage.RewardBundleId);
            check.That(stage.TaskCount > 0, "has a gift for no task");
            // insert reports false in second when the bundle is already in the set, which is made
            // anew for each room; two rooms may give the same gift.
            check.That(bundles.insert(stage.RewardBundleId).second, "has the same gift twice");
        }
    }
}

}  // namespace Game
