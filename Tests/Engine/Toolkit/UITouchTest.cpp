/*
 * Checks how touches become clicks: which object is hit, how events travel to the parents, and
 * what capture, locks, popups and disposal do to them. Most tests build a few objects at fixed
 * places, feed touches through the fixture and compare the words that listeners added to the
 * story. The order of the words is the order of the calls, so it also shows how far an event
 * travelled.
 */
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

class UITouchTest : public UIStageTest {};

TEST_F(UITouchTest, AClickNeedsPressAndReleaseOnTheSameObject) {
    auto* window = Make<UIComponent>(root, "window", {0, 0, 1000, 500});
    // An empty area takes touches only if its component is opaque; without this the last case
    // would find nothing.
    window->SetOpaque(true);
    auto* open = Make<UIButton>(*window, "open", {100, 100, 100, 100});
    auto* icon = Make(*open, "icon", {10, 10, 30, 30});
    auto* buy = Make<UIButton>(*window, "buy", {300, 100, 100, 100});
    window->OnClick.Add(root, Note("window"));
    open->OnClick.Add(root, Note("open"));
    buy->OnClick.Add(root, Note("buy"));

    struct {
        Vec2 Press, Release;
        std::string Story;
    } cases[] = {
        {{150, 150}, {150, 150}, "open window "},  // the click travels up
        {{120, 120}, {190, 190}, "open window "},  // from the icon to the button around it
        {{150, 150}, {350, 150}, ""},              // slipped onto another button
        {{150, 150}, {600, 300}, ""},              // … and onto the window
        {{600, 300}, {150, 150}, ""},
        {{600, 300}, {700, 300}, "window "},
    };
    for (const auto& each : cases) {
        story.clear();
        Press(each.Press);
        Release(each.Release);
        EXPECT_EQ(story, each.Story) << each.Press.X << " to " << each.Release.X;
    }
    EXPECT_EQ(icon->Parent(), open);
}

TEST_F(UITouchTest, AButtonThatShrinksUnderTheFingerIsStillClickedAtItsEdge) {
    auto* button = Make<UIButton>(root, "button", {100, 100, 100, 100});
    button->SetPressScale(UIButton::UsualPressScale);
    button->OnClick.Add(root, Note("click"));
    // At 0.8 the button covers 110 to 190, so the finger at 102 now lies outside it. The release
    // must still count as being on the button.
    Press({102, 102});
    EXPECT_FLOAT_EQ(button->Scale().X, 0.8f);
    EXPECT_EQ(button->ToRoot(Vec2{}), (Vec2{110, 110})) << "towards its middle";
    Release({102, 102});
    EXPECT_EQ(story, "click ");
    EXPECT_FLOAT_EQ(button->Scale().X, 1);
}

TEST_F(UITouchTest, StopPropagationKeepsARowFromItsButtonsClick) {
    auto* row = Make<UIComponent>(root, "row", {0, 0, 500, 100});
    row->SetOpaque(true);
    auto* button = Make<UIButton>(*row, "claim", {400, 0, 100, 100});
    row->OnClick.Add(root, Note("row"));
    button->OnClick.Add(root, [this](UIEvent& event) {
        story += "claim ";
        event.StopPropagation();
    });
    Tap({450, 50});
    Tap({50, 50});
    EXPECT_EQ(story, "claim row ");
}

// Finger 0 is captured by the page and then the lock rises. Its move to 350 lies over the other
// button, yet goes to the page, and its end arrives too.
TEST_F(UITouchTest, ATouchThatWasCapturedKeepsItsMovesAndItsEndUnderTheLock) {
    auto* page = Make<UIComponent>(root, "page", {0, 0, 200, 200});
    page->SetOpaque(true);
    auto* other = Make<UIButton>(root, "other", {300, 0, 200, 200});
    other->OnTouchBegin.Add(root, Note("other"));
    page->OnTouchBegin.Add(root, [this](UIEvent& event) {
        event.Capture();
        root.SetTouchesLocked(true);
    });
    page->OnTouchMove.Add(
        root, [this](UIEvent& event) { story += std::to_string(static_cast<int>(event.Position.X)) + " "; });
    page->OnTouchEnd.Add(root, Note("end"));
    page->OnClick.Add(root, Note("click"));

    Press({100, 100});
    Send(TouchPhase::Moved, {350, 100});
    Press({350, 100}, 1);  // locked out
    // A locked touch reaches no listener but still counts as over the toolkit, so a scene that
    // asks will leave it alone.
    EXPECT_TRUE(root.IsOverToolkit(1));
    Release({350, 100}, 1);
    // Unlocked before the release, so the missing click comes from the lock having risen during
    // the touch, not from one still in force.
    root.SetTouchesLocked(false);
    Release({100, 100});
    EXPECT_EQ(story, "350 end ") << "the lock that rose in between takes the click too";
}

TEST_F(UITouchTest, ATouchTheSystemTakesAwayEndsWithoutAClick) {
    auto* button = Make<UIButton>(root, "button", {0, 0, 100, 100});
    button->OnTouchEnd.Add(root, Note("end"));
    button->OnClick.Add(root, Note("click"));
    Press({50, 50});
    Send(TouchPhase::Cancelled, {50, 50});
    EXPECT_EQ(story, "end ");
}

TEST_F(UITouchTest, AListenerMayDisposeWhatIsBeingClicked) {
    auto* window = Make<UIComponent>(root, "window", {0, 0, 500, 500});
    auto* close = Make<UIButton>(*window, "close", {0, 0, 100, 100});
    // Handles turn empty when their object is disposed, which the raw pointers could not show.
    Handle<UIObject> closeHandle = close, windowHandle = window;
    std::string sound;
    UIRoot::OnButtonSound = [&](const std::string& name) { sound = name; };
    close->DataText = "ClickButton2";
    close->OnClick.Add(root, [this, windowHandle] {
        windowHandle->Dispose();
        story += "closed ";
    });
    close->OnClick.Add(root, Note("second"));
    window->OnClick.Add(root, Note("window"));
    Tap({50, 50});
    // The listeners of the clicked button run to the end even though it is gone, but the click
    // does not travel on to the disposed window. The button sound, named by DataText, still plays.
    EXPECT_EQ(story, "closed second ");
    EXPECT_EQ(sound, "ClickButton2");
    EXPECT_FALSE(closeHandle);
    EXPECT_FALSE(windowHandle);
    Tap({50, 50});
    EXPECT_EQ(story, "closed second ");
}

TEST_F(UITouchTest, AFailingListenerIsLoggedAndTheTouchGoesOn) {
    LogCapture log;
    auto* window = Make<UIComponent>(root, "window", {0, 0, 500, 500});
    auto* button = Make<UIButton>(*window, "button", {0, 0, 100, 100});
    // The exception is caught and logged at the listener, so the click still travels up to the
    // window.
    button->OnClick.Add(root, [] { throw std::runtime_error("no such mail"); });
    window->OnClick.Add(root, Note("window"));
    Tap({50, 50});
    EXPECT_EQ(story, "window ");
    EXPECT_TRUE(log.Has("no such mail"));
}

// Both objects cover the same area and cover lies in front, so a change to it decides whether the
// touch stops there or falls through to behind.
TEST_F(UITouchTest, WhatTakesATouch) {
    auto* behind = Make<UIButton>(root, "behind", {0, 0, 200, 200});
    auto* cover = Make<UIComponent>(root, "cover", {0, 0, 200, 200});
    auto* child = Make(*cover, "child", {0, 0, 50, 50});
    auto hit = [this](Vec2 at) { return root.ObjectAt(at); };

    EXPECT_EQ(hit({100, 100}), behind) << "an empty area that is not opaque lets through";
    cover->SetOpaque(true);
    cover->SetAlpha(0);
    EXPECT_EQ(hit({100, 100}), cover) << "opaque counts, not what can be seen";
    EXPECT_EQ(hit({10, 10}), child);
    // This shuts out the children as well: the point lies on child, which was not changed itself.
    cover->SetTouchable(false);
    EXPECT_EQ(hit({10, 10}), behind);
    cover->SetTouchable(true);
    cover->SetVisible(false);
    EXPECT_EQ(hit({10, 10}), behind);
    cover->SetVisible(true);
    auto* hole = Make(*cover, "hole", {60, 60, 60, 60});
    // The mask covers 60 to 120. Reversed, it cuts a hole, so 100 falls through and 150 hits; as a
    // normal mask below, the two change places.
    cover->SetMask(hole, true);
    EXPECT_EQ(hit({100, 100}), behind) << "through the hole of a reversed mask";
    EXPECT_EQ(hit({150, 150}), cover);
    cover->SetMask(hole);
    EXPECT_EQ(hit({100, 100}), cover);
    EXPECT_EQ(hit({150, 150}), behind);
    EXPECT_FALSE(hit({900, 400}));
    EXPECT_FALSE(root.IsOverToolkit(Vec2{900, 400}));
}

TEST_F(UITouchTest, TheSceneIsNotTouchedThroughTheBars) {
    root.SetBars([](Vec2) { return 100.0f; });
    // The root's lower right corner on the screen; the lower bar begins beneath it. The root's own
    // Y is the depth of the upper bar, so the shares give points within each bar.
    const Vec2 screen = root.RootToScreen(root.Size());
    for (float share : {0.25f, 0.75f}) {
        const float bar = root.Position().Y;
        const Vec2 above{screen.X / 2, bar * share}, below{screen.X / 2, screen.Y + bar * share};
        EXPECT_TRUE(root.IsOverToolkit(above));
        EXPECT_TRUE(root.IsOverToolkit(below));
    }
    EXPECT_FALSE(root.IsOverToolkit(screen / 2)) << "between them";
    root.SetBars(nullptr);
}

TEST_F(UITouchTest, TwoQuickClicksAreADoubleClickAndTheThirdBeginsANewPair) {
    auto* button = Make<UIButton>(root, "button", {0, 0, 100, 100});
    button->OnClick.Add(root, [this](UIEvent& event) { story += event.IsDoubleClick ? "2" : "1"; });
    // Each tap takes 0.05 seconds, so all four are close enough to pair. The third must not join
    // the second, and after a pause of a second the fifth is single again.
    for (int i = 0; i < 4; ++i) Tap({50, 50});
    Pass(1);
    Tap({50, 50});
    EXPECT_EQ(story, "12121");
}

TEST_F(UITouchTest, TheSameReceiverWithTheSameOperationListensOnce) {
    struct Row : UIComponent {
        int Clicks = 0;
        void Count() { ++Clicks; }
    };
    auto* row = Make<Row>(root, "row", {0, 0, 100, 100});
    row->SetOpaque(true);
    // A receiver with a member function can be recognised when added again. Lambdas on one
    // receiver are kept side by side, as the disposal test shows with its two on the close button.
    row->OnClick.Add(row, &Row::Count);
    row->OnClick.Add(row, &Row::Count);
    Tap({50, 50});
    EXPECT_EQ(row->Clicks, 1);
}

TEST_F(UITouchTest, APopupStandsBesideItsButtonUntilATouchOutside) {
    auto* button = Make<UIButton>(root, "menu", {0, 0, 100, 50});
    auto* menu = new UIComponent;
    menu->SetSize({200, 100});
    menu->SetOpaque(true);
    button->OnClick.Add(root, [this, menu, button] { root.ShowPopup(*menu, button); });
    Tap({50, 25});
    // The popup sits right below the button and covers 0 to 200 by 50 to 150, so the next tap is
    // inside it and the one after outside.
    EXPECT_EQ(menu->Position(), (Vec2{0, 50}));
    Tap({100, 100});
    EXPECT_TRUE(menu->IsOnStage());
    Tap({800, 400});
    EXPECT_FALSE(menu->IsOnStage());
    // A closed popup is off the stage but still alive. The cleanup of the root would not reach it.
    menu->Dispose();
}

}  // namespace
}  // namespace Engine
