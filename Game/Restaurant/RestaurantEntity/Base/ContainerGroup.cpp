/*
 * Lets a kitchen device act as one towards sources, targets and taps, while its places do the
 * work. Init reads the numbers for the player's upgrades, sets up the places and puts them into
 * serving order. After that, most requests walk through the places in an order that depends on the
 * request, often filled ones first, and stop at the first that agrees. Food that is offered goes
 * through the preferences of its source before any place may take it.
 */
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"

#include <stdexcept>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"

namespace Game {

REGISTER_CLASS(ContainerGroup);

// The three numbers may come from different rows, each with the level of its own entity. They must
// be set before the places are initialized, since ContainerNum decides which places are unlocked.
// The reordering comes last because that decision goes by the index in the original list.
void ContainerGroup::Init() {
    const DeviceConfig& devices = Config<DeviceConfig>();
    auto levelOf = [](int id) { return Level()->GetEntityLevel(id); };
    const int number = LinkedIdForCookerNum(), cook = LinkedIdForCookerTime(), burn = LinkedIdForOverCookTime();
    ContainerNum = devices.GetCookerNum(number, levelOf(number));
    CookTime = _fixWorkTime == -1 ? devices.GetCookTime(cook, levelOf(cook)) : _fixWorkTime;
    OverCookTime = devices.GetOverCookTime(burn, levelOf(burn));
    _initScale = GetObject().LocalScale();
    InitializeProductContainers();
    ResetServeSequence();
}

void ContainerGroup::InitializeProductContainers() {
    for (int i = 0; i < static_cast<int>(ProductContainers.size()); ++i)
        ProductContainers[static_cast<size_t>(i)]->Initialize(this, i < ContainerNum);
}

// A sequence of another length is ignored, as it would lose or add places. Active places move to
// the front and otherwise keep their order: C, A, B with A inactive becomes C, B, A.
void ContainerGroup::ResetServeSequence() {
    if (ProductContainersServiceSequence.empty()) return;
    if (ProductContainersServiceSequence.size() != ProductContainers.size()) return;
    ProductContainers = ProductContainersServiceSequence;
    std::stable_partition(ProductContainers.begin(), ProductContainers.end(),
                          [](const Handle<ProductContainer>& place) { return place->GetObject().IsActive(); });
}

// Inactive places count here too, whereas IsFull looks only at active ones. A device without an
// active place therefore counts as full.
bool ContainerGroup::IsEmpty() const {
    return ProductContainerEmptyCount() == static_cast<int>(ProductContainers.size());
}
bool ContainerGroup::IsFull() const {
    return std::none_of(ProductContainers.begin(), ProductContainers.end(), [](const Handle<ProductContainer>& place) {
        return place->GetObject().IsActive() && place->IsEmpty();
    });
}
int ContainerGroup::ProductContainerEmptyCount() const {
    return static_cast<int>(std::count_if(ProductContainers.begin(), ProductContainers.end(),
                                          [](const Handle<ProductContainer>& place) { return place->IsEmpty(); }));
}

std::vector<Handle<ProductContainer>> ContainerGroup::Places(bool empty) const {
    std::vector<Handle<ProductContainer>> places;
    for (const auto& place : ProductContainers)
        if (place->IsEmpty() == empty) places.push_back(place);
    return places;
}
// Both halves keep the serving order. The result is a list of its own, so walking it is not
// disturbed when serving empties a place or reorders the device.
std::vector<Handle<ProductContainer>> ContainerGroup::FilledPlacesFirst() const {
    std::vector<Handle<ProductContainer>> places = Places(false), empty = Places(true);
    places.insert(places.end(), empty.begin(), empty.end());
    return places;
}

// The answer comes from a place and not from the device, whose own Serve and TransferTo throw.
Handle<IServeSource> ContainerGroup::OnRequestToServe(Handle<IServeTarget> target) {
    for (const auto& place : FilledPlacesFirst())
        if (Handle<IServeSource> answer = place->OnRequestToServe(target)) return answer;
    return nullptr;
}

// One willing place is enough. When everything is to be served, the device stands for all its
// places and is returned instead of the one found.
Handle<IServeTarget> ContainerGroup::FindTargetToReserve(Handle<IServeSource> source, bool serveAll) {
    for (const auto& place : ProductContainers)
        if (Handle<IServeTarget> found = place->FindTargetToReserve(source, serveAll))
            return serveAll ? Handle<IServeTarget>(this) : found;
    return nullptr;
}

bool ContainerGroup::CheckReserved(Handle<IServeTarget> target) const {
    return std::any_of(ProductContainers.begin(), ProductContainers.end(),
                       [&](const Handle<ProductContainer>& place) { return place->CheckReserved(target); });
}

// How the source wants its place to be chosen comes first; then any place may take it.
bool ContainerGroup::OnServed(Handle<IServeSource> source, bool serveAll) {
    if (!IsActiveAndEnabled()) return false;  // still locked: its places know no level
    // Stops at the first place that takes the food, so a preference fills one place even if
    // serveAll is set.
    auto offerTo = [&](const std::vector<Handle<ProductContainer>>& places) {
        return std::any_of(places.begin(), places.end(),
                           [&](const Handle<ProductContainer>& place) { return place->OnServed(source, false); });
    };
    // A source is an ingredient box, a place of another device or something else. Whichever handle
    // doesn't fit is null, and its preferences are skipped.
    auto box = source.As<IngredientContainer>();
    auto place = source.As<ProductContainer>();
    auto device = place ? place->ContainerGroup : nullptr;

    if (box && box->CustomerOrderFirst) {
        Handle<ProductContainer> best = FindBestForOrders(box->Ingredients());
        if (best && best->OnServed(source, false)) return true;
    }
    // This setting is strict: if no empty place takes the food, filled ones are not tried and no
    // lesson is triggered. The preferences below only come first and fall through to the general
    // offer.
    if (device && device->OnlyEmptyContainer) return offerTo(Places(true));
    if ((box && box->NonEmptyContainerFirst) || (device && device->NonEmptyContainerFirst))
        if (offerTo(Places(false))) return true;
    if (box && box->EmptyContainerFirst && offerTo(Places(true))) return true;
    if (OfferToAll(source, serveAll, box && box->OnlyFristPos)) return true;
    ExplainRefusal(*source);
    return false;
}

// Walks over a copy, so the list may change while a place is being served. With onlyFirstPosition
// the walk ends at the first place that already holds everything the source brings, so the food
// does not go on to a later place.
bool ContainerGroup::OfferToAll(Handle<IServeSource> source, bool serveAll, bool onlyFirstPosition) {
    bool isTaken = false;
    for (const auto& place : std::vector(ProductContainers)) {
        if (onlyFirstPosition && ListExtensions::IsTrueContainsAll(place->Ingredients(), source->Ingredients())) break;
        if (place->OnServed(source, false)) isTaken = true;
        if (isTaken && !serveAll) break;
    }
    return isTaken;
}

// The place whose food comes closest to a dish that somebody waits for.
Handle<ProductContainer> ContainerGroup::FindBestForOrders(const std::vector<int>& incoming) const {
    auto customers = Level()->CustomerManager;
    if (incoming.empty() || !customers) return nullptr;
    // The first incoming ingredient alone decides which dish group's orders are considered.
    int group = Config<IngredientConfig>().GetDishGroupById(incoming[0]);
    const std::vector<int> ordered = customers->GetAllCustomerOrdersWithDishGroup(group);
    Handle<ProductContainer> best;
    size_t bestCount = 0;
    // Suppose ingredient 3 comes in, a dish of 1, 2 and 3 is ordered, and two places hold 1 and 1,
    // 2. Together they make two and three ingredients, so the second place wins. A place whose mix
    // fits no ordered dish drops out, and on a tie the earlier one stays.
    for (const auto& place : Places(false)) {
        std::vector<int> together = place->Ingredients();
        together.insert(together.end(), incoming.begin(), incoming.end());
        bool isWanted = std::any_of(ordered.begin(), ordered.end(), [&](int dish) {
            return ListExtensions::IsTrueContainsAll(Config<DishConfig>().GetIngredients(dish), together);
        });
        if (!isWanted || together.size() <= bestCount) continue;
        best = place;
        bestCount = together.size();
    }
    return best;
}

// Asks for each active place in turn whether a lesson about a wrong cooking step applies, and
// stops once such a lesson is running, so that a later place can't trigger another.
void ContainerGroup::ExplainRefusal(const IServeSource& source) const {
    for (const auto& place : ProductContainers) {
        if (!place->GetObject().IsActive()) continue;  // not bought yet: its emptiness explains nothing
        Guides().CheckGuideTrigger<TriggerGuideType::CookingStepError>(source.Ingredients(), {}, place->Owner());
        if (Guides().IsInGuide() && Guides().CheckIsCookingStepErrorGuide()) return;
    }
}

bool ContainerGroup::OnSingleTapped() {
    PlayElasticAnimation();
    bool hasServed = false;
    for (const auto& place : FilledPlacesFirst()) {
        if (place->FireClick(false)) hasServed = true;
        // After a success the walk goes on only with TapOnEach. Before any success,
        // _onlyFristPosServe ends it at the first place that fails.
        if (hasServed ? !TapOnEach : _onlyFristPosServe) break;
    }
    if (hasServed) return true;
    // Nothing was served, so the places check for a wrong dish until one reports it. The tap
    // counts as failed either way.
    for (const auto& place : ProductContainers)
        if (place->Touch.CheckServeWrongDish(*place)) break;
    return false;
}

// Without TapOnEach, one double tap empties a single place, and places that refuse are passed
// over.
bool ContainerGroup::OnDoubleTapped() {
    bool hasThrown = false;
    for (const auto& place : FilledPlacesFirst()) {
        if (place->OnDoubleTapped()) hasThrown = true;
        if (hasThrown && !TapOnEach) break;
    }
    return hasThrown;
}

void ContainerGroup::PlayElasticAnimation() {
    if (TapAnimation) Squash(Owner(), _initScale);
}

// The interfaces demand this method and the two below. Throwing exposes a caller that holds on to
// the device where it needs one of its places.
bool ContainerGroup::Serve() {
    throw std::logic_error("A device doesn't serve; its places do");
}
Task<> ContainerGroup::TransferTo(Handle<IServeTarget>) {
    throw std::logic_error("A device hands nothing over; its places do");
}
void ContainerGroup::OnReceived(const std::vector<int>&) {
    throw std::logic_error("A device receives nothing; its places do");
}

}  // namespace Game
