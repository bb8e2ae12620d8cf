#include "Game/Common/Login/ConnectToThirdPlatformWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Prop/RewardHelper.h"

namespace Game {

UI_CLASS(ConnectToThirdPlatformWindow);

Task<> ConnectToThirdPlatformWindow::Initialize(ConnectToThirdPlatformWindowData data) {
    _data = std::move(data);
    Handle<UIComponent> panel = Content()->Need<UIComponent>("CompConnectToTarget");
    panel->SelectPage("LoginType", EnumName(_data.LoginType));
    CloseWith(panel->Need<UIButton>("BtnClose"));
    panel->Need("BtnContinue")->OnClick.Add(this, [this] { CloseWindow(); });
    return {};
}

void ConnectToThirdPlatformWindow::CloseWindow() {
    if (std::exchange(_isClosing, true)) return;  // a second touch must not bring a second reward
    if (_data.IsHaveReward) RewardHelper::OnRewarded(LoginUtils::GetFirstLoginReward(), nullptr, ViewName()).Detach();
    Close();
}

void ConnectToThirdPlatformWindow::OnHide() {
    Window::OnHide();
    if (Callback closed = std::exchange(_data.CloseCallBack, {}); closed && _isClosing) closed();
}

}  // namespace Game
