// What the pets wear.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DressUp/Model/WornItems.h"

namespace Game {

class PetDressUpProfile : public PersistentScriptableObject {
public:
    std::vector<PetClothingItem> QueryUseItemsByPetId(int petId);

    CLASS(PetDressUpProfile, PersistentScriptableObject)
};

}  // namespace Game
