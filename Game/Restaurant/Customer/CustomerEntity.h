// A customer's visit from the door to the door: it walks in, says a word, orders, waits as long as its patience lasts,
// pays and goes, or goes angry. What it is made of has classes of its own: Visitor (walking and faces), Patience, Bill
// and Diner (orders and dishes).
#pragma once

#include "Game/Restaurant/Customer/Diner.h"

namespace Game {

// What a customer leaves at its seat.
struct LeaveExpenseData {
    Handle<CustomerSeat> Seat;
    float Gold = 0;  // the dishes
    float Tips = 0;
    bool IsGetPetEffect = false;
    float PetIncreasingOrdersPrice = 0;  // parts of the above that a pet added
    float PetIncreasingTips = 0;
};

struct CustomerArrival {
    Handle<CustomerSeat> Seat;
    Vec2 InitPos, LeavePos;
    std::shared_ptr<Game::LevelInfo> LevelInfo;
    MakeOrderDelegate CreateOrder;
    std::function<void(Handle<CustomerEntity>)> RecycleCallBack;
    bool IsForceInit = false;  // sits at once, with its bubble open
    std::vector<int> Dishes;   // none: it makes up its mind itself
};

class GuestLooks;

class CustomerEntity : public Diner {
public:
    int Id = 0;  // its kind, a row of the table

    void ChangeLooks(GuestLooks& looks);  // before a visit, so that it isn't the same person again
    virtual void Initialize(CustomerArrival arrival);
    virtual void Rest();      // back to the pool
    void OnUpdateCustomer();  // each frame, by the manager
    void CheckMenuImage();
    void OnGameOver();
    void TryForceSettlement();

    // What changes its patience, and how that looks.
    virtual void UpdateMood();  // one frame of waiting
    virtual void ChangeMoodStatus(EmotionStatus status, bool isForce);
    using Patience::RecoverMood;
    void RecoverMood(Vec3 from, int effectIndex);
    void CheckShowSoulFoodEffect();
    void IncreaseTipByPet(Handle<SceneObject> from, float percentage);
    void RecoverMoodEffectByPet(Handle<SceneObject> from, float percentage);
    void RecoverHeartEffectByPet(Handle<SceneObject> from, float hearts);
    void PauseMoodEffectByPet(Handle<SceneObject> from, float seconds);
    Task<> TriggerDemonSkill(float hearts);
    Task<> WolfScream(float factor);

protected:
    void OnCreate() override;
    std::string AnimationOf(EmotionStatus status) const override;
    void OnServed(Vec3 orderPosition, bool isPlayerTouch) override;
    void FinishOrder() override;
    virtual void OnFinishOrderHandler();
    virtual void LeaveExpense();
    virtual void FailToLeave();
    void ChangeCustomerMoveStatus(MoveStatus status);
    bool LosePatience();  // one frame of it; false: none is left
    void ReportFinishOrder();
    void ReportFailToLeave();

private:
    Task<> SitDown();
    void CheckMusicalPerformance();
    void UpdateMusicalPerformance();
    void CheckMoodGuide();
    void FlyGoalIcons();
    void Recycle();

    std::function<void(Handle<CustomerEntity>)> _recycleCallBack;
    bool _isForceInit = false;
    bool _isUseMusical = false;
    std::shared_ptr<SkeletonData> _drawn;  // as its kind is drawn

    CLASS(CustomerEntity, Component, Id, ChangeRate, InitMoodRate, Menu, SkeletonAni, TalkNodeTrans)
};

}  // namespace Game
