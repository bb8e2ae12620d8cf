/*
 * Turns the pages of a two-page book by code and by touch, and checks which pages lie in "Pages",
 * in what order, how a fold cuts them and where a turn ends. The page renderer stamps a page's
 * index into its Data, and Shown and PageOf read it back, so the tests speak of page indexes and
 * not of components. The constructor leaves the book open at 2 and 3 of eight pages, so a test
 * starts from "23". Touches go in through Finger and Drag, and a turn needs time, given by Pass,
 * before its result can be read.
 */
#include "Game/Book/CommonBook.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

// Pages of 400 x 500; what is on them is noted.
class TestBook : public CommonBook {
public:
    int Started = 0, Completed = 0;

protected:
    void OnTurnPageStart() override { ++Started; }
    void OnTurnPageComplete() override { ++Completed; }
};

class Book : public WindowWorld {
protected:
    Book() {
        AddLayout(R"(
package Paper
component Page 400x500
component Book 800x500
    box Pages fill
        Page Left at=0,0
        Page Right at=400,0
    box CompHotspot fill through
        box Hotspot_LeftUp at=0,0 100x100 opaque
        box Hotspot_LeftDown at=0,400 100x100 opaque
        box Hotspot_RightUp at=700,0 100x100 opaque
        box Hotspot_RightDown at=700,400 100x100 opaque
)");
        // Bound before the creation, so that the component comes out as a TestBook and its
        // counters run.
        UIPackage::Bind<TestBook>("ui://Paper/Book");
        It = UIPackage::Create<TestBook>("ui://Paper/Book");
        Root.Add(It);
        // Set before the book gets its pages, or the first spread would be filled without an index
        // and Shown would pass over it.
        It->PageRenderer = [this](int index, Handle<UIComponent> page) {
            page->Data = index;
            ++Filled;
        };
        It->SetPageCount(8);
        It->SetCurrentPage(2);
        // The opening spread has been filled by now; the tests count from here.
        Filled = It->Completed = 0;
    }
    // Page by page, from the lowest to the topmost.
    std::string Shown() {
        std::string pages;
        for (const auto& page : It->Need<UIComponent>("Pages")->Children())
            if (const int* index = page->Data.As<int>(); index && page->IsVisible()) pages += std::to_string(*index);
        return pages;
    }
    // Finds a page whether it is visible or not. A component without an index counts as -1, so ask
    // for 0 and up. Null if nothing holds the page; Sees needs one that is there.
    Handle<UIComponent> PageOf(int index) {
        for (const auto& page : It->Need<UIComponent>("Pages")->Children())
            if (page->Data.Or(-1) == index) return page.As<UIComponent>();
        return nullptr;
    }
    // What a sheet that turns lets see of the page.
    bool Sees(int page, Vec2 at) { return PageOf(page)->ChildAt(0)->Covers(at); }

    // The place is in the book's own units and goes through the root to the screen. The time is
    // the clock's, so what passes between two calls is how long the touch lasts.
    void Finger(TouchPhase phase, Vec2 at) {
        Root.Feed({.Phase = phase, .Position = Root.RootToScreen(It->ToRoot(at)), .Time = Clock::UnscaledTime()});
    }
    // Leaves the finger down; the caller ends the touch with Up or Cancelled.
    void Drag(Vec2 from, Vec2 to, double seconds) {
        Finger(TouchPhase::Down, from);
        Pass(seconds);
        Finger(TouchPhase::Moved, to);
    }

    Handle<TestBook> It;
    int Filled = 0;
};

TEST_F(Book, TurnsByCodeFromSpreadToSpread) {
    EXPECT_EQ(Shown(), "23");
    It->TurnNext();
    EXPECT_EQ(Shown(), "2534") << "under the sheet lie the pages that stay and come; its own two sides are on top";
    EXPECT_TRUE(It->IsTurning());
    Pass(0.6);
    EXPECT_EQ(Shown(), "45");
    // Two fills for the two pages that came: those that stay are not filled again.
    EXPECT_EQ(Filled, 2);
    It->TurnPrevious();
    Pass(0.6);
    // Turning back from 4 and 5 makes the nearer page current, 3 and not 2, though both lie open.
    EXPECT_EQ(It->CurrentPage(), 3);
    It->TurnToPage(2);
    EXPECT_EQ(It->CurrentPage(), 2);
    EXPECT_FALSE(It->IsTurning()) << "the other page is open already";
    EXPECT_EQ(It->Started, 2);
    EXPECT_EQ(It->Completed, 2);
}

TEST_F(Book, EndsWhereItsPagesEnd) {
    // With eight pages the indexes run from 0 to 7. A turn to a place outside is ignored, while
    // SetCurrentPage throws.
    It->TurnToPage(8);
    It->TurnToPage(-1);
    EXPECT_EQ(It->Started, 0);
    EXPECT_THROW(It->SetCurrentPage(8), std::out_of_range);
    EXPECT_EQ(Shown(), "23");
    // No sheet lies to the left of 0 and 1, nor to the right of 6 and 7, so a tap on that corner
    // starts nothing.
    for (auto [page, corner] : {std::pair{0, Vec2{20, 480}}, {6, Vec2{780, 480}}}) {
        It->SetCurrentPage(page);
        Finger(TouchPhase::Down, corner);
        Finger(TouchPhase::Up, corner);
        EXPECT_FALSE(It->IsTurning()) << page;
    }
    // A sheet has two sides, so an odd count is rounded up: 5 becomes 6.
    It->SetPageCount(5);
    EXPECT_EQ(It->PageCount(), 6);
}

TEST_F(Book, ASecondTurnLetsTheFirstOneSettle) {
    It->TurnNext();
    It->TurnNext();
    // The second call ends the first turn on the spot, at 4; its own turn counts only when it is
    // done.
    EXPECT_EQ(It->CurrentPage(), 4);
    Pass(0.6);
    EXPECT_EQ(Shown(), "67");
}

TEST_F(Book, TheFirstPageMayStandAloneOnTheRight) {
    // Now the spreads are 0 alone, then 1 and 2, so a turn from 0 brings both.
    It->SetFirstPageInLeft(false);
    It->SetCurrentPage(0);
    EXPECT_EQ(Shown(), "0");
    It->TurnNext();
    Pass(0.6);
    EXPECT_EQ(Shown(), "12");
}

TEST_F(Book, PaperFallsBackUnlessItWasCarriedFarEnoughOrOnlyTapped) {
    struct Case {
        Vec2 To;
        double Seconds;
        int Page;
    };
    // From 780 to 560 the corner travels 220 units, which is too little after half a second; 310
    // units, to 470, are enough. In 0.3 seconds the same 220 turn the page, as so short a touch
    // counts as a tap.
    for (auto [to, seconds, page] : {Case{{560, 400}, 0.5, 2}, {{470, 400}, 0.5, 4}, {{560, 400}, 0.3, 4}}) {
        It->SetCurrentPage(2);
        Drag({780, 480}, to, seconds);
        Finger(TouchPhase::Up, to);
        Pass(0.6);
        EXPECT_EQ(It->CurrentPage(), page) << to.X << " after " << seconds;
        EXPECT_FALSE(It->IsTurning());
    }
}

TEST_F(Book, ATouchThatTheSystemTakesAwayEndsTheDrag) {
    Drag({780, 480}, {700, 400}, 0.5);
    Finger(TouchPhase::Cancelled, {700, 400});
    Pass(0.6);
    EXPECT_FALSE(It->IsTurning());
    EXPECT_EQ(Shown(), "23");
}

// The same fold at opposite corners.
TEST_F(Book, SoftPaperFoldsWhereTheFingerTakesIt) {
    // The corner at (800, 500) is brought to (600, 400), and the fold is the line midway between
    // the two. It cuts the lower edge at x = 675 and the outer edge at y = 250. In page 3, which
    // begins at 400, that is 275 and 250, hence the points just beside them. The turn is twice
    // atan(100 / 200), or 53.13 degrees.
    Drag({780, 480}, {600, 400}, 0.5);
    Handle<UIComponent> back = PageOf(4);
    EXPECT_EQ(back->Position(), (Vec2{600, 400}));
    EXPECT_NEAR(back->Rotation(), 53.13f, 0.01f);
    for (auto [at, isSeen] : {std::pair{Vec2{270, 499}, true},
                              {Vec2{280, 499}, false},
                              {Vec2{399, 245}, true},
                              {Vec2{399, 255}, false},
                              {Vec2{1, 1}, true}})
        EXPECT_EQ(Sees(3, at), isSeen) << at.X << "," << at.Y;
    // The back is the mirror image: 400 - 275 = 125 along its lower edge, and 250 up its left one.
    for (auto [at, isSeen] : {std::pair{Vec2{1, 490}, true},
                              {Vec2{120, 499}, true},
                              {Vec2{130, 499}, false},
                              {Vec2{1, 245}, false},
                              {Vec2{1, 255}, true}})
        EXPECT_EQ(Sees(4, at), isSeen) << at.X << "," << at.Y;
    Finger(TouchPhase::Moved, {810, 400});
    EXPECT_EQ(back->Position(), (Vec2{600, 400})) << "beyond the outer edge there is no fold";
    Finger(TouchPhase::Up, {810, 400});
    Pass(0.6);

    // The release let the sheet fall back, so page 1 now comes up behind page 2. The upper left
    // corner goes from (0, 0) to (200, 100), and the fold cuts the top at 125 and the side at 250.
    Drag({20, 20}, {200, 100}, 0.5);
    back = PageOf(1);
    EXPECT_EQ(back->Position(), (Vec2{200, 100}));
    // Page 1 is a right-hand page, so the corner in the finger is its upper right one.
    EXPECT_EQ(back->Pivot(), (Vec2{1, 0}));
    EXPECT_NEAR(back->Rotation(), 53.13f, 0.01f);
    for (auto [at, isSeen] :
         {std::pair{Vec2{130, 1}, true}, {Vec2{120, 1}, false}, {Vec2{1, 255}, true}, {Vec2{1, 245}, false}})
        EXPECT_EQ(Sees(2, at), isSeen) << at.X << "," << at.Y;
}

TEST_F(Book, HardPaperSwingsAroundTheBinding) {
    It->SetPageSoftness(PaperType::Hard);
    Drag({780, 480}, {600, 400}, 0.5);
    // The two sides of a hard sheet are not among the visible pages of "Pages"; the sheet is a
    // child of its own, at index 4.
    EXPECT_EQ(Shown(), "25");
    auto sheet = It->Need<UIComponent>("Pages")->ChildAt(4);
    EXPECT_EQ(sheet->X(), 400);
    // The finger is 200 units from the binding at 400, so the sheet reaches to 200: x = 199 is on
    // it and 205 is not. Its outer edge rises above the page, by more than 25 units and less than
    // 35.
    for (auto [at, isSeen] :
         {std::pair{Vec2{199, -25}, true}, {Vec2{199, -35}, false}, {Vec2{205, 250}, false}, {Vec2{2, 2}, true}})
        EXPECT_EQ(sheet->Covers(at), isSeen) << at.X << "," << at.Y;
    Finger(TouchPhase::Moved, {100, 400});
    Finger(TouchPhase::Up, {100, 400});
    Pass(0.6);
    EXPECT_EQ(Shown(), "45");
}

}  // namespace
}  // namespace Game
