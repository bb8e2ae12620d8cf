/*
 * Shows a gift in one of its states and turns a tap into a claim or a look at the contents.
 * Claiming has two steps: Take grants the rewards and marks the gift as claimed, then ShowTaken
 * opens the reward window. ReceiveAll joins both for several gifts, and ReceiveReward is the same
 * with a single one.
 */
#include "Game/Common/RewardTips/CommonGift.h"

#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(CommonGift);

void CommonGift::Constructed() {
    _loaderGift = Need<UILoader>("Icon");
    _loaderClaimed = Need<UILoader>("Claimed");
    _graphGift = Need<UIGraph>("GraphGift");
    _rewardTips = Need<CommonRewardTip>("RewardTip");
    OnClick.Add(this, &CommonGift::OnGiftButtonClick);
}

void CommonGift::Initialized(GiftData data) {
    _data = std::move(data);
    std::string color = std::to_string(static_cast<int>(_data.GiftType));
    _loaderGift->SetUrl("ui://CommonResIconPackage/gift_" + color);
    _loaderClaimed->SetUrl("ui://CommonResIconPackage/gift_open_" + color);
    _loaderGift->SetScale(_data.GiftScale);
    _loaderClaimed->SetScale(_data.GiftScale);
    // A value of -1 leaves the label blank.
    Need("Value")->SetText(_data.Value == -1 ? "" : std::to_string(_data.Value));
    if (_data.UseTips) _rewardTips->Initialized(_data.Rewards);
    ChangeState(_data.GiftState);
}

void CommonGift::ChangeState(GiftState state) {
    _data.GiftState = state;
    SelectPage("State", EnumName(state));
    // The transition has to be stopped explicitly when the gift leaves WaitClaim.
    if (IsCanClaim())
        Transition("WaitClaim").Play({}, -1);
    else
        Transition("WaitClaim").Stop();
}

// A gift that waits but may not be claimed by a tap falls through to showing its contents.
void CommonGift::OnGiftButtonClick() {
    if (IsCanClaim() && _data.CanClickClaim)
        ReceiveReward();
    else if (!_data.UseTips)
        Messages().DispatchMessage(MessageKey::Reward_ShowRewardTip, _data.Rewards, Handle<UIObject>(this));
    else if (_rewardTips->IsHide())
        _rewardTips->Show();
    else
        _rewardTips->Hide();
}

void CommonGift::ReceiveReward(Callback closed) {
    ReceiveAll({this}, std::move(closed));
}

Granted CommonGift::Take() {
    // Only Claimed is turned away here; whether the gift is ready is for the caller to check, as
    // the tap handler does.
    if (_data.GiftState == GiftState::Claimed) return {};
    // Runs before the grant, so if it throws, nothing has been granted and the state is unchanged.
    if (_data.Callback) _data.Callback();
    Granted rewards = RewardHelper::Grant(_data.Rewards, _data.Channel);
    _rewardTips->Hide(false);
    ChangeState(GiftState::Claimed);
    _graphGift->SetVisible(false);
    return rewards;
}

void CommonGift::ShowTaken(Granted rewards, Callback closed) {
    auto window = std::make_shared<CommonRewardWindowData>();
    window->IsShowGiftBox = true;
    window->GiftType = _data.GiftType;
    window->IsHaveGiftBoxEnterPos = true;
    window->GiftBoxEnterPos = ToRoot(Vec2{});
    // Turns the skeleton's scale into a share of the window's 100: a GiftScale of 1 gives 22 / 100
    // = 0.22.
    window->GiftBoxEnterScale = SkeletonScale() / 100;
    window->CloseCallBack = std::move(closed);
    RewardHelper::Show(std::move(rewards), window).Detach();
}

void CommonGift::ReceiveAll(std::vector<Handle<CommonGift>> gifts, Callback closed) {
    // Claimed gifts go first, so that the last one left, from which the window starts, is one that
    // is really being taken.
    std::erase_if(gifts, [](const auto& gift) { return gift->_data.GiftState == GiftState::Claimed; });
    if (gifts.empty()) {
        if (closed) closed();
        return;
    }
    Granted rewards;
    // A gift listed twice adds nothing the second time, since Take has marked it by then.
    for (const auto& gift : gifts) rewards.Add(gift->Take());
    gifts.back()->ShowTaken(std::move(rewards), std::move(closed));
}

Task<> CommonGift::ShowGiftSkeleton() {
    Handle<SceneObject> box = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/Common/Prefabs/NormalGiftBox.prefab", _graphGift, SkeletonScale(), true);
    if (!box) co_return;
    // Hidden only once the box exists, so a failed load leaves the picture in place.
    _loaderGift->SetVisible(false);
    auto skeleton = box->GetInChildren<SkeletalAnimation>(true);
    // The animation is named after the gift's type in lower case, so Blue plays "blue_jump".
    if (skeleton) skeleton->PlaySkeletonAnim(ToLower(EnumName(_data.GiftType)) + "_jump", true);
}

}  // namespace Game
