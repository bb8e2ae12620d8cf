// From the town to the fair, into a challenge, and back with its medals.
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"
#include "Game/Activity/AmusementPark/CompActivityItem.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/ExchangeOffers/ExchangeOffersWindow.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Debug/Developers.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/Restaurant/Manager/LevelStatus.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

// Opens the fair at chosen moments of a fixed week, with enough levels passed for both challenges.
// The cards are read through the window's list, and the chances behind them through the profile's
// events.
class ActivityCenter : public testing::Test, protected GameWindows {
protected:
    static constexpr int Delivery = 480001, Hunger = 480002;

    ActivityCenter() {
        // Passes twelve levels in each of the first two restaurants and six in the third, where
        // the upper bound 21003006 cuts the row short.
        for (int first : {21001001, 21002001, 21003001})
            for (int level = first; level < first + 12 && level <= 21003006; ++level)
                Profile<RestaurantProfile>()->UpdatePassedLevel(level, 3, 100, 0);
        // The test's clock instead of the device's
        for (int event : {Delivery, Hunger})
            const_cast<AmusementParkEntry&>(*Config<AmusementParkConfig>().QueryById(event)).EventTimes.IsLocal = 0;
    }
    // Of a week in March that begins on a Sunday
    void ItIs(int day, int hour = 12, int minute = 0, int second = 0) {
        // March 1, 2026 is a Sunday, so day 1 is Monday the 2nd and day 7 the Sunday after, the
        // 8th.
        TimeKit::SetServerTimeUtc(DateTime(2026, 3, 1 + day, hour, minute, second));
    }
    // Reaches the fair by its button in the town. The centre is marked as opened beforehand, so
    // that it doesn't open by itself and get ahead of the tap.
    void GoFromTheTown() {
        Profile<AmusementParkProfile>()->CheckEvent();
        Profile<AmusementParkProfile>()->OnOpenWindow();
        Scene::Load("MainTown", false);
        Pass(4);
        // Other windows may still pop up one after another, so the town must be alone and
        // touchable in six checks running, half a second apart. Anything else is closed with Back
        // and the count starts over. It gives up after 200 rounds.
        for (int quiet = 0, i = 0; quiet < 6 && i < 200; ++i, Pass(0.5)) {
            const bool isAlone = Windows().GetTopWindow().As<MainMapWindow>() && UITouchController::IsEnabled();
            quiet = isAlone ? quiet + 1 : 0;
            if (!isAlone) PressBack();
        }
        Photograph("Fair_Town");
        TouchIn("MainMapWindow", "CompLeft/LeftBottomListBtn/BtnAmusementPark");
        Pass(1);
    }
    // Looks the card up anew on each call instead of keeping a handle while time passes. The
    // window must be open, since nothing here checks for it.
    static Handle<CompActivityItem> Card(int index) {
        return Windows()
            .FindUIView("ActivityCenterWindow")
            ->Content()
            ->Need<UIList>("Panel/ListActivity")
            ->ItemAt(index)
            .As<CompActivityItem>();
    }
    static std::string StateOf(int index) { return Card(index)->Controller("EventState")->Page(); }
    static std::string TextOn(int index, const char* part) { return Card(index)->Need(part)->Text(); }
    static int Gems() { return static_cast<int>(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem)); }
    static std::shared_ptr<AmusementParkEventEntry> Event(int id) {
        return Profile<AmusementParkProfile>()->QueryByEventId(id);
    }
};

TEST_F(ActivityCenter, SaysWhatIsOpenWhatWasPlayedAndWhatComes) {
    // Monday noon. Two seconds later a little under twelve hours are left until midnight, when the
    // first challenge closes and the second opens, so both cards show 11h 59m.
    ItIs(1);
    Open<ActivityCenterWindow>();
    Pass(2);
    EXPECT_EQ(StateOf(0), "Normal");
    EXPECT_EQ(TextOn(0, "LeftTime"), "Ends in 11h 59m");
    EXPECT_EQ(StateOf(1), "Unopened");
    EXPECT_EQ(TextOn(1, "UnopenedReason"), "Opens in 11h 59m");
    Save("Fair_Open");

    // The chances are taken away behind the window's back; the open card has to notice within
    // about a second.
    Event(Delivery)->LeftTimes = 0;
    Pass(1.1);
    EXPECT_EQ(StateOf(0), "NoChance");
    Save("Fair_Played");

    // Two seconds before midnight. After 1.1 seconds it is still Monday, and the further 2.5 carry
    // the clock into Tuesday, where the two cards change places.
    ItIs(1, 23, 59, 58);
    Pass(1.1);
    EXPECT_EQ(StateOf(0), "NoChance");
    Pass(2.5);
    EXPECT_EQ(StateOf(0), "Unopened") << "it ended while the player was looking";
    EXPECT_EQ(StateOf(1), "Normal");

    ItIs(7);
    // Sets the player back to an early level, which locks both cards while the window stays open.
    Profile<RestaurantProfile>()->LevelId = 21001008;
    Pass(1.1);
    EXPECT_EQ(StateOf(0), "Locked");
    EXPECT_EQ(StateOf(1), "Locked") << "on Sundays pans rest";
    Save("Fair_Sunday");
}

TEST_F(ActivityCenter, StandsInTheTownAndLeadsToTheStoreOfItsMedals) {
    ItIs(2);
    GoFromTheTown();
    Save("Fair_FromTown");
    // The store opens on top of the fair, so the first Back returns to the centre and the second
    // closes it.
    TouchIn("ActivityCenterWindow", "BtnStore");
    Pass(1);
    ASSERT_TRUE(Windows().IsShowingWindow("ExchangeOffersWindow"));
    Save("Fair_Store");
    PressBack();
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("ActivityCenterWindow"));
    PressBack();
    Pass(1);
    EXPECT_FALSE(Windows().FindUIView("ActivityCenterWindow"));
}

TEST_F(ActivityCenter, AStoreWithoutGoodsSaysSo) {
    // Opens the store, notes whether the empty sign is visible and closes it again, so that the
    // next call builds its list from the table of that moment.
    auto isSaid = [&] {
        Handle<ExchangeOffersWindow> store = Open<ExchangeOffersWindow>();
        Pass(1);
        Save("Fair_EmptyStore");
        const bool isVisible = store->Content()->Need("Panel/Empty")->IsVisible();
        store->Close();
        Pass(1);
        return isVisible;
    };
    EXPECT_FALSE(isSaid());
    // Puts a shop table without rows in place of the one that the first call used.
    PersistentObjectLocator::Get<GameConfig>().SetTable(std::make_shared<ExchangeShopConfig>());
    EXPECT_TRUE(isSaid());
}

TEST_F(ActivityCenter, AnotherRunIsPaidOnceAndBegins) {
    ItIs(2);
    const int price = Config<AmusementParkConfig>().QueryById(Hunger)->SpendGems;
    // One gem too few and no chance left: the tap must lead to the shop and leave the gems alone.
    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, price - 1);
    Event(Hunger)->LeftTimes = 0;
    GoFromTheTown();
    Tap(Card(1)->Need("BtnPlay"));
    Pass(1.5);
    EXPECT_EQ(Gems(), price - 1);
    EXPECT_TRUE(Windows().IsShowingWindow("ShopWindow"));
    Windows().FindUIView("ShopWindow")->Close();
    Pass(2);

    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, price + 5);
    // Taps up to three times while the centre is still there, as an impatient player would. From
    // price + 5 gems exactly 5 must remain, so only one tap may be charged.
    for (int i = 0; i < 3 && Windows().FindUIView("ActivityCenterWindow"); ++i) Tap(Card(1)->Need("BtnPlay"));
    EXPECT_EQ(Gems(), 5);
    // The paid chance is stored at once and used only when the run has begun. Between the two it
    // stands at 1, and in the level it is back at 0.
    EXPECT_EQ(Event(Hunger)->LeftTimes, 1) << "nothing is lost should the game end now";
    for (int i = 0; i < 600 && !Windows().IsShowingWindow("SkillChooseWindow"); ++i) Pass(Step);
    EXPECT_EQ(Scene::Active().Name(), "GameScene");
    EXPECT_EQ(ChosenLevel().LevelType, LevelType::HungerChallenge);
    EXPECT_EQ(Event(Hunger)->LeftTimes, 0);
    EXPECT_EQ(Gems(), 5);

    // A run waits for a skill to be chosen before it starts.
    GameWindows::Tap(Find("SkillChooseWindow", "GListSkills").As<UIList>()->ItemAt(0));
    TouchIn("SkillChooseWindow", "BtnOk");
    Pass(4);
    // Back brings up the pause window, and leaving from there still passes through the window with
    // the result.
    PressBack();
    TouchIn("AmusementParkPauseWindow", "BaseNode/BtnBack");
    TouchIn("GameWinWindow", "CompPanel/BtnContinue");
    for (int i = 0; i < 900 && !Windows().IsShowingWindow("ActivityCenterWindow"); ++i) {
        Pass(Step);
        // Once in 60 frames a window that is in the way is closed, but never the town's own.
        if (i % 60 == 59 && Windows().GetTopWindow() && !Windows().GetTopWindow().As<MainMapWindow>()) PressBack();
    }
    EXPECT_TRUE(Windows().IsShowingWindow("ActivityCenterWindow")) << "where the player came from";
}

// ./play --setting Challenge=DeliveryChallenge --setting Result=CustomerOverWin
TEST_F(ActivityCenter, ARunThatIsEndedAsWonLeadsOn) {
    ItIs(1);
    // Chooses the challenge directly, without going through the fair.
    ChosenLevel().LevelType = LevelType::DeliveryChallenge;
    Scene::Load("GameScene", false);
    GameWindows::Tap(Find("SkillChooseWindow", "GListSkills").As<UIList>()->ItemAt(0));
    TouchIn("SkillChooseWindow", "BtnOk");
    // The level must be running before it can be ended; this allows it 300 frames.
    for (int i = 0; i < 300 && !Level()->IsRunning(); ++i) Frame::Step(Step);
    Developers::EndLevel(LevelResult::CustomerOverWin);
    Pass(6);
    // The end has to leave some window on top, or the player would be stuck in a level that no
    // longer runs.
    EXPECT_TRUE(Windows().GetTopWindow());
    EXPECT_FALSE(Level()->IsRunning()) << Windows().GetTopWindow()->ViewName();
}

class FairLesson : public testing::Test, protected Beginner {};

TEST_F(FairLesson, SaysWhatIsOpenWhatARunIsAboutAndWhoTakesMedals) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    // Waits for a guide, takes its picture and follows it to the end. The steps noted on the way
    // are handed back and emptied in one go, so that each call returns only those of its own
    // lesson.
    auto follow = [&](const char* picture) {
        for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Step);
        Pass(1);
        EXPECT_TRUE(Asks()) << picture;
        Photograph(picture);
        GoOn([] { return !Guides().IsInGuide(); });
        return std::exchange(Steps, {});
    };
    // This fixture doesn't share ActivityCenter's constructor, so the events are put on the test's
    // clock here as well.
    for (int event : {480001, 480002})
        const_cast<AmusementParkEntry&>(*Config<AmusementParkConfig>().QueryById(event)).EventTimes.IsLocal = 0;
    TimeKit::SetServerTimeUtc(DateTime(2026, 3, 2, 12));
    Windows().Open<ActivityCenterWindow>().Detach();
    EXPECT_EQ(follow("Fair_Lesson"), std::vector{3220802});
    Windows().DestroyAllWindows();

    // The second lesson belongs to the run itself and appears only after a skill is chosen.
    ChosenLevel().LevelType = LevelType::DeliveryChallenge;
    Scene::Load("GameScene", false);
    GameWindows::Tap(Find("SkillChooseWindow", "GListSkills").As<UIList>()->ItemAt(0));
    TouchIn("SkillChooseWindow", "BtnOk");
    EXPECT_EQ(follow("Fair_LessonRun"), std::vector{3220803});

    Scene::Load("MainTown", false);
    follow("Fair_LessonTown");  // the town has its own
    Windows().DestroyAllWindows();
    // Opening the centre a second time, after a run, brings the lesson about the medals, which
    // ends in the store.
    Windows().Open<ActivityCenterWindow>().Detach();
    EXPECT_EQ(follow("Fair_LessonStore"), std::vector{3220804});
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("ExchangeOffersWindow"));
}

}  // namespace
}  // namespace Game
