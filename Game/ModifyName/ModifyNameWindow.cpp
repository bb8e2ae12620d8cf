/*
 * Runs the naming dialog on top of ModifyNameController, which holds the rules. Initialize creates
 * the controller and looks for the wardrobe before anything else, because InitUI and InitText read
 * both. A wardrobe that was found marks the first naming: the close button is hidden, the field
 * starts empty and closing leads on to the first level. Every reported change of the text passes
 * through OnInputValueChange, and the OK button either shows a hint bubble or saves and closes.
 */
#include "Game/ModifyName/ModifyNameWindow.h"

#include "Engine/Data/Utf8.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/ModifyName/RandomNameConfig.h"

namespace Game {

UI_CLASS(ModifyNameWindow);

Task<> ModifyNameWindow::Initialize(ModifyNameWindowData data) {
    _modifyNameController = std::make_unique<ModifyNameController>(data.PetId);
    // Once the guide of the first level is finished, _wardrobe stays empty and the window behaves
    // as an ordinary one that can be closed.
    if (!Guides().CheckForceGuideFinishedById(Lessons::FirstLevel)) _wardrobe = Windows().FindUIView("DressUpWindow");
    InitUI();
    InitText();
    // Objection needs this object for its test for bad words. It comes last, so the controls are
    // already filled in during the wait.
    co_await BWFObjectManager::Instance().CreateBWFObject();
}

void ModifyNameWindow::InitUI() {
    _compModifyName = Content()->Need<UIComponent>("CompModifyName");
    _inputTextName = _compModifyName->Need<UIInput>("InputTextName");
    _btnOK = _compModifyName->Need<UIButton>("BtnOK");
    _btnOK->OnClick.Add(this, &ModifyNameWindow::OnOKButtonClick);
    Handle<UIButton> close = _compModifyName->Need<UIButton>("BtnClose");
    CloseWith(close);
    close->SetVisible(!_wardrobe);
    _inputTextName->OnChanged.Add(this, &ModifyNameWindow::OnInputValueChange);
    _compModifyName->Need("BtnRandomName")->OnClick.Add(this, [this] {
        _inputTextName->SetText(Config<RandomNameConfig>().QueryRandomName());
    });
    _compModifyName->SelectPage("RandomStatus", _modifyNameController->IsModifyPetName() ? "Hide" : "Show");
}

void ModifyNameWindow::InitText() {
    _compModifyName->Need("TextTitle")->SetText(_modifyNameController->QueryTitleText());
    _inputTextName->SetPrompt(_modifyNameController->QueryInputPromptText());
    _inputTextName->SetMaxLength(_modifyNameController->QueryInputMaxLength());
    _inputTextName->SetText(_wardrobe ? "" : _modifyNameController->QueryName());
    _btnOK->SetGreyed(_inputTextName->Text().empty());
}

void ModifyNameWindow::OnShown() {
    Window::OnShown();
    // Who has keys may write while the lesson still asks.
    if (_wardrobe && IsOnDesktop()) _inputTextName->RequestFocus();
    // The callback captures the field's handle and tests it, because the field may be gone by the
    // time it runs.
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"ForceChangeNameWindow"}, [input = _inputTextName] {
        if (input) input->RequestFocus();
    });
}

void ModifyNameWindow::OnInputValueChange() {
    // Each step works on what the previous one left in the field: cleaning, then shortening, then
    // the test of length. "a!!" is cleaned to "a", a single byte, and so greys the button.
    _inputTextName->SetText(ModifyNameController::InputValidate(_inputTextName->Text()));
    _modifyNameController->TextWidthLimit(*_inputTextName);
    _btnOK->SetGreyed(!ModifyNameController::IsLongEnough(_inputTextName->Text()));
    // The hint was about the former text, so any change takes it back.
    HideRemindPop();
}

void ModifyNameWindow::OnOKButtonClick() {
    // Removes the blank that InputValidate lets stand at the end. "Li " has three bytes in the
    // field but two here, and Objection turns it down.
    std::string name(Trim(_inputTextName->Text()));
    if (std::string why = _modifyNameController->Objection(name); !why.empty()) return ShowRemindPop(std::move(why));
    // Saving must come before closing: in the first hour CloseWindow asks for the stored name and
    // stays open without one.
    _modifyNameController->SaveName(name);
    CloseWindow();
}

void ModifyNameWindow::ShowRemindPop(std::string hint) {
    Handle<UIComponent> bubble = _compModifyName->Need<UIComponent>("CompHintBubble");
    bubble->Need("TextHint")->SetText(std::move(hint));
    // A bubble that is already up only gets the new text; its entrance isn't played again.
    if (std::exchange(_isShowBubble, true)) return;
    bubble->SetVisible(true);
    // "Hint" is the transition that HideRemindPop plays. Stopped here, it can't go on hiding the
    // bubble that is just being shown.
    bubble->Transition("Hint").Stop();
    bubble->Transition("Show").Play();
}

void ModifyNameWindow::HideRemindPop() {
    // Runs on every change of the text, so it must do nothing unless the bubble is up.
    if (!std::exchange(_isShowBubble, false)) return;
    Handle<UIComponent> bubble = _compModifyName->Need<UIComponent>("CompHintBubble");
    bubble->Transition("Show").Stop();
    bubble->Transition("Hint").Play();
}

// The first name must be one: the back key doesn't lead past it.
void ModifyNameWindow::CloseWindow() {
    if (!_wardrobe) return Close();
    // This looks at the stored name, not at the field. The flag is set only after the name has
    // passed, so pressing back too early doesn't use up the one passage, while a second press
    // after it can't start the first level twice.
    if (ModifyNameController::IsLongEnough(_modifyNameController->QueryName()) && !std::exchange(_isGoingOn, true))
        GoOnWithFirstHour().Detach();
}

Task<> ModifyNameWindow::GoOnWithFirstHour() {
    // The look is saved to the end before the guide moves on. A view that doesn't implement
    // ISavesFirstLook is passed over, and the guide goes on all the same.
    if (auto look = _wardrobe.As<ISavesFirstLook>()) co_await look->SaveCharacterFirstCustomizationData();
    Guides().SetGuideStep(Lessons::FirstLevel);
    Guides().PreSetForceGuideScene(Lessons::FirstLevel);
}

void ModifyNameWindow::OnHide() {
    Window::OnHide();
    // Sent for the player and for pets alike, and also when the window was left without saving;
    // only the guide below is for pets alone.
    Messages().DispatchMessage(MessageKey::ModifyName_OnHide);
    if (_modifyNameController->IsModifyPetName())
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"PetHome", "CheckPetWardrobe"});
}

}  // namespace Game
