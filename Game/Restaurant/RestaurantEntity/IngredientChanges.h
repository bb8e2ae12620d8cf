// Small parts of pictures that other parts switch through their events.
#pragma once

#include <vector>

#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Restaurant/RestaurantEntity/Base/AbstractContainer.h"

namespace Game {

class HideGameobjectInWorking : public Component {
public:
    Handle<SceneObject> HideGO;
    Handle<AbstractContainer> WorkingSource;  // it comes back only when this is empty

    void HideGo();
    void ShowGo();
    CLASS(HideGameobjectInWorking, Component, HideGO, WorkingSource)
    OPERATIONS(HideGameobjectInWorking, HideGo, ShowGo)
};

struct IngredientOffset {
    int DependId = 0;
    bool IgnoreLv = false;
    std::vector<Vec3> Offsets;  // by the other ingredient's level
    RECORD(IngredientOffset, DependId, IgnoreLv, Offsets)
};

// An ingredient makes room for another one, once. Bound to OnAddIngredient of its picture.
class IngredientChangePos : public Component {
public:
    std::vector<IngredientOffset> OffsetDatas;
    Handle<SceneObject> MoveTarget;

    void ChangeGraph(int ingredientId);

private:
    std::vector<int> _accepts;

    CLASS(IngredientChangePos, Component, OffsetDatas, MoveTarget)
    OPERATIONS(IngredientChangePos, ChangeGraph)
};

struct IngredientChangeSprite {
    int TargetId = 0;
    std::vector<std::shared_ptr<Sprite>> Sprites;  // by its own level
    RECORD(IngredientChangeSprite, TargetId, Sprites)
};

// An ingredient looks different beside another one.
class IngredientChangeSprites : public Component {
public:
    int SelfId = 0;
    std::vector<IngredientChangeSprite> ChangeSpriteItems;
    Handle<SpriteRenderer> TargetSpriteRederer;
    bool IgnoreLevel = false;

    void ChangeSprites(int ingredientId);
    CLASS(IngredientChangeSprites, Component, SelfId, ChangeSpriteItems, TargetSpriteRederer, IgnoreLevel)
    OPERATIONS(IngredientChangeSprites, ChangeSprites)
};

}  // namespace Game
