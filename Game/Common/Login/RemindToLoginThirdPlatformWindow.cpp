#include "Game/Common/Login/RemindToLoginThirdPlatformWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Login/UserLogin.h"

namespace Game {

UI_CLASS(RemindToLoginThirdPlatformWindow);

Task<> RemindToLoginThirdPlatformWindow::Initialize(RemindToLoginThirdPlatformWindowData data) {
    _data = std::move(data);
    Handle<UIComponent> panel = Content()->Need<UIComponent>("CompRemindToLogin");
    CloseWith(panel->Need<UIButton>("BtnClose"));
    panel->Need("BtnSignIn")->OnClick.Add(this, &RemindToLoginThirdPlatformWindow::SignIn);
    panel->SelectPage("LoginType", EnumName(_data.LoginType));
    panel->SelectPage("LoginStatus", ConnectToThirdPlatformWindow::CanEarnReward() ? "First" : "NotFirst");
    return {};
}

// The login goes on when this window has closed, and tells of a failure itself.
void RemindToLoginThirdPlatformWindow::SignIn() {
    if (IsClosing()) return;
    Close();
    IdentityKind service = _data.LoginType == LoginType::IOS ? IdentityKind::Apple : IdentityKind::Facebook;
    UserLogin::Instance()->LoginAsync(service, std::move(_data.OnLoginCompleted)).Detach();
}

}  // namespace Game
