/*
 * Runs the states of cooking food. A trigger enters through FireTrigger, CheckTransitions decides
 * by the current state whether it means anything, and Transit performs the change and raises the
 * bound events. Triggers that don't fit the state are ignored.
 */
#include "Game/Restaurant/RestaurantEntity/Model/ProductStateMachine.h"

#include <algorithm>

#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

REGISTER_CLASS(DefaultProductStateMachine);

// This and the next three look the current state up in lists set from outside, so one state may
// count for several: food can be ready to serve while it is burning.
bool AbstractProductStateMachine::IsReadyToServe() const {
    return std::ranges::count(ReadyToServeStates, _currentState) > 0;
}
bool AbstractProductStateMachine::IsAccepting() const {
    return std::ranges::count(AcceptStates, _currentState) > 0;
}
bool AbstractProductStateMachine::IsCooking() const {
    return std::ranges::count(CookingStates, _currentState) > 0;
}
bool AbstractProductStateMachine::IsBurnt() const {
    return std::ranges::count(ThrowToTrashStates, _currentState) > 0;
}

void AbstractProductStateMachine::OnStart() {
    // Goes through Transit so that the events of the first state are raised as well.
    Transit(_initialState);
}

bool AbstractProductStateMachine::FireTrigger(const ProductStateTrigger& trigger) {
    ProductState before = _currentState;
    CheckTransitions(trigger);
    // Compares the ends only, so a transition from Cooking to Cooking again gives false.
    return _currentState != before;
}

void AbstractProductStateMachine::Transit(ProductState state) {
    ProductState previous = _currentState;
    OnExitState(previous);
    // Must be set before OnEnterState, whose handlers may fire the next trigger. If entering
    // Preparing finishes it at once, the inner change to Cooking reports first, and the outer one
    // then reports from 0 to Cooking.
    _currentState = state;
    OnEnterState(state);
    OnStateChange(previous, _currentState);  // which may be a later one by now
}

void DefaultProductStateMachine::CheckTransitions(const ProductStateTrigger& trigger) {
    switch (CurrentState()) {
        case ProductState::Preparing:
            if (As<ProductPreparingFinishedTrigger>(trigger)) Transit(ProductState::Cooking);
            break;
        case ProductState::Cooking:
            // Food that can burn gets the Burning state as a last respite; its own timer decides
            // about Burnt.
            if (auto* ended = As<ProductCookTimerEndedTrigger>(trigger))
                Transit(ended->CanBurnt ? ProductState::Burning : ProductState::Cooked);
            break;
        case ProductState::Burning:
            if (As<ProductBurningTimerEndedTrigger>(trigger)) {
                EndBurning(!_ignoreNoBurnt);
            } else if (auto* booster = As<ProductBoosterUsedTrigger>(trigger)) {
                // A booster used now saves the food even if _ignoreNoBurnt is set, and no buff is
                // charged here.
                if (booster->BoosterEffect == EffectType::NoBurnt) Transit(ProductState::Cooked);
            }
            break;
        default: break;
    }
}

void DefaultProductStateMachine::EndBurning(bool canBeSaved) {
    LevelBuffData& buffs = PersistentObjectLocator::Get<LevelInfo>().LevelBuffs;
    // When the food can't be saved, the buff isn't even asked for.
    if (!canBeSaved || !buffs.CheckBuffEnable(EffectType::NoBurnt)) return Transit(ProductState::Burnt);
    Transit(ProductState::Cooked);
    // Reached only after a rescue, so burnt food costs no use.
    if (!buffs.CheckMaxNoBurntEnable()) buffs.CostBuff(EffectType::NoBurnt, true);
}

void DefaultProductStateMachine::OnExitState(ProductState state) {
    if (state == ProductState::Cooking) OnExitCooking.Raise();
}

void DefaultProductStateMachine::OnEnterState(ProductState state) {
    switch (state) {
        case ProductState::Preparing: return OnEnterPreparing.Raise();
        case ProductState::Cooking: return OnEnterCooking.Raise();
        case ProductState::Cooked: return OnEnterCooked.Raise();
        case ProductState::Burning: return OnEnterBurning.Raise();
        case ProductState::Burnt: return OnEnterBurnt.Raise();
        // ProductStepMachine catches this state and raises its own event.
        case ProductState::WaitNext: break;
    }
}

void DefaultProductStateMachine::OnStateChange(ProductState, ProductState) {
    OnStateChanged.Raise();
}

}  // namespace Game
