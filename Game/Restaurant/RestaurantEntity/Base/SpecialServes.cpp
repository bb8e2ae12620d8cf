/*
 * Lets plates leave a place without a tap, in answer to four messages: served by a display effect,
 * flown to an impatient customer, or lost in smoke. It works on the ProductContainer of the same
 * object and reaches the guests through that place's Customers(), so it belongs on a place that
 * serves customers alone. Each way out locks the place first, takes a portion or the whole plate,
 * unlocks and then refills. Lock and promise are objects whose destructors undo them, so an
 * abandoned flight leaves neither place nor order blocked.
 */
#include "Game/Restaurant/RestaurantEntity/Base/SpecialServes.h"

#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Restaurant/AutoServedOrderMessages.h"
#include "Game/Restaurant/Customer/SpecialCustomerMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/RestaurantPK/DuelMessages.h"

namespace Game {

namespace {

// Ties the lock to a scope, which in a coroutine spans all its waits. SetBeReserved stores a plain
// bool, so two locks on one place must not overlap: the first to end would open it for both.
class PlateLock {
public:
    explicit PlateLock(Handle<ProductContainer> place) : _place(place) { _place->SetBeReserved(true); }
    PlateLock(const PlateLock&) = delete;
    PlateLock& operator=(const PlateLock&) = delete;
    ~PlateLock() { Release(); }
    void Release() {
        if (_place) _place->SetBeReserved(false);
        // After an early Release the destructor finds no place and leaves later locks alone.
        _place = nullptr;
    }

private:
    Handle<ProductContainer> _place;
};

// A customer's dish that waits for a plate on its way.
class PromisedDish {
public:
    explicit PromisedDish(CustomerManager::Reservation to)
        : _customer(to.Customer), _order(to.Order), _visit(to.Customer->Visit()) {}
    PromisedDish(const PromisedDish&) = delete;
    PromisedDish& operator=(const PromisedDish&) = delete;
    ~PromisedDish() {
        // Gives the order back when the flight came to nothing; one that is done is left as it is.
        if (!_order->IsDone) _order->IsBeReserved = false;
    }

    // False when the customer has gone meanwhile, or got the dish in another way.
    bool Serve(Handle<ProductHolder> plate) const {
        // The customer is tested first, since the handle may be empty by now. A changed visit
        // number means the same object has begun another visit, to which this promise doesn't
        // apply.
        if (!_customer || _customer->Visit() != _visit || !_customer->IsWaiting() || _order->IsDone) return false;
        _customer->PayForTheOrder(plate, _order);
        return true;
    }

private:
    Handle<CustomerEntity> _customer;
    OrderRef _order;
    int _visit;
};

}  // namespace

void SpecialServes::OnCreate() {
    // Fetched before the messages are registered, because the handlers use it without a test.
    _place = GetObject().Get<ProductContainer>();
    Messages().RegisterMessage(MessageKey::LevelManager_CheckAutoServe, this, &SpecialServes::CheckAutoServe);
    Messages().RegisterMessage(MessageKey::Challenge_CheckCloseCall, this, &SpecialServes::CheckCloseCall);
    Messages().RegisterMessage(MessageKey::CustomerEntity_MagicThief, this, &SpecialServes::MagicThief);
    Messages().RegisterMessage(MessageKey::RestaurantPK_TriggerTornadoSkill, this, &SpecialServes::TriggerTornadoSkill);
}

void SpecialServes::CheckAutoServe() {
    if (!_place->IsReadyToServe() || !_place->Customers()->HaveWaitingCustomer()) return;
    auto reservation = _place->Customers()->FindTargetToReserve(_place);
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
            // Puts back the rate that the constructor set to 0. It happens once, as Patient is
            // cleared next, so the destructor can't disturb a later flight to the same customer.
            if (Patient) Patient->CardinalRate = 1;
            Patient = nullptr;
            Lock.Release();
        }
    };
    auto flight = std::make_shared<Flight>(reservation, _place);
    Callback land = [flight, place = _place] {
        // Ends the hold first, so the place is already unlocked when it gives its portion and
        // refills. The promise itself lasts until the callback is dropped.
        flight->End();
        if (!place || !place->ProductHolder || !flight->Dish.Serve(place->ProductHolder)) return;
        place->TakePortion();
        // TakePortion may leave part of the plate. If one of three portions goes, the place isn't
        // empty and no refill is asked for; after the last one it is.
        if (place->IsEmpty() && place->AutoFill()) place->Refill();
    };
    Messages().DispatchMessage(MessageKey::LevelManager_AutoServeOrder, Owner(), land);
}

void SpecialServes::CheckCloseCall() {
    if (Level()->IsCanTriggerCloseCall() && _place->IsReadyToServe() && _place->Customers()->HaveWaitingCustomer())
        ServeCloseCall().Detach();
}

Task<> SpecialServes::ServeCloseCall() {
    // The rate is handed to the search, which picks the customer by mood; without a match nothing
    // has been locked yet.
    float moodRate = Level()->GetCloseCallMoodRate();
    auto reservation = _place->Customers()->FindLessSpecificMoodTargetToReserve(_place, moodRate);
    if (!reservation) co_return;
    PromisedDish dish(reservation);
    PlateLock lock(_place);
    MoodHold patience(reservation.Customer);
    Messages().DispatchMessage(MessageKey::Challenge_TriggerCloseCall);

    Handle<SceneObject> flying = SceneObject::Create("CloseCall", GetObject().Parent());
    flying->SetPosition(_place->ProductHolder->GetObject().Position());
    auto plate = flying->Add<ProductHolder>();
    // The dish id is copied now, because the real plate may be gone after TakePortion, while the
    // payment needs a plate to the end.
    plate->SetDishId(_place->DishId());
    auto effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/ParkEffect/Effect_UI_CloseCall", flying);
    if (effect) effect->SetLocalPosition({});
    // Follows the loading, so the portion stays in view until its flying picture can take over.
    _place->TakePortion();

    auto rise = [](Handle<SceneObject> object, float height) {
        if (!object) return;
        Vec3 from = object->LocalPosition();
        // Starts from wherever the object is now and takes 0.1 seconds. The tween is bound to the
        // object's life, so it doesn't move one that was destroyed.
        Tween::FromTo<Vec3>(object.Life(), from, from + Vec3{0, height, 0}, 0.1f,
                            [object](Vec3 now) { object->SetLocalPosition(now); });
    };
    rise(effect, 0.1f);
    co_await Seconds(0.2);
    rise(flying, 0.2f);
    co_await Seconds(0.6);

    // The customer's patience is let go just before the dish is handed over, at the end of the 0.8
    // seconds of waiting.
    patience.Release();
    dish.Serve(plate);
    if (flying) flying->Destroy();
    // Must come before Refill, since a locked place isn't to be filled.
    lock.Release();
    if (_place->IsEmpty() && _place->AutoFill()) _place->Refill();
}

// Which customer caused it makes no difference; both messages cost the place its plate in the same
// way.
void SpecialServes::MagicThief(Handle<CustomerEntity>) {
    TriggerTornadoSkill();
}
void SpecialServes::TriggerTornadoSkill() {
    if (_place->IsReadyToServe()) LoseProduct().Detach();
}

Task<> SpecialServes::LoseProduct() {
    PlateLock lock(_place);
    ShowSmoke(_place->ProductHolder->GetObject().LocalPosition()).Detach();
    co_await Seconds(0.2);
    // Takes the whole plate, not a portion, so the refill below needs no test for leftovers.
    _place->RemoveProduct();
    lock.Release();
    if (!_place->AutoFill()) {
        _place->EmptyServeResponse.Raise();
        co_return;
    }
    // A place that fills in sequence waits for its turn here too; the lock is already off, so it
    // is an ordinary empty place meanwhile.
    if (_place->SequentialServiceOnStartWork) co_await _place->WaitForTurn();
    _place->Refill();
}

Task<> SpecialServes::ShowSmoke(Vec3 place) {
    Handle<SceneObject> smoke =
        co_await AssetsManager::Instance().LoadAndInstanceAsync("SpecialCustomer/Prefabs/Effect/Effect_Smoke", Owner());
    // Without the picture the plate still disappears, as LoseProduct doesn't wait for the smoke.
    if (!smoke) co_return;
    smoke->SetLocalPosition(place);
    co_await PlayAndWait(smoke->GetInChildren<SkeletalAnimation>(), "idle");
    if (smoke) smoke->Destroy();
}

}  // namespace Game
