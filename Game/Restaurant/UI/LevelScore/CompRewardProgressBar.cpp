/*
 * Draws a restaurant's star total as a bar with a gift at the end of each stage. AddGifts and
 * Share both give every stage the same length, so the filled part reaches a gift just when its
 * stars are earned. CheckGetStageReward later collects the gifts that can be claimed, and needs
 * Initialize to have run.
 */
#include "Game/Restaurant/UI/LevelScore/CompRewardProgressBar.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantEntry.h"

namespace Game {

UI_CLASS(CompRewardProgressBar);

void CompRewardProgressBar::Initialize(std::shared_ptr<RestaurantEntry> restaurant) {
    _restaurant = std::move(restaurant);
    AddGifts();
    Need<UIProgressBar>("ProgressBar")->SetValue(Share() * 100);
    int most = Config<RestaurantConfig>().GetMaxScoreByRegionId(_restaurant->Id);
    Need("CurValue")->SetText(Format("{0}/{1}", _restaurant->GetSumScore(), most));
}

void CompRewardProgressBar::AddGifts() {
    const std::vector<StageReward>& stages = Config<RestaurantConfig>().GetStageRewardsByRegionId(_restaurant->Id);
    // Stages are taken to be numbered from 1 without gaps, so the count is also the number of the
    // last one, which gets the larger gift.
    int stars = _restaurant->GetSumScore(), last = static_cast<int>(stages.size());
    for (const StageReward& stage : stages) {
        auto gift = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
        if (!gift) return;
        // Claimed is tested first: a stage that has been paid out also meets its requirement and
        // would otherwise be offered again.
        GiftState state = stage.Stage <= _restaurant->StageRewardsClaimed ? GiftState::Claimed
                          : stars >= stage.Requirement                    ? GiftState::WaitClaim
                                                                          : GiftState::Idle;
        gift->Initialized({
            .GiftType = static_cast<GiftType>(stage.Stage),
            .GiftState = state,
            .Channel = "ServerActivity",
            .GiftScale = stage.Stage == last ? 1.4f : 1.0f,
            .Value = stage.Requirement,
            .Rewards = stage.RewardsList,
            .Callback =
                [restaurant = _restaurant, reached = stage.Stage] {
                    // Gifts may be claimed in any order. With stage 3 already claimed, the
                    // callback of stage 2 passes 3, so the mark does not fall back.
                    restaurant->GetStageReward(std::max(restaurant->StageRewardsClaimed, reached));
                },
        });
        Add(gift);
        // With four stages the first gift stands at 1/4 * 1044 + 80 = 341 and the last at 1124.
        gift->SetPosition(
            {static_cast<float>(stage.Stage) / static_cast<float>(last) * (MaxX - MinX) + MinX, GiftPosY});
        _gifts.push_back(gift);
    }
}

// Each stage is as long as any other, however many stars it takes.
float CompRewardProgressBar::Share() const {
    const std::vector<StageReward>& stages = Config<RestaurantConfig>().GetStageRewardsByRegionId(_restaurant->Id);
    int stars = _restaurant->GetSumScore(), low = 0, reached = 0;
    for (const StageReward& stage : stages) {
        if (stars < stage.Requirement) {
            // With requirements of 10 and 30 and 20 stars, low is 10 and reached is 1: half of the
            // second stage gives (0.5 + 1) / 2 = 0.75. Past the first stage the divisor is above
            // zero, as low <= stars < Requirement.
            float part = static_cast<float>(stars - low) / static_cast<float>(stage.Requirement - low);
            return (part + static_cast<float>(reached)) / static_cast<float>(stages.size());
        }
        low = stage.Requirement;
        ++reached;
    }
    return stages.empty() ? 0 : 1;
}

void CompRewardProgressBar::CheckGetStageReward() {
    // Filters a copy, so that _gifts keeps the gifts that cannot be claimed now.
    std::vector<Handle<CommonGift>> waiting = _gifts;
    std::erase_if(waiting, [](const auto& gift) { return !gift || !gift->IsCanClaim(); });
    CommonGift::ReceiveAll(std::move(waiting));
}

}  // namespace Game
