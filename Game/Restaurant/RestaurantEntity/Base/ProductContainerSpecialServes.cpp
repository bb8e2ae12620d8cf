// Plates that leave without a tap. While one is on its way its place is locked, and every way in which the flight can
// end frees both the place and the customer again.
#include "Game/Activity/AmusementPark/ChallengeMessages.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/RestaurantPK/DuelMessages.h"

namespace Game {

// Locks the place for as long as it lives, so a coroutine that returns early or is dropped unlocks
// it too. The flag is a plain bool and counts nothing, so a place may have only one lock at a
// time. Copying is forbidden because the copy's end would unlock the place early.
class ProductContainer::PlateLock {
public:
    explicit PlateLock(Handle<ProductContainer> place) : _place(place) { _place->_isBeReserved = true; }
    PlateLock(const PlateLock&) = delete;
    PlateLock& operator=(const PlateLock&) = delete;
    ~PlateLock() { Release(); }
    void Release() {
        if (_place) _place->_isBeReserved = false;
        // Forgetting the place makes a second call harmless: the destructor can't undo a lock that
        // somebody else took after an early Release.
        _place = nullptr;
    }

private:
    Handle<ProductContainer> _place;
};

namespace {

// A customer's dish that waits for a plate on its way.
class PromisedDish {
public:
    // The visit number is kept because the handle alone can't tell one visit from the next:
    // promised during visit 4, the dish isn't served to the same customer object in visit 5.
    explicit PromisedDish(CustomerManager::Reservation to)
        : _customer(to.Customer), _order(to.Order), _visit(to.Customer->Visit()) {}
    PromisedDish(const PromisedDish&) = delete;
    PromisedDish& operator=(const PromisedDish&) = delete;
    ~PromisedDish() {
        // A finished order keeps its mark; any other becomes free for the next plate.
        if (!_order->IsDone) _order->IsBeReserved = false;
    }

    // False when the customer has gone meanwhile, or got the dish in another way.
    bool Serve(Handle<ProductHolder> plate) const {
        if (!_customer || _customer->Visit() != _visit || !_customer->IsWaiting() || _order->IsDone) return false;
        _customer->PayForTheOrder(plate, _order);
        return true;
    }

private:
    Handle<CustomerEntity> _customer;
    OrderRef _order;
    int _visit;
};

// Only to be called once ServesCustomers is known to be true, as CanBeTaken checks; the first
// target is used untested.
Handle<CustomerManager> Customers(const ProductContainer& place) {
    return place.Targets()[0].As<CustomerManager>();
}

}  // namespace

void ProductContainer::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_CheckAutoServe, this, &ProductContainer::CheckAutoServe);
    Messages().RegisterMessage(MessageKey::Challenge_CheckCloseCall, this, &ProductContainer::CheckCloseCall);
    Messages().RegisterMessage(MessageKey::CustomerEntity_MagicThief, this, &ProductContainer::MagicThief);
    Messages().RegisterMessage(MessageKey::RestaurantPK_TriggerTornadoSkill, this,
                               &ProductContainer::TriggerTornadoSkill);
}

bool ProductContainer::CanBeTaken() const {
    return ServesCustomers() && IsReadyToServe();
}

// The plate stays in its place during the whole flight and leaves only when it lands, so the lock
// is what keeps taps away from it meanwhile.
void ProductContainer::CheckAutoServe() {
    if (!CanBeTaken() || !Customers(*this)->HaveWaitingCustomer()) return;
    auto reservation = Customers(*this)->FindTargetToReserve(this);
    if (!reservation) return;

    // The display calls back when its effect has landed. If it never does, both are free once it drops the call.
    struct Flight {
        PromisedDish Dish;
        PlateLock Lock;
        Handle<CustomerEntity> Patient;
        Flight(CustomerManager::Reservation to, Handle<ProductContainer> place)
            : Dish(to), Lock(place), Patient(to.Customer) {
            Patient->CardinalRate = 0;
        }
        ~Flight() { End(); }
        void End() {
            if (Patient) Patient->CardinalRate = 1;
            // Runs at the landing and again in the destructor. With Patient cleared, the second
            // run can't set the rate back to 1 while a later flight holds it at 0.
            Patient = nullptr;
            Lock.Release();
        }
    };
    auto flight = std::make_shared<Flight>(reservation, this);
    // The place is captured separately because End empties the handle inside Lock.
    Callback land = [flight, place = Handle(this)] {
        flight->End();
        // When the plate or the customer has gone, or the order is done, nothing is removed or
        // refilled: a plate still there stays for another guest.
        if (!place || !place->ProductHolder || !flight->Dish.Serve(place->ProductHolder)) return;
        place->RemoveProduct();
        if (place->AutoFill()) place->Refill();
    };
    Messages().DispatchMessage(MessageKey::LevelManager_AutoServeOrder, Owner(), land);
}

void ProductContainer::CheckCloseCall() {
    if (LevelManager::Instance()->IsCanTriggerCloseCall() && CanBeTaken() && Customers(*this)->HaveWaitingCustomer())
        ServeCloseCall().Detach();
}

Task<> ProductContainer::ServeCloseCall() {
    float moodRate = LevelManager::Instance()->GetCloseCallMoodRate();
    auto reservation = Customers(*this)->FindLessSpecificMoodTargetToReserve(this, moodRate);
    if (!reservation) co_return;
    // All three are held across the waits below and let go by their destructors if the coroutine
    // ends early.
    PromisedDish dish(reservation);
    PlateLock lock(this);
    MoodHold patience(reservation.Customer);
    Messages().DispatchMessage(MessageKey::Challenge_TriggerCloseCall);

    Handle<SceneObject> flying = SceneObject::Create("CloseCall", GetObject().Parent());
    flying->SetPosition(ProductHolder->GetObject().Position());
    auto plate = flying->Add<Game::ProductHolder>();
    plate->SetDishId(DishId());
    auto effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/ParkEffect/Effect_UI_CloseCall", flying);
    if (effect) effect->SetLocalPosition({});
    // Only now, after the loading, does the real plate vanish, so it stays visible while the
    // effect loads. A failed load doesn't stop the serve.
    RemoveProduct();

    auto rise = [](Handle<SceneObject> object, float height) {
        if (!object) return;
        Vec3 from = object->LocalPosition();
        Tween::FromTo<Vec3>(object.Life(), from, from + Vec3{0, height, 0}, 0.1f,
                            [object](Vec3 now) { object->SetLocalPosition(now); });
    };
    // The effect hangs on the flying object, so it rises 0.1 by itself and 0.2 with its parent,
    // 0.3 in all. The waits add up to 0.8 seconds before the dish is served.
    rise(effect, 0.1f);
    co_await Seconds(0.2);
    rise(flying, 0.2f);
    co_await Seconds(0.6);

    patience.Release();
    // The answer isn't needed: the plate has left its place even if the customer is gone. The
    // flying object must live until here, because it carries the plate.
    dish.Serve(plate);
    if (flying) flying->Destroy();
    lock.Release();
    if (AutoFill()) Refill();
}

void ProductContainer::MagicThief(Handle<CustomerEntity>) {
    TriggerTornadoSkill();
}
void ProductContainer::TriggerTornadoSkill() {
    if (CanBeTaken()) LoseProduct().Detach();
}

Task<> ProductContainer::LoseProduct() {
    PlateLock lock(this);
    // Runs beside this coroutine. The position is passed as a copy, since the plate may be
    // destroyed before the smoke has loaded.
    ShowSmoke(ProductHolder->GetObject().LocalPosition()).Detach();
    co_await Seconds(0.2);
    RemoveProduct();
    // Released by hand, or the place would stay locked during the whole wait for its turn.
    lock.Release();
    if (!AutoFill()) {
        EmptyServeResponse.Raise();
        co_return;
    }
    if (SequentialServiceOnStartWork) co_await WaitForTurn();
    Refill();
}

Task<> ProductContainer::ShowSmoke(Vec3 place) {
    Handle<SceneObject> smoke =
        co_await AssetsManager::Instance().LoadAndInstanceAsync("SpecialCustomer/Prefabs/Effect/Effect_Smoke", Owner());
    if (!smoke) co_return;
    smoke->SetLocalPosition(place);
    co_await PlayAndWait(smoke->GetInChildren<SkeletalAnimation>(), "idle");
    // The smoke may have been destroyed with its parent while the animation played.
    if (smoke) smoke->Destroy();
}

}  // namespace Game
