// From the key to the first task, as a player is led.
#include <gtest/gtest.h>

#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class HomeLesson : public testing::Test, protected Beginner {};

TEST_F(HomeLesson, LeadsFromTheTownToTheFirstTask) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21001008;
    Profile<SystemProfile>()->Unlock(401005);
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::DecorateCoin, 3);
    Scene::Load("MainTown", false);
    for (int i = 0; i < 20 && !Guides().IsInGuide(); ++i) {
        Pass(1);
        if (!Windows().GetTopWindow().As<MainMapWindow>()) PressBack();  // presents and offers come first
    }
    Instead = [this](int step) {
        Pass(1.5);
        Photograph("HomeLesson" + std::to_string(step));
    };
    EXPECT_TRUE(GoOn([] { return Scene::Active().Name() == "Home"; }));
    EXPECT_TRUE(GoOn([] { return Profile<DecorationTaskProfile>()->CheckIsCompleted(19010011); }));
    EXPECT_EQ(Steps, (std::vector<int>{3220254, 3220255}));
}

}  // namespace
}  // namespace Game
