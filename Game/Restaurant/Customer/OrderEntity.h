// The bubble over a customer with the dishes that it wants: which of them takes a plate, how the plate gets there, and
// which are still missing.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Game/Common/TimeCore/Timer.h"
#include "Game/Restaurant/Customer/OrderBubble.h"
#include "Game/Restaurant/Customer/OrderData.h"

namespace Game {

class ProductHolder;

using OrderRef = std::shared_ptr<OrderData>;
using OrderServed = std::function<void(Vec3 orderPosition, bool isPlayerTouch)>;

class OrderEntity : public OrderBubble {
public:
    static constexpr float INTERVAL = 10;  // between two dishes

    Handle<SceneObject> OrderRoot;  // the dishes, and plates that fly in
    std::shared_ptr<Template> CompleteGo, OrganicFoodEffectGo, UniversalDishGo;
    float TipsMultiple = 1;

    std::vector<OrderRef> Orders;

    bool IsDone() const override;
    bool IsCanComplete() const;   // open, and some dish can still be served
    bool IsCompleteDone() const;  // every dish has arrived
    bool IsShowDone() const { return Orders.empty(); }
    bool IsHaveUniversalOrder() const;

    // A new order: callback, Reset, AddOrder for each dish, UpdateLayout, InitMenuComplete.
    void SetCompleteOrderCallBack(Callback callback) { _completeCallBack = std::move(callback); }
    virtual void Reset();
    void ResetOrders();
    virtual void AddOrder(int id, Handle<SceneObject> go);
    void UpdateLayout(bool init);
    virtual void InitMenuComplete() {}
    void FlipMenu() override;

    OrderRef CheckOrder(const ProductHolder& plate) const;  // the dish that would take it
    // The picture of the dish that takes the plate; absent when none does.
    virtual Handle<SceneObject> TryPayForTheOrder(Handle<ProductHolder> plate, bool showOrganicFoodEffect,
                                                  OrderServed completeCB);
    void PayForTheOrder(Handle<ProductHolder> plate, OrderRef order, bool showOrganicFoodEffect,
                        OrderServed completeCB);
    void CompleteOrder(OrderRef order, bool showOrganicFoodEffect);

    OrderRef GetRandomDishOrder();
    OrderRef GetAndRandomDishOrder();
    OrderRef GetMostStepOrder();
    std::vector<OrderRef> GetAllCanCompleteOrders() const;

    // Dishes that come without a plate, by pets and boosters.
    void ShowFlashProductByPet(Handle<SceneObject> source, OrderRef order, bool isOrganic, Callback callback);
    void ShowFlashProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback);
    void ShowFlashProductByTool(Handle<SceneObject> source, OrderRef order, bool isOrganic, OrderServed callback);
    void RecoverOrderByTool(Handle<SceneObject> source, Callback callback);

    // Where a plate bends on its way from the bubble's middle to the dish: to one side or the other.
    static Vec3 ControlPoint(Vec2 bubble, Vec2 order, bool otherSide);

protected:
    virtual void HideHolder(const OrderRef& order);
    virtual void RemoveOrder(const OrderRef& order);
    Handle<SceneObject> MakeUniversalDish();

private:
    void FlyToOrder(Handle<ProductHolder> plate, OrderRef order, bool showOrganicFoodEffect, OrderServed completeCB,
                    bool isPlayerTouch);
    void ShowCompleted(OrderRef order, Handle<SceneObject> mark);
    void PlayCombo(int combo, Vec3 orderPosition);
    Task<> FlyProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback, bool isUniversal);
    Task<> CompleteUniversalOrder(OrderRef order, bool isOrganic);
    Task<> TurnUniversal(Vec3 from, Callback callback);
    Task<> RevealUniversal(OrderRef order, std::shared_ptr<Template> effect);

    Callback _completeCallBack;

    CLASS(OrderEntity, Component, Root, OrderRoot, MenuBackground, LoaderBackground, ImgWarning, MenuBackgroundSprites,
          LoaderBackgroundSprites, LoadBar, LikeGo, HeartGo, BuffListLeft, BuffListRight, MusicalEffect, SlowDownTrans,
          RuthlessCustomer, CompleteGo, OrganicFoodEffectGo, UniversalDishGo, RecoverSatEffectGo, TipsMultiple)
};

// Hides its dishes under a cover every few seconds.
class MysteryOrderEntity : public OrderEntity {
public:
    float LoopInterval = 3;
    std::shared_ptr<Template> MysteryOrderGo;

    void Reset() override;
    void AddOrder(int id, Handle<SceneObject> go) override;
    void ChangeMenuStatus(Status status) override;

protected:
    void HideHolder(const OrderRef& order) override;
    void RemoveOrder(const OrderRef& order) override;

private:
    struct OrderGoGroup {
        Handle<SceneObject> Picture, Cover;
    };
    void ChangeDisplayObj();

    std::map<OrderRef, OrderGoGroup> _groups;
    bool _isShowing = true;
    TimerRef _timer;

    CLASS(MysteryOrderEntity, OrderEntity, LoopInterval, MysteryOrderGo)
};

// Takes any finished dish.
class UniversalOrderEntity : public OrderEntity {
public:
    using OrderEntity::AddOrder;
    void AddOrder(int position);
    CLASS(UniversalOrderEntity, OrderEntity)
};

}  // namespace Game
