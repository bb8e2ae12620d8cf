// The energy of the pet on show, and its food: three buttons that open beside it.
#pragma once

#include <array>
#include <memory>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIProgressBar;
}

namespace Game {

class PetHomeFeedPropItem;
class PetInfoController;

// Call Init once, then SetData for each pet that comes on show; the other updates concern that
// pet.
class PetHomeEnergy : public UIComponent {
public:
    void Init(std::shared_ptr<PetInfoController> infoController);
    void SetData(int petId, bool isForce);
    // Without the animation the bar jumps to the new number.
    void UpdateEnergy(bool playChangeAnimation);
    void UpdateProp();
    void ShowFeed(bool isTween);
    void HideFeed(bool isTween);

protected:
    void Constructed() override;

private:
    void MoveFeed(bool isOpening, bool isTween);
    void RefreshAddMark();
    void RefreshHungerTips();
    void ShowEnergyAddAnimation(int addCount);
    void OnEnergyButtonClick();
    void OnFeedPropButtonClick(const PetHomeFeedPropItem& food);

    std::shared_ptr<PetInfoController> _infoController;
    // Bound to BtnFeed1 to BtnFeed3 in the panel.
    std::array<Handle<PetHomeFeedPropItem>, 3> _feedPropItems;
    Handle<UIComponent> _compPetFeed, _btnFeed, _btnEnergy, _btnHungerTips;
    Handle<UIProgressBar> _proBarPetEnergy;
    int _petId = 0;
    // Where the panel is heading: it already changes when the movement begins.
    bool _isShowPetFeedPanel = false;
    // The feed button's height at rest; the panel's movement and the hunger hint are both reckoned
    // from it.
    float _currentBtnFeedY = 0;
    // Kept so that a running one can be ended before the next starts.
    Tween _feedTween, _hungerTipsTweener;
};

}  // namespace Game
