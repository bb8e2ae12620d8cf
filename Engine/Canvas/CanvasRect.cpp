/*
 * Works out where a rectangle lies from its anchors, pivot and offsets, and sets children out in
 * rows, columns or grids. Two ways lead to PlaceAt: PlaceIn for a part that follows its anchors,
 * SetOut for a child of a layout. PlacedAt, the last place given, is how PlaceIn notices that
 * something else has moved the object.
 */
#include "Engine/Canvas/CanvasRect.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas/Canvas.h"

namespace Engine {

REGISTER_CLASS(CanvasRect);
REGISTER_CLASS(CanvasGroup);
REGISTER_CLASS(CanvasLayout);

void CanvasRect::OnCreate() {
    // Whoever makes a part may ask for its place on the next line.
    Handle<SceneObject> parent = GetObject().Parent();
    Handle<CanvasRect> around = parent ? parent->Get<CanvasRect>() : nullptr;
    if (around && !GetObject().Get<Canvas>()) PlaceIn(around->ActualSize(), around->Pivot);
}

// With equal anchors the parent adds nothing, so the climb through the parents ends there.
Vec2 CanvasRect::ActualSize() const {
    if (AnchorMin == AnchorMax) return Size;
    Handle<SceneObject> parent = GetObject().Parent();
    Handle<CanvasRect> around = parent ? parent->Get<CanvasRect>() : nullptr;
    return SizeIn(around ? around->ActualSize() : Vec2{});
}

Rect CanvasRect::Box() const {
    Vec2 size = ActualSize();
    return {-Pivot.X * size.X, -Pivot.Y * size.Y, size.X, size.Y};
}

Rect CanvasRect::WorldBox() const {
    return GetObject().World().Bounds(Box());
}

// With Pivot 0.5 and only left = 10, Size.X falls by 10 and Position.X grows by 5, so the left
// edge moves by 10 and the right one stays.
void CanvasRect::Inset(float left, float bottom, float right, float top) {
    Size -= Vec2{left + right, bottom + top};
    Position += Vec2{left, bottom} - Vec2{left + right, bottom + top} * Pivot;
}

void CanvasRect::PlaceIn(Vec2 parentSize, Vec2 parentPivot) {
    // Where the pivot lies before Position counts: in a parent 200 wide with Pivot 0.5, anchors at
    // 1 give 100.
    Vec2 anchor = parentSize * (AnchorMin + (AnchorMax - AnchorMin) * Pivot - parentPivot);
    Vec2 local = GetObject().LocalPosition().XY();
    // The first time, the object's own position counts as a further offset; afterwards a move
    // overrules whatever Position was set to.
    if (!PlacedAt)
        Position += local;
    else if (*PlacedAt != local)
        Position = local - anchor;  // it was moved by its object
    PlaceAt(anchor + Position);
}

void CanvasRect::PlaceAt(Vec2 local) {
    PlacedAt = local;
    Vec3 before = GetObject().LocalPosition();
    if (before.XY() != local) GetObject().SetLocalPosition({local, before.Z});
}

void CanvasGroup::OnCreate() {
    GetObject().GetOrAdd<CanvasRect>()->_group = this;
}

void CanvasLayout::OnCreate() {
    GetObject().GetOrAdd<CanvasRect>()->_layout = this;
}

void CanvasLayout::SettleNow() {
    Canvas::Settle(GetObject());
}

Vec2 CanvasLayout::SetOut(Vec2 room, bool measureOnly) const {
    struct Cell {
        CanvasRect* Of;
        Vec2 Corner, Size;  // from the top left of the content, y down
    };
    // Shared by all layouts to reuse its memory, so SetOut must not be entered again while it
    // runs.
    static std::vector<Cell> cells;
    cells.clear();
    const SceneObject& object = GetObject();
    for (int i = 0; i < object.ChildCount(); ++i) {
        Handle<SceneObject> child = object.Child(i);
        CanvasRect* rect = child->IsActiveSelf() ? child->Get<CanvasRect>().Get() : nullptr;
        if (rect) cells.push_back({rect, {}, Flow == CanvasFlow::Grid ? CellSize : rect->SizeIn(room)});
    }

    Vec2 padding{Padding.X + Padding.Z, Padding.Y + Padding.W};
    int columns = static_cast<int>(cells.size());
    if (Flow == CanvasFlow::Column) columns = 1;
    if (Flow == CanvasFlow::Grid && Columns > 0) columns = Columns;
    // n cells need only n - 1 gaps, hence the added Spacing.X: a room of 320 with cells of 100 and
    // gaps of 10 gives 330 / 110 = 3. The 0.01 absorbs rounding.
    if (Flow == CanvasFlow::Grid && Columns <= 0 && !measureOnly && !FitsContent)
        columns = static_cast<int>((room.X - padding.X + Spacing.X + 0.01f) / std::max(CellSize.X + Spacing.X, 1.0f));
    columns = std::max(columns, 1);

    Vec2 content, corner;
    for (size_t i = 0; i < cells.size(); ++i) {
        // The next line starts below the tallest cell so far.
        if (i > 0 && i % static_cast<size_t>(columns) == 0) corner = {0, content.Y + Spacing.Y};
        cells[i].Corner = corner;
        content = {std::max(content.X, corner.X + cells[i].Size.X), std::max(content.Y, corner.Y + cells[i].Size.Y)};
        corner.X += cells[i].Size.X + Spacing.X;
    }
    if (measureOnly) return content + padding;

    CanvasRect& own = *object.Get<CanvasRect>();
    Vec2 start = Vec2{Padding.X, Padding.Y} + (room - padding - content) * Align;
    Vec2 topLeft{-own.Pivot.X * room.X, (1 - own.Pivot.Y) * room.Y};
    for (const Cell& cell : cells) {
        // Changes Size by the difference, so a child stretched by its anchors fills the cell
        // exactly too.
        if (Flow == CanvasFlow::Grid) cell.Of->Size += cell.Size - cell.Of->SizeIn(room);
        Vec2 at = start + cell.Corner;
        cell.Of->PlaceAt(topLeft +
                         Vec2{at.X + cell.Of->Pivot.X * cell.Size.X, -at.Y - (1 - cell.Of->Pivot.Y) * cell.Size.Y});
    }
    return content + padding;
}

}  // namespace Engine
