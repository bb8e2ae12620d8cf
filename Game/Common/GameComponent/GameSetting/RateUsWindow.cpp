/*
 * Sends the player to the store's page and gives a present the first time. Rate does the work and
 * can be called without a window; the window adds the wish not to be asked again and a way to
 * write a mail. Whether the present was given is kept in PlayerBehaviorProfile, which both
 * consult.
 */
#include "Game/Common/GameComponent/GameSetting/RateUsWindow.h"

#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Login/SocialUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/WebView/WebViewManager.h"

namespace Game {

UI_CLASS(RateUsWindow);

bool RateUsWindow::HasPage() {
    return !WebViewManager::StorePage().empty();
}

bool RateUsWindow::Rate(const std::string& channel, Callback afterwards) {
    constexpr int Present = 1700159;
    if (NetworkHelper::TellIfOffline()) return false;
    Device::Current().OpenAddress(WebViewManager::StorePage());
    Handle<PlayerBehaviorProfile> profile = Profile<PlayerBehaviorProfile>();
    profile->SetCanAutoRateUs();
    if (profile->QueryIsReceivedRateUsReward()) {
        afterwards();
        return true;
    }
    // Marked before the reward window opens, so a second call while it is open goes straight to
    // afterwards and gives nothing twice.
    profile->SetReceivedRateUsReward();
    auto window = std::make_shared<CommonRewardWindowData>();
    window->CloseCallBack = std::move(afterwards);
    RewardHelper::OnRewarded(Present, window, channel).Detach();
    return true;
}

Task<> RateUsWindow::Initialize(RateUsParam data) {
    Handle<PlayerBehaviorProfile> profile = Profile<PlayerBehaviorProfile>();
    profile->SetOpenRateUsTag(data.OpenRateType);
    _panel = Content()->Need<UIComponent>("Panel");
    CloseWith(_panel->Need<UIButton>("BtnClose"));
    _panel->Need("BtnRate")->OnClick.Add(this, &RateUsWindow::OnRate);
    _panel->Need("BtnLater")->OnClick.Add(this, &RateUsWindow::OnLater);
    _panel->Need("BtnRate/CompGift")->SetVisible(!profile->QueryIsReceivedRateUsReward());
    return {};
}

void RateUsWindow::OnRate() {
    if (IsClosing()) return;
    // The callback can run long after this method, once the present has been shown, so it tests
    // its handle before use.
    auto close = [window = Handle<RateUsWindow>(this)] {
        if (window) window->Close();
    };
    // Offline nothing was opened: the window stays as it is and the wish not to be asked isn't
    // recorded yet.
    if (!Rate(ClassViewName, close)) return;
    CheckNotPromptAgain();
    _panel->Need("BtnRate/CompGift")->SetVisible(false);
}

void RateUsWindow::OnLater() {
    SocialUtils::SendMail(Settings::Get("SupportMail", "support@localhost"));
    CloseWindow();
}

void RateUsWindow::CloseWindow() {
    // The switch is read while the panel is still there, hence before Close.
    CheckNotPromptAgain();
    Close();
}

void RateUsWindow::CheckNotPromptAgain() {
    if (_panel->Need<UIButton>("BtnNotPromptAgain")->IsSelected())
        Profile<PlayerBehaviorProfile>()->SetNotPromptAgainRateUs();
}

}  // namespace Game
