/*
 * Checks how web pages open outside the game and how their addresses are put together from
 * settings and player data. A window stays open in the game meanwhile, and closing it tells the
 * caller that the player is back.
 */
#include "Game/Common/Utilities/Settings.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WebView/WebViewManager.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class WebPages : public testing::Test, protected GameWindows {
protected:
    // Settings outlive the fixture, so the pages set here are cleared for the tests that follow.
    ~WebPages() override {
        for (const char* setting : {"QuestionnairePage", "QuestionnaireCountryField", "CommunityPage"})
            Settings::Set(setting, "");
    }
};

TEST_F(WebPages, OpenOutsideAndTellOnceWhenThePlayerIsBack) {
    Settings::Set("CommunityPage", "https://kitchen.test/our door");
    int returns = 0;
    WebViewManager::OpenWebInGame(EWebType::EWT_FacebookFollow, [&] { ++returns; });
    Pass(1);
    ASSERT_EQ(Phone.OpenedAddresses, std::vector<std::string>{"https://kitchen.test/our%20door"});
    Handle<UIObject> close = Find("WebViewWindow", "Banner/CloseBtn");
    // The second tap comes before the window has had time to go, yet the callback may run only
    // once.
    for (int i = 0; i < 2; ++i) Tap(close);
    Pass(1);
    EXPECT_EQ(returns, 1);

    WebViewManager::OpenWebInGame(static_cast<EWebType>(99));
    Pass(1);
    // Still the one address from above: an unknown type opens no page.
    EXPECT_EQ(Phone.OpenedAddresses.size(), 1u);
    EXPECT_FALSE(Windows().GetTopWindow()) << "nothing that covers the screen";
}

TEST_F(WebPages, WhatThePlayerIsCalledCannotChangeTheQuestion) {
    Settings::Set("QuestionnairePage", "https://form.test/?embedded=yes");
    Settings::Set("QuestionnaireCountryField", "&country=");
    Profile<PlayerProfile>()->CountryCode = "D&E#1";
    const std::string address = WebViewManager::AddressOf(EWebType::EWT_Questionnaire);
    EXPECT_TRUE(address.starts_with("https://form.test/?embedded=yes"));
    // A bare & would begin another field and a bare # would end the query, so they become %26 and
    // %23. The field's own & comes from the setting and stays as it is.
    EXPECT_NE(address.find("&country=D%26E%231"), std::string::npos) << address;
}

}  // namespace
}  // namespace Game
