// What the heroine wears, and her looks. Staged is what another choice has pushed out: it comes back when its place is
// free again.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DressUp/Model/WornItems.h"

namespace Game {

class CharacterDressUpProfile : public PersistentScriptableObject {
public:
    std::vector<ClothingItem> InUseItems, StagedItems;
    std::vector<ClothingItem> PhotoItems;  // on the newspaper's photo in the album; none before it was taken

    void UpdateItems(std::vector<ClothingItem> inUseItems, std::vector<ClothingItem> stagedItems);  // others see it too
    // The first such record, or null.
    const ClothingItem* QueryUseItemById(int id) const;
    const ClothingItem* QueryStagedItemById(int id) const;
    const ClothingItem* QueryUseItemByCategory(const std::string& category) const;

    CLASS(CharacterDressUpProfile, PersistentScriptableObject, InUseItems, StagedItems, PhotoItems)
};

class CharacterCustomizationProfile : public PersistentScriptableObject {
public:
    std::vector<CustomizationItem> InUseItems, StagedItems;

    void UpdateItems(std::vector<CustomizationItem> inUseItems, std::vector<CustomizationItem> stagedItems);
    const CustomizationItem* QueryUseItemById(int id) const;
    const CustomizationItem* QueryUseItemByCategory(const std::string& category) const;
    const CustomizationItem* QueryStagedItemByCategory(const std::string& category) const;

    CLASS(CharacterCustomizationProfile, PersistentScriptableObject, InUseItems, StagedItems)
};

}  // namespace Game
