/*
 * Checks the tree of interface objects: finding and ordering children, their life on and off the
 * stage, coordinates, relations, groups, controllers with their pages, buttons, sliders and the
 * fit of the root to the screen. The tests build small trees under the fixture's root with Make,
 * change one object and read what follows in others. Where order matters, callbacks append to the
 * shared story string. Tap, Press, Slide and Release act as the player's finger, and Pass lets
 * time go by for whatever moves.
 */
#include "Engine/Toolkit/UIComponent.h"

#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIGroup.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UISlider.h"
#include "Engine/Toolkit/UIText.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

class UIComponentTest : public UIStageTest {
protected:
    // Children come from the bottom to the top, so the last letter is the object drawn over the
    // others.
    static std::string Names(const UIComponent& component) {
        std::string names;
        for (const auto& child : component.Children()) names += child->Name();
        return names;
    }
};

TEST_F(UIComponentTest, ChildrenAreFoundByPathAndAMissingOneIsNamed) {
    auto* window = Make<UIComponent>(root, "MailWindow", {0, 0, 500, 500});
    auto* panel = Make<UIComponent>(*window, "Panel", {0, 0, 100, 100});
    // The blank at the end belongs to the name, and paths have to match it exactly.
    auto* title = Make<UIText>(*panel, "Title ", {0, 0, 100, 100});
    EXPECT_EQ(window->Find("Panel/Title "), title);
    EXPECT_FALSE(window->Find("Panel/Title"));
    // A child of another type counts as not found, whereas Need throws and names both the window
    // and the path.
    EXPECT_FALSE(window->Find<UIButton>("Panel/Title "));
    try {
        window->Need<UIButton>("Panel/Close");
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("MailWindow"), std::string::npos) << error.what();
        EXPECT_NE(std::string(error.what()).find("Panel/Close"), std::string::npos) << error.what();
    }
}

// Children without a sorting order keep the sequence in which they were added and stay below all
// that have one, so "b" slips in under "T". MoveToTop reaches only the top of its own rank, and
// going back to 0 puts "T" above the other unsorted ones but under "M".
TEST_F(UIComponentTest, SortedChildrenStayOnTopOfTheOthers) {
    auto* a = Make(root, "a", {});
    auto* top = Make(root, "T", {});
    top->SetSortingOrder(2);
    Make(root, "b", {});
    auto* middle = Make(root, "M", {});
    middle->SetSortingOrder(1);
    EXPECT_EQ(Names(root), "abMT");
    root.MoveToTop(*a);
    EXPECT_EQ(Names(root), "baMT");
    top->SetSortingOrder(0);
    EXPECT_EQ(Names(root), "baTM");
}

TEST_F(UIComponentTest, AChildOnItsWayOutIsAbsentWithAllBelowAndItsHooksRunOnce) {
    struct Page : UIComponent {
        std::string* Story = nullptr;
        void EnteredStage() override { *Story += "in "; }
        void LeftStage() override { *Story += "out "; }
        void OnDispose() override { *Story += "gone" + std::to_string(ChildCount()) + " "; }
    };
    auto* page = new Page;
    // Has to be set before the page enters the stage, because the hooks write through it.
    page->Story = &story;
    Handle<UIObject> below = Make(*page, "below", {});
    root.Add(page);
    // Removing is not disposing: the page and its child live on and can be added again.
    root.Remove(*page);
    EXPECT_TRUE(below);
    root.Add(page);
    // Disposing takes the page off the stage, which calls this and disposes it a second time from
    // within the first. OnDispose must still run just once, and the 1 in "gone1" shows that the
    // child was there when it did.
    page->OnRemovedFromStage.Add(root, [page] { page->Dispose(); });
    page->Dispose();
    EXPECT_EQ(story, "in out in out gone1 ");
    EXPECT_FALSE(below);
    EXPECT_THROW(below->Size(), AbsentObject);
}

TEST_F(UIComponentTest, PlacesGoThroughScaleTurnAndPivot) {
    auto* outer = Make<UIComponent>(root, "outer", {100, 50, 200, 100});
    outer->SetPivot({0.5f, 0.5f});
    outer->SetScale(2);
    auto* inner = Make(*outer, "inner", {10, 10, 20, 20});
    // Outer's pivot lies at {200, 100} in the root, and scaling by 2 spreads everything from
    // there: 200 + (10 - 100) * 2 = 20 and 100 + (10 - 50) * 2 = 20.
    EXPECT_EQ(inner->ToRoot(Vec2{}), (Vec2{20, 20}));
    EXPECT_EQ(inner->FromRoot({20, 20}), (Vec2{0, 0}));
    EXPECT_EQ(inner->ActualSize(), (Vec2{40, 40}));

    inner->SetPivot({0.5f, 0.5f}, true);
    // The position now means the pivot, here the middle of the object, 10 + 20 / 2 = 20.
    EXPECT_EQ(inner->Position(), (Vec2{20, 20}));
    EXPECT_EQ(inner->ToRoot(Vec2{}), (Vec2{20, 20})) << "a new pivot moves nothing";
    // Half a turn about the middle takes the upper left corner to the lower right one, {30, 30} in
    // outer, which is 200 + (30 - 100) * 2 = 60 across.
    inner->SetRotation(180);
    Vec2 turned = inner->ToRoot(Vec2{});
    EXPECT_NEAR(turned.X, 60, 0.01f);
    EXPECT_NEAR(turned.Y, 60, 0.01f);
}

TEST_F(UIComponentTest, RelationsFollowTheParentAndSiblings) {
    struct {
        const char* Relation;
        bool AsShare;
        Rect Expected;  // of 50 x 20 at 40, 30 once the parent of 200 x 100 has grown to 400 x 300
    } cases[] = {
        {"left-left", false, {40, 30, 50, 20}},      {"center-center", false, {140, 30, 50, 20}},
        {"right-right", false, {240, 30, 50, 20}},   {"middle-middle", false, {40, 130, 50, 20}},
        {"bottom-bottom", false, {40, 230, 50, 20}}, {"width", false, {40, 30, 250, 20}},
        {"size", false, {40, 30, 250, 220}},         {"height", true, {40, 30, 50, 60}},
        {"left-left", true, {80, 30, 50, 20}},       {"right-right", true, {130, 30, 50, 20}},
    };
    for (const auto& each : cases) {
        auto* parent = Make<UIComponent>(root, "parent", {0, 0, 200, 100});
        auto* child = Make(*parent, "child", {40, 30, 50, 20});
        EXPECT_TRUE(child->Relations().Add(parent, each.Relation, each.AsShare));
        // Children are placed within their parent, so moving it must change nothing in their
        // numbers.
        parent->SetPosition({77, 7});
        parent->SetSize({400, 300});
        EXPECT_EQ((Rect{child->X(), child->Y(), child->Width(), child->Height()}), each.Expected) << each.Relation;
    }
    auto* bar = Make(root, "bar", {100, 0, 50, 10});
    auto* label = Make(root, "label", {160, 0, 30, 10});
    label->Relations().Add(bar, UIRelation::LeftRight);
    bar->SetPosition({120, 0});
    bar->SetWidth(100);
    // The bar's right edge goes from 150 to 220, and the label keeps its gap of 10.
    EXPECT_EQ(label->X(), 230);
    // The label still holds a relation to the bar that is gone, and clearing it must cope with
    // that.
    bar->Dispose();
    label->Relations().Clear();
}

TEST_F(UIComponentTest, GroupsMoveAndHideTheirMembers) {
    auto* group = Make<UIGroup>(root, "group", {});
    auto* a = Make(root, "a", {10, 10, 20, 20});
    auto* b = Make(root, "b", {50, 10, 20, 20});
    a->SetGroup(group);
    b->SetGroup(group);
    // The group spans its members, from 10 to 70 across, and moving it by 100 moves each of them
    // by as much.
    EXPECT_EQ(group->Position(), (Vec2{10, 10}));
    EXPECT_EQ(group->Width(), 60);
    group->SetX(110);
    EXPECT_EQ(b->X(), 150);
    EXPECT_EQ(root.ObjectAt({115, 15}), a);
    group->SetVisible(false);
    EXPECT_FALSE(root.ObjectAt({115, 15}));

    group->SetVisible(true);
    group->SetLayout(UIGroupLayout::Row, 5);
    // In a row with gaps of 5, b follows a at 110 + 20 + 5.
    EXPECT_EQ(b->X(), 135);
}

class UIControllerTest : public UIComponentTest {
protected:
    UIControllerTest() { item.AddController(&status); }
    UIComponent& item = *Make<UIComponent>(root, "item", {0, 0, 100, 100});
    // The third page is called "1" but has index 2, so a test can tell selection by name from
    // selection by index.
    UIController& status = *new UIController("status", {"free", "sold", "1"});
};

// Selecting the page already shown tells nothing, and neither does the silent choice of -1, which
// leaves no page at all. Unknown names and indices leave the page as it was.
TEST_F(UIControllerTest, PagesAreSelectedByIndexOrNameAndTellOfEachChange) {
    status.OnChanged.Add(root, [this] { story += status.Page() + " "; });
    status.Select("free");
    status.Select("1");
    EXPECT_EQ(status.Index(), 2);
    status.Select(1);
    status.Select(-1, true);
    EXPECT_EQ(status.Page(), "");
    status.Select("sold");
    EXPECT_EQ(story, "1 sold sold ");
    status.Select("lost");
    status.Select(3);
    EXPECT_EQ(status.Page(), "sold");
    item.SelectPage("missing", "sold");
    EXPECT_EQ(item.Page("missing"), "");
}

TEST_F(UIControllerTest, EachPageHasItsLooksAndTheOthersKeepWhatCodeSet) {
    auto* price = Make<UIText>(item, "price", {10, 10, 20, 20});
    auto* stamp = Make(item, "stamp", {0, 0, 50, 50});
    price->SetText("100");
    price->PageLooks().Set(&status, "sold", UILook::Text, "Sold");
    price->PageLooks().Set(&status, "sold", UILook::Position, Vec2{50, 50});
    // A look for visibility also governs the pages it doesn't name, so the stamp is hidden at once
    // on "free".
    stamp->PageLooks().Set(&status, "sold", UILook::Visible, true);
    EXPECT_FALSE(stamp->IsVisible());
    // Goes to the value used by pages without a look of their own, so it returns once "sold" is
    // left.
    price->SetText("90");
    status.Select("sold");
    EXPECT_TRUE(stamp->IsVisible());
    EXPECT_EQ(price->Text(), "Sold");
    EXPECT_EQ(price->X(), 50);
    status.Select("free");
    EXPECT_EQ(price->Text(), "90");
    EXPECT_EQ(price->X(), 10);
    stamp->SetVisible(true);
    EXPECT_FALSE(stamp->IsVisible()) << "the page hides it whatever code says";
    // The kind of value has to fit the look: a bool is no alpha.
    EXPECT_THROW(stamp->PageLooks().Set(&status, "sold", UILook::Alpha, true), std::invalid_argument);
}

TEST_F(UIControllerTest, ALookMayTakeItsTime) {
    auto* door = Make(item, "door", {0, 0, 50, 50});
    door->PageLooks().Set(&status, "sold", UILook::Position, Vec2{100, 0});
    door->PageLooks().SetMotion(UILook::Position, 0.5f, Ease::Linear);
    status.Select("sold");
    Pass(0.2);
    // Linear motion would be at about 40 after 0.2 of 0.5 seconds; the wide limits leave room for
    // the size of the steps.
    EXPECT_GT(door->X(), 10);
    EXPECT_LT(door->X(), 90);
    status.Select("free");  // turns round on the way
    Pass(1);
    EXPECT_EQ(door->X(), 0);
    status.Select("sold");
    Pass(1);
    EXPECT_EQ(door->X(), 100);
}

TEST_F(UIControllerTest, TabsAreRadioButtonsOfOneController) {
    UIButton* tabs[2];
    for (int i = 0; i < 2; ++i) {
        tabs[i] = Make<UIButton>(item, "tab", {i * 50.0f, 0, 50, 50});
        tabs[i]->AddController(new UIController("button", {"up", "down"}));
        tabs[i]->SetMode(UIButtonMode::Radio);
        // Ties the tab to one page both ways: a tap on it selects the page, and selecting the page
        // by code presses the tab.
        tabs[i]->SetPage(&status, status.PageName(i));
    }
    EXPECT_TRUE(tabs[0]->IsSelected());
    Tap({75, 25});
    EXPECT_EQ(status.Page(), "sold");
    EXPECT_FALSE(tabs[0]->IsSelected());
    EXPECT_EQ(tabs[1]->Controller("button")->Index(), 1);
    Tap({75, 25});
    EXPECT_TRUE(tabs[1]->IsSelected()) << "a second tap leaves a radio button on";
    status.Select("free");
    EXPECT_TRUE(tabs[0]->IsSelected());
    EXPECT_EQ(tabs[1]->Controller("button")->Index(), 0);
}

// The check button has already changed when OnClick runs, and the sound follows the callback. Data
// goes before DataText, which goes before the default sound, and FireClick clicks without any
// sound.
TEST_F(UIComponentTest, AClickSelectsThenCallsThenSounds) {
    auto* sound = Make<UIButton>(root, "sound", {0, 0, 100, 100});
    sound->SetMode(UIButtonMode::Check);
    sound->OnClick.Add(root, [&] { story += sound->IsSelected() ? "on " : "off "; });
    UIRoot::OnButtonSound = [this](const std::string& name) { story += name + " "; };
    Tap({50, 50});
    sound->DataText = "Authored";
    Tap({50, 50});
    sound->Data = "Own";
    Tap({50, 50});
    sound->FireClick();
    EXPECT_EQ(story, "on ClickButton off Authored on Own off ");
}

TEST_F(UIComponentTest, AProgressBarGrowsWithItsValue) {
    auto* progress = Make<UISlider>(root, "progress", {0, 0, 200, 40});
    auto* bar = Make(*progress, "bar", {0, 0, 200, 40});
    bar->Relations().Add(progress, UIRelation::Size);
    auto* title = Make<UIText>(*progress, "title", {0, 0, 200, 40});
    auto* grip = Make(*progress, "grip", {0, 0, 20, 40});
    progress->SetMin(10);
    progress->SetMax(20);
    progress->SetValue(15);
    EXPECT_EQ(bar->Width(), 100);
    // The grip has to stay inside, so half the value is half of the 180 that it can travel. The
    // bar takes half of the full 200.
    EXPECT_EQ(grip->X(), 90);
    EXPECT_EQ(title->Text(), "50%");
    progress->SetTitleKind(UIProgressTitle::ValueAndMax);
    EXPECT_EQ(title->Text(), "15/20");
    progress->SetSize({400, 40});  // the bar's own relation stretches it as well
    EXPECT_EQ(bar->Width(), 200);
    progress->SetValue(99);
    // 99 is cut down to the maximum of 20, which fills the bar.
    EXPECT_EQ(bar->Width(), 400);

    progress->SetValue(10);
    progress->TweenTo(20, 0.5f).OnStep(Note("")).OnComplete(Note("done"));
    Pass(0.2);
    EXPECT_GT(bar->Width(), 50);
    EXPECT_LT(bar->Width(), 300);
    Pass(0.5);
    EXPECT_EQ(progress->Value(), 20);
    EXPECT_NE(story.find("done"), std::string::npos);

    progress->OnChanged.Add(root, [&] { story = title->Text(); });
    Press({100, 20});  // beside the grip
    // A press on the track jumps there: 100 of 400 is a quarter of the way from 10 to 20, 12.5,
    // shown as 12.
    EXPECT_EQ(story, "12/20");
    Slide({100, 20}, {300, 200});
    Release({300, 200});
    // 300 of 400 gives 10 + 0.75 * 10. That the finger has left the bar downwards makes no
    // difference.
    EXPECT_DOUBLE_EQ(progress->Value(), 17.5);
}

TEST_F(UIComponentTest, TheRootFitsTheScreen) {
    struct {
        Vec2 Screen;
        float Bar;
        Vec2 Size;
        float Y;
    } cases[] = {
        {{3326, 1536}, 0, {3326, 1536}, 0},
        {{1663, 768}, 0, {3326, 1536}, 0},
        {{2500, 1536}, 150, {2500 * 1836 / 1536.0f, 1536}, 150 * 1536 / 1836.0f},
        {{2048, 1536}, 300, {2048 * 2136 / 1536.0f, 1536}, 300 * 1536 / 2136.0f},
    };
    root.SetDesignSize({3326, 1536}, UIMatch::Height);
    Handle<UIObject> look(new UIGraph);
    root.SetBarLook(look);
    for (const auto& each : cases) {
        root.SetBars([&](Vec2) { return each.Bar; });
        root.SetScreenSize(each.Screen);
        EXPECT_NEAR(root.Width(), each.Size.X, 0.1f);
        EXPECT_NEAR(root.Height(), each.Size.Y, 0.1f);
        EXPECT_NEAR(root.Y(), each.Y, 0.1f);
        EXPECT_NEAR(root.RootToScreen(root.Size()).Y, each.Screen.Y - each.Y, 0.1f);
        EXPECT_NEAR(root.ScreenToRoot(each.Screen).X, root.Width(), 0.1f);
        EXPECT_NEAR(look->Width(), root.Width(), 0.1f);
        EXPECT_NEAR(look->Height(), each.Bar, 0.1f);
    }
    // The root owns the look, so taking it away destroys it and empties the handle.
    root.SetBarLook(nullptr);
    EXPECT_TRUE(!look);
    root.SetBars(nullptr);
}

}  // namespace
}  // namespace Engine
