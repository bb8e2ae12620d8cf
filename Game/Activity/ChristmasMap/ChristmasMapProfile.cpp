/*
 * Keeps how far the player is on the road and whether the final prize was taken. LevelStatuses has
 * one entry for each level, in ascending order, and the search for the next level and the check of
 * the last one rest on that order. SetLevelPassed moves the player on; once the last entry is
 * Passed, TakeUncollected hands out the prize and marks it as taken. A new event id in
 * UpdateLocalData starts it all over.
 */
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"

#include <algorithm>

#include "Game/Activity/ChristmasMap/RoadLessons.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

REGISTER_CLASS(ChristmasMapProfile);

// The road

void ChristmasMapProfile::CheckReset() {
    if (LevelStatuses.empty()) ResetLevel();
}

void ChristmasMapProfile::ResetLevel() {
    LevelStatuses.clear();
    for (int level = FirstLevel; level <= LastLevel; ++level) LevelStatuses.push_back({level});
    // One level has to be open from the start: with none Unlocked, GetMaxShowLevelId would take
    // the road for finished and show all of it.
    LevelStatuses.front().Status = LevelStatusType::Unlocked;
    _newlyPassed = 0;
}

const ChristmasMapProfile::LevelStatus* ChristmasMapProfile::GetLevelStatus(int levelId) const {
    auto found = std::ranges::find(LevelStatuses, levelId, &LevelStatus::LevelId);
    return found == LevelStatuses.end() ? nullptr : &*found;
}

void ChristmasMapProfile::SetLevelPassed(int levelId) {
    CheckReset();
    const LevelStatus* won = GetLevelStatus(levelId);
    // Must be asked before the loop overwrites the statuses. A level that was Passed already, or
    // an id off the road, leaves _newlyPassed as it was.
    if (won && won->Status != LevelStatusType::Passed) _newlyPassed = levelId;
    for (LevelStatus& level : LevelStatuses)
        level.Status = level.LevelId <= levelId       ? LevelStatusType::Passed
                       : level.LevelId == levelId + 1 ? LevelStatusType::Unlocked
                                                      : LevelStatusType::Lock;
    SaveToCache();
}

void ChristmasMapProfile::SetLevelStatus(int levelId, LevelStatusType status) {
    for (LevelStatus& level : LevelStatuses)
        if (level.LevelId == levelId) level.Status = status;
    // As the list ascends, the first greater id is the direct neighbour. After the last level
    // there is none, and nothing opens.
    auto next = std::ranges::find_if(LevelStatuses, [=](const LevelStatus& level) { return level.LevelId > levelId; });
    if (next != LevelStatuses.end()) next->Status = LevelStatusType::Unlocked;
}

int ChristmasMapProfile::GetMaxShowLevelId() const {
    constexpr int Stretch = 5;
    auto next = std::ranges::find(LevelStatuses, LevelStatusType::Unlocked, &LevelStatus::Status);
    if (next == LevelStatuses.end()) return LastLevel;
    const int number = next->LevelId - FirstLevel + 1;  // the last one of a stretch shows the next stretch
    // With level 4 open, 4 / 5 + 1 = 1 stretch shows, up to level 5; with level 5 open there are
    // 2, up to level 10. Level 40 would give 45, which the minimum cuts back to the road's end.
    return std::min(FirstLevel - 1 + (number / Stretch + 1) * Stretch, LastLevel);
}

int ChristmasMapProfile::GetLastPassedLevelId() const {
    int last = FirstLevel;
    for (const LevelStatus& level : LevelStatuses)
        if (level.Status == LevelStatusType::Passed) last = level.LevelId;
    return last;
}

int ChristmasMapProfile::PassedLevels() const {
    return static_cast<int>(std::ranges::count(LevelStatuses, LevelStatusType::Passed, &LevelStatus::Status));
}

// Its end

bool ChristmasMapProfile::CanClaimFinalReward() const {
    // The list is empty until the first CheckReset or ResetLevel, and back() must not be called on
    // it then.
    return !IsClaimedFinalRewrad && !LevelStatuses.empty() && LevelStatuses.back().Status == LevelStatusType::Passed;
}

Granted ChristmasMapProfile::ClaimFinalReward(const std::string& channel) {
    return RewardHelper::Grant(TakeUncollected(), channel);
}

std::vector<Reward> ChristmasMapProfile::TakeUncollected() {
    if (!CanClaimFinalReward()) return {};
    // Marked and saved before the rewards leave, so a second call finds nothing due and returns an
    // empty list.
    IsClaimedFinalRewrad = true;
    SaveToCache();
    return FinalRewards;
}

// The event

ActivityStatus ChristmasMapProfile::GetStatus() const {
    // The end of the event outranks the requirement: afterwards a player who lacks levels gets
    // Unavailable too, not NoQualifyJoin.
    if (GetEndRemainTime() <= 0 || !CanShow()) return ActivityStatus::Unavailable;
    return CanJoinIn() ? ActivityStatus::IsActive : ActivityStatus::NoQualifyJoin;
}

bool ChristmasMapProfile::CanAutoOpenWindow() {
    // NoQualifyJoin is let through, so the window also opens for a player who can't join yet.
    return GetStatus() != ActivityStatus::Unavailable && !IsClaimedFinalRewrad &&
           Guides().CheckGuideComplete(Lessons::RoadEntry);
}

void ChristmasMapProfile::UpdateLocalData(const InGameEvent& event) {
    const auto config = event.ConvertConfig<ChristmasMapConfig>();
    if (event.EventId != EventId) {
        // Has to come while the statuses, the flag and FinalRewards are still those of the old
        // event; after the reset TakeUncollected would find nothing due.
        KeepUncollected();
        EventId = event.EventId;
        IsClaimedFinalRewrad = false;
        ResetLevel();
    }
    UpgradeDateTime(event);
    // Taken over for a known event too, so changed requirements or rewards arrive without loss of
    // progress.
    RequirementToShow = config.RequirementToShow;
    RequirementToJoin = config.RequirementToJoin;
    FinalRewards = config.FinalRewards;
    SaveToCache();
}

}  // namespace Game
