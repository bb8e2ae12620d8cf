// What a pet can do, told to the player: a block for what works by itself and one for what the player sets off. A skill
// that the pet hasn't reached yet says its level; one that is gained or grows before the player's eyes lights up.
#pragma once

#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

struct PetSkillEntry;
enum class PetSkillType : int;

class PetHomeSkillItem : public UIComponent {
public:
    void SetSkillData(const PetSkillEntry& skill, int petLevel);
    void SetLineState(bool active) { Need("Line")->SetVisible(active); }
    PetSkillType SkillType() const;
    Task<> PlayUpgradeLevelEffect(const PetSkillEntry& skill, int petLevel);
    void ResetEffect();

private:
    void CheckUnlock();
    void SetSkillExplain(bool refreshHeight);

    const PetSkillEntry* _skillEntry = nullptr;
    int _petLevel = 0;
};

class PetHomePassiveSkillContent : public UIComponent {
public:
    void SetData(int petId, int petLevel, const std::vector<const PetSkillEntry*>& skills);
    void PlayUpgradeLevelEffect(int petLevel, const std::vector<const PetSkillEntry*>& skills);
    void ResetEffect();

private:
    void SetLevelLimit(int petId);
    std::vector<Handle<PetHomeSkillItem>> _listItem;
};

class PetHomeActiveSkillContent : public UIComponent {
public:
    void SetData(int petId, int petLevel, const PetSkillEntry& skill);
    void PlayUpgradeLevelEffect(int petLevel, const PetSkillEntry& skill);
    void ResetEffect() { Cell()->ResetEffect(); }

private:
    Handle<PetHomeSkillItem> Cell() { return Need<PetHomeSkillItem>("CompPetSkillExplain"); }
};

// Both blocks, in a list: what the pet can do at a level.
class PetSkillBlocks {
public:
    void SetData(UIList& list, int petId, int petLevel, const std::string& package);
    void PlayUpgradeLevelEffect(int petId, int petLevel);
    void ResetEffect();

private:
    Handle<PetHomePassiveSkillContent> _passiveSkillContent;
    Handle<PetHomeActiveSkillContent> _activeSkillContent;
};

}  // namespace Game
