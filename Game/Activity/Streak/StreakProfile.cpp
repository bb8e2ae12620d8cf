/*
 * Counts the points of a streak event and pays its stages in order. The derived events call
 * AddPoint, LosePoints and TakeOver; the window settles points or claims a stage, and both
 * claiming and the final collection go through TakeStage, so no stage is paid twice in a round.
 * Stage numbers begin at 1 and are used as positions in a list sorted by id, with requirements
 * that rise from stage to stage. Changes to the points end in Keep, which saves them.
 */
#include "Game/Activity/Streak/StreakProfile.h"

#include <algorithm>

#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

// When there is something to win

ActivityStatus StreakProfile::GetStatus() const {
    // No end time or no stages means there is no event. A remaining time of exactly 0 counts as
    // running at both ends.
    if (EndTime.empty() || Stages().empty() || GetStartRemainTime() > 0 || GetEndRemainTime() < 0)
        return ActivityStatus::Unavailable;
    return CanJoinIn() ? ActivityStatus::IsActive : ActivityStatus::NoQualifyJoin;
}

// The wave challenges have points of their own.
bool StreakProfile::IsActive(LevelType levelType) const {
    return !RulesOf(levelType).HasWaves && GetStatus() == ActivityStatus::IsActive && IsAssetExists();
}

StreakProfile::Opens StreakProfile::CheckAutoOpenWindow() const {
    // Only Unavailable stops it here, so a player who doesn't qualify yet can still get the
    // preview. A waiting reward goes first, whatever was opened before.
    if (GetStatus() == ActivityStatus::Unavailable || !IsAssetExists()) return Opens::Nothing;
    if (CanClaimReward()) return Opens::Main;
    return HadOpenedPreviewWindow || HadOpenedActivityWindow ? Opens::Nothing : Opens::Preview;
}

void StreakProfile::TakeOver(const InGameEvent& event, int requirement, std::vector<ScoreEventStage> stages) {
    ServerActivity::UpdateLocalData(event);
    RequirementToJoin = requirement;
    // The lookups take stage n from place n - 1, so the order must be right before anything reads
    // the list.
    std::ranges::stable_sort(stages, {}, &ScoreEventStage::Id);
    _dataModel.StageRewards = std::move(stages);
    // If the new list is shorter, the claimed stage is cut to fit: 5 claimed of now 3 stages
    // becomes 3, which counts as complete.
    _dataModel.CurClaimedStage = std::min(_dataModel.CurClaimedStage, MaxStage());
    SaveToCache();
}

void StreakProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    _dataModel = {};
    HadOpenedPreviewWindow = HadOpenedActivityWindow = false;
}

// The stages

int StreakProfile::GetScoreRequirementOfStage(int stage) const {
    if (stage <= 0 || Stages().empty()) return 0;
    // With requirements 3, 7 and 12, stage 2 gives 7 and stage 9 gives 12.
    return Stages()[static_cast<size_t>(std::min(stage, MaxStage()) - 1)].ScoreRequirement;
}

int StreakProfile::LastStageAt(int score) const {
    // The number of requirements met is the stage itself, as long as they rise: with 3, 7 and 12,
    // a score of 8 meets two and gives stage 2.
    return static_cast<int>(
        std::ranges::count_if(Stages(), [&](const auto& stage) { return stage.ScoreRequirement <= score; }));
}

std::vector<int> StreakProfile::StagesAt(int score) const {
    std::vector<int> reached;
    for (const ScoreEventStage& stage : Stages())
        if (stage.ScoreRequirement == score) reached.push_back(stage.Id);
    return reached;
}

// Whoever owns one of them gets none.
std::vector<Reward> StreakProfile::GetSpecialRewardsOfStage(int stage) const {
    // After a full round CompleteCount is above 0, and special rewards are over for good in this
    // event.
    if (stage < 1 || stage > MaxStage() || _dataModel.CompleteCount > 0) return {};
    const std::vector<Reward>& rewards = Stages()[static_cast<size_t>(stage - 1)].SpecialRewards;
    const std::vector<int>& clothes = Profile<ClosetProfile>()->OwnedClothes;
    const bool isOwned = std::ranges::any_of(rewards, [&](const Reward& reward) {
        return Profile<AvatarProfile>()->HasItem(reward.Id) || std::ranges::find(clothes, reward.Id) != clothes.end();
    });
    return isOwned ? std::vector<Reward>() : rewards;
}

std::vector<Reward> StreakProfile::GetRewardsOfStage(int stage, bool isShowTip) const {
    if (stage < 1 || stage > MaxStage()) return {};
    std::vector<Reward> rewards = Stages()[static_cast<size_t>(stage - 1)].StageRewards;
    for (const Reward& special : GetSpecialRewardsOfStage(stage)) rewards.push_back(special);
    const std::vector<Reward>& last = Stages().back().SpecialRewards;
    // For the tip, the final reward is taken out of any stage that holds it. Paying passes false,
    // so nothing is missing there.
    if (isShowTip && !last.empty())
        std::erase_if(rewards, [&](const Reward& reward) { return reward.Id == last.front().Id; });
    return rewards;
}

const Reward* StreakProfile::FinalReward() const {
    // Without stages the first call is already empty, so back() is never reached on an empty list.
    // The pointer leads into the stage list and ends with it when TakeOver or ClearProfileData
    // replaces that.
    return GetSpecialRewardsOfStage(MaxStage()).empty() ? nullptr : &Stages().back().SpecialRewards.front();
}

// Points

void StreakProfile::AddPoint() {
    // At the last requirement further points are dropped. Without stages the requirement is 0, so
    // none are counted at all.
    if (CurScoreAndUnsettledScore() >= GetScoreRequirementOfStage(MaxStage())) return;
    ++_dataModel.UnSettledScore;
    Keep();
}

void StreakProfile::LosePoints(int points) {
    // Unsettled points go first, then shown ones, down to 0: with 5 shown and 2 unsettled, losing
    // 3 leaves 4 and 0. Claimed stages stay claimed, so winning the points back doesn't pay them
    // again.
    const int unsettled = std::min(points, _dataModel.UnSettledScore);
    _dataModel.UnSettledScore -= unsettled;
    _dataModel.CurScore = std::max(0, _dataModel.CurScore - (points - unsettled));
    Keep();
}

void StreakProfile::Settle() {
    _dataModel.CurScore += std::exchange(_dataModel.UnSettledScore, 0);
    Keep();
}

std::vector<Reward> StreakProfile::TakeStage(int stage) {
    // Only the next stage can be taken, and only when it is reached; otherwise nothing changes and
    // the list is empty.
    if (stage != _dataModel.CurClaimedStage + 1 || stage > GetMaxRewardStageOfTotalScore()) return {};
    std::vector<Reward> rewards = GetRewardsOfStage(stage, false);
    const int total = CurScoreAndUnsettledScore();
    _dataModel.CurClaimedStage = stage;
    // The shown score stops at the stage's requirement and the rest waits as unsettled, so the
    // total stays the same. With requirements 3 and 7 and a total of 8, stage 1 leaves 3 and 5,
    // then stage 2 leaves 7 and 1. The total has to be read before CurScore is overwritten.
    _dataModel.CurScore = GetScoreRequirementOfStage(stage);
    _dataModel.UnSettledScore = total - _dataModel.CurScore;
    Keep();
    return rewards;
}

Granted StreakProfile::ClaimStage(int stage, const std::string& channel) {
    // The stage is marked and saved as claimed before its rewards are granted.
    return RewardHelper::Grant(TakeStage(stage), channel);
}

std::vector<Reward> StreakProfile::TakeUncollected() {
    std::vector<Reward> left;
    // Each turn raises the claimed stage by one, so this ends at the last stage reached. The
    // rewards are only collected here; granting them is left to the caller.
    while (CanClaimReward())
        for (const Reward& reward : TakeStage(_dataModel.CurClaimedStage + 1)) left.push_back(reward);
    return left;
}

void StreakProfile::ReSetScore() {
    if (!IsComplete()) return;
    // The higher count keeps special rewards out of the next round.
    ++_dataModel.CompleteCount;
    _dataModel.CurScore = _dataModel.CurClaimedStage = _dataModel.UnSettledScore = 0;
    Keep();
}

void StreakProfile::SetGuildKnows() {
    _dataModel.HadSendGuildMessage = true;
    Keep();
}

void StreakProfile::SetOpened(bool& window) {
    // The caller passes one of the two HadOpened flags; only its first change is saved.
    if (!std::exchange(window, true)) Keep();
}

void StreakProfile::Keep() {
    SaveToCache();
    StoreAtFrameEnd();
}

// The town's entry

bool StreakProfile::BubbleEnabled() const {
    // Unlike CheckAutoOpenWindow, this wants the event active, so a player who doesn't qualify
    // sees no bubble.
    return CanClaimReward() && GetStatus() == ActivityStatus::IsActive;
}
std::string StreakProfile::ShowBubbleText() const {
    return StringUtils::GetLocalizedString("BUTTON_CLAIM");
}

void StreakProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
