/*
 * Keeps the dishes a customer waits for and takes each from delivery to removal. A plate, pet or
 * booster marks an order IsDone when it sets off, so that nothing else picks it; on landing
 * CompleteOrder shows the mark and reports the dish, and ShowCompleted then removes the order and
 * calls _completeCallBack. Flights share ownership of their order and may outlast it in the
 * bubble, so CompleteOrder and ShowCompleted first look whether it is still in Orders. Each
 * removal lays out the remaining dishes anew.
 */
#include "Game/Restaurant/Customer/OrderEntity.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/FlyingEffects.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductEntityTypeConfig.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(OrderEntity);

constexpr int FlyingPlateOrder = 105;  // above the dishes of the bubble
constexpr float MarksAboveEdge = 14;

// True for a bubble without orders as well, and so is IsCompleteDone; IsCanComplete is false
// there.
bool OrderEntity::IsDone() const {
    return std::ranges::all_of(Orders, &OrderData::IsDone);
}
bool OrderEntity::IsCanComplete() const {
    return IsOpening() && std::ranges::any_of(Orders, &OrderData::IsCanComplete);
}
bool OrderEntity::IsCompleteDone() const {
    return std::ranges::all_of(Orders, &OrderData::IsCompleteDone);
}
bool OrderEntity::IsHaveUniversalOrder() const {
    return std::ranges::any_of(Orders, &OrderData::IsUniversal);
}

void OrderEntity::Reset() {
    ResetOrders();
    HideMarks();
}

void OrderEntity::ResetOrders() {
    // Plates in flight hang under OrderRoot too and go with the dishes; their tweens test the copy
    // before they touch it.
    OrderRoot->DestroyChildren();
    Orders.clear();
    CloseForNewOrder();
}

void OrderEntity::AddOrder(int id, Handle<SceneObject> go) {
    // The dish stands at the origin until UpdateLayout is called, which needs the heights of all
    // dishes and so comes after the last of them.
    Orders.push_back(std::make_shared<OrderData>(id, go, false));
}

// Up to three dishes stand one above the other around the middle. Marks ride on the bubble's upper edge.
void OrderEntity::UpdateLayout(bool init) {
    auto half = [this](size_t order) { return Orders[order]->RectTrans->Height() * 0.5f; };
    if (Orders.size() == 1) {
        Orders[0]->UpdatePos(0, init);
    } else if (Orders.size() == 2) {
        // The pair is centred as a whole, even with unequal heights. With heights of 100 and 60
        // and an INTERVAL of 10, middle is 85: the first dish is centred at 35 and reaches from 85
        // to -15, the second at -55 and from -25 to -85.
        float middle = half(0) + half(1) + INTERVAL * 0.5f;
        Orders[0]->UpdatePos(middle - half(0), init);
        Orders[1]->UpdatePos(half(1) - middle, init);
    } else if (Orders.size() == 3) {
        // Here the second dish holds the centre and the others keep their distance from it:
        // heights of 100, 60 and 80 with an INTERVAL of 10 give 90, 0 and -80.
        Orders[0]->UpdatePos(half(0) + half(1) + INTERVAL, init);
        Orders[1]->UpdatePos(0, init);
        Orders[2]->UpdatePos(-(half(1) + half(2) + INTERVAL), init);
    }
    // The bubble is as high as what it holds: its dishes, or the patience beside them.
    float dishes = -INTERVAL;
    // The sum starts one INTERVAL below zero, so that only gaps between dishes count: 100 and 60
    // with an INTERVAL of 10 make 170. With the margin the bubble is then 210 high, unless the
    // patience beside them is higher than 170.
    for (const OrderRef& order : Orders) dishes += order->RectTrans->Height() + INTERVAL;
    float content = std::max(dishes, LoaderBackground ? LoaderBackground->GetRect().Height() : 0);
    float height = content + 4 * INTERVAL;
    for (const auto& image : {MenuBackground, ImgWarning})
        if (image) image->GetRect().SetHeight(height);
    for (const auto& mark : {BuffListLeft, BuffListRight, MusicalEffect, SlowDownTrans, RuthlessCustomer})
        if (mark) mark->SetLocalPosition({mark->LocalPosition().X, height / 2 + MarksAboveEdge});
}

OrderRef OrderEntity::CheckOrder(const ProductHolder& plate) const {
    // The first open order that fits wins, so a universal one takes the plate even if the very
    // dish is ordered further down.
    for (const OrderRef& order : Orders)
        if (order->IsCanComplete() && (order->IsUniversal || order->Id == plate.DishId)) return order;
    return nullptr;
}

Handle<SceneObject> OrderEntity::TryPayForTheOrder(Handle<ProductHolder> plate, bool showOrganicFoodEffect,
                                                   OrderServed completeCB) {
    OrderRef order = CheckOrder(*plate);
    if (!order) return nullptr;
    FlyToOrder(plate, order, showOrganicFoodEffect, std::move(completeCB), true);
    // The result comes back while the plate is still flying; completeCB tells of the landing.
    return order->Go;
}

void OrderEntity::PayForTheOrder(Handle<ProductHolder> plate, OrderRef order, bool showOrganicFoodEffect,
                                 OrderServed completeCB) {
    // The caller has chosen the order, so it isn't checked again, and a reserved one can be served
    // this way. The callback learns that it was no touch by the player.
    if (order) FlyToOrder(plate, order, showOrganicFoodEffect, std::move(completeCB), false);
}

// Gives the flight its bend: the point lies beside the middle of both places, off by a fifth of
// their distance. From (0, 0) to (6, 8) the middle is (3, 4) and aside (1.6, -1.2), of length 2,
// which gives (4.6, 2.8) or, on the other side, (1.4, 5.2). A middle at the origin would mean
// dividing by zero and is returned as it is.
Vec3 OrderEntity::ControlPoint(Vec2 bubble, Vec2 order, bool otherSide) {
    Vec2 middle = (bubble + order) / 2;
    float distance = middle.Length();
    if (distance < 0.001f) return middle;
    Vec2 aside = Vec2{std::abs(middle.Y), std::abs(middle.X)} * (0.2f * (order - bubble).Length() / distance);
    if (bubble.X < order.X) aside.Y = -aside.Y;
    return middle + (otherSide ? -aside : aside);
}

// The kitchen empties its place at once, so what flies is a copy.
void OrderEntity::FlyToOrder(Handle<ProductHolder> plate, OrderRef order, bool showOrganicFoodEffect,
                             OrderServed completeCB, bool isPlayerTouch) {
    // Set before the flight, so that a second plate arriving within the next 0.2 seconds finds
    // another order or none.
    order->IsDone = true;
    if (std::ranges::count(Config<ProductEntityTypeConfig>().MenuTypeEntityDishGroups, plate->DishGroupId))
        plate->InitIngredients(true);

    Handle<SceneObject> copy = plate->GetObject().CloneLook(plate->GetObject().Parent());
    copy->Add<ProductHolder>()->CheckAndCreatePlate(order->Id);
    copy->SetParent(OrderRoot, KeepPlace::World);
    auto sorting = copy->GetOrAdd<SortingGroup>();
    if (auto frame = order->Go->Get<SortingGroup>()) sorting->SortingLayer = frame->SortingLayer;
    sorting->SortingOrder = FlyingPlateOrder;

    // Noted now, because the order may have moved or gone by the time the callback is given the
    // place.
    Vec3 target = order->Go->Position();
    SmoothPath path({copy->Position(), ControlPoint(GetObject().Position().XY(), target.XY(), Random::Shared().Coin()),
                     Vec3(target.XY())});
    Vec3 size = copy->LocalScale();
    // The first child is the picture of the dish; the plate shrinks or grows to its scale on the
    // way.
    Vec3 dishSize = order->Go->ChildCount() > 0 ? order->Go->Child(0)->LocalScale() : size;
    Tween::FromTo<float>(this, 0, 1, 0.2f, [copy, path, size, dishSize](float way) {
        if (!copy) return;
        copy->SetPosition(path.At(way));
        copy->SetLocalScale(Lerp(size, dishSize, way));
    }).OnComplete([=, this] {
        if (copy) copy->Destroy();
        CompleteOrder(order, showOrganicFoodEffect);
        // Called even when CompleteOrder found the order gone.
        if (completeCB) completeCB(target, isPlayerTouch);
    });
}

void OrderEntity::CompleteOrder(OrderRef order, bool showOrganicFoodEffect) {
    if (!std::ranges::count(Orders, order)) return;  // the customer has another order by now
    Vec3 place = order->Go->Position();
    // Has to come before the marks are added: in an order without children the first mark would
    // become child 0 and be hidden instead.
    HideHolder(order);
    auto put = [&order](const std::shared_ptr<Template>& picture) {
        Handle<SceneObject> made = picture ? picture->Instantiate(order->Go) : nullptr;
        if (made) made->SetLocalPosition({});
        return made;
    };
    Handle<LevelManager> level = Level();
    if (showOrganicFoodEffect || level->LevelInfo()->LevelBuffs.CheckBuffEnable(EffectType::OrganicFood))
        if (auto effect = put(OrganicFoodEffectGo)) effect->DestroyAfter(0.4f);
    ShowCompleted(order, put(CompleteGo));

    Messages().DispatchMessage(MessageKey::OrderEntity_CompleteOrder, place);
    PlayCombo(level->CurComboLv(), place);  // which counts this dish since the message
    // Set last, so whoever receives the message above still finds this order incomplete.
    order->IsCompleteDone = true;
}

void OrderEntity::ShowCompleted(OrderRef order, Handle<SceneObject> mark) {
    auto scale = [this, mark](float to, float seconds) {
        return Tween::To<float>(
            this, [mark] { return mark ? mark->LocalScale().X : 0; },
            [mark](float now) {
                if (mark) mark->SetLocalScale(now);
            },
            to, seconds);
    };
    // The removal hangs on the end of this sequence, after 0.3 seconds. The scale functions put up
    // with an empty mark, so an order without a CompleteGo picture goes just the same.
    Sequence(this)
        .Append(scale(1.2f, 0.15f))
        .Append(scale(0.9f, 0.1f))
        .Append(scale(0, 0.05f))
        .Start()
        .OnComplete([this, order] {
            if (!std::ranges::count(Orders, order)) return;
            // Must precede RemoveOrder, which destroys the object that the message carries.
            if (Level()->LevelGoal() == LevelGoal::Dish)
                Messages().DispatchMessage(MessageKey::OrderEntity_CompleteOrderEnd, order->Go, true, 1);
            RemoveOrder(order);
            // Called through a copy, which stays valid if the callback replaces the member.
            if (Callback callback = _completeCallBack) callback();
        });
}

void OrderEntity::PlayCombo(int combo, Vec3 orderPosition) {
    // Eight sounds in turn: combo 8 plays Combo8, and 9 starts again with Combo1.
    int sound = (combo - 1) % 8 + 1;
    if (auto effect = EnumValue<SoundEffect>("Combo" + std::to_string(sound))) PlaySound(*effect);
    Messages().DispatchMessage(MessageKey::ComboPlayControl_ShowCombo, Vec3(orderPosition.XY() + Vec2{1.2f, 0.2f}),
                               combo);
}

void OrderEntity::HideHolder(const OrderRef& order) {
    if (order->Go->ChildCount() > 0) order->Go->Child(0)->SetActive(false);
}

void OrderEntity::RemoveOrder(const OrderRef& order) {
    // The reference may point into Orders itself, where erasing would change it; the copy keeps
    // the order alive until it is destroyed.
    OrderRef removed = order;
    std::erase(Orders, removed);
    removed->DestroySelf();
    UpdateLayout(false);
}

std::vector<OrderRef> OrderEntity::GetAllCanCompleteOrders() const {
    std::vector<OrderRef> open;
    std::ranges::copy_if(Orders, std::back_inserter(open), &OrderData::IsCanComplete);
    return open;
}

OrderRef OrderEntity::GetAndRandomDishOrder() {
    std::vector<OrderRef> open = GetAllCanCompleteOrders();
    if (open.empty()) return nullptr;
    // This changes the order: the first open one gets a freshly drawn dish as its Id, since that
    // of a universal order names no dish.
    open[0]->Id = Level()->LevelInfo()->GenerateRandomDish(-1);
    return open[0];
}

OrderRef OrderEntity::GetRandomDishOrder() {
    if (IsHaveUniversalOrder()) return GetAndRandomDishOrder();
    std::vector<OrderRef> open = GetAllCanCompleteOrders();
    return open.empty() ? nullptr : Random::Shared().Pick(open);
}

OrderRef OrderEntity::GetMostStepOrder() {
    // A universal order has no dish whose ingredients could be counted, so it is dealt with first.
    // Among equals below, the uppermost wins.
    if (IsHaveUniversalOrder()) return GetAndRandomDishOrder();
    std::vector<OrderRef> open = GetAllCanCompleteOrders();
    if (open.empty()) return nullptr;
    return *std::ranges::max_element(
        open, {}, [](const OrderRef& order) { return Config<DishConfig>().GetIngredients(order->Id).size(); });
}

void OrderEntity::FlipMenu() {
    OrderBubble::FlipMenu();
    OrderRoot->SetLocalPosition(OrderRoot->LocalPosition() - Vec3{20, 0});
}

// Dishes that come without a plate.

static const std::string BlueFlight = "PetSkill/Effect_UI_PetSkill_Blue";

void OrderEntity::ShowFlashProductByPet(Handle<SceneObject> source, OrderRef order, bool isOrganic, Callback callback) {
    ShowFlashProduct(PlaceOf(source, *this), order, isOrganic, [callback](Vec3, bool) {
        if (callback) callback();
    });
}

void OrderEntity::ShowFlashProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback) {
    FlyProduct(from, order, isOrganic, std::move(callback), false).Detach();
}

void OrderEntity::ShowFlashProductByTool(Handle<SceneObject> source, OrderRef order, bool isOrganic,
                                         OrderServed callback) {
    FlyProduct(PlaceOf(source, *this), order, isOrganic, std::move(callback), true).Detach();
}

Task<> OrderEntity::FlyProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback, bool isUniversal) {
    // Taken before the flight, like the place below, which the callback gets even if the order has
    // gone by then.
    order->IsDone = true;
    Vec3 place = order->Go->Position();
    co_await FlyEffect(BlueFlight, Root, from, order->Go);
    // The universal way is not waited for: the callback runs at the landing, while the order is
    // completed a little later.
    if (isUniversal)
        CompleteUniversalOrder(order, isOrganic).Detach();
    else
        CompleteOrder(order, isOrganic);
    if (callback) callback(place, false);
}

Task<> OrderEntity::CompleteUniversalOrder(OrderRef order, bool isOrganic) {
    // The order may have been cleared away during the flight.
    if (!order->Go) co_return;
    if (order->Go->ChildCount() > 0) order->Go->Child(0)->SetActive(false);
    Vec3 place = order->Go->Position();
    // The pause lets the effect cover the change; without an effect the order is completed at
    // once.
    if (co_await ShowEffect("Effect_UI_UniversalOrder", Root, KeepPlace::Local, place, 0.8f)) co_await Seconds(0.3);
    CompleteOrder(order, isOrganic);
}

Handle<SceneObject> OrderEntity::MakeUniversalDish() {
    if (UniversalDishGo) return UniversalDishGo->Instantiate(OrderRoot);
    Logger::Error(Format("The bubble of {0} has no picture for any dish: set UniversalDishGo", Name()));
    // An empty object stands in for the picture, because RecoverOrder needs one to place and to
    // hold.
    return SceneObject::Create("UniversalDish", OrderRoot);
}

void OrderEntity::RecoverOrderByTool(Handle<SceneObject> source, Callback callback) {
    TurnUniversal(PlaceOf(source, *this), std::move(callback)).Detach();
}

// From now on any dish will do.
Task<> OrderEntity::TurnUniversal(Vec3 from, Callback callback) {
    std::vector<OrderRef> orders = GetAllCanCompleteOrders();
    // Reserved orders are not open, so no plate can take one while its picture is being exchanged.
    // RevealUniversal releases them.
    for (const OrderRef& order : orders) order->IsBeReserved = true;
    co_await FlyEffect(BlueFlight, Root, from, Owner(), 0.1f);
    auto effect = co_await AssetsManager::Instance().LoadAssetAsync<Template>(
        "Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_RecoverOrder");
    // Orders whose object has gone during the waits are passed over.
    for (const OrderRef& order : orders)
        if (order->Go) RevealUniversal(order, effect).Detach();
    // As long as RevealUniversal waits, so that the callback comes when the new dishes show.
    co_await Seconds(0.4);
    if (callback) callback();
}

Task<> OrderEntity::RevealUniversal(OrderRef order, std::shared_ptr<Template> effect) {
    Handle<SceneObject> dish = MakeUniversalDish();
    // Comes before the hiding and the effect, because it moves the new dish to the place of the
    // old one, where the effect is to appear.
    order->RecoverOrder(-1, dish, true);
    dish->SetActive(false);
    if (Handle<SceneObject> shown = effect ? effect->Instantiate(Root) : nullptr) {
        shown->SetPosition(dish->Position());
        shown->DestroyAfter(0.4f);
    }
    co_await Seconds(0.4);
    TrySetActive(dish, true);
    order->IsBeReserved = false;
}

}  // namespace Game
