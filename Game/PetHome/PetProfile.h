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

    const Game::PetEntry* PetEntry() const;  // null when the table has lost its row
    void AddFragment(int count);             // may raise and unlock it; the profile is not saved
    int GetLevelByFragmentCount(int fragmentCount) const;
    int GetCurrentLevelHaveFragmentCountByFragmentCount(int fragmentCount) const;  // towards the next level
    int GetLevelUpgradeConsumeByLevel(int level) const;  // what the step from there takes; the last one's at the top
    int CurrentLevelFragmentCount() const { return GetCurrentLevelHaveFragmentCountByFragmentCount(FragmentCount); }
    int CurrentLevelUpgradeConsume() const {
        return GetLevelUpgradeConsumeByLevel(GetLevelByFragmentCount(FragmentCount));
    }
    bool IsMaxLevel() const;
    int GetMaxEnergyByCurrentLevel() const;
    bool CheckEnergyEnoughOneTimeConsumption() const;  // it can go into one more level
    std::string QueryPetName() const;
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
    std::vector<PetRef> QueryCanSelectPets() const;  // that can be taken into levels
    bool CheckContainsPet(int petId) const;          // the player has it
    std::vector<int> QueryUnlockPetIds() const;
    std::string QueryPetNameById(int petId) const;
    void SavePetName(int petId, const std::string& name);
    bool CheckPetNameIsCanUse(int targetPetId, const std::string& newName) const;
    int QueryPetToMaxLevelFragmentConsume(int petId) const;
    std::string GetPetsOwned() const;  // ids with commas between them
    void UpdatePetHomeShowedFragmentConut(int petId);
    void UpdateAllPetHomeShowedFragmentConut();
    void SetPetCheckedStatus();  // the player sees all pets
    void FixErrorData() override;

    CLASS(PetProfile, PersistentScriptableObject, Pets, IsRestoreDavuzEnergy)
};

}  // namespace Game
