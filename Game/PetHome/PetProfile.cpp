#include "Game/PetHome/PetProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/PetHome/PetConfig.h"

namespace Game {

REGISTER_CLASS(PetProfile);

PetRef PetProfile::QueryPetItemById(int petId) const {
    for (const PetRef& pet : Pets)
        if (pet->Id == petId) return pet;
    return nullptr;
}

PetRef PetProfile::AddFragment(int petId, int fragmentCount) {
    NotBuilt("PetProfile::AddFragment");  // the pieces are kept, but no pet grows from them yet
    PetRef pet = QueryPetItemById(petId);
    if (!pet) {
        pet = std::make_shared<PetItem>();
        pet->Id = petId;
        Pets.push_back(pet);
    }
    pet->FragmentCount += fragmentCount;
    SaveToCache();
    return pet;
}

int PetProfile::QueryPetToMaxLevelFragmentConsume(int petId) const {
    const PetEntry* entry = Config<PetConfig>().QueryById(petId);
    if (!entry) return 0;
    PetRef pet = QueryPetItemById(petId);
    return std::max(0, entry->UpgradeTotalConsume() - (pet ? pet->FragmentCount : 0));
}

void PetProfile::FixErrorData() {
    NotBuilt("PetProfile::FixErrorData");
}

}  // namespace Game
