/*
 * Keeps how far the player has come in the row of fishing levels and what that has paid. Level
 * messages move CurStage: a win adds one, a loss or a quit puts it back to 0. GetRewardTimes
 * survives a loss, so a stage that has paid stays paid when the row begins again. StageChanged and
 * LastFailedLevelIndex tell the window what to play, and are cleared once it has been shown.
 */
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/VorazFishing/FishingMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/MiniGames.h"

namespace Game {

REGISTER_CLASS(VorazFishingProfile);

static void RefreshBadge() {
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_FishingActivity_CanGetReward);
}

// When there is something to fish

// Whoever has won everything may still claim it after the end.
ActivityStatus VorazFishingProfile::GetStatus() const {
    if (!IsSuccessfullyFetchedData || !CanShow() || GetStartRemainTime() > 0) return ActivityStatus::Unavailable;
    return GetEndRemainTime() > 0 || IsWaitClaimFinalReward() ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

// Once the final reward is taken the entry goes, even while the event still has time left.
bool VorazFishingProfile::CanDisplayMenu() const {
    return GetStatus() != ActivityStatus::Unavailable && !IsFinished();
}

bool VorazFishingProfile::CanAutoOpenWindow() {
    return ChosenLevel().LevelType == LevelType::VorazFishing && GetStatus() != ActivityStatus::Unavailable &&
           AutoOpenWindow;
}

MenuCaption VorazFishingProfile::GetMenuCaption() const {
    return GetEndRemainTime() <= 0 ? MenuCaption::NoTime : MenuCaption::Usual;
}

// A known event goes through UpgradeDateTime alone, so its requirement and rewards stay as they
// were first read.
void VorazFishingProfile::UpdateLocalData(const InGameEvent& event) {
    if (event.EventId == EventId) return UpgradeDateTime(event);
    auto config = event.ConvertConfig<VorazFishingConfig>();
    ServerActivity::UpdateLocalData(event);
    RequirementToShow = config.Requirement;
    StageRewards = std::move(config.StageRewards);
    SaveToCache();
}

void VorazFishingProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    // A new row counts as changed, so the window begins it with the cast to step 1.
    StageChanged = true;
    CurrentRestaurantId = LastFailedLevelIndex = -1;
    CurStage = GetRewardTimes = 0;
    CurrentLevels.clear();
    AutoOpenWindow = false;
    SaveToCache();
}

// The levels

int VorazFishingProfile::GetCurrentRestaurantId() {
    if (CurrentRestaurantId >= 0) return CurrentRestaurantId;
    const auto& levels = Config<ActivityLevelConfig>();
    std::vector<int> regions;
    for (int region = 1; region <= Profile<RestaurantProfile>()->GetMaxPassedRegion(); ++region)
        if (!levels.GetLevelsByRegion(region).empty()) regions.push_back(region);
    CurrentRestaurantId = regions.empty() ? 1 : Random::Shared().Pick(regions);
    CurrentLevels = levels.GetRandomLevelFromRestaurant(CurrentRestaurantId);
    Keep();
    return CurrentRestaurantId;
}

int VorazFishingProfile::GetFishingLevelId() {
    // The early return in GetCurrentRestaurantId would keep an empty list empty; -1 makes it draw
    // again.
    if (CurrentLevels.empty()) CurrentRestaurantId = -1;
    GetCurrentRestaurantId();
    // Past the end of the list it is -1: with five levels, CurStage 4 gives the fifth and CurStage
    // 5 gives -1.
    return CurStage < static_cast<int>(CurrentLevels.size()) ? CurrentLevels[static_cast<size_t>(CurStage)] : -1;
}

void VorazFishingProfile::GameCompleted(const std::shared_ptr<LevelStatistics>&,
                                        const std::shared_ptr<LevelInfo>& level) {
    // After the fifth win neither a win nor a loss counts, so CurStage stays within 0 to 5.
    if (level->LevelType != LevelType::VorazFishing || IsFinalStage()) return;
    StageChanged = AutoOpenWindow = true;
    LastFailedLevelIndex = -1;
    ++CurStage;
    Keep();
    if (IsWaitClaimFinalReward()) RefreshBadge();
}

void VorazFishingProfile::GameFailed(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>& level) {
    if (level->LevelType != LevelType::VorazFishing || IsFinalStage()) return;
    // Three wins and a loss leave 3 here, for the window to wind back from; a loss on the first
    // level leaves -1, as there is nothing to wind back.
    LastFailedLevelIndex = CurStage > 0 ? CurStage : -1;
    CurStage = 0;
    StageChanged = AutoOpenWindow = true;
    Keep();
}

void VorazFishingProfile::Keep() {
    SaveToCache();
    StoreAtFrameEnd();
}

// What they pay

const Reward* VorazFishingProfile::GetRewardByStage(int stage) const {
    const bool isThere = stage >= 0 && stage < static_cast<int>(StageRewards.size());
    return isThere ? &StageRewards[static_cast<size_t>(stage)] : nullptr;
}

// A stage without a reward counts as paid, too: else the final one would never be.
std::vector<Reward> VorazFishingProfile::GetPassLevelRewards() {
    // CurStage is still the index of the level just won. With GetRewardTimes 3 after a loss,
    // stages 0 to 2 pay nothing and stage 3 pays and makes it 4; stage 4 is left to
    // ClaimFinalReward.
    if (CurStage >= MaxStage - 1 || CurStage < GetRewardTimes) return {};
    GetRewardTimes = CurStage + 1;
    Keep();
    const Reward* reward = GetRewardByStage(CurStage);
    const RewardBundleEntry* bundle =
        reward && reward->Id > 0 ? Config<RewardBundleConfig>().QueryById(reward->Id) : nullptr;
    return bundle ? bundle->BundledRewards : std::vector<Reward>();
}

Granted VorazFishingProfile::ClaimFinalReward(const std::string& channel) {
    // Without this check a call with nothing to claim would still close the entry. TakeUncollected
    // marks the reward as taken before Grant runs, so a second call gets nothing.
    if (!IsWaitClaimFinalReward()) return {};
    Granted granted = RewardHelper::Grant(TakeUncollected(), channel);
    CloseEntry(*this);
    return granted;
}

std::vector<Reward> VorazFishingProfile::TakeUncollected() {
    if (!IsWaitClaimFinalReward()) return {};
    GetRewardTimes = MaxStage;
    Keep();
    // Comes after GetRewardTimes is set, since the badge asks IsWaitClaimFinalReward.
    RefreshBadge();
    const Reward* reward = GetRewardByStage(MaxStage - 1);
    return reward && reward->Id > 0 ? std::vector{*reward} : std::vector<Reward>();
}

void VorazFishingProfile::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(VorazFishingWindowOnShown, this, [this] { StageChanged = false; });
    Messages().RegisterMessage(LevelManager_LevelComplete, this, &VorazFishingProfile::GameCompleted);
    Messages().RegisterMessage(LevelManager_GameFailed, this, &VorazFishingProfile::GameFailed);
    Messages().RegisterMessage(LevelManager_LevelQuited, this, &VorazFishingProfile::GameFailed);
}
void VorazFishingProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
