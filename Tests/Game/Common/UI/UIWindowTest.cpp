/*
 * Opens, covers and closes small windows whose rows come from a layout written in the fixture, and
 * reads the outcome as strings: what stands on the screen, what was announced, what was closed and
 * what was shown or hidden. Window classes differ in name alone; their rows decide what they hide
 * and how they move. Static hooks let a test stop an opening halfway with a TaskSource and change
 * the world meanwhile. Every fixture starts with an empty story and takes the hooks away at its
 * end.
 */
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/UI/DemoWindowView.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

// Each window adds its name when shown and its name with a minus when hidden. It is shared by all
// of them, so the fixture empties it.
std::string g_story;

// Tells its life, and does what a test wants of it.
struct TestWindow : Window<std::string> {
    // A hook that returns an unfinished task keeps the window loading until the test sets it.
    // Without a hook nothing is waited for.
    Task<> PreLoad() override { return OnLoad ? OnLoad() : Task<>(); }
    Task<> Initialize(std::string record) override {
        Record = std::move(record);
        // Lets a test make a window fail as late as in Initialize, after its package and class
        // have been found.
        if (Record == "broken") throw std::runtime_error("The window has nothing to show");
        return OnBegin ? OnBegin() : Task<>();
    }
    void OnShown() override {
        UIWindowView::OnShown();
        g_story += ViewName() + " ";
    }
    void OnHide() override {
        // Noted before the base class runs, so anything that hiding sets off comes later in the
        // story.
        g_story += "-" + ViewName() + " ";
        UIWindowView::OnHide();
    }
    std::string Record;
    // Static, because a test has to set them before the window exists. They hold for every test
    // window at once.
    static inline std::function<Task<>()> OnLoad, OnBegin;
};

// The name serves as the class, as its row and as the component in the layout below, so all three
// must agree.
#define TEST_WINDOW(Name)      \
    struct Name : TestWindow { \
        WINDOW(Name)           \
    };                         \
    UI_CLASS(Name)

TEST_WINDOW(Hud);
TEST_WINDOW(Dialog);
TEST_WINDOW(Shop);
TEST_WINDOW(Offer);
TEST_WINDOW(Note);
TEST_WINDOW(Clock);
TEST_WINDOW(Moving);
TEST_WINDOW(Fading);
TEST_WINDOW(Growing);

class UIWindowTest : public WindowWorld {
protected:
    UIWindowTest() {
        g_story.clear();
        // Mode says what a window hides: All takes every window that can be hidden, Modal just the
        // modal ones, and without a mode nothing is hidden. Clock can't be hidden by anyone, and
        // Note may exist more than once. Windows are modal and full screen unless their row says
        // no. Growing brings its own Show transition instead of naming one.
        AddLayout(R"(
package Test
component Hud full Show=none Hide=none
    window Modal=no
component Dialog 900x600
    window
component Shop full Show=none Hide=none
    window Mode=All Modal=no
component Offer full Show=none Hide=none
    window Mode=All
component Note 900x600
    window Mode=Modal Singleton=no FullScreen=no
component Clock 300x200
    window Modal=no CanHide=no FullScreen=no
component Moving full Show=pop Hide=pop
    window
component Fading full Show=fade
    window
component Growing full
    window
    graph Root fill
    transition Show
        at 0 Root scale 0.5
        at 0.2 Root scale 1
)");
        // The rows have to be there first, so the layout is added before this.
        Windows().Initialize().Detach();
        // Announced collects the names of windows that were asked for, Closed those that really
        // ended. A window that is merely hidden or comes back appears in neither.
        Messages().RegisterMessage(MessageKey::UISystem_OpenWindow, Owner,
                                   [this](const std::string& name) { Announced += name + " "; });
        Messages().RegisterMessage(MessageKey::UIView_OnViewDidClose, Owner, [this](const Handle<IUIView>& view) {
            Closed += view->ViewEntry().ViewClass + " ";
        });
    }
    // The hooks outlive the fixture and often refer to locals of a test, so they would reach into
    // the next one.
    ~UIWindowTest() override { TestWindow::OnLoad = TestWindow::OnBegin = nullptr; }

    // What stands on the screen, from below, without the layer behind modal windows.
    std::string Screen() const {
        std::string names;
        for (const auto& child : Root.Children())
            if (child->Name() != "ModalLayer") names += child->Name() + " ";
        return names;
    }

    Object Owner;
    std::string Announced, Closed;
};

TEST_F(UIWindowTest, ItsModeDecidesWhatAWindowHidesAndGivesBack) {
    Open<Clock>();
    Open<Hud>();
    Open<Dialog>();
    EXPECT_EQ(Screen(), "Clock Hud Dialog ") << "without a mode nothing is hidden";
    // Note covers modal windows: Dialog goes, while Hud stays because its row says Modal=no.
    auto note = Open<Note>();
    EXPECT_EQ(Screen(), "Clock Hud Note ");
    note->Close();
    EXPECT_EQ(Screen(), "Clock Hud Dialog ");
    // Shop takes everything but Clock, and its end brings Hud and Dialog back in their old order.
    auto shop = Open<Shop>();
    EXPECT_EQ(Screen(), "Clock Shop ");
    shop->Close();
    EXPECT_EQ(Screen(), "Clock Hud Dialog ");
    EXPECT_EQ(Closed, "Note Shop ");
    EXPECT_EQ(Announced, "Clock Hud Dialog Note Shop ");
}

TEST_F(UIWindowTest, ComesBackWholeHoweverItCameAndWent) {
    // Takes any window class. A failed ASSERT leaves just this lambda, so the remaining windows
    // are still tried.
    auto comesBack = [this](auto window) {
        Pass(0.5);
        auto shop = Open<Shop>();
        Pass(0.5);
        ASSERT_FALSE(window->IsShowing());
        shop->Close();
        Pass(0.5);
        ASSERT_TRUE(window->IsShowing());
        // Hiding may have left the content shrunk or transparent, and showing it again must undo
        // that.
        EXPECT_EQ(window->Content()->Scale(), (Vec2{1, 1})) << window->ViewName();
        EXPECT_EQ(window->Content()->Alpha(), 1) << window->ViewName();
        window->Close();
    };
    comesBack(Open<Moving>());
    comesBack(Open<Fading>());
    comesBack(Open<Growing>());
}

TEST_F(UIWindowTest, WhatAWindowHidIsHandedToTheNextOneThatCoversIt) {
    Open<Hud>();
    Open<Dialog>();
    // Shop hides Hud and Dialog. When it closes, Hud is free to return, but Dialog is modal and
    // Note now covers such windows, so Note takes it over and gives it back at its own end.
    auto shop = Open<Shop>();
    auto note = Open<Note>();  // modal ones only, and the shop is none
    shop->Close();
    EXPECT_EQ(Screen(), "Hud Note ") << "back behind what has opened since";
    note->Close();
    EXPECT_EQ(Screen(), "Hud Dialog ");
    EXPECT_EQ(Closed, "Shop Note ");
}

TEST_F(UIWindowTest, AWindowClosedWhileItIsCoveredIsGone) {
    Open<Hud>();
    Handle<Offer> offer = Open<Offer>();
    Handle<Shop> shop = Open<Shop>();
    EXPECT_EQ(Screen(), "Shop ");
    // Offer is hidden itself but still owes Hud its return. Shop takes over that debt, so Hud
    // appears when Shop closes and not now.
    offer->Close();
    EXPECT_EQ(Closed, "Offer ");
    EXPECT_FALSE(offer);
    EXPECT_EQ(Screen(), "Shop ") << "which stands in front of the HUD, too";
    shop->Close();
    EXPECT_EQ(Screen(), "Hud ");
}

TEST_F(UIWindowTest, AWindowThatClosesSilentlyLeavesWhatItHidToItsSuccessor) {
    Open<Hud>();
    Open<Dialog>();
    // Nothing comes back: Hud and Dialog are left waiting for a window whose mode fits them. Clock
    // has no mode and takes none.
    Open<Shop>()->CloseSilently();
    EXPECT_EQ(Screen(), "");
    Open<Clock>();
    // Note takes Dialog but leaves Hud, which waits on until Offer with Mode=All comes and goes.
    auto note = Open<Note>();
    note->Close();
    EXPECT_EQ(Screen(), "Clock Dialog ") << "a modal mode takes the modal ones over";
    Open<Offer>()->Close();
    EXPECT_EQ(Screen(), "Clock Hud Dialog ");
}

TEST_F(UIWindowTest, ACoveredWindowThatIsOpenedAgainCountsAsOpen) {
    auto dialog = Open<Dialog>();
    auto note = Open<Note>();
    // The same window is returned and raised above Note, which must forget that it hid it.
    // Otherwise the closing below would bring back a window that is already open.
    EXPECT_EQ(Open<Dialog>(), dialog);
    EXPECT_EQ(Screen(), "Note Dialog ");
    auto shop = Open<Shop>();
    EXPECT_EQ(Screen(), "Shop ");
    shop->Close();
    note->Close();
    EXPECT_EQ(Screen(), "Dialog ");
}

TEST_F(UIWindowTest, AnotherRecordThanTheWindowsIsRefusedAtTheDoor) {
    // Caught by hand instead of with EXPECT_THROW, since the text has to name both the window and
    // the wrong type.
    try {
        Windows().Open("Dialog", 7).await_resume();
        FAIL() << "it opened";
    } catch (const std::invalid_argument& error) {
        EXPECT_NE(std::string(error.what()).find("Dialog is opened with a "), std::string::npos) << error.what();
        EXPECT_NE(std::string(error.what()).find("not with a int"), std::string::npos) << error.what();
    }
    EXPECT_EQ(Screen(), "");
}

TEST_F(UIWindowTest, OnlyOneWindowOfAClassExistsUnlessItsRowSaysOtherwise) {
    // Keeps the first opening unfinished, so the second request arrives while the window is still
    // loading.
    TaskSource<> loaded;
    TestWindow::OnLoad = [&] { return loaded.GetTask(); };
    auto first = Windows().Open<Dialog>("first"), second = Windows().Open<Dialog>("second");
    loaded.Set();
    EXPECT_EQ(first.await_resume()->Record, "first");
    // Both callers get one window. The record of the second is dropped, as is that of the third,
    // which finds the window open.
    EXPECT_EQ(first.await_resume(), second.await_resume());
    TestWindow::OnLoad = nullptr;
    EXPECT_EQ(Open<Dialog>("third")->Record, "first");
    // Each request is announced, even those that made no new window.
    EXPECT_EQ(Announced, "Dialog Dialog Dialog ");

    auto note = Open<Note>("first");
    EXPECT_NE(Open<Note>("second"), note);
    // Of several windows of a class the first one opened is found.
    EXPECT_EQ(Windows().FindUIView<Note>(), note);
}

// A phone's page becomes larger with the very touch that opens a window.
TEST_F(UIWindowTest, FillsAScreenThatHasChangedWhileItLoaded) {
    TaskSource<> loaded;
    // Initialize is held up, so the screen grows between the start of the opening and its end.
    // Window and content must both take the new size, not the one from the start.
    TestWindow::OnBegin = [&] { return loaded.GetTask(); };
    auto opening = Windows().Open<Shop>();
    Root.SetScreenSize({Phone.ScreenSize.X * 1.5f, Phone.ScreenSize.Y});
    loaded.Set();
    Handle<Shop> shop = opening.await_resume();
    EXPECT_EQ(shop->Size(), Root.Size());
    EXPECT_EQ(shop->Content()->Size(), Root.Size());
}

TEST_F(UIWindowTest, TouchIsLockedWhileAWindowOpensAndMoves) {
    // Passes time in steps of 0.02 seconds until touch is free or the time is used up, and tells
    // which it was. That spares the test from knowing the length of an animation.
    auto whileLocked = [this](double seconds) {
        for (; seconds > 0 && !UITouchController::IsEnabled(); seconds -= 0.02) Pass(0.02);
        return UITouchController::IsEnabled();
    };
    TaskSource<> loaded;
    TestWindow::OnLoad = [&] { return loaded.GetTask(); };
    auto opening = Windows().Open<Moving>();
    EXPECT_TRUE(Windows().IsOpening());
    EXPECT_FALSE(UITouchController::IsEnabled());
    EXPECT_TRUE(Root.AreTouchesLocked());
    // While the window loads, the mask is all that stands on the screen.
    EXPECT_EQ(Screen(), "TouchMaskLayer ");
    // The opening goes on within this call, so it has ended without any time passed. The lock
    // stays on for the animation.
    loaded.Set();
    EXPECT_FALSE(Windows().IsOpening());
    EXPECT_EQ(Screen(), "Moving TouchMaskLayer ");
    EXPECT_EQ(g_story, "") << "it is still moving in";
    EXPECT_TRUE(whileLocked(1));
    EXPECT_EQ(g_story, "Moving ");
    EXPECT_EQ(Screen(), "Moving ");

    opening.await_resume()->Close();
    EXPECT_FALSE(UITouchController::IsEnabled());
    // A window counts as closed when it has moved out, not when Close is called.
    EXPECT_EQ(Closed, "");
    EXPECT_TRUE(whileLocked(1));
    EXPECT_EQ(Closed, "Moving ");
    EXPECT_EQ(Screen(), "");

    TestWindow::OnLoad = nullptr;
    // No animation is played, yet the window stands until the next frame and touch is locked for
    // that long.
    Open<Dialog>()->CloseImmediately();
    EXPECT_FALSE(UITouchController::IsEnabled());
    EXPECT_EQ(Screen(), "Dialog TouchMaskLayer ");
    Pass(0.02);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_EQ(Screen(), "");
}

TEST_F(UIWindowTest, AnOpenThatFailsTellsItsCallerAndLocksNothing) {
    // Nobody has a package but no class. Moving2 has no class either, but its missing package is
    // the reason that is told.
    Windows().Data().ViewEntries.push_back({.ViewClass = "Nobody", .Package = {"Test"}});
    Windows().Data().ViewEntries.push_back({.ViewClass = "Moving2", .Package = {"Missing"}});
    struct {
        const char* Window;
        const char* Reason;
    } cases[] = {{"Unknown", "no row for the window Unknown"},
                 {"Nobody", "no window class Nobody"},
                 {"Moving2", "The UI package UI/Missing cannot be had"},
                 {"Dialog", "nothing to show"}};
    for (const auto& each : cases) {
        auto opening = Windows().Open(std::string(each.Window), std::string("broken"));
        // Each failure is known at once; asking an unfinished task for its result would make no
        // sense.
        ASSERT_TRUE(opening.IsDone());
        EXPECT_THROW(opening.await_resume(), std::exception) << each.Window;
        EXPECT_TRUE(Log.Has(each.Reason)) << each.Window;
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_FALSE(Windows().IsOpening());
    }
    // A failed opening is neither announced nor leaves a view behind.
    EXPECT_EQ(Announced, "");
    EXPECT_TRUE(Windows().UIManager()->Views().empty());
}

TEST_F(UIWindowTest, ASceneChangeEndsEveryWindowAlsoThoseOnTheirWay) {
    Open<Hud>();
    Open<Shop>();
    Handle<Moving> moving = Open<Moving>();
    TaskSource<> loaded;
    TestWindow::OnLoad = [&] { return loaded.GetTask(); };
    // Still loading when the scene changes below, so it can't be destroyed like a window that
    // exists.
    auto late = Windows().Open<Dialog>();
    // The town's queue opens its next window as soon as one has closed.
    Messages().RegisterMessage(MessageKey::UIView_OnViewDidClose, Owner,
                               [](const Handle<IUIView>&) { Windows().Open<Note>().Detach(); });
    // Starts to move out but hasn't closed yet. Destroying all windows completes this, and the
    // close message then asks for a Note that has to be refused.
    moving->Close();
    Windows().DestroyAllWindows();
    UITouchController::Reset();
    EXPECT_EQ(Screen(), "");
    // Hud and Shop end without a close message, since nobody had closed them.
    EXPECT_EQ(Closed, "Moving ");
    EXPECT_TRUE(Windows().UIManager()->Views().empty());
    EXPECT_TRUE(Log.Has("Note is not opened while the scene changes"));

    UITouchController::DisableTouch();  // the new scene's own
    // The old opening ends here. It gives an empty handle and must not release the hold that the
    // new scene has just taken.
    loaded.Set();
    EXPECT_FALSE(late.await_resume()) << "it belonged to the old scene";
    EXPECT_FALSE(UITouchController::IsEnabled()) << "and so did its hold";
    UITouchController::CancelDisableTouch();
    EXPECT_FALSE(Windows().IsOpening());
    TestWindow::OnLoad = nullptr;
    Open<Dialog>();
    EXPECT_EQ(Screen(), "Dialog ");
}

TEST_F(UIWindowTest, OneWindowCanStayAboveAllOthersButNotAboveTheTouchMask) {
    auto clock = Open<Clock>();
    clock->SetAlwaysOnTop(true);
    auto offer = Open<Offer>();
    EXPECT_EQ(Screen(), "Offer Clock ");
    UITouchController::DisableTouch();
    Open<Dialog>();
    // From below: ordinary windows, the one on top, then the touch mask, which must cover all of
    // them to catch touches.
    EXPECT_EQ(Screen(), "Offer Dialog Clock TouchMaskLayer ");
    UITouchController::CancelDisableTouch();
    // Offer doesn't hold the place on top, so giving it up changes nothing for Clock.
    offer->SetAlwaysOnTop(false);
    EXPECT_TRUE(clock->AlwaysOnTop());
    clock->Close();
    EXPECT_FALSE(Windows().UIManager()->WindowAlwaysOnTop) << "what is gone is on top of nothing";
    // The next window has to open although the one on top is gone.
    Open<Hud>();
}

TEST_F(UIWindowTest, WaitingForItsEndTakesNoLongerThanTheWindow) {
    auto moving = Open<Moving>();
    Pass(1);
    // The task looks for the end frame by frame, which is why 0.02 seconds are passed after Close
    // before it is asked.
    auto closed = moving->WaitUntilClosed();
    Pass(0.1);
    EXPECT_FALSE(closed.IsDone());
    moving->Close();
    Pass(0.02);
    EXPECT_TRUE(closed.IsDone()) << "although it is still moving out";

    auto dialog = Open<Dialog>();
    closed = dialog->WaitUntilClosed();
    Open<Note>();
    Pass(0.02);
    EXPECT_TRUE(closed.IsDone()) << "covered is as good as closed";
    // For a window that is already covered the wait is over without a single frame.
    closed = dialog->WaitUntilClosed();
    EXPECT_TRUE(closed.IsDone());
}

TEST_F(UIWindowTest, AWindowThatReturnsWhileItStillLeavesStays) {
    auto moving = Open<Moving>();
    Pass(1);
    auto note = Open<Note>();
    // Shorter than the hiding animation, so Moving is called back in the middle of it. The end of
    // that old animation must neither hide the window nor leave it shrunk or touch locked.
    Pass(0.05);
    note->Close();
    Pass(1);
    EXPECT_EQ(Screen(), "Moving ");
    EXPECT_EQ(moving->Content()->Scale(), (Vec2{1, 1}));
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(UIWindowTest, APopupClosesWithATouchBesideIt) {
    Windows().PopUpWindow<Clock>().Detach();
    EXPECT_EQ(Screen(), "Clock ");
    EXPECT_EQ(g_story, "Clock ");
    // A touch near the lower right corner of the screen, well beside the small window.
    Root.Feed({.Phase = TouchPhase::Down, .Position = {3000, 1400}});
    EXPECT_EQ(Screen(), "");
    EXPECT_EQ(Closed, "") << "it is only hidden";
    EXPECT_TRUE(Windows().FindUIView<Clock>());
}

TEST_F(UIWindowTest, StartsAtTheFirstWindowThatIsAskedForByItsClass) {
    // Puts a system in place that has not been initialized and knows no rows, so Dialog's row is
    // added by hand.
    DataObject::EndAll();
    PersistentObjectLocator::Register(DataObject::Read("UISystem", "Fresh"));
    Windows().Data().ViewEntries.push_back({.ViewClass = "Dialog", .ComponentName = "Dialog", .Package = {"Test"}});
    EXPECT_FALSE(Windows().GetTopWindow());
    // Opening by name doesn't start the system and throws; opening by class, as in the next line,
    // starts it first.
    EXPECT_THROW(Windows().Open("Dialog", {}).await_resume(), std::logic_error);
    auto dialog = Open<Dialog>();
    EXPECT_EQ(Windows().GetTopWindow(), dialog);
    EXPECT_TRUE(Windows().HasModalLayer());
    EXPECT_TRUE(Windows().IsShowingWindow("Dialog"));
    EXPECT_FALSE(Windows().IsShowingWindow("Shop"));

    // The two messages let code outside the window system mark the time in which it prepares an
    // opening.
    Messages().DispatchMessage(MessageKey::UIWindowHelper_OpenWindowStarted);
    EXPECT_TRUE(Windows().IsOpening());
    Messages().DispatchMessage(MessageKey::UIWindowHelper_OpenWindowEnded);
    EXPECT_FALSE(Windows().IsOpening());
}

TEST_F(UIWindowTest, LiesInTheMiddleBetweenBarsAndBesideNotches) {
    auto dialog = Open<Dialog>();
    EXPECT_EQ(dialog->Size(), Root.Size()) << "full screen unless its row says otherwise";
    auto note = Open<Note>();
    // Half of what is left over: (3326 - 900) / 2 = 1213 and (1536 - 600) / 2 = 468.
    EXPECT_EQ(note->Position(), (Vec2{(3326 - 900) / 2, (1536 - 600) / 2}));
    Root.SetScreenSize({2560, 1600});
    EXPECT_EQ(dialog->Size(), Root.Size());
    // Open windows follow the new screen. Note is 900 wide, so its left edge plus 450 is the
    // middle of the root.
    EXPECT_NEAR(note->X() + 450, Root.Width() / 2, 1);
    EXPECT_NEAR(Windows().GetScaling(), 1536 / Root.Height(), 0.001f);
    // The root starts below the top of this less wide screen, which leaves room for a bar.
    EXPECT_GT(Root.Y(), 0);

    Root.SetScreenSize({3326, 1536});
    Windows().Data().ScreenMatchMode = ScreenMatchMode::MatchHeight;
    // The safe area is 100 narrower than the screen, 60 at the left and 40 at the right. Each side
    // that is fitted gives up the whole 100: Both leaves 3326 - 200 = 3126, Left leaves 3226.
    Phone.SafeArea = {60, 0, 3326 - 100, 1536};
    struct {
        FitSafeAreaMode Mode;
        float X, Width;
    } cases[] = {
        {FitSafeAreaMode::None, 0, 3326}, {FitSafeAreaMode::Both, 100, 3126}, {FitSafeAreaMode::Left, 100, 3226}};
    for (const auto& each : cases) {
        // The query gives a const row. It is changed before Hud opens, and Hud is closed after
        // each case so that the next one reads the row anew.
        const_cast<UIViewEntry*>(Windows().Data().QueryByName("Hud"))->FitSafeAreaMode = each.Mode;
        auto hud = Open<Hud>();
        EXPECT_FLOAT_EQ(hud->Content()->X(), each.X);
        EXPECT_FLOAT_EQ(hud->Content()->Width(), each.Width);
        hud->Close();
    }
    auto hud = Open<Hud>();
    // Hud is open and still set to Left. It moves in by the new difference, 3326 - 3126 = 200,
    // although the safe area now starts at 0.
    Phone.SafeArea = {0, 0, 3326 - 200, 1536};  // the phone was turned, or a bar has come
    Phone.ScreenChanged();
    EXPECT_FLOAT_EQ(hud->Content()->X(), 200);
}

TEST_F(UIWindowTest, TheDemoOpensAnotherOneBesideItself) {
    AddContent("Demo");
    auto first = Open<DemoWindowView>(std::string("First "));
    // The window has to finish moving in first, as touch is locked until then and the tap would be
    // lost.
    Pass(0.5);
    Save("Demo");
    Tap(first->Content()->Need("open"));
    Pass(0.5);
    auto second = Windows().GetTopWindow();
    ASSERT_NE(second, first);
    EXPECT_EQ(second->Position(), first->Position() + (Vec2{20, 20}));
    EXPECT_EQ(second->Frame()->Need("title")->Text(), "窗口 1");
    Tap(second->CloseButton());
    Pass(0.5);
    EXPECT_EQ(Closed, "DemoWindowView ");
    EXPECT_EQ(Windows().GetTopWindow(), first);
}

TEST_F(UIWindowTest, TheTouchLockCountsItsHolders) {
    // A release without a holder must not count below zero, or the next hold would lock nothing.
    UITouchController::CancelDisableTouch();  // of nobody
    {
        TouchHold first, second;
        second.Release();
        // Releasing twice gives back one hold; a second count would take away that of first.
        second.Release();
        // The hold goes over to moved and first is left with none, so the end of the block
        // releases it once.
        TouchHold moved = std::move(first);
        EXPECT_FALSE(UITouchController::IsEnabled());
    }
    EXPECT_TRUE(UITouchController::IsEnabled());
    TouchHold old;
    UITouchController::DisableTouch();
    // Drops all holds, including that of old. When old is released later it must not take away the
    // hold of fresh, which was made after the reset.
    UITouchController::Reset();
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_EQ(Screen(), "");
    TouchHold fresh;
    old.Release();
    EXPECT_FALSE(UITouchController::IsEnabled());
}

}  // namespace
}  // namespace Game
