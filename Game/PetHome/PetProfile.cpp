/*
 * Keeps the player's pet records and works out level, unlocking and energy limits from them and
 * PetConfig. FragmentCount is a running total that upgrades do not reduce; the level and the rest
 * towards the next one are found by walking through the costs of the steps. Fragments should enter
 * through PetProfile::AddFragment, which creates a missing record, lets PetItem do the sums and
 * then saves, since PetItem saves nothing itself.
 */
#include "Game/PetHome/PetProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/Pets.h"

namespace Game {

REGISTER_CLASS(PetProfile);

namespace {

// Steps that so many fragments pay, and what is left of them.
struct Progress {
    int Level = 0;
    int Rest = 0;
};
// With steps of 10, 20 and 50, 35 fragments pay the first two and leave 5: Level 2, Rest 5.
// Exactly 30 also give Level 2, with Rest 0.
Progress ProgressOf(const PetEntry& pet, int fragments) {
    Progress progress{0, fragments};
    for (int step : pet.UpgradeConsume) {
        if (progress.Rest < step) break;
        progress.Rest -= step;
        ++progress.Level;
    }
    return progress;
}

}  // namespace

// Inside PetItem this method hides the type of the same name, hence Game::PetEntry in the methods
// below.
const PetEntry* PetItem::PetEntry() const {
    return Config<PetConfig>().QueryById(Id);
}

void PetItem::AddFragment(int count) {
    FragmentCount += count;
    const Game::PetEntry* pet = PetEntry();
    if (!pet) return Log::Error(Format("Fragments of pet {0}, which PetConfig lacks, are only kept", Id));
    // With 80 needed in all, 75 and 10 more would make 85; 5 are logged and dropped.
    if (int most = pet->UpgradeTotalConsume(); FragmentCount > most) {
        Log::Error(
            Format("Pet {0} got {1} fragments too many; they should have become gems", Id, FragmentCount - most));
        FragmentCount = most;
    }
    int level = GetLevelByFragmentCount(FragmentCount);
    // Has to come before Level is overwritten. A rise fills the energy to the new level's maximum,
    // while fragments that raise nothing leave it alone.
    if (level > Level) Energy = pet->QueryEnergyByLevel(level);
    Level = level;
    if (Unlocked || Level < 1) return;
    // Level 1 unlocks, so the first step is the price of getting the pet. GotPet is reported just
    // on this change.
    Unlocked = true;
    Did(Deed::GotPet);
}

int PetItem::GetLevelByFragmentCount(int fragmentCount) const {
    const Game::PetEntry* pet = PetEntry();
    if (!pet) return Level;
    // From the full total on, the level is the table's MaxLevel and not the number of steps.
    return fragmentCount >= pet->UpgradeTotalConsume() ? pet->MaxLevel : ProgressOf(*pet, fragmentCount).Level;
}
int PetItem::GetCurrentLevelHaveFragmentCountByFragmentCount(int fragmentCount) const {
    const Game::PetEntry* pet = PetEntry();
    if (!pet || pet->UpgradeConsume.empty()) return 0;
    // At the top the last step stays full.
    return fragmentCount >= pet->UpgradeTotalConsume() ? pet->UpgradeConsume.back()
                                                       : ProgressOf(*pet, fragmentCount).Rest;
}
int PetItem::GetLevelUpgradeConsumeByLevel(int level) const {
    const Game::PetEntry* pet = PetEntry();
    if (!pet || pet->UpgradeConsume.empty()) return 0;
    // The step from level n stands at index n. With three steps, level 3 is clamped to index 2, so
    // the top shows the last cost as both count and goal. An empty list must have returned before,
    // as the clamp would have an upper bound of -1.
    return pet
        ->UpgradeConsume[static_cast<size_t>(std::clamp(level, 0, static_cast<int>(pet->UpgradeConsume.size()) - 1))];
}
bool PetItem::IsMaxLevel() const {
    const Game::PetEntry* pet = PetEntry();
    return pet && Level == pet->MaxLevel;
}
int PetItem::GetMaxEnergyByCurrentLevel() const {
    const Game::PetEntry* pet = PetEntry();
    return pet ? pet->QueryEnergyByLevel(Level) : 0;
}
bool PetItem::CheckEnergyEnoughOneTimeConsumption() const {
    const Game::PetEntry* pet = PetEntry();
    return pet && Energy >= pet->EnergyConsumption;
}
std::string PetItem::QueryPetName() const {
    const Game::PetEntry* pet = PetEntry();
    // A pet without both name and row gets the empty Name back.
    return Name.empty() && pet ? StringUtils::GetLocalizedText(pet->TextId) : Name;
}

PetRef PetProfile::QueryPetItemById(int petId) const {
    return FindById(Pets, petId);
}
int PetProfile::GetPetLevel(int petId) const {
    PetRef pet = QueryPetItemById(petId);
    return pet ? pet->Level : 0;
}

PetRef PetProfile::AddFragment(int petId, int fragmentCount) {
    // Reported before the check for the top level, so pieces for a finished pet count too, though
    // they are not added.
    Did(Deed::GotPetPieces, {.Count = fragmentCount});
    PetRef pet = QueryPetItemById(petId);
    if (!pet) {
        pet = std::make_shared<PetItem>();
        pet->Id = petId;
        Pets.push_back(pet);
    }
    const PetEntry* entry = pet->PetEntry();
    if (entry && pet->Level >= entry->MaxLevel) return pet;

    int levelBefore = pet->Level;
    pet->AddFragment(fragmentCount);
    // A rise of several levels is reported once, and so is the step from 0 to 1.
    if (pet->Level > levelBefore) Did(Deed::UpgradedPet);
    SaveToCache();
    if (pet->Level == 1 && QueryCanSelectPets().size() > 1) GuideManager::Instance().Complete(Lessons::FirstPet, false);
    return pet;
}

void PetProfile::SetPetEnergy(int petId, int energy) {
    PetRef pet = QueryPetItemById(petId);
    if (!pet) return;
    // std::clamp needs an upper bound that is not below the lower one, which the inner max
    // ensures.
    pet->Energy = std::clamp(energy, 0, std::max(0, pet->GetMaxEnergyByCurrentLevel()));
    SaveToCache();
}
void PetProfile::ConsumePetEnergy(int petId) {
    PetRef pet = QueryPetItemById(petId);
    if (!pet) return;
    const PetEntry* entry = pet->PetEntry();
    // Does not ask whether the energy suffices: 3 with a cost of 5 becomes 0.
    pet->Energy = std::max(0, pet->Energy - (entry ? entry->EnergyConsumption : 0));
    SaveToCache();
}

std::vector<PetRef> PetProfile::QueryCanSelectPets() const {
    // Copies the list but shares the records, so a change to a returned pet is a change to the
    // profile's.
    std::vector<PetRef> pets = Pets;
    std::erase_if(pets, [](const PetRef& pet) { return !pet->Unlocked || pet->Level < 1; });
    return pets;
}
bool PetProfile::CheckContainsPet(int petId) const {
    PetRef pet = QueryPetItemById(petId);
    return pet && pet->Unlocked;
}
std::vector<int> PetProfile::QueryUnlockPetIds() const {
    std::vector<int> ids;
    for (const PetRef& pet : Pets)
        if (pet->Unlocked) ids.push_back(pet->Id);
    return ids;
}
std::string PetProfile::GetPetsOwned() const {
    std::string ids;
    for (const PetRef& pet : QueryCanSelectPets()) ids += (ids.empty() ? "" : ",") + std::to_string(pet->Id);
    return ids;
}

std::string PetProfile::QueryPetNameById(int petId) const {
    if (PetRef pet = QueryPetItemById(petId)) return pet->QueryPetName();
    // A temporary record with just the id finds the default name.
    PetItem none;
    none.Id = petId;
    return none.QueryPetName();
}
void PetProfile::SavePetName(int petId, const std::string& name) {
    PetRef pet = QueryPetItemById(petId);
    // Adding 0 fragments creates the record that will hold the name.
    if (!pet) pet = AddFragment(petId, 0);
    pet->Name = name;
    SaveToCache();
}
bool PetProfile::CheckPetNameIsCanUse(int targetPetId, const std::string& newName) const {
    bool isTaken = false;
    for (const PetRef& pet : Pets) {
        if (pet->QueryPetName() != newName) continue;
        // The pet's present name is allowed even if another bears it too, so the search goes on
        // after a foreign match. Names on show are compared, so a recorded pet's default name is
        // taken as well.
        if (pet->Id == targetPetId) return true;
        isTaken = true;
    }
    return !isTaken;
}

int PetProfile::QueryPetToMaxLevelFragmentConsume(int petId) const {
    const PetEntry* entry = Config<PetConfig>().QueryById(petId);
    if (!entry) return 0;
    PetRef pet = QueryPetItemById(petId);
    if (!pet) return entry->UpgradeTotalConsume();
    // Of 80 in all, a pet with 35 still needs 45.
    return pet->IsMaxLevel() ? 0 : std::max(0, entry->UpgradeTotalConsume() - pet->FragmentCount);
}

void PetProfile::UpdatePetHomeShowedFragmentConut(int petId) {
    PetRef pet = QueryPetItemById(petId);
    if (!pet) return;
    pet->LastFragmentCount = pet->FragmentCount;
    SaveToCache();
}
void PetProfile::UpdateAllPetHomeShowedFragmentConut() {
    for (const PetRef& pet : Pets) pet->LastFragmentCount = pet->FragmentCount;
    SaveToCache();
}
void PetProfile::SetPetCheckedStatus() {
    bool isChanged = false;
    for (const PetRef& pet : Pets)
        if (pet->Unlocked && !pet->IsChecked) isChanged = pet->IsChecked = true;
    if (isChanged) SaveToCache();
}

void PetProfile::FixErrorData() {
    bool isChanged = false;
    for (const PetRef& pet : Pets)
        if (pet->Level > 0 && !pet->Unlocked) isChanged = pet->Unlocked = true;
    if (!IsRestoreDavuzEnergy) {
        // The flag is set even when the first pet has no record, so this runs once per profile.
        isChanged = IsRestoreDavuzEnergy = true;
        if (PetRef first = QueryPetItemById(Pets::First))
            first->Energy = std::max(first->Energy, first->GetMaxEnergyByCurrentLevel());
    }
    if (isChanged) SaveToCache();
}

}  // namespace Game
