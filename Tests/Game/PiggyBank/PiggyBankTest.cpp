// The piggy bank from the first gem to the hammer, as a player meets it.
#include "Engine/Data/Records.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/PiggyBank/PiggyBankWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Store/PackSale.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

const char* const Window = "PiggyBankWindow";

class PiggyBankDays : public testing::Test, protected GameWindows {
protected:
    PiggyBankDays() {
        Phone.NetworkNow = NetworkKind::Local;
        Profile<RestaurantProfile>()->LevelId = 21002010;
        Begin(1);
    }
    static Handle<PiggyBankProfile> Bank() { return Profile<PiggyBankProfile>(); }
    // Lets an event arrive as from the server: the config goes through JSON with its wire names.
    // It began a minute ago and runs for two more hours. A new event id starts an empty bank,
    // while the same id keeps what is in it. The requirement is compared with the levels the
    // player has passed.
    static void Begin(int eventId, int requirement = 16) {
        const int64_t now = TimeKit::GetServerUnixTime();
        PiggyBankConfig config{requirement,
                               {{"piggy_bank_small", 100}, {"piggy_bank_middle", 300}, {"piggy_bank_large", 500}}};
        InGameEvent event{.ActivityName = "piggy_bank",
                          .EventId = eventId,
                          .StartTime = now - 60,
                          .EndTime = now + 7200,
                          .Config = Json::Parse(ToJsonText(config, FieldNames::Wire))};
        // The event lives on the stack, so its address is good for this call alone.
        Bank()->OnServerDataFetched(&event);
    }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
};

TEST_F(PiggyBankDays, WinsFillHerUntilNothingMoreFits) {
    struct Win {
        int Difficulty, Stars, Then;
    };
    // Gains are added up: 25, then 70 makes 95, then 75 makes 170. Difficulty 3 and a win without
    // stars add nothing, and the last 85 makes 255.
    for (const auto& [difficulty, stars, then] :
         {Win{0, 1, 25}, {1, 3, 95}, {2, 2, 170}, {3, 3, 170}, {0, 0, 170}, {2, 3, 255}}) {
        Bank()->OnLevelWon(difficulty, stars);
        EXPECT_EQ(Bank()->CurrentDiamondCount, then) << difficulty << stars;
    }
    // Reports all that has come in since it was last asked, and asking uses it up, so the second
    // call has nothing to show.
    EXPECT_EQ(Bank()->CheckShowGetScore(), 255);
    EXPECT_FALSE(Bank()->CheckShowGetScore());
    // 470 + 70 would be 540, but the bank holds 500. The score to be shown is still the full 70 of
    // the win, although only 30 fitted. LastScore keeps the 470 from before, and the bubble says
    // "Full!" only after the score has been fetched.
    Bank()->CurrentDiamondCount = 470;
    Bank()->OnLevelWon(1, 3);
    EXPECT_EQ(Bank()->CurrentDiamondCount, 500);
    EXPECT_EQ(Bank()->LastScore, 470);
    EXPECT_EQ(Bank()->ShowBubbleText(), "500") << "until the gems have flown in";
    EXPECT_EQ(Bank()->CheckShowGetScore(), 70);
    EXPECT_EQ(Bank()->ShowBubbleText(), "Full!");
    // A win that finds her already full is marked so and leaves no score to show.
    Bank()->OnLevelWon(1, 3);
    EXPECT_TRUE(Bank()->LastWin()->WasFull);
    EXPECT_FALSE(Bank()->CheckNeedShowGetScore());

    const int passed = Bank()->MaxPassLvl();
    // Having passed exactly as many levels as required is not enough; one fewer in the requirement
    // lets the 70 in.
    Begin(2, passed);
    Bank()->OnLevelWon(1, 3);
    EXPECT_EQ(Bank()->CurrentDiamondCount, 0) << "it takes one level more";
    Begin(3, passed - 1);
    Bank()->OnLevelWon(1, 3);
    // The same id arrives again, as on a later fetch, and must not empty the bank.
    Begin(3, passed - 1);
    EXPECT_EQ(Bank()->CurrentDiamondCount, 70) << "the same event again";
}

TEST_F(PiggyBankDays, SheShowsHerselfAtEachStage) {
    EXPECT_TRUE(Bank()->CheckIsPopPiggyBank()) << "she is new";
    Bank()->OnOpenWindow();
    // She was last seen with 0 gems. 99 reaches no new stage, 100 does, and 299 still counts as
    // the same unseen step.
    for (auto [gems, isDue] : {std::pair{99, false}, {100, true}, {299, true}}) {
        Bank()->CurrentDiamondCount = gems;
        EXPECT_EQ(Bank()->CheckIsPopPiggyBank(), isDue) << gems;
    }
    // Marks the present count as seen, so the stage at 100 is no longer news.
    Bank()->UpdateLastDiamondCount();
    EXPECT_FALSE(Bank()->CheckIsPopPiggyBank());
    // With both counts equal no stage has been crossed, yet a full bank is due all the same until
    // its window has been opened.
    Bank()->CurrentDiamondCount = Bank()->LastDiamondCount = 500;
    EXPECT_TRUE(Bank()->CheckIsPopPiggyBank());
    Bank()->OnOpenWindow();
    EXPECT_FALSE(Bank()->CheckIsPopPiggyBank()) << "a full one only once in a run";
    Begin(2, 5000);
    EXPECT_FALSE(Bank()->CheckIsPopPiggyBank()) << "nobody is shown what he can't have yet";
}

TEST_F(PiggyBankDays, EachStageHasItsPriceAndPlace) {
    const std::vector<int> stages = Bank()->GetStageDiamondCounts();
    EXPECT_EQ(stages, (std::vector{0, 100, 300, 500}));
    struct Case {
        int Gems, Stage;
        const char* Product;
        float Place;
        bool IsBreakable;
    };
    // The stage counts the thresholds reached, the 0 included, so 150 gems are stage 2. The
    // product is the next one ahead, and stays the large one at the end. Places run at a different
    // pace in each stretch: 40 gems lie at 60, which is 1.5 a gem; from 150 to 300 each gem is
    // one; and the last 200 gems cover the 250 from 350 to 600.
    for (const auto& [gems, stage, product, place, isBreakable] : {Case{0, 1, "piggy_bank_small", 0, false},
                                                                   {40, 1, "piggy_bank_small", 60, false},
                                                                   {150, 2, "piggy_bank_middle", 200, true},
                                                                   {200, 2, "piggy_bank_middle", 250, true},
                                                                   {300, 3, "piggy_bank_large", 350, true},
                                                                   {500, 4, "piggy_bank_large", 600, true}}) {
        Bank()->CurrentDiamondCount = gems;
        EXPECT_EQ(Bank()->GetCurStageByScore(gems), stage) << gems;
        EXPECT_EQ(Bank()->GetProductId(), product) << gems;
        EXPECT_FLOAT_EQ(PiggyBankWindow::PlaceOf(gems, stages), place) << gems;
        EXPECT_EQ(Bank()->IsBreakable(), isBreakable) << gems;
    }
    // Without a config an empty bank counts as full, so IsFull() alone does not mean that there is
    // something to break; IsBreakable() has to be asked as well.
    Bank()->PiggyBankConfig = nullptr;
    Bank()->CurrentDiamondCount = 0;
    EXPECT_TRUE(Bank()->IsFull());
    EXPECT_FALSE(Bank()->IsBreakable());
}

TEST_F(PiggyBankDays, TheHammerCostsMoneyAndGivesAllThatIsInHer) {
    ASSERT_TRUE(Open<PiggyBankWindow>());
    Pass(1);
    Save("Piggy_Empty");
    EXPECT_FALSE(Windows().FindUIView(Window)->Content()->Need("BtnBuy")->IsTouchable());
    TouchIn(Window, "BtnPiggyBankHelp");
    Pass(1.5);
    Save("Piggy_Help");
    RunningGame::Tap(Phone.ScreenSize / 2);
    Pass(1);
    TouchIn(Window, "ClosePiggyBank");
    Pass(1);

    Bank()->CurrentDiamondCount = 320;
    ASSERT_TRUE(Open<PiggyBankWindow>());
    Pass(2);
    // Opening the window marks the gems as seen.
    EXPECT_EQ(Bank()->LastDiamondCount, 320);
    Save("Piggy_Some");
    const int64_t before = Gems();
    // Two ways to turn the purchase down. Each ends in a result window that must be put away
    // before the next try, and neither gems nor bank may change.
    for (const char* answer : {"BtnClose", "BtnQuit"}) {
        TouchIn(Window, "BtnBuy");
        TouchIn("CommonTipsWindow", std::string("CompCommonTips/") + answer);
        TouchIn("PurchaseResultWindow", "Root/BtnOK");
        EXPECT_EQ(Gems(), before);
        EXPECT_EQ(Bank()->CurrentDiamondCount, 320);
    }
    // The purchase starts with 320 gems in the bank, and a new event replaces the bank before the
    // player confirms. He must get the 320 he was shown, and the 10 gems of the new bank must stay
    // untouched.
    TouchIn(Window, "BtnBuy");
    Begin(2);  // meanwhile the next event comes
    Bank()->CurrentDiamondCount = 10;
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    EXPECT_EQ(Gems(), before + 320);
    EXPECT_EQ(Bank()->CurrentDiamondCount, 10) << "another one";
    // Six pictures, 0.15 seconds apart, follow the breaking.
    for (int i = 0; i < 6; ++i) {
        Pass(0.15);
        Save("Piggy_Breaks" + std::to_string(i));
    }
    Find(Window, "BtnBuy/TextBuyMoney")->Parent();

    Bank()->CurrentDiamondCount = Bank()->LastDiamondCount = 500;
    TouchIn(Window, "ClosePiggyBank");
    Pass(1);
    ASSERT_TRUE(Open<PiggyBankWindow>());
    Pass(1);
    Save("Piggy_Full");
    TouchIn(Window, "BtnBuy");
    // 7300 seconds is past the two hours of the event, so it ends between the question and the
    // answer. The paid gems must come nevertheless: 320 + 500 = 820 in all.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(7300));  // the event ends
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    EXPECT_EQ(Gems(), before + 820);
    EXPECT_EQ(Bank()->CurrentDiamondCount, 0);
    // Both purchases were completed on the spot, so nothing is left to deliver later.
    EXPECT_TRUE(Purchases::DeliverUnfinished().IsEmpty());
}

TEST_F(PiggyBankDays, RosaSaysOnceWhenTheHammerWorksWhenNothingMoreFitsAndThatSheIsBack) {
    DebugProfile::IsSkipAllGuide = false;
    Guides().Init();
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    // The hammer lesson comes at the first opening with 100 gems or more. At 320 it has been told
    // already, so nobody speaks; at 500 the second lesson has its turn. The order of the rows
    // matters, since what was told in one round is remembered in the next.
    for (const auto& [gems, words] :
         {std::pair{90, ""}, {120, "GUIDE_PIGGY_HAMMER"}, {320, ""}, {500, "GUIDE_PIGGY_FULL"}}) {
        Bank()->CurrentDiamondCount = gems;
        ASSERT_TRUE(Open<PiggyBankWindow>());
        Pass(2);
        const GuideEntry* lesson = Guides().CurrentEntry();
        EXPECT_EQ(lesson ? lesson->Dialogue.TextId : "", words) << gems;
        Save("Piggy_Lesson" + std::to_string(gems));
        // The lesson has to be tapped away before the window's own button is touched.
        if (lesson) RunningGame::Tap(Phone.ScreenSize / 2);
        TouchIn(Window, "ClosePiggyBank");
        Pass(1);
    }
    ASSERT_TRUE(Open<PiggyBankWindow>());
    TouchIn(Window, "BtnBuy");
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    // Taps through the breaking until the guide speaks, for at most 20 rounds, so a missing lesson
    // fails the assertion below instead of hanging the test.
    for (int i = 0; i < 20 && !Guides().IsInGuide(); ++i) {
        RunningGame::Tap(Phone.ScreenSize / 2);
        Pass(1);
    }
    ASSERT_TRUE(Guides().IsInGuide());
    EXPECT_EQ(Guides().CurrentEntry()->Dialogue.TextId, "GUIDE_PIGGY_AGAIN");
    Pass(1);
    Save("Piggy_Again");
}

// Level rules, deed and window together: the gems of the win are in the bank, and fly before the player leaves.
TEST_F(PiggyBankDays, AWonLevelShowsItsGemsFlyIntoHer) {
    // Reads the number on the icon, not the one in the profile. The window must be open, since the
    // result of FindUIView() is used unchecked.
    auto count = [] {
        return Windows()
            .FindUIView("GameWinWindow")
            ->Content()
            ->Need("CompPanel/CompPiggyBank/CompPiggyBankIcon/TextDiamondCount")
            ->Text();
    };
    for (bool skips : {true, false}) {
        Enter(21001004);
        Level()->LevelScore = 3;
        Bank()->CurrentDiamondCount = 60;
        Did(Deed::WonLevel);
        // The deed has already put the 35 gems into the profile, while the window starts at 60 and
        // catches up. This is why the text and the profile are compared separately.
        ASSERT_EQ(Bank()->CurrentDiamondCount, 95);
        auto window = Open<GameWinWindow>(Granted());
        ASSERT_TRUE(window);
        EXPECT_EQ(count(), "60");
        if (skips) {
            // Skipping sets the final number at once, so the player can leave without waiting for
            // the flight.
            window->SkipAnimation();
            EXPECT_EQ(count(), "95");
            Pass(2);
            window->CloseWindow();
            Pass(0.5);
            EXPECT_FALSE(window) << "nobody waits for her";
            continue;
        }
        auto leave = Find("GameWinWindow", "CompPanel/BtnContinue");
        Save("Piggy_Win");
        Tap(leave);
        // The window closes by itself after the gems have landed, possibly within a Pass(). The
        // last text is kept for the check, and the handle is asked again before each reading.
        // Sixty steps of 0.1 give it six seconds.
        std::string last;
        for (int i = 0; i < 60 && window; ++i) {
            Pass(0.1);
            if (window) last = count();
            if (window && i % 8 == 0) Save("Piggy_WinFlies" + std::to_string(i / 8));
        }
        EXPECT_EQ(last, "95");
        EXPECT_FALSE(window);
        Pass(8);  // on the way to the town
    }
}

TEST_F(PiggyBankDays, InTheTownSheOpensByHerselfOnceAndThenWaitsInTheMenu) {
    // The first arrival finds her new and opens the window. Before the second one she gets 60
    // gems, which is short of the first stage at 100, so she stays in the menu. The menu entry is
    // there both times.
    for (bool isFirst : {true, false}) {
        Scene::Load("MainTown", false);
        // Waits up to 90 seconds of game time for the map, and goes on as soon as it is there.
        for (int i = 0; i < 900 && !Windows().FindUIView("MainMapWindow"); ++i) Pass(0.1);
        Pass(3);
        EXPECT_EQ(Windows().IsShowingWindow(Window), isFirst);
        EXPECT_TRUE(Windows().FindUIView("MainMapWindow")->Content()->Find("CompRight/RightMenuList/List/piggy_bank"));
        if (isFirst) TouchIn(Window, "ClosePiggyBank");
        Bank()->CurrentDiamondCount = 60;
    }
    Photograph("Piggy_Town");
    // The stage is cleared first, so that the window found below can only come from the click.
    Windows().DestroyAllWindows();
    Bank()->OnClick(nullptr);
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow(Window));
}

}  // namespace
}  // namespace Game
