/*
 * Turns added nodes into rectangles and relations. Add reads the words and attributes of a node
 * into a Box. PlaceAll first gathers what has no place into rows made here, then resolves each Box
 * in turn. Resolve works by recursion: a thing that lies in or next to another has that one
 * resolved first, and a row places its members once it has its own rectangle. The Boxes live in
 * _all and refer to each other by index or by name, so Add comes before PlaceAll, and results are
 * read after it.
 */
#include "Engine/Toolkit/UILayoutPlacer.h"

#include <numeric>

#include "Engine/Data/Numbers.h"

namespace Engine {

namespace {

constexpr float UsualGap = 24;
constexpr float EdgeMargin = 30;  // to the edges of a component that keeps no room free itself

// The pad is left, top, right and bottom. Width and height stop at 0 when it is larger than the
// area: 100 wide with 60 on both sides gives a width of 0, not -20.
Rect Without(const Rect& area, Vec4 pad) {
    return {area.X + pad.X, area.Y + pad.Y, std::max(0.0f, area.Width - pad.X - pad.Z),
            std::max(0.0f, area.Height - pad.Y - pad.W)};
}

// Two numbers are left and right, then top and bottom: "10 20" becomes {10, 20, 10, 20}. No number
// quietly gives the other value; three, or more than four, are reported and give it too.
Vec4 EdgesOf(const TextItem& item, Vec4 other) {
    auto n = item.AsFloats();
    if (n.empty()) return other;
    if (n.size() == 1) return {n[0], n[0], n[0], n[0]};
    if (n.size() == 2) return {n[0], n[1], n[0], n[1]};
    if (n.size() == 4) return {n[0], n[1], n[2], n[3]};
    item.ReportUnfit("one, two or four numbers");
    return other;
}

// A direction, so that rows and columns are placed by the same lines.
struct Axis {
    bool IsX;
    float Of(Vec2 size) const { return IsX ? size.X : size.Y; }
    bool Grows(const UILayoutShape& shape) const { return IsX ? shape.GrowsX : shape.GrowsY; }
    UIRelation Size() const { return IsX ? UIRelation::Width : UIRelation::Height; }
    UIRelation Near() const { return IsX ? UIRelation::LeftLeft : UIRelation::TopTop; }
    UIRelation Middle() const { return IsX ? UIRelation::CenterCenter : UIRelation::MiddleMiddle; }
    UIRelation Far() const { return IsX ? UIRelation::RightRight : UIRelation::BottomBottom; }
};
constexpr Axis AxisX{true}, AxisY{false};

using Relations = std::vector<UILayoutPlacer::Relation>;

void Replace(Relations& relations, UIRelation kind, UIRelation with) {
    for (auto& relation : relations)
        if (relation.Kind == kind) relation.Kind = with;
}

// An edge that holds a thing in place would fight with a relation to the middle or to the far edge.
void LetGoOfNearEdges(Relations& relations) {
    // Each direction is judged for itself: CenterCenter or RightRight drops LeftLeft but leaves
    // TopTop alone.
    for (Axis axis : {AxisX, AxisY}) {
        bool isHeld = std::ranges::any_of(relations, [&](const auto& relation) {
            return relation.Kind == axis.Middle() || relation.Kind == axis.Far();
        });
        if (isHeld) std::erase_if(relations, [&](const auto& relation) { return relation.Kind == axis.Near(); });
    }
}

}  // namespace

// "300x80" gives {300, 80}, while "next" fails because "ne" is no number. The size is written only
// when both halves are numbers; ReadWords hands in the shape's own size and relies on a failed try
// leaving it untouched.
bool UILayoutPlacer::IsSize(std::string_view word, Vec2* size) {
    size_t x = word.find('x');
    if (x == std::string_view::npos || x == 0) return false;
    auto width = ReadFloat(word.substr(0, x)), height = ReadFloat(word.substr(x + 1));
    if (!width || !height) return false;
    if (size) *size = {*width, *height};
    return true;
}

// The Box keeps the address of the node, so the node must stay where it is while the placer is in
// use. A row has to be added before its members, which name it by the index returned here.
int UILayoutPlacer::Add(const UILayoutNode& node, const UILayoutShape& shape, int row) {
    Box box;
    box.Result.Node = &node;
    box.Result.Shape = shape;
    box.Row = row;
    box.Result.IsRow = node.Kind == "row" || node.Kind == "column" || node.Kind == "grid";
    if (box.Result.IsRow) box.Arrangement = node.Kind;
    ReadWords(box);
    int index = static_cast<int>(_all.size());
    _all.push_back(std::move(box));
    if (row >= 0) _all[static_cast<size_t>(row)].Members.push_back(index);
    return index;
}

// Later steps win: first the words from left to right, then "size", then "width" and "height", and
// "at" last. "300x80" with width=200 ends as 200 by 80.
void UILayoutPlacer::ReadWords(Box& box) {
    const UILayoutNode& node = *box.Result.Node;
    UILayoutShape& shape = box.Result.Shape;
    auto sides = [&](Side x, Side y) {
        box.X = x;
        box.Y = y;
        box.HasPlace = true;
    };
    for (size_t i = 0; i < node.Words.size(); ++i) {
        const std::string& word = node.Words[i];
        // Moves i past the name, so that a thing called "left" isn't read as a direction
        // afterwards. If the line ends first, the empty name counts as no neighbour.
        auto next = [&] {
            if (i + 1 < node.Words.size()) return node.Words[++i];
            node.Report("a name must follow \"" + word + "\"");
            return std::string();
        };
        if (IsSize(word, &shape.Size)) {
            box.HasWidth = box.HasHeight = true;
        } else if (word == "full") {
            shape.Size = _area.Size();
            sides(Side::Stretch, Side::Stretch);
            box.IsOuter = true;
        } else if (word == "fill") {
            sides(Side::Stretch, Side::Stretch);
        } else if (word == "center") {
            sides(Side::Middle, Side::Middle);
        } else if (word == "left" || word == "right") {
            // The other direction stays as earlier words left it: "top left" and "left top" both
            // end in the corner, "left" alone is halfway up.
            sides(word == "left" ? Side::Start : Side::End, box.Y);
        } else if (word == "top" || word == "bottom") {
            sides(box.X, word == "top" ? Side::Start : Side::End);
        } else if (word == "topleft" || word == "topright" || word == "bottomleft" || word == "bottomright") {
            sides(word.ends_with("left") ? Side::Start : Side::End, word.starts_with("top") ? Side::Start : Side::End);
        } else if (word == "wide") {
            // HasPlace stays as it is, so ArrangeRest may still put the thing into a row or
            // column, where GrowsX lets it take room that is left over.
            box.X = Side::Stretch;
            shape.GrowsX = true;
        } else if (word == "high") {
            box.Y = Side::Stretch;
            shape.GrowsY = true;
        } else if (word == "outer") {
            box.IsOuter = true;
        } else if (word == "in") {
            box.In = next();
        } else if (word == "below" || word == "above" || word == "before" || word == "after" || word == "over") {
            box.Way = word;
            box.NextTo = next();
            box.HasPlace = true;
        } else if (word != "hidden" && word != "untouchable" && word != "grey" && word != "opaque" &&
                   word != "through" && word != "clip" && word != "selected" && word != "wrap" && word != "markup" &&
                   word != "password" && word != "bare" && word != "reversed" && word != "like") {
            // The words in the condition above don't change the place, so they pass without a
            // report.
            node.Report("nobody knows the word \"" + word + "\"");
        }
    }
    if (node.Line.Has("size")) {
        shape.Size = node["size"].AsVec2();
        box.HasWidth = box.HasHeight = true;
    }
    if (node.Line.Has("width")) {
        shape.Size.X = node["width"].AsFloat();
        box.HasWidth = true;
    }
    if (node.Line.Has("height")) {
        shape.Size.Y = node["height"].AsFloat();
        box.HasHeight = true;
    }
    // A written size ends the growing unless that side is stretched: "wide 300x80" still grows in
    // width, but not in height.
    if (box.HasWidth && box.X != Side::Stretch) shape.GrowsX = false;
    if (box.HasHeight && box.Y != Side::Stretch) shape.GrowsY = false;
    if (node.Line.Has("at")) {
        Vec2 at = node["at"].AsVec2();
        box.Result.Place = {at.X, at.Y, 0, 0};
        box.X = box.Y = Side::Free;
        box.HasPlace = true;
    }
    if (!box.In.empty()) box.HasPlace = true;
}

// The first one in written order wins when a name occurs twice. Rows from MakeRow have no node and
// can't be found by name.
int UILayoutPlacer::Find(std::string_view name) const {
    for (size_t i = 0; i < _all.size(); ++i)
        if (_all[i].Result.Node && _all[i].Result.Node->Name == name) return static_cast<int>(i);
    return -1;
}

float UILayoutPlacer::GapOf(const Box& box) const {
    return box.Result.Node ? (*box.Result.Node)["gap"].AsVec2({UsualGap, UsualGap}).X : UsualGap;
}

// The members get the row's index before the row is in _all. The push_back may move the Boxes, so
// no reference into _all may be used across this call. A panel must have a node, because the row
// lies in it by name.
int UILayoutPlacer::MakeRow(std::string arrangement, std::vector<int> members, Side x, Side y, int panel) {
    Box box;
    box.Result.IsRow = true;
    box.Arrangement = std::move(arrangement);
    box.Members = members;
    box.X = x;
    box.Y = y;
    box.HasPlace = true;
    if (panel >= 0) box.In = _all[static_cast<size_t>(panel)].Result.Node->Name;
    int index = static_cast<int>(_all.size());
    for (int member : members) _all[static_cast<size_t>(member)].Row = index;
    box.Result.Shape.Size = SizeOfRow(box);
    _all.push_back(std::move(box));
    return index;
}

// Sorts what has no place into buttons and others and makes at most two rows of them. The first
// panel is the frame for both; without one it is the area less its pad.
void UILayoutPlacer::ArrangeRest() {
    int panel = -1;
    for (size_t i = 0; i < _all.size() && panel < 0; ++i)
        if (_all[i].Result.Shape.IsPanel) panel = static_cast<int>(i);
    std::string inside = panel < 0 ? "" : _all[static_cast<size_t>(panel)].Result.Node->Name;
    std::vector<int> buttons, others;
    for (size_t i = 0; i < _all.size(); ++i) {
        Box& box = _all[i];
        const UILayoutShape& shape = box.Result.Shape;
        if (box.HasPlace || box.Row >= 0) continue;
        int index = static_cast<int>(i);
        // Further panels, things written before the panel and marks that float stay out of the
        // rows.
        if (shape.IsPanel || (panel >= 0 && index < panel) || shape.Floats) {
            box.HasPlace = true;  // in the middle
        } else if (panel >= 0 && (shape.IsTitle || shape.IsClose)) {
            box.HasPlace = true;
            box.In = inside;
            box.X = shape.IsClose ? Side::End : Side::Middle;
            box.Y = Side::Start;
        } else {
            (shape.IsButton ? buttons : others).push_back(index);
        }
    }
    Rect area = panel < 0 ? Without(_area, _pad) : _all[static_cast<size_t>(panel)].Result.Place;
    // Nothing is resolved yet, so the room comes from the size that the panel likes to have, not
    // from its place.
    if (panel >= 0)
        area = Without({0, 0, _all[static_cast<size_t>(panel)].Result.Shape.Size.X,
                        _all[static_cast<size_t>(panel)].Result.Shape.Size.Y},
                       _all[static_cast<size_t>(panel)].Result.Shape.Pad);
    if (area.Width > 3 * area.Height) {
        // A row of a list: everything side by side, in written order.
        others.insert(others.end(), buttons.begin(), buttons.end());
        // Indexes rise in written order, so sorting puts the buttons back among the others.
        std::ranges::sort(others);
        if (!others.empty()) MakeRow("row", others, Side::Stretch, Side::Stretch, panel);
        return;
    }
    int bottom = -1;
    if (!buttons.empty())
        bottom = MakeRow("row", buttons, Side::Middle, others.empty() ? Side::Middle : Side::End, panel);
    if (others.empty()) return;
    float high = 0, room = area.Height;
    for (int index : others) high += _all[static_cast<size_t>(index)].Result.Shape.Size.Y + UsualGap;
    if (bottom >= 0) room -= _all[static_cast<size_t>(bottom)].Result.Shape.Size.Y + UsualGap;
    // A small excess is accepted, as PlaceInLine can shrink a column. Five things of 100 count as
    // 5 * 124 = 620: a room of 520 allows 624 and keeps the column, a room of 500 allows 600 and
    // makes a grid.
    bool fits = high <= room * 1.2f || others.size() < 4;
    int column = MakeRow(fits ? "column" : "grid", others, Side::Stretch, Side::Stretch, panel);
    if (bottom >= 0) _all[static_cast<size_t>(column)].IsAboveButtons = true;
}

// ArrangeRest has to run first: it appends to _all, and Resolve holds references into it that must
// not move.
void UILayoutPlacer::PlaceAll() {
    ArrangeRest();
    for (size_t i = 0; i < _all.size(); ++i) Resolve(static_cast<int>(i));
}

void UILayoutPlacer::Resolve(int index) {
    auto at = static_cast<size_t>(index);
    if (_all[at].IsDone) return;
    // Reached when A is below B and B is below A. Returning ends the recursion, and the caller
    // goes on with the rectangle as it stands.
    if (_all[at].IsBusy) {
        if (_all[at].Result.Node) _all[at].Result.Node->Report("its place depends on itself");
        return;
    }
    _all[at].IsBusy = true;
    // The row sets place and relations of its members; their own sides, margin and offset aren't
    // consulted.
    if (_all[at].Row >= 0) {
        Resolve(_all[at].Row);
        _all[at].IsDone = true;
        return;
    }
    Box& box = _all[at];
    if (box.Result.IsRow) {
        Vec2 size = SizeOfRow(box);
        if (!box.HasWidth) box.Result.Shape.Size.X = size.X;
        if (!box.HasHeight) box.Result.Shape.Size.Y = size.Y;
    }
    Rect area = _area;
    // The usual margin is for things directly in an area that has no pad; it is dropped again for
    // those in a panel.
    bool hasMargin = !box.IsOuter && _pad == Vec4{};
    if (!box.In.empty()) {
        int inside = Find(box.In);
        if (inside < 0) {
            box.Result.Node->Report("there is nothing named " + box.In + " beside it");
            box.In.clear();
        } else {
            Resolve(inside);
            const Thing& panel = _all[static_cast<size_t>(inside)].Result;
            // Titles and close buttons use the whole panel, other things stay within its pad.
            bool isOnEdge = box.Result.Shape.IsClose || box.Result.Shape.IsTitle;
            area = box.IsOuter || isOnEdge ? panel.Place : Without(panel.Place, panel.Shape.Pad);
            hasMargin = false;
        }
    } else if (!box.IsOuter) {
        area = Without(area, _pad);
    }
    // The button row is the one without a node at the End side of the same panel. MakeRow already
    // gave it its size, so it needn't be resolved: 500 high with buttons of 80 leaves 500 - 80 -
    // 24 = 396.
    if (box.IsAboveButtons) {
        for (const Box& other : _all)
            if (&other != &box && !other.Result.Node && other.Y == Side::End && other.In == box.In)
                area.Height -= other.Result.Shape.Size.Y + UsualGap;
    }
    if (!box.NextTo.empty()) {
        PlaceNextTo(box);
    } else {
        Vec4 margin{};
        if (hasMargin && box.Result.Node) {
            auto edge = [](Side side) { return side == Side::Start || side == Side::End ? EdgeMargin : 0; };
            margin = {edge(box.X), edge(box.Y), edge(box.X), edge(box.Y)};
        }
        // Inside another thing the shape's own inset replaces the margin so far, and a written
        // "margin" beats both.
        if (Vec2 inset = box.Result.Shape.Inset; inset != Vec2{} && !box.In.empty())
            margin = {inset.X, inset.Y, inset.X, inset.Y};
        if (box.Result.Node) margin = EdgesOf((*box.Result.Node)["margin"], margin);
        PlaceIn(box, Without(area, margin));
    }
    // Shifted before the members are placed, so that a row takes them along.
    if (box.Result.Node) {
        Vec2 offset = (*box.Result.Node)["offset"].AsVec2({0, 0});
        box.Result.Place.X += offset.X;
        box.Result.Place.Y += offset.Y;
    }
    // PlaceNextTo has set its own relations by now. The members come last, since they start from
    // the row's rectangle and relations.
    if (box.NextTo.empty()) Relate(box, box.In);
    box.IsDone = true;
    if (box.Result.IsRow) PlaceMembers(index);
}

void UILayoutPlacer::PlaceIn(Box& box, Rect area) {
    const UILayoutShape& shape = box.Result.Shape;
    Vec2 size = shape.Size;
    bool inMiddle = box.X == Side::Middle || box.X == Side::Stretch;
    // At the left or right edge a growing thing takes at least 40 percent of the width, but not
    // more than there is: in 1000, a liked 200 becomes 400 and 1200 becomes 1000. The height has
    // no such share and is filled.
    if (box.X == Side::Stretch || (shape.GrowsX && inMiddle))
        size.X = area.Width;
    else if (shape.GrowsX && box.X != Side::Free)
        size.X = std::min(std::max(size.X, area.Width * 0.4f), area.Width);
    if (box.Y == Side::Stretch || (shape.GrowsY && box.Y != Side::Free)) size.Y = area.Height;
    // A row that is too long squeezes its members instead of standing out.
    if (box.Result.IsRow) size = {std::min(size.X, area.Width), std::min(size.Y, area.Height)};
    // The outside part pushes beyond the edge: at the end of 500, a length of 60 with 20 outside
    // starts at 460 and ends at 520. A stretched side is as long as the room, so the middle
    // formula gives its start.
    auto along = [](Side side, float from, float room, float length, float outside) {
        switch (side) {
            case Side::Start: return from - outside;
            case Side::End: return from + room - length + outside;
            default: return from + (room - length) / 2;
        }
    };
    Rect& place = box.Result.Place;
    if (box.X != Side::Free) place.X = along(box.X, area.X, area.Width, size.X, shape.Outside.X);
    if (box.Y != Side::Free) place.Y = along(box.Y, area.Y, area.Height, size.Y, shape.Outside.Y);
    place.Width = size.X;
    place.Height = size.Y;
}

void UILayoutPlacer::PlaceNextTo(Box& box) {
    int index = Find(box.NextTo);
    Vec2 size = box.Result.Shape.Size;
    if (index < 0) {
        box.Result.Node->Report("there is nothing named " + box.NextTo + " beside it");
        box.Result.Place = {0, 0, size.X, size.Y};
        return;
    }
    Resolve(index);
    const Thing& other = _all[static_cast<size_t>(index)].Result;
    float gap = GapOf(box);
    bool isUpright = box.Way == "below" || box.Way == "above";
    if (isUpright && box.Result.Shape.GrowsX) size.X = std::max(size.X, other.Place.Width);
    Rect& place = box.Result.Place;
    // Starts centred on the other and then moves in one direction; "over" matches none of the
    // lines below and stays. Below {100, 50, 200, 40}, a thing of 100 by 30 with a gap of 24 lands
    // at X 150, Y 114.
    place = {other.Place.Center().X - size.X / 2, other.Place.Center().Y - size.Y / 2, size.X, size.Y};
    if (box.Way == "below") place.Y = other.Place.Bottom() + gap;
    if (box.Way == "above") place.Y = other.Place.Y - gap - size.Y;
    if (box.Way == "before") place.X = other.Place.X - gap - size.X;
    if (box.Way == "after") place.X = other.Place.Right() + gap;
    // A row is no object to relate to, so its own relations are taken over.
    if (other.IsRow) {
        box.Result.Relations = other.Relations;
        return;
    }
    std::string name = other.Node->Name;
    // The first edge is this thing's, the second the other's: "before" ties its right edge to the
    // other's left.
    UIRelation x = box.Way == "before"  ? UIRelation::RightLeft
                   : box.Way == "after" ? UIRelation::LeftRight
                                        : UIRelation::CenterCenter;
    UIRelation y = box.Way == "below"   ? UIRelation::TopBottom
                   : box.Way == "above" ? UIRelation::BottomTop
                                        : UIRelation::MiddleMiddle;
    box.Result.Relations = {{name, x}, {name, y}};
}

// The edges that it keeps to when the other one grows.
void UILayoutPlacer::Relate(Box& box, const std::string& other) {
    auto add = [&](UIRelation kind) { box.Result.Relations.push_back({other, kind}); };
    bool isParent = other.empty();
    // These conditions must match those in PlaceIn, so that what was stretched there keeps its
    // size relation. "fill in Panel" gives LeftLeft, Width, TopTop and Height; "fill" alone gives
    // Width and Height.
    bool fillsX = box.X == Side::Stretch || (box.Result.Shape.GrowsX && box.X == Side::Middle);
    bool fillsY = box.Y == Side::Stretch || (box.Result.Shape.GrowsY && box.Y != Side::Free);
    if (!isParent && (fillsX || box.X == Side::Start || box.X == Side::Free)) add(UIRelation::LeftLeft);
    if (fillsX)
        add(UIRelation::Width);
    else if (box.X == Side::Middle)
        add(UIRelation::CenterCenter);
    else if (box.X == Side::End)
        add(UIRelation::RightRight);
    if (!isParent && (fillsY || box.Y == Side::Start || box.Y == Side::Free)) add(UIRelation::TopTop);
    if (fillsY)
        add(UIRelation::Height);
    else if (box.Y == Side::Middle)
        add(UIRelation::MiddleMiddle);
    else if (box.Y == Side::End)
        add(UIRelation::BottomBottom);
}

// Goes into nested rows first and stores their size; a row also grows when one of its members
// does. Three members 100 wide with a gap of 24 make 3 * 124 - 24 = 348.
Vec2 UILayoutPlacer::SizeOfRow(Box& row) {
    Vec2 sum, most;
    float gap = GapOf(row);
    bool growsX = false, growsY = false;
    for (int index : row.Members) {
        Box& member = _all[static_cast<size_t>(index)];
        if (member.Result.IsRow) member.Result.Shape.Size = SizeOfRow(member);
        const UILayoutShape& shape = member.Result.Shape;
        growsX |= shape.GrowsX;
        growsY |= shape.GrowsY;
        sum += shape.Size + Vec2{gap, gap};
        most = {std::max(most.X, shape.Size.X), std::max(most.Y, shape.Size.Y)};
    }
    row.Result.Shape.GrowsX |= growsX;
    row.Result.Shape.GrowsY |= growsY;
    if (row.Members.empty()) return {};
    if (row.Arrangement == "row") return {sum.X - gap, most.Y};
    if (row.Arrangement == "column") return {most.X, sum.Y - gap};
    auto count = static_cast<float>(row.Members.size());
    float columns = row.Result.Node ? static_cast<float>((*row.Result.Node)["columns"].AsInt(0)) : 0;
    // Five members make 3 columns and 2 lines. The area isn't known here, so PlaceInGrid may
    // choose another number.
    if (columns <= 0) columns = std::ceil(std::sqrt(count));
    float lines = std::ceil(count / columns);
    return {columns * (most.X + gap) - gap, lines * (most.Y + gap) - gap};
}

void UILayoutPlacer::PlaceMembers(int rowIndex) {
    const Box& row = _all[static_cast<size_t>(rowIndex)];
    // Without this, PlaceInLine would count size() - 1 gaps, which wraps around at zero, and
    // PlaceInGrid would divide by zero lines.
    if (row.Members.empty()) return;
    if (row.Arrangement == "grid")
        PlaceInGrid(row);
    else
        PlaceInLine(row);
}

void UILayoutPlacer::PlaceMember(int index, Rect place, std::vector<Relation> relations) {
    Box& box = _all[static_cast<size_t>(index)];
    box.Result.Place = place;
    box.Result.Relations = std::move(relations);
    box.IsDone = true;
    if (box.Result.IsRow) PlaceMembers(index);
}

void UILayoutPlacer::PlaceInGrid(const Box& grid) {
    const Rect area = grid.Result.Place;
    const float gap = GapOf(grid);
    const auto count = static_cast<int>(grid.Members.size());
    int columns = grid.Result.Node ? (*grid.Result.Node)["columns"].AsInt(0) : 0;
    // Aims at cells about twice as wide as high: 6 members in 600 by 300 give sqrt(6 * 600 / 300 /
    // 2) = 2.45, so 3 columns.
    if (columns <= 0)
        columns = std::max(1, static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count) * area.Width /
                                                                   std::max(1.0f, area.Height) / 2))));
    const int lines = (count + columns - 1) / columns;
    // There is one gap fewer than cells, so a gap is added before dividing and taken off again:
    // 600 wide in 3 columns gives 624 / 3 - 24 = 184.
    const Vec2 cell{(area.Width + gap) / static_cast<float>(columns) - gap,
                    (area.Height + gap) / static_cast<float>(lines) - gap};
    Relations relations = grid.Result.Relations;  // a cell doesn't grow with the grid
    for (Axis axis : {AxisX, AxisY}) Replace(relations, axis.Size(), axis.Middle());
    for (int i = 0; i < count; ++i) {
        const int member = grid.Members[static_cast<size_t>(i)];
        const UILayoutShape& shape = _all[static_cast<size_t>(member)].Result.Shape;
        Vec2 corner{area.X + static_cast<float>(i % columns) * (cell.X + gap),
                    area.Y + static_cast<float>(i / columns) * (cell.Y + gap)};
        // What is too large for its cell keeps its proportions.
        Vec2 size{shape.GrowsX ? cell.X : shape.Size.X, shape.GrowsY ? cell.Y : shape.Size.Y};
        // The factor is at most 1, so nothing is enlarged: 200 by 50 in a cell of 100 by 100
        // becomes 100 by 25.
        size = size * std::min({1.0f, cell.X / std::max(1.0f, size.X), cell.Y / std::max(1.0f, size.Y)});
        PlaceMember(member, {corner.X + (cell.X - size.X) / 2, corner.Y + (cell.Y - size.Y) / 2, size.X, size.Y},
                    relations);
    }
}

// Each one takes what it likes; what is left goes to those that grow, what lacks is taken from all.
void UILayoutPlacer::PlaceInLine(const Box& line) {
    const Axis along = line.Arrangement == "row" ? AxisX : AxisY, across{!along.IsX};
    const Rect area = line.Result.Place;
    const float gap = GapOf(line);
    const float room = along.Of(area.Size()) - gap * static_cast<float>(line.Members.size() - 1);
    const float roomAcross = across.Of(area.Size());
    float taken = 0;
    std::vector<int> growing;
    for (int member : line.Members) {
        const UILayoutShape& shape = _all[static_cast<size_t>(member)].Result.Shape;
        taken += along.Of(shape.Size);
        if (along.Grows(shape)) growing.push_back(member);
    }
    // Equal parts on top of the liked length: a room of 500 with 300 taken gives two growing
    // members 100 each.
    const float extra = growing.empty() ? 0 : std::max(0.0f, room - taken) / static_cast<float>(growing.size());
    // With 500 taken in a room of 400, each length is multiplied by 0.8. The floor keeps the
    // factor positive when the gaps alone use up the room.
    const float shrink = taken > room && taken > 0 ? std::max(0.05f, room / taken) : 1;
    const std::string align = line.Result.Node ? (*line.Result.Node)["align"].AsText("center") : "center";
    const float share = align == "start" ? 0 : align == "end" ? 1 : 0.5f;

    float at = along.Of(area.Position());
    if (growing.empty() && shrink == 1) at += (room - taken) / 2;
    bool isBehindGrowing = false;
    for (int member : line.Members) {
        Thing& thing = _all[static_cast<size_t>(member)].Result;
        float length = along.Of(thing.Shape.Size) * shrink + (along.Grows(thing.Shape) ? extra : 0);
        float width = across.Grows(thing.Shape) ? roomAcross : std::min(across.Of(thing.Shape.Size), roomAcross);
        float aside = (roomAcross - width) * share;
        PlaceMember(member,
                    along.IsX ? Rect{at, area.Y + aside, length, width} : Rect{area.X + aside, at, width, length},
                    line.Result.Relations);
        at += length + gap;

        // When the line gets longer, the first that grows takes the room and the others keep to their end.
        if (!across.Grows(thing.Shape)) Replace(thing.Relations, across.Size(), across.Middle());
        // In a stretched row of an icon, a text that grows and a button, the icon loses Width, the
        // text keeps it and the button gets RightRight. A second growing member is treated like
        // the button.
        if (growing.empty())
            Replace(thing.Relations, along.Size(), along.Middle());
        else if (isBehindGrowing)
            Replace(thing.Relations, along.Size(), along.Far());
        else if (member == growing[0])
            isBehindGrowing = true;
        else
            std::erase_if(thing.Relations, [&](const Relation& each) { return each.Kind == along.Size(); });
        // Has to follow the replacements, since they bring in the middle and far edges that push
        // out the near one.
        LetGoOfNearEdges(thing.Relations);
    }
}

}  // namespace Engine
