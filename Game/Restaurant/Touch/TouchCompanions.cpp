/*
 * Small switches that turn colliders on and off, show and hide objects, and play a device's
 * animation by its number of empty places. They hold no state of their own between calls; each
 * call sets the result outright.
 */
#include "Game/Restaurant/Touch/TouchCompanions.h"

#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(TouchColiderVisableCtr);
REGISTER_CLASS(ContainerMultipleClickControl);
REGISTER_CLASS(ContainerObjActiveCtrl);
REGISTER_CLASS(IngredientObjActiveCtrl);

void TouchColiderVisableCtr::ColliderCtr(bool sourceColliderState) {
    for (const auto& collider : SourceColliders) collider->SetEnabled(sourceColliderState);
    for (const auto& collider : TargetColliders) collider->SetEnabled(!sourceColliderState);
}

void TouchColiderVisableCtr::HideTargetCollider() {
    // Either watched container may be unset. One that still holds something leaves both sets of
    // colliders as they are.
    if (ContainerGroup && !ContainerGroup->IsEmpty()) return;
    if (AbstractContainer && !AbstractContainer->IsEmpty()) return;
    ColliderCtr(true);
}

void ContainerMultipleClickControl::OnSingleTapped() {
    constexpr int Untouched = 3;
    // Three empty places play nothing. Two play work3, one plays work2 and none plays work1.
    int empty = PlatContainerGroup->ProductContainerEmptyCount();
    if (empty != Untouched) Render->PlaySkeletonAnim("work" + std::to_string(empty + 1), false);
}
void ContainerMultipleClickControl::PlayIdleAnim() {
    TrySetActive(Render, true);
    Render->PlaySkeletonAnim("done", false);
}
void ContainerMultipleClickControl::PlayLoopAnim() {
    TrySetActive(Render, true);
    Render->PlaySkeletonAnim("loop", false);
}

void ContainerObjActiveCtrl::SetTargetActive(bool isActive) {
    for (const auto& object : TargetObj) TrySetActive(object, isActive);
    if (!IsIncludeProductHolder) return;
    // The holder is looked up through the ProductContainer on this same object; without one, just
    // TargetObj is switched.
    if (auto place = GetObject().Get<ProductContainer>()) TrySetActive(place->ProductHolder, isActive);
}

// The lists are opposites. An object in both follows ProductShowObj, which is set last.
void IngredientObjActiveCtrl::RefreshShowState(bool isOrder) {
    for (const auto& object : OrderShowObj) TrySetActive(object, isOrder);
    for (const auto& object : ProductShowObj) TrySetActive(object, !isOrder);
}

}  // namespace Game
