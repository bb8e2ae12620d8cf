/*
 * Tells the player that his account is linked and may pay him gems as the window closes.
 * CloseWindow decides: without a reward it closes at once, otherwise GiveReward grants the gems,
 * plays their flight and closes afterwards. OnHide then calls the waiting caller back.
 * CanEarnReward and CloseWindow share the FirstLinkedAccount mark, which keeps the reward to one
 * time.
 */
#include "Game/Common/Login/ConnectToThirdPlatformWindow.h"

#include "Engine/Core/Answered.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

UI_CLASS(ConnectToThirdPlatformWindow);

bool ConnectToThirdPlatformWindow::CanEarnReward() {
    return LoginUtils::CheckNeedShowFirstLoginReward() &&
           !Profile<FirstProfile>()->CheckFirstFinishedStatus(FirstType::FirstLinkedAccount);
}

Task<> ConnectToThirdPlatformWindow::Initialize(ConnectToThirdPlatformWindowData data) {
    _data = std::move(data);
    Handle<UIComponent> panel = Content()->Need<UIComponent>("CompConnectToTarget");
    panel->SelectPage("LoginType", EnumName(_data.LoginType));
    if (_data.WasLinkedElsewhere)
        panel->Need("Tips")->SetText(StringUtils::GetLocalizedString("ACCOUNT_ALREADY_LINKED"));
    CloseWith(panel->Need<UIButton>("BtnClose"));
    panel->Need("BtnContinue")->OnClick.Add(this, [this] { CloseWindow(); });
    Content()->Need<CommonCurrencyHudComponent>("CurrencyHudComponent")->SetData({CurrencyConfig::Gem}, true);
    return {};
}

void ConnectToThirdPlatformWindow::CloseWindow() {
    if (std::exchange(_isClosing, true)) return;  // a second touch must not bring a second reward
    Handle<FirstProfile> first = Profile<FirstProfile>();
    // The mark is asked for again, since the reward may have been paid after IsHaveReward was
    // worked out.
    if (!_data.IsHaveReward || first->CheckFirstFinishedStatus(FirstType::FirstLinkedAccount)) return Close();
    // Set before the grant, so that nothing that runs during the flight can earn the reward again.
    first->SetFirstFinishedStatus(FirstType::FirstLinkedAccount);
    GiveReward().Detach();
}

Task<> ConnectToThirdPlatformWindow::GiveReward() {
    constexpr float Slide = 0.2f;
    // Local to the coroutine, it lasts through the waits until Close has been called.
    TouchHold hold;
    auto money = Content()->Need<CommonCurrencyHudComponent>("CurrencyHudComponent");
    money->Show(ShowAnimType::TopEntry, true, true, Slide);
    int64_t before = Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem);
    RewardHelper::Grant(LoginUtils::GetFirstLoginReward(), ViewName());
    // Measured from the balance rather than read from the reward: 120 before and 170 after make 50
    // gems to fly in. They are granted by now, so the display has only to catch up.
    auto gems = static_cast<int>(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem) - before);
    money->TemporarySetToValue(CurrencyConfig::Gem, gems, false, false);
    co_await Seconds(Slide);
    co_await Answered([&](TaskSource<> landed) {
        money->ChangeDisplayById(CurrencyConfig::Gem, gems, Content()->Need("CompConnectToTarget/BtnContinue"), true,
                                 true, [landed] { landed.Set(); });
    });
    co_await Seconds(Slide);
    money->Hide(HideAnimType::TopExit, true, Slide);
    Close();
}

void ConnectToThirdPlatformWindow::OnHide() {
    Window::OnHide();
    if (Callback closed = std::exchange(_data.CloseCallBack, {}); closed && _isClosing) closed();
}

}  // namespace Game
