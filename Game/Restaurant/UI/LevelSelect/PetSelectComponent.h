// The pets in a row, to look through; the one in the middle comes along into the level. A window that starts levels has
// it on its left half:
//
//     _pets = Content()->Need<PetSelectComponent>("CompPetSelect");
//     co_await _pets->Initialize();
//     if (_pets->CheckSelectPet()) StartLevel();  // when Play was pressed; LevelInfo has the pet now
//
// Opening stays quick: figures and effects are built in the frames after the window shows.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/PetHome/PetEatEffect.h"

namespace Engine {
class UIGraph;
class UIList;
class UILoader;
class UIScrollPane;
}  // namespace Engine

namespace Game {

enum class PetPurchaseWindowOpenSource : int;
class PetInfoController;
class PetSelectInfo;
class PetSelectItem;

class PetSelectComponent : public UIComponent {
public:
    Vec2 InitPos;                // where its layout has put it
    Handle<UIObject> PetCenter;  // icons fly from there

    Task<> Initialize();
    void SetShowingStatus(bool isShowing);
    virtual void CheckReplenishEnergyGuide();
    Task<> CheckPlayPetUnlockEffect();  // after another window: a pet may have been unlocked there
    void UpdateProp();                  // the player's pet food has changed
    void OnTouchBegin();                // anywhere in the window but on the button that starts the level
    // Takes the pet into the level, or none. False: another window or the pet's food has opened instead.
    virtual bool CheckSelectPet();
    void RemoveMessage();

protected:
    virtual int ItemWidth() const { return 436; }
    virtual float EffectScaleCoefficient() const { return 1; }
    virtual int GetDefaultSelectedPetId() const;
    void Constructed() override;

    const Handle<PetSelectInfo>& Info() const { return _petSelectInfo; }
    const std::shared_ptr<PetInfoController>& Pets() const { return _petInfoController; }
    Handle<PetSelectItem> CentredItem() const;
    bool CanBeTaken(int petId) const;  // unlocked, and that was shown

private:
    void InitData();
    void InitUI();
    void BuildItems();
    Task<> LoadQualityEffects();
    int LastPetIndex() const;
    template <class Accepts>
    int LastIndexWhere(Accepts accepts) const;

    UIScrollPane& Scroll() const;
    void SelectedPetByIndex(int index, bool ani);
    void DoSpecialEffect();
    void RefreshPetList();
    void RefreshPetInfo();
    void OnScrollEnd();
    void OnArrowRightButtonClick();
    void OnArrowLeftButtonClick();

    void PlayPetInteractAnim();
    void PlayPetDepressedAnimSound(int petId);
    void UseFeedProp();
    void CheckAutoSelectedCanUsePet(PetPurchaseWindowOpenSource openSource);
    void SetSelectedPet(int petId);

    std::array<Handle<UIGraph>, 3> _graphEffectArray;
    PetEatEffect _eating;
    Handle<UILoader> _loaderLight;
    Handle<UIObject> _btnArrowRight, _btnArrowLeft;
    Handle<UIList> _petList;
    Handle<PetSelectInfo> _petSelectInfo;
    std::vector<Handle<PetSelectItem>> _listPetSelectItem;
    std::shared_ptr<PetInfoController> _petInfoController;
    std::vector<int> _currentUnlockPetIds;
    int _currentSelectIndex = 0;
    int _currentSelectedPetId = 0;
    bool _isFirstShow = true;
};

}  // namespace Game
