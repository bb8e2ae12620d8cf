// Dresses one figure of the heroine.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Engine.h"

namespace Game {

struct ClothingEntry;

class CharacterDressUpController {
public:
    explicit CharacterDressUpController(Handle<SceneObject>, int = 2048, bool = true) {}  // atlas size, frees old skins
    Task<> BuildCharacterByOutfit(const ClothingEntry&) {
        NotBuilt("CharacterDressUpController::BuildCharacterByOutfit");
        return {};
    }
    std::vector<const ClothingEntry*> InUseClothingItems() const {  // what she wears
        NotBuilt("CharacterDressUpController::InUseClothingItems");
        return {};
    }
};

}  // namespace Game
