// The life of what cooks: prepared, cooking, cooked or burning, burnt. The machine has no timers; the product starts
// them when it enters a state and fires a trigger when they run out. Content binds the two to each other: the kitchens'
// Cooking.txt is the example.
//
// Transitions nest: who enters a state may fire the next trigger at once, and that one ends first.
#pragma once

#include <vector>

#include "Engine/Stage/EventBinding.h"
#include "Game/Engine.h"

namespace Game {

enum class EffectType : int;

// 0 is the time before the machine has started.
ENUM(ProductState, Preparing = 1, Cooking = 2, WaitNext = 3, Cooked = 5, Burning = 6, Burnt = 7)

struct ProductStateTrigger {
    virtual ~ProductStateTrigger() = default;
};
struct ProductPreparingFinishedTrigger final : ProductStateTrigger {};
struct ProductCookTimerEndedTrigger final : ProductStateTrigger {
    explicit ProductCookTimerEndedTrigger(bool canBurnt) : CanBurnt(canBurnt) {}
    bool CanBurnt;
};
struct ProductBurningTimerEndedTrigger final : ProductStateTrigger {};
struct ProductBoosterUsedTrigger final : ProductStateTrigger {
    explicit ProductBoosterUsedTrigger(EffectType effect) : BoosterEffect(effect) {}
    EffectType BoosterEffect;
};
struct ProductIngredientTrigger final : ProductStateTrigger {
    explicit ProductIngredientTrigger(std::vector<int> ingredients) : Ingredients(std::move(ingredients)) {}
    std::vector<int> Ingredients;
};
struct ProductTappedTrigger final : ProductStateTrigger {};

// The trigger as one of the kinds above, or null.
template <class T>
const T* As(const ProductStateTrigger& trigger) {
    return dynamic_cast<const T*>(&trigger);
}

class AbstractProductStateMachine : public Component {
public:
    ProductState _initialState = ProductState::Preparing;
    std::vector<ProductState> ReadyToServeStates, CookingStates, ThrowToTrashStates, AcceptStates;

    ProductState InitialState() const { return _initialState; }
    ProductState CurrentState() const { return _currentState; }
    bool IsReadyToServe() const;
    bool IsAccepting() const;
    bool IsCooking() const;
    bool IsBurnt() const;

    bool FireTrigger(const ProductStateTrigger& trigger);  // true when the state is another one now
    void SetIgnoreNoBurnt(bool ignore) { _ignoreNoBurnt = ignore; }

protected:
    void OnStart() override;
    void Transit(ProductState state);
    virtual void CheckTransitions(const ProductStateTrigger& trigger) = 0;
    virtual void OnExitState(ProductState state) = 0;
    virtual void OnEnterState(ProductState state) = 0;
    virtual void OnStateChange(ProductState previous, ProductState next) = 0;

    bool _ignoreNoBurnt = false;

private:
    ProductState _currentState{};

    CLASS(AbstractProductStateMachine, Component, _initialState, ReadyToServeStates, CookingStates, ThrowToTrashStates,
          AcceptStates)
};

class DefaultProductStateMachine : public AbstractProductStateMachine {
public:
    EventBinding OnEnterPreparing, OnEnterCooking, OnExitCooking, OnEnterCooked, OnExitCooked, OnEnterBurning,
        OnExitBurning, OnEnterBurnt, OnExitBurnt, OnStateChanged;

protected:
    void CheckTransitions(const ProductStateTrigger& trigger) override;
    void OnExitState(ProductState state) override;
    void OnEnterState(ProductState state) override;
    void OnStateChange(ProductState previous, ProductState next) override;
    void EndBurning(bool canBeSaved);  // by a booster, which spends a use on it

    CLASS(DefaultProductStateMachine, AbstractProductStateMachine, OnEnterPreparing, OnEnterCooking, OnExitCooking,
          OnEnterCooked, OnExitCooked, OnEnterBurning, OnExitBurning, OnEnterBurnt, OnExitBurnt, OnStateChanged)
};

}  // namespace Game
