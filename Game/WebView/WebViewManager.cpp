#include "Game/WebView/WebViewManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/WebAddress.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WebView/WebViewWindow.h"

namespace Game {
namespace {

std::string Page(const char* setting, const char* ownPage) {
    std::string services = Settings::Get("GameServer", Settings::Get("LocalGameServer"));
    return Settings::Get(setting, services.empty() ? "" : services + "/pages/" + ownPage);
}

// The form's address carries its own query; the names of its fields are settings.
std::string Questionnaire() {
    std::string form = Settings::Get("QuestionnairePage");
    if (form.empty()) return {};
    return form + Settings::Get("QuestionnaireUserField") + EscapeForAddress(LoginUtils::GetBackendId()) +
           Settings::Get("QuestionnaireCountryField") + EscapeForAddress(Profile<PlayerProfile>()->CountryCode) +
           Settings::Get("QuestionnaireVersionField") + EscapeForAddress(Device::Current().Version);
}

}  // namespace

std::string WebViewManager::StorePage() {
    return Page("StorePage", "store");
}

// What is put behind it names the player who invites.
std::string WebViewManager::InvitePage() {
    return Page("InvitePage", "invitation?label=");
}

std::string WebViewManager::AddressOf(EWebType page) {
    switch (page) {
        case EWebType::EWT_TermsOfService:
        case EWebType::EWT_PrivacyPolicy: return Settings::Get("PrivacyPolicyPage");
        case EWebType::EWT_Questionnaire: return Questionnaire();
        case EWebType::EWT_FacebookFollow: return Page("CommunityPage", "community");
    }
    return {};
}

void WebViewManager::OpenWebInGame(EWebType page, Callback closeCallback) {
    std::string address = AddressOf(page);
    if (address.empty()) {
        Log::Error("open web in game failure: no setting names the page " + EnumName(page));
        return;
    }
    for (size_t blank; (blank = address.find(' ')) != std::string::npos;) address.replace(blank, 1, "%20");
    Windows().Open<WebViewWindow>({std::move(address), std::move(closeCallback)}).Detach();
}

}  // namespace Game
