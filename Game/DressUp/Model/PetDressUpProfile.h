// What the pets wear, all of them together; each record names its pet.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DressUp/Model/WornItems.h"

namespace Game {

class PetDressUpProfile : public PersistentScriptableObject {
public:
    std::vector<PetClothingItem> InUseItems, StagedItems;

    // Others see it if that pet lives at home.
    void UpdateItems(int petId, const std::vector<PetClothingItem>& inUseItems,
                     const std::vector<PetClothingItem>& stagedItems);
    std::vector<PetClothingItem> QueryUseItemsByPetId(int petId);  // first puts on what every pet has got by now
    std::vector<PetClothingItem> QueryStagedItemsByPetId(int petId) const;
    void RevisePetClothing();

    CLASS(PetDressUpProfile, PersistentScriptableObject, InUseItems, StagedItems)
};

}  // namespace Game
