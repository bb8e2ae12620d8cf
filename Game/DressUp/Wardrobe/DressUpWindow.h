// The wardrobe: the heroine and her pet stand in the scene behind it, and what the player chooses is worn at once.
// Leaving it saves their clothes and takes her picture.
//
// Whoever sends the player there may say before what she sees first:
//
//     DressUpWindow::InitShowData = DressUpInitShowData{.SkinId = reward};
//     GoToScene(SharedConsts::SceneNameDressUp);
#pragma once

#include <memory>
#include <optional>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/DressUpTargetType.h"
#include "Game/DressUp/Wardrobe/DressUpSkinList.h"
#include "Game/ModifyName/ModifyNameWindow.h"

namespace Engine {
class Animator;
}

namespace Game {

class CharacterDressUpController;
class CommonBubbleTipsComponent;
class DressUpCustomizationListController;
class DressUpWindow;
class PetDressUpController;

struct DressUpWindowData {
    std::shared_ptr<CharacterDressUpController> CharacterController;
    std::shared_ptr<PetDressUpController> PetController;  // null: no pet lives at home
};

// One opening's wishes. What is left out follows from the item.
struct DressUpInitShowData {
    DressUpTargetType Tab = DressUpTargetType::None;
    int SkinGroup = -1;
    int SkinId = -1;
    bool DialogueActiveContinueButton = false;  // a story waits for the player to go on
    bool ForceShowDressUpWindow = false;        // even while a story plays

    DressUpTargetType Type() const;
    int Group() const;
};

// What developers have over the open wardrobe.
struct WardrobeTool {
    Task<> (*Open)(Handle<DressUpWindow> wardrobe);
};

class DressUpWindow : public Window<DressUpWindowData>, public IClosableWindow, public ISavesFirstLook {
public:
    static inline std::optional<DressUpInitShowData> InitShowData;

    Task<> Initialize(DressUpWindowData data) override;
    void CloseWindow() override;

    // After the clothing shop or the pets' home may have changed them.
    void UpdateCharacterController(std::shared_ptr<CharacterDressUpController> controller, bool refreshDisplay);
    void UpdatePetController(std::shared_ptr<PetDressUpController> controller, bool refreshDisplay);

    Task<> SaveDressUpData();
    Task<> AsyncCaptureAvatar();  // her picture for others to see, and the pet's
    Task<> SaveDressUpDataAndCaptureAvatar();

    // For stories and the first customization.
    Task<> WaitClickContinueButton();
    Task<> SaveCharacterFirstCustomizationData() override;
    const std::shared_ptr<CharacterDressUpController>& Character() const { return _character; }
    Handle<DressUpSkinList> DUTaskSkinList() const { return _list; }
    bool IsLoadingSkinGList() const { return _list->IsLoadingSkinGList(); }

protected:
    void OnShown() override;
    void DoShowAnimation() override;

private:
    void CheckUIActiveStatus();
    void InitBottomBar();
    Task<> LeaveFor(Callback open);
    void ChooseFirstTab();
    void OnTargetTypeSwitchChanged(DressUpTargetType type);
    Task<> SwitchDressUpSkinList(DressUpTargetType type, bool playAnim);
    std::shared_ptr<IDressUpListController> ListOf(DressUpTargetType type) const;
    void Zoom(bool onFace);
    void ShowRandomFaceButton(bool isShown);
    Task<> OnRandomFaceButtonClick();
    Task<> OnExitButtonClick();

    // DressUpGuidance.cpp
    void OnContinueButtonClick();
    void ActiveClickButton(DressUpClickType what);
    Task<> CheckNoOperationTips();
    Task<> PointWithHand();
    void ResetNoOperationTips();
    Task<> EndFirstCustomization();
    void CheckGuideTrigger();

    Handle<DressUpSkinList> _list;
    Handle<CommonBubbleTipsComponent> _lockBubble;
    std::shared_ptr<CharacterDressUpController> _character;
    std::shared_ptr<PetDressUpController> _pet;
    std::shared_ptr<IDressUpListController> _clothing, _petClothing;
    std::shared_ptr<DressUpCustomizationListController> _customization;
    DressUpTargetType _currentSelectedType = DressUpTargetType::None, _lastSelectedType = DressUpTargetType::None;
    DressUpClickType _currentDressUpClickType = DressUpClickType::None;
    bool _isClickContinue = false, _isPulsing = false;
    float _currentCharacterScale = 1, _currentNoOperationTime = 0;
    double _mayInteractAt = 0, _petMayInteractAt = 0;
    Handle<Animator> _hand;

    WINDOW(DressUpWindow)
};

}  // namespace Game
