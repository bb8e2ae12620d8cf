// The home of the pets: all of them on the left, the chosen one in the middle, and what it is or wears on the right.
// May be opened without data. Pieces that come while another window lies over it fill the bars when that one has
// closed.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/PetHome/PetEatEffect.h"

namespace Engine {
class UIGraph;
class UIList;
}  // namespace Engine

namespace Game {

class CommonCurrencyHudComponent;
class PetDressUpController;
class PetHomeEnergy;
class PetHomeInfo;
class PetHomePetItem;
class PetHomeSkinList;
class PetInfoController;

struct PetHomeWindowData {
    int InitSelectedPetId = 0;  // 0: the one that the player carries
};

class PetHomeWindow : public Window<PetHomeWindowData>, public IClosableWindow {
public:
    Task<> Initialize(PetHomeWindowData data) override;
    void CloseWindow() override { Leave().Detach(); }
    int CurrentDisplayPetId() const { return _currentDisplayPetId; }
    const std::shared_ptr<PetDressUpController>& Pet() const { return _petDressUpController; }

protected:
    void OnShown() override;
    void CustomizeHide() override;
    void CustomizeShow() override;

private:
    enum class RightPanelDisplayType { None, PetInfo, PetDressUp };

    void InitUI();
    void InitPetList();
    void InitPetShow(int wished);
    Task<> SelectPet(int petId, bool isForce);
    Task<> ShowSelectedPet();
    void ShowInfo(bool isForce);
    Task<> SwitchTo(RightPanelDisplayType page);
    void ShowPage(RightPanelDisplayType page);
    Task<> MoveRightPanel(bool isIn);
    void OnCarriedButtonClick();
    void RefreshButtonDisplayByPetUnlockState();
    Task<> SavePetData();
    Task<> Leave();
    Handle<PetHomePetItem> GetLeftPetItemById(int petId) const;
    bool IsShownPetUnlocked() const;

    // PetHomeReactions.cpp
    Task<> ComeBack();
    Task<> CheckPetDataChange();
    Task<> PlayPetUnclockAnimation(int petId);
    void UseFeedProp(int petId);
    bool HasStrength() const;
    void PlayPetInteractAnimation();
    Task<> AutoPlayInteractAnimation();
    void PlayNormalAudio();
    void StopPetSound();

    std::shared_ptr<PetInfoController> _petInfoController;
    std::shared_ptr<PetDressUpController> _petDressUpController;  // none while no unlocked pet is on show
    std::vector<Handle<PetHomePetItem>> _petItemList;
    Handle<UIList> _listPet;
    Handle<UIComponent> _rightPanel, _middle;
    Handle<PetHomeInfo> _petHomeInfo;
    Handle<PetHomeSkinList> _petHomeSkinList;
    Handle<PetHomeEnergy> _petHomeEnergy;
    Handle<CommonCurrencyHudComponent> _currencyHud;
    Handle<UIGraph> _petPlace;
    RightPanelDisplayType _rightPanelDisplayType = RightPanelDisplayType::None;
    int _currentDisplayPetId = 0, _waitPlayUnlockEffectPetId = 0;
    bool _isClickDressUpButton = false;  // its clothes have to be saved
    bool _isPlayingUnlockAnim = false;
    float _rightPanelEdge = 0;  // how far from the right edge it begins, which may move
    Tween _rightPanelMoveTweener;
    PetEatEffect _eating;
    SoundLoop _eatAudio, _normalAudio;
    float _autoPlayInteractAnimCD = 5;  // seconds
    double _mayInteractAt = 0;

    WINDOW(PetHomeWindow)
};

}  // namespace Game
