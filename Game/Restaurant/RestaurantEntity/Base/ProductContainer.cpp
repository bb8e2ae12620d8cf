#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductTransition.h"

namespace Game {

REGISTER_CLASS(ProductContainer);

using SoundEffectTypeExtensions::Convert2SoundEffect;

void ProductContainer::Initialize(Handle<Game::ContainerGroup> containerGroup, bool active) {
    try {
        ContainerGroup = containerGroup;
        SetVisible(active || ForceActive);
        ChangeIdleObj(WorkState::Idle);
        if (ServesCustomers() && !std::exchange(_isListening, true)) RegisterMessages();
    } catch (const std::exception& error) {
        Handle<SceneObject> parent = GetObject().Parent();
        Log::Error("this Name " + Name() + "  parent Name " + (parent ? parent->Name() : "") + ": " + error.what());
    }
}

void ProductContainer::SetVisible(bool visible) {
    GetObject().SetActive(visible);
    if (!visible)
        for (const auto& object : RenderGOs) TrySetActive(object, false);
    if (NoBurntPan) NoBurntPan->Initialize(LevelManager::Instance()->GetEntityLevel(LinkedId()) - 1);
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
std::vector<Handle<IServeTarget>> ProductContainer::Targets() const {
    if (!_targets.empty() || !ContainerGroup) return _targets;
    return ContainerGroup->_target;
}
Handle<IServeSource> ProductContainer::Source() const {
    if (_source || !ContainerGroup) return _source;
    return ContainerGroup->_source;
}
int ProductContainer::LinkedId() const {
    return ContainerGroup ? ContainerGroup->LinkedId() : 0;
}
int ProductContainer::SoundsIndex() const {
    return LevelManager::Instance()->GetEntityLevel(ContainerGroup->LinkedIdForCookerTime()) - 1;
}
bool ProductContainer::IsAccepting() const {
    return !ProductHolder || ProductHolder->IsAccepting();
}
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
bool ProductContainer::ServesCustomers() const {
    std::vector<Handle<IServeTarget>> targets = Targets();
    return targets.size() == 1 && targets[0].As<CustomerManager>();
}
std::vector<int> ProductContainer::Ingredients() const {
    return ProductHolder ? ProductHolder->Ingredients : std::vector<int>();
}
std::vector<int> ProductContainer::LinkedTargets() const {
    return ContainerGroup ? ContainerGroup->LinkedTargets() : std::vector<int>();
}

// What it takes.

bool ProductContainer::HasRoomInTargets() const {
    std::vector<Handle<IServeTarget>> targets = Targets();
    return std::any_of(targets.begin(), targets.end(), [](const Handle<IServeTarget>& target) {
        if (auto device = target.As<Game::ContainerGroup>()) return !device->IsFull();
        auto place = target.As<ProductContainer>();
        return place && place->IsEmpty();
    });
}

bool ProductContainer::CanAccept(Handle<IServeSource> source) {
    const std::vector<Handle<IServeTarget>> targets = Targets();
    auto anyHoldsFood = [&] {
        return std::any_of(targets.begin(), targets.end(), [](const Handle<IServeTarget>& target) {
            auto container = target.As<AbstractContainer>();
            return container && !container->IsEmpty();
        });
    };
    auto wouldTakeIt = [&](const Handle<IServeTarget>& target) {
        if (NoStorage()) return static_cast<bool>(TryReserveTarget(source, ServeAll()));
        auto container = target.As<AbstractContainer>();
        return container && container->IsEmpty();
    };
    if (ServiceTargetSingleAssociation && !HasRoomInTargets()) return false;
    if (ServiceTargetEmptyAssociation && !anyHoldsFood()) return false;
    if (CanServeAssociation && !TryReserveTarget(IsEmpty() ? source : Handle<IServeSource>(this), ServeAll()))
        return false;
    if (!IsAccepting() || _isBeReserved || !CanAcceptIngredients(*source)) return false;
    if (MutexTarget && !MutexTarget->IsEmpty() && source != MutexTarget) return false;
    return !ServeTargetAssociation || std::all_of(targets.begin(), targets.end(), wouldTakeIt);
}

bool ProductContainer::CanAcceptIngredients(const IServeSource& source) const {
    int wanted = source.LinkedTargetsCount();
    if (wanted != 0 && wanted != static_cast<int>(Ingredients().size())) return false;
    if (!CheckLinkedIngredients(source.LinkedTargets(), ContainerGroup->LinkedSourceFullMatch)) return false;
    const std::vector<int> incoming = source.Ingredients();
    if (NeedCheckMakeAnyDish && !CanMakeUpAnyDish(incoming)) return false;
    return ContainerGroup->_acceptIngredients.empty() ? CanAcceptIngredientsWithIngredientStep(incoming)
                                                      : CanAcceptIngredientsWithOrderedIngredients(incoming);
}

bool ProductContainer::CheckLinkedIngredients(const std::vector<int>& ids, bool fullMatch) const {
    if (ids.empty()) return true;
    const std::vector<int> here = Ingredients();
    if (fullMatch) return ListExtensions::IsContainsAll(here, ids);
    return std::find_first_of(here.begin(), here.end(), ids.begin(), ids.end()) != here.end();
}

bool ProductContainer::CanMakeUpAnyDish(const std::vector<int>& incoming) const {
    if (incoming.empty()) return false;
    std::vector<int> together = Ingredients();
    together.insert(together.end(), incoming.begin(), incoming.end());
    int group = Config<IngredientConfig>().GetDishGroupById(incoming[0]);
    std::vector<const DishEntry*> dishes = Config<DishConfig>().GetDishInfosByDishGroup(group);
    return std::any_of(dishes.begin(), dishes.end(), [&](const DishEntry* dish) {
        return ListExtensions::IsContainsAll(dish->Ingredients, together);
    });
}

bool ProductContainer::CanAcceptIngredientsWithOrderedIngredients(const std::vector<int>& incoming) const {
    std::vector<int> together = Ingredients();
    together.insert(together.end(), incoming.begin(), incoming.end());
    const auto& orders = ContainerGroup->_acceptIngredients;
    return std::any_of(orders.begin(), orders.end(), [&](const std::vector<int>& order) {
        return order.size() >= together.size() && std::equal(together.begin(), together.end(), order.begin());
    });
}

bool ProductContainer::CanAcceptIngredientsWithIngredientStep(const std::vector<int>& incoming) const {
    const IngredientConfig& ingredients = Config<IngredientConfig>();
    std::vector<int> together = Ingredients();
    for (int id : incoming) {
        if (std::find(together.begin(), together.end(), id) != together.end()) return false;
        int step = ingredients.GetStep(id);
        auto isStepBefore = [&](int other) { return ingredients.GetStep(other) == step - 1; };
        if (step != 1 && std::none_of(together.begin(), together.end(), isStepBefore)) return false;
        together.push_back(id);
    }
    return true;
}

// How food arrives.

bool ProductContainer::OnServed(Handle<IServeSource> source, bool serveAll) {
    if (!IsActiveAndEnabled() || (IsReserved() && source != ReservedSource) || !CanAccept(source)) return false;
    if (NoStorage() && !ReservedTarget) {
        Handle<IServeTarget> next = TryReserveTarget(source, serveAll);
        if (!next) return false;
        ReserveTarget(next);
    }
    GetOrCreateProductHolder()->AddIngredientsData(source->Ingredients());
    source->TransferTo(this).Detach();
    OnReplenishResponse.Raise();
    return true;
}

Handle<Game::ProductHolder> ProductContainer::GetOrCreateProductHolder() {
    if (ProductHolder) return ProductHolder;
    auto* device = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(LinkedId());
    ProductHolder = LevelManager::Instance()->ProductManager->CreateProductHolder(device ? device->DishGroup : -1,
                                                                                  Owner(), ContainerIndex);
    return ProductHolder;
}

Task<> ProductContainer::TransferTo(Handle<IServeTarget> target) {
    const std::vector<int> ingredients = Ingredients();
    if (auto transition = GetObject().Get<IProductTransition>()) {
        auto place = target.As<ProductContainer>();
        Handle<Game::ProductHolder> plate = place ? place->ProductHolder : nullptr;
        auto component = target.As<Component>();
        co_await transition->Transit(component ? component->Owner() : nullptr);
        // The plate may be in the bin by now, with the food that was to come.
        if (!target || (place && place->ProductHolder != plate)) co_return;
    }
    target->OnReceived(ingredients);
}

void ProductContainer::OnReceived(const std::vector<int>& ingredients) {
    if (!ProductHolder) {
        Log::Error("Food arrived at device " + std::to_string(LinkedId()) + ", where no plate is");
        return;
    }
    if (UseSprite) {
        ProductHolder->AddIngredients(ingredients, false, LinkedId());
    } else if (ProductHolder->ProductCooking) {
        ProductHolder->ProductCooking->FireTrigger(ProductIngredientTrigger(ingredients));
        return;
    } else {
        ProductHolder->AddCooking(this, LinkedId());
    }
    ChangeIdleObj(WorkState::Work);
    PlayElasticAnimation();
}

void ProductContainer::ForceReceivedDish(int dishId) {
    ForceReceivedIngredients(Config<DishConfig>().GetIngredients(dishId));
}
void ProductContainer::ForceReceivedIngredients(const std::vector<int>& ids) {
    GetOrCreateProductHolder()->AddIngredientsData(ids);
    OnReceived(ids);
}

void ProductContainer::AddIngredientItem(Handle<SceneObject> prototype) {
    if (!ProductHolder) return;
    Handle<SceneObject> picture = prototype->Clone(ProductHolder->Owner());
    picture->SetLocalPosition({});
    picture->Get<ProductIngredient>()->Initialize(false, ProductHolder);
    ChangeIdleObj(WorkState::Work);
    PlayElasticAnimation();
}
void ProductContainer::AddProductItem(Handle<SceneObject> prototype) {
    if (!ProductHolder) return;
    Handle<SceneObject> food = prototype->Clone(ProductHolder->Owner());
    food->SetLocalPosition({});
    food->Get<AbstractProductCooking>()->Initialize(this);
    ChangeIdleObj(WorkState::Work);
    PlayElasticAnimation();
}

void ProductContainer::RemoveProduct() {
    ChangeIdleObj(WorkState::Idle);
    RemoveReservedTarget();
    _sound.Stop();
    if (ProductHolder) ProductHolder->Dispose();
    ProductHolder = nullptr;
    _wrongDishTweener.Kill();
}

// What the food reports.

void ProductContainer::OnEnterCooking() {
    PlayAudio();
}

void ProductContainer::OnCooked(bool isIntoCooked) {
    if (_isLoop) _sound.Stop(!_isNotFade);
    PlaySound(Convert2SoundEffect(_completeSound));
    if (!_cookedSounds.empty()) _sound.Play(Convert2SoundEffect(AtLevel(_cookedSounds, SoundsIndex() + 1)));
    // First the looks: serving may empty the place, and even fill it again.
    ChangeIdleObj(isIntoCooked ? WorkState::Cooked : WorkState::Burning);
    if (AutoServe()) Serve();
    CookedResponse.Raise();
}

void ProductContainer::OnEnterBurnt() {
    _sound.Stop();
    ChangeIdleObj(WorkState::Burn);
}

void ProductContainer::SetFoodRunning(bool isRunning) {
    auto food = ProductHolder ? ProductHolder->ProductCooking.As<ProductCooking>() : nullptr;
    if (food) food->SetProductRunningState(!isRunning);
}

void ProductContainer::OnProductStateChanged() {
    ProductStateChangedResponse.Raise();
}

// Looks and sounds.

void ProductContainer::ChangeIdleObj(WorkState state) {
    if (ObjDisableNotChangeIdleObj && !IsActiveAndEnabled()) return;
    for (const auto* objects : {&WorkGOs, &IdleGOs, &CookedObjs, &BurnObjs})
        for (const auto& object : *objects) TrySetActive(object, false);
    auto shown = [&]() -> const std::vector<Handle<SceneObject>>& {
        switch (state) {
            case WorkState::Idle: break;
            case WorkState::Work: return WorkGOs;
            case WorkState::Cooked: return CookedObjs.empty() ? IdleGOs : CookedObjs;
            case WorkState::Burning: return CookedObjs.empty() ? WorkGOs : CookedObjs;
            case WorkState::Burn: return BurnObjs.empty() ? IdleGOs : BurnObjs;
        }
        return IdleGOs;
    };
    for (const auto& object : shown()) TrySetActive(object, true);
}

void ProductContainer::PlayAudio() {
    if (_workSounds.empty()) return;
    SoundEffect sound = Convert2SoundEffect(AtLevel(_workSounds, SoundsIndex() + 1));
    if (_isLoop)
        _sound.Play(sound);
    else
        PlaySound(sound);
}

void ProductContainer::PlayElasticAnimation() {
    if (UseSprite || ForceElastic) PlayElasticAnimationOf(Owner());
}
void ProductContainer::PlayElasticAnimationOf(Handle<SceneObject> part) {
    Squash(part, _initScale);
}

}  // namespace Game
