// One of several boxes is chosen, and what it holds goes along with the next serving of another one.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"

namespace Game {

struct MultipleChoiceState {
    Handle<SceneObject> SelectedObj, IdleObj;
    RECORD(MultipleChoiceState, SelectedObj, IdleObj)
};

class MultipleChoiceContainer : public Component {
public:
    std::vector<Handle<IngredientContainer>> SelectItems;
    std::vector<MultipleChoiceState> MultipleChoiceStates;
    Handle<SkeletalAnimation> WorkTag;  // idle, work

    void OnSelect(int number);  // from 1; 0: none
    void ResetSelect() { OnSelect(0); }
    // Bound to the other box's ClickEventAfterServe, with that box.
    void GetSelectIngredients(Handle<SceneObject> container);

private:
    int _selectId = -1;

    CLASS(MultipleChoiceContainer, Component, SelectItems, MultipleChoiceStates, WorkTag)
    OPERATIONS(MultipleChoiceContainer, OnSelect, ResetSelect, GetSelectIngredients)
};

}  // namespace Game
