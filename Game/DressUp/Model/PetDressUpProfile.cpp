#include "Game/DressUp/Model/PetDressUpProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(PetDressUpProfile);

std::vector<PetClothingItem> PetDressUpProfile::QueryUseItemsByPetId(int) {
    NotBuilt("PetDressUpProfile::QueryUseItemsByPetId");
    return {};
}

}  // namespace Game
