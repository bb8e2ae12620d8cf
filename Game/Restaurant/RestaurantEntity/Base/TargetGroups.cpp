/*
 * Lets one serve reach several devices and places parts by device level. Both kinds of target keep
 * a list of device groups: one answers an offer by making its devices' own sources serve, the
 * other passes the offer on to the devices. When asked for a target to reserve, each offers itself
 * as long as one device has room, and both throw if food is delivered to them directly. The
 * remaining classes read a level, either to choose a position or to limit how many targets one
 * plate fills.
 */
#include "Game/Restaurant/RestaurantEntity/Base/TargetGroups.h"

#include <stdexcept>

#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

REGISTER_CLASS(TargetDistributor);
REGISTER_CLASS(TargetGroup);
REGISTER_CLASS(ContainerPosition);
REGISTER_CLASS(DynamicPositionProductContainer);
REGISTER_CLASS(ServeByLevelProductContainer);

namespace {

// An empty list counts as empty here, and in HaveRoom it counts as having no room, because all_of
// is true for no elements.
bool AreEmpty(const std::vector<Handle<ContainerGroup>>& devices) {
    return std::all_of(devices.begin(), devices.end(),
                       [](const Handle<ContainerGroup>& device) { return device->IsEmpty(); });
}
bool HaveRoom(const std::vector<Handle<ContainerGroup>>& devices) {
    return !std::all_of(devices.begin(), devices.end(),
                        [](const Handle<ContainerGroup>& device) { return device->IsFull(); });
}

}  // namespace

bool TargetDistributor::IsEmpty() const {
    return AreEmpty(_containerGroups);
}

// The offered plate is only read for its ingredients; what moves is the food in each matching
// device's own _source. The loop does not stop at the first success, so one offer can set off
// several devices, and one that serves is enough for true.
bool TargetDistributor::OnServed(Handle<IServeSource> source, bool) {
    const std::vector<int> offered = source->Ingredients();
    bool isServed = false;
    for (const auto& device : _containerGroups) {
        // Must come before the next check, which reads element 0 of the accepted ingredients. Only
        // that first entry decides whether the device matches.
        if (device->_acceptIngredients.empty() || !device->_source) continue;
        if (!ListExtensions::IsTrueContainsAll(offered, device->_acceptIngredients[0])) continue;
        if (device->_source->Serve()) isServed = true;
    }
    return isServed;
}

// Reserves the distributor as a whole, not a certain device; which devices act is settled later in
// OnServed.
Handle<IServeTarget> TargetDistributor::FindTargetToReserve(Handle<IServeSource>, bool) {
    return HaveRoom(_containerGroups) ? this : nullptr;
}
void TargetDistributor::OnReceived(const std::vector<int>&) {
    throw std::logic_error("A distributor takes nothing itself");
}

bool TargetGroup::IsEmpty() const {
    return AreEmpty(_containerGroups);
}

// With AllTargetTag set, devices after the first taker are never asked, so the order of the list
// is a priority. Without it each device gets the offer, even after one has taken it.
bool TargetGroup::OnServed(Handle<IServeSource> source, bool serveAll) {
    bool isTaken = false;
    for (const auto& device : _containerGroups) {
        if (device->OnServed(source, serveAll)) isTaken = true;
        if (isTaken && AllTargetTag) break;
    }
    return isTaken;
}

Handle<IServeTarget> TargetGroup::FindTargetToReserve(Handle<IServeSource>, bool) {
    return HaveRoom(_containerGroups) ? this : nullptr;
}
void TargetGroup::OnReceived(const std::vector<int>&) {
    throw std::logic_error("A group of devices receives nothing; their places do");
}

void ContainerPosition::Init(int level) {
    if (!LocalPos.empty()) GetObject().SetLocalPosition(AtLevel(LocalPos, level));
}

// An inactive place keeps its position. Levels count from 1 and the arrays from 0, so level 3 uses
// entry 2 of each.
void DynamicPositionProductContainer::Initialize(Handle<Game::ContainerGroup> containerGroup, bool active) {
    ProductContainer::Initialize(containerGroup, active);
    if (!active) return;
    int index = Level()->GetEntityLevel(containerGroup->LinkedIdForCookerNum()) - 1;
    if (ListExtensions::IsInvalidIndex(ContainerPosArr, index))
        GetObject().SetLocalPosition(ContainerPosArr[static_cast<size_t>(index)]);
    if (ListExtensions::IsInvalidIndex(ContainerRotArr, index))
        GetObject().SetLocalRotation(ContainerRotArr[static_cast<size_t>(index)]);
}

// The plate is removed only after a target has taken the offer, since the targets read it from
// this place. The refill follows the removal, and listeners hear of the success last.
bool ServeByLevelProductContainer::Serve() {
    if (!IsReadyToServe() || !OfferToSeveral()) return FailToServe();
    RemoveProduct();
    if (AutoFill()) Refill();
    SuccessfulServeResponse.Raise();
    return true;
}

bool ServeByLevelProductContainer::OfferToSeveral() {
    // A reservation overrides the level: the reserved target alone gets the offer.
    if (ReservedTarget) return ReservedTarget->OnServed(this, true);
    std::vector<Handle<IServeTarget>> targets = Targets();
    // If the first target is a device group, its single places replace the whole list, so that
    // each of them counts as one target.
    if (auto device = targets.empty() ? nullptr : targets[0].As<Game::ContainerGroup>())
        targets.assign(device->ProductContainers.begin(), device->ProductContainers.end());
    int wanted = Level()->GetEntityLevel(LinkedId()), taken = 0;
    // Refusals use up nothing of the limit. At level 2 with targets A, B, C and D, where A
    // refuses, B and C take it and D is never asked; the result is true.
    for (const auto& target : targets)
        if (taken < wanted && target->OnServed(this, true)) ++taken;
    return taken > 0;
}

}  // namespace Game
