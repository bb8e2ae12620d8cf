// What windows read and change of pets. Each makes its own and hands it on to its parts.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"

namespace Engine {
class UILoader;
}

namespace Game {

class PetInfoController {
public:
    PetInfoController();

    std::vector<int> PetFeedProps;         // foods
    std::vector<int> WaitingUnlockPetIds;  // still counted as locked, until their unlocking was shown

    const PetEntry* QueryPetEntryById(int petId) const;
    PetRef QueryPetItemById(int petId) const;  // a detached, locked one when there is no record
    bool QueryIsUnLockById(int petId) const;
    int QueryPetSizeById(int petId) const;
    std::string QueryPetEffectSuffix(int petId) const;
    std::string QueryPetNameById(int petId) const;
    int QueryMaxEnergyById(int petId) const;
    int QueryCurrentEnergyById(int petId) const;
    bool IsEnergyFull(int petId) const;
    int QueryFragmentIdById(int petId) const;
    int CarriedPetId() const;
    std::vector<const PetSkillEntry*> QueryPetHomeDisplayPassiveSkill(int petId, int petLevel) const;
    const PetSkillEntry* QueryPetHomeDisplayActiveSkill(int petId, int petLevel) const;
    std::vector<const PetEntry*> QueryLevelSelectPanelPetInfo() const;  // with an empty place at either end

    bool UseFeedProp(int petId, int propId);  // false: there is no such food, or it is full
    void RecoveryEnergy(int petId, int energy);
    void ConsumePetEnergy(int petId);
    void UpdatePetName(int petId, const std::string& name);
};

// A pet's face. It comes a moment later.
Task<> ShowPetPicture(int petId, Handle<UILoader> place);

class PetPropPurchaseController {
public:
    int GetPropPrize(int propId, int count = 1) const;
    void PurchaseProp(int propId, int count);  // paid already
};

}  // namespace Game
