// A pet that its new fragments have unlocked or raised: it steps out of their card, and its bars and skills grow.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/PetHome/PetSkillDisplay.h"

namespace Engine {
class UILoader;
}

namespace Game {

class PetDressUpController;
class PetFragmentBar;
class PetInfoController;
struct PetItem;

struct PetUpgradeLevelWindowData {
    Handle<UILoader> SourceFragmentLoader;  // the fragment's card flies from there
    int FragmentId = 0;
    int RewardFragmentAmount = 0;
    Callback CloseCallBack;
    Callback CardMoveCallBack;
};

class PetUpgradeLevelWindow : public Window<PetUpgradeLevelWindowData>, public IClosableWindow {
public:
    Task<> Initialize(PetUpgradeLevelWindowData data) override;
    void CloseWindow() override;

protected:
    void OnShown() override;
    void OnDispose() override;

private:
    void ShowInitialPage();
    Task<> ShowPetUpgradeLevel();
    Task<> ShowPet();
    Task<> CountUpFragments();
    void ShowEnergyOf(int level);

    PetUpgradeLevelWindowData _data;
    std::shared_ptr<PetInfoController> _pets;
    std::shared_ptr<PetItem> _petItem;
    std::shared_ptr<PetDressUpController> _pet;
    Handle<UIComponent> _page;
    Handle<PetFragmentBar> _bar;
    PetSkillBlocks _skills;
    int _petId = 0, _oldCount = 0, _oldLevel = 0;

    WINDOW(PetUpgradeLevelWindow)
};

}  // namespace Game
