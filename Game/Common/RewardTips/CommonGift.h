// A gift on a progress bar: the component CompGift. A tap shows what is in it, or claims it when it waits for that.
//
//     auto gift = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
//     gift->Initialized({.GiftType = GiftType::Blue, .GiftState = GiftState::WaitClaim, .Rewards = stage.RewardsList,
//                        .Callback = [entry, stage] { entry->StageRewardsClaimed = stage.Stage; }});
//
// The callback marks it as claimed in what is saved; that and the rewards reach the disk together.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/RewardTips/GiftData.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
class UILoader;
}  // namespace Engine

namespace Game {

class CommonRewardTip;

class CommonGift : public UIButton {
public:
    void Initialized(GiftData data);
    void ChangeState(GiftState state);
    bool IsCanClaim() const { return _data.GiftState == GiftState::WaitClaim; }

    // Grants what is in it and opens the reward window, into which the gift flies. A gift is claimed once; `closed` is
    // called in every case, when the window has closed.
    void ReceiveReward(Callback closed = {});
    // The same in two steps: it is the player's at once, and shown when it is its turn.
    Granted Take();  // nothing the second time
    void ShowTaken(Granted rewards, Callback closed = {});
    // Of several gifts in one window, the last one's.
    static void ReceiveAll(std::vector<Handle<CommonGift>> gifts, Callback closed = {});
    // A gift that jumps, instead of its picture.
    Task<> ShowGiftSkeleton();

protected:
    void Constructed() override;

private:
    void OnGiftButtonClick();
    static constexpr float NormalGiftSkeletonScale = 22;  // the reward window shows it with 100
    float SkeletonScale() const { return _data.GiftScale * NormalGiftSkeletonScale; }

    GiftData _data;
    Handle<UIGraph> _graphGift;
    Handle<UILoader> _loaderGift, _loaderClaimed;
    Handle<CommonRewardTip> _rewardTips;
};

}  // namespace Game
