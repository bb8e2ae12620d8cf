// Food that takes more than one go: cooked in steps, started by a set of ingredients, or topped when it is done.
#pragma once

#include <vector>

#include "Game/Audio/SEManager.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductStateMachine.h"

namespace Game {

struct ProductStepSetting {
    float StepFixedWorkTime = -1;    // seconds; -1: a share of the device's time
    bool UseRealConfigTime = false;  // its whole time instead
    DeviceWorkingSound StepWorkingSound = DeviceWorkingSound::None;
    RECORD(ProductStepSetting, StepFixedWorkTime, UseRealConfigTime, StepWorkingSound)
};

// What cooks in steps, whatever begins the next one.
class ProductStepMachine : public DefaultProductStateMachine {
public:
    std::vector<ProductStepSetting> StepFixedWorkTimes;
    EventBinding OnEnterWaitNext;

    int CurrentStep = 1;
    std::vector<int> ingredients;  // all that came, in order
    int TotalStep() const { return static_cast<int>(StepFixedWorkTimes.size()); }

protected:
    void CheckTransitions(const ProductStateTrigger& trigger) override;
    void OnEnterState(ProductState state) override;
    virtual bool BeginsNextStep(const ProductStateTrigger& trigger) const = 0;

private:
    SoundLoop _makeSound;

    CLASS(ProductStepMachine, DefaultProductStateMachine, StepFixedWorkTimes, OnEnterWaitNext)
};

// The next ingredient begins the next step.
class MultipleStepProductStateMachine : public ProductStepMachine {
protected:
    bool BeginsNextStep(const ProductStateTrigger& trigger) const override;
    CLASS(MultipleStepProductStateMachine, ProductStepMachine)
};

// A tap does.
class SameIngredientMultipleStepProductStateMachine : public ProductStepMachine {
protected:
    bool BeginsNextStep(const ProductStateTrigger& trigger) const override;
    CLASS(SameIngredientMultipleStepProductStateMachine, ProductStepMachine)
};

struct StartTrigger {
    std::vector<int> StartTriggerIds;  // an id that stands twice must come twice
    RECORD(StartTrigger, StartTriggerIds)
};

// Cooks from the moment one of the sets arrives; also again, when it arrives later.
class MultipleAddedProductStateMachine : public DefaultProductStateMachine {
public:
    std::vector<StartTrigger> StartWorkIngredientId;
    EventBinding OnAddProduct;

protected:
    void CheckTransitions(const ProductStateTrigger& trigger) override;
    CLASS(MultipleAddedProductStateMachine, DefaultProductStateMachine, StartWorkIngredientId, OnAddProduct)
};

// Takes more ingredients when it is done; only its look changes.
class BurningAppendProductStateMachine : public DefaultProductStateMachine {
public:
    EventBinding OnTransition;
    std::vector<int> ingredients;

protected:
    void CheckTransitions(const ProductStateTrigger& trigger) override;
    CLASS(BurningAppendProductStateMachine, DefaultProductStateMachine, OnTransition)
};

}  // namespace Game
