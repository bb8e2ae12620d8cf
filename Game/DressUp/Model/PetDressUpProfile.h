// What the pets wear.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct PetClothingItem {
    int Id = 0;
    int PetId = 0;
    RECORD(PetClothingItem, Id, PetId)
};

class PetDressUpProfile : public PersistentScriptableObject {
public:
    std::vector<PetClothingItem> QueryUseItemsByPetId(int petId);

    CLASS(PetDressUpProfile, PersistentScriptableObject)
};

}  // namespace Game
