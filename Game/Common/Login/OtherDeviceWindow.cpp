/*
 * Shows a code for this account and accepts the code of another device. The code is asked for only
 * after the save has been synchronized; if that finds two competing progresses, the choice between
 * them opens instead and this window closes. Typed text is reduced to digits as it changes, and a
 * complete code is used for a login that carries on without the window.
 */
#include "Game/Common/Login/OtherDeviceWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIInput.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(OtherDeviceWindow);

static constexpr size_t Digits = 6;

Task<> OtherDeviceWindow::Initialize() {
    _panel = Content()->Need<UIComponent>("Panel");
    CloseWith(_panel->Need<UIButton>("BtnClose"));
    _typed = _panel->Need<UIInput>("InputCode");
    _typed->ExpectDigits();
    _typed->OnChanged.Add(this, &OtherDeviceWindow::OnTyped);
    _typed->OnSubmitted.Add(this, &OtherDeviceWindow::Enter);
    _panel->Need("BtnEnter")->OnClick.Add(this, &OtherDeviceWindow::Enter);
    // Called once by hand so that the enter button starts out grey.
    OnTyped();
    ShowCode().Detach();
    return {};
}

// The other device takes what the cloud has, so what was played until now goes there first.
Task<> OtherDeviceWindow::ShowCode() {
    if (!UserLogin::Instance()->IsBackendLoggedIn()) co_await UserLogin::Instance()->Login();
    SaveFileSynchronizer& saves = SaveFileSynchronizer::Instance();
    const bool isSaved = co_await saves.TrySynchronize();
    if (!isSaved && saves.NeedToShowProgressWindow) {
        saves.OpenProgressReplaceWindow({}, true).Detach();
        co_return Close();
    }
    std::string code;
    if (isSaved)
        if (auto offered = co_await AccountApi::OfferCode({})) code = offered->Code;
    // A failed synchronization and a refused offer end with the same message. The window stays
    // open, so a code from the other device can still be typed in.
    if (code.empty()) co_return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
    // Split in the middle for reading: "123456" is shown as "123 456". A code of another length is
    // shown as it came.
    if (code.size() == Digits) code.insert(Digits / 2, " ");
    _panel->Need("TextCode")->SetText(code);
}

void OtherDeviceWindow::OnTyped() {
    std::string digits = _typed->Text();
    std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
    digits.resize(std::min(digits.size(), Digits));
    // "12a34567" becomes "123456". The text is written back only if it differs, so a change
    // reported for the corrected text finds nothing more to correct.
    if (digits != _typed->Text()) _typed->SetText(digits);
    _panel->Need("BtnEnter")->SetGreyed(digits.size() < Digits);
}

// What follows may end this window.
static Task<> EnterWith(std::string code, Handle<OtherDeviceWindow> window) {
    // A free function with its own copy of the code and a handle to the window, so it can finish
    // after the window is gone. The handle is tested before the window is closed.
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    auto login = co_await BackendAPICoroutines::Login(IdentityKind::OtherDevice, std::move(code), false);
    if (!login) {
        co_await UIWindowHelper::DisplayBusynessWindow(false);
        co_return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString(
            login.Says(AccountErrorCodes::AccountNotFound) ? "ACCOUNT_WRONG_CODE" : "TIPS_NETWORK_DISCONNECTED_5"));
    }
    if (window) window->Close();
    LoginBackendDelegate& account = UserLogin::Instance()->Delegate();
    co_await account.OnLoginBackendCompleted(*login.Result);
    co_await account.OnLoginCompleted(IdentityKind::OtherDevice, false, false);
}

void OtherDeviceWindow::Enter() {
    // The length is tested here too, because submitting from the input field does not go through
    // the button.
    if (_typed->Text().size() < Digits) return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_INPUT_CAPITALIZE_OK"));
    EnterWith(_typed->Text(), this).Detach();
}

}  // namespace Game
