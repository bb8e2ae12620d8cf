/*
 * Puts the dressed heroine, or the light behind her, into a UI graph. Show hands the loaded figure
 * to a hidden holder, dresses it there and reveals it last. The graph may go during the load and
 * the holder during the dressing, so each is tested after that wait.
 */
#include "Game/DressUp/OutfitFigure.h"

#include <algorithm>

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

static constexpr float Units = 73, LightUnits = 70;  // design units in a unit

Task<bool> OutfitFigure::Show(Handle<UIGraph> place, const ClothingEntry& outfit) {
    Handle<SceneObject> heroine = co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
    if (!heroine) co_return false;
    if (!place) {
        heroine->Destroy();
        co_return false;
    }
    auto holder = new UIHolder(heroine);
    holder->SetUnits({Units, Units});
    holder->SetVisible(false);
    place->SetContent(holder);
    Handle<UIHolder> figure = holder;
    CharacterDressUpController dressing(heroine);
    if (outfit.IsOutfit()) {
        co_await dressing.BuildCharacterByOutfit(outfit);
    } else {
        co_await dressing.BuildCharacterByProfile();
        co_await dressing.PutOnClothing(outfit);
    }
    if (!figure) co_return false;
    figure->SetVisible(true);
    co_return true;
}

Task<> OutfitFigure::ShowLight(Handle<UIGraph> place, const ClothingEntry& outfit) {
    // The rarity is part of the prefab's name, so it is held to 1 to 3: 0 loads the light ending
    // in 1, and 5 the one ending in 3.
    const int light = std::clamp(outfit.Rarity, 1, 3);
    co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/Effects/Effect_UI_PetQuality_" + std::to_string(light) + ".prefab", place, LightUnits);
}

}  // namespace Game
