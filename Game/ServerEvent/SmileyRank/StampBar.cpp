/*
 * Draws the player's progress with a gift for each stage, and hands the gifts out. Initialize()
 * rebuilds everything from the profile and can be called again whenever that has changed. Gifts
 * are either claimed one at a time in view with CheckGetStageReward(), or taken at once by
 * TakeAll() and shown later by ShowTaken(). A touched gift doesn't claim by itself but sends the
 * message that the profile answers.
 */
#include "Game/ServerEvent/SmileyRank/StampBar.h"

#include <algorithm>

#include "Engine/Core/Answered.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {

UI_CLASS(StampBar);

void StampBar::Initialize(Handle<SmileyRankProfile> profile) {
    // The old gifts must go first, or each new call would lay another set over them.
    for (const Handle<CommonGift>& gift : _gifts) gift->Dispose();
    _gifts.clear();
    Need<UIProgressBar>("ProgressBar")->SetValue(ShareOf(*profile) * 100);
    Need("CurValue")->SetText(std::to_string(profile->Score));
    const int last = static_cast<int>(profile->StageRewards.size());
    for (const StageReward& stage : profile->StageRewards) {
        auto gift = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
        if (!gift) return;
        // With 25 points and stage 1 claimed, a requirement of 20 at stage 2 is WaitClaim and one
        // of 30 at stage 3 is Idle.
        const GiftState state = stage.Stage <= profile->StageRewardsClaimed ? GiftState::Claimed
                                : profile->Score >= stage.Requirement       ? GiftState::WaitClaim
                                                                            : GiftState::Idle;
        gift->Initialized({.GiftType = static_cast<GiftType>(stage.Stage),
                           .GiftState = state,
                           .Channel = "ServerActivity",
                           .GiftScale = stage.Stage == last ? 1.4f : 1.0f,
                           .Value = stage.Requirement,
                           .Rewards = stage.RewardsList,
                           .Callback = [reached = stage.Stage] {
                               Messages().DispatchMessage(MessageKey::SmileyRank_GetStageReward, reached);
                           }});
        Add(gift);
        // Gifts stand at equal distances, whatever their requirements: stage 2 of 4 is halfway
        // between MinX and MaxX, and the last one at MaxX. This takes stages to be numbered from 1
        // without gaps.
        gift->SetPosition({static_cast<float>(stage.Stage) / static_cast<float>(last) * (MaxX - MinX) + MinX, GiftPosY});
        _gifts.push_back(gift);
    }
}

// Each stage fills an equal part of the bar, to match the gifts' positions. With requirements 10,
// 20 and 40 and a score of 15, one stage is reached and half of the next: (0.5 + 1) / 3 = 0.5.
// Requirements must rise from stage to stage. Past the last one the bar is full; without stages it
// is empty.
float StampBar::ShareOf(const SmileyRankProfile& profile) {
    int low = 0, reached = 0;
    for (const StageReward& stage : profile.StageRewards) {
        if (profile.Score < stage.Requirement) {
            const float part = static_cast<float>(profile.Score - low) / static_cast<float>(stage.Requirement - low);
            return (part + static_cast<float>(reached)) / static_cast<float>(profile.StageRewards.size());
        }
        low = stage.Requirement;
        ++reached;
    }
    return profile.StageRewards.empty() ? 0 : 1;
}

static bool IsWaiting(const Handle<CommonGift>& gift) {
    return gift && gift->IsCanClaim();
}
bool StampBar::HaveWaitClaimReward() const {
    return std::ranges::any_of(_gifts, IsWaiting);
}

// Handles the first waiting gift only, and returns when it reports that the player has seen the
// reward. The caller repeats it for the rest.
Task<> StampBar::CheckGetStageReward() {
    auto waiting = std::ranges::find_if(_gifts, IsWaiting);
    if (waiting == _gifts.end()) co_return;
    co_await Answered([gift = *waiting](TaskSource<> seen) { gift->ReceiveReward([seen] { seen.Set(); }); });
}

// Takes without showing. What each gift gave is kept beside it until ShowTaken() is called.
void StampBar::TakeAll() {
    for (const Handle<CommonGift>& gift : _gifts)
        if (IsWaiting(gift)) _taken.emplace_back(gift, gift->Take());
}

Task<> StampBar::ShowTaken() {
    // The exchange empties _taken before the first wait, so a second call won't show the same
    // gifts again. Gifts that are gone by now, or gave nothing, are passed over.
    for (auto& [gift, present] : std::exchange(_taken, {}))
        if (gift && !present.IsEmpty())
            co_await Answered([&](TaskSource<> seen) { gift->ShowTaken(present, [seen] { seen.Set(); }); });
}

}  // namespace Game
