// Money at a seat. A finger that passes over it collects it, and only then does it count. A thief may be faster.
#pragma once

#include <functional>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/Customer/CustomerSeat.h"

namespace Game {

struct LeaveExpenseData;

class Expense : public Component {
public:
    static constexpr float BoundaryValue = 50;  // from here on it is big money
    static constexpr float ThiefWaitTime = 3;   // seconds

    Handle<SkeletalAnimation> SkeletonAnim;  // show1 to show4, idle1 to idle4
    Handle<SceneObject> GetEffect, IdleEffect;
    Handle<CanvasText> TextDishPrice, TextTipPrice;
    Handle<SceneObject> TextPrice;  // its children DishPrice and TipPrice rise
    Handle<SceneObject> TransTipPrice;
    Handle<SceneObject> OrganicFood;
    Handle<SceneObject> HandAnim;
    Handle<SceneObject> Center;  // pets aim at it

    float OrdersPrice = 0, Tips = 0;
    float PetIncreasingOrdersPrice = 0, PetIncreasingTips = 0;
    bool IsBigMoney = false;
    bool IsGet = false;       // collected or stolen
    bool IsReserved = false;  // no longer the player's to take

    using Report = std::function<void(Handle<Expense>)>;
    void Init(const LeaveExpenseData& data, Report createThief, Report remove);
    void OnUpdateExpense();  // each frame of a running level, by the manager
    void GetExpense(bool remove);
    void LoseExpense();
    void SetTips(bool show);
    void TargetedByThief() { _isHaveThief = true; }
    bool IsCanBeThiefTarget() const { return !_isHaveThief && _waitTime >= ThiefWaitTime; }
    int SeatIndex() const;

protected:
    void OnCreate() override;

private:
    void OnPointerEnter();
    void ShowAutoPickUp();
    bool TakeAway();  // false when it is gone already
    Task<> ShowTextTip();
    Task<> RiseAndFade(Handle<SceneObject> text);
    void CheckGuide();

    Handle<CustomerSeat> _seat;
    Report _createThief, _remove;
    float _waitTime = 0;
    bool _isHaveThief = false, _hasShowedTips = false;
    Tween _tweener;

    CLASS(Expense, Component, SkeletonAnim, GetEffect, IdleEffect, TextDishPrice, TextTipPrice, TextPrice,
          TransTipPrice, OrganicFood, HandAnim, Center)
};

class Thief : public Component {
public:
    Handle<SkeletalAnimation> Animation;  // Enter, Idle, Get1, Get2, Leave, Shock

    int SeatIndex = 0;

    void Initialize(Handle<Expense> expense, std::function<void(Handle<Thief>)> callback);
    void Leave(bool isAnimated);
    void FrightenAway();

protected:
    void OnUpdate() override;

private:
    Task<> Enter();
    Task<> GetExpense();
    Task<> GoAfter(std::string animation);
    void Vanish();
    static Task<> Steal(Handle<Expense> expense);

    Handle<Expense> _expense;
    std::function<void(Handle<Thief>)> _callback;
    float _curWaitTime = 0;
    bool _isWaiting = false;  // for the right moment to steal
    bool _isLeaving = false;

    CLASS(Thief, Component, Animation)
};

}  // namespace Game
