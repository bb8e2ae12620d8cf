// Events and offers beside the town.
#include <gtest/gtest.h>

#include <deque>

#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/MainHud/ActivityButton.h"
#include "Tests/Game/MainHud/TestEvent.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"

namespace Game {
namespace {

class SideMenus : public testing::Test, protected TownWithDisplay {
protected:
    // A deque, because each event enters its own address in TestEvent::Running() and must not move
    // when another is added.
    std::deque<TestEvent> Events;

    TestEvent& Add(const char* name, MenuType menu = MenuType::Right) { return Events.emplace_back(name, menu); }
    Handle<UIComponent> RightList() { return Part("CompRight/RightMenuList"); }
    // Looks in the right list first and then in the bottom one, so a test need not say which menu
    // an event belongs to. The handle is empty if neither has it.
    Handle<UIComponent> Entry(const std::string& name) {
        Handle<UIObject> right = RightList()->Find("List/" + name);
        return (right ? right : Part("CompBottomLeft/List")->Find(name)).As<UIComponent>();
    }
    std::string Caption(const std::string& name) { return Entry(name)->Need("BaseNode/TextCountDown")->Text(); }
    // The short wait gives the lists time to follow the message before the test looks at them.
    void Say(const Message<std::string>& message, const std::string& name) {
        Messages().DispatchMessage(message, name);
        Pass(0.1);
    }
};

TEST_F(SideMenus, ALongListFoldsAndAShortOneIsAsLongAsItsEntries) {
    for (const char* name : {"season_pass", "piggy_bank", "ads_gem_pack"}) Add(name);
    Come();
    Handle<UIObject> arrow = Part("CompRight/BtnArrow");
    EXPECT_EQ(RightList()->Height(), 718);
    EXPECT_FALSE(arrow->IsShown());

    Add("summer");
    // The same message comes twice on purpose: the event must still have one entry, which makes
    // four in all and not five.
    Say(MessageKey::ServerActivity_RefreshData, "summer");
    Say(MessageKey::ServerActivity_RefreshData, "summer");
    EXPECT_EQ(RightList()->Need<UIList>("List")->ChildCount(), 4);
    // Three entries take 718 and two take 486, so one more adds 232. Four would need 950, but the
    // list stays at the height of three and lets the arrow lead to the rest.
    EXPECT_EQ(RightList()->Height(), 718);
    Tap(arrow);
    Pass(0.5);
    EXPECT_EQ(RightList()->Height(), 718) << "first it leads to what is below";
    Tap(arrow);
    Tap(arrow);
    Pass(0.5);
    EXPECT_EQ(RightList()->Height(), 486) << "the second touch came while it folded";
    Tap(arrow);
    Pass(0.5);
    EXPECT_EQ(RightList()->Height(), 718);

    // Two ways out of the list: a bought pack leaves although its status is unchanged, while
    // "summer", the last one added, leaves because its status says so. Two entries remain, hence
    // 486.
    Say(MessageKey::BoughtPack, "piggy_bank");
    Events.back().Status = ActivityStatus::Unavailable;
    Say(MessageKey::ServerActivity_RefreshData, "summer");
    EXPECT_EQ(RightList()->Height(), 486);
    Tap(Entry("season_pass"));
    EXPECT_EQ(Events.front().Taps, 1);
}

TEST_F(SideMenus, TheListEndsAboveTheLevelButtonAlsoOverAPhonesOwnStrip) {
    ShowOn({2796, 1290}, {177, 0, 177, 63});
    for (const char* name : {"a", "b", "c"}) Add(name);
    Come();
    auto list = RightList();
    // Compares the list's lower edge with the button's upper one, both on the root. Up to 20 units
    // of overlap are allowed.
    EXPECT_LE(list->ToRoot(list->Size()).Y, Part("CompBottomRight/BtnLevel")->ToRoot(Vec2{}).Y + 20);
    // Three entries needed no arrow on the usual screen. Here the height left over is too small
    // for them.
    EXPECT_TRUE(Part("CompRight/BtnArrow")->IsVisible()) << "the third one is still to be found";
}

TEST_F(SideMenus, TheFairSaysItsNameUntilItOpens) {
    Come();
    auto caption = Part<UIObject>("CompLeft/LeftBottomListBtn/BtnAmusementPark/Clock/BaseNode/TextCountDown");
    EXPECT_EQ(caption->Text(), "Fair");
    Profile<SystemProfile>()->Unlock(Systems::WaveChallenges);
    // What the caption says once the fair is open is left open here. It must just no longer be the
    // name.
    Pass(1.2);
    EXPECT_NE(caption->Text(), "Fair");
}

TEST_F(SideMenus, EventsComeAndGoWhileThePlayerLooksOn) {
    Come();
    for (MenuType menu : {MenuType::Right, MenuType::Down}) {
        const char* name = menu == MenuType::Right ? "summer" : "general_sailing";
        // The event is added after the town has opened, so its entry can come from the message
        // alone.
        TestEvent& late = Add(name, menu);
        Say(MessageKey::ServerActivity_RefreshData, name);
        EXPECT_TRUE(Entry(name)) << name;
        // The event stays registered, but CanDisplayMenu() now answers false, and the next message
        // has to take the entry away.
        late.Status = ActivityStatus::Unavailable;
        Say(MessageKey::ServerActivity_RefreshData, name);
        EXPECT_FALSE(Entry(name)) << name;
    }
}

TEST_F(SideMenus, AnEntrySaysWhatItsEventIsWaitingFor) {
    struct Case {
        const char* Name;
        ActivityStatus Status;
        MenuCaption Caption;
        std::string Says;
    };
    // An active event counts down to its end, 7500 seconds away by default. That is 2h 5m, and as
    // some time passes before the look, it reads 2h 4m. A waiting one counts to its start instead.
    // "ads_gem_pack" and "general_sailing" show a word in place of the time.
    const std::vector<Case> cases = {
        {"season_pass", ActivityStatus::IsActive, MenuCaption::Usual, "2h 4m"},
        {"piggy_bank", ActivityStatus::WaitingActive, MenuCaption::Usual, "1d 2h"},
        {"ads_gem_pack", ActivityStatus::IsActive, MenuCaption::Usual, "Gems"},
        {"general_sailing", ActivityStatus::IsJustShow, MenuCaption::Play, "Play"},
        {"voraz_fishing", ActivityStatus::SettledAndWaitReceiveRewards, MenuCaption::NoTime, "0m 0s"},
        {"a", ActivityStatus::InSettle, MenuCaption::Usual, "Results"},
        {"b", ActivityStatus::IsActive, MenuCaption::TimeLeft, "2h 4m"},
        {"smiley_rank", ActivityStatus::IsActive, MenuCaption::Usual, "2h 4m"},
    };
    for (const Case& one : cases) {
        TestEvent& event = Add(one.Name);
        event.Status = one.Status;
        event.Caption = one.Caption;
        // 26 hours and 5 minutes from now, which reads "1d 2h". Without the 5 minutes the time
        // spent on opening the town would turn it into 1d 1h.
        event.Start = TimeKit::GetServerTimeUtc().AddSeconds(26 * 3600 + 300);
    }
    Come();
    for (const Case& one : cases) EXPECT_EQ(Caption(one.Name), one.Says) << one.Name;
    auto meaning = [&](const char* name) { return Entry(name)->Need("BaseNode/TextStatus"); };
    EXPECT_TRUE(meaning("piggy_bank")->IsVisible());
    EXPECT_EQ(meaning("piggy_bank")->Text(), "Opens in");
    EXPECT_FALSE(meaning("season_pass")->IsVisible()) << "it ends then, as most do";
    EXPECT_TRUE(meaning("smiley_rank")->IsVisible());
    EXPECT_EQ(meaning("smiley_rank")->Text(), "Stamps");
}

// The end of the time asks the event again, and it may still say the same.
TEST_F(SideMenus, ACountdownEndsOnceAlsoWhenTheEventGoesOnReportingAPastEnd) {
    // Each End replaces the one the constructor had set. The first runs out during the test and
    // the second was past before the town opened, and neither countdown may go below zero.
    Add("season_pass").End = TimeKit::GetServerTimeUtc().AddSeconds(4);
    Add("piggy_bank").End = TimeKit::GetServerTimeUtc().AddSeconds(-100);
    Come();
    Pass(6);
    EXPECT_EQ(Caption("season_pass"), "0m 0s");
    EXPECT_EQ(Caption("piggy_bank"), "0m 0s");
}

TEST_F(SideMenus, CollectedScoreFliesInAndTheBubbleCountsUp) {
    for (const char* name : {"a", "b", "c", "d"}) Add(name, MenuType::Down);
    TestEvent& race = Add("general_sailing", MenuType::Down);
    race.Rank = 3;
    // The bubble's text is the total after the win, and Number is where the counting starts: 200
    // and the 50 collected below make 250.
    race.Bubble = "250";
    race.Number = 200;
    race.Grows = true;
    Come();
    auto number = [&] { return Entry("general_sailing")->Need("BaseNode/TipBubble/Text")->Text(); };
    EXPECT_EQ(Entry("general_sailing")->Need("BaseNode/TextRank")->Text(), "#3");
    EXPECT_EQ(number(), "200");
    EXPECT_TRUE(Display->ShowEnd());

    // The score is set after Come() because CheckShowGetScore() gives it away once. Set earlier,
    // it could be gone before the flight that is tested here.
    race.Score = 50;
    Display->CheckShowActivityGetScore();
    // While the score flies, ShowEnd() is false and touches are off. Both must be back two seconds
    // later, or the player would be locked out of the town.
    EXPECT_FALSE(Display->ShowEnd());
    EXPECT_FALSE(UITouchController::IsEnabled());
    Pass(0.5);
    Save("Score");
    Pass(1.5);
    EXPECT_TRUE(Display->ShowEnd());
    EXPECT_TRUE(UITouchController::IsEnabled());
    // The number needs a little longer than the flight, so it is read half a second after the
    // touches have returned.
    Pass(0.5);
    EXPECT_EQ(number(), "250");
}

TEST(OfferSign, KnowsNumbers) {
    // A leading minus and one point are fine, even with no digit before the point. A point at the
    // end, a second point, a thousands comma or a minus in the middle makes it text.
    for (const char* number : {"250", "-5", ".5", "1.5", "-.5"})
        EXPECT_TRUE(ActivityButton::IsNumber(number)) << number;
    for (const char* other : {"", "-", "1,000", "1.2.3", "5.", "1-2", "New!"})
        EXPECT_FALSE(ActivityButton::IsNumber(other)) << other;
}

// All that may ever stand there, to be looked at.
TEST_F(SideMenus, EverythingFitsBesideEachOther) {
    for (const char* name : {"season_pass", "piggy_bank", "c", "d", "e"}) Add(name);
    for (const char* name : {"general_sailing", "voraz_fishing", "h", "i", "j", "k"}) Add(name, MenuType::Down);
    // The indexes follow the order of adding: 0 to 4 are on the right, 5 is "general_sailing" and
    // 6 is "voraz_fishing".
    Events[0].Bubble = "12";
    Events[1].Rank = 3;
    Events[5].Bubble = "New!";
    Events[6].Rank = 2;
    Come();
    for (const char* group : {"CompLeft", "CompLeft/LeftBottomListBtn", "CompLeft/CompLeftListButton/LeftListBtn",
                              "CompTopRight", "CompTopRight/ListBtn", "CompBottomRight"})
        for (const auto& button : Part(group)->ChildrenOf<UIButton>()) {
            // Buttons and badges are shown without regard to what is unlocked, to get the most
            // crowded town there can be.
            button->SetVisible(true);
            for (const auto& badge : button->ChildrenOf<RedPointNodeBase>()) badge->Show();
        }
    Pass(0.2);
    Tap(Part("CompLeft/BtnCollect"));
    Tap(Part("CompLeft/BtnHome"));
    Pass(0.5);
    Save("TownFull");

    // No two of them share a place, and each is wide enough for a finger.
    std::vector<std::pair<std::string, Rect>> taken;
    constexpr float Finger = 120;
    for (const char* group :
         {"CompTopLeft", "CompTopRight", "CompTopRight/ListBtn", "CompLeft", "CompLeft/LeftBottomListBtn",
          "CompLeft/CompLeftListButton/LeftListBtn", "CompBottomRight"})
        for (const auto& button : Part(group)->ChildrenOf<UIButton>()) {
            // Buttons of CompTopLeft were not made visible above, and a visible one may still sit
            // in a hidden group. What the player can't see takes no place.
            if (!button->IsShown()) continue;
            Rect place = button->ToRoot(Rect{0, 0, button->Width(), button->Height()});
            EXPECT_GE(std::min(place.Width, place.Height), Finger) << button->Name();
            // Two places are apart if one ends before the other begins, across or down. Touching
            // edges pass: one from 0 to 120 and the next from 120 on.
            for (const auto& [other, its] : taken)
                EXPECT_TRUE(place.X >= its.X + its.Width || its.X >= place.X + place.Width ||
                            place.Y >= its.Y + its.Height || its.Y >= place.Y + place.Height)
                    << button->Name() << " lies on " << other;
            taken.emplace_back(button->Name(), place);
        }

    // Drawing has to be on for the renderer to have calls to count. BeginFrame() followed by a
    // single step keeps the count to one frame.
    Frame::SetDrawing(true);
    Pass(0.1);
    Renderer::BeginFrame();
    Frame::Step(Step);
    EXPECT_LE(Renderer::ThisFrame().DrawCalls, 90);
}

}  // namespace
}  // namespace Game
