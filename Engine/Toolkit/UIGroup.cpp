/*
 * Keeps a group's box and its members in step, in both directions. Moving the group shifts the
 * members through PlaceChanged, while LayOut places them in a row or column and fits the box
 * around them. Both set _busy, so that changes they cause themselves do not start another round.
 */
#include "Engine/Toolkit/UIGroup.h"

#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

// The group holds no list: members are the parent's children that name it, visited in child order.
template <class Visit>
void UIGroup::EachMember(Visit visit) const {
    Handle<UIComponent> parent = Parent();
    if (!parent) return;
    for (const auto& child : parent->Children())
        if (child && child->Group() == this) visit(*child);
}

void UIGroup::SetLayout(UIGroupLayout layout, float gap) {
    _layout = layout;
    _gap = gap;
    LayoutIsOld();
}

void UIGroup::PlaceChanged() {
    // _last is updated even while busy, so the next move starts from the right corner.
    Vec2 by = Corner() - std::exchange(_last, Corner());
    if (_busy || by == Vec2{}) return;
    _busy = true;
    EachMember([by](UIObject& member) { member.SetPosition(member._position + by); });
    _busy = false;
}

// The group's box lies around its members.
void UIGroup::LayOut() {
    if (_busy) return;
    _busy = true;
    Rect bounds;
    bool isFirst = true;
    // With a gap of 5, widths 20 and 30 starting at 10 give places 10 and 35.
    float next = _layout == UIGroupLayout::Row ? _last.X : _last.Y;
    EachMember([&](UIObject& member) {
        Vec2 corner = member.Corner();
        if (_layout != UIGroupLayout::None) {
            bool row = _layout == UIGroupLayout::Row;
            (row ? corner.X : corner.Y) = next;
            member.SetCorner(corner);
            next += (row ? member._size.X : member._size.Y) + _gap;
        }
        Rect box{corner.X, corner.Y, member._size.X, member._size.Y};
        if (isFirst) bounds = box;
        float x = std::min(bounds.X, box.X), y = std::min(bounds.Y, box.Y);
        bounds = {x, y, std::max(bounds.Right(), box.Right()) - x, std::max(bounds.Bottom(), box.Bottom()) - y};
        isFirst = false;
    });
    if (!isFirst) {
        SetSize(bounds.Size(), true);
        SetCorner(bounds.Position());
        _last = Corner();
    }
    _busy = false;
}

}  // namespace Engine
