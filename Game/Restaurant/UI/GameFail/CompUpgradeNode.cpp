/*
 * Trades two boosters of one level for one of the next and keeps the player's choice between them
 * in SelectedPropId. Initialize finds both ids and sets the handlers; RefreshUI reads the stock
 * anew and clicks a slot, which leads to Select. An upgrade spends first, then shows the reward,
 * and refreshes the node when that window closes.
 */
#include "Game/Restaurant/UI/GameFail/CompUpgradeNode.h"

#include <memory>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"

namespace Game {

UI_CLASS(CompUpgradeNode);

constexpr float IconScale = 0.7f;
constexpr int BoostersForOne = 2;

static int CountOf(int propId) {
    // 0 means there is no next level; it counts as none without asking the profile.
    return propId ? Profile<ConsumablesProfile>()->GetCount(propId) : 0;
}

void CompUpgradeNode::Constructed() {
    _leftPropBtn = Need<UIButton>("LeftSlot");
    _rightPropBtn = Need<UIButton>("RightSlot");
    _upgradeBtn = Need<UIButton>("BtnUpgrade");
}

Task<> CompUpgradeNode::Initialize(int propId) {
    _basePropId = propId;
    const ConsumablesEntry* next = Config<ConsumablesConfig>().GetNextLvEntity(propId);
    _nextLvId = next ? next->Id : 0;
    _rightPropBtn->SetVisible(next != nullptr);
    RefreshIcon(_leftPropBtn, _basePropId).Detach();
    if (next) RefreshIcon(_rightPropBtn, _nextLvId).Detach();
    _leftPropBtn->OnClick.Set(this, [this] { Select(_leftPropBtn, _rightPropBtn, _basePropId); });
    _rightPropBtn->OnClick.Set(this, [this] { Select(_rightPropBtn, _leftPropBtn, _nextLvId); });
    _upgradeBtn->OnClick.Set(this, [this] { OnUpgrade(); });
    // Comes after the handlers, because it ends with a click on the left slot.
    RefreshUI(false);
    // The icons load on their own, so waiting for this task doesn't wait for them.
    return {};
}

Task<> CompUpgradeNode::RefreshIcon(Handle<UIComponent> slot, int propId) {
    int level = Config<ConsumablesConfig>().GetLv(propId);
    slot->Need("PropLevel")->SetVisible(level >= 1);
    slot->Need("PropLevel")->SetText(Format("lv.{0}", level));
    co_await SkeletonIconHelper::SetSkeletonIcon(slot->Need("IconLoader"), propId, true, IconScale);
}

void CompUpgradeNode::RefreshUI(bool upgrade) {
    _leftPropBtn->Need("PropCount")->SetText(std::to_string(CountOf(_basePropId)));
    _rightPropBtn->Need("PropCount")->SetText(std::to_string(CountOf(_nextLvId)));
    // With 3 owned the button works; after one upgrade 1 is left and it doesn't.
    _upgradeBtn->SetEnabled(_nextLvId && CountOf(_basePropId) >= BoostersForOne);
    (upgrade ? _rightPropBtn : _leftPropBtn)->FireClick(true);
}

// What the player doesn't own can't be chosen; the choice stays as it was.
void CompUpgradeNode::Select(const Handle<UIButton>& chosen, const Handle<UIButton>& other, int propId) {
    bool isOwned = CountOf(propId) > 0;
    chosen->SetSelected(isOwned);
    if (!isOwned) return;
    other->SetSelected(false);
    SelectedPropId = propId;
}

void CompUpgradeNode::OnUpgrade() {
    // Checked again because the button is refreshed only when the reward window closes. With 2
    // owned, a second click before that finds 0 and does nothing.
    if (!_nextLvId || CountOf(_basePropId) < BoostersForOne) return;
    Profile<ConsumablesProfile>()->ReduceConsumable(_basePropId, BoostersForOne);
    auto shown = std::make_shared<CommonRewardWindowData>();
    shown->IsHaveFlyTargetPos = true;
    shown->FlyTargetPos = _rightPropBtn->ToRoot(Vec2{});
    // The node may be gone by the time the window closes. If it is there, the click goes to the
    // new booster on the right.
    shown->CloseCallBack = [node = Handle<CompUpgradeNode>(this)] {
        if (node) node->RefreshUI(true);
    };
    RewardHelper::OnRewarded(Reward(_nextLvId, 1), shown, "GameFailReasonWindow").Detach();
}

}  // namespace Game
