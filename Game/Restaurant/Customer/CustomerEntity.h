// A customer: walks in, says a word, orders, waits as long as its patience lasts, pays and goes, or goes angry. It is
// used again for the next visit of its kind, and what began in one visit must not act in the next: take Visit() before
// a wait and compare it afterwards.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/Customer/CustomerSeat.h"
#include "Game/Restaurant/Customer/OrderEntity.h"

namespace Game {

class CustomerEntity;
class ProductHolder;
struct LevelInfo;

ENUM(MoveStatus, None, Entering, Waiting, Leaving, WaitLeaving)
ENUM(EmotionStatus, Standby, Happy, Veryhappy, Unhappy, Angry)  // also the names of the animations

// What a customer leaves at its seat.
struct LeaveExpenseData {
    Handle<CustomerSeat> Seat;
    float Gold = 0;  // the dishes
    float Tips = 0;
    bool IsGetPetEffect = false;
    float PetIncreasingOrdersPrice = 0;  // parts of the above that a pet added
    float PetIncreasingTips = 0;
};

// Keeps a customer's patience from running. It lets go at the end of its scope and counts for this visit only.
class MoodHold {
public:
    MoodHold() = default;
    explicit MoodHold(Handle<CustomerEntity> customer);
    MoodHold(MoodHold&& other) noexcept;
    MoodHold& operator=(MoodHold&& other) noexcept;
    ~MoodHold() { Release(); }
    void Release();

private:
    Handle<CustomerEntity> _customer;
    int _visit = 0;
};

// Makes the picture of a dish: its id, its place in the order, where it belongs.
using MakeOrderDelegate = std::function<Handle<SceneObject>(int dishId, int index, Handle<SceneObject> parent)>;

struct CustomerArrival {
    Handle<CustomerSeat> Seat;
    Vec2 InitPos, LeavePos;
    std::shared_ptr<Game::LevelInfo> LevelInfo;
    MakeOrderDelegate CreateOrder;
    std::function<void(Handle<CustomerEntity>)> RecycleCallBack;
    bool IsForceInit = false;  // sits at once, with its bubble open
    std::vector<int> Dishes;   // none: it makes up its mind itself
};

class CustomerEntity : public Component {
public:
    static constexpr float NormalSpeed = 5.8f;
    static constexpr int HeartNormalNum = 5, HeartMaxNum = 10;

    int Id = 0;  // its kind, a row of the table
    float ChangeRate = 1;
    float InitMoodRate = 1;
    Handle<OrderEntity> Menu;
    Handle<SkeletalAnimation> SkeletonAni;
    Handle<SceneObject> TalkNodeTrans;  // its child Root has a child Text

    Handle<CustomerSeat> SeatInfo;
    float CardinalRate = 1;       // of its patience; 0 while a dish is on its way by itself
    float MaxMood = 0, Mood = 0;  // seconds of patience
    bool IsIncreaseTipByPet = false;
    float PetIncreasingTipsMultiple = 0;
    float OrdersPrice = 0;
    float PetIncreasingOrdersPrice = 0;

    virtual void Initialize(CustomerArrival arrival);
    virtual void Rest();      // back to the pool
    void OnUpdateCustomer();  // each frame, by the manager
    int Visit() const { return _visit; }

    MoveStatus GetMoveStatus() const { return _moveStatus; }
    EmotionStatus GetEmotion() const { return _emotionStatus; }
    bool IsWaiting() const { return _moveStatus == MoveStatus::Waiting; }
    bool IsWaitLeaving() const { return _moveStatus == MoveStatus::WaitLeaving; }
    bool IsCanComplete() const;  // waits, and some dish can still be served
    virtual bool IsCanRole() const;
    bool IsUniversalMenu() const;
    int SeatIndex() const;
    std::vector<int> GetOrderIdWithDispGroup(int dishGroup) const;
    std::vector<OrderRef> GetAllCanCompleteOrders() const;
    virtual int GetPayForPriority() const;  // the lowest is served first

    // Patience.
    float MoodUnit() const;  // seconds for one heart
    float MoodRate() const { return MaxMood > 0 ? Mood / MaxMood : 0; }
    int HeartSumNum() const;
    int SettleHeartNum() const;  // hearts left, a begun one counts
    bool IsUpdateMood() const { return _holds < 1; }
    virtual void UpdateMood();
    virtual void ChangeMoodStatus(EmotionStatus status, bool isForce);
    void RelieveLimit();
    void RecoverMood();
    void RecoverMood(Vec3 from, int effectIndex);
    void ReduceMood(float hearts);
    void ModifyMood(float factor);
    void ChangeExtraRate(float percentage);
    void CheckShowSoulFoodEffect();
    void IncreaseTipByPet(Handle<SceneObject> from, float percentage);
    void RecoverMoodEffectByPet(Handle<SceneObject> from, float percentage);
    void RecoverHeartEffectByPet(Handle<SceneObject> from, float hearts);
    void PauseMoodEffectByPet(Handle<SceneObject> from, float seconds);
    Task<> TriggerDemonSkill(float hearts);
    Task<> WolfScream(float factor);

    // Serving.
    OrderRef TryReserveTheOrder(Handle<ProductHolder> plate);
    virtual Handle<SceneObject> TryPayForTheOrder(Handle<ProductHolder> plate);  // the dish's picture if it takes it
    void PayForTheOrder(Handle<ProductHolder> plate, OrderRef order);
    void UniversalFood(Handle<SceneObject> from);
    void RecoverOrder(Handle<SceneObject> from);
    Task<> ServerRandomOrder(Vec3 from);
    void ForceCompleteOrder(OrderRef order);

    void FlipMenu();
    void CheckMenuImage();
    void OnGameOver();
    void TryForceSettlement();

protected:
    friend class MoodHold;
    void OnCreate() override;
    virtual void GenerateOrder();
    virtual void LeaveExpense();
    virtual void FailToLeave();
    virtual void FinishOrder();
    virtual void OnFinishOrderHandler();
    void InitMenu(const std::vector<int>& dishes);
    void ChangeMenu(const std::vector<int>& dishes);  // a further order of the same visit
    void ChangeCustomerMoveStatus(MoveStatus status);
    void ForceChangeMoveStatus(MoveStatus status) { _moveStatus = status; }
    void PayBill(int dishId);
    void PlayStandby();
    virtual std::string AnimationOf(EmotionStatus status) const { return EnumName(status); }
    void PlayEmotion(EmotionStatus status);  // a forced one lasts until it has played once
    bool LosePatience();                     // one frame of it; false: none is left
    void ReportFinishOrder();
    void ReportFailToLeave();

    // Money.
    struct Tip {
        float Sum = 0, PetPart = 0;
    };
    Tip CalculateTip(float share) const;  // of what it would give at best
    bool AddLikeBonus();                  // of a pet, for a happy customer; false: there is none

    std::shared_ptr<Game::LevelInfo> _levelInfo;
    MoveStatus _moveStatus = MoveStatus::None;
    EmotionStatus _emotionStatus = EmotionStatus::Standby;
    bool _isForceEmotion = false;

private:
    float GetWaitTime() const;
    void UpdatePosition();
    void CalculateDirection();
    void ChangeOffset(bool isSeated);
    void Recycle();
    Task<> ArrivalSeat();
    Task<> CheckShowTalk();
    Task<> CheckShowMenuEffect();
    Task<> ShowPetSkillIcons();
    void CheckGuide();
    void CheckMoodGuide();

    void InitOrders(const std::vector<int>& dishes);
    void CheckOrderStatus();
    void CompleteOrder();
    void AfterPayForTheOrder(Vec3 orderPosition, bool isPlayerTouch);
    OrderServed Served();  // patience stands still until the dish is there
    void SettleHeart();
    void CheckFlyGoalTarget();

    // An action for the end of an effect. Patience stands still until then, and another visit hears nothing of it.
    Callback Afterwards(Callback action);
    void RaiseMood(float seconds);
    void SlowDown(float percentage);
    void CheckExtraRate();
    void CheckUseMusicalPerformance();
    void UpdateUseMusicalPerformance();
    void PauseAnimation();
    void ReplayAnimation();

    int _visit = 0;
    int _holds = 0;  // of this visit
    MakeOrderDelegate _createOrder;
    std::function<void(Handle<CustomerEntity>)> _recycleCallBack;
    bool _isForceInit = false;
    bool _isUseMusical = false;
    bool _isFlipped = false;
    float _speed = NormalSpeed;  // units a second, below 0 to the left
    float _targetPosX = 0;
    float _extraRate = 0;
    Vec2 _leavePos;

    CLASS(CustomerEntity, Component, Id, ChangeRate, InitMoodRate, Menu, SkeletonAni, TalkNodeTrans)
};

}  // namespace Game
