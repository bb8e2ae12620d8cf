/*
 * Creates the daily styling task and decides when the next one is due. TryCreateNewTask clears a
 * finished task, tests the conditions, builds a new task and hands it to Take, which puts it into
 * the profile, restarts the waiting time and saves. A single task is derived backwards: an outfit
 * is drawn from the clothing pool, and its style, labels, categories and score become the
 * requirements and the goal. _profile keeps the task and the count, while the time of the next one
 * is held in _nextCreateTime.
 */
#include "Game/DressUpTask/DressUpDailyTaskController.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/StylingResultMessages.h"

namespace Game {

namespace {

using Clothes = std::vector<const ClothingEntry*>;

constexpr const char* DailyTasksClothingBaseCategory[] = {"top", "pants", "dress", "coat"};

int Draw(int from, int to) {
    // Callers count on the upper end being excluded: Draw(1, size) serves as an index further
    // down.
    return Random::Shared().Range(from, to);
}
bool Contains(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != std::ranges::end(list);
}
// What fits; all of it when nothing does.
Clothes Prefer(const Clothes& clothes, auto fits) {
    Clothes fitting;
    std::ranges::copy_if(clothes, std::back_inserter(fitting), fits);
    return fitting.empty() ? clothes : fitting;
}
SkinColor DrawColor(const ClothingEntry& piece) {
    return piece.ColorLabels.empty() ? SkinColor::Any : Random::Shared().Pick(piece.ColorLabels);
}

int DrawRarity(DailyTaskDifficulty difficulty) {
    const int higher = Draw(0, 20) < 10 ? 1 : 0;
    // Half of the draws are raised by one: Difficult gets 1 or 2, the others 0 or 1.
    return difficulty == DailyTaskDifficulty::Difficult ? 1 + higher : higher;
}
int DrawExtraRarity(DailyTaskDifficulty difficulty) {
    const int higher = Draw(0, 20) < 10 ? 1 : 0;
    // Here Difficult gets 2 or 3, one step above DrawRarity; the others stay at 0 or 1.
    return difficulty == DailyTaskDifficulty::Difficult ? 2 + higher : higher;
}

// The piece that the task is about: something large, half of the time something that the player has.
const ClothingEntry* DrawFirstPiece(const Clothes& pool, DailyTaskDifficulty difficulty) {
    const int rarity = DrawRarity(difficulty);
    // For Easy 20 of 30 numbers, 10 to 29, ask for an owned piece; for the others it is 10 of 20.
    const bool isOwned = Draw(0, difficulty == DailyTaskDifficulty::Easy ? 30 : 20) > 9;
    Clothes choice;
    for (const ClothingEntry* piece : pool)
        if (Contains(DailyTasksClothingBaseCategory, piece->Category)) choice.push_back(piece);
    // Rarity is applied before ownership, so ownership is weighed within the drawn rarity when
    // that has pieces. A filter that would leave nothing is dropped, hence the result is null only
    // when the pool holds none of the base categories.
    choice = Prefer(choice, [&](const ClothingEntry* piece) { return piece->Rarity == rarity; });
    choice = Prefer(choice, [&](const ClothingEntry* piece) { return piece->CheckIsOwned() == isOwned; });
    return choice.empty() ? nullptr : Random::Shared().Pick(choice);
}

// What can be worn with the first piece.
void DrawFurtherPieces(Clothes& drawn, const Clothes& pool, DailyTaskDifficulty difficulty) {
    const int steps = difficulty == DailyTaskDifficulty::Easy ? 0 : difficulty == DailyTaskDifficulty::Ordinary ? 4 : 3;
    const std::vector<std::string> usable =
        Config<DressUpTaskCustomizeConfig>().QueryDUDailyTaskCanUseCategory(difficulty);
    std::vector<std::string> excluded;
    const ClothingEntry* last = drawn.front();
    // Each step adds at most one piece. A step that finds none leaves the exclusions as they were,
    // so the later steps find none either.
    for (int step = 0; step < steps; ++step) {
        if (last) {
            // The exclusions grow from step to step, so a new piece must lie outside what all
            // earlier ones rule out, and no category comes twice.
            excluded.push_back(last->Category);
            std::ranges::copy(last->ExclusiveCategories(), std::back_inserter(excluded));
        }
        const int rarity = DrawExtraRarity(difficulty);
        Clothes choice;
        for (const ClothingEntry* piece : pool)
            if (!Contains(excluded, piece->Category) && Contains(usable, piece->Category)) choice.push_back(piece);
        choice = Prefer(choice, [&](const ClothingEntry* piece) { return piece->Rarity == rarity; });
        last = choice.empty() ? nullptr : Random::Shared().Pick(choice);
        if (last) drawn.push_back(last);
    }
}

}  // namespace

double DressUpDailyTaskController::GetNextCreateRemainTime() const {
    // With no time set there is nothing to wait for; a time already past gives a negative number,
    // which IsCanCreateNewTask takes as due.
    return _nextCreateTime ? *_nextCreateTime - TimeKit::GetServerTimeUtc() : 0;
}
void DressUpDailyTaskController::ResetNextCreateTime() {
    _nextCreateTime = TimeKit::GetServerTimeUtc().AddMinutes(10);
}
bool DressUpDailyTaskController::IsHaveWaitPassTask() const {
    return std::ranges::any_of(_profile.DailyTasks, [](const auto& task) { return !task->IsPassed(); });
}
void DressUpDailyTaskController::CheckClearPassedTask(bool resetNextCreateTime) {
    if (_profile.DailyTasks.empty() || IsHaveWaitPassTask()) return;
    _profile.DailyTasks.clear();
    if (resetNextCreateTime) ResetNextCreateTime();
}

bool DressUpDailyTaskController::IsCanCreateNewTask() const {
    // Any one of these forbids a new task, whatever speaks for it further down.
    if (!_profile.IsCanShowDailyTask || _profile.IsNeedShowNewTaskTips || _profile.DailyTaskCount >= MaxCreateCount ||
        IsHaveWaitPassTask())
        return false;
    // Whoever can't cook, or has had enough of failing, gets something else to do.
    const EnergyManager& energy = EnergyManager::Instance();
    // One of these reasons is enough. A count of 0 lets the first task come without waiting.
    return _profile.DailyTaskCount == 0 || (!energy.IsSuperHeartTime() && energy.IsNone()) ||
           GetNextCreateRemainTime() <= 0 || _profile.IsRestaurantLevelConsecutiveFailure();
}

void DressUpDailyTaskController::TryCreateNewTask() {
    // False keeps the running time: restarting it here would put the next task ten minutes off,
    // and the test below could no longer pass on time alone.
    CheckClearPassedTask(false);
    if (!IsCanCreateNewTask()) return;
    std::shared_ptr<DressUpDailyTaskData> task = CreateNewTask();
    if (!task) return;
    // Raised after the creation, because CreateNewTask derives the difficulty from the count; a
    // failed creation uses up none.
    ++_profile.DailyTaskCount;
    Take(task);
    Messages().DispatchMessage(MessageKey::DressUpTask_DailyTaskShow, task->FirstStyle(), EnumName(task->Difficulty),
                               task->GoalValue, EnumName(task->Type()));
}

void DressUpDailyTaskController::Take(std::shared_ptr<DressUpDailyTaskData> task) {
    // The assignment replaces the whole list, so there is one daily task at a time. Saving comes
    // last, so that the task and its flag are already set.
    _profile.DailyTasks = {std::move(task)};
    _profile.IsNeedShowNewTaskTips = true;
    ResetNextCreateTime();
    _profile.SaveToCache();
}

std::shared_ptr<DressUpDailyTaskData> DressUpDailyTaskController::NewTask(DailyTaskDifficulty difficulty) const {
    const int npcId = RandomNpcId();
    if (npcId == 0) return nullptr;
    auto task = std::make_shared<DressUpDailyTaskData>();
    task->Id = DressUpDailyTaskData::DailyId;
    task->Difficulty = difficulty;
    task->NpcId = npcId;
    task->NpcTalkKeyIndex = Draw(1, 11);
    task->FirstPassRewards = Config<DressUpTaskCustomizeConfig>().RandomDailyTaskReward(difficulty);
    // A starting value: TryRandomSingleTaskData replaces it with a goal worked out from the drawn
    // clothes, unless it finds no first piece.
    task->GoalValue = 100;
    return task;
}

std::shared_ptr<DressUpDailyTaskData> DressUpDailyTaskController::CreateNewTask() const {
    // The count becomes the difficulty: 0, 1 and 2 are cast as they are, and a higher count stays
    // at 2.
    auto task = NewTask(static_cast<DailyTaskDifficulty>(std::clamp(_profile.DailyTaskCount, 0, 2)));
    if (!task) return nullptr;
    if (_profile.IsCanShowDailyPKTask && Draw(0, 100) < 50) {
        task->DailyTaskType = DressUpTaskType::DailyPK;
        if (TryRandomPKTaskData(*task)) return task;
        // Without PK data the same task goes on as a single one, with its client and rewards kept.
        task->DailyTaskType = DressUpTaskType::DailySingle;
    }
    TryRandomSingleTaskData(*task);
    return task;
}

void DressUpDailyTaskController::DebugCreateTask(DailyTaskDifficulty difficulty, DressUpTaskType type) {
    auto task = NewTask(difficulty);
    if (!task) return;
    task->DailyTaskType = type;
    // Unlike CreateNewTask, this has no fallback to the other type. The conditions for a new task
    // are not asked, and DailyTaskCount stays as it is.
    if (type == DressUpTaskType::DailyPK && !TryRandomPKTaskData(*task)) return;
    if (type == DressUpTaskType::DailySingle) TryRandomSingleTaskData(*task);
    Take(std::move(task));
}

int DressUpDailyTaskController::RandomNpcId() const {
    // Clients of the stories wait until the player has met them there.
    const auto& tasks = Config<DressUpTaskConfig>();
    std::vector<int> heldBack = tasks.QueryAllUsedNpcId();
    for (const auto& task : _profile.SystemTasks)
        if (const DressUpTaskEntry* entry = task->TaskEntry(); entry && task->IsPassed())
            std::erase(heldBack, entry->NpcId);
    const std::vector<int> all = Config<DressUpTaskNpcConfig>().QueryAllNpcId();
    std::vector<int> free;
    std::ranges::copy_if(all, std::back_inserter(free), [&](int id) { return !Contains(heldBack, id); });
    // When all clients are held back, any of them may come. A result of 0 means that there are
    // none at all, and NewTask then gives up.
    if (free.empty()) free = all;
    return free.empty() ? 0 : Random::Shared().Pick(free);
}

void DressUpDailyTaskController::TryRandomSingleTaskData(DressUpDailyTaskData& task) const {
    const Clothes pool = Config<ClothingConfig>().QueryUnlockSaleSingleClothingEntries();
    const ClothingEntry* first = DrawFirstPiece(pool, task.Difficulty);
    if (!first) return;
    Clothes drawn = {first};
    task.StyleRequirements.clear();
    // Style and labels come from the first piece alone; a piece without a style leaves the style
    // list empty.
    if (SkinStyle style = first->MainStyle(); style != SkinStyle::None) task.StyleRequirements = {style};
    task.LabelRequirements = first->Labels;
    DrawFurtherPieces(drawn, pool, task.Difficulty);

    const bool isEasy = task.Difficulty == DailyTaskDifficulty::Easy;
    task.MandatoryParts = {MandatoryPart(first->Category, isEasy ? SkinColor::Any : DrawColor(*first))};
    if (drawn.size() > 1) {
        // Index 0 is the first piece, which is required already, so the draw starts at 1. Easy
        // doesn't get here, as it draws no further pieces.
        const ClothingEntry* other = drawn[static_cast<size_t>(Draw(1, static_cast<int>(drawn.size())))];
        const bool isAny = task.Difficulty == DailyTaskDifficulty::Ordinary;
        task.MandatoryParts.emplace_back(other->Category, isAny ? SkinColor::Any : DrawColor(*other));
    }
    std::vector<int> ids;
    for (const ClothingEntry* piece : drawn) ids.push_back(piece->Id);
    // The drawn outfit is scored against its own requirements, which must therefore be set by now.
    // The goal is 80 percent of that, cut to a whole number: a score of 1003 gives 802.
    const int score = DressUpTaskHelper::QueryScore(ids, ScoreExhibitionPartType::All, task.StyleRequirements,
                                                    task.LabelRequirements);
    task.GoalValue = static_cast<int>(static_cast<float>(score) * 0.8f);
}

}  // namespace Game
