// Where the player names the heroine, which is her own name too, or a pet. In the first hour it comes right after the
// heroine's first dressing, can't be refused, and leads on into the first level.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/ModifyName/ModifyNameController.h"

namespace Engine {
class UIButton;
}

namespace Game {

// The wardrobe, which lies below while the first name is chosen.
class ISavesFirstLook {
public:
    virtual ~ISavesFirstLook() = default;
    virtual Task<> SaveCharacterFirstCustomizationData() = 0;
};

struct ModifyNameWindowData {
    int PetId = ModifyNameController::ThePlayer;
};

class ModifyNameWindow : public Window<ModifyNameWindowData>, public IClosableWindow {
public:
    Task<> Initialize(ModifyNameWindowData data) override;
    void CloseWindow() override;
    WINDOW(ModifyNameWindow)

protected:
    void OnShown() override;
    void OnHide() override;

private:
    void InitUI();
    void InitText();
    void OnInputValueChange();
    void OnOKButtonClick();
    void ShowRemindPop(std::string hint);
    void HideRemindPop();
    Task<> GoOnWithFirstHour();

    std::unique_ptr<ModifyNameController> _modifyNameController;
    Handle<UIComponent> _compModifyName;
    Handle<UIInput> _inputTextName;
    Handle<UIButton> _btnOK;
    Handle<UIWindowView> _wardrobe;  // in the first hour
    bool _isShowBubble = false, _isGoingOn = false;
};

}  // namespace Game
