// The pet's part of the level's display: it charges the pet's skill, fires it when it is full, and sees to the skills
// that work by themselves.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Template.h"
#include "Game/PetHome/PetSkillType.h"

namespace Game {

struct PetSkillEntry;

struct PetSkillEffect {
    std::shared_ptr<Template> SkillEffect;
    PetSkillType SkillType = PetSkillType::None;
    RECORD(PetSkillEffect, SkillEffect, SkillType)
};

class PetManager : public Component {
public:
    std::string BgSa;  // the folder of its pictures
    Handle<CanvasImage> EnergySlider, PetIcon;
    Handle<SceneObject> PetRoot;  // lights begin here
    std::vector<PetSkillEffect> PetSkillEffects;
    Handle<ClipPlayer> SliderAnim;  // Show
    Handle<SceneObject> StorageEffect;
    Handle<CanvasGroup> TriggerNode;
    Handle<CanvasText> TextEnergy, TextEnergyType;
    Handle<SceneObject> AutoServeNode, IncreaseComboGoldNode;
    Handle<CanvasImage> ImgAutoServe, ImgIncreaseComboGold;

    void Initialize();
    void OnUpdatePet();  // each frame of a running level, by the display
    void AddEnergy(float value);
    void ForceChangePetLeftEnergy(int value);
    void RestPetEnergy();
    void ChangePet(int petId);
    void CheckPrePetEffect();  // when the level starts
    void CheckAddLimitTime();  // when its time is up
    void ShowPetShake(PetSkillType type);
    void ShowAddLimitTimeEffect();
    Task<> LoadIcon();
    float CurEnergy() const { return _curEnergy; }

private:
    void TakeActiveSkill(const PetSkillEntry& skill);
    std::vector<const PetSkillEntry*> GetPetActivePassiveSkill(bool forceMaxLevel) const;
    void CheckReservePassiveSkill();
    void ShowLock();
    void ShowBar(const char* look, float share);
    void ShowEffect(PetSkillType type);
    const PetSkillEffect* GetPetSkillEffectByType(PetSkillType type) const;

    bool CanCharge() const { return _maxEnergy != -1 && _isActiveSkillUnlock; }
    void AddOrderEnergy(Vec3 place);
    bool IsKeptBack() const;  // full, but it must wait
    void ForceShowPetSkill();
    void EmptyBar();
    void ShowSkill();
    void HelpCustomers();

    bool StaysShown() const;
    void ShowTriggerNode();
    void UpdateTriggerNode();
    void RefreshAutoServerTime(float seconds);
    void RefreshIncreaseComboGoldTime(float seconds);
    void FlyPetEndHandler();
    int _petId = 0;
    float _curEnergy = 0;
    int _maxEnergy = -1;  // -1: no skill to charge
    bool _isActiveSkillUnlock = false;
    PetTrigger _petTrigger = PetTrigger::None;
    PetSkillType _skillType = PetSkillType::None;
    std::vector<float> _skillParams;
    std::vector<const PetSkillEntry*> _passiveSkills;
    Tween _triggerShowTweener;
    Handle<SceneObject> _avatar;

    CLASS(PetManager, Component, BgSa, EnergySlider, PetIcon, PetRoot, PetSkillEffects, SliderAnim, StorageEffect,
          TriggerNode, TextEnergy, TextEnergyType, AutoServeNode, IncreaseComboGoldNode, ImgAutoServe,
          ImgIncreaseComboGold)
};

}  // namespace Game
