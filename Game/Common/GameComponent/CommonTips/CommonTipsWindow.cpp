/*
 * Fills the dialog once from its data and picks the page that fits the buttons. Confirm and quit
 * both close through CloseWindow before they run their own callback, so that callback can open
 * another window. Once closing has begun, further presses do nothing, and no callback runs twice.
 */
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(CommonTipsWindow);

Task<> CommonTipsWindow::Initialize(CommonTipsWindowData data) {
    _data = std::move(data);
    _panel = Content()->Need<UIComponent>("CompCommonTips");
    BuildUI();
    return {};
}

void CommonTipsWindow::BuildUI() {
    Handle<UIButton> close = _panel->Need<UIButton>("BtnClose");
    CloseWith(close);
    close->SetVisible(!_data.HideCloseButton);

    // The quit button alone makes it a question, and the confirm button then shows even if
    // ShowConfirmButton is false.
    bool isQuestion = _data.ShowQuitButton;
    SetTitle(_data.Title);
    SetTips(_data.Tips);
    SetButton("BtnConfirm", _data.ShowConfirmButton || isQuestion, _data.ConfirmButtonTitle, "BUTTON_OK",
              _data.ConfirmCallback);
    SetButton("BtnQuit", isQuestion, _data.QuitButtonTitle, "SAVE_CANCEL", _data.QuitCallback);
    // With neither text nor button it is only logged; the window stays open on the page it had.
    if (_data.Title.empty() && _data.Tips.empty() && !isQuestion && !_data.ShowConfirmButton) {
        Log::Error("The common tips dialog was opened without anything to say");
        return;
    }
    // The values are page indexes, so their order must match the panel: a question with reversed
    // buttons selects 3.
    enum Page { ConfirmOnly, NoButton, Both, BothReversed };
    Page page = isQuestion ? (_data.ReverseTwoButton ? BothReversed : Both)
                           : (_data.ShowConfirmButton ? ConfirmOnly : NoButton);
    _panel->SelectPage("Show", page);
}

void CommonTipsWindow::SetTitle(const std::string& title) {
    _panel->Need("TitleBg")->SetVisible(!title.empty());
    Handle<UIText> text = _panel->Need<UIText>("Title");
    text->SetVisible(!title.empty());
    text->SetText(title);
}

void CommonTipsWindow::SetTips(const std::string& tips) {
    Handle<UIText> text = _panel->Need<UIText>("Tips");
    text->SetVisible(!tips.empty());
    text->SetText(tips);
}

void CommonTipsWindow::SetButton(const char* name, bool isShown, const std::string& title, const char* usualTitle,
                                 Callback pressed) {
    Handle<UIButton> button = _panel->Need<UIButton>(name);
    button->SetVisible(isShown);
    if (!isShown) return;
    button->Need<UIText>("Title")->SetText(title.empty() ? StringUtils::GetLocalizedString(usualTitle) : title);
    button->OnClick.Set(this, [this, pressed] {
        if (IsClosing()) return;
        CloseWindow();
        if (pressed) pressed();
    });
}

void CommonTipsWindow::CloseWindow() {
    if (IsClosing()) return;
    // Copied before closing, because the window and its _data may not outlive that.
    Callback closed = _data.CloseCallback;
    _data.IsCloseImmediately ? CloseImmediately() : Close();
    if (closed) closed();
}

}  // namespace Game
