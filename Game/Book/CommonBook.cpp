/*
 * Shows an open book with four page components: two that lie flat and the front and back of the
 * sheet that turns. A turn, by finger or by code, sets _draggingCorner and _turningTarget, calls
 * RenderPages to put the pages into their slots, and then sends the corner's positions through
 * MoveCorner, which draws the soft or hard effect. The tween started by Move ends in
 * OnTurnComplete, which clears the turn and renders the book at rest. Rendering has to come before
 * the first MoveCorner, because the effects draw on what it prepares.
 */
#include "Game/Book/CommonBook.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"

namespace Game {

namespace {

constexpr float TurnSeconds = 0.5f;
constexpr double TapSeconds = 0.35;  // a touch as short as this turns the page, wherever it ends
constexpr float TurnsFrom = 0.4f;    // let go beyond this share of the way, the sheet falls to the other side
constexpr float ShadowSpare = 30;    // at both ends of the fold
constexpr float ShadowFades = 20;    // over the last units before the page's edge

bool IsLeft(CornerType corner) {
    return corner == CornerType::LeftUp || corner == CornerType::LeftDown;
}
bool IsDown(CornerType corner) {
    return corner == CornerType::LeftDown || corner == CornerType::RightDown;
}
// The corner across the binding at the same height, which is where a taken corner lands after a
// full turn.
CornerType MirrorOf(CornerType corner) {
    if (IsLeft(corner)) return IsDown(corner) ? CornerType::RightDown : CornerType::RightUp;
    return IsDown(corner) ? CornerType::LeftDown : CornerType::LeftUp;
}

}  // namespace

// How a sheet of soft paper lies when its lower right corner is at Point, seen from the binding. A fold that doesn't
// reach the upper edge leaves through the outer one.
struct CommonBook::Fold {
    Vec2 Point;
    float Degrees = 0;  // of the fold, from upright
    float Bottom = 0;   // where it crosses the lower edge
    float Top = 0;      // and the upper one, or the page's width
    float Outer = 0;    // and the outer one
    // True when the flap is a triangle at the corner; Outer is set just in this case.
    bool IsCorner = false;
};

// Build

void CommonBook::Constructed() {
    _pagesContainer = Find<UIComponent>("Pages");
    auto left = Find<UIComponent>("Pages/Left"), right = Find<UIComponent>("Pages/Right");
    if (!left || !right || left->Url() != right->Url() || left->Size() != right->Size() ||
        right->X() != left->X() + left->Width()) {
        Log::Error("Not a valid book: " + Url() + " needs two like pages side by side, Pages/Left and Pages/Right");
        // Without the container RenderPages does nothing and touches are refused.
        _pagesContainer = nullptr;
        return;
    }
    _pageUrl = left->Url();
    _pageWidth = std::floor(left->Width());
    _pageHeight = std::floor(left->Height());
    // The two layout pages become the first two slots' components. ShowSlot adds them again when
    // there is a page to show, and creates the other two from the same URL when they are needed.
    left->RemoveFromParent();
    right->RemoveFromParent();
    _slots[Left].Page = left;
    _slots[Right].Page = right;
    for (auto& mask : _masks) {
        mask = new UIGraph;
        mask->SetSize({_pageWidth, _pageHeight});
    }
    SetupHotspot("Hotspot_LeftUp", CornerType::LeftUp);
    SetupHotspot("Hotspot_LeftDown", CornerType::LeftDown);
    SetupHotspot("Hotspot_RightUp", CornerType::RightUp);
    SetupHotspot("Hotspot_RightDown", CornerType::RightDown);
}

void CommonBook::SetupHotspot(const std::string& name, CornerType corner) {
    Handle<UIObject> hotspot = Find("CompHotspot/" + name);
    // A layout may leave out a hotspot; that corner then can't be taken.
    if (!hotspot) return;
    hotspot->OnTouchBegin.Add(*this, [this, corner](UIEvent& event) { TouchBegin(event, corner); });
    hotspot->OnTouchMove.Add(*this, [this](UIEvent& event) { TouchMove(event); });
    hotspot->OnTouchEnd.Add(*this, [this](UIEvent& event) { TouchEnd(event); });
}

void CommonBook::OnDispose() {
    // Killed without completing, so OnTurnComplete doesn't render into a book that is going away.
    _turning.Kill();
    // Pages, masks, boards and shadow are off the tree for much of the time, where disposing of
    // the parent wouldn't reach them.
    for (const Slot& slot : _slots)
        if (slot.Page) slot.Page->Dispose();
    for (const auto& graphs : {_masks, _boards})
        for (const auto& graph : graphs)
            if (graph) graph->Dispose();
    if (_softShadow) _softShadow->Dispose();
    UIComponent::OnDispose();
}

void CommonBook::SetSoftShadowResource(const std::string& url) {
    if (_softShadow) _softShadow->Dispose();
    _softShadow = UIPackage::Create(url);
    if (!_softShadow) return;
    // No fold is longer than the page's diagonal. A page of 300 by 400 has a diagonal of 500, so
    // the shadow becomes 560 long.
    _softShadow->SetHeight(Vec2{_pageWidth, _pageHeight}.Length() + 2 * ShadowSpare);
    _softShadow->SetSortingOrder(INT_MAX);
}

void CommonBook::SetPageCount(int count) {
    if (count % 2 != 0) Log::Warn(Format("Page count must be even! _pageCount = {0}", count));
    // Comes first, since completing a turn renders pages by the old count.
    FinishTurn();
    _pageCount = count + count % 2;
    // Empties the slots, so the next rendering calls PageRenderer for all it shows. Until then the
    // book is blank.
    for (Slot& slot : _slots) ShowSlot(slot, NoPage);
}

void CommonBook::SetCurrentPage(int page) {
    if (page < 0 || page >= _pageCount) throw std::out_of_range(Format("Page index out of bounds: {0}", page));
    FinishTurn();
    _currentPage = page;
    RenderPages();
    OnTurnPageComplete();
}

// Pages

CommonBook::Spread CommonBook::SpreadOf(int page) const {
    const bool isLeft = (page % 2 == 0) == _firstPageInLeft;
    const int left = isLeft ? page : page - 1;
    return {left, left >= _pageCount - 1 ? NoPage : left + 1};
}

// The result is in the order of Place: Left, Right, Front, Back.
std::array<int, 4> CommonBook::WantedPages() {
    const auto [left, right] = SpreadOf(_currentPage);
    if (_turningTarget == NoPage) return {left, right, NoPage, NoPage};
    const Spread target = SpreadOf(_turningTarget);
    // Forward, the right page lifts off and has the target's left page on its back. From 0/1 to
    // 2/3 this gives {0, 3, 1, 2}.
    if (target.Left > left) return {left, target.Right, right, target.Left};
    // Backward, the left page lifts off instead. From 2/3 to 0/1 this gives {0, 3, 2, 1}.
    return {target.Left, right, left, target.Left + 1};
}

void CommonBook::RenderPages() {
    if (!_pagesContainer) return;
    // Taken off here and put back by SetPageSoft, so a book at rest has no shadow.
    if (_softShadow) _softShadow->RemoveFromParent();
    const std::array<int, 4> wanted = WantedPages();
    // A page that changes its place keeps its component, and so what is on it.
    for (size_t i = 0; i < wanted.size(); ++i)
        if (auto found = std::ranges::find(_slots, wanted[i], &Slot::Index);
            wanted[i] != NoPage && found != _slots.end())
            std::swap(*found, _slots[i]);
    // ShowSlot brings its page to the top, so this order is also the drawing order: the turning
    // sheet lies over the flat pages, its back uppermost.
    for (size_t i = 0; i < wanted.size(); ++i) ShowSlot(_slots[i], wanted[i]);
    for (Place place : {Left, Right, Front, Back}) {
        UIComponent* page = _slots[place].Page.Get();
        if (!page || !page->Parent()) continue;
        if (place == Left || place == Right)
            SetPageNormal(*page, place == Left);
        else if (_pageSoftness == PaperType::Hard)
            SetPageHard(*page, place);
        else
            SetPageSoft(*page, place);
    }
}

void CommonBook::ShowSlot(Slot& slot, int page) {
    // Exchange stores the new index and returns the old one, so this tells whether the component
    // has to show another page.
    const bool isNew = std::exchange(slot.Index, page) != page;
    if (page == NoPage) {
        if (slot.Page) slot.Page->RemoveFromParent();
        return;
    }
    if (!slot.Page) slot.Page = UIPackage::Create<UIComponent>(_pageUrl);
    if (!slot.Page) return Log::Error("There is no page " + _pageUrl);
    const bool wasAway = !slot.Page->Parent();
    if (wasAway)
        _pagesContainer->Add(slot.Page);
    else
        _pagesContainer->MoveToTop(*slot.Page);
    // A page that merely changed its slot is not filled again; one that was off the tree is, as
    // its content may be out of date.
    if ((isNew || wasAway) && PageRenderer) PageRenderer(page, slot.Page);
}

// Undoes what a turn did to the component, because the back of a sheet may lie flat as the left or
// right page a moment later.
void CommonBook::SetPageNormal(UIComponent& page, bool isLeft) {
    page.SetTouchable(true);
    page.SetVisible(true);
    page.SetMask(nullptr);
    // A mask may by now belong to another page, so it is taken off just where this page still
    // holds it.
    for (const auto& mask : _masks)
        if (mask->Parent() == &page) mask->RemoveFromParent();
    page.SetPivot({}, true);
    page.SetPosition({isLeft ? 0 : _pageWidth, 0});
    page.SetRotation(0);
}

void CommonBook::SetPageSoft(UIComponent& page, Place side) {
    const Handle<UIGraph>& mask = _masks[side - Front];
    page.SetTouchable(false);
    page.Add(mask);
    page.SetMask(mask);
    mask->Clear();
    // The front starts whole. The back starts with an empty mask and appears when PlaySoftEffect
    // cuts its outline. The shadow is a child of the back and so moves and turns with it.
    if (side == Front)
        mask->DrawRect(0, White, White);
    else if (_softShadow)
        page.Add(_softShadow);
}

void CommonBook::SetPageHard(UIComponent& page, Place side) {
    // The picture has to be taken of an upright, visible and unmasked page, so this comes before
    // the capture and hiding comes after it.
    SetPageNormal(page, true);
    page.SetTouchable(false);
    Handle<UIGraph>& board = _boards[side - Front];
    if (!board) board = new UIGraph;
    board->SetSize({_pageWidth, _pageHeight});
    _boardPictures[side - Front] = CaptureTexture(page);
    board->Clear();
    page.SetVisible(false);
    // The board stands in for the hidden page, and PlayHardEffect draws the picture on it in
    // perspective.
    _pagesContainer->Add(board);
}

// The turn

Vec2 CommonBook::CornerPosition(CornerType corner) const {
    return {IsLeft(corner) ? 0 : 2 * _pageWidth, IsDown(corner) ? _pageHeight : 0};
}

void CommonBook::MoveCorner(Vec2 to) {
    _dragPoint = to;
    const float share = to.X / (2 * _pageWidth);
    // 0 at the corner's own place and 1 at the mirrored one. With pages 300 wide, a right corner
    // at 450 gives 0.25. A finger outside the book can push it beyond these limits.
    _turningAmount = IsLeft(_draggingCorner) ? share : 1 - share;
    if (_turningTarget == NoPage) return;
    if (_pageSoftness == PaperType::Hard)
        PlayHardEffect();
    else
        PlaySoftEffect();
}

bool CommonBook::FinishTurn() {
    if (!_turning.IsActive()) return false;
    // Completes the tween, so OnTurnComplete has run on return and callers see the new
    // _currentPage. A sheet held by a finger has no tween and isn't finished here, which is why
    // TouchBegin asks IsTurning as well.
    _turning.Kill(true);
    return true;
}

void CommonBook::OnTurnComplete(bool hasTurned) {
    _draggingCorner = CornerType::Incalid;
    if (hasTurned) _currentPage = _turningTarget;
    // Cleared before rendering, or WantedPages would still lay out a turning sheet.
    _turningTarget = NoPage;
    // RenderPages doesn't remove the boards, so it has to happen here.
    for (const auto& board : _boards)
        if (board) board->RemoveFromParent();
    RenderPages();
    OnTurnPageComplete();
}

void CommonBook::Move(std::function<Vec2(float)> way, float seconds, bool turns) {
    _turning = Tween::FromTo<float>(*this, 0, 1, seconds,
                                    [this, way = std::move(way)](float share) { MoveCorner(way(share)); })
                   .SetUnscaled()
                   .OnComplete([this, turns] { OnTurnComplete(turns); });
}

void CommonBook::TurnToPage(int page) {
    if (page < 0 || page >= _pageCount)
        return Log::Warn(Format("Page index out of bounds: pageIndex = {0}, _pageCount = {1}", page, _pageCount));
    FinishTurn();
    // The page is already in view: nothing moves, and neither OnTurnPageStart nor
    // OnTurnPageComplete is called.
    if (SpreadOf(page).Left == SpreadOf(_currentPage).Left) {
        _currentPage = page;
        return;
    }
    _turningTarget = page;
    _draggingCorner = page < _currentPage ? CornerType::LeftDown : CornerType::RightDown;
    RenderPages();
    const Vec2 from = CornerPosition(_draggingCorner), to = CornerPosition(MirrorOf(_draggingCorner));
    // The corner goes by way of a point at the binding, a quarter of the book's height above the
    // lower edge, so the sheet seems lifted rather than dragged flat.
    const SmoothPath path({from, Vec2{(from.X + to.X) / 2, to.Y - 0.25f * Height()}, to});
    Move([path](float share) { return path.At(share).XY(); }, TurnSeconds, true);
    OnTurnPageStart();
}

void CommonBook::TurnNext() {
    // Done before the spread is read, so quick repeated calls count from the page that the running
    // turn leads to.
    FinishTurn();
    // The next spread's left page: from 2/3 this is 4, and from page 0 alone on the right, whose
    // left is -1, it is 1.
    TurnToPage(SpreadOf(_currentPage).Left + 2);
}

void CommonBook::TurnPrevious() {
    FinishTurn();
    // The right page of the spread before: from 2/3 this is 1. At the beginning it is negative,
    // and TurnToPage refuses it.
    TurnToPage(SpreadOf(_currentPage).Left - 1);
}

void CommonBook::TouchBegin(UIEvent& event, CornerType corner) {
    // A sheet that still moves settles first; the next touch takes it.
    if (!_pagesContainer || !IsCanDrag(corner) || FinishTurn() || IsTurning()) return;
    const auto [left, right] = SpreadOf(_currentPage);
    // The lower limit of 0 serves a book whose page 0 stands alone: from spread 1/2 the target
    // would be -1, yet page 0 is there to turn to.
    const int target = IsLeft(corner) ? std::max(left - 2, 0) : right + 1;
    // Refuses a side without a page, a target past the end, and the first spread, where the limit
    // above leads back to the same spread.
    if ((IsLeft(corner) ? left : right) == NoPage || target >= _pageCount || SpreadOf(target).Left == left) return;
    _draggingCorner = corner;
    _turningTarget = target;
    _touchId = event.TouchId;
    _touchDownTime = event.Time;
    RenderPages();
    // The sheet jumps to the finger at once, even when the hotspot was touched away from the exact
    // corner.
    MoveCorner(_pagesContainer->FromRoot(event.Position));
    // Keeps the moves and the release coming to this hotspot after the finger has left it.
    event.Capture();
    OnTurnPageStart();
}

void CommonBook::TouchMove(UIEvent& event) {
    // Other fingers are ignored while one holds the sheet.
    if (event.TouchId == _touchId) MoveCorner(_pagesContainer->FromRoot(event.Position));
}

void CommonBook::TouchEnd(UIEvent& event) {
    if (event.TouchId != _touchId) return;
    _touchId = -1;
    const bool turns = _turningAmount > TurnsFrom || event.Time - _touchDownTime < TapSeconds;
    const Vec2 from = _dragPoint, to = CornerPosition(turns ? MirrorOf(_draggingCorner) : _draggingCorner);
    // The time follows the way that is left, but is at least half of TurnSeconds. With pages 300
    // wide, going from 450 to 0 is 0.75 of the full way and takes 0.375 s.
    const float seconds = TurnSeconds * std::max(0.5f, std::abs(to.X - from.X) / (2 * _pageWidth));
    Move([from, to](float share) { return from + (to - from) * share; }, seconds, turns);
}

// Looks

// The free edge moves to the binding and away from it again, and grows towards the reader on its way.
void CommonBook::PlayHardEffect() {
    const float amount = Clamp01(_turningAmount);
    // The front is seen in the first half of the way, the back in the second; the other board is
    // cleared.
    const bool isForward = _turningTarget > _currentPage, isFront = amount < 0.5f;
    const float shown = std::abs(1 - 2 * amount), gone = 1 - shown;
    _boards[isFront ? 1 : 0]->Clear();
    UIGraph& board = *_boards[isFront ? 0 : 1];
    // Forward, the front is on the right and the back on the left; backward, the other way round.
    const bool isOnLeft = isFront != isForward;
    board.SetPosition({isOnLeft ? 0 : _pageWidth, 0});
    // Points are shares of the board. At an amount of 0.25 half the width is shown, and the free
    // edge reaches a sixteenth of the height beyond the page above and below.
    std::vector<Vec2> points = isOnLeft ? std::vector<Vec2>{{gone, 1 + gone / 8}, {gone, -gone / 8}, {1, 0}, {1, 1}}
                                        : std::vector<Vec2>{{0, 1}, {0, 0}, {shown, -gone / 8}, {shown, 1 + gone / 8}};
    for (Vec2& point : points) point = point * board.Size();
    // The picture's corners are listed in the same order as the points, from lower left by way of
    // the top to lower right, so the whole picture is squeezed into the outline.
    board.DrawPolygon(std::move(points), White, {{0, 1}, {0, 0}, {1, 0}, {1, 1}}, _boardPictures[isFront ? 0 : 1]);
}

// False while the corner is at or beyond the outer edge: the sheet stays as it was.
bool CommonBook::FoldAt(Vec2 point, Fold& fold) const {
    const float width = _pageWidth, height = _pageHeight;
    if (point.X >= width) return false;
    // The fold is the line halfway between the corner's resting place (width, height) and its
    // point, at right angles to the way between them. Slope is the steepness of that way.
    const float slope = (height - point.Y) / (width - point.X), stretch = slope * slope + 1;
    // Paper doesn't stretch: the corner stays within a page's width of the binding's lower end, and within a page's
    // diagonal of its upper end.
    for (float least : {width - 2 * width / stretch, width - 2 * (slope * height + width) / stretch}) {
        if (point.X >= least) continue;
        if (least >= width) return false;
        // Pulled back along the line to its resting place, which keeps the slope and so the angle
        // of the fold. With a width of 300, a corner dragged level to -400 stops at -300, and the
        // fold lies at the binding.
        point = {least, height - slope * (width - least)};
    }
    fold.Point = point;
    fold.Degrees = Degrees(std::atan(slope));
    // On a page of 300 by 400 with the corner at (200, 350), slope is 0.5 and stretch 1.25, so
    // Bottom is 237.5. Top would be 437.5, beyond the page, so the fold leaves through the outer
    // edge at 275.
    fold.Bottom = width - stretch * (width - point.X) / 2;
    fold.Top = fold.Bottom + slope * height;
    fold.IsCorner = fold.Top > width;
    if (fold.IsCorner) {
        fold.Top = width;
        // Top can exceed the width just with a positive slope, so this doesn't divide by zero.
        fold.Outer = height - (width - fold.Bottom) / slope;
    }
    return true;
}

void CommonBook::PlaySoftEffect() {
    const float width = _pageWidth, height = _pageHeight;
    const bool isLeft = IsLeft(_draggingCorner), isDown = IsDown(_draggingCorner);
    Fold fold;
    // All is computed for the lower right corner and mirrored for the others.
    if (!FoldAt(
            {(isLeft ? 2 * width - _dragPoint.X : _dragPoint.X) - width, isDown ? _dragPoint.Y : height - _dragPoint.Y},
            fold))
        return;
    // Mirrors a point back from the lower right corner's frame to the page of the corner really
    // taken.
    auto onPage = [&](Vec2 point) {
        return Vec2{isLeft ? width - point.X : point.X, isDown ? point.Y : height - point.Y};
    };
    auto cut = [&](UIGraph& mask, std::vector<Vec2> outline) {
        std::ranges::transform(outline, outline.begin(), onPage);
        mask.DrawPolygon(std::move(outline), White);
    };
    const Vec2 crossing{fold.Bottom, height};
    const float along = (crossing - fold.Point).Length();  // of the lower edge that is folded over
    // Mirroring along one axis reverses the sense of rotation and along both restores it, so the
    // lower right and upper left corners share a sign.
    const float turn = isLeft == isDown ? -1.0f : 1.0f;

    UIComponent& front = *_slots[Front].Page;
    front.SetPivot({}, true);
    front.SetPosition({isLeft ? 0 : width, 0});
    // The part of the front that still lies flat, from the binding to the fold. The page itself
    // doesn't move.
    std::vector<Vec2> flat{{0, height}, {0, 0}, {fold.Top, 0}};
    if (fold.IsCorner) flat.push_back({width, fold.Outer});
    flat.push_back(crossing);
    cut(*_masks[0], std::move(flat));

    UIComponent& back = *_slots[Back].Page;
    // The back hangs by the corner that is held, so its position is simply that of the corner.
    back.SetPivot({isLeft ? 1.0f : 0.0f, isDown ? 1.0f : 0.0f}, true);
    const Vec2 corner = onPage(fold.Point);
    back.SetPosition({corner.X + (isLeft ? 0 : width), corner.Y});
    // A folded flap is turned by twice the angle of its fold: with a slope of 0.5 the fold leans
    // 26.6 degrees and the flap 53.1.
    back.SetRotation(2 * turn * fold.Degrees);
    if (fold.IsCorner) {
        const float upwards = (Vec2{width, fold.Outer} - fold.Point).Length();
        // The outline is in the back page's own frame, where the held corner is at (0, height). In
        // the example above, the triangle runs 62.5 along the lower edge and 125 up the side.
        cut(*_masks[1], {{along, height}, {0, height}, {0, height - upwards}});
    } else {
        cut(*_masks[1], {{along, height}, {0, height}, {0, 0}, {width - fold.Top, 0}});
    }

    if (!_softShadow) return;
    // As a share of the shadow's length, because the pivot sits that far in from its end, where
    // the fold crosses the page's edge.
    const float spare = ShadowSpare / _softShadow->Height();
    _softShadow->SetPivot({1, isLeft == isDown ? spare : 1 - spare}, true);
    _softShadow->SetPosition(onPage({along, height}));
    // The shadow inherits the back's double turn; taking one angle off again leaves it along the
    // fold.
    _softShadow->SetRotation((isLeft ? 180 : 0) - turn * fold.Degrees);
    // Width less along is the fold's distance from the binding. At 10 units the shadow is half
    // transparent, and at the binding it is gone.
    _softShadow->SetAlpha(Clamp01((width - along) / ShadowFades));
}

}  // namespace Game
