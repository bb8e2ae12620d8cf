// All pets and what they can do. A skill grows with its pet by having several rows; the one of the highest level that
// the pet has reached is in force.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Audio/SoundEffect.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/PetHome/Pets.h"

namespace Game {

struct PetSkillEntry : DataEntry {
    PetSkillType Effect = PetSkillType::None;
    std::vector<float> EffectParams;
    int PetId = 0;
    int PetLevel = 0;  // from which this row counts
    std::string PetSkillName;
    int TriggerParam = 0;                 // the charge that it needs; 0: it works by itself
    std::vector<std::string> LevelLimit;  // goals and side goals; none: every level

    PetTrigger TriggerType() const;
    bool IsUnlock() const;
    std::string GetSkillExplain() const;
    CLASS(PetSkillEntry, DataEntry, Effect, EffectParams, PetId, PetLevel, PetSkillName, TriggerParam, LevelLimit)
};

struct PetEntry : DataEntry {
    int Flag = 0;  // -1: not offered
    int Rarity = 1;
    std::string TextId, ObtainSource;
    int MaxLevel = 1;
    int Size = 1;
    std::vector<std::string> Sound;  // happy, hungry, eating
    std::vector<std::string> RecommendedLevels;
    PetTrigger Trigger = PetTrigger::None;
    std::vector<int> Energy;  // the most, by level
    int EnergyConsumption = 0;
    std::vector<int> UpgradeConsume;  // fragments for each level, from locked
    std::string ArtResources;

    int UpgradeTotalConsume() const;
    int PetLevel() const;
    bool IsFirstPet() const { return Id == Pets::First; }
    std::string QueryAssetPath() const;
    SoundEffect HappySount() const;
    SoundEffect HungerSount() const;
    SoundEffect EatSount() const;
    int QueryEnergyByLevel(int level) const;
    std::string GetTriggerDes() const;
    const PetSkillEntry* QueryActiveSkill(bool isForceMaxLevel = false) const;
    std::vector<const PetSkillEntry*> QueryPassiveSkills(bool isForceMaxLevel = false) const;
    CLASS(PetEntry, DataEntry, Flag, Rarity, TextId, ObtainSource, MaxLevel, Size, Sound, RecommendedLevels, Trigger,
          Energy, EnergyConsumption, UpgradeConsume, ArtResources)
};

class PetConfig : public DataCollection<PetEntry> {
public:
    std::vector<const PetEntry*> QueryAllPets() const;
    const PetEntry* QueryFirstPet() const { return QueryById(Pets::First); }
    int QueryRarityById(int petId) const;
    PetTrigger QueryTriggerById(int petId) const;
    int GetFragmentCountByRarity(int rarity) const;  // pieces that unlock such a pet; -1
    // An unknown pet is logged and has none.
    const PetSkillEntry* QueryActiveSkillByPetId(int petId, bool isForceMaxLevel) const;
    std::vector<const PetSkillEntry*> QueryActivePassiveSkillByPetId(int petId, bool isForceMaxLevel) const;
    void Check(TableCheck& check) const override;

    CLASS(PetConfig, DataCollection<PetEntry>)
};

class PetSkillConfig : public DataCollection<PetSkillEntry> {
public:
    std::vector<const PetSkillEntry*> QueryPetSkills(int petId, int petLevel) const;  // in force
    std::vector<const PetSkillEntry*> GetPetPassiveSkills(int petId, int petLevel) const;
    const PetSkillEntry* GetPetActiveSkill(int petId, int petLevel) const;
    // Of all levels.
    std::vector<const PetSkillEntry*> GetPassiveSkillsByPetId(int petId) const;
    std::vector<const PetSkillEntry*> GetActiveSkillsByPetId(int petId) const;
    void Check(TableCheck& check) const override;

    CLASS(PetSkillConfig, DataCollection<PetSkillEntry>)
};

}  // namespace Game
