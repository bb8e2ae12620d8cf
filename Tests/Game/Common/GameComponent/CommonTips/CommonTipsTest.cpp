/*
 * Opens the common dialogs, the busy window, the floating tip and the bubble, and checks what can
 * be seen and when they go. Callbacks write words into Story, so one comparison shows both their
 * order and how often they came. Windows need time to close, so most checks let some pass first
 * and then find the handle empty. The bubble and the floating tip are no windows but components
 * put straight onto Root.
 */
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/GameComponent/CommonTips/CommonBubbleTipsComponent.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsComponent.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/UI/BusynessWindow.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

class CommonTipsTest : public WindowWorld {
protected:
    CommonTipsTest() {
        AddContent("CommonWindowPackage");
        Windows().Initialize().Detach();
    }
    // The word is copied into the callback, as the callback outlives this call.
    Callback Note(std::string word) {
        return [this, word] { Story += word + " "; };
    }
    // What of the dialog can be seen.
    static std::string Shown(const Handle<CommonTipsWindow>& dialog) {
        auto panel = dialog->Content()->Need<UIComponent>("CompCommonTips");
        std::string names = panel->Page("Show") + ":";
        for (const char* name : {"Title", "Tips", "BtnClose", "BtnConfirm", "BtnQuit"})
            if (panel->Need(name)->IsShown()) names += std::string(" ") + name;
        return names;
    }
    std::string Story;
};

TEST_F(CommonTipsTest, TheDialogShowsWhatItsRecordSays) {
    // ShowQuitButton alone brings the confirm button with it. ReverseTwoButton changes only the
    // page, and the title is hidden when there is none.
    struct {
        const char* Name;
        CommonTipsWindowData Record;
        const char* Shown;
    } cases[] = {
        {"Message", CommonTipsWindowData{.Tips = "The oven is hot. Take a cloth."}, "NoButton: Tips BtnClose"},
        {"Confirm",
         CommonTipsWindowData{.Title = "Good news", .Tips = "Your soup is ready.", .ShowConfirmButton = true},
         "ConfirmOnly: Title Tips BtnClose BtnConfirm"},
        {"Question",
         CommonTipsWindowData{.Title = "Leave", .Tips = "Do you want to leave the game?", .ShowQuitButton = true},
         "Both: Title Tips BtnClose BtnConfirm BtnQuit"},
        {"Reversed",
         CommonTipsWindowData{
             .Tips = "Really?", .HideCloseButton = true, .ShowQuitButton = true, .ReverseTwoButton = true},
         "BothReversed: Tips BtnConfirm BtnQuit"},
        {"Nothing", {}, "ConfirmOnly: BtnClose"},
    };
    for (const auto& each : cases) {
        auto dialog = Open<CommonTipsWindow>(each.Record);
        EXPECT_EQ(Shown(dialog), each.Shown) << each.Name;
        Pass(1);
        Save(std::string("Tips") + each.Name);
        dialog->CloseWindow();
        Pass(1);
        // The handle empties itself when the window is destroyed, so this shows that the window is
        // gone and not merely hidden.
        EXPECT_FALSE(dialog) << each.Name;
    }
    EXPECT_EQ(Log.Count(LogLevel::Error), 1u) << "for the one without a record";
}

TEST_F(CommonTipsTest, ItsButtonsCloseItFirstAndTellItOnce) {
    CommonTipsWindowData question{.CloseCallback = Note("closed"),
                                  .ConfirmCallback = Note("yes"),
                                  .ShowQuitButton = true,
                                  .QuitButtonTitle = "Never"};
    auto dialog = Open<CommonTipsWindow>(question);
    auto panel = dialog->Content()->Need<UIComponent>("CompCommonTips");
    // Without a title of its own the confirm button gets the localized one, while the quit button
    // shows the text from the record.
    EXPECT_EQ(panel->Need("BtnConfirm/Title")->Text(), StringUtils::GetLocalizedString("BUTTON_OK"));
    EXPECT_EQ(panel->Need("BtnQuit/Title")->Text(), "Never");
    Pass(1);
    Tap(panel->Need("BtnConfirm"));
    // The dialog is already closing. A second click, fired without a touch, and another
    // CloseWindow must add nothing to the story.
    panel->Need("BtnConfirm")->FireClick();
    dialog->CloseWindow();
    EXPECT_EQ(Story, "closed yes ");
    Pass(1);

    question.IsCloseImmediately = true;
    dialog = Open<CommonTipsWindow>(question);
    Pass(1);
    Tap(dialog->Content()->Need("CompCommonTips/BtnQuit"));
    // The quit button has no callback in this record, so only the closing is told.
    EXPECT_EQ(Story, "closed yes closed ");
    Pass(0.02);
    EXPECT_FALSE(dialog) << "without its animation";
}

TEST_F(CommonTipsTest, WithoutANetworkThePlayerIsToldSo) {
    EXPECT_FALSE(NetworkHelper::TellIfOffline());
    EXPECT_TRUE(NetworkHelper::IsWifi());
    // Mobile data counts as a connection but not as wifi, so the two questions need separate
    // answers.
    Phone.NetworkNow = NetworkKind::MobileData;
    EXPECT_TRUE(NetworkHelper::CheckConnections());
    EXPECT_FALSE(NetworkHelper::IsWifi());
    Phone.NetworkNow = NetworkKind::None;
    EXPECT_TRUE(!NetworkHelper::CheckConnections());
    // Asking for the connection opens no window; that is left to TellIfOffline.
    EXPECT_FALSE(Windows().GetTopWindow());

    EXPECT_TRUE(NetworkHelper::TellIfOffline());
    Pass(1);
    Save("Offline");
    auto told = Windows().GetTopWindow();
    EXPECT_EQ(told->Content()->Need("CompNetOffLine/Tips")->Text(),
              StringUtils::GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
    Tap(told->Content()->Need("CompNetOffLine/BtnClose"));
    Pass(1);
    EXPECT_FALSE(told);

    // The record can replace the usual text. Its callback runs within CloseWindow, before any time
    // has passed.
    auto window = Open<NetOffLineWindow>(NetOffLineWindowData{.Tips = "Later", .CloseCallBack = Note("closed")});
    EXPECT_EQ(window->Content()->Need("CompNetOffLine/Tips")->Text(), "Later");
    window->CloseWindow();
    EXPECT_EQ(Story, "closed ");
}

TEST_F(CommonTipsTest, OnlyTheEndOfTheWaitClosesTheBusyWindow) {
    auto busy = Open<BusynessWindow>();
    // An ordinary request to close is ignored: the window is still showing a second later. It goes
    // only with the message below.
    busy->CloseWindow();
    Pass(1);
    Save("Busy");
    EXPECT_TRUE(busy->IsShowing());
    Messages().DispatchMessage(MessageKey::BusynessWindow_CloseWindow);
    Pass(1);
    EXPECT_FALSE(busy);

    // The end is announced before the opening has been waited for. The window must remember that,
    // or it would appear afterwards with nobody left to close it.
    Windows().Open<BusynessWindow>().Detach();
    Messages().DispatchMessage(MessageKey::BusynessWindow_CloseWindow);
    Pass(1);
    EXPECT_FALSE(Windows().GetTopWindow()) << "a wait that is over at once leaves nothing behind";

    Open<BusynessWindow>();
    Windows().DestroyAllWindows();
    // The window has been destroyed with all the others, so the message must not reach it any
    // more.
    Messages().DispatchMessage(MessageKey::BusynessWindow_CloseWindow);
}

TEST_F(CommonTipsTest, ABusyWindowThatMayBeLeftLetsGoAfterSomeSeconds) {
    auto busy = Open<BusynessWindow>({.MayBeLeft = true});
    // Too early, so it has no effect. After 1 + 4 seconds the same call is accepted, and no
    // message is needed.
    busy->CloseWindow();
    Pass(1);
    EXPECT_TRUE(busy->IsShowing());
    Pass(4);
    Save("BusyForLong");
    busy->CloseWindow();
    Pass(1);
    EXPECT_FALSE(busy);
}

TEST_F(CommonTipsTest, TheToolkitHasItsSignForWaiting) {
    Root.ShowWaiting();
    Save("Waiting");
    // The point lies in a corner where there is nothing otherwise, as the last check shows.
    // Whatever is hit there belongs to the sign, which therefore covers the whole screen.
    Handle<UIObject> sign = Root.ObjectAt({10, 10});
    ASSERT_TRUE(sign) << "it takes all touches";
    EXPECT_EQ(sign->Parent()->Url(), "ui://CommonResUIPackage/Waiting");
    Root.HideWaiting();
    EXPECT_FALSE(Root.ObjectAt({10, 10}));
}

TEST_F(CommonTipsTest, AFloatingTipRisesAfterItsDelay) {
    auto tip = UIPackage::Create<CommonTipsComponent>("ui://CommonResUIPackage/TipsComponent");
    tip->Center();
    Root.Add(tip);
    EXPECT_FALSE(tip->Need("CommonTips")->IsVisible());
    // The 1 is the delay in seconds. At 0.9 the tip is still fully visible, and at 1.6 it has
    // faded out, so the rise takes less than 0.6.
    tip->Init("Coming soon!", 1);
    EXPECT_TRUE(tip->Need("CommonTips")->IsVisible());
    Save("Tip");
    Pass(0.9);
    EXPECT_EQ(tip->Alpha(), 1);
    Pass(0.7);
    EXPECT_EQ(tip->Alpha(), 0);
}

TEST_F(CommonTipsTest, ABubbleStaysBesideItsTargetAndHidesByItself) {
    auto button = [&](float x) {
        auto* made = new UIObject;
        made->SetPosition({x, 900});
        Root.Add(made);
        return Handle<UIObject>(made);
    };
    Handle<UIObject> shop = button(400), home = button(1600);
    auto bubble = UIPackage::Create<CommonBubbleTipsComponent>("ui://CommonResUIPackage/CompBubbleTip");
    Root.Add(bubble);
    auto text = [&] { return bubble->IsVisible() ? bubble->Need("TextDescribe")->Text() : "none"; };
    // Hiding must also work on a bubble that was not shown before.
    bubble->HideTips();
    EXPECT_EQ(text(), "none");
    bubble->Offset = {80, -110};
    bubble->ShowTips("Opens at level 5", shop);
    Pass(0.5);
    Save("Bubble");
    // The place is the target plus the Offset: 400 + 80 and 900 - 110.
    EXPECT_EQ(bubble->Position(), (Vec2{480, 790}));
    shop->SetX(500);
    // While a bubble is up, a second call for the same target leaves the words alone, but the new
    // place of the target is taken over: 500 + 80.
    bubble->ShowTips("Other words", shop);
    Pass(0.02);
    EXPECT_EQ(bubble->Position(), (Vec2{580, 790}));
    EXPECT_EQ(text(), "Opens at level 5") << "it shows already";

    // Hiding and showing follow each other so closely that they overlap. The last call wins, and
    // the full scale at the end shows that the earlier hiding no longer works on the bubble.
    bubble->HideTips();
    bubble->ShowTips("It is too late", shop);
    Pass(0.05);
    bubble->ShowTips("Opens at level 9", home);
    Pass(1);
    EXPECT_EQ(text(), "Opens at level 9");
    EXPECT_EQ(bubble->Scale(), (Vec2{1, 1}));
    // The target goes while the bubble points at it. The bubble keeps its last place, 1600 + 80,
    // and must not reach for the lost object.
    home->Dispose();
    Pass(1.9);
    EXPECT_EQ(bubble->Position(), (Vec2{1680, 790}));
    // This is 3.4 seconds after the last ShowTips, and the bubble has hidden itself without a call
    // to HideTips.
    Pass(0.5);
    EXPECT_EQ(text(), "none");
    bubble->ShowTips("Again", shop);
    EXPECT_EQ(text(), "Again");
}

TEST_F(CommonTipsTest, ABubbleAtTheScreensEdgeIsWholeAndPointsAtItsTarget) {
    auto* corner = new UIObject;
    Root.Add(corner);
    corner->SetPosition({Root.Width() - 250, 900});
    auto bubble = UIPackage::Create<CommonBubbleTipsComponent>("ui://CommonResUIPackage/CompBubbleTip");
    Root.Add(bubble);
    // The place of the tail is taken before anything is shown, as the measure for the shift below.
    const float tail = bubble->Need("Tail")->X();
    bubble->ShowTips("Opens at level 5", corner);
    Pass(0.5);
    // X is the middle of the bubble, so half the width has to fit between it and the edge.
    EXPECT_LE(bubble->X() + bubble->Width() / 2, Root.Width());
    // What the bubble is moved to the left, its tail must move to the right: with a shift of 60
    // the tail stands 60 further right and still points at the same spot.
    EXPECT_FLOAT_EQ(bubble->X() + bubble->Need("Tail")->X(), corner->X() + tail);
}

}  // namespace
}  // namespace Game
