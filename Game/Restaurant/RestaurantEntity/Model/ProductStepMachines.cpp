/*
 * Changes the default machine for food that needs more than one action. ProductStepMachine goes
 * back and forth between Cooking and WaitNext until its steps are done, and subclasses say which
 * trigger begins the next one. The other two react to ingredients, either by starting to cook or
 * by raising an event for the new look. What they don't handle goes on to the default transitions.
 */
#include "Game/Restaurant/RestaurantEntity/Model/ProductStepMachines.h"

#include "Game/Common/Utilities/ListExtensions.h"

namespace Game {

REGISTER_CLASS(MultipleStepProductStateMachine);
REGISTER_CLASS(SameIngredientMultipleStepProductStateMachine);
REGISTER_CLASS(MultipleAddedProductStateMachine);
REGISTER_CLASS(BurningAppendProductStateMachine);

namespace {

void Append(std::vector<int>& ids, const ProductStateTrigger& trigger) {
    if (auto* came = As<ProductIngredientTrigger>(trigger))
        ids.insert(ids.end(), came->Ingredients.begin(), came->Ingredients.end());
}

}  // namespace

void ProductStepMachine::CheckTransitions(const ProductStateTrigger& trigger) {
    // Stored before any transition, so handlers that run on entering a state already see the new
    // ids.
    Append(ingredients, trigger);
    if (CurrentState() == ProductState::Cooking && As<ProductCookTimerEndedTrigger>(trigger)) {
        _makeSound.Stop();
        // With three steps, the timer leads to WaitNext after steps 1 and 2. After step 3 the
        // trigger falls through to the default machine, which chooses Cooked or Burning. With no
        // settings the total is 0, and the food cooks in one go.
        if (CurrentStep < TotalStep()) return Transit(ProductState::WaitNext);
    } else if (CurrentState() == ProductState::WaitNext && BeginsNextStep(trigger)) {
        // Counted up before Transit, so whoever handles the entry into Cooking reads the new step.
        // Steps count from 1 and settings from 0: step 2 uses entry 1.
        ++CurrentStep;
        if (CurrentStep <= TotalStep()) {
            DeviceWorkingSound sound = StepFixedWorkTimes[static_cast<size_t>(CurrentStep - 1)].StepWorkingSound;
            _makeSound.Play(SoundEffectTypeExtensions::Convert2SoundEffect(sound));
        }
        return Transit(ProductState::Cooking);
    } else if (CurrentState() == ProductState::Burning && As<ProductBurningTimerEndedTrigger>(trigger)) {
        return EndBurning(true);  // whatever the product says: food of several steps can always be saved
    }
    DefaultProductStateMachine::CheckTransitions(trigger);
}

void ProductStepMachine::OnEnterState(ProductState state) {
    if (state == ProductState::WaitNext) return OnEnterWaitNext.Raise();
    DefaultProductStateMachine::OnEnterState(state);
}

bool MultipleStepProductStateMachine::BeginsNextStep(const ProductStateTrigger& trigger) const {
    return As<ProductIngredientTrigger>(trigger);
}
bool SameIngredientMultipleStepProductStateMachine::BeginsNextStep(const ProductStateTrigger& trigger) const {
    return As<ProductTappedTrigger>(trigger);
}

void MultipleAddedProductStateMachine::CheckTransitions(const ProductStateTrigger& trigger) {
    if (auto* came = As<ProductIngredientTrigger>(trigger)) {
        // Raised for every arrival, also when no set is complete.
        OnAddProduct.Raise();
        // Only the ids inside this trigger are compared, as nothing is collected here. The current
        // state isn't asked, so a match leads to Cooking from any state.
        for (const StartTrigger& set : std::vector(StartWorkIngredientId))
            if (ListExtensions::IsTrueContainsAll(came->Ingredients, set.StartTriggerIds))
                Transit(ProductState::Cooking);
    }
    DefaultProductStateMachine::CheckTransitions(trigger);
}

void BurningAppendProductStateMachine::CheckTransitions(const ProductStateTrigger& trigger) {
    Append(ingredients, trigger);
    bool isDone = CurrentState() == ProductState::Cooked || CurrentState() == ProductState::Burning;
    // The state stays as it is, and nothing here stops or restarts a burning timer.
    if (isDone && As<ProductIngredientTrigger>(trigger)) return OnTransition.Raise();
    DefaultProductStateMachine::CheckTransitions(trigger);
}

}  // namespace Game
