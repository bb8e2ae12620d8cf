/*
 * Opens the chests of a level, either on a reward or on the octopus, and closes them again for the
 * next. Both ways start with LiftLid, which locks the chest and returns while the lid is still
 * moving. The group lays all chests once and hands out as many as the current phase uses.
 */
#include "Game/Activity/VorazDiving/Comp/DivingLids.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/VorazDiving/Comp/DivingRewards.h"
#include "Game/Activity/VorazDiving/Comp/DivingSea.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

UI_CLASS(VorazDivingUICompBox);
UI_CLASS(VorazDivingUICompBoxGroup);

Handle<VorazDivingUICompRewardItem> VorazDivingUICompBox::Item() const {
    return Need<VorazDivingUICompRewardItem>("RewardItem");
}

Task<> VorazDivingUICompBox::Init() {
    _chest = co_await PutInSea("Chest", Need<UIGraph>("Chest"));
}

void VorazDivingUICompBox::Reset() {
    _isClosed = true;
    SetTouchable(true);
    Need("RewardItem")->SetVisible(false);
    Need("Octopus")->SetVisible(false);
    if (_chest) _chest->PlaySkeletonAnim("idle", true);
}

// Ends half-way, when one sees what is below.
Task<> VorazDivingUICompBox::LiftLid(const char* then) {
    // Both are set before the first wait, so a second tap can't open the same chest.
    _isClosed = false;
    SetTouchable(false);
    if (!_chest) co_return;
    _chest->PlaySkeletonAnim("work", false, then, true);
    // If "work" takes 2 seconds, the caller goes on after 1, while the lid finishes by itself and
    // then plays the given idle.
    co_await Seconds(_chest->GetAnimationTime("work") / 2);
}

Task<> VorazDivingUICompBox::Open(Reward reward, bool isPlayerClick) {
    PlaySound(isPlayerClick ? SoundEffect::VorazDiving_OpenChest : SoundEffect::VorazDiving_OpenChest2);
    co_await LiftLid("idle2");
    Handle<VorazDivingUICompRewardItem> item = Item();
    item->SetReward(reward);
    // What the player didn't pick is shown fainter.
    item->SetAlpha(isPlayerClick ? 1 : 0.8f);
    item->SetVisible(true);
    co_await item->Transition("ShowItem").PlayToEnd();
}

Task<> VorazDivingUICompBox::OpenOnOctopus(bool isPlayerClick) {
    co_await LiftLid("idle3");
    _octopus = co_await PutInSea("Octopus", Need<UIGraph>("Octopus"), 46);
    Need("Octopus")->SetVisible(true);
    if (!_octopus) co_return;
    _octopus->PlaySkeletonAnim(isPlayerClick ? "work" : "work2", false, isPlayerClick ? "idle" : "idle2", true);
    co_await Seconds(_octopus->GetAnimationTime(isPlayerClick ? "work" : "work2"));
}

Task<> VorazDivingUICompBox::LetOctopusGo() {
    co_await PlayAndWait(_octopus, "out");
    Need("Octopus")->SetVisible(false);
}

// Deeper down, fish light the table.
static Task<> AddLamp(Handle<UIGraph> place) {
    co_await PutInSea("Fish0", place);
}

Task<> VorazDivingUICompBoxGroup::InitChest(std::function<void(Handle<VorazDivingUICompBox>)> open) {
    // The tasks are gathered and awaited together, so chests and lamps load side by side.
    std::vector<Task<>> laid;
    _chests = ChildrenOf<VorazDivingUICompBox>();
    for (const auto& chest : _chests) {
        chest->OnClick.Set(chest.Life(), [open, chest](UIEvent&) { open(chest); });
        laid.push_back(chest->Init());
    }
    for (const Handle<UIObject>& lamp : FindAll("Lamp")) laid.push_back(AddLamp(lamp.As<UIGraph>()));
    return All(std::move(laid));
}

void VorazDivingUICompBoxGroup::ResetChests(int phase) {
    // The phase must be set before Chests() is asked, since it decides how many chests are reset.
    _phase = phase;
    SelectPage("PhaseController", phase);
    for (const auto& chest : Chests()) chest->Reset();
}

std::vector<Handle<VorazDivingUICompBox>> VorazDivingUICompBoxGroup::Chests() const {
    auto chests = _chests;
    const size_t laid = _phase == 1 ? 5 : _phase == 2 ? 4 : chests.size();
    // Cuts a copy, so _chests keeps them all for later phases. The minimum matters because resize
    // would otherwise fill up with empty handles: with 3 chests laid, phase 1 gives 3 and not 5.
    chests.resize(std::min(laid, chests.size()));
    return chests;
}

}  // namespace Game
