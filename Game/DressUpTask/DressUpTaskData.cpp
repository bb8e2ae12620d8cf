/*
 * Keeps the progress of a styling task and works out its stage, status, rewards and place in the
 * list. A story task holds its Id and reads the rest from its table row, so each query has an
 * answer for a row that is gone; a daily task carries its own client, clothes and rewards. A
 * result enters through UpdateScore, which keeps the best score and derives the status, and
 * UpdateTaskStatus then tells DressUpTaskProfile. First-pass rewards are given only while IsPassed
 * is still false, so a caller has to ask for them before that changes.
 */
#include "Game/DressUpTask/DressUpTaskData.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"

namespace Game {

DressUpTaskType DressUpTaskData::Type() const {
    const DressUpTaskEntry* entry = TaskEntry();
    return entry ? entry->Type : DressUpTaskType::Single;
}
const DressUpTaskEntry* DressUpTaskData::TaskEntry() const {
    return Config<DressUpTaskConfig>().QueryById(Id);
}

// The index of the first goal not reached equals the number of goals reached. With goals {100,
// 200, 300}, a score of 250 stops at index 2, which is stage 2, and 300 runs to the end, stage 3.
// A score of 0 is stage 0 even if the first goal is 0.
int DressUpTaskData::QueryStageByScore(int score) const {
    const DressUpTaskEntry* entry = TaskEntry();
    if (!entry || score == 0) return 0;
    auto missed = std::ranges::find_if(entry->GoalValue, [&](int goal) { return score < goal; });
    return static_cast<int>(missed - entry->GoalValue.begin());
}
int DressUpTaskData::MaxStage() const {
    if (IsDailyTypeTask()) return 1;
    const DressUpTaskEntry* entry = TaskEntry();
    return entry ? entry->GoalStageCount() : 0;
}
const DressUpDailyTaskData* DressUpTaskData::AsDressUpDailyTaskData() const {
    return dynamic_cast<const DressUpDailyTaskData*>(this);
}

// The best score is kept even after a loss, but only a win can change the status. A contest is
// finished by any win, a goal task only at its last stage: with goals {100, 200}, a win at 150
// gives Pass and a later one at 220 gives Finished.
void DressUpTaskData::UpdateScore(int score, bool isWin) {
    Score = std::max(Score, score);
    if (!isWin) return;
    // Uses the best score rather than the latest, so a weaker replay doesn't turn Finished back
    // into Pass.
    const bool isDone = IsSystemPKTask() || QueryStageByScore(Score) == MaxStage();
    const DressUpTaskStatus status = isDone ? DressUpTaskStatus::Finished : DressUpTaskStatus::Pass;
    if (status != TaskStatus) UpdateTaskStatus(status);
}
// The new status is in place before the profile is told, so the handler finds it in the task and
// gets the old one as its argument.
void DressUpTaskData::UpdateTaskStatus(DressUpTaskStatus status) {
    const DressUpTaskStatus before = std::exchange(TaskStatus, status);
    Profile<DressUpTaskProfile>()->UpdateSystemTaskStatusHandler(*this, before);
}

std::vector<Reward> DressUpTaskData::QueryWinReward(int oldScore, int newScore) const {
    std::vector<Reward> rewards;
    const DressUpTaskEntry* entry = TaskEntry();
    if (entry && !IsPassed()) rewards = entry->FirstPassRewards;
    std::ranges::copy(QueryQueryWinStageReward(oldScore, newScore), std::back_inserter(rewards));
    return rewards;
}
// Pays each stage that lies above the old score and within the new one. With goals {100, 200,
// 300}, going from 150 to 300 pays stages 2 and 3. Contests have no stage rewards.
std::vector<Reward> DressUpTaskData::QueryQueryWinStageReward(int oldScore, int newScore) const {
    std::vector<Reward> rewards;
    const DressUpTaskEntry* entry = TaskEntry();
    if (!entry || !IsSystemSingleTask() || newScore <= oldScore) return rewards;
    for (int stage = QueryStageByScore(oldScore) + 1; stage <= QueryStageByScore(newScore); ++stage)
        std::ranges::copy(entry->QueryGoalRewardByStage(stage), std::back_inserter(rewards));
    return RewardHelper::CheckRewards(rewards);
}

std::string DressUpTaskData::GetTaskTitleText() const {
    const DressUpTaskEntry* entry = TaskEntry();
    return entry && !entry->TitleText.empty() ? StringUtils::GetLocalizedString(entry->TitleText) : "";
}
std::string DressUpTaskData::GetTaskDescribeText() const {
    // Stands before the row is looked up, so the first client's text doesn't depend on the table.
    if (Id == FirstClientId) return StringUtils::GetLocalizedString("DRESSUP_TASK_MY_FIRST_CLIENT");
    const DressUpTaskEntry* entry = TaskEntry();
    if (!entry) return "";
    return StringUtils::GetLocalizedString(
        IsSystemPKTask() ? "DRESSUP_TASK_CHARM_COMPETITION_DETAILS" : "DRESSUP_TASK_TRIAL_ASSEMBLY_DETAILS",
        entry->RoleName());
}
// Each status has a band of its own, and within it a higher DisplayOrder gives a lower value:
// order 5 gives 19995, 49995 or 99995. The bands of story and daily tasks stay apart while
// DisplayOrder and daily ids lie between 0 and 9999.
int DressUpTaskData::SortValue() const {
    const DressUpTaskEntry* entry = TaskEntry();
    const int order = entry ? entry->DisplayOrder : 0;
    switch (TaskStatus) {
        case DressUpTaskStatus::Activated: return 20000 - order;
        case DressUpTaskStatus::Pass: return 50000 - order;
        case DressUpTaskStatus::Finished: return 100000 - order;
        default: return order;
    }
}
std::vector<SkinStyle> DressUpTaskData::Styles() const {
    const DressUpTaskEntry* entry = TaskEntry();
    return entry ? entry->StyleRequirements : std::vector<SkinStyle>();
}
std::vector<SkinLable> DressUpTaskData::Labels() const {
    const DressUpTaskEntry* entry = TaskEntry();
    return entry ? entry->LabelRequirements : std::vector<SkinLable>();
}
std::vector<MandatoryPart> DressUpTaskData::Parts() const {
    const DressUpTaskEntry* entry = TaskEntry();
    return entry ? entry->MandatoryParts : std::vector<MandatoryPart>();
}

// Daily clients are sought among the styling clients alone, not among the people of the stories.
const DressUpTaskNpcEntry* DressUpDailyTaskData::NpcEntry() const {
    return Config<DressUpTaskNpcConfig>().QueryById(NpcId);
}
// Clothes drawn for the contest replace the client's own, while her features stay. Without drawn
// clothes she comes in her own, and without a client the look is empty.
ClientLook DressUpDailyTaskData::NpcLook() const {
    const DressUpTaskNpcEntry* client = NpcEntry();
    if (!client) return {};
    ClientLook look{{}, client->QueryCustomizationItems()};
    if (NpcClothingIds.empty()) {
        look.Clothing = client->QueryClothingItems();
        return look;
    }
    for (int id : NpcClothingIds) look.Clothing.push_back({id});
    // Coats are open and dungarees leave the arms free. What lies below isn't part of the contest.
    const bool hasTop = std::ranges::any_of(NpcClothingIds, [](int id) {
        const ClothingEntry* piece = Config<ClothingConfig>().QueryById(id);
        using enum ClothingSkinGroup;
        // The count serves as a test for membership in the three groups that cover the upper body.
        // An id that the clothing table doesn't know counts as no top.
        return piece && std::ranges::count(std::initializer_list{Outfit, Top, Dress},
                                           static_cast<ClothingSkinGroup>(piece->Group));
    });
    // The plain top goes into the returned look only; NpcClothingIds stays as it was drawn.
    if (!hasTop) look.Clothing.push_back({Garments::PlainTop});
    return look;
}
// A daily task has a single stage, so any win finishes it and Pass is never set here. Once it is
// finished, further wins can raise the score but don't call the profile's handler again.
void DressUpDailyTaskData::UpdateScore(int score, bool isWin) {
    Score = std::max(Score, score);
    if (isWin && !IsFinished()) UpdateTaskStatus(DressUpTaskStatus::Finished);
}
// The scores don't matter here: the whole reward is paid for the first pass and nothing after it.
std::vector<Reward> DressUpDailyTaskData::QueryWinReward(int, int) const {
    return IsPassed() ? std::vector<Reward>() : FirstPassRewards;
}
std::string DressUpDailyTaskData::GetTaskTitleText() const {
    return StringUtils::GetLocalizedString(IsDailyPKTask() ? "DRESSUP_DAILY_PK_TASK_TITLE" : "DRESSUP_TASK_OOTD");
}
std::string DressUpDailyTaskData::GetTaskDescribeText() const {
    const DressUpTaskNpcEntry* client = NpcEntry();
    return StringUtils::GetLocalizedString(
        IsDailyPKTask() ? "DRESSUP_TASK_DAILY_PK_DETAILS" : "DRESSUP_TASK_TRIAL_ASSEMBLY_DETAILS",
        client ? client->Name : "");
}
// Each band starts 10000 below that of a story task with the same status: an activated daily task
// with Id 3 gives 9997.
int DressUpDailyTaskData::SortValue() const {
    switch (TaskStatus) {
        case DressUpTaskStatus::Activated: return 10000 - Id;
        case DressUpTaskStatus::Pass: return 40000 - Id;
        case DressUpTaskStatus::Finished: return 90000 - Id;
        default: return 0;
    }
}

}  // namespace Game
