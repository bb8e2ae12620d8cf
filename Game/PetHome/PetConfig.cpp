/*
 * Answers questions about pets and their skills from two tables, and checks both tables for
 * mistakes. A PetEntry finds its skills in PetSkillConfig by its Id, and a skill finds its trigger
 * in PetConfig by its PetId, while the level that a pet has reached comes from PetProfile. Skill
 * queries first collect a pet's rows, then may pick one row for each effect, and last filter by
 * passive or active. The lists hold pointers into the tables, not copies.
 */
#include "Game/PetHome/PetConfig.h"

#include <algorithm>
#include <numeric>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

REGISTER_CLASS(PetConfig);
REGISTER_CLASS(PetSkillConfig);

namespace {

// The values are indexes into PetEntry::Sound, so their order must stay that of the column.
enum Voice { Happy, Hunger, Eating };

// A missing or unknown name gives None. With two names in Sound, Eating (2) is already past the
// end.
SoundEffect SoundOf(const PetEntry& pet, Voice voice) {
    if (voice >= pet.Sound.size()) return SoundEffect::None;
    return EnumValue<SoundEffect>(pet.Sound[voice]).value_or(SoundEffect::None);
}

using Skills = std::vector<const PetSkillEntry*>;

bool IsPassive(const PetSkillEntry* skill) {
    return skill->TriggerParam == 0;
}
bool IsActive(const PetSkillEntry* skill) {
    return skill->TriggerParam > 0;
}

// The pointers lead into rows, so they hold only as long as that vector is neither changed nor
// destroyed.
Skills OfPet(const std::vector<PetSkillEntry>& rows, int petId) {
    Skills skills;
    for (const PetSkillEntry& row : rows)
        if (row.PetId == petId) skills.push_back(&row);
    return skills;
}
// Works on its own copy of the list and keeps the order of what remains.
Skills Only(Skills skills, bool (*matches)(const PetSkillEntry*)) {
    std::erase_if(skills, std::not_fn(matches));
    return skills;
}

// How many numbers the level reads.
int ParameterCount(PetSkillType effect) {
    // Check uses this as the number of EffectParams that a row must cover; an effect that isn't
    // named here counts as reading one.
    switch (effect) {
        case PetSkillType::GetExtraGoal:
        case PetSkillType::RecoverCustomerMood:
        case PetSkillType::RecoverCustomerHeart:
        case PetSkillType::PauseCustomerMood:
        case PetSkillType::AddTips:
        case PetSkillType::CookingDevicesSpeedUp:
        case PetSkillType::IncreaseComboGold: return 2;
        default: return 1;
    }
}

const PetEntry* Need(const PetConfig& table, int petId) {
    const PetEntry* pet = table.QueryById(petId);
    if (!pet) Log::Error(Format("PetConfig has no pet {0}", petId));
    return pet;
}

}  // namespace

// The trigger belongs to the pet, so all skills of one pet share it. It is None when the pet has
// no row.
PetTrigger PetSkillEntry::TriggerType() const {
    return Config<PetConfig>().QueryTriggerById(PetId);
}
// Looks at this row alone: it stays true when a row of a higher level has taken over the same
// effect.
bool PetSkillEntry::IsUnlock() const {
    return Profile<PetProfile>()->GetPetLevel(PetId) >= PetLevel;
}

int PetEntry::UpgradeTotalConsume() const {
    return std::accumulate(UpgradeConsume.begin(), UpgradeConsume.end(), 0);
}
int PetEntry::PetLevel() const {
    return Profile<PetProfile>()->GetPetLevel(Id);
}
// One to three numbers are put into the text that PetSkillName stands for; with another count the
// text is fetched without numbers.
std::string PetSkillEntry::GetSkillExplain() const {
    std::vector<std::string> values;
    for (float value : EffectParams) values.push_back(Localization::NumberText(value));
    switch (values.size()) {
        case 1: return StringUtils::GetLocalizedString(PetSkillName, values[0]);
        case 2: return StringUtils::GetLocalizedString(PetSkillName, values[0], values[1]);
        case 3: return StringUtils::GetLocalizedString(PetSkillName, values[0], values[1], values[2]);
        default: return StringUtils::GetLocalizedString(PetSkillName);
    }
}

std::string PetEntry::QueryAssetPath() const {
    return (IsFirstPet() ? "Assets/Game/DressUp/Role/Prefabs/Pet_" : "PetExtend/Prefab/Pet_") + ArtResources +
           ".prefab";
}
SoundEffect PetEntry::HappySount() const {
    return SoundOf(*this, Happy);
}
SoundEffect PetEntry::HungerSount() const {
    return SoundOf(*this, Hunger);
}
SoundEffect PetEntry::EatSount() const {
    return SoundOf(*this, Eating);
}
// A level above the list gets the last number, and a level below 1 gets 0. With Energy {10, 20,
// 30}, level 2 gives 20 and level 5 gives min(5, 3) - 1 = 2, thus 30.
int PetEntry::QueryEnergyByLevel(int level) const {
    if (level < 1 || Energy.empty()) return 0;
    return Energy[std::min(static_cast<size_t>(level), Energy.size()) - 1];
}

std::string PetEntry::GetTriggerDes() const {
    switch (Trigger) {
        case PetTrigger::Dish: return StringUtils::GetLocalizedText("PET_SKILL_ACTIVATION_DISHES");
        case PetTrigger::Second: return StringUtils::GetLocalizedText("PET_SKILL_ACTIVATION_SECOND");
        case PetTrigger::Combo: return StringUtils::GetLocalizedText("PET_SKILL_ACTIVATION_COMBO");
        case PetTrigger::Orders: return StringUtils::GetLocalizedText("PET_SKILL_ACTIVATION_CUSTOMERS");
        default: return {};
    }
}

// With isForceMaxLevel the skill is the one that the pet would have at MaxLevel, whatever level
// the player's pet has.
const PetSkillEntry* PetEntry::QueryActiveSkill(bool isForceMaxLevel) const {
    return Config<PetSkillConfig>().GetPetActiveSkill(Id, isForceMaxLevel ? MaxLevel : PetLevel());
}
Skills PetEntry::QueryPassiveSkills(bool isForceMaxLevel) const {
    return Config<PetSkillConfig>().GetPetPassiveSkills(Id, isForceMaxLevel ? MaxLevel : PetLevel());
}

std::vector<const PetEntry*> PetConfig::QueryAllPets() const {
    std::vector<const PetEntry*> pets;
    for (const PetEntry& pet : Entries)
        if (pet.Flag != -1) pets.push_back(&pet);
    return pets;
}
// An unknown pet counts as rarity 1, the same as a row that names none.
int PetConfig::QueryRarityById(int petId) const {
    const PetEntry* pet = QueryById(petId);
    return pet ? pet->Rarity : 1;
}
PetTrigger PetConfig::QueryTriggerById(int petId) const {
    const PetEntry* pet = QueryById(petId);
    return pet ? pet->Trigger : PetTrigger::None;
}
// The first row of this rarity that has any UpgradeConsume speaks for all of them, so pets of one
// rarity are expected to cost the same to unlock. Rows with Flag -1 count here too.
int PetConfig::GetFragmentCountByRarity(int rarity) const {
    for (const PetEntry& pet : Entries)
        if (pet.Rarity == rarity && !pet.UpgradeConsume.empty()) return pet.UpgradeConsume.front();
    return -1;
}
// Null means either an unknown pet or one without an active skill at its level; only the first is
// logged.
const PetSkillEntry* PetConfig::QueryActiveSkillByPetId(int petId, bool isForceMaxLevel) const {
    const PetEntry* pet = Need(*this, petId);
    return pet ? pet->QueryActiveSkill(isForceMaxLevel) : nullptr;
}
Skills PetConfig::QueryActivePassiveSkillByPetId(int petId, bool isForceMaxLevel) const {
    const PetEntry* pet = Need(*this, petId);
    return pet ? pet->QueryPassiveSkills(isForceMaxLevel) : Skills();
}

void PetConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("26");
    for (const PetEntry& pet : Entries) {
        check.At(pet);
        // A pet with MaxLevel 3 needs three numbers, the first of which takes it from locked to
        // level 1.
        check.That(pet.MaxLevel == static_cast<int>(pet.UpgradeConsume.size()),
                   "needs a number in UpgradeConsume for each of its levels");
        check.Covers("Energy", pet.Energy.size(), pet.MaxLevel);
        check.That(std::ranges::all_of(pet.UpgradeConsume, [](int pieces) { return pieces > 0; }),
                   "needs UpgradeConsume above 0");
        for (const std::string& sound : pet.Sound)
            check.That(EnumValue<SoundEffect>(sound).has_value(), "has a Sound that is none: " + sound);
    }
}

// Picks one row for each effect, the one of the highest level within petLevel. With rows of one
// effect for levels 1, 3 and 5 and a pet at level 4, the first is added, the second takes its
// place and the third is skipped. The rows may stand in any order; of two with the same level the
// earlier one stays.
Skills PetSkillConfig::QueryPetSkills(int petId, int petLevel) const {
    Skills inForce;  // in the order in which their effects first appear
    for (const PetSkillEntry* skill : OfPet(Entries, petId)) {
        if (skill->PetLevel > petLevel) continue;
        auto same = std::ranges::find(inForce, skill->Effect, &PetSkillEntry::Effect);
        if (same == inForce.end())
            inForce.push_back(skill);
        else if (skill->PetLevel > (*same)->PetLevel)
            *same = skill;
    }
    return inForce;
}
Skills PetSkillConfig::GetPetPassiveSkills(int petId, int petLevel) const {
    // The filter comes after the choice of rows. If a higher row of an effect needs a charge, it
    // has already replaced the passive one below it, which then doesn't show up here.
    return Only(QueryPetSkills(petId, petLevel), IsPassive);
}
const PetSkillEntry* PetSkillConfig::GetPetActiveSkill(int petId, int petLevel) const {
    // A pet has one active skill at a time: if several effects qualify, the one that comes first
    // in the table wins.
    Skills active = Only(QueryPetSkills(petId, petLevel), IsActive);
    return active.empty() ? nullptr : active.front();
}
// No row replaces another here, so an effect that grows over three levels comes three times.
Skills PetSkillConfig::GetPassiveSkillsByPetId(int petId) const {
    return Only(OfPet(Entries, petId), IsPassive);
}
Skills PetSkillConfig::GetActiveSkillsByPetId(int petId) const {
    return Only(OfPet(Entries, petId), IsActive);
}

void PetSkillConfig::Check(TableCheck& check) const {
    for (const PetSkillEntry& skill : Entries) {
        check.At(skill);
        check.Needs<PetConfig>("PetId", skill.PetId);
        check.That(skill.TriggerParam >= 0, "needs a TriggerParam of 0 or more");
        check.Covers("EffectParams", skill.EffectParams.size(), ParameterCount(skill.Effect));
        // A limit may name a main goal or a side goal, so a name passes if either enum knows it.
        for (const std::string& goal : skill.LevelLimit)
            check.That(EnumValue<LevelGoal>(goal) || EnumValue<SideGoal>(goal),
                       "has a LevelLimit that is no goal: " + goal);
    }
}

}  // namespace Game
