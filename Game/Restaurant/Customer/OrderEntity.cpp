#include "Game/Restaurant/Customer/OrderEntity.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductEntityTypeConfig.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(OrderEntity);

constexpr int FlyingPlateOrder = 105;  // above the dishes of the bubble

Tween ScaleHeight(Handle<SceneObject> bubble, float to, float seconds) {
    return Tween::To<float>(
        bubble.Life(), [bubble] { return bubble->LocalScale().Y; },
        [bubble](float now) {
            Vec3 scale = bubble->LocalScale();
            bubble->SetLocalScale(Vec3{scale.X, now, scale.Z});
        },
        to, seconds);
}

void OrderEntity::OnCreate() {
    Messages().RegisterMessage(MessageKey::LevelManager_GamePause, this, &OrderEntity::SetGamePause);
    Messages().RegisterMessage(MessageKey::LevelManager_GameRunning, this, &OrderEntity::SetGameRun);
}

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
    for (auto& [type, icon] : _buffs) TrySetActive(icon, false);
    for (auto& mark : {MusicalEffect, SlowDownTrans, RuthlessCustomer}) TrySetActive(mark, false);
}

void OrderEntity::ResetOrders() {
    TrySetActive(LikeGo, LevelManager::Instance()->LevelGoal() == LevelGoal::Like);
    OrderRoot->DestroyChildren();
    Orders.clear();
    _popping.Kill();
    Root->SetLocalScale(Vec3{1, 0, 1});
    Root->SetActive(true);
    ChangeMenuStatus(Status::Hide);
    RestWarning();
    TryChangeBuffState(PetSkillType::PauseCustomerMood, false).Detach();
    _tweener.Kill();
}

void OrderEntity::AddOrder(int id, Handle<SceneObject> go) {
    Orders.push_back(std::make_shared<OrderData>(id, go, false));
}

// Up to three dishes stand one above the other around the middle.
void OrderEntity::UpdateLayout(bool init) {
    auto half = [this](size_t order) { return Orders[order]->RectTrans->Height() * 0.5f; };
    if (Orders.size() == 1) {
        Orders[0]->UpdatePos(0, init);
    } else if (Orders.size() == 2) {
        float middle = half(0) + half(1) + INTERVAL * 0.5f;
        Orders[0]->UpdatePos(middle - half(0), init);
        Orders[1]->UpdatePos(half(1) - middle, init);
    } else if (Orders.size() == 3) {
        Orders[0]->UpdatePos(half(0) + half(1) + INTERVAL, init);
        Orders[1]->UpdatePos(0, init);
        Orders[2]->UpdatePos(-(half(1) + half(2) + INTERVAL), init);
    }
    // The bubble is as high as what it holds: its dishes, or the patience beside them.
    float dishes = -INTERVAL;
    for (const OrderRef& order : Orders) dishes += order->RectTrans->Height() + INTERVAL;
    float content = std::max(dishes, LoaderBackground ? LoaderBackground->GetRect().Height() : 0);
    for (const auto& image : {MenuBackground, ImgWarning})
        if (image) image->GetRect().SetHeight(content + 4 * INTERVAL);
}

void OrderEntity::ChangeMenuStatus(Status status) {
    _status = status;
}

void OrderEntity::ShowMenu(Callback callback, bool isForceShow) {
    Root->SetActive(true);
    PlaySound(SoundEffect::ShowOrder);
    _popping.Kill();
    if (isForceShow) {
        Vec3 scale = Root->LocalScale();
        Root->SetLocalScale(Vec3{scale.X, 1, scale.Z});
        ChangeMenuStatus(Status::Open);
        return;
    }
    _popping = Sequence(this)
                   .Append(ScaleHeight(Root, 0.93f, 0.05f))
                   .Append(ScaleHeight(Root, 1.05f, 0.05f))
                   .Append(ScaleHeight(Root, 0.98f, 0.05f))
                   .Call([this] { ChangeMenuStatus(Status::Open); })
                   .Append(ScaleHeight(Root, 1, 0.05f))
                   .Start();
    _popping.OnComplete(std::move(callback));
}

void OrderEntity::HideMenu() {
    _popping.Kill();
    _popping = ScaleHeight(Root, 0, 0.1f);
    _popping.OnComplete([root = Root] { root->SetActive(false); });
    TryChangeBuffState(PetSkillType::AddTips, false).Detach();
    ChangeMenuStatus(Status::Hide);
}

OrderRef OrderEntity::CheckOrder(const ProductHolder& plate) const {
    for (const OrderRef& order : Orders)
        if (order->IsCanComplete() && (order->IsUniversal || order->Id == plate.DishId)) return order;
    return nullptr;
}

Handle<SceneObject> OrderEntity::TryPayForTheOrder(Handle<ProductHolder> plate, bool showOrganicFoodEffect,
                                                   OrderServed completeCB) {
    OrderRef order = CheckOrder(*plate);
    if (!order) return nullptr;
    FlyToOrder(plate, order, showOrganicFoodEffect, std::move(completeCB), true);
    return order->Go;
}

void OrderEntity::PayForTheOrder(Handle<ProductHolder> plate, OrderRef order, bool showOrganicFoodEffect,
                                 OrderServed completeCB) {
    if (order) FlyToOrder(plate, order, showOrganicFoodEffect, std::move(completeCB), false);
}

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
    order->IsDone = true;
    if (std::ranges::count(Config<ProductEntityTypeConfig>().MenuTypeEntityDishGroups, plate->DishGroupId))
        plate->InitIngredients(true);

    Handle<SceneObject> copy = plate->GetObject().CloneLook(plate->GetObject().Parent());
    copy->Add<ProductHolder>()->CheckAndCreatePlate(order->Id);
    copy->SetParent(OrderRoot, KeepPlace::World);
    auto sorting = copy->GetOrAdd<SortingGroup>();
    if (auto frame = order->Go->Get<SortingGroup>()) sorting->SortingLayer = frame->SortingLayer;
    sorting->SortingOrder = FlyingPlateOrder;

    Vec3 target = order->Go->Position();
    SmoothPath path({copy->Position(), ControlPoint(GetObject().Position().XY(), target.XY(), Random::Shared().Coin()),
                     Vec3(target.XY())});
    Vec3 size = copy->LocalScale();
    Vec3 dishSize = order->Go->ChildCount() > 0 ? order->Go->Child(0)->LocalScale() : size;
    Tween::FromTo<float>(this, 0, 1, 0.2f, [copy, path, size, dishSize](float way) {
        if (!copy) return;
        copy->SetPosition(path.At(way));
        copy->SetLocalScale(Lerp(size, dishSize, way));
    }).OnComplete([=, this] {
        if (copy) copy->Destroy();
        CompleteOrder(order, showOrganicFoodEffect);
        if (completeCB) completeCB(target, isPlayerTouch);
    });
}

void OrderEntity::CompleteOrder(OrderRef order, bool showOrganicFoodEffect) {
    if (!std::ranges::count(Orders, order)) return;  // the customer has another order by now
    Vec3 place = order->Go->Position();
    HideHolder(order);
    auto put = [&order](const std::shared_ptr<Template>& picture) {
        Handle<SceneObject> made = picture ? picture->Instantiate(order->Go) : nullptr;
        if (made) made->SetLocalPosition({});
        return made;
    };
    Handle<LevelManager> level = LevelManager::Instance();
    if (showOrganicFoodEffect || level->LevelInfo()->LevelBuffs.CheckBuffEnable(EffectType::OrganicFood))
        if (auto effect = put(OrganicFoodEffectGo)) effect->DestroyAfter(0.4f);
    ShowCompleted(order, put(CompleteGo));

    Messages().DispatchMessage(MessageKey::OrderEntity_CompleteOrder, place);
    PlayCombo(level->CurComboLv(), place);  // which counts this dish since the message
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
    Sequence(this)
        .Append(scale(1.2f, 0.15f))
        .Append(scale(0.9f, 0.1f))
        .Append(scale(0, 0.05f))
        .Start()
        .OnComplete([this, order] {
            if (!std::ranges::count(Orders, order)) return;
            if (LevelManager::Instance()->LevelGoal() == LevelGoal::Dish)
                Messages().DispatchMessage(MessageKey::OrderEntity_CompleteOrderEnd, order->Go, true, 1);
            RemoveOrder(order);
            if (Callback callback = _completeCallBack) callback();
        });
}

void OrderEntity::PlayCombo(int combo, Vec3 orderPosition) {
    int sound = (combo - 1) % 8 + 1;
    if (auto effect = EnumValue<SoundEffect>("Combo" + std::to_string(sound))) PlaySound(*effect);
    Messages().DispatchMessage(MessageKey::ComboPlayControl_ShowCombo, Vec3(orderPosition.XY() + Vec2{1.2f, 0.2f}),
                               combo);
}

void OrderEntity::HideHolder(const OrderRef& order) {
    if (order->Go->ChildCount() > 0) order->Go->Child(0)->SetActive(false);
}

void OrderEntity::RemoveOrder(const OrderRef& order) {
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
    open[0]->Id = LevelManager::Instance()->LevelInfo()->GenerateRandomDish(-1);
    return open[0];
}

OrderRef OrderEntity::GetRandomDishOrder() {
    if (IsHaveUniversalOrder()) return GetAndRandomDishOrder();
    std::vector<OrderRef> open = GetAllCanCompleteOrders();
    return open.empty() ? nullptr : Random::Shared().Pick(open);
}

OrderRef OrderEntity::GetMostStepOrder() {
    if (IsHaveUniversalOrder()) return GetAndRandomDishOrder();
    std::vector<OrderRef> open = GetAllCanCompleteOrders();
    if (open.empty()) return nullptr;
    return *std::ranges::max_element(
        open, {}, [](const OrderRef& order) { return Config<DishConfig>().GetIngredients(order->Id).size(); });
}

}  // namespace Game
