/*
 * Takes food in, lets it cook and hands it on. OnServed records the ingredients at once and starts
 * the transfer, and OnReceived makes the food visible when it arrives. The cooking product then
 * reports back, and Serve offers the plate to the targets before the place is emptied. In the
 * other direction, Refill asks upstream for a source and has it serve. ReservedTarget on one place
 * and ReservedSource on the next form a pair that is set and cleared together.
 */
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Base/SpecialServes.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductTransition.h"

namespace Game {

REGISTER_CLASS(ProductContainer);

using WorkState = PlaceLooks::WorkState;

// The device is stored first, because the level, the targets and the flags are all looked up
// through it. A standard exception is logged with the names of the place and its parent and goes
// no further, so the caller can carry on with other places.
void ProductContainer::Initialize(Handle<Game::ContainerGroup> containerGroup, bool active) {
    try {
        ContainerGroup = containerGroup;
        SetVisible(active || ForceActive);
        ChangeIdleObj(WorkState::Idle);
        if (ServesCustomers()) GetObject().GetOrAdd<SpecialServes>();
    } catch (const std::exception& error) {
        Handle<SceneObject> parent = GetObject().Parent();
        Log::Error("this Name " + Name() + "  parent Name " + (parent ? parent->Name() : "") + ": " + error.what());
    }
}

void ProductContainer::SetVisible(bool visible) {
    GetObject().SetActive(visible);
    if (!visible) Looks.Hide();
    // The pan counts from 0, the levels from 1: level 1 becomes 0.
    if (NoBurntPan) NoBurntPan->Initialize(Level()->GetEntityLevel(LinkedId()) - 1);
    _initScale = GetObject().LocalScale();
}

bool ProductContainer::TapToFill() const {
    return ContainerGroup && ContainerGroup->TapToFill();
}
bool ProductContainer::AutoServe() const {
    return ContainerGroup && ContainerGroup->AutoServe();
}
bool ProductContainer::AutoFill() const {
    return ContainerGroup && ContainerGroup->AutoFill();
}
bool ProductContainer::ServeAll() const {
    return ContainerGroup && ContainerGroup->ServeAll();
}
bool ProductContainer::NoStorage() const {
    return ContainerGroup && ContainerGroup->NoStorage();
}
// The place's own targets replace those of the device; they aren't merged. The result is a copy,
// so a loop over it isn't disturbed when serving changes the lists.
std::vector<Handle<IServeTarget>> ProductContainer::Targets() const {
    if (!_targets.empty() || !ContainerGroup) return _targets;
    return ContainerGroup->_target;
}
// Null as soon as there are two targets, even if one of them is the customers.
Handle<CustomerManager> ProductContainer::Customers() const {
    std::vector<Handle<IServeTarget>> targets = Targets();
    return targets.size() == 1 ? targets[0].As<CustomerManager>() : nullptr;
}
bool ProductContainer::ServesCustomers() const {
    return static_cast<bool>(Customers());
}
// As with the targets, the place's own source goes before the device's.
Handle<IServeSource> ProductContainer::Source() const {
    if (_source || !ContainerGroup) return _source;
    return ContainerGroup->_source;
}
int ProductContainer::LinkedId() const {
    return ContainerGroup ? ContainerGroup->LinkedId() : 0;
}
// Without a plate nothing stands in the way, so the place accepts.
bool ProductContainer::IsAccepting() const {
    return !ProductHolder || ProductHolder->IsAccepting();
}
// ReservedSource alone isn't enough: the source must confirm that it still holds this place, so an
// outdated handle doesn't block it.
bool ProductContainer::IsReserved() const {
    return ReservedSource && ReservedSource->CheckReserved(const_cast<ProductContainer*>(this));
}
bool ProductContainer::IsReadyToServe() const {
    return !_isBeReserved && ProductHolder && ProductHolder->IsReadyToServe() && !IsReserved();
}
bool ProductContainer::IsBurnt() const {
    return ProductHolder && ProductHolder->IsBurnt();
}
bool ProductContainer::IsSingleFood() const {
    return ProductHolder && ProductHolder->IsSingleFood();
}
int ProductContainer::DishId() const {
    return ProductHolder ? ProductHolder->DishId : -1;
}

// A plate comes.

bool ProductContainer::OnServed(Handle<IServeSource> source, bool serveAll) {
    // While the place is reserved, only the source that reserved it may deliver.
    if (!IsActiveAndEnabled() || (IsReserved() && source != ReservedSource) || !CanAccept(source)) return false;
    // A place without storage takes food only if it can go on from there. RequestToServe may have
    // reserved the next target already; otherwise one is found here, or the food is refused.
    if (NoStorage() && !ReservedTarget) {
        Handle<IServeTarget> next = TryReserveTarget(source, serveAll);
        if (!next) return false;
        ReserveTarget(next);
    }
    // The data is recorded before the food travels. From here on Ingredients() includes what is on
    // its way, so the next offer is checked against it.
    GetOrCreateProductHolder()->AddIngredientsData(source->Ingredients());
    source->TransferTo(this).Detach();
    OnReplenishResponse.Raise();
    return true;
}

// The plate is created with the first food and reused for further ingredients. A device without a
// configuration entry gets dish group -1.
Handle<Game::ProductHolder> ProductContainer::GetOrCreateProductHolder() {
    if (ProductHolder) return ProductHolder;
    auto* device = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(LinkedId());
    ProductHolder =
        Level()->ProductManager->CreateProductHolder(device ? device->DishGroup : -1, Owner(), ContainerIndex);
    return ProductHolder;
}

// Expects the plate that OnServed or ForceReceivedIngredients has created. Sprites are added to
// it, a product that is already cooking gets a trigger, and otherwise cooking begins.
void ProductContainer::OnReceived(const std::vector<int>& ingredients) {
    if (!ProductHolder) {
        Log::Error("Food arrived at device " + std::to_string(LinkedId()) + ", where no plate is");
        return;
    }
    if (UseSprite) {
        ProductHolder->AddIngredients(ingredients, false, LinkedId());
    } else if (ProductHolder->ProductCooking) {
        ProductHolder->ProductCooking->FireTrigger(ProductIngredientTrigger(ingredients));
        // Leaves without ShowNewFood, so an ingredient added to a cooking product doesn't set the
        // looks back to work from here.
        return;
    } else {
        ProductHolder->AddCooking(this, LinkedId());
    }
    ShowNewFood();
}

void ProductContainer::ForceReceivedDish(int dishId) {
    ForceReceivedIngredients(Config<DishConfig>().GetIngredients(dishId));
}
// The same two steps as a delivery, but without the travel between them and without asking the
// intake rules or reservations.
void ProductContainer::ForceReceivedIngredients(const std::vector<int>& ids) {
    GetOrCreateProductHolder()->AddIngredientsData(ids);
    OnReceived(ids);
}

// Adds only the picture; the plate's ingredient data stays as it is. Without a plate nothing
// happens.
void ProductContainer::AddIngredientItem(Handle<SceneObject> prototype) {
    if (!ProductHolder) return;
    Handle<SceneObject> picture = prototype->Clone(ProductHolder->Owner());
    picture->SetLocalPosition({});
    picture->Get<ProductIngredient>()->Initialize(false, ProductHolder);
    ShowNewFood();
}
void ProductContainer::AddProductItem(Handle<SceneObject> prototype) {
    if (!ProductHolder) return;
    Handle<SceneObject> food = prototype->Clone(ProductHolder->Owner());
    food->SetLocalPosition({});
    food->Get<AbstractProductCooking>()->Initialize(this);
    ShowNewFood();
}

void ProductContainer::ShowNewFood() {
    ChangeIdleObj(WorkState::Work);
    PlayElasticAnimation();
}

// It goes.

std::vector<int> ProductContainer::Ingredients() const {
    return ProductHolder ? ProductHolder->Ingredients : std::vector<int>();
}
std::vector<int> ProductContainer::LinkedTargets() const {
    return ContainerGroup ? ContainerGroup->LinkedTargets() : std::vector<int>();
}

// The plate is offered before it is removed, since the targets read its ingredients through this
// place while they accept it. A refused plate stays where it is.
bool ProductContainer::Serve() {
    if (!IsReadyToServe() || !OfferPlate()) return FailToServe();
    RemoveProduct();
    // Here success is announced by RefillInTurn, after the wait and the refill, so it must not be
    // raised a second time.
    if (SequentialServiceOnStartWork) {
        RefillInTurn(true).Detach();
        return true;
    }
    if (AutoFill()) Refill();
    SuccessfulServeResponse.Raise();
    return true;
}

bool ProductContainer::OfferPlate() {
    // A reserved target is the only one asked. If it refuses, the serving fails, even if another
    // target would have accepted.
    if (ReservedTarget) return ReservedTarget->OnServed(this, ServeAll());
    bool isTaken = false;
    for (const auto& target : Targets()) {
        if (target->OnServed(this, ServeAll())) isTaken = true;
        // Normally the first taker ends the round. With ServerAllTarget each target is offered the
        // plate, and one taker is enough for success.
        if (isTaken && !ServerAllTarget) break;
    }
    return isTaken;
}

// Gives false in each case, so Serve can return it directly. The guide is told only when food in
// state WaitNext is on a plate that isn't ready.
bool ProductContainer::FailToServe() {
    auto food = ProductHolder ? ProductHolder->ProductCooking : nullptr;
    if (food && food->CurrentState() == ProductState::WaitNext && !IsReadyToServe())
        Guides().CheckGuideTrigger<TriggerGuideType::ChangeSideNotComplate>(ProductHolder->DishGroupId);
    FailServeResponse.Raise();
    return false;
}

Task<> ProductContainer::TransferTo(Handle<IServeTarget> target) {
    // Copied before any wait: Serve removes the plate as soon as the offer is accepted, and
    // Ingredients() would then be empty.
    const std::vector<int> ingredients = Ingredients();
    // What guests get flies to them by itself.
    auto place = target.As<ProductContainer>();
    if (auto transition = target.As<CustomerManager>() ? nullptr : GetObject().Get<IProductTransition>()) {
        // Remembers which plate the food was meant for. After the transition the place may hold a
        // new one, which must not receive food from the old delivery.
        Handle<Game::ProductHolder> plate = place ? place->ProductHolder : nullptr;
        auto component = target.As<Component>();
        co_await transition->Transit(component ? component->Owner() : nullptr);
        // The plate may be in the bin by now, with the food that was to come.
        if (!target || (place && (!plate || place->ProductHolder != plate))) co_return;
    }
    target->OnReceived(ingredients);
}

// Releases the next place along with the plate, so it can be reserved again. Disposing comes
// before the handle is cleared, and a warning still pending for this plate is dropped.
void ProductContainer::RemoveProduct() {
    ChangeIdleObj(WorkState::Idle);
    RemoveReservedTarget();
    Sounds.Stop();
    if (ProductHolder) ProductHolder->Dispose();
    ProductHolder = nullptr;
    Touch.ForgetWarning();
}

// The place fills itself again, or lets others be filled.

void ProductContainer::StartWork() {
    // Only places that fill themselves do anything here; with SequentialServiceOnStartWork they
    // wait for their turn first.
    if (!AutoFill()) return;
    if (SequentialServiceOnStartWork)
        RefillInTurn(false).Detach();
    else
        Refill();
}

// Places reserve one another while they ask upstream. When nothing comes, they must let go, or the next ones would wait
// for ever.
void ProductContainer::Refill() {
    Handle<IServeSource> source = RequestToServe();
    if (source && source->Serve()) return;
    // Walks upstream from this place through ReservedSource. If A holds B and B holds this one,
    // this place lets go first, then B, then A. The walk ends at a place with food, whose
    // reservation is still needed. Each step reads ReservedSource before the upstream place clears
    // it.
    for (Handle<ProductContainer> place = this; place && place->IsEmpty();
         place = place->ReservedSource.As<ProductContainer>())
        place->RemoveReservedTarget();
}

// With hasServed set it finishes a Serve whose success hasn't been announced yet; from StartWork
// there is nothing to announce.
Task<> ProductContainer::RefillInTurn(bool hasServed) {
    co_await WaitForTurn();
    Refill();
    if (hasServed) SuccessfulServeResponse.Raise();
}

// Two waits in a row: first until all of WorkContainer is empty, then until the preceding
// container holds food. The first condition isn't checked again after the second wait.
Task<> ProductContainer::WaitForTurn() {
    co_await Until([this] { return AreWorkContainersEmpty(); });
    // The handle is tested again inside the condition, so the wait also ends if that container
    // disappears.
    if (SequentialServicePreContainer)
        co_await While([this] { return SequentialServicePreContainer && SequentialServicePreContainer->IsEmpty(); });
}

// Missing entries count as empty, and so does an empty list; otherwise the wait would never end.
bool ProductContainer::AreWorkContainersEmpty() const {
    return std::ranges::all_of(WorkContainer, [](const auto& each) { return !each || each->IsEmpty(); });
}

// A ready plate answers for itself. Otherwise the question goes on upstream, but only if the place
// serves by itself and doesn't wait for a tap to be filled.
Handle<IServeSource> ProductContainer::OnRequestToServe(Handle<IServeTarget> target) {
    if (!IsActiveAndEnabled()) return nullptr;
    if (IsReadyToServe()) return this;
    return AutoServe() && !TapToFill() ? RequestToServe(target) : nullptr;
}

// Only an empty place asks. One with storage passes the answer on and reserves nothing; one
// without must also know where the food goes next, or it declines.
Handle<IServeSource> ProductContainer::RequestToServe(Handle<IServeTarget> from) {
    if (!IsEmpty()) return nullptr;
    Handle<IServeSource> source = Source();
    Handle<IServeSource> answer = source ? source->OnRequestToServe(this) : nullptr;
    if (!answer || !NoStorage()) return answer;
    // Refill names no target, so one that would take the answer's food is looked for.
    if (!from) from = TryReserveTarget(answer, ServeAll());
    if (!from) return nullptr;
    ReserveTarget(from);
    return answer;
}

// Only looks and changes nothing; the reservation itself is made by ReserveTarget.
Handle<IServeTarget> ProductContainer::FindTargetToReserve(Handle<IServeSource> source, bool) {
    return IsActiveAndEnabled() && !IsReserved() && CanAccept(source) ? this : nullptr;
}

// The order of the targets decides, as the first one that agrees is returned.
Handle<IServeTarget> ProductContainer::TryReserveTarget(Handle<IServeSource> source, bool serveAll) {
    for (const auto& target : Targets())
        if (Handle<IServeTarget> found = target->FindTargetToReserve(source, serveAll)) return found;
    return nullptr;
}

// Both ends are set before the event, so listeners see a complete reservation. A target that is no
// ProductContainer is remembered on this side only.
void ProductContainer::ReserveTarget(Handle<IServeTarget> target) {
    ReservedTarget = target;
    auto place = target.As<ProductContainer>();
    if (!place) return;
    place->ReservedSource = this;
    place->ReservedResponse.Raise();
}

void ProductContainer::RemoveReservedTarget() {
    if (auto place = ReservedTarget.As<ProductContainer>()) {
        // Raised while both ends are still set, so listeners can still see who held the place.
        place->ReserveRemovedResponse.Raise();
        place->ReservedSource = nullptr;
    }
    ReservedTarget = nullptr;
}

bool ProductContainer::CheckReserved(Handle<IServeTarget> target) const {
    return ReservedTarget && ReservedTarget == target;
}

// The cooking product reports.

void ProductContainer::OnEnterCooking() {
    PlayAudio();
}

// The sound has to come before serving: RemoveProduct stops the loop for cooked food, which would
// otherwise start at a place already emptied. Listeners to CookedResponse may find the plate gone.
void ProductContainer::OnCooked(bool isIntoCooked) {
    Sounds.Done(SoundLevel());
    // First the looks: serving may empty the place, and even fill it again.
    ChangeIdleObj(isIntoCooked ? WorkState::Cooked : WorkState::Burning);
    if (AutoServe()) Serve();
    CookedResponse.Raise();
}

void ProductContainer::OnEnterBurnt() {
    // Ends the loop that Done may have started for finished food.
    Sounds.Stop();
    ChangeIdleObj(WorkState::Burn);
}

void ProductContainer::OnProductStateChanged() {
    ProductStateChangedResponse.Raise();
}

void ProductContainer::SetFoodRunning(bool isRunning) {
    auto food = ProductHolder ? ProductHolder->ProductCooking.As<ProductCooking>() : nullptr;
    if (food) food->SetProductRunningState(!isRunning);
}

// What is seen and heard.

int ProductContainer::SoundLevel() const {
    return Level()->GetEntityLevel(ContainerGroup->LinkedIdForCookerTime());
}

void ProductContainer::PlayAudio() {
    Sounds.Work(SoundLevel());
}

// With ObjDisableNotChangeIdleObj set, a place that is switched off keeps its last looks.
void ProductContainer::ChangeIdleObj(WorkState state) {
    if (IsActiveAndEnabled() || !Looks.ObjDisableNotChangeIdleObj) Looks.Show(state);
}

void ProductContainer::PlayElasticAnimation() {
    if (UseSprite || ForceElastic) SquashPart(Owner());
}

void ProductContainer::ShowSpeedUpEffect() {
    ShowEffect("Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_PetPreSpeedUp").Detach();
}

// The address is taken by value, because loading may go on after the caller's string is gone.
Task<> ProductContainer::ShowEffect(std::string address) {
    // The effect hangs on the parent, not on the place, so hiding the place doesn't hide it. If
    // loading yields nothing, it is skipped.
    Handle<SceneObject> effect =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(std::move(address), GetObject().Parent());
    if (!effect) co_return;
    effect->SetPosition(GetObject().Position());
    effect->SetActive(true);
    effect->DestroyAfter(1);
}

}  // namespace Game
