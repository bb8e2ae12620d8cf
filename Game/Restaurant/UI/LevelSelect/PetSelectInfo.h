// What there is to know of the pet in the middle: its name, what it is good at, how hungry it is; and its food.
#pragma once

#include <array>
#include <memory>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Audio/SEManager.h"
#include "Game/Engine.h"
#include "Game/PetHome/PetProfile.h"

namespace Engine {
class UIList;
class UIProgressBar;
}  // namespace Engine

namespace Game {

class PetHomeFeedPropItem;
class PetHomeLevelItem;
class PetInfoController;

class PetSelectInfo : public UIComponent {
public:
    void Init(std::shared_ptr<PetInfoController> pets);
    void SetPetData(PetRef pet);
    void RefreshUI(PetRef pet) { SetPetData(std::move(pet)); }
    void ShowFeed(bool isTween);
    void HideFeed(bool isTween);
    bool IsShowPetFeedPanel() const { return _isShowPetFeedPanel; }
    void UpdateProp();    // how much food the player has
    void OnTouchBegin();  // a touch beside the food closes it

protected:
    // They move and widen parts to fit the pet.
    virtual void ShowPetName(const PetEntry& row);
    virtual void CheckPetFeedPos(const PetEntry& row);
    virtual void CheckLevelLimitWidth(int limitCount);
    void Constructed() override;


private:
    void RefreshUnlock(const PetEntry& row);
    void RefreshName(const PetEntry& row);
    void RefreshPetFeed(const PetEntry& row);
    void RefreshSkill(const PetEntry& row);
    void SetLevelLimit(const PetEntry& row);
    void RefreshEnergy(bool isUseProp);
    void RefreshHungerTips();
    void MoveFeed(bool isOpening, bool isTween);
    void PlayEatAudio(bool isPlay);
    void OnFeedPropButtonClick(const PetHomeFeedPropItem& food);
    void OnEnergyButtonClick();
    void OnHungerTipsButtonClick();
    void OnUnlockButtonClick();

    Handle<UIComponent> _compPetName, _compPetFeed, _btnEnergy;
    Handle<UIObject> _btnHungerTips, _textPetName, _levelLimitBg, _textLevelLimit, _textPetLock, _imageIncrease,
        _textEnergyAdd;
    Handle<PetHomeLevelItem> _petHomeLevelItem;
    Handle<UIList> _listLevelLimit, _listSkill;
    Handle<UIProgressBar> _proBarEnergy;
    std::array<Handle<PetHomeFeedPropItem>, 3> _feedPropItems;
    std::shared_ptr<PetInfoController> _petInfoController;
    PetRef _currentPetInfo;
    SoundLoop _eatAudio;
    Tween _feedTween;
    bool _isShowPetFeedPanel = false;
};

}  // namespace Game
