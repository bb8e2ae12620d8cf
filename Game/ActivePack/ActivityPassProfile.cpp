/*
 * Keeps the points and claims of the activity pass. New points gather in TempValue until
 * AfterProgressAnim moves them to ActiveValue, and only that value opens stages. A stage's state
 * is never stored: it is worked out from ActiveValue and the list of claims. ClaimStageReward
 * marks a present, saves and sends a refresh message, but paying out what it returns is left to
 * the caller. An event with a new id replaces the config and starts the save afresh.
 */
#include "Game/ActivePack/ActivityPassProfile.h"

#include <algorithm>

#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

REGISTER_CLASS(ActivityPassProfile);

// Stages

const std::vector<ActivityPassStage>& ActivityPassProfile::Stages() const {
    // Gives callers a list to refer to while there is no config, so they can loop without a check.
    static const std::vector<ActivityPassStage> None;
    return ActiveConfig ? ActiveConfig->Stages : None;
}

// The pointer leads into ClaimedRewards, so don't keep it past a change of that list.
const PassClaim* ActivityPassProfile::ClaimOf(int stagePoint) const {
    auto claim = std::ranges::find(ActiveSave.ClaimedRewards, stagePoint, &PassClaim::StagePoint);
    return claim == ActiveSave.ClaimedRewards.end() ? nullptr : &*claim;
}

// A recorded claim decides before the points do; the points only matter for a stage with nothing
// taken.
PassStageState ActivityPassProfile::GetStageState(int stagePoint) const {
    const PassClaim* claim = ClaimOf(stagePoint);
    switch (claim ? claim->State : ClaimState::ClaimedNone) {
        case ClaimState::ClaimedFree: return PassStageState::ClaimedFree;
        case ClaimState::ClaimedGold: return PassStageState::ClaimedPremium;
        case ClaimState::ClaimedBoth: return PassStageState::ClaimedBoth;
        case ClaimState::ClaimedNone: break;
    }
    return ActiveSave.ActiveValue >= stagePoint ? PassStageState::CanClaim : PassStageState::NotComplete;
}

// An untouched open stage allows both tracks, a half-claimed one just the other. After the free
// present is taken the state is ClaimedFree, so CanClaim(false, ...) holds and CanClaim(true, ...)
// doesn't.
bool ActivityPassProfile::CanClaim(bool isFree, int stagePoint) const {
    const PassStageState state = GetStageState(stagePoint);
    return state == PassStageState::CanClaim ||
           state == (isFree ? PassStageState::ClaimedPremium : PassStageState::ClaimedFree);
}

bool ActivityPassProfile::IsHaveCanClaimStage() const {
    return std::ranges::any_of(Stages(), [this](const ActivityPassStage& stage) {
        return CanClaim(true, stage.Activity) || CanClaim(false, stage.Activity);
    });
}

std::vector<Reward> ActivityPassProfile::ClaimStageReward(int stagePoint, bool isFree) {
    auto stage = std::ranges::find(Stages(), stagePoint, &ActivityPassStage::Activity);
    if (stage == Stages().end() || !CanClaim(isFree, stagePoint)) return {};
    const ClaimState track = isFree ? ClaimState::ClaimedFree : ClaimState::ClaimedGold;
    auto& claims = ActiveSave.ClaimedRewards;
    // CanClaim has passed, so a claim that is already listed is for the other track, and the two
    // together make ClaimedBoth.
    if (auto claim = std::ranges::find(claims, stagePoint, &PassClaim::StagePoint); claim != claims.end())
        claim->State = ClaimState::ClaimedBoth;
    else
        claims.push_back({stagePoint, track});
    SaveToCache();
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, ActivityName);
    return isFree ? stage->FreeRewards : stage->PremiumRewards;
}

std::vector<Reward> ActivityPassProfile::TakeUncollected() {
    // Must come before the loop, since CanClaim looks at ActiveValue alone.
    if (ActiveSave.TempValue > 0) AfterProgressAnim();  // the last evening counts, too
    std::vector<Reward> left;
    // Every stage and track can be tried, because ClaimStageReward answers with nothing for those
    // that aren't open.
    for (const ActivityPassStage& stage : Stages())
        for (bool isFree : {true, false})
            for (const Reward& reward : ClaimStageReward(stage.Activity, isFree)) left.push_back(reward);
    return left;
}

// Finds the first stage above this point, which relies on the ascending order. With stages at 10
// and 30 it gives 20 for 10, and -30 for 30, where no stage follows.
int ActivityPassProfile::GetMaxValueOfStagePoint(int stagePoint) const {
    auto next = std::ranges::find_if(
        Stages(), [stagePoint](const ActivityPassStage& stage) { return stage.Activity > stagePoint; });
    return (next == Stages().end() ? 0 : next->Activity) - stagePoint;
}

// Points

void ActivityPassProfile::SetActivityScore(int value) {
    if (GetStatus() != ActivityStatus::IsActive || Stages().empty()) return;
    const int most = std::ranges::max(Stages(), {}, &ActivityPassStage::Activity).Activity;
    // Both values together stop at the highest stage. With a top of 100, 90 counted in and 5
    // waiting, another 20 leaves min(25, 10) = 10 waiting.
    ActiveSave.TempValue = std::min(ActiveSave.TempValue + value, most - ActiveSave.ActiveValue);
    SaveToCache();
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, ActivityName);
}

void ActivityPassProfile::AfterProgressAnim() {
    // The waiting points are zeroed in the same step, so a second call adds nothing.
    ActiveSave.ActiveValue += std::exchange(ActiveSave.TempValue, 0);
    SaveToCache();
}

void ActivityPassProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::DailyTask_GetActiveValue, this, &ActivityPassProfile::SetActivityScore);
}
void ActivityPassProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

// In the town

bool ActivityPassProfile::CanAutoOpenWindow() {
    if (!IsAssetExists() || GetStatus() != ActivityStatus::IsActive) return false;
    // Once the lesson is done, either the auto-open flag or a present to claim is enough.
    return Guides().CheckGuideComplete(Lessons::ActivityPass) && (AutoOpenWindow || IsHaveCanClaimStage());
}

bool ActivityPassProfile::BubbleEnabled() const {
    // Waiting points count here, unlike in GetStageState, so the bubble can show before the window
    // has counted them in. With 25 counted in and 10 waiting, an untouched stage at 30 is enough.
    const int points = ActiveSave.ActiveValue + ActiveSave.TempValue;
    return std::ranges::any_of(
        Stages(), [&](const ActivityPassStage& stage) { return stage.Activity <= points && !ClaimOf(stage.Activity); });
}
std::string ActivityPassProfile::ShowBubbleText() const {
    return StringUtils::GetLocalizedString("BUTTON_CLAIM");
}

// The server

void ActivityPassProfile::UpdateLocalData(const InGameEvent& event) {
    // Compared before the base class takes the event in, since afterwards the ids may be equal.
    const bool isNew = event.EventId != EventId;
    // Converted ahead of any change to the profile. For a known event it stays null, and the old
    // config, points and claims are kept.
    auto config = isNew ? std::make_shared<ActivityPassConfig>(event.ConvertConfig<ActivityPassConfig>()) : nullptr;
    ServerActivity::UpdateLocalData(event);
    if (isNew) {
        // The requirement is read before config is moved from in the next step.
        RequirementToJoin = RequirementToShow = config->Requirement;
        ActiveConfig = std::move(config);
        ActiveSave = {};
    }
    SaveToCache();
}

}  // namespace Game
