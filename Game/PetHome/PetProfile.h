// The player's pets. Fragments unlock and raise them; energy is spent by going into levels and comes back with food.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct PetEntry;

struct PetItem {
    int Id = 0;
    std::string Name;  // empty: its default one
    int Level = 0;
    int Energy = 0;
    int FragmentCount = 0;
    bool Unlocked = false;
    int LastFragmentCount = 0;  // as the pets' home has shown it
    bool IsChecked = false;
    RECORD(PetItem, Id, Name, Level, Energy, FragmentCount, Unlocked, LastFragmentCount, IsChecked)

    const Game::PetEntry* PetEntry() const;
    void AddFragment(int count);
    int GetLevelByFragmentCount(int fragmentCount) const;
    int GetCurrentLevelHaveFragmentCountByFragmentCount(int fragmentCount) const;
    int GetLevelUpgradeConsumeByLevel(int level) const;
    bool IsMaxLevel() const;
    int GetMaxEnergyByCurrentLevel() const;
    bool CheckEnergyEnoughOneTimeConsumption() const;
};
using PetRef = std::shared_ptr<PetItem>;

class PetProfile : public PersistentScriptableObject {
public:
    std::vector<PetRef> Pets;
    bool IsRestoreDavuzEnergy = false;

    PetRef QueryPetItemById(int petId) const;  // none without a record
    int GetPetLevel(int petId) const;
    PetRef AddFragment(int petId, int fragmentCount);
    void SetPetEnergy(int petId, int energy);
    void ConsumePetEnergy(int petId);
    std::vector<int> QueryUnlockPetIds() const;
    std::string QueryPetNameById(int petId) const;
    void SavePetName(int petId, const std::string& name);
    bool CheckPetNameIsCanUse(int targetPetId, const std::string& newName) const;
    int QueryPetToMaxLevelFragmentConsume(int petId) const;
    std::string GetPetsOwned() const;
    void UpdateAllPetHomeShowedFragmentConut();
    void FixErrorData() override;

    CLASS(PetProfile, PersistentScriptableObject, Pets, IsRestoreDavuzEnergy)
};

}  // namespace Game
