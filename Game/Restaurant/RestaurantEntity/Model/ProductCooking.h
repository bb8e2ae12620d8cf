// What a device makes of the ingredients on a plate. The plate makes it; from then on it owns the cooking: its machine
// decides the states, its timer counts, and it reports to its place in the kitchen.
#pragma once

#include <vector>

#include "Game/Audio/SEManager.h"
#include "Game/Restaurant/RestaurantEntity/Model/CookerTimer.h"
#include "Game/Restaurant/RestaurantEntity/Model/Dependency.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductStateMachine.h"

namespace Game {

class ProductContainer;

// The first lesson at the stove doesn't keep the player waiting.
bool IsCookedInLesson(int deviceId);

class AbstractProductCooking : public Component {
public:
    // When this one is chosen: the device, the place in it, and what else must hold.
    int LinkedId = 0;
    int DependIndex = 0;  // from 1; 0: any place
    std::vector<Dependency> Dependencies;

    float NormalTimeScale = 1;  // of the animations of finished and burnt food
    float TimeScale = 1;        // how fast it cooks now

    virtual ProductState CurrentState() const = 0;
    virtual bool IsBurnt() const = 0;
    virtual bool IsReadyToServe() const = 0;
    virtual bool IsAccepting() const = 0;
    virtual bool IsCooking() const = 0;
    virtual bool FireTrigger(const ProductStateTrigger& trigger) = 0;
    virtual void Initialize(Handle<ProductContainer> container) = 0;

    CLASS(AbstractProductCooking, Component, LinkedId, DependIndex, Dependencies, NormalTimeScale)
};

class ProductCooking : public AbstractProductCooking {
public:
    Handle<AbstractProductStateMachine> StateMachine;
    Handle<CookerTimer> CookingTimer;
    bool HideCookingTimerObj = false;
    bool CantFlashWork = false;  // boosters don't change its speed
    bool IgnoreNoBurnt = false;
    bool IgnoreBurntFail = false;    // nobody hears that it burnt
    float DelayDestroyProduct = -1;  // seconds after which it is gone when burnt; -1: never
    Handle<SceneObject> WorkingSmokePs, BurntSmokePs, FlashPotGo;
    bool FlashPotRePlayTag = false;
    SoundEffect BurntSound = SoundEffect::MealBurnt;
    float DelayPlayBurntSound = -1;
    bool DestoryProductSoundCanNotStop = false;
    int BindingIngredientId = 0;
    bool UseDeviceWorkTime = false;

    int Level = 0;

    ProductState CurrentState() const override;
    bool IsBurnt() const override;
    bool IsReadyToServe() const override;
    bool IsAccepting() const override;
    bool IsCooking() const override;
    bool FireTrigger(const ProductStateTrigger& trigger) override;
    void Initialize(Handle<ProductContainer> container) override;
    virtual void InitGraph();

    int OverCookTime() const;  // seconds; 0: it can't burn
    float CookTime() const;    // seconds, of the present step
    bool CanBurnt() const;

    // The machine's events are bound to these.
    virtual void OnEnterPreparing();
    virtual void OnEnterCooking();
    virtual void OnExitCooking();
    virtual void OnEnterWaitNext();
    virtual void OnEnterCooked();
    virtual void OnEnterBurning();
    virtual void OnExitBurning();
    virtual void OnEnterBurnt();
    virtual void OnChangeState();

    void SpeedUp(float factor);                // a pet helps; only while it cooks
    void UpdateProductWorkSpeed();             // timer and animations follow TimeScale; also once the level goes on
    void SetProductRunningState(bool isStop);  // its device was switched

protected:
    virtual void UpdateBurntState();
    virtual void UpdateProductSpeed(bool isInit);
    virtual bool CheckNeedMove(Vec3& from, Vec3& to) const;

private:
    void UpdateFlowRate();
    void SpendFlashPot();
    Task<> PlayBurntSound();
    Task<> DelayDestroy();
    Handle<ProductContainer> _container;
    bool _isFlashWork = false, _hasSpentFlashPot = false;
    float _timeScaleAtStart = 1;
    SoundLoop _burntSound;  // stops with the food, unless it may not

    CLASS(ProductCooking, AbstractProductCooking, StateMachine, CookingTimer, HideCookingTimerObj, CantFlashWork,
          IgnoreNoBurnt, IgnoreBurntFail, DelayDestroyProduct, WorkingSmokePs, BurntSmokePs, FlashPotGo,
          FlashPotRePlayTag, BurntSound, DelayPlayBurntSound, DestoryProductSoundCanNotStop, BindingIngredientId,
          UseDeviceWorkTime)
    OPERATIONS(ProductCooking, OnEnterPreparing, OnEnterCooking, OnExitCooking, OnEnterWaitNext, OnEnterCooked,
               OnEnterBurning, OnExitBurning, OnEnterBurnt, OnChangeState)
};

}  // namespace Game
