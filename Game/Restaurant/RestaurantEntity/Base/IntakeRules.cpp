/*
 * Decides whether a place may take the food a source offers. Allow goes from the conditions set on
 * the place to its state and its ingredients, and looks last at whether the targets are ready,
 * each failure ending the check. CanAcceptIngredients compares what lies there with what comes,
 * either against the device's fixed orders or against the steps of the ingredients.
 */
#include "Game/Restaurant/RestaurantEntity/Base/IntakeRules.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"

namespace Game {

namespace {

using Ids = std::vector<int>;

// The first list is a copy, so the caller's stays as it is. What lies there comes before what
// arrives: {1} and {2, 3} give {1, 2, 3}, an order that FollowsAnOrder relies on.
Ids Together(Ids first, const Ids& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// A target that is no AbstractContainer fails this test and IsEmptyContainer too, so one isn't the
// negation of the other.
bool HoldsFood(const Handle<IServeTarget>& target) {
    auto container = target.As<AbstractContainer>();
    return container && !container->IsEmpty();
}
bool IsEmptyContainer(const Handle<IServeTarget>& target) {
    auto container = target.As<AbstractContainer>();
    return container && container->IsEmpty();
}

// An empty offer is refused first, because the dish group is looked up from the first incoming
// ingredient. Order plays no part: a dish of {1, 2, 3} still allows 3 to join 1.
bool CanMakeUpAnyDish(const Ids& here, const Ids& incoming) {
    if (incoming.empty()) return false;
    const Ids together = Together(here, incoming);
    int group = Config<IngredientConfig>().GetDishGroupById(incoming[0]);
    return std::ranges::any_of(Config<DishConfig>().GetDishInfosByDishGroup(group), [&](const DishEntry* dish) {
        return ListExtensions::IsContainsAll(dish->Ingredients, together);
    });
}

// The food must be the beginning of some order. With {1, 2, 3}, 2 may join 1, but 3 may not. The
// size is compared first, since std::equal would otherwise read past the end of a shorter order.
bool FollowsAnOrder(const std::vector<Ids>& orders, const Ids& here, const Ids& incoming) {
    const Ids together = Together(here, incoming);
    return std::ranges::any_of(orders, [&](const Ids& order) {
        return order.size() >= together.size() && std::equal(together.begin(), together.end(), order.begin());
    });
}

// Works on its own copy of what lies there, which grows with each accepted ingredient. So steps 1
// and 2 may arrive together on an empty place, but not as 2 and 1. An ingredient already there is
// refused, whatever its step.
bool FollowsSteps(Ids here, const Ids& incoming) {
    const IngredientConfig& ingredients = Config<IngredientConfig>();
    for (int id : incoming) {
        if (std::ranges::find(here, id) != here.end()) return false;
        int step = ingredients.GetStep(id);
        auto isStepBefore = [&](int other) { return ingredients.GetStep(other) == step - 1; };
        if (step != 1 && std::ranges::none_of(here, isStepBefore)) return false;
        here.push_back(id);
    }
    return true;
}

}  // namespace

// A device has room until it is full, a single place only while it is empty. Other kinds of target
// count as having none.
bool IntakeRules::HasRoomInTargets(const ProductContainer& place) {
    return std::ranges::any_of(place.Targets(), [](const Handle<IServeTarget>& target) {
        if (auto device = target.As<ContainerGroup>()) return !device->IsFull();
        auto next = target.As<ProductContainer>();
        return next && next->IsEmpty();
    });
}

bool IntakeRules::Allow(ProductContainer& place, const Handle<IServeSource>& source) const {
    const std::vector<Handle<IServeTarget>> targets = place.Targets();
    if (ServiceTargetSingleAssociation && !HasRoomInTargets(place)) return false;
    if (ServiceTargetEmptyAssociation && std::ranges::none_of(targets, HoldsFood)) return false;
    if (CanServeAssociation) {
        // An empty place would hand on what the source brings; a filled one would hand on its own
        // plate, so the targets are asked about that instead.
        Handle<IServeSource> handsOn = place.IsEmpty() ? source : Handle<IServeSource>(&place);
        if (!place.TryReserveTarget(handsOn, place.ServeAll())) return false;
    }
    if (!place.IsAccepting() || place.IsBeReserved() || !CanAcceptIngredients(place, *source)) return false;
    // Food in the other place blocks each source but that place itself, which may still hand its
    // food over to this one.
    if (MutexTarget && !MutexTarget->IsEmpty() && source != MutexTarget) return false;
    if (!ServeTargetAssociation || targets.empty()) return true;
    // A place without storage needs just one target that takes the food now; one with storage
    // waits until all targets are empty containers.
    return place.NoStorage() ? static_cast<bool>(place.TryReserveTarget(source, place.ServeAll()))
                             : std::ranges::all_of(targets, IsEmptyContainer);
}

// The place must already have its device, which is dereferenced unchecked.
bool IntakeRules::CanAcceptIngredients(const ProductContainer& place, const IServeSource& source) const {
    const Ids here = place.Ingredients(), incoming = source.Ingredients();
    const ContainerGroup& device = *place.ContainerGroup;
    int wanted = source.LinkedTargetsCount();
    // 0 means that the number doesn't matter. Otherwise it must be exact: a source that wants 2
    // pieces there is refused at 1 and at 3.
    if (wanted != 0 && wanted != static_cast<int>(here.size())) return false;
    if (!CheckLinkedIngredients(here, source.LinkedTargets(), device.LinkedSourceFullMatch)) return false;
    if (NeedCheckMakeAnyDish && !CanMakeUpAnyDish(here, incoming)) return false;
    return device._acceptIngredients.empty() ? FollowsSteps(here, incoming)
                                             : FollowsAnOrder(device._acceptIngredients, here, incoming);
}

// No ids means no condition. With {1, 2} lying there, {2, 5} passes as a partial match but not as
// a full one.
bool IntakeRules::CheckLinkedIngredients(const Ids& here, const Ids& ids, bool fullMatch) {
    if (ids.empty()) return true;
    if (fullMatch) return ListExtensions::IsContainsAll(here, ids);
    return std::ranges::find_first_of(here, ids) != here.end();
}

}  // namespace Game
