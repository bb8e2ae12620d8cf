/*
 * Runs a real level and checks what pauses it, what the pause window spends and where its buttons
 * lead. The fixture enters level 21001010, hands out boosters and pauses, so each test begins with
 * the window open and the level standing still. Boosters chosen in its slots are paid for and take
 * effect through BtnContinue, while BtnClose lets the level go on without them. Outcomes are read
 * from the level, the shared LevelInfo and the profiles. A test that goes on and pauses again has
 * to fetch the new window, which Pause does.
 */
#include <gtest/gtest.h>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/GamePause/GameLeaveWindow.h"
#include "Game/Restaurant/UI/GamePause/RestaurantPauseWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergyNotEnoughTipsWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/Streak/StreakEvents.h"
#include "Tests/Game/FullDisk.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class PauseWindow : public testing::Test, protected GameWindows {
protected:
    static constexpr int SafePan = 12020051, Violin = 12020071;

    PauseWindow() {
        Profile<RestaurantProfile>()->DebugChangePassedLevel(21002008);
        Enter(21001010);
        // Handed out before the pause, so the window already finds them when it opens.
        for (int booster : {SafePan, Violin}) Own(booster, 2);
        Pause();
    }
    // As when a call comes in.
    void Pause() {
        // Goes the way of the application's own message and not through a button, so Window is
        // null if the level didn't open its pause window.
        Messages().DispatchMessage(MessageKey::Application_Pause, true);
        Pass(1);
        Window = Windows().FindUIView<RestaurantPauseWindow>();
    }
    // Sets the stock to exactly this count and doesn't add to it, so 0 takes a booster away.
    static void Own(int booster, int count) {
        auto item = Profile<ConsumablesProfile>()->GetOrCreateEntry(booster);
        item->Count = count;
        item->PlayedUnlockAnim = true;
    }
    static int Held(int booster) { return Profile<ConsumablesProfile>()->GetCount(booster); }
    // Goes by the booster a slot holds now: after a better herb was taken, the slot is found under
    // the id of the better one.
    Handle<PropSlotComponent> Slot(int booster) {
        for (const auto& slot : Window->Content()->Need<UIList>("CompPropSelectList/PropList")->Children())
            if (slot.As<PropSlotComponent>()->PropId() == booster) return slot.As<PropSlotComponent>();
        return nullptr;
    }
    // Window has to be open. The second afterwards gives it time to close or another one to
    // appear.
    void TapButton(const char* name) {
        Tap(Window->Content()->Need(name));
        Pass(1);
    }
    static LevelInfo& Info() { return PersistentObjectLocator::Get<LevelInfo>(); }

    Handle<RestaurantPauseWindow> Window;
};

// Guests lose their patience also while another window has the keyboard.
TEST_F(PauseWindow, OpensWhenAComputersPlayerTurnsToAnotherWindow) {
    // The fixture has paused already, so the level has to be running again before another pause
    // can be seen.
    TapButton("BtnContinue");
    Phone.Focused(false);
    EXPECT_TRUE(Level()->IsRunning()) << "on a phone something small lies over the game";
    // From here on the game counts as running on a computer, where losing the focus does pause.
    Phone.PlatformName = "Linux";
    Phone.Focused(true);
    EXPECT_TRUE(Level()->IsRunning());
    Phone.Focused(false);
    EXPECT_EQ(Level()->Status(), LevelStatus::Paused);
    Pass(1);
}

// The phone stops the game after this call, full or not.
TEST_F(PauseWindow, OpensAlsoWhenTheDiskIsFull) {
    TapButton("BtnContinue");
    ASSERT_TRUE(Level()->IsRunning());
    {
        // The disk stays full until the end of this block, so pausing, opening the window and
        // going on all have to work without saving.
        FullDisk disk;
        Phone.Paused(true);
        // Checked without a Pass in between, since no further frame may come once the phone has
        // stopped the game.
        EXPECT_EQ(Level()->Status(), LevelStatus::Paused);
        Phone.Paused(false);
        Pass(1);
        Window = Windows().FindUIView<RestaurantPauseWindow>();
        ASSERT_TRUE(Window);
        TapButton("BtnContinue");
        EXPECT_TRUE(Level()->IsRunning());
    }
}

TEST_F(PauseWindow, WhatWasChosenIsSpentWhenTheLevelGoesOn) {
    ASSERT_TRUE(Window);
    Save("Pause");
    Tap(Slot(SafePan));
    Tap(Slot(Violin));
    Pass(0.5);
    Save("PauseChosen");
    EXPECT_EQ(Slot(SafePan)->Status(), SlotStatus::Filled);
    // Choosing only fills the slot; the stock goes down when the level continues.
    EXPECT_EQ(Held(SafePan), 2);
    // Violin runs out between choice and payment. It is then neither spent nor active, while
    // SafePan goes from 2 to 1 and works.
    Own(Violin, 0);  // the last one went elsewhere
    TapButton("BtnContinue");
    EXPECT_FALSE(Window);
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Held(SafePan), 1);
    EXPECT_EQ(Info().LevelBuffs.GetEnablePropIds(), std::vector{SafePan}) << "nothing works that wasn't paid";

    Pause();
    // SafePan is active from the first pause, so this tap must not choose it again and cost a
    // second one.
    Tap(Slot(SafePan));
    Pass(0.5);
    EXPECT_EQ(Slot(SafePan)->Status(), SlotStatus::Filled) << "it works already";
    TapButton("BtnClose");
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Held(SafePan), 1);
}

TEST_F(PauseWindow, ClosingItTakesNothing) {
    Tap(Slot(SafePan));
    TapButton("BtnClose");
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Held(SafePan), 2);
    EXPECT_TRUE(Info().LevelBuffs.Entries.empty());
}

TEST_F(PauseWindow, LeavingIsAskedForAndCostsTheHeart) {
    int hearts = EnergyManager::Instance().PlayerCurrentEnergy;
    Object listener;
    // Quit, scene change and abandonment write into one string, so a single comparison shows their
    // order and that each came once.
    std::string story;
    Messages().RegisterMessage(MessageKey::LevelManager_LevelQuited, &listener, [&](auto, auto) { story += "quit "; });
    OnGoToScene(&listener, [&](const std::string& scene) { story += scene; });
    Messages().RegisterMessage(MessageKey::LevelManager_GameAbandoned, &listener,
                               [&](auto, auto) { story += " abandoned"; });
    TapButton("BtnBack");
    auto question = Windows().FindUIView<GameLeaveWindow>();
    ASSERT_TRUE(question);
    Save("Leave");
    // The pause window is hidden and not closed, so it can come back when the player decides to
    // stay.
    EXPECT_FALSE(Window->IsShowing()) << "its buttons would look out behind the question";
    Tap(question->Content()->Need("BtnContinue"));
    Pass(1);
    ASSERT_TRUE(Window);
    EXPECT_TRUE(Window->IsShowing());
    // Staying leads back to the pause window and not straight into the level.
    EXPECT_FALSE(Level()->IsRunning());
    EXPECT_EQ(story, "");

    TapButton("BtnBack");
    question = Windows().FindUIView<GameLeaveWindow>();
    Handle<UIObject> quit = question->Content()->Need("BtnQuit");
    Tap(quit);
    // The first tap may already have removed the button, so the handle is tested before a second
    // one. A double tap must not leave twice.
    if (quit) Tap(quit);
    Pass(0.5);
    EXPECT_EQ(story, "quit MainTown abandoned");
    EXPECT_EQ(EnergyManager::Instance().PlayerCurrentEnergy, hearts) << "it was taken when the level began";
    EXPECT_EQ(Info().GameResult, GameResult::Exit);
}

// Also while hearts cost nothing: the next tier goes with the level.
TEST_F(PauseWindow, LeavingWarnsOfTheCake) {
    auto cake = Profile<DizivezuveFunProfile>();
    // The event has to be announced before the win below, or there would be no score to lose.
    AnnounceStreak(*cake, DeliveredStreak<DizivezuveFunConfig>(*cake, BuiltContent()));
    cake->OnLevelWin();
    // No heart is at stake now, so the question can only come because of the cake.
    EnergyManager::Instance().IsUseSuperEnergy = true;
    Speak("German");
    TapButton("BtnBack");
    auto question = Windows().FindUIView<GameLeaveWindow>();
    Save("Leave_Cake");
    // Set back before ASSERT_TRUE, which leaves the test at once on failure and would otherwise
    // keep German for what follows.
    Localization::SetLanguage("English");
    ASSERT_TRUE(question);
    EXPECT_TRUE(question->Content()->Need("TextCake")->IsVisible());
    Tap(question->Content()->Need("BtnQuit"));
    Pass(0.5);
    // The question was answered with quit, so the score is lost, including the part that wasn't
    // settled yet.
    EXPECT_EQ(cake->CurScoreAndUnsettledScore(), 0);
}

TEST_F(PauseWindow, StartingAgainLeadsToTheStartOfTheSameLevel) {
    constexpr int AnHour = 12040141;
    EnergyManager::Instance().AddEnergyById(AnHour);  // nothing to ask
    EnergyManager::Instance().CheckUseCacheEnergy();
    TapButton("BtnRestart");
    Pass(1);
    EXPECT_FALSE(Window);
    // The start window opens inside the level's scene with the level still set, so there is no way
    // round through the town.
    EXPECT_TRUE(Windows().IsShowingWindow("LevelSelectWindow"));
    EXPECT_EQ(Info().LevelId(), 21001010);
    EXPECT_EQ(Scene::Active().Name(), "GameScene");
}

TEST_F(PauseWindow, AHungryPetIsAskedAboutBeforeALevel) {
    constexpr int corgi = 26001001;
    bool hasEntered = false;
    // hasEntered is still false after two calls that returned true. On true the caller goes on by
    // itself, and the callback runs only when the player agrees in the question.
    auto enter = [&] { hasEntered = true; };
    PetRef pet = Profile<PetProfile>()->AddFragment(corgi, 10);
    Info().PetId = 0;
    EXPECT_TRUE(RestaurantPauseWindow::CheckSelectPet(enter));
    Info().PetId = corgi;
    int full = pet->Energy;
    // Returning true also pays: the pet's energy goes down for the level.
    EXPECT_TRUE(RestaurantPauseWindow::CheckSelectPet(enter));
    EXPECT_LT(pet->Energy, full);
    pet->Energy = 0;
    // Without energy nothing is decided yet. The answer is false, and the question window takes
    // over.
    EXPECT_FALSE(RestaurantPauseWindow::CheckSelectPet(enter));
    Pass(1);
    auto question = Windows().FindUIView<PetEnergyNotEnoughTipsWindow>();
    ASSERT_TRUE(question);
    EXPECT_FALSE(hasEntered);
    Tap(question->Content()->Need("BaseNode/BtnEnterLevel"));
    Pass(1);
    EXPECT_TRUE(hasEntered);
    // Entering all the same leaves the hungry pet at home, so the level has none.
    EXPECT_EQ(Info().PetId, 0);
}

TEST_F(PauseWindow, BetterLevelsAndBoughtOnesComeAlongToo) {
    constexpr int herbs = 12020031, betterHerbs = 12020032;
    Own(herbs, 1);
    Own(betterHerbs, 1);
    // With none left, the tap on the slot leads to the purchase, for which the gems are set below.
    Own(Violin, 0);
    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, 100);
    Tap(Slot(Violin));
    Pass(1);
    Save("PauseBuying");
    TouchIn("SimplePropPurchaseWindow", "BaseInfo/BtnBuy");
    Pass(3);
    // Buying happens inside the pause and must not set the level going.
    EXPECT_FALSE(Level()->IsRunning());
    Tap(Slot(herbs));
    Pass(1);
    Save("PauseBag");
    TapInBag(1);
    Pass(1);
    Save("PauseBetter");
    TapButton("BtnContinue");
    EXPECT_EQ(Info().LevelBuffs.GetEnablePropIds(), (std::vector{Violin, betterHerbs}));
    // Violin went from 0 to 2 although one was spent, so the purchase brought three. The plain
    // herb stays at 1, and the better one goes from 1 to 0.
    EXPECT_EQ(std::vector({Held(Violin), Held(herbs), Held(betterHerbs)}), (std::vector{2, 1, 0}));

    Pause();
    EXPECT_EQ(Slot(betterHerbs)->Status(), SlotStatus::Filled);
    TapButton("BtnClose");
}

// The table may offer it here instead of on the toolbar.
TEST_F(PauseWindow, AFreezerThatIsTakenAlongStopsTheClock) {
    constexpr int freezer = 12010241;
    // The window is closed first, because the freezer is offered only by one opened after the
    // table has changed.
    TapButton("BtnClose");
    auto rows = Config<ConsumablesConfig>().AllEntries();
    // Only the freezer's type changes. The other rows go back as they were, since SetEntries is
    // given the whole list.
    for (ConsumablesEntry& row : rows)
        if (row.Id == freezer) row.Type = ConsumableType::RestaurantTool;
    Config<ConsumablesConfig>().SetEntries(rows);
    Own(freezer, 1);
    Pause();
    Tap(Slot(freezer));
    TapButton("BtnContinue");
    EXPECT_TRUE(Level()->LevelStatistics->IsFreezingTime());
    EXPECT_EQ(Held(freezer), 0);
    Pass(2);
    EXPECT_TRUE(Level()->IsRunning());
    // The time read here must be the same 3 seconds later and greater after another 10, so the
    // freeze is still on at the second reading and has ended by the third.
    float time = Level()->LevelStatistics->IntervalTime;
    Pass(3);
    EXPECT_EQ(Level()->LevelStatistics->IntervalTime, time);
    Pass(10);
    EXPECT_GT(Level()->LevelStatistics->IntervalTime, time);
}

}  // namespace
}  // namespace Game
