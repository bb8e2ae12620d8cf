// The diving event as a player meets it.
#include "Game/Activity/VorazDiving/VorazDivingWindow.h"

#include <unistd.h>

#include <filesystem>

#include "Game/Activity/VorazDiving/Comp/DivingLids.h"
#include "Game/Activity/VorazDiving/VorazDivingPreviewWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/VorazDiving/DivingEvents.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

const char* const Window = "VorazDivingWindow";

// A running game in which the event is already announced. A test may hand in a directory of saves
// to go on from an earlier game, and a table of its own in place of the delivered one.
class Diver : public GameWindows {
public:
    explicit Diver(const std::string& saves = {}, const VorazDiving& config = DeliveredDiving(BuiltContent()))
        : GameWindows(saves) {
        // Set before the announcement, so that the event meets a player who has already come this
        // far.
        Profile<RestaurantProfile>()->LevelId = 21002009;
        AnnounceDiving(config);
    }
    static Handle<VorazDivingProfile> Own() { return Profile<VorazDivingProfile>(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    static void Have(int gems) { Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, gems); }
    // Looks the group up on each call, so no handle to a closed window is kept. The window must be
    // open, as the result of FindUIView is used unchecked.
    static Handle<VorazDivingUICompBoxGroup> Lids() {
        return Windows().FindUIView(Window)->Content()->Need<VorazDivingUICompBoxGroup>("Activity/Chests");
    }
    // Taps away whatever else the town has to say.
    void ComeToRest() {
        // Twelve quiet checks in a row, half a second apart, make six seconds of rest. Another
        // window on top sets the count back to 0 and gets a tap in the middle of the screen. After
        // 60 rounds the loop gives up without failing.
        for (int calm = 0, i = 0; calm < 12 && i < 60; Pass(0.5), ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == "MainMapWindow" ? calm + 1 : 0;
            if (top && calm == 0) RunningGame::Tap(Phone.ScreenSize / 2);
        }
    }
    // Once the page is there that has it.
    Handle<UIObject> On(const std::string& path) {
        Find(Window, path);
        // The part before the first slash names the page: "Start/PlayBtn" lies on "Start". A path
        // without a slash is taken whole.
        auto page = Windows().FindUIView(Window)->Content()->Need(path.substr(0, path.find('/')));
        // An object can exist while its page is still hidden, so finding it isn't enough. At most
        // 900 frames are spent waiting.
        for (int i = 0; i < 900 && !page->IsVisible(); ++i) Find(Window, path), Frame::Step(Step);
        return Find(Window, path);
    }
    void TouchOn(const std::string& path) {
        Tap(On(path));
        Pass(0.5);
    }
    // The first lid that is still closed.
    void LiftALid() {
        // Waiting for this button makes sure that the page with the lids is there before one is
        // tapped.
        On("Activity/RewardContainer/ButtonCollect");
        for (const auto& lid : Lids()->Chests()) {
            if (!lid->IsClosed()) continue;
            Tap(lid);
            // Returns after one lid, so a call is a single move. Callers read the profile right
            // afterwards, which means the outcome has to be in it within a tenth of a second,
            // whatever is still moving on the screen.
            return Pass(0.1);
        }
    }
};

// Each test gets a fixture of its own, and with it a new game with the delivered event and no
// saves handed in.
class Diving : public testing::Test, protected Diver {};

TEST_F(Diving, LeadsFromTheTownToTheHamperAtTheBottom) {
    Have(1000);
    Scene::Load("MainTown", false);
    TouchIn("VorazDivingPreviewWindow", "PreviewComp/BtnClose");  // it shows itself once
    ComeToRest();
    Save("Dive_Town");
    TouchIn("MainMapWindow", "CompBottomLeft/List/voraz_diving");
    TouchIn("VorazDivingPreviewWindow", "PreviewComp/BtnConfirm");
    TouchOn("Start/PlayBtn");
    EXPECT_EQ(Gems(), 1000) << "the first dive is free";

    int met = 0;
    // The limit of 40 touches turns a dive that never ends into a failure instead of a hang.
    for (int i = 0; i < 40 && Own()->IsDiving(); ++i) {
        const int level = Own()->Dive.CurLevel;
        LiftALid();
        // A lid has three outcomes: the octopus, a find that leads exactly one level down, or the
        // end of the dive at the bottom, for which neither branch runs.
        if (Own()->Dive.IsHeld) {
            TouchOn("Octopus/Trying");
            EXPECT_FALSE(Own()->Dive.IsHeld);
            // Only the first meeting is checked for its price; later ones may cost gems.
            if (met++ == 0) EXPECT_EQ(Gems(), 1000) << "the first octopus is fed for nothing";
        } else if (Own()->IsDiving()) {
            EXPECT_EQ(Own()->Dive.CurLevel, level + 1);
        }
    }
    EXPECT_FALSE(Own()->IsDiving());
    On("Start/PlayBtn");  // the prizes are tapped away
    Pass(1);
    auto purse = Windows().FindUIView(Window)->Content()->Need<UIList>("CurrencyHud/List");
    // The purse must show the same number that the profile holds once the prizes have been counted
    // in.
    EXPECT_EQ(purse->ItemAt(0).As<UIComponent>()->Need("TextValue")->Text(), std::to_string(Gems()));
    Save("Dive_Again");
    TouchOn("Title/ButtonClose");
    ComeToRest();
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(Diving, TheSailorPointsAtTheFirstLidOnce) {
    constexpr int Lesson = 3220700;
    // Guides are switched on by hand here, before they are initialised.
    DebugProfile::IsSkipAllGuide = false;
    Guides().Init();
    // Progress is set to the last forced guide, so that this lesson doesn't have to wait behind
    // those.
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Open<VorazDivingWindow>();
    TouchOn("Start/PlayBtn");
    for (int i = 0; i < 300 && !Guides().CheckGuideIsPlayingById(Lesson); ++i) Frame::Step(Step);
    Pass(1);
    Save("Dive_Lesson");
    // Tapped directly, because LiftALid would first look for another button while the lesson is
    // pointing at the lid.
    Tap(Lids()->Chests().front());
    Pass(0.5);
    // One tap does both: it lifts the lid in earnest and completes the lesson.
    EXPECT_EQ(Own()->Dive.CurLevel, 1);
    EXPECT_TRUE(Guides().CheckGuideComplete(Lesson));
}

TEST_F(Diving, EachRowHasAsManyLidsAsTheOctopusMayChooseFrom) {
    Open<VorazDivingWindow>();
    // The chance of the octopus is one in ChestAmount, so a row with another number of lids would
    // show the player the wrong odds.
    const std::vector<DivingReward> tables = DeliveredDiving(BuiltContent()).DivingRewards;
    for (size_t phase = 0; phase < tables.size(); ++phase) {
        // The same window shows one row after another, so what was done to the previous lids must
        // not carry over into the next row.
        Lids()->ResetChests(static_cast<int>(phase));
        EXPECT_EQ(Lids()->Chests().size(), static_cast<size_t>(tables[phase].ChestAmount)) << phase;
        for (const auto& lid : Lids()->Chests()) EXPECT_TRUE(lid->IsShown() && lid->IsClosed()) << lid->Name();
        // Changes the order of the children before the next reset, which has to cope with that.
        Lids()->MoveToTop(*Lids()->Chests().front());  // as the octopus does
    }
}

TEST_F(Diving, GoesBackStepByStepAndNeverInTheMiddleOfOne) {
    Own()->Join();
    Scene::Load("MainTown", false);
    ComeToRest();
    Open<VorazDivingWindow>();
    TouchOn("Start/PlayBtn");
    // Pressed while the diver is still on his way down. The key must neither end the dive nor
    // close the window.
    PressBack();
    Pass(0.2);
    EXPECT_TRUE(Own()->IsDiving()) << "he is on his way";
    LiftALid();
    // The octopus never waits under the first lid of a dive, so there is a find to read; at()
    // would throw if there were none.
    const Reward found = Own()->Dive.Rewards.at(0);
    TouchOn("Title/ButtonHelp");
    On("Help/TouchPad");
    // Closes the help alone and leads back to the dive below it.
    PressBack();
    On("Activity/RewardContainer/ButtonCollect");
    // During a dive, back and the close button both lead to the same question. It is answered once
    // with going on and once with quitting, and only quitting ends the dive.
    PressBack();
    TouchOn("Collect/BtnContinuePlay");
    TouchOn("Title/ButtonClose");
    TouchOn("Collect/BtnQuit");
    EXPECT_FALSE(Own()->IsDiving());
    On("Start/PlayBtn");
    Pass(1);
    // With no dive under way, back closes the window itself.
    PressBack();
    Pass(1);
    EXPECT_FALSE(Windows().IsShowingWindow(Window));
    EXPECT_GT(found.Amount, 0);
}

TEST_F(Diving, LeadsToTheShopWithoutGemsAndTellsWhenItIsOver) {
    // Past the free dive, so the next one has a price that two gems can't pay.
    Own()->PlayCount = 4;
    Have(2);
    Open<VorazDivingWindow>();
    On("Start/PlayBtn");
    EXPECT_TRUE(Windows().FindUIView(Window)->Content()->Need("Start/Alt")->IsShown());
    TouchOn("Start/PlayBtn");
    // A dive that can't be paid for leads to the shop, with no dive begun and no gem taken.
    EXPECT_TRUE(Windows().IsShowingWindow("ShopWindow"));
    EXPECT_FALSE(Own()->IsDiving());
    EXPECT_EQ(Gems(), 2);
    // Exactly the price, so a balance of 0 afterwards proves that it was taken once and in full.
    Have(Own()->GetPlayConsume());
    Windows().FindUIView("ShopWindow")->Close();
    TouchOn("Start/PlayBtn");
    EXPECT_TRUE(Own()->IsDiving());
    EXPECT_EQ(Gems(), 0);
    // Ended in the profile, because finds still below would keep the event active past its time.
    Own()->EndDive("test");
    Windows().DestroyAllWindows();
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(49));
    Open<VorazDivingWindow>();
    Pass(2);
    EXPECT_FALSE(Windows().FindUIView(Window)->Content()->Need("Start/PlayBtn")->IsShown());
    Save("Dive_Over");
}

TEST_F(Diving, ThePurseComesForAsLongAsItPays) {
    Own()->PlayCount = 4;
    Have(500);
    // Worked out before the tap, since the dive that it pays for raises the count and with it
    // perhaps the price.
    const int left = 500 - Own()->GetPlayConsume();
    auto window = Open<VorazDivingWindow>();
    // The handles are fetched before the tap; afterwards each frame counts and there is no time to
    // search.
    Handle<UIObject> button = On("Start/PlayBtn"), purse = window->Content()->Need("CurrencyHud");
    auto gems = window->Content()->Need<UIList>("CurrencyHud/List")->ItemAt(0).As<UIComponent>();
    Handle<UIObject> value = gems->Need("TextValue"), price = window->Content()->Need("Start/PlayBtn/image_gem");
    EXPECT_FALSE(purse->IsShown());
    Tap(button);
    std::vector<std::string> values;
    float largest = 0;
    for (int i = 0; i < 90; ++i, Frame::Step(Step)) {
        // Keeps the largest scale of the gem beside the price and each new text of the purse while
        // it shows. A count from 500 down to the rest leaves several texts, a sudden jump only
        // one.
        largest = std::max(largest, price->Scale().X);
        if (purse->IsShown() && (values.empty() || values.back() != value->Text())) values.push_back(value->Text());
    }
    // An assertion and not an expectation, because front() and back() below need a list that isn't
    // empty.
    ASSERT_GT(values.size(), 1u);
    EXPECT_EQ(values.front(), "500");
    EXPECT_EQ(values.back(), std::to_string(left));
    EXPECT_GT(largest, 1.1f) << "what was paid for feels it";
    EXPECT_FALSE(purse->IsShown());
}

TEST_F(Diving, AFewFindsStandForAllOfThem) {
    const std::string Copy = "ui://CommonResUIPackage/CompIconFlyItem";
    // Six different prizes, so the finds put into the dive don't repeat one another.
    const std::vector<int> kinds{12010011, 12010021, 12010091, 12010101, 12010241, 12020031};
    for (size_t before : {0u, 2u, 6u}) {
        // Puts the diver at the last level with the finds already in his bag, so that a single lid
        // ends the dive. Members that aren't named take their defaults.
        Own()->Dive = {.EventId = Own()->EventId, .CurLevel = Own()->MaxLevel()};
        for (size_t i = 0; i < before; ++i) Own()->Dive.Rewards.emplace_back(kinds[i], 1);
        auto window = Open<VorazDivingWindow>();
        LiftALid();
        auto bubble = window->Content()->Need("Activity/GrandPrizeBubble");
        auto finds = window->Content()->Need<UIList>("Activity/RewardContainer/RewardList");
        // Waits up to twelve seconds for the bubble and taps away the reward window, which would
        // otherwise stay in front of it.
        for (int i = 0; i < 60 && !bubble->IsVisible(); ++i, Pass(0.2))
            if (Windows().IsShowingWindow("CommonRewardWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
        ASSERT_TRUE(bubble->IsVisible());
        // Counted before the finds fly off, because the list is empty afterwards.
        const int found = finds->ChildCount();
        long flying = 0;
        // The copies hang directly under the root, where they are told apart by their address. The
        // largest number seen in one frame counts.
        for (; bubble->IsVisible(); Frame::Step(Step))
            flying = std::max(flying, std::ranges::count(Root.Children(), Copy, &UIObject::Url));
        // Up to four finds fly one by one, and more are stood for by four: two finds give two
        // copies, seven give four.
        EXPECT_EQ(flying, std::min(found, 4)) << before;
        EXPECT_EQ(finds->ChildCount(), 0);
        Windows().DestroyAllWindows();
    }
}

// A dive of five levels, with the octopus on the fourth. Each touch is the last thing that a game sees of it.
TEST(DivingKilled, AfterEachTouchNothingIsLostOrPaidTwice) {
    namespace fs = std::filesystem;
    // The process number in the name keeps test runs at the same time out of each other's saves.
    const fs::path disk = fs::path(testing::TempDir()) / Format("diving{0}", getpid());
    // A single lid for each level takes chance out of it: once the three quiet levels of a later
    // dive are passed, the octopus comes with a chance of 1/1. Each find is 2 gems, so the outcome
    // of each touch is known beforehand.
    const VorazDiving config{.DivingRewards = {{5, 1, 0, {{CurrencyConfig::Gem, {2}, 1}}}},
                             .PlayConsume = {10},
                             .FirstOctopusInEventConsume = 7,
                             .OctopusConsume = {7},
                             .FinalRewardId = CurrencyConfig::Gem,
                             .FinalRewarAmount = {30}};
    // What the profile must hold after each touch: 100 - 10 = 90 for the dive, 90 - 7 = 83 for the
    // octopus, and at the bottom 30 more and five finds of 2 gems, which makes 123.
    struct {
        const char* Touch;  // none: a lid
        int64_t Gems;
        size_t Finds;
        bool IsHeld;
    } steps[] = {{"Start/PlayBtn", 90, 0, false},
                 {nullptr, 90, 1, false},
                 {nullptr, 90, 2, false},
                 {nullptr, 90, 3, false},
                 {nullptr, 90, 3, true},
                 {"Octopus/Trying", 83, 3, false},
                 {nullptr, 83, 4, false},
                 {nullptr, 83 + 30 + 10, 0, false},
                 {"Title/ButtonClose", 123, 0, false}};
    int number = 0;
    for (const auto& step : steps) {
        // The directories form a chain: the first step plays in 0 and leaves a copy in 1, where
        // the second one plays. The number is raised only after the first path is built.
        const fs::path before = disk / std::to_string(number), after = disk / std::to_string(++number);
        fs::create_directories(before);
        Diver player(before, config);
        // Only the first game is given anything. Later ones know of the gems and the dives through
        // the saves alone.
        if (number == 1) {
            player.Have(100);
            player.Own()->PlayCount = 1;
        }
        player.Open<VorazDivingWindow>();
        step.Touch ? player.Tap(player.On(step.Touch)) : player.LiftALid();
        player.Pass(0.1);
        EXPECT_EQ(player.Gems(), step.Gems) << number;
        EXPECT_EQ(player.Own()->Dive.Rewards.size(), step.Finds) << number;
        EXPECT_EQ(player.Own()->Dive.IsHeld, step.IsHeld) << number;
        // Copied while the game is still running, so nothing that it might write on its way out
        // reaches the next one. What isn't on the disk a tenth of a second after the touch is
        // lost.
        fs::copy(before, after, fs::copy_options::recursive | fs::copy_options::copy_symlinks);
    }
    fs::remove_all(disk);
}

}  // namespace
}  // namespace Game
