// What the makers switch from afar: when, how often, and what a bad value does.
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "Engine/Data/Files.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/RemoteConfig/RemoteConfigManager.h"
#include "Game/Common/RemoteConfig/RemoteRule.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/FirstProfile.h"
#include "Tests/Game/Ads/ScriptedNetwork.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Feeds JSON values to the remote configuration manager and counts what its rules do. A rule
// registered for these tests adds to a global counter, so a sum shows which keys fired and how
// often. Values are applied first and then set off by triggers, or at once if they name no
// trigger. Later tests go on to the real rule for adverts after a win and to values that are read
// from a file.
int g_soups = 0;
// Throws when Pots is missing, which gives the tests a rule that fails while it runs.
REGISTER(RemoteRule{"Soup", [](const Json& value) {
                        if (value["Pots"].IsNull()) throw std::runtime_error("Soup needs Pots");
                        g_soups += static_cast<int>(value["Pots"].AsInt());
                    }});

class RemoteConfig : public testing::Test, public GameWindows {
protected:
    // The counter is global and outlives a test, so each one has to start it from zero.
    RemoteConfig() { g_soups = 0; }
    void Apply(const std::string& values) { Manager.ApplyRemoteSettings(Json::Parse(values)); }
    RemoteConfigManager& Manager = RemoteConfigManager::Instance();
};

TEST_F(RemoteConfig, KeysFireAtEveryNthOfTheirMoments) {
    // Numbers may come as text, a whole entry may be JSON inside a string, and a trigger may be a
    // name or a number. Over six returns Soup fires at every third, 2 * 1, and Soup_Always each
    // time, 6 * 10: together 62. The unknown key with its unknown trigger disturbs nobody.
    Apply(R"({"Soup": {"flag": "1", "TriggerType": "ReturnMainScene", "AutoShowTriggerCount": "3", "Pots": 1},
              "Soup_Always": "{\"flag\": 1, \"TriggerType\": 1, \"AutoShowTriggerCount\": 0, \"Pots\": 10}",
              "Unknown": {"flag": 1, "TriggerType": "Teatime", "AutoShowTriggerCount": 0}})");
    for (int i = 0; i < 6; ++i) Manager.Trigger(RemoteTrigger::ReturnMainScene);
    EXPECT_EQ(g_soups, 62);
    // Values are merged: Soup is not named here and stays in force, while flag 0 turns Soup_Always
    // off. Three more returns fire Soup once, which makes 63.
    Apply(R"({"Soup_Always": {"flag": 0, "TriggerType": "ReturnMainScene"}})");
    for (int i = 0; i < 3; ++i) Manager.Trigger(RemoteTrigger::ReturnMainScene);
    EXPECT_EQ(g_soups, 63);
}

TEST_F(RemoteConfig, ABadValueHoldsNobodyUp) {
    // Neither key has a trigger, so both fire while they are applied. Soup_1 throws for want of
    // Pots, and Soup_2 still adds its 1.
    Apply(R"({"Soup_1": {"flag": 1, "AutoShowTriggerCount": 0},
              "Soup_2": {"flag": 1, "Pots": 1}})");
    EXPECT_EQ(g_soups, 1) << "at the start";
    // Soup_3 has no flag, and that ends the reading of this set: Soup_4 is never taken in, so the
    // trigger adds nothing.
    Apply(R"({"Soup_3": {"TriggerType": "MissionFailed"},
              "Soup_4": {"flag": 1, "TriggerType": "MissionFailed", "AutoShowTriggerCount": 0, "Pots": 1}})");
    Manager.Trigger(RemoteTrigger::MissionFailed);
    EXPECT_EQ(g_soups, 1) << "what follows a bad key waits for better values";
}

TEST_F(RemoteConfig, WhoPlaysLongWithoutBuyingSeesMoreAdverts) {
    constexpr AdPlacement AfterWin = AdPlacement::InterstitialAdsForSettlement;
    AdsProvider::Instance().Initialize(std::make_shared<ScriptedNetwork>());
    Profile<RestaurantProfile>()->LevelId = 21002010;
    // Sets the first login so many days back, then wins until two adverts have come. The variant
    // is added to the key's name.
    auto winsBetweenAdverts = [&](double days, const std::string& variant = {}) {
        Profile<PlayerBehaviorProfile>()->FirstLoginTime =
            DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddDays(-days));
        Apply(R"({"InterstitialAdsForSettlement)" + variant +
              R"(": {"flag": 1, "TriggerType": "MissionCompletion", "AutoShowTriggerCount": 5}})");
        int wins = 0;
        for (int adverts = 0; adverts < 2;) {
            Manager.Trigger(RemoteTrigger::MissionCompletion);
            ++wins;
            Profile<AdProfile>()->CheckShowInterstitial(AfterWin);
            if (!AdsProvider::Instance().IsShowing()) continue;
            // Counting starts anew at the first advert, so progress left over from an earlier call
            // does not spoil the distance to the second.
            if (++adverts == 1) wins = 0;
            Pass(3);
        }
        return wins;
    };
    // The configured count is 5 each time, but only the newcomer gets it: after a week it becomes
    // 2, after two weeks 1.
    EXPECT_EQ(winsBetweenAdverts(1), 5);
    EXPECT_EQ(winsBetweenAdverts(7.5), 2);
    EXPECT_EQ(winsBetweenAdverts(14.5), 1);
    Apply(R"({"InterstitialAdsForSettlement": {"flag": 0, "TriggerType": "MissionCompletion"}})");
    EXPECT_EQ(winsBetweenAdverts(14.5, "_Calm"), 5) << "a key of its own is taken at its word";
    Apply(R"({"InterstitialAdsForSettlement_Calm": {"flag": 0, "TriggerType": "MissionCompletion"}})");
    // A purchase ends the shortening: the player is still at 14.5 days, but the configured 5 holds
    // again.
    Profile<FirstProfile>()->SetFirstFinishedStatus(FirstType::FirstPurchase);
    EXPECT_EQ(winsBetweenAdverts(14.5), 5);
}

TEST_F(RemoteConfig, ValuesMayChangeOnTheWayToAnotherScene) {
    const std::string file = Phone.TemporaryFolder + "/values.json";
    auto write = [&](int pots) {
        WriteFile(file, R"({"Soup": {"flag": 1, "TriggerType": "MissionFailed", "AutoShowTriggerCount": 0, "Pots": )" +
                            std::to_string(pots) + "}}");
    };
    write(1);
    Settings::Set("RemoteConfig", "file://" + file);
    Manager.Initialize().Detach();
    auto soupsAfterWaiting = [this] {
        // Real time must pass for the reading thread, and frames must run to take up its result.
        // All 50 rounds are only half a second of game time.
        for (int i = 0; i < 50; ++i) {  // files are read by another thread
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.01);
        }
        Manager.Trigger(RemoteTrigger::MissionFailed);
        return g_soups;
    };
    EXPECT_EQ(soupsAfterWaiting(), 1);
    write(10);
    GoToScene("MainTown");
    // The file already says 10, but the old 1 is added: 1 + 1 = 2. The counter is never reset
    // within this test.
    EXPECT_EQ(soupsAfterWaiting(), 2) << "the old values count for three minutes";
    // 200 steps of one second go beyond the three minutes, so the next change of scene reads the
    // file again and adds 10 to the 2.
    for (int i = 0; i < 200; ++i) Frame::Step(1);
    GoToScene("MainTown");
    EXPECT_EQ(soupsAfterWaiting(), 12);
    // The setting would otherwise remain for the tests that follow and point them to this file.
    Settings::Forget("RemoteConfig");
}

}  // namespace
}  // namespace Game
