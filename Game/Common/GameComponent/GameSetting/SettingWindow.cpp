/*
 * Builds the settings window and connects its controls to what they change. Initialize looks up
 * the panel first, since the toggles, the entries and Refresh reach their controls through it.
 * Toggles write to GameSettingProfile at once; entries open other windows, a mail or a page.
 * Refresh redraws the bubbles for the presents and is also handed on as a callback, so that they
 * can change after a rating or a visit.
 */
#include "Game/Common/GameComponent/GameSetting/SettingWindow.h"

#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRichText.h"
#include "Game/Common/Avatar/ChangeAvatarWindow.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Community/CommunityProfile.h"
#include "Game/Common/Community/CommunityWindow.h"
#include "Game/Common/Download/DownloadWindow.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/GameComponent/GameSetting/LanguageWindow.h"
#include "Game/Common/GameComponent/GameSetting/LicencesWindow.h"
#include "Game/Common/GameComponent/GameSetting/RateUsWindow.h"
#include "Game/Common/GameComponent/GameSetting/SoundSwitches.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/SaveProgressWindow.h"
#include "Game/Common/Login/SocialUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/PrivacyPolicy/PrivacyPolicyWindow.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {

UI_CLASS(SettingWindow);

Task<> SettingWindow::Initialize() {
    _panel = Content()->Need<UIComponent>("Panel");
    CloseWith(_panel->Need<UIButton>("BtnClose"));
    InitToggles();
    InitEntries();
    Refresh();
    std::string id = LoginUtils::GetBackendId();
    // Without a backend id the line is hidden; its text is then just the prefix.
    _panel->Need("TextPid")->SetVisible(!id.empty());
    _panel->Need("TextPid")->SetText("PID:" + id);
    _panel->Need("TextVersion")->SetText(Device::Current().Version);
    // The link Licences is handled here; other links of the legal text go to PrivacyPolicyWindow.
    _panel->Need<UIRichText>("Legal")->OnLink.Add(this, [](const std::string& link) {
        if (link == "Licences")
            Windows().Open<LicencesWindow>().Detach();
        else
            PrivacyPolicyWindow::OpenLink(link);
    });
    return {};
}

void SettingWindow::InitToggles() {
    Handle<GameSettingProfile> settings = Profile<GameSettingProfile>();
    ConnectSoundSwitches(*this, *_panel);
    Handle<UIButton> picture = _panel->Need<UIButton>("HDToggle");
    // Set before the handler is added, so that showing the stored state can't be taken for the
    // player's choice and saved again.
    picture->SetSelected(settings->HDEnabled != 0);
    // The index saved is 1 for a selected switch and 0 otherwise, as the bool becomes an int.
    picture->OnSelectedChanged.Add(this, [settings, picture] { settings->SetHdIndex(picture->IsSelected()); });
}

void SettingWindow::InitEntries() {
    Handle<UIList> list = _panel->Need<UIList>("ListButton");
    // Connects one button of the list. An entry that isn't there is merely hidden and still gets
    // its handler.
    auto entry = [&](const char* name, bool isThere, Callback open) {
        Handle<UIObject> button = list->Need(name);
        button->SetVisible(isThere);
        button->OnClick.Add(this, std::move(open));
    };
    entry("BtnEditProfile", true, [] { Windows().Open<ChangeAvatarWindow>().Detach(); });
    entry("BtnLanguage", true, [] { Windows().Open<LanguageWindow>().Detach(); });
    entry("BtnLogin", true, [] { Windows().Open<SaveProgressWindow>().Detach(); });
    entry("BtnDownload", true, [] { Windows().Open<DownloadWindow>().Detach(); });
    entry("BtnContactUs", true, [] { SocialUtils::SendMail(Settings::Get("SupportMail", "support@localhost")); });
    // The callbacks can come after this window has closed, so they hold a handle and test it
    // first.
    auto refresh = [window = Handle<SettingWindow>(this)] {
        if (window) window->Refresh();
    };
    // Rate marks the present as received before it calls refresh, so Refresh already finds it
    // taken and hides the gift.
    entry("BtnRateUs", RateUsWindow::HasPage(), [refresh] { RateUsWindow::Rate("SettingWindow_RateUs", refresh); });
    entry("BtnFacebookFollow", CommunityWindow::HasPage(),
          [refresh] { CommunityWindow::Visit(ClassViewName, refresh); });
    RedPointEventSystem::Instance()
        .Init(RedPointEventType::CommunityReward, list->Need<UIComponent>("BtnFacebookFollow"), RedPointType::Normal,
              -40, -16)
        ->Notify();
}

// The presents for a rating and a visit are there once.
void SettingWindow::Refresh() {
    Handle<UIComponent> list = _panel->Need<UIComponent>("ListButton");
    list->Need("BtnRateUs/CompGift")->SetVisible(!Profile<PlayerBehaviorProfile>()->QueryIsReceivedRateUsReward());
    Handle<UIComponent> gems = list->Need<UIComponent>("BtnFacebookFollow/DiamondBubble");
    gems->SetVisible(!Profile<CommunityProfile>()->HasCommunity);
    gems->Need("TextNum")->SetText(std::to_string(CommunityWindow::Gems));
}

}  // namespace Game
