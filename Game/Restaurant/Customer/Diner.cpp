/*
 * Fills a visitor's menu with orders and takes dishes into it. Whichever way a dish comes, PayBill
 * bills it without waiting for a flight to end; the callback from Served reports the arrival to
 * OnServed and releases the hold on patience. RecoverOrder bills nothing and uses Afterwards
 * instead. When the menu reports completion, the callback set in InitOrders leads to FinishOrder.
 * Both kinds of callback remember the visit, so a late one can't touch the next guest.
 */
#include "Game/Restaurant/Customer/Diner.h"

#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

static bool IsPaidExtra() {  // by a pet, for each dish
    return Level()->CheckReservePetSkill(PetSkillType::GetCoinWhenServing);
}

std::vector<int> Diner::GetOrderIdWithDispGroup(int dishGroup) const {
    std::vector<int> ids;
    for (const OrderRef& order : Menu->Orders)
        if (Config<DishConfig>().GetDishGroup(order->Id) == dishGroup) ids.push_back(order->Id);
    return ids;
}

// A universal menu ranks behind the others only while Mood is at least one unit; below that it
// returns 0 and is their equal.
int Diner::GetPayForPriority() const {
    return IsUniversalMenu() && Mood >= MoodUnit() ? 1 : 0;
}

// A new order.

void Diner::GenerateOrder() {
    InitMenu(_levelInfo->GenerateOrder());
}
void Diner::InitMenu(const std::vector<int>& dishes) {
    Menu->Reset();
    InitOrders(dishes);
}
void Diner::ChangeMenu(const std::vector<int>& dishes) {
    Menu->ResetOrders();
    InitOrders(dishes);
}

void Diner::InitOrders(const std::vector<int>& dishes) {
    Menu->SetCompleteOrderCallBack([this] {
        if (Menu->IsShowDone() && GetMoveStatus() != MoveStatus::Leaving) FinishOrder();
    });
    auto universal = Menu.As<UniversalOrderEntity>();
    for (int i = 0; i < static_cast<int>(dishes.size()); ++i) {
        int dish = dishes[static_cast<size_t>(i)];
        // A universal order needs only its place; the dish id and the picture made under OrderRoot
        // are for ordinary menus.
        if (universal)
            universal->AddOrder(i);
        else
            Menu->AddOrder(dish, _createOrder(dish, i, Menu->OrderRoot));
    }
    Menu->UpdateLayout(true);
    Menu->InitMenuComplete();
}

void Diner::FlipMenu() {
    // The flag keeps a second call from adding the shifts up to 4 and -4. Without a menu it stays
    // unset, so a later call can still flip.
    if (!Menu || std::exchange(_isFlipped, true)) return;
    Menu->FlipMenu();
    auto shift = [](SceneObject& part, float x) { part.SetLocalPosition(part.LocalPosition() + Vec3{x, 0}); };
    if (SkeletonAni) shift(SkeletonAni->GetObject(), 2);
    shift(Menu->GetObject(), -2);
}

// Dishes.

OrderServed Diner::Served() {
    // Copies of the callback share this one hold. It is released even when the visit is over; only
    // OnServed is skipped then.
    auto hold = std::make_shared<MoodHold>(*this);
    return [self = Handle(this), visit = Visit(), hold](Vec3 orderPosition, bool isPlayerTouch) {
        if (self && self->Visit() == visit) self->OnServed(orderPosition, isPlayerTouch);
        hold->Release();
    };
}

Callback Diner::Afterwards(Callback action) {
    auto hold = std::make_shared<MoodHold>(*this);
    return [self = Handle(this), visit = Visit(), hold, action = std::move(action)] {
        // Released before the action runs, unlike in Served, and also when the action is empty, as
        // RecoverOrder passes it.
        hold->Release();
        if (action && self && self->Visit() == visit) action();
    };
}

// Each dish gives new patience for the next.
void Diner::PayBill(int dishId) {
    Messages().DispatchMessage(MessageKey::OrderEntity_PayForTheOrder, 1);
    AddDish(dishId);
    // Asked once the menu has been given the dish, so a finished menu brings no more patience.
    // With a MaxMood of 90, a dish before that brings 30.
    if (!Menu->IsDone() && !Level()->LevelStatistics->DisableRecoverHeart) RaiseMood(MaxMood / 3);
}

OrderRef Diner::TryReserveTheOrder(Handle<ProductHolder> plate) {
    OrderRef order = Menu->CheckOrder(*plate);
    if (order) order->IsBeReserved = true;
    return order;
}

Handle<SceneObject> Diner::TryPayForTheOrder(Handle<ProductHolder> plate) {
    // Read before the menu gets the plate, so the bill doesn't depend on what the plate holds
    // afterwards.
    int dish = plate->DishId;
    Handle<SceneObject> picture = Menu->TryPayForTheOrder(plate, IsPaidExtra(), Served());
    if (picture) PayBill(dish);
    return picture;
}

void Diner::PayForTheOrder(Handle<ProductHolder> plate, OrderRef order) {
    int dish = plate->DishId;
    Menu->PayForTheOrder(plate, order, IsPaidExtra(), Served());
    PayBill(dish);
}

void Diner::UniversalFood(Handle<SceneObject> from) {
    OrderRef order = Menu->GetMostStepOrder();
    if (!order) return;
    Menu->ShowFlashProductByTool(from, order, IsPaidExtra(), Served());
    PayBill(order->Id);
}

void Diner::RecoverOrder(Handle<SceneObject> from) {
    Menu->RecoverOrderByTool(from, Afterwards({}));
}

Task<> Diner::ServerRandomOrder(Vec3 from) {
    OrderRef order = Menu->GetRandomDishOrder();
    if (!order) co_return;
    Menu->ShowFlashProduct(from, order, IsPaidExtra(), Served());
    Messages().DispatchMessage(MessageKey::Challenge_TriggerAllYouCanEat, order->Id);
    PayBill(order->Id);
}

void Diner::ForceCompleteOrder(OrderRef order) {
    order->IsDone = true;
    // The hold is taken before CompleteOrder and released by served, so it spans the completion.
    // Nothing flies here, hence the empty position.
    OrderServed served = Served();
    Menu->CompleteOrder(order, false);
    served({}, false);
    PayBill(order->Id);
}

}  // namespace Game
