// The window for a player who has run out of hearts.
#include <gtest/gtest.h>

#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/FullEnergyWindow.h"
#include "Game/Common/Energy/MoreEnergyWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Each test begins three hearts short and opens the window with just the gems it needs.
class OutOfHearts : public testing::Test, protected GameWindows {
protected:
    // Five hearts are full, so 2 are left.
    OutOfHearts() { Hearts().UseEnergy(3); }
    static EnergyManager& Hearts() { return EnergyManager::Instance(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }

    // The gems are set before the window opens, so it starts out with the final balance.
    Handle<MoreEnergyWindow> OpenWith(int gems) {
        Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, gems);
        auto window = Open<MoreEnergyWindow>();
        Pass(1);
        return window;
    }
    static Handle<UIObject> Part(const Handle<MoreEnergyWindow>& window, const std::string& path) {
        return window->Content()->Need("MoreEnergyNode/" + path);
    }
    // The cost of the three missing hearts. Members are initialised before the constructor's body,
    // so the price is read before UseEnergy runs.
    const int Price = 3 * Hearts().EnergyPrice();
};

TEST_F(OutOfHearts, RefillsOnceHoweverOftenItIsPressed) {
    // Enough for two refills, so a second charge would be possible and would show. If a heart cost
    // 10, Price would be 30, and of 61 gems 31 must remain.
    auto window = OpenWith(2 * Price + 1);
    EXPECT_EQ(Part(window, "CompTopBtn/BtnRestore/TextCurrencyCount")->Text(), std::to_string(Price));
    Save("MoreEnergy");
    for (int i = 0; i < 3; ++i) Tap(Part(window, "CompTopBtn/BtnRestore"));
    // Paid at the first tap, before any time passes, and still the same once the hearts have
    // arrived.
    EXPECT_EQ(Gems(), Price + 1);
    Pass(4);
    EXPECT_TRUE(Hearts().IsFull());
    EXPECT_EQ(Gems(), Price + 1);
    EXPECT_FALSE(window);
}

TEST_F(OutOfHearts, LeavingWhileTheHeartsFlyLosesNone) {
    auto window = OpenWith(Price);
    Tap(Part(window, "CompTopBtn/BtnRestore"));
    // No time passes between tap and closing, so the hearts can't depend on their flight being
    // finished.
    window->CloseWindow();
    EXPECT_TRUE(Hearts().IsFull());
}

TEST_F(OutOfHearts, TakesNothingFromAPlayerWhoLacksAGem) {
    // One gem short is the nearest case that has to be refused. The window stays open, and gems
    // and hearts stay as they were.
    auto window = OpenWith(Price - 1);
    Tap(Part(window, "CompTopBtn/BtnRestore"));
    Pass(3);
    EXPECT_EQ(Gems(), Price - 1);
    EXPECT_EQ(Hearts().PlayerCurrentEnergy, 2);
    EXPECT_TRUE(window);
}

TEST_F(OutOfHearts, GoesWhenTheHeartsAreBack) {
    auto window = OpenWith(0);
    // The hearts come back without the window's doing, and it has to notice this by itself and
    // close.
    Hearts().ImmediatelyRestoreToMaxEnergy();
    Pass(2);
    EXPECT_FALSE(window);
    Open<MoreEnergyWindow>();
    Pass(1);
    EXPECT_FALSE(Windows().GetTopWindow()) << "there is nothing to sell";
    EXPECT_TRUE(UITouchController::IsEnabled());
    Open<FullEnergyWindow>();
    Pass(1);
    Save("FullEnergy");
}

}  // namespace
}  // namespace Game
