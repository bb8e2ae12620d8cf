/*
 * Chooses the sprite of one ingredient from its own level, its device's level or both, and lets
 * the picture react to its neighbours. Initialize must run first, since it sets the levels and the
 * holder. The holder then calls AddIngredient on its pictures at every arrival.
 */
#include "Game/Restaurant/RestaurantEntity/Model/ProductIngredient.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(ProductIngredient);

void ProductIngredient::Initialize(bool isOrder, Handle<ProductHolder> holder) {
    _productHolder = holder;
    Level = Game::Level()->GetEntityLevel(LinkedId);
    // DeviceId 0 means no device, and the level is then 1.
    DeviceLevel = DeviceId ? Game::Level()->GetEntityLevel(DeviceId) : 1;
    OnInitialize.Raise(isOrder);
    InitGraph();
    if (isOrder) {
        // Cleared before the holder's first AddIngredient call, which would otherwise play it for
        // a dish in a bubble.
        AddSound = IngredientAddSound::None;
        return;
    }
    float factor;
    bool isDoneAtOnce;
    PersistentObjectLocator::Get<LevelInfo>().LevelBuffs.CheckFlashPotEnable(factor, isDoneAtOnce);
    if (isDoneAtOnce) TrySetActive(FlashPotGo, true);
}

void ProductIngredient::InitGraph() {
    // Only logged; the sprite is still looked up below.
    if (static_cast<int>(Sprites.size()) < Level)
        Logger::Error(Format("SpriteIngredientEntity ID {0} Level  Greater Than Sprites Length", LinkedId));
    if (Render) Render->Sprite = GetSprite();
    InitializeVisualsBelow(GetObject(), Level);
}

std::shared_ptr<Sprite> ProductIngredient::GetSprite() const {
    switch (ProductSprType) {
        case ProductSpriteType::CtrByIngredient: return AtLevel(Sprites, Level);
        case ProductSpriteType::CtrByDevice: return AtLevel(Sprites, DeviceLevel);
        case ProductSpriteType::CtrByIngredientAndDevice: return AtLevels(Sprites, Level, DeviceLevel);
    }
    return AtLevel(Sprites, 1);
}

void ProductIngredient::AddIngredient(int addIngredientId) {
    if (!_productHolder) return;
    // Raises for everything on the plate, not just the newcomer: with 1, 2 and 3 there, the
    // picture of 1 raises 2 and 3. Handlers therefore get the same id again at later arrivals. The
    // copy guards the loop against handlers that change the plate.
    for (int id : std::vector(_productHolder->Ingredients))
        if (id != LinkedId) OnAddIngredient.Raise(id);
    if (addIngredientId != LinkedId && std::ranges::count(RepulsionSeries, addIngredientId))
        TrySetActive(Render, false);
    // The exchange leaves None behind, so the sound belongs to the first call and isn't repeated
    // when other ingredients follow.
    PlaySound(SoundEffectTypeExtensions::Convert2SoundEffect(std::exchange(AddSound, IngredientAddSound::None)));
}

}  // namespace Game
