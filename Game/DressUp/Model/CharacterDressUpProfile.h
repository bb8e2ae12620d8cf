// What the heroine wears, and her looks.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DressUp/Model/WornItems.h"

namespace Game {

class CharacterDressUpProfile : public PersistentScriptableObject {
public:
    std::vector<ClothingItem> InUseItems;
    CLASS(CharacterDressUpProfile, PersistentScriptableObject, InUseItems)
};

class CharacterCustomizationProfile : public PersistentScriptableObject {
public:
    std::vector<CustomizationItem> InUseItems;
    CLASS(CharacterCustomizationProfile, PersistentScriptableObject, InUseItems)
};

}  // namespace Game
