// How a place hands its plate on, gets another one, and what taps do to it.
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

// The offer must come before RemoveProduct: the taker reads the ingredients and starts the
// transfer from this plate, and a place emptied first would have nothing to hand over.
bool ProductContainer::Serve() {
    if (!IsReadyToServe() || !OfferPlate()) return FailToServe();
    RemoveProduct();
    if (SequentialServiceOnStartWork) {
        // The plate has gone, so the answer is true at once, while the refill waits for its turn.
        // WaitServe raises SuccessfulServeResponse after that refill, so it isn't raised here.
        WaitServe().Detach();
        return true;
    }
    if (AutoFill()) Refill();
    SuccessfulServeResponse.Raise();
    return true;
}

// A reserved target gets the sole offer; if it refuses, the serve fails even when another target
// would take the plate. Otherwise isTaken stays true once set: with the answers no, yes, no the
// loop stops at the second target, or with ServerAllTarget asks the third as well and still
// returns true.
bool ProductContainer::OfferPlate() {
    if (ReservedTarget) return ReservedTarget->OnServed(this, ServeAll());
    bool isTaken = false;
    for (const auto& target : Targets()) {
        if (target->OnServed(this, ServeAll())) isTaken = true;
        if (isTaken && !ServerAllTarget) break;
    }
    return isTaken;
}

bool ProductContainer::FailToServe() {
    auto food = ProductHolder ? ProductHolder->ProductCooking : nullptr;
    // A serve fails because the plate isn't ready or because nobody takes it. Asking
    // IsReadyToServe again keeps the guide to the first case.
    if (food && food->CurrentState() == ProductState::WaitNext && !IsReadyToServe())
        GuideManager::Instance().CheckGuideTrigger(TriggerGuideType::ChangeSideNotComplate, ProductHolder->DishGroupId);
    FailServeResponse.Raise();
    return false;
}

// Moves no plate, but settles who will. An empty pan between a box and a counter passes the
// counter's question on to the box and returns the box's answer. A pan whose food isn't ready yet
// isn't empty, so RequestToServe answers nobody.
Handle<IServeSource> ProductContainer::OnRequestToServe(Handle<IServeTarget> target) {
    if (!IsActiveAndEnabled()) return nullptr;
    if (IsReadyToServe()) return this;
    return AutoServe() && !TapToFill() ? RequestToServe(target) : nullptr;
}

Handle<IServeSource> ProductContainer::RequestToServe(Handle<IServeTarget> from) {
    constexpr int LessonWithoutRefills = 3220010;
    if (!IsEmpty() || GuideManager::Instance().CheckGuideIsPlayingById(LessonWithoutRefills)) return nullptr;
    Handle<IServeSource> source = Source();
    Handle<IServeSource> answer = source ? source->OnRequestToServe(this) : nullptr;
    // A place that stores food can be filled without further promises. One that doesn't must know
    // beforehand where its food goes next: to the asker in `from`, or else to a target found here.
    // Without either it stays empty.
    if (!answer || !NoStorage()) return answer;
    if (!from) from = TryReserveTarget(answer, ServeAll());
    if (!from) return nullptr;
    ReserveTarget(from);
    return answer;
}

// Places reserve one another while they ask upstream. When nothing comes, they must let go, or the next ones would wait
// for ever.
void ProductContainer::Refill() {
    Handle<IServeSource> source = RequestToServe();
    if (source && source->Serve()) return;
    // Walks upstream. RemoveReservedTarget clears the target's link back to the place, not the
    // place's own ReservedSource, so the next step still finds it. The walk ends at a place that
    // holds a plate, which keeps its reservation.
    for (Handle<ProductContainer> place = this; place && place->IsEmpty();
         place = place->ReservedSource.As<ProductContainer>())
        place->RemoveReservedTarget();
}

// Reserves nothing itself: it returns the first taker in the order of Targets(), and ReserveTarget
// makes the promise.
Handle<IServeTarget> ProductContainer::TryReserveTarget(Handle<IServeSource> source, bool serveAll) {
    for (const auto& target : Targets())
        if (Handle<IServeTarget> found = target->FindTargetToReserve(source, serveAll)) return found;
    return nullptr;
}

void ProductContainer::ReserveTarget(Handle<IServeTarget> target) {
    ReservedTarget = target;
    auto place = target.As<ProductContainer>();
    if (!place) return;
    place->ReservedSource = this;
    place->ReservedResponse.Raise();
}

void ProductContainer::RemoveReservedTarget() {
    if (auto place = ReservedTarget.As<ProductContainer>()) {
        // Raised while ReservedSource is still set, so that listeners can see who lets go.
        place->ReserveRemovedResponse.Raise();
        place->ReservedSource = nullptr;
    }
    ReservedTarget = nullptr;
}

Handle<IServeTarget> ProductContainer::FindTargetToReserve(Handle<IServeSource> source, bool) {
    return IsActiveAndEnabled() && !IsReserved() && CanAccept(source) ? this : nullptr;
}

bool ProductContainer::CheckReserved(Handle<IServeTarget> target) const {
    // Without the first test, a null target would match a place that has reserved nobody.
    return ReservedTarget && ReservedTarget == target;
}

void ProductContainer::StartWork() {
    if (!AutoFill()) return;
    if (SequentialServiceOnStartWork)
        StartInSequence().Detach();
    else
        Refill();
}

bool ProductContainer::AreWorkContainersEmpty() const {
    // Missing entries count as empty, and so does an empty list, which lets WaitForTurn pass this
    // step at once.
    return std::all_of(WorkContainer.begin(), WorkContainer.end(),
                       [](const Handle<AbstractContainer>& each) { return !each || each->IsEmpty(); });
}

Task<> ProductContainer::WaitForTurn() {
    co_await Until([this] { return AreWorkContainersEmpty(); });
    if (SequentialServicePreContainer)
        co_await While([this] { return SequentialServicePreContainer && SequentialServicePreContainer->IsEmpty(); });
}

Task<> ProductContainer::StartInSequence() {
    co_await WaitForTurn();
    Refill();
}

Task<> ProductContainer::WaitServe() {
    co_await WaitForTurn();
    Refill();
    SuccessfulServeResponse.Raise();
}

// Taps.

bool ProductContainer::OnSingleTapped() {
    if (!IsActiveAndEnabled()) return false;
    // The bounce and the sound come before the checks, so a tap that is then refused still gets a
    // reaction.
    PlayElasticAnimation();
    PlaySound(SoundEffectTypeExtensions::Convert2SoundEffect(_touchSound));
    if (!CheckLinkedIngredients(ContainerGroup->_linkedSource, ContainerGroup->LinkedSourceFullMatch)) return false;
    // With _linkedSourceNum 3, a plate of two ingredients stays; 0 lets any number through. The
    // cast keeps the comparison signed.
    if (static_cast<int>(Ingredients().size()) < ContainerGroup->_linkedSourceNum) return false;
    return TryServe(true);
}

bool ProductContainer::FireClick(bool checkServeWrong) {
    if (!IsActiveAndEnabled()) return false;
    PlayElasticAnimation();
    PlaySound(SoundEffectTypeExtensions::Convert2SoundEffect(_touchSound));
    return TryServe(checkServeWrong);
}

bool ProductContainer::TryServe(bool checkServeWrong) {
    // A reservation by its own _source doesn't block taps; one by any other source does, and so
    // does a plate promised to a flight.
    if (_isBeReserved || (IsReserved() && ReservedSource != _source)) return false;
    if (ProductHolder) {
        // Serve raises events even when it fails, so the plate is tested again before it gets the
        // tap itself.
        if (Serve() || (ProductHolder && ProductHolder->OnSingleTapped())) return true;
        if (checkServeWrong) CheckServeWrongDish();
        return false;
    }
    if (TapToFill()) {
        // The tap counts as used even when nobody could fill the place, since Refill doesn't
        // report its outcome.
        Refill();
        return true;
    }
    EmptyServeResponse.Raise();
    return false;
}

bool ProductContainer::OnDoubleTapped() {
    if (!IsActiveAndEnabled() || !CheckCanThrow()) return false;
    LevelManager::Instance()->ThrowProduct(this);
    PlaySound(SoundEffect::Throw);
    // Has to follow the throw, because RequestToServe finds no source for a place that still holds
    // a plate.
    StartWork();
    DiscardResponse.Raise();
    return true;
}

bool ProductContainer::CheckCanThrow() const {
    if (IsEmpty() || IsReserved() || _isBeReserved) return false;
    // The order decides: with both SingleCanThrow and ThrowMustBurnt set, an unburnt plate can be
    // thrown, because this line answers first. With -1 as the count, everything but a single food
    // may go.
    if (IsBurnt() || SingleCanThrow) return true;
    if (ThrowMustBurnt) return false;
    return DiscardedIngredientCount == -1 ? !IsSingleFood() : ProductHolder->IsOverFoodCount(DiscardedIngredientCount);
}

bool ProductContainer::CheckServeWrongDish() {
    // ServesCustomers has to be asked before Targets()[0] is used as the customers.
    if (!ProductHolder || !ServesCustomers() || !Targets()[0].As<CustomerManager>()->HaveWaitingCustomer())
        return false;
    if (LevelManager::Instance()->CheckIgnoreServerWrongDish(DishId())) return false;
    // Taps within 0.2 seconds of the first share one warning, but each still returns true.
    if (!_wrongDishTweener.IsActive())
        _wrongDishTweener = Common::DelayCallLinkObj(this, 0.2f, [this] { WarnOfWrongDish(); });
    return true;
}

void ProductContainer::WarnOfWrongDish() {
    // The plate may have left during the delay.
    if (!ProductHolder) return;
    LevelBuffData& buffs = LevelManager::Instance()->LevelInfo()->LevelBuffs;
    if (!buffs.CheckBuffEnable(EffectType::ServeWrongDish)) {
        Messages().DispatchMessage(MessageKey::LevelManager_ServeWrongDish, ProductHolder, 1, Owner());
        return;
    }
    // The buff is spent in place of the message: the plate is marked as already deducted and only
    // an effect is shown.
    buffs.CostBuff(EffectType::ServeWrongDish, true);
    ProductHolder->HaveDeductedPoint = true;
    ProductHolder->HaveShowDeductedPoint = true;
    ShowEffect("Assets/Game/Effect/RestaurantEffect/prefab/ParkEffect/Effect_UI_NoServeWrongDish").Detach();
}

void ProductContainer::ShowSpeedUpEffect() {
    ShowEffect("Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_PetPreSpeedUp").Detach();
}

// The address is taken by value, because the coroutine outlives the temporary string that its
// callers pass.
Task<> ProductContainer::ShowEffect(std::string address) {
    Handle<SceneObject> effect =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(std::move(address), GetObject().Parent());
    if (!effect) co_return;
    effect->SetPosition(GetObject().Position());
    effect->SetActive(true);
    effect->DestroyAfter(1);
}

}  // namespace Game
