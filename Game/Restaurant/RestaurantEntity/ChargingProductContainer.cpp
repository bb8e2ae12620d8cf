/*
 * Counts serve attempts in _workProgress and stops serving once ProgressLimit is reached, until an
 * offer containing ChargingID sets the count back to zero. The same count picks the progress
 * animation. A charge that finds the work places empty also starts refills, which run one after
 * another.
 */
#include "Game/Restaurant/RestaurantEntity/ChargingProductContainer.h"

#include "Game/Common/Utilities/ListExtensions.h"

namespace Game {

REGISTER_CLASS(ChargingProductContainer);

void ChargingProductContainer::OnStart() {
    ProgressTipsSkeleton->PlaySkeletonAnim("idle" + std::to_string(_workProgress), false);
}

// A depleted place still accepts its charging ingredient, or it could never be charged again. The
// base class has its say in both cases.
bool ChargingProductContainer::CanAccept(Handle<IServeSource> source) {
    bool isCharge = ListExtensions::IsContainsAll(source->Ingredients(), {ChargingID});
    return (_workProgress < ProgressLimit || isCharge) && ProductContainer::CanAccept(source);
}

Handle<IServeSource> ChargingProductContainer::RequestToServe(Handle<IServeTarget> from) {
    return _workProgress < ProgressLimit ? ProductContainer::RequestToServe(from) : nullptr;
}

// Each attempt counts, also one that nobody takes.
bool ChargingProductContainer::Serve() {
    // With a limit of 3, attempts one to three reach the base class and leave the count at 3; the
    // fourth returns here without counting.
    if (_workProgress >= ProgressLimit) return false;
    ShowProgress(++_workProgress).Detach();
    return ProductContainer::Serve();
}

// Runs detached beside the serving, so the count may have moved on when the animation ends. Only
// the run that still matches it sets the idle pose, and only the one at the limit raises the
// depletion event.
Task<> ChargingProductContainer::ShowProgress(int served) {
    co_await PlayAndWait(ProgressTipsSkeleton, "work" + std::to_string(served));
    if (served != _workProgress) co_return;  // it has served or was charged meanwhile
    ProgressTipsSkeleton->PlaySkeletonAnim("idle" + std::to_string(served), false);
    if (served >= ProgressLimit) EnergyDepletionResponse.Raise();
}

// What charges it is never used up, so the box hears that nothing was taken.
bool ChargingProductContainer::OnServed(Handle<IServeSource> source, bool serveAll) {
    if (!ListExtensions::IsContainsAll(source->Ingredients(), {ChargingID}))
        return ProductContainer::OnServed(source, serveAll);
    if (GetObject().IsActive()) Charge();
    return false;
}

void ChargingProductContainer::Charge() {
    _workProgress = 0;
    ProgressTipsSkeleton->PlaySkeletonAnim("idle0", false);
    // If food is still being worked on, the charge resets the count and the animation but starts
    // no refill and raises no event.
    if (!AreWorkContainersEmpty()) return;
    // Counted once before any refill starts, because refills may change which targets are empty.
    // Null and inactive targets are left out.
    auto fills = std::count_if(
        TargetContainers.begin(), TargetContainers.end(),
        [](const Handle<AbstractContainer>& each) { return each && each->GetObject().IsActive() && each->IsEmpty(); });
    for (; fills > 0; --fills) FillAgain().Detach();
    ChargingResponse.Raise();
}

Task<> ChargingProductContainer::FillAgain() {
    // Several of these may wait at once. Each checks for itself that the work places are empty
    // before it refills.
    co_await Until([this] { return AreWorkContainersEmpty(); });
    Refill();
    SuccessfulServeResponse.Raise();
}

}  // namespace Game
