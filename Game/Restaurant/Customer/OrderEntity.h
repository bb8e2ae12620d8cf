// The bubble over a customer: the dishes it wants, its patience, and what boosters and pets do about it. The bubble
// shows and calls back; the customer does the arithmetic.
//
// Results never hang on pictures: when an effect can't be shown, its callback runs at once.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Restaurant/Customer/OrderData.h"

namespace Game {

class MenuActivityScore;
class ProductHolder;
class RestaurantPKMenuSkill;
enum class PetSkillType : int;

using OrderRef = std::shared_ptr<OrderData>;
using OrderServed = std::function<void(Vec3 orderPosition, bool isPlayerTouch)>;

class OrderEntity : public Component {
public:
    ENUM_IN_CLASS(Status, Open, Hide)
    static constexpr float INTERVAL = 10;  // between two dishes

    Handle<SceneObject> Root;       // shown and hidden
    Handle<SceneObject> OrderRoot;  // the dishes, and plates that fly in
    Handle<CanvasImage> MenuBackground, LoaderBackground, ImgWarning;
    std::vector<std::shared_ptr<Sprite>> MenuBackgroundSprites, LoaderBackgroundSprites;  // normal, special
    Handle<CanvasSlider> LoadBar;
    Handle<SceneObject> LikeGo, HeartGo;  // goal icons fly from here
    Handle<SceneObject> BuffListLeft, BuffListRight;
    Handle<SceneObject> MusicalEffect, SlowDownTrans, RuthlessCustomer;
    std::shared_ptr<Template> CompleteGo, OrganicFoodEffectGo, UniversalDishGo;
    std::vector<std::shared_ptr<Template>> RecoverSatEffectGo;  // for one customer, for all
    float TipsMultiple = 1;

    std::vector<OrderRef> Orders;

    bool IsDone() const;          // nothing is left to wait for
    bool IsCanComplete() const;   // open, and some dish can still be served
    bool IsCompleteDone() const;  // every dish has arrived
    bool IsShowDone() const { return Orders.empty(); }
    bool IsOpening() const { return _status == Status::Open; }
    bool IsHaveUniversalOrder() const;

    // A new order: callback, Reset, AddOrder for each dish, UpdateLayout, InitMenuComplete.
    void Init(float height);
    void SetCompleteOrderCallBack(Callback callback) { _completeCallBack = std::move(callback); }
    virtual void Reset();
    void ResetOrders();
    virtual void AddOrder(int id, Handle<SceneObject> go);
    void UpdateLayout(bool init);
    virtual void InitMenuComplete() {}

    void ShowMenu(Callback callback = {}, bool isForceShow = false);  // forced: at once, and without the callback
    void HideMenu();
    virtual void ChangeMenuStatus(Status status);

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

    // Patience, as a share and in hearts.
    void UpdateMood(float share, int hearts);
    void ChangeMenuImage(int index);
    void FlipMenu();
    void ShowSlowDownEffect();

    // Pets' skills as icons beside the dishes. An icon is made when it is first asked for, also to hide it.
    Task<Handle<SceneObject>> TryChangeBuffState(PetSkillType type, bool show);
    Task<> ShowActivePetSkill(PetSkillType type, Handle<SceneObject> source,
                              std::function<void(Handle<SceneObject> icon)> callback = {});

    static Task<> ShowHalo(Handle<SceneObject> icon);  // for a second

    void ShowRecoverMoodAnimation(Vec3 target, int effectIndex, Callback callback);
    void ShowRecoverMoodByPet(Handle<SceneObject> source, Callback callback);
    void ShowRecoverMoodEffect();
    void CheckShowSoulFoodEffect(Callback callback);
    void ShowPauseMood(Handle<SceneObject> source, float seconds, Callback callback);
    void ShowIncreaseTipByPet(Handle<SceneObject> source, float value);
    void ShowFlashProductByPet(Handle<SceneObject> source, OrderRef order, bool isOrganic, Callback callback);
    void ShowFlashProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback);
    void ShowFlashProductByTool(Handle<SceneObject> source, OrderRef order, bool isOrganic, OrderServed callback);
    void RecoverOrderByTool(Handle<SceneObject> source, Callback callback);

    // What rides on the bubble: an event's badge, a duel's skill.
    Task<> CheckActivityScore(float initialShare);
    Task<> CheckRestaurantPKSkill();
    void CheckSettleFinishMenuActivityScore(int hearts);
    void CheckSettleFinishMenuResPKSkill();

    // Where a plate bends on its way from the bubble's middle to the dish: to one side or the other.
    static Vec3 ControlPoint(Vec2 bubble, Vec2 order, bool otherSide);

protected:
    void OnCreate() override;
    virtual void HideHolder(const OrderRef& order);
    virtual void RemoveOrder(const OrderRef& order);
    Handle<SceneObject> MakeUniversalDish();

private:
    void SetGamePause() { _tweener.Pause(); }
    void SetGameRun() { _tweener.Play(); }

    void FlyToOrder(Handle<ProductHolder> plate, OrderRef order, bool showOrganicFoodEffect, OrderServed completeCB,
                    bool isPlayerTouch);
    void ShowCompleted(OrderRef order, Handle<SceneObject> mark);
    void PlayCombo(int combo, Vec3 orderPosition);

    void CheckShowWarning(float share);
    void RestWarning();
    void CheckSmileyRankScoreState(int hearts);

    // An effect from one place to another; ends when it has arrived, at once when it can't be shown.
    Task<> Fly(std::string address, Vec3 from, Handle<SceneObject> to, float seconds = 0.3f, float burstSeconds = 0.4f);
    // Units: of the scene, or those in which the bubble is drawn.
    Task<Handle<SceneObject>> ShowEffect(std::string address, KeepPlace units, Vec3 at, float seconds);
    Vec3 BarPosition() const;
    Task<> FlyProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback, bool isUniversal);
    Task<> CompleteUniversalOrder(OrderRef order, bool isOrganic);
    Task<> TurnUniversal(Vec3 from, Callback callback);
    Task<> RevealUniversal(OrderRef order, std::shared_ptr<Template> effect);
    Task<> FlyRecoverMood(Vec3 from, std::shared_ptr<Template> effect, Callback callback);
    Task<> FlyRecoverMoodByPet(Vec3 from, Callback callback);
    Task<> ShowSoulFood(Callback callback);

    Status _status = Status::Hide;
    Callback _completeCallBack;
    Tween _popping;
    Tween _tweener;  // how long a pet holds the patience
    std::map<PetSkillType, Handle<SceneObject>> _buffs;
    Handle<MenuActivityScore> _activityScore;
    Handle<RestaurantPKMenuSkill> _resPKSkill;

    CLASS(OrderEntity, Component, Root, OrderRoot, MenuBackground, LoaderBackground, ImgWarning, MenuBackgroundSprites,
          LoaderBackgroundSprites, LoadBar, LikeGo, HeartGo, BuffListLeft, BuffListRight, MusicalEffect, SlowDownTrans,
          RuthlessCustomer, CompleteGo, OrganicFoodEffectGo, UniversalDishGo, RecoverSatEffectGo, TipsMultiple)
};

// A customer's bubbles open and close by their height.
Tween ScaleHeight(Handle<SceneObject> bubble, float to, float seconds);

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
