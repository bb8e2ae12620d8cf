/*
 * Three small components that change a picture when an event calls them: one hides and shows an
 * object, one shifts an object to make room, one swaps a sprite. Ids without an entry in their
 * lists change nothing.
 */
#include "Game/Restaurant/RestaurantEntity/IngredientChanges.h"

#include <algorithm>

#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

REGISTER_CLASS(HideGameobjectInWorking);
REGISTER_CLASS(IngredientChangePos);
REGISTER_CLASS(IngredientChangeSprites);

void HideGameobjectInWorking::HideGo() {
    TrySetActive(HideGO, false);
}
void HideGameobjectInWorking::ShowGo() {
    if (WorkingSource->IsEmpty()) TrySetActive(HideGO, true);
}

void IngredientChangePos::ChangeGraph(int ingredientId) {
    if (std::ranges::count(_accepts, ingredientId)) return;
    // Remembered before the lookup, so an id counts as handled even if it has no offset. Since
    // offsets add to the current position, a repeat would otherwise shift the target again.
    _accepts.push_back(ingredientId);
    auto offset = std::ranges::find(OffsetDatas, ingredientId, &IngredientOffset::DependId);
    if (offset == OffsetDatas.end()) return;
    int index = offset->IgnoreLv ? 0 : Level()->GetEntityLevel(ingredientId) - 1;
    if (!ListExtensions::IsInvalidIndex(offset->Offsets, index)) return;
    MoveTarget->SetLocalPosition(MoveTarget->LocalPosition() + offset->Offsets[static_cast<size_t>(index)]);
}

void IngredientChangeSprites::ChangeSprites(int ingredientId) {
    auto change = std::ranges::find(ChangeSpriteItems, ingredientId, &IngredientChangeSprite::TargetId);
    if (change == ChangeSpriteItems.end()) return;
    // The level is that of SelfId, not of the ingredient that has just come and chose the entry.
    int level = IgnoreLevel ? 1 : Level()->GetEntityLevel(SelfId);
    TargetSpriteRederer->Sprite = AtLevel(change->Sprites, level);
}

}  // namespace Game
