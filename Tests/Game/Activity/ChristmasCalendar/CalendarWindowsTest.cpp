// Fourteen windows as a player meets them.
#include <algorithm>
#include <filesystem>

#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarWindow.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/RedPoint/RedPointNode.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/ChristmasCalendar/StreetEvents.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

const char* const Window = "ChristmasCalendarWindow";

// A game with the street announced from the delivered calendar. It serves as the base of the
// fixture below and is also created directly, once a day, over a folder of saves. The event id is
// the same each time, so a new announcement does not clear the days already claimed.
class StreetGame : public GameWindows {
public:
    explicit StreetGame(const std::string& saves = {}) : GameWindows(saves) {
        Phone.NetworkNow = NetworkKind::Local;
        InGameEvent event = StreetEvent(DeliveredStreet(BuiltContent()));
        Calendar()->OnServerDataFetched(&event);
        _begin = TimeKit::GetServerTimeUtc();
    }
    static Handle<ChristmasCalendarProfile> Calendar() { return Profile<ChristmasCalendarProfile>(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    // A minute is added so that the clock stands clearly inside the day: day 3 is 172860 seconds
    // after the start.
    void GoTo(int day) { TimeKit::SetServerTimeUtc(_begin.AddSeconds((day - 1) * 86400.0 + 60)); }
    static std::string BoxOf(const char* side, int day) {
        return Format("RootNode/Street/{0}/Day{1}/BtnOpen", side, day);
    }
    static std::string Words() {
        return Windows().FindUIView(Window)->Content()->Need("RootNode/Letter/Words")->Text();
    }

private:
    DateTime _begin;
};
class Street : public testing::Test, protected StreetGame {};

TEST_F(Street, ExplainsItselfOnceAndOpensAWindowADayOnEachSide) {
    // The first click brings the help along with the calendar. It has to be touched away before
    // the boxes can be reached.
    Calendar()->OnClick(nullptr);
    Find("ChristmasCalendarHelpWindow", "TouchPad");
    Pass(1);
    Save("Street_Help");
    TouchIn("ChristmasCalendarHelpWindow", "TouchPad");
    Find(Window, BoxOf("Left", 1));
    Save("Street_First");
    EXPECT_FALSE(Windows().FindUIView(Window)->Content()->Need(BoxOf("Left", 2))->IsShown());

    const int64_t before = Gems();
    // This taps the place of a box on the far side, which is there but covered. The count of 1
    // shows that the touch did not get through.
    Tap(Windows().FindUIView(Window)->Content()->Need(BoxOf("Right", 1)));
    EXPECT_EQ(Calendar()->WaitingBoxes(false), 1) << "nobody opens a window through the houses in front";
    TouchIn(Window, BoxOf("Left", 1));
    EXPECT_EQ(Gems(), before + 1) << "before anything moves";
    // Back is pressed while the box is opening. Three pictures, 0.3 seconds apart, are taken
    // before the window is checked, so a delayed closing would show as well.
    RunningGame::PressBack();
    for (int i = 0; i < 3; ++i, Pass(0.3)) Photograph("Street_Opens" + std::to_string(i));
    EXPECT_TRUE(Windows().IsShowingWindow(Window)) << "the back key waits";
    // The arrow brings the other side to the front, and the box that could not be touched before
    // can now be opened.
    TouchIn(Window, "RootNode/Street/BtnArrow");
    TouchIn(Window, BoxOf("Right", 1));
    Find(Window, "RootNode/Street/BtnArrow");
    Save("Street_Other");
    EXPECT_EQ(Gems(), before + 2);
    EXPECT_EQ(Calendar()->WaitingBoxes(true) + Calendar()->WaitingBoxes(false), 0);
    // The clock moves while the window stands open, so the box of day 2 has to appear without the
    // window being opened again.
    GoTo(2);
    Find(Window, BoxOf("Right", 2));  // the next day begins while he looks on
    TouchIn(Window, "RootNode/BtnClose");
    Pass(1);
    Calendar()->OnClick(nullptr);
    Find(Window, "RootNode/BtnClose");
    EXPECT_FALSE(Windows().IsShowingWindow("ChristmasCalendarHelpWindow"));
}

TEST_F(Street, TheWholeStreetSingsWithItsLastWindow) {
    Speak("German");
    // As after a first visit, so no help window has to be closed here.
    Calendar()->IsJoined = true;
    // The days are entered in the lists directly, which pays nothing. On day 9 both sides then
    // have day 8 missed and day 9 waiting.
    for (int day = 1; day <= 7; ++day) {
        Calendar()->LeftClaimedDays.push_back(day);
        Calendar()->RightClaimedDays.push_back(day);
    }
    GoTo(9);
    Open<ChristmasCalendarWindow>();
    Pass(2);
    Save("Street_MissedGerman");
    for (int day = 8; day <= 13; ++day) {
        Calendar()->LeftClaimedDays.push_back(day);
        Calendar()->RightClaimedDays.push_back(day);
    }
    // The lists were changed behind the open window. It is destroyed and opened again so that it
    // is built from thirteen claimed days.
    Windows().DestroyAllWindows();
    Pass(1);
    GoTo(14);
    Open<ChristmasCalendarWindow>();
    // Gems and words are read after the window is open, so the differences below come from the
    // last box alone.
    const int64_t before = Gems();
    const std::string almost = Words();
    TouchIn(Window, BoxOf("Left", 14));
    Find(Window, "RootNode/Street/BtnArrow");
    // The last box pays 5 gems, where the first one in the test above paid 1.
    EXPECT_EQ(Gems(), before + 5);
    EXPECT_NE(Words(), almost);
    // True when the voice is playing exactly once, so a voice started twice would fail too.
    auto hears = [](const char* voice) {
        return std::ranges::count(SEManager::Instance()->GetCurrentAudioNames(), voice) == 1;
    };
    EXPECT_TRUE(hears("Voice_13"));
    EXPECT_FALSE(hears("Voice_14")) << "it waits for the tune";
    // Voice 14 comes in late. It is absent right after the opening and must be heard 18 seconds
    // on.
    Pass(18);
    EXPECT_TRUE(hears("Voice_14"));
    Save("Street_SingsGerman");
    TouchIn(Window, "RootNode/Street/BtnArrow");
    TouchIn(Window, BoxOf("Right", 14));
    Find(Window, "RootNode/Street/BtnArrow");
    Pass(2);
    Save("Street_OtherSingsGerman");
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(Street, InTheTownItShowsItselfOnceAndThenWaitsWithABadge) {
    EXPECT_FALSE(Calendar()->IsJoined);
    Scene::Load("MainTown", false);
    // The town opens the calendar by itself, with no click here. The loop waits up to 900 rounds
    // of 0.1 seconds for it.
    for (int i = 0; i < 900 && !Windows().IsShowingWindow(Window); ++i) Pass(0.1);
    TouchIn("ChristmasCalendarHelpWindow", "TouchPad");
    EXPECT_TRUE(Calendar()->IsJoined);
    TouchIn(Window, "RootNode/BtnClose");
    Pass(1);
    const char* const entry = "CompRight/RightMenuList/List/general_advent_calendar";
    Handle<UIComponent> button = Find("MainMapWindow", entry).As<UIComponent>();
    Save("Street_Town");
    // One lit badge among the children of the button is enough.
    auto isLit = [&] {
        for (const auto& badge : button->ChildrenOf<RedPointNodeBase>())
            if (badge->IsNotice()) return true;
        return false;
    };
    EXPECT_TRUE(isLit());
    // Both boxes are opened through the profile and not by touch, so the badge has to follow the
    // profile without help from the window.
    for (bool isLeft : {true, false}) Calendar()->Open(1, isLeft, "Test");
    Pass(0.5);
    EXPECT_FALSE(isLit()) << "nothing waits any more today";
    TouchIn("MainMapWindow", entry);
    EXPECT_TRUE(Windows().IsShowingWindow(Window));
}

// Every other window is still opening when the game ends.
TEST(StreetDays, FourteenByTouchesWithTheGameKilledEachDay) {
    // mkdtemp replaces the six X in place and needs a writable string, so afterwards saves holds
    // the real path.
    std::string saves = std::filesystem::temp_directory_path() / "StreetXXXXXX";
    mkdtemp(saves.data());
    int64_t gems = -1;
    for (int day = 1; day <= 14; ++day) {
        // Each round builds a new game over the same folder, and the game ends with the round.
        // What day 2 knows of day 1 comes from the saves.
        StreetGame game(saves);
        game.GoTo(day);
        // The balance is read once, before the first box. From then on gems is the sum expected at
        // the start of the next day.
        if (day == 1) gems = StreetGame::Gems();
        EXPECT_EQ(StreetGame::Gems(), gems) << "before day " << day;
        EXPECT_EQ(StreetGame::Calendar()->LeftClaimedDays.size(), day - 1);
        EXPECT_EQ(StreetGame::Calendar()->RightClaimedDays.size(), day - 1);
        StreetGame::Calendar()->OnClick(nullptr);
        if (day == 1) game.TouchIn("ChristmasCalendarHelpWindow", "TouchPad");
        game.TouchIn(Window, StreetGame::BoxOf("Left", day));
        game.TouchIn(Window, "RootNode/Street/BtnArrow");
        // Only 0.1 seconds pass after this touch, so the game ends while the right box is still
        // opening. The next round checks that it was nevertheless claimed and paid.
        game.Tap(game.Find(Window, StreetGame::BoxOf("Right", day)));
        game.Pass(0.1);
        // Days 1 to 13 pay 1 gem on each side, and day 14 pays 5 on each.
        gems += day == 14 ? 10 : 2;
    }
    std::filesystem::remove_all(saves);
}

}  // namespace
}  // namespace Game
