// The page that tells about the pet on show: picture, name, level, energy and skills.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/PetHome/PetSkillDisplay.h"

namespace Engine {
class UIProgressBar;
}

namespace Game {

class PetFragmentBar;
class PetInfoController;

class PetHomeInfo : public UIComponent {
public:
    void Init(std::shared_ptr<PetInfoController> infoController);
    void SetData(int petId, bool isForce);
    // Redraws the base part for the same pet without the id check of SetData, and leaves the
    // skills alone.
    void UnlockToSetData() { SetBaseInfo(); }
    // Public because the window calls it again after the clothes page, when a new picture may have
    // been taken.
    Task<> CheckAvatarDisplay();
    void RrfreshSkillInfo();
    void PlayEnergyIncreaseAnimation();
    void PlayFragmentIncreaseAnimation();
    void PlayFragmentAndSkillEffect();
    void ResetEffect() { _skills.ResetEffect(); }

protected:
    void Constructed() override;

private:
    bool IsUnlocked() const;
    void SetBaseInfo();
    // displayLevel is the level on the fragment bar; values below 1 count as 1.
    void RefreshPetEnergy(int displayLevel);
    void RefreshName(const std::string& name);

    std::shared_ptr<PetInfoController> _infoController;
    Handle<UIComponent> _compPetBaseInfo;
    Handle<PetFragmentBar> _compPetFragment;
    Handle<UIProgressBar> _proBarEnergy;
    PetSkillBlocks _skills;
    // 0 until the first SetData, so an unforced SetData(0) does nothing.
    int _petId = 0;
};

}  // namespace Game
