#include "Game/Common/Login/SaveProgressWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/ConnectToThirdPlatformWindow.h"
#include "Game/Common/Login/IdentityProvider.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/OtherDeviceWindow.h"
#include "Game/Common/Login/RemindToLoginThirdPlatformWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/Server/ServerAddress.h"

namespace Game {

UI_CLASS(SaveProgressWindow);

static bool IsConnected(IdentityKind service) {
    Handle<UserLogin> login = UserLogin::Instance();
    return service == IdentityKind::Apple ? login->IsAppleAvailable() : login->IsFacebookAvailable();
}

Task<> SaveProgressWindow::Initialize(SaveProgressWindowData data) {
    _data = std::move(data);
    _panel = Content()->Need<UIComponent>("CompSaveProgress");
    CloseWith(_panel->Need<UIButton>("BtnClose"));
    _panel->Need("BtnFacebook")->OnClick.Add(this, [this] { OnServiceTapped(IdentityKind::Facebook); });
    _panel->Need("BtnApple")->OnClick.Add(this, [this] { OnServiceTapped(IdentityKind::Apple); });
    _panel->Need("BtnFacebookUnlink")->OnClick.Add(this, [this] { AskToUnlink(IdentityKind::Facebook); });
    _panel->Need("BtnAppleUnlink")->OnClick.Add(this, [this] { AskToUnlink(IdentityKind::Apple); });
    Handle<UIObject> otherDevice = _panel->Need("BtnOtherDevice");
    otherDevice->SetGreyed(ServerAddress().empty());
    otherDevice->OnClick.Add(this, &SaveProgressWindow::OnOtherDeviceTapped);
    RefreshBtnStatus();
    CheckShowLoginRewardTip();
    return {};
}

void SaveProgressWindow::RefreshBtnStatus() {
    ShowStatus(IdentityKind::Facebook, "BtnFacebook/TextFacebook", "LOG_IN_TIPS_LOG_IN_WITH_FB",
               "LOG_IN_TIPS_LOG_OUT_ON_FB");
    ShowStatus(IdentityKind::Apple, "BtnApple/TextApple", "LOG_IN_TIPS_LOG_IN_WITH_APPLE",
               "LOG_IN_TIPS_LOG_OUT_ON_APPLE");
    Handle<UserLogin> login = UserLogin::Instance();
    _panel->Need("BtnFacebookUnlink")->SetVisible(login->IsLinked(IdentityKind::Facebook));
    _panel->Need("BtnAppleUnlink")->SetVisible(login->IsLinked(IdentityKind::Apple));
}

void SaveProgressWindow::ShowStatus(IdentityKind service, const char* text, const char* signIn, const char* signOut) {
    _panel->Need(text)->SetText(StringUtils::GetLocalizedString(IsConnected(service) ? signOut : signIn));
    _panel->Need(text)->Parent()->SetGreyed(!IdentityProvider::Of(service).IsSupported());
}

void SaveProgressWindow::CheckShowLoginRewardTip() {
    std::vector<Reward> rewards = LoginUtils::GetFirstLoginReward();
    bool canEarn = ConnectToThirdPlatformWindow::CanEarnReward() && !rewards.empty();
    for (auto [service, name] :
         {std::pair{IdentityKind::Facebook, "CompLoginFacebookTips"}, {IdentityKind::Apple, "CompLoginAppleTips"}}) {
        Handle<UIComponent> tip = _panel->Need<UIComponent>(name);
        bool isShown = canEarn && IdentityProvider::Of(service).IsSupported();
        tip->SetVisible(isShown);
        if (!isShown) continue;
        tip->Need("TextCount")->SetText(std::to_string(rewards.front().Amount));
        tip->Transition("Jump").Play();
    }
}

void SaveProgressWindow::OnServiceTapped(IdentityKind service) {
    if (!IdentityProvider::Of(service).IsSupported())
        return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("LOG_IN_TIPS_NOT_HERE"));
    if (NetworkHelper::TellIfOffline()) return;
    Handle<UserLogin> login = UserLogin::Instance();
    if (IsConnected(service)) {
        service == IdentityKind::Apple ? login->LogOutApple() : login->LogOutFacebook();
        Refreshed()();
    } else if (_data.IsLoadLogin) {
        auto completed = [window = Handle<SaveProgressWindow>(this), done = _data.OnLoginCompleted] {
            if (done) done();
            if (window) window->CloseWindow();
        };
        Windows()
            .Open<RemindToLoginThirdPlatformWindow>(
                {service == IdentityKind::Apple ? LoginType::IOS : LoginType::FB, completed})
            .Detach();
    } else {
        login->LoginAsync(service, Refreshed()).Detach();
    }
}

void SaveProgressWindow::OnOtherDeviceTapped() {
    if (ServerAddress().empty()) return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("LOG_IN_TIPS_NOT_HERE"));
    if (NetworkHelper::TellIfOffline()) return;
    CloseWindow();
    Windows().Open<OtherDeviceWindow>().Detach();
}

Callback SaveProgressWindow::Refreshed() {
    return [window = Handle<SaveProgressWindow>(this)] {
        if (!window) return;
        window->RefreshBtnStatus();
        window->CheckShowLoginRewardTip();
        if (window->_data.ButtonClickCallBack) window->_data.ButtonClickCallBack();
    };
}

static Task<> Unlink(IdentityKind service, Callback refreshed) {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    bool isUnlinked = co_await UserLogin::Instance()->Unlink(service);
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    if (!isUnlinked) co_return;
    refreshed();
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("ACCOUNT_UNLINKED"));
}

void SaveProgressWindow::AskToUnlink(IdentityKind service) {
    if (NetworkHelper::TellIfOffline()) return;
    Windows()
        .Open<CommonTipsWindow>(
            {.Title = StringUtils::GetLocalizedString("ACCOUNT_UNLINK"),
             .Tips = StringUtils::GetLocalizedString("ACCOUNT_UNLINK_TIPS"),
             .ConfirmCallback = [service, refreshed = Refreshed()] { Unlink(service, refreshed).Detach(); },
             .ShowQuitButton = true})
        .Detach();
}

void SaveProgressWindow::CloseWindow() {
    _data = {};
    Close();
}

}  // namespace Game
