/*
 * Opens the windows of a challenge run and checks how each one ends: by a tap, by itself or when
 * its time is up. The callback handed to a window adds to Calls, so a test can tell one call from
 * none or two. For the revive window a call means that the offer was declined, while a saved run
 * is announced by a message instead. Tokens, gems and the level type live in shared profiles and
 * objects, which the tests set before they open a window.
 */
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Restaurant/UI/AmusementPark/ChallengeWindows.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class ChallengeWindows : public testing::Test, protected GameWindows {
protected:
    static constexpr int Event = 480001, Token = AmusementParkReviveWindow::PropId;

    ChallengeWindows() { PersistentObjectLocator::Get<LevelInfo>().LevelType = LevelType::DeliveryChallenge; }
    Callback CountCalls() {
        return [this] { ++Calls; };
    }
    void SetGems(int gems) { Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, gems); }
    static int Tokens() { return Profile<ConsumablesProfile>()->GetCount(Token); }

    int Calls = 0;
};

TEST_F(ChallengeWindows, WithoutAnySkillTheRunGoesOn) {
    // There is nothing to choose from, so the window must close without a tap and still call back
    // once.
    auto window =
        Open<SkillChooseWindow>(SkillChooseWindowData{.SkillGroup = SkillGroup::None, .Callback = CountCalls()});
    Pass(2);
    EXPECT_EQ(Calls, 1);
    EXPECT_FALSE(window);
}

TEST_F(ChallengeWindows, ARunIsSavedWithTokensOrGemsAndGivenUpInTime) {
    // Buying costs 20 gems, so 25 leave 5. With 5 gems the purchase fails and the offer runs out,
    // which counts as declined. The case without a button shows that a token isn't spent by itself
    // when the time is up.
    struct Case {
        const char* Button;
        int Tokens, Gems;
        double Wait;
        int Declined, LeftGems;
    };
    int revived = 0;
    Object listener;
    Messages().RegisterMessage(MessageKey::ConsumablesData_ChallengeToken, &listener, [&] { ++revived; });
    for (const Case& one :
         {Case{"BtnUse", 1, 5, 1, 0, 5}, Case{"BtnBuy", 0, 25, 3, 0, 5}, Case{"BtnBuy", 0, 5, 12, 1, 5},
          Case{"BtnClose", 1, 5, 1, 1, 5}, Case{nullptr, 1, 5, 12, 1, 5}}) {
        SCOPED_TRACE(std::string(one.Button ? one.Button : "nothing") + " with " + std::to_string(one.Gems) + " gems");
        // The listener stays registered for all the cases, so both counters start again with each.
        Calls = revived = 0;
        SetGems(one.Gems);
        Profile<ConsumablesProfile>()->GetOrCreateEntry(Token)->Count = one.Tokens;
        auto window = Open<AmusementParkReviveWindow>(AmusementParkReviveWindowData{CountCalls()});
        ASSERT_TRUE(window);
        Pass(1.5);
        Save(std::string("Revive") + (one.Button ? one.Button : ""));
        if (one.Button) Tap(window->Content()->Need(std::string("ReviveComp/") + one.Button));
        Pass(one.Wait);
        EXPECT_EQ(Calls, one.Declined);
        // Just one of the two happens: the callback for a lost run or the message for a saved one.
        EXPECT_EQ(revived, one.Declined ? 0 : 1);
        EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem), one.LeftGems);
        EXPECT_FALSE(window);
        EXPECT_TRUE(UITouchController::IsEnabled());
    }
}

TEST_F(ChallengeWindows, TheCountdownWaitsForTheShopAndWhatWasBoughtThereIsOffered) {
    SetGems(25);
    auto window = Open<AmusementParkReviveWindow>(AmusementParkReviveWindowData{CountCalls()});
    Pass(1);
    auto shop = Open<LevelSelectWindow>();  // any window that hides others
    // Longer than the 13.5 seconds after which an untouched offer has ended in the test above, so
    // the offer survives only if its countdown stands still while it is hidden.
    Pass(15);
    // The token arrives while the window is hidden, so its use button has to appear when the
    // window returns.
    Profile<ConsumablesProfile>()->GetOrCreateEntry(Token)->Count = 1;
    shop->Close();
    TouchIn("AmusementParkReviveWindow", "ReviveComp/BtnUse");
    Pass(1);
    EXPECT_EQ(Tokens(), 0);
    EXPECT_EQ(Calls, 0);
    EXPECT_FALSE(window);
}

TEST_F(ChallengeWindows, TheWheelPaysBeforeItTurnsAndShowsItBeforeItCloses) {
    auto window = Open<AmusementParkWheelWindow>(AmusementParkWheelWindowData{true, CountCalls(), 1, Event});
    ASSERT_TRUE(window);
    Pass(1);
    Save("Wheel");
    Tap(window->Content()->Need("CompWheel/CompWheelContent/BtnStop"));
    Pass(4.5);
    Save("WheelWon");
    // Asking the window to close while it shows the prize must not end it early, nor lead to a
    // second call later.
    window->CloseWindow();
    Pass(3);
    EXPECT_EQ(Calls, 0) << "the prize is still on the screen";
    // How many taps the prize takes isn't fixed here. The loop stops as soon as the window is gone
    // and gives up after six.
    for (int i = 0; i < 6 && window; ++i) {
        RunningGame::Tap(Vec2{400, 300});
        Pass(1.5);
    }
    EXPECT_EQ(Calls, 1);
    EXPECT_FALSE(window);
    EXPECT_TRUE(UITouchController::IsEnabled());
}

}  // namespace
}  // namespace Game
