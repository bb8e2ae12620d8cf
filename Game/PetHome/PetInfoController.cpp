/*
 * Answers what the pet windows ask by joining the config tables with the saved profiles, and hands
 * changes on to those profiles. The controller holds just two lists of ids; the rest is read
 * afresh at each call, so nothing here goes stale after a change. Feeding runs from UseFeedProp
 * through RecoveryEnergy into PetProfile, which limits and saves the energy. Beside it stand a
 * coroutine that loads a pet's picture and a small controller that prices and grants props.
 */
#include "Game/PetHome/PetInfoController.h"

#include <algorithm>

#include "Engine/Toolkit/UILoader.h"
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/PetHome/PetPurchaseMessages.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

namespace {

constexpr int OfferedForFeeding = 1;  // the flag of such a food

using Skills = std::vector<const PetSkillEntry*>;

// Of one skill's rows: the one in force, or else the one with which it will begin.
const PetSkillEntry* ShownAt(int petLevel, Skills rows) {
    // The rows came by value, so the caller's order stays as it was. The loop needs them
    // ascending: with rows for levels 1, 3 and 5, a pet of level 4 gets row 3, and one of level 0
    // keeps row 1 from the start. Of rows with equal levels the last one wins.
    std::ranges::stable_sort(rows, {}, &PetSkillEntry::PetLevel);
    const PetSkillEntry* shown = rows.empty() ? nullptr : rows.front();
    for (const PetSkillEntry* row : rows)
        if (row->PetLevel <= petLevel) shown = row;
    return shown;
}

}  // namespace

PetInfoController::PetInfoController() {
    for (const ConsumablesEntry* food : Config<ConsumablesConfig>().GetItemsByTypes(EffectType::PetFood))
        if (food->Flag == OfferedForFeeding) PetFeedProps.push_back(food->Id);
}

const PetEntry* PetInfoController::QueryPetEntryById(int petId) const {
    return Config<PetConfig>().QueryById(petId);
}
PetRef PetInfoController::QueryPetItemById(int petId) const {
    if (PetRef pet = Profile<PetProfile>()->QueryPetItemById(petId)) return pet;
    auto none = std::make_shared<PetItem>();
    none->Id = petId;
    return none;
}
// An id has to leave WaitingUnlockPetIds before its pet counts as unlocked here, whatever the
// profile says.
bool PetInfoController::QueryIsUnLockById(int petId) const {
    return QueryPetItemById(petId)->Unlocked &&
           std::ranges::find(WaitingUnlockPetIds, petId) == WaitingUnlockPetIds.end();
}
int PetInfoController::QueryPetSizeById(int petId) const {
    // A pet without a row has size 1, and a size of 7 in the table would come out as 5.
    const PetEntry* pet = QueryPetEntryById(petId);
    return std::clamp(pet ? pet->Size : 1, 1, 5);
}
std::string PetInfoController::QueryPetEffectSuffix(int petId) const {
    switch (Config<PetConfig>().QueryRarityById(petId)) {
        case 3: return "Orange";
        case 2: return "Purple";
        default: return "Blue";
    }
}
std::string PetInfoController::QueryPetNameById(int petId) const {
    return Profile<PetProfile>()->QueryPetNameById(petId);
}
int PetInfoController::QueryMaxEnergyById(int petId) const {
    return QueryPetItemById(petId)->GetMaxEnergyByCurrentLevel();
}
int PetInfoController::QueryCurrentEnergyById(int petId) const {
    return QueryPetItemById(petId)->Energy;
}
bool PetInfoController::IsEnergyFull(int petId) const {
    // A pet whose row is missing has a maximum of 0, so with no energy it counts as full and is
    // not fed.
    return QueryCurrentEnergyById(petId) >= QueryMaxEnergyById(petId);
}
int PetInfoController::QueryFragmentIdById(int petId) const {
    const FragmentEntry* fragment = Config<FragmentConfig>().QueryByConsumablesId(petId);
    return fragment ? fragment->Id : -1;
}
int PetInfoController::CarriedPetId() const {
    return Profile<PlayerProfile>()->HomePetId;
}

// Gives one row for each effect. Rows with effects A, B, A form two groups, A with two rows and B
// with one, and ShownAt picks from each. A group is created with its first row, so front() is
// valid in the search.
Skills PetInfoController::QueryPetHomeDisplayPassiveSkill(int petId, int petLevel) const {
    std::vector<Skills> effects;  // in the order in which they first appear
    for (const PetSkillEntry* skill : Config<PetSkillConfig>().GetPassiveSkillsByPetId(petId)) {
        auto same = std::ranges::find(effects, skill->Effect, [](const Skills& rows) { return rows.front()->Effect; });
        if (same == effects.end())
            effects.push_back({skill});
        else
            same->push_back(skill);
    }
    Skills shown;
    for (Skills& rows : effects) shown.push_back(ShownAt(petLevel, std::move(rows)));
    return shown;
}
// Takes all active rows as one skill, without grouping by effect. Null when the pet has none.
const PetSkillEntry* PetInfoController::QueryPetHomeDisplayActiveSkill(int petId, int petLevel) const {
    return ShownAt(petLevel, Config<PetSkillConfig>().GetActiveSkillsByPetId(petId));
}

std::vector<const PetEntry*> PetInfoController::QueryLevelSelectPanelPetInfo() const {
    std::vector<const PetEntry*> pets = Config<PetConfig>().QueryAllPets();
    // Sorted first, then split with a stable partition, so both halves keep the order by rarity
    // and id. With pets 1 to 4 of equal rarity, of which 1 and 4 are owned, the result is null, 2,
    // 3, 1, 4, null.
    std::ranges::sort(pets, {}, [](const PetEntry* pet) { return std::pair(pet->Rarity, pet->Id); });
    Handle<PetProfile> profile = Profile<PetProfile>();
    std::ranges::stable_partition(pets, [&](const PetEntry* pet) { return !profile->CheckContainsPet(pet->Id); });
    // Callers have to expect null at both ends, even when there are no pets.
    pets.insert(pets.begin(), nullptr);
    pets.push_back(nullptr);
    return pets;
}

bool PetInfoController::UseFeedProp(int petId, int propId) {
    Handle<ConsumablesProfile> consumables = Profile<ConsumablesProfile>();
    if (!consumables->CheckHaveConsumable(propId)) return false;
    if (IsEnergyFull(petId)) {  // the food would be gone for nothing
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("PET_IS_FULL"), UIWindowHelper::TipSeconds);
        return false;
    }
    // What goes beyond the maximum is cut off: 90 of 100 and a food worth 30 make 100, and the
    // whole food is used.
    RecoveryEnergy(petId, Config<ConsumablesConfig>().GetEffectParam(propId));
    consumables->UseConsumable(propId);
    Did(Deed::FedPet);
    return true;
}
void PetInfoController::RecoveryEnergy(int petId, int energy) {
    Profile<PetProfile>()->SetPetEnergy(petId, QueryCurrentEnergyById(petId) + energy);
}
void PetInfoController::ConsumePetEnergy(int petId) {
    Profile<PetProfile>()->ConsumePetEnergy(petId);
}
void PetInfoController::UpdatePetName(int petId, const std::string& name) {
    // Compares with the stored name, not the default one on show, so entering the default name
    // stores it as the pet's own.
    if (QueryPetItemById(petId)->Name != name) Profile<PetProfile>()->SavePetName(petId, name);
}

Task<> ShowPetPicture(int petId, Handle<UILoader> place) {
    const PetEntry* row = Config<PetConfig>().QueryById(petId);
    const std::string url = row ? co_await AvatarHelper::GetLocalStaticAvatarUrl(row->ArtResources) : "";
    // The place may have gone while the url was awaited, so it is tested only now.
    if (place) place->SetUrl(url);
}

int PetPropPurchaseController::GetPropPrize(int propId, int count) const {
    return Config<ConsumablesConfig>().GetPropPrice(propId) * count;
}
void PetPropPurchaseController::PurchaseProp(int propId, int count) {
    // Takes no payment. The message follows the adding, so that its listeners already find the new
    // count.
    Profile<ConsumablesProfile>()->AddConsumable(propId, count);
    Messages().DispatchMessage(MessageKey::PetPropPurchase_PurchaseProp);
}

}  // namespace Game
