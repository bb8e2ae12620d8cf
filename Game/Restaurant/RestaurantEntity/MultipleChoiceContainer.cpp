/*
 * Turns a choice counted from 1 into the index _selectId, which switches the pictures and later
 * decides whose ingredients are added to another box. Choosing an absent or inactive item changes
 * nothing, so the earlier choice stays.
 */
#include "Game/Restaurant/RestaurantEntity/MultipleChoiceContainer.h"

#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/ListExtensions.h"

namespace Game {

REGISTER_CLASS(MultipleChoiceContainer);

void MultipleChoiceContainer::OnSelect(int number) {
    int index = number - 1;
    if (index >= 0 && (!ListExtensions::IsInvalidIndex(SelectItems, index) ||
                       !SelectItems[static_cast<size_t>(index)]->IsActiveAndEnabled())) {
        Log::Info("点击了未解锁的食材！");
        return;
    }
    // Number 0 gives -1, nothing chosen, and every state then shows its IdleObj. Number 2 gives 1,
    // so just the second state shows its SelectedObj.
    _selectId = std::max(index, -1);
    for (int i = 0; i < static_cast<int>(MultipleChoiceStates.size()); ++i) {
        const MultipleChoiceState& state = MultipleChoiceStates[static_cast<size_t>(i)];
        TrySetActive(state.IdleObj, i != _selectId);
        TrySetActive(state.SelectedObj, i == _selectId);
    }
    if (WorkTag) WorkTag->PlaySkeletonAnim(_selectId == -1 ? "idle" : "work", true);
}

void MultipleChoiceContainer::GetSelectIngredients(Handle<SceneObject> container) {
    auto box = container ? container->Get<IngredientContainer>() : nullptr;
    if (_selectId == -1 || !box || !box->NeedExteraIngredients) return;
    box->SetAdditionalIngredients(SelectItems[static_cast<size_t>(_selectId)]->Ingredients());
}

}  // namespace Game
