/*
 * Ties the cooking of a place to an on/off flag and shows that flag on its visuals. Taps on the
 * separate trigger flip the flag through Switch, which also starts or halts the food. Food that
 * arrives later takes over the flag as it stands then. A level pause freezes only the visuals here
 * and leaves the flag alone.
 */
#include "Game/Restaurant/RestaurantEntity/ControllableProductContainer.h"

#include "Game/Common/Message/LevelPause.h"

namespace Game {

REGISTER_CLASS(ControllableProductContainer);
REGISTER_CLASS(ControllableTrigger);

void ControllableProductContainer::OnCreate() {
    OnLevelPause(this, [this](bool stands) { SetTimeScale(stands ? 0 : 1); });
}

void ControllableProductContainer::OnStart() {
    RefershFireAni();
}

// Food may arrive long after it was accepted, so only now is there something to stop.
void ControllableProductContainer::OnReceived(const std::vector<int>& ingredients) {
    ProductContainer::OnReceived(ingredients);
    SetFoodRunning(WorkFlag);
    RefershFireAni();
}

// Goes straight to the resting loop without a turning animation, for moments when the state is
// shown but has not changed.
void ControllableProductContainer::RefershFireAni() {
    for (const auto& visual : DeviceWorkSkeletonList) visual->PlaySkeletonAnim(WorkFlag ? "on_idle" : "off_idle", true);
}

void ControllableProductContainer::SetTimeScale(float scale) {
    for (const auto& visual : DeviceWorkSkeletonList) visual->SetTimeScale(scale);
}

void ControllableProductContainer::ChangeDeviceState() {
    Switch(!WorkFlag);
}
void ControllableProductContainer::DeviceStartWork() {
    Switch(true);
}
void ControllableProductContainer::DeviceStopWork() {
    Switch(false);
}

void ControllableProductContainer::Switch(bool isOn) {
    // Switching to the state it already has must not replay the turning animation, since
    // DeviceStartWork and DeviceStopWork may be called repeatedly.
    if (WorkFlag == isOn) return;
    WorkFlag = isOn;
    const std::string turning = isOn ? "on" : "off", resting = turning + "_idle";
    for (const auto& visual : DeviceWorkSkeletonList) {
        if (visual->GetObject().IsActive()) {
            // Plays the turn once and then loops the resting pose, for example "on" followed by
            // "on_idle".
            visual->PlaySkeletonAnim(turning, false, resting, true);
            SetFoodRunning(isOn);
        } else {
            visual->PlaySkeletonAnim(resting, true);
        }
    }
}

// Each active device flips its own flag, so devices in different states swap rather than align.
// The tap counts as handled even if no device was active.
bool ControllableTrigger::OnSingleTapped() {
    for (const auto& device : ControllableProductContainerList)
        if (device->GetObject().IsActive()) device->ChangeDeviceState();
    return true;
}

}  // namespace Game
