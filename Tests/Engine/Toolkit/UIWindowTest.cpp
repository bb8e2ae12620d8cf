/*
 * Checks how windows are shown, hidden, stacked and blocked by the modal layer. A test window
 * writes its name when shown, "closing" when its hide animation is asked for and its name with a
 * minus when it is hidden. Comparing that story shows which hooks ran, and the names of the root's
 * children show the stacking from back to front. Windows are made with New, which keeps a handle
 * so that hidden ones can be disposed too.
 */
#include "Engine/Toolkit/UIWindow.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

class UIWindowTest : public UIStageTest {
protected:
    struct Window : UIWindow {
        Window(UIWindowTest& test, std::string name, bool modal = false) : Test(test) {
            SetName(std::move(name));
            SetSize({300, 300});
            SetModal(modal);
        }
        void DoHideAnimation() override {
            Test.story += "closing ";
            // The animation must end in HideImmediately, or the window stays up. A slow window
            // leaves that out to hold it in the middle of closing.
            if (!IsSlow) HideImmediately();
        }
        void OnShown() override { Test.story += Name() + " "; }
        void OnHide() override { Test.story += "-" + Name() + " "; }
        UIWindowTest& Test;
        bool IsSlow = false;
    };
    std::string Order() const {
        std::string order;
        for (const auto& child : root.Children()) order += child->Name() + " ";
        return order;
    }
    // Hidden windows are no longer children of the root, so its cleanup would miss them. This runs
    // before the base destructor, while the story that OnHide writes to still exists.
    ~UIWindowTest() override {
        for (const auto& window : windows)
            if (window) window->Dispose();
    }
    Window& New(std::string name, bool modal = false) {
        auto* window = new Window(*this, std::move(name), modal);
        windows.push_back(window);
        return *window;
    }
    std::vector<Handle<UIWindow>> windows;
};

TEST_F(UIWindowTest, HideRunsOnceForWhateverReason) {
    Window &mail = New("mail"), &shop = New("shop");
    mail.Hide();
    EXPECT_EQ(story, "") << "it did not show";
    mail.Show();
    mail.Hide();
    EXPECT_EQ(story, "mail closing -mail ");
    story.clear();
    mail.Show();
    shop.Show();
    mail.Show();
    EXPECT_EQ(story, "mail shop ") << "showing it again only brings it up";
    EXPECT_EQ(root.TopWindow(), &mail);
    story.clear();
    // Removing and disposing skip the animation but still call OnHide, once each.
    root.Remove(shop);
    mail.Dispose();
    EXPECT_EQ(story, "-shop -mail ");
}

TEST_F(UIWindowTest, TheModalLayerLiesUnderTheTopmostModalWindow) {
    auto* below = Make<UIButton>(root, "below", {0, 0, 500, 500});
    below->OnClick.Add(root, Note("clicked"));
    Window &a = New("a"), &b = New("b", true), &c = New("c", true);
    a.Show();
    EXPECT_FALSE(root.HasModalWindow());
    b.Show();
    EXPECT_EQ(Order(), "below a ModalLayer b ");
    c.Show();
    // There is one layer for all modal windows. It moves to just beneath the topmost one and goes
    // back when that closes.
    EXPECT_EQ(Order(), "below a b ModalLayer c ");
    c.HideImmediately();
    EXPECT_EQ(Order(), "below a ModalLayer b ");
    story.clear();
    root.SetModalTint(Transparent);
    // The windows cover 0 to 300, so this point lies on the button behind them, with only the
    // layer in between.
    Tap({400, 400});
    EXPECT_EQ(story, "") << "it blocks although nobody sees it";
    // The tint belongs to the shared root and the fixture does not reset it.
    root.SetModalTint(UIRoot::UsualModalTint);
    b.HideImmediately();
    EXPECT_EQ(Order(), "below a ");
    story.clear();
    Tap({400, 400});
    EXPECT_EQ(story, "clicked ");
}

TEST_F(UIWindowTest, ItsCloseButtonHidesItAndItsContentGrowsWithIt) {
    Window& window = New("mail");
    auto* content = new UIComponent;
    content->SetSize({400, 200});
    auto* frame = Make<UIComponent>(*content, "frame", {0, 0, 400, 200});
    // Found by its names: closeButton inside frame inside the content.
    Make<UIButton>(*frame, "closeButton", {350, 0, 50, 50});
    window.SetContent(content);
    EXPECT_EQ(window.Size(), (Vec2{400, 200}));
    window.Center();
    // (1000 - 400) / 2 = 300 and (500 - 200) / 2 = 150. The close button then covers 650 to 700 by
    // 150 to 200, and the tap hits its middle.
    EXPECT_EQ(window.Position(), (Vec2{300, 150}));
    window.Show();
    // Keeps the window up after the tap, so it can still be resized below.
    window.IsSlow = true;
    Tap({675, 175});
    EXPECT_EQ(story, "mail closing ");
    EXPECT_TRUE(window.IsShowing());
    window.MakeFullScreen();
    EXPECT_EQ(content->Size(), root.Size());
}

TEST_F(UIWindowTest, AllWindowsCloseButLooseThingsStay) {
    // A plain object, not a window, so closing all windows must pass over it.
    Make(root, "coin", {});
    New("a").Show();
    New("b", true).Show();
    New("c").Show();
    root.HideAllButModal();
    // The modal window keeps its layer, although c stood above it.
    EXPECT_EQ(Order(), "coin ModalLayer b ");
    root.HideAllWindows();
    EXPECT_EQ(Order(), "coin ");
}

}  // namespace
}  // namespace Engine
