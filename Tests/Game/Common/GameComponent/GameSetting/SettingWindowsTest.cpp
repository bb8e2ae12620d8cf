// The settings as a player meets them: from the button in the town to the present for a rating.
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIRichText.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Community/CommunityProfile.h"
#include "Game/Common/Community/CommunityWindow.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/GameComponent/GameSetting/LicencesWindow.h"
#include "Game/Common/GameComponent/GameSetting/RateUsWindow.h"
#include "Game/Common/GameComponent/GameSetting/SettingWindow.h"
#include "Game/Common/PrivacyPolicy/PrivacyPolicyWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UpdateVersionReward/UpdateVersionRewardWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// The entries under test lead to a store page, a community page and a mail address. The fixture
// sets all three as settings, so that a test can compare them with what the phone was asked to
// open.
class SettingWindows : public testing::Test, protected GameWindows {
protected:
    SettingWindows() {
        Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("StorePage", "https://store.test");
        Settings::Set("CommunityPage", "https://community.test");
        Settings::Set("SupportMail", "help@kitchen.test");
    }
    ~SettingWindows() override {
        // Settings are shared by the whole program, so the addresses are emptied again for the
        // tests that follow.
        for (const char* setting : {"StorePage", "CommunityPage", "SupportMail"}) Settings::Set(setting, "");
    }
    // Reads the purse anew on each call; tests take the number before and after a step and compare
    // the two.
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    void TouchEntry(const std::string& name) {
        TouchIn("SettingWindow", "Panel/ListButton/" + name);
        // A second of game time lets the touched entry open its window or page before the test
        // looks at it.
        Pass(1);
    }
    // Looks at what was won, and at the page, until nothing lies over the settings.
    void ComeBack() {
        // The number of windows on top depends on what was won, so back and a tap in the middle
        // take turns until the settings are on top. Thirty rounds of half a second bound the wait
        // to 15 seconds; after that the next touch in the test fails instead of the loop hanging.
        for (int i = 0; i < 30 && !Windows().GetTopWindow().As<SettingWindow>(); ++i) {
            PressBack();
            RunningGame::Tap(Phone.ScreenSize / 2);
            Pass(0.5);
        }
    }
};

TEST_F(SettingWindows, OpenFromTheTown) {
    Profile<RestaurantProfile>()->LevelId = 21001004;
    Scene::Load("MainTown", false);
    Pass(3);
    TouchIn("MainMapWindow", "CompTopRight/ListBtn/BtnSet");
    EXPECT_TRUE(Windows().FindUIView<SettingWindow>());
}

TEST_F(SettingWindows, SwitchesAreRemembered) {
    // The switches start in the on position, so one touch on each turns it off.
    Open<SettingWindow>();
    for (const char* name : {"MusicToggle", "VoiceToggle", "HDToggle"})
        TouchIn("SettingWindow", std::string("Panel/") + name);
    Handle<GameSettingProfile> settings = Profile<GameSettingProfile>();
    EXPECT_FALSE(settings->MusicEnabled);
    EXPECT_FALSE(settings->SoundEffectEnabled);
    EXPECT_EQ(settings->HDEnabled, 0);
    // Turning HD off also lowers the frame rate of the phone, which is why the phone is checked
    // and not just the profile.
    EXPECT_EQ(Phone.FrameRate, 30);
}

TEST_F(SettingWindows, ARatingIsRewardedOnceWhereverItBegins) {
    int64_t before = Gems();
    Open<SettingWindow>();
    TouchEntry("BtnRateUs");
    int64_t rewarded = Gems();
    // The size of the reward is left open here. What counts is that the purse grew once and stays
    // at this number through the second and third attempt.
    EXPECT_GT(rewarded, before);
    EXPECT_EQ(Phone.OpenedAddresses.back(), "https://store.test");
    ComeBack();
    TouchEntry("BtnRateUs");
    // The same rating is now begun from its own window instead of the settings. It must give no
    // gems, and since no reward is left to show, the window is gone a second later and its handle
    // tests false.
    auto question = Open<RateUsWindow>({});
    Pass(1);
    TouchIn("RateUsWindow", "Panel/BtnRate");
    EXPECT_EQ(Gems(), rewarded);
    Pass(1);
    EXPECT_FALSE(question) << "there is nothing left to show";
    RateType why;
    // A level that could bring up the question by itself must not do so once the player has rated.
    Profile<PlayerBehaviorProfile>()->SetWinTimes(RateType::TwelfthLevel);
    EXPECT_FALSE(Profile<PlayerBehaviorProfile>()->CheckAutoOpenRateUs(why));
}

TEST_F(SettingWindows, TheFirstVisitToTheCommunityIsRewardedOnceWhereverItBegins) {
    int64_t before = Gems();
    Open<CommunityWindow>();
    Pass(1);
    TouchIn("CommunityWindow", "CompPanel/BtnCommunity");
    // The reward waits for the return from the page: touching the button alone leaves the purse
    // unchanged, and BtnBack in the web view pays it.
    EXPECT_EQ(Gems(), before) << "not before he is back";
    TouchIn("WebViewWindow", "BtnBack");
    EXPECT_EQ(Gems(), before + CommunityWindow::Gems);
    // Clears the community window away, so that the second visit begins from the settings alone.
    // It leads to the same page but must leave the purse at one reward.
    Windows().DestroyAllWindows();
    Open<SettingWindow>();
    TouchEntry("BtnFacebookFollow");
    TouchIn("WebViewWindow", "BtnBack");
    EXPECT_EQ(Gems(), before + CommunityWindow::Gems);
}

TEST_F(SettingWindows, WithoutANetworkTheyTellSoAndWorkOn) {
    Phone.NetworkNow = NetworkKind::None;
    int64_t before = Gems();
    Open<SettingWindow>();
    Pass(1);
    // Both entries need the network. Each has to show the offline window, and that has to be
    // closed before the next entry can be touched.
    for (const char* entry : {"BtnRateUs", "BtnFacebookFollow"}) {
        TouchEntry(entry);
        EXPECT_TRUE(Windows().IsShowingWindow("NetOffLineWindow")) << entry;
        TouchIn("NetOffLineWindow", "CompNetOffLine/BtnClose");
        Pass(1);
    }
    EXPECT_TRUE(Phone.OpenedAddresses.empty());
    EXPECT_EQ(Gems(), before);
    // A failed attempt must not count as a rating, or the player would lose the reward for a later
    // one.
    EXPECT_FALSE(Profile<PlayerBehaviorProfile>()->RateUsData.IsRateUs);
    // Writing a mail works without the network, so this entry still hands an address to the phone.
    // Just its beginning is compared, as more may follow the recipient.
    TouchEntry("BtnContactUs");
    EXPECT_TRUE(Phone.OpenedAddresses.back().starts_with("mailto:help@kitchen.test"));
}

TEST_F(SettingWindows, TheInvitationComesBackAfterAWeek) {
    Handle<CommunityProfile> community = Profile<CommunityProfile>();
    EXPECT_FALSE(community->CanAutoOpenWindow()) << "a beginner isn't asked";
    // A higher level ends the beginner's time, and as no earlier opening is recorded, the window
    // may open at once.
    Profile<RestaurantProfile>()->LevelId = 21002001;
    EXPECT_TRUE(community->CanAutoOpenWindow());
    community->UpdateLastOpenTime();
    EXPECT_FALSE(community->CanAutoOpenWindow());
    // 7.1 days are 613440 seconds, 8640 more than a week, which keeps the check clear of the exact
    // boundary.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(7.1 * 24 * 3600));
    EXPECT_TRUE(community->CanAutoOpenWindow());
}

TEST_F(SettingWindows, AnUpdateIsRewardedOnceHoweverItsWindowCloses) {
    Handle<PlayerBehaviorProfile> profile = Profile<PlayerBehaviorProfile>();
    profile->OnGameStart();
    Profile<RestaurantProfile>()->LevelId = 21002001;
    // Versions are compared number by number: 1.2.10 is newer than 1.2.9, although it sorts before
    // it as text. An older or equal running version isn't due, and an empty record counts as older
    // than 1.0.
    for (auto [received, running, isDue] : {std::tuple{"1.2.9", "1.2.10", true},
                                            {"1.3.0", "1.2.9", false},
                                            {"1.2.9", "1.2.9", false},
                                            {"", "1.0", true}}) {
        profile->VersionOfTheLastUpdateRewardreceived = received;
        Phone.Version = running;
        EXPECT_EQ(UpdateVersionRewardWindow::IsDue(), isDue) << running << " after " << received;
    }
    int64_t before = Gems();
    auto window = Open<UpdateVersionRewardWindow>();
    Pass(1);
    Save("Update");
    // Three attempts to close follow one another: the back key, a call in the same moment, and a
    // call 0.2 seconds later. Together they may pay the 10 gems once.
    PressBack();
    window->CloseWindow();
    Pass(0.2);
    window->CloseWindow();
    EXPECT_EQ(Gems(), before + 10);
    EXPECT_FALSE(UpdateVersionRewardWindow::IsDue());
}

TEST_F(SettingWindows, LinksShowTheLegalTextsInEnglishWhereALanguageHasNone) {
    PrivacyPolicyWindow::OpenLink("nowhere");
    // Portuguese has a legal text of its own, while Russian falls back to the English one. The
    // words looked for in the first line tell the two apart.
    for (auto [language, words] : {std::pair{"Portuguese", "sabe de você"}, {"Russian", "knows about you"}}) {
        Profile<GameSettingProfile>()->Language = language;
        PrivacyPolicyWindow::OpenLink("EWT_PrivacyPolicy");
        Pass(1);
        auto lines = Find("PrivacyPolicyWindow", "ScrollView").As<UIList>();
        ASSERT_GT(lines->Count(), 5) << language;
        const std::string first = lines->ItemAt(0).As<UIComponent>()->Need("Text")->Text();
        EXPECT_NE(first.find(words), std::string::npos) << first;
        TouchIn("PrivacyPolicyWindow", "BtnClose");
    }
}

TEST_F(SettingWindows, NameWhoseFontsAndLibrariesTheGameCarries) {
    Profile<RestaurantProfile>()->LevelId = 21001004;
    Scene::Load("MainTown", false);
    Pass(3);
    Open<SettingWindow>();
    Find("SettingWindow", "Panel/Legal").As<UIRichText>()->OnLink("Licences");
    Pass(1);
    Handle<LicencesWindow> names = Windows().GetTopWindow().As<LicencesWindow>();
    ASSERT_TRUE(names);
    auto buttons = names->Content()->Need<UIList>("Names");
    // Each name opens a second LicencesWindow above the list. Both have the same type, so
    // comparing the handles is what shows that a new window came up, and after back that the list
    // is on top again.
    for (int i = 0; i < buttons->Count(); ++i) {
        const std::string name = buttons->ItemAt(i).As<UIComponent>()->Need("Text")->Text();
        buttons->ItemAt(i).As<UIButton>()->FireClick();
        Pass(1);
        Handle<LicencesWindow> licence = Windows().GetTopWindow().As<LicencesWindow>();
        ASSERT_NE(licence, names) << name;
        EXPECT_EQ(licence->Content()->Need("Title")->Text(), name);
        EXPECT_GT(licence->Content()->Need<UIList>("Text")->Count(), 5) << name;
        PressBack();
        Pass(1);
        ASSERT_EQ(Windows().GetTopWindow().As<LicencesWindow>(), names) << name;
    }
    // With an empty list the loop above would check nothing and still pass; this makes sure there
    // were names to walk through.
    EXPECT_GT(buttons->Count(), 10);
}

}  // namespace
}  // namespace Game
