/*
 * Checks lists and the panes that scroll them: arranging, reuse of rows, selection, virtual lists,
 * and scrolling by code, finger and wheel. The fixtures build on each other: the base makes a list
 * 200x220 whose factory supplies rows 50 or 100 high, and one derived fixture makes it virtual
 * while the other gives it a pane and 40 rows. Most expected positions follow from those sizes.
 * Input goes through simulated touches, and time passes by stepping frames.
 */
#include "Engine/Toolkit/UIList.h"

#include <set>

#include "Engine/Toolkit/UIScrollPane.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

class UIListTest : public UIStageTest {
protected:
    UIListTest() {
        list.SetDefaultItem("Row");
        // The url picks the height and becomes the row's name. An unknown kind is played by
        // Missing, which returns before the count, so made tells how many rows were really built.
        list.SetFactory([this](const std::string& url) -> Handle<UIObject> {
            if (url == "Missing") return nullptr;
            ++made;
            auto* row = new UIButton;
            row->SetMode(UIButtonMode::Radio);
            row->SetName(url);
            row->SetSize(url == "Tall" ? Vec2{200, 100} : Vec2{200, 50});
            return row;
        });
    }
    // Writes the children's corners in child order, cut to whole numbers, so that an arrangement
    // can be compared as one string.
    std::string Places() {
        std::string places;
        for (const auto& child : list.Children())
            places +=
                std::to_string(static_cast<int>(child->X())) + "," + std::to_string(static_cast<int>(child->Y())) + " ";
        return places;
    }
    // Which items exist, by the number that the renderer gave them.
    std::string Shown() {
        // Needs at least one child, as an empty list would ask for the item of child -1.
        int from = list.ChildToItem(0), to = list.ChildToItem(list.ChildCount() - 1);
        return std::to_string(from) + "-" + std::to_string(to);
    }

    UIList& list = *Make<UIList>(root, "list", {0, 0, 200, 220});
    int made = 0;
};

TEST_F(UIListTest, ItemsLieInColumnsRowsAndGrids) {
    list.SetGaps({10, 5});
    for (int i = 0; i < 3; ++i) list.AddItem()->SetSize({60, 50});
    // The gaps are 10 across and 5 down: rows follow each other by 50 + 5 in a column and by 60 +
    // 10 in a row.
    EXPECT_EQ(Places(), "0,0 0,55 0,110 ");
    list.SetLayout(UIListLayout::Row);
    EXPECT_EQ(Places(), "0,0 70,0 140,0 ");
    list.SetLayout(UIListLayout::FlowRows);
    list.SetItemsPerLine(2);
    EXPECT_EQ(Places(), "0,0 70,0 0,55 ");
    list.SetAlign({0.5f, 0});
    // Two items and a gap take 60 + 10 + 60 = 130 of 200, and half of the remaining 70 is 35. The
    // lone item of the second line starts at 35 too, so the lines are moved as one block.
    EXPECT_EQ(Places(), "35,0 105,0 35,55 ");
    list.SetLayout(UIListLayout::FlowColumns);
    list.SetAlign({});
    list.SetItemsPerLine(0);  // as many as fit: 50 + 5 + 50 + 5 + 50 of 220
    list.SetHeight(120);
    // In 120 two items fit, with 50 + 5 + 50 = 105; the third would need 160 and starts a new
    // column at 70.
    EXPECT_EQ(Places(), "0,0 0,55 70,0 ");

    list.SetLayout(UIListLayout::Column);
    list.ChildAt(0)->SetVisible(false);
    EXPECT_EQ(list.ChildAt(1)->Y(), 0) << "hidden items take no room";
    list.SetStretchesItems(true);
    EXPECT_EQ(list.ChildAt(1)->Width(), 200);
    list.ResizeToFit();
    // Two of the three rows are visible: 50 + 5 + 50. Asked for one row and at least 80, the list
    // below takes 80 instead of 50.
    EXPECT_EQ(list.Height(), 105);
    list.ResizeToFit(1, 80);
    EXPECT_EQ(list.Height(), 80);
}

TEST_F(UIListTest, ReturnedItemsAreUsedAgainWithWhatTheyHold) {
    int created = 0;
    list.OnItemCreated.Add(root, [&](Handle<UIObject>) { ++created; });
    Handle<UIObject> first = list.AddItem();
    list.AddItem("Tall");
    first->Data = 7;
    list.ReturnAll();
    EXPECT_EQ(list.ChildCount(), 0);
    EXPECT_TRUE(first);
    // The pool keeps kinds apart: Tall gets a row 100 high back, and the default kind gets the row
    // that still holds 7. Reuse is not creation, so the count stays at 2.
    EXPECT_EQ(list.AddItem("Tall")->Height(), 100);
    EXPECT_EQ(list.AddItem()->Data.Or(0), 7);
    EXPECT_EQ(created, 2);
    EXPECT_FALSE(list.AddItem("Missing"));
    list.ReturnItem(*first);
    list.Dispose();
    EXPECT_FALSE(first) << "the pool ends with its list";
}

TEST_F(UIListTest, AClickSelectsAnItem) {
    list.OnClickItem.Add(root,
                         [this](Handle<UIObject> item) { story += std::to_string(list.IndexOfItem(*item)) + " "; });
    list.SetCount(4);
    // With rows 50 high, 60 falls in row 1 and 160 in row 3.
    Tap({100, 60});
    Tap({100, 160});
    EXPECT_EQ(story, "1 3 ");
    EXPECT_EQ(list.SelectedIndex(), 3);
    EXPECT_FALSE(list.ChildAt(1).As<UIButton>()->IsSelected());
    EXPECT_TRUE(list.ChildAt(3).As<UIButton>()->IsSelected());
    list.ReturnItemAt(0);
    // The selected row itself stays selected; its index falls from 3 to 2 because a row before it
    // has gone.
    EXPECT_EQ(list.SelectedIndex(), 2);
    list.Select(-1);
    EXPECT_EQ(list.SelectedIndex(), -1);
}

class VirtualListTest : public UIListTest {
protected:
    VirtualListTest() {
        // Each call leaves its index both on the row and in rendered, so tests can see what a row
        // shows and which indices were asked for.
        list.SetRenderer([this](int index, Handle<UIObject> item) {
            item->DataText = std::to_string(index);
            rendered.push_back(index);
        });
        list.MakeVirtual();
    }
    std::vector<int> rendered;
};

TEST_F(VirtualListTest, TenThousandRowsNeedOnlyTheVisibleOnes) {
    list.SetCount(10000);
    // 220 / 50 is 4.4, so five rows are needed to cover the view, while the content counts all
    // rows: 10000 * 50.
    EXPECT_EQ(rendered, (std::vector{0, 1, 2, 3, 4}));
    EXPECT_EQ(list.Scroll()->ContentSize().Y, 500000);
    list.Scroll()->SetY(250010);
    // The view runs from 250010 to 250230, which touches the rows from 5000 to 5004. Those
    // scrolled away exist no more as items, so asking for item 0 gives nothing.
    EXPECT_EQ(Shown(), "5000-5004");
    EXPECT_EQ(list.ChildAt(0)->DataText, "5000");
    EXPECT_EQ(root.ObjectAt({100, 1}), list.ItemAt(5000));
    EXPECT_FALSE(list.ItemAt(0));
    list.ScrollToItem(9999);
    EXPECT_EQ(Shown(), "9995-9999");
    // Long jumps must reuse rows instead of building new ones; a few spare ones are allowed beyond
    // the five in view.
    EXPECT_LE(made, 7);

    rendered.clear();
    list.SetCount(10000);
    EXPECT_EQ(rendered.size(), 5u) << "the same count renders again";
    rendered.clear();
    list.SetCount(3);
    EXPECT_EQ(rendered, (std::vector{0, 1, 2}));
    // Three rows take 150, less than the view of 220, so the old position near the end must fall
    // back to 0.
    EXPECT_EQ(list.Scroll()->Position().Y, 0);
    list.SetCount(0);
    EXPECT_EQ(list.ChildCount(), 0);
}

TEST_F(VirtualListTest, RowsOfSeveralKindsAndHeights) {
    list.SetProvider([](int index) { return index % 2 ? "Tall" : "Row"; });
    list.SetCount(100);
    // Heights alternate between 50 and 100. The fourth row ends at 250, past the view of 220, so
    // no fifth is made.
    EXPECT_EQ(Places(), "0,0 0,50 0,150 0,200 ");
    EXPECT_EQ(list.ChildAt(1)->Name(), "Tall");
    list.ScrollToItem(99);
    float last = list.ItemAt(99)->ToRoot(Vec2{}).Y;
    EXPECT_NEAR(last, 120, 1) << "the tall last row ends at the end of the list";
    // Going back, rows above turn out taller than they were taken for: what is in view must not jump.
    for (int i = 0; i < 20; ++i) {
        int top = list.ChildToItem(1);
        float before = list.ItemAt(top)->ToRoot(Vec2{}).Y;
        // Moving the content by 10 must move the watched row by just 10 on screen, even when rows
        // newly measured above it change the heights the position rests on.
        list.Scroll()->SetY(list.Scroll()->Position().Y - 10);
        ASSERT_TRUE(list.ItemAt(top));
        EXPECT_NEAR(list.ItemAt(top)->ToRoot(Vec2{}).Y, before + 10, 0.5f) << i;
    }
    list.Scroll()->ScrollToTop();
    EXPECT_EQ(list.ItemAt(0)->ToRoot(Vec2{}).Y, 0);
}

TEST_F(VirtualListTest, ARowMayGrowOrChangeTheListWhileItIsFilled) {
    list.SetCount(50);
    list.ItemAt(1)->SetHeight(90);
    // Row 1 grew from 50 to 90, so row 2 now begins at 50 + 90.
    EXPECT_EQ(list.ItemAt(2)->Y(), 140);
    list.SetRenderer([this](int index, Handle<UIObject>) {
        ASSERT_LT(index, list.Count());
        // The count shrinks in the middle of rendering, and the assertion above catches any call
        // for an index that no longer exists. The test for more than 3 matters, since setting the
        // same count renders again and would come back here without end.
        if (index == 2 && list.Count() > 3) list.SetCount(3);
    });
    list.Refresh();
    EXPECT_EQ(list.Count(), 3);
    EXPECT_EQ(list.ChildCount(), 3);
}

TEST_F(VirtualListTest, SelectionOutlivesTheRowsThatShowIt) {
    list.SetCount(100);
    Tap({100, 60});
    list.Scroll()->ScrollToBottom();
    // Rows are reused, so the one that showed the selection may now stand for another index and
    // must not look selected.
    for (const auto& row : list.Children()) EXPECT_FALSE(row.As<UIButton>()->IsSelected());
    EXPECT_EQ(list.SelectedIndex(), 1);
    list.Scroll()->ScrollToTop();
    EXPECT_TRUE(list.ItemAt(1).As<UIButton>()->IsSelected());
}

class UIScrollPaneTest : public UIListTest {
protected:
    UIScrollPaneTest() {
        list.MakeScroll(false, true);
        list.SetCount(40);
        pane.OnScroll.Add(root, [this] { ++scrolls; });
        pane.OnScrollEnd.Add(root, [this] { ++ends; });
        Frame::Step(0);
    }
    // A reference has to be bound before the constructor's body runs, so the pane is made here;
    // the list belongs to the base class and already exists.
    UIScrollPane& pane = [this]() -> UIScrollPane& {
        list.MakeScroll(false, true);
        return *list.Scroll();
    }();
    int scrolls = 0, ends = 0;
};

TEST_F(UIScrollPaneTest, CodeScrollsInsideTheContent) {
    // 40 rows of 50 make 2000, less the view of 220.
    EXPECT_EQ(pane.Range(), (Vec2{0, 1780}));
    pane.SetY(0);
    pane.ScrollUp();
    pane.SetY(0, true);
    EXPECT_EQ(scrolls, 0) << "no movement, no event";
    pane.ScrollDown(2);
    // A step is 100 until it is set to 50, so two steps reach 200 and the next, animated one aims
    // at 250.
    EXPECT_EQ(pane.Position().Y, 200);
    EXPECT_EQ(scrolls, 1);
    pane.SetStep(50);
    pane.ScrollDown(1, true);
    EXPECT_EQ(scrolls, 2) << "an animated move begins inside the call";
    EXPECT_LT(pane.Position().Y, 250);
    EXPECT_EQ(pane.Target().Y, 250);
    Pass(1);
    EXPECT_EQ(pane.Position().Y, 250);
    EXPECT_EQ(ends, 1);
    pane.SetY(99999);
    EXPECT_EQ(pane.Share().Y, 1);
    pane.SetShare({0, 0.5f});
    // Half of the range of 1780. The position before it was past the end and held at a share of 1.
    EXPECT_EQ(pane.Position().Y, 890);

    pane.ScrollToTop();
    // Row 4 runs from 200 to 250 and counts as in view though it is cut off at 220; row 5 begins
    // beyond.
    EXPECT_TRUE(pane.IsInView(*list.ChildAt(4)));
    EXPECT_FALSE(pane.IsInView(*list.ChildAt(5)));
    list.ScrollToItem(5);
    // The list moves just far enough to show the row's end: 300 - 220 = 80. With the last argument
    // true the row goes to the top instead, at 250.
    EXPECT_EQ(pane.Position().Y, 80);
    list.ScrollToItem(5, false, true);
    EXPECT_EQ(pane.Position().Y, 250);
    list.SetCount(2);
    EXPECT_EQ(pane.Position().Y, 0);
    EXPECT_FALSE(pane.Scrolls());
}

TEST_F(UIScrollPaneTest, AFingerDragsThrowsAndCatches) {
    list.OnClickItem.Add(root, [this](Handle<UIObject>) { story += "click "; });
    Press({100, 200});
    Slide({100, 200}, {100, 100});
    EXPECT_TRUE(pane.IsDragged());
    EXPECT_NEAR(pane.Position().Y, 70, 1) << "the first units only tell a drag from a click";
    Release({100, 100});
    EXPECT_EQ(story, "");
    float released = pane.Position().Y;
    Pass(0.2);
    EXPECT_GT(pane.Position().Y, released + 20) << "it rolls on";
    Tap({100, 100});
    EXPECT_EQ(story, "") << "catching it is no click";
    float caught = pane.Position().Y;
    Pass(0.5);
    EXPECT_EQ(pane.Position().Y, caught);
    // The throw that was caught ends once; the catching tap adds no end of its own.
    EXPECT_EQ(ends, 1);
    Tap({100, 100});
    EXPECT_EQ(story, "click ");

    pane.SetDraggable(false);
    Drag({100, 200}, {100, 100});
    EXPECT_EQ(pane.Position().Y, caught);
}

TEST_F(UIScrollPaneTest, TheMousesWheelTurnsWhatLiesBelowThePointer) {
    const Vec2 there = root.RootToScreen(list.ToRoot(list.Size() / 2)),
               beside = root.RootToScreen(root.Size() - Vec2{1, 1});
    // Two turns in one frame add up over the list, 2 + 1 steps of 100. The third, at the root's
    // far corner, must not count.
    RawInput::OfFrame().Wheel = {{there, {0, 2}}, {there, {0, 1}}, {beside, {0, 9}}};
    Frame::Step(0);
    RawInput::OfFrame().Clear();
    EXPECT_EQ(pane.Target().Y, 300);
    Pass(1);
    EXPECT_EQ(pane.Position().Y, 300);
}

TEST_F(UIScrollPaneTest, PastTheEdgeItComesBack) {
    Press({100, 20});
    Slide({100, 20}, {100, 200});
    // Unlike a position set by code, a finger may pull the content past its edge; once released it
    // returns to 0.
    EXPECT_LT(pane.Position().Y, -20);
    Release({100, 200});
    Pass(1);
    EXPECT_EQ(pane.Position().Y, 0);
}

TEST_F(UIScrollPaneTest, ItRestsAtItemsOrPages) {
    pane.SetSnapsToItems(true);
    Drag({100, 200}, {100, 90});
    Pass(3);
    EXPECT_EQ(std::fmod(pane.Position().Y, 50), 0) << pane.Position().Y;
    EXPECT_GT(pane.Position().Y, 0);

    pane.SetSnapsToItems(false);
    pane.SetPaged(true);
    pane.SetPage(0, 2);
    // A page is as high as the view, so page 2 begins at 440. The drag of 180 is shorter than a
    // page and yet turns one, to 660.
    EXPECT_EQ(pane.Position().Y, 440);
    Drag({100, 200}, {100, 20});
    Pass(2);
    EXPECT_EQ(pane.Position().Y, 660) << "one push, one page";
    Drag({100, 20}, {100, 200});
    Pass(2);
    EXPECT_EQ(pane.Position().Y, 440);
}

TEST_F(UIScrollPaneTest, OfTwoPanesTheOneWhoseWayItIsScrolls) {
    // Pages side by side, each with a list that runs down.
    auto* pages = Make<UIComponent>(root, "pages", {0, 0, 200, 220});
    pages->MakeScroll(true, false);
    // This second page makes the content wider than the view, so there is somewhere to go
    // sideways.
    Make(*pages, "next", {200, 0, 200, 220});
    pages->Add(&list);
    Press({100, 100});
    Slide({100, 100}, {100, 20});
    EXPECT_GT(pane.Position().Y, 0);
    EXPECT_EQ(pages->Scroll()->Position().X, 0);
    Slide({100, 20}, {20, 20});  // the first one keeps the finger
    EXPECT_EQ(pages->Scroll()->Position().X, 0);
    Release({20, 20});
    // The throw has to run out first, or the position kept for comparison would still be changing.
    Pass(3);
    float down = pane.Position().Y;
    Press({100, 100});
    Slide({100, 100}, {20, 100});
    Release({20, 100});
    EXPECT_EQ(pane.Position().Y, down);
    EXPECT_GT(pages->Scroll()->Position().X, 0);
}

}  // namespace
}  // namespace Engine
