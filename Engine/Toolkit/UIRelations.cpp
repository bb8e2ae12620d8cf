/*
 * Keeps an owner in step with other objects by applying the differences between their old and new
 * rectangles. Add notes where the other one is now and enters the owner among its followers.
 * OtherChanged compares that note with the present place, renews it and lets Follow shift or
 * resize the owner for each relation. Nothing is worked out from absolute distances, so what the
 * owner did in between is kept. Remove and Clear undo the entry on the other side too.
 */
#include "Engine/Toolkit/UIRelations.h"

#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine {
namespace {

struct Name {
    std::string_view Text;
    UIRelation Kind;
};
constexpr Name Names[] = {{"left-left", UIRelation::LeftLeft},
                          {"left-center", UIRelation::LeftCenter},
                          {"left-right", UIRelation::LeftRight},
                          {"center-center", UIRelation::CenterCenter},
                          {"right-left", UIRelation::RightLeft},
                          {"right-center", UIRelation::RightCenter},
                          {"right-right", UIRelation::RightRight},
                          {"top-top", UIRelation::TopTop},
                          {"top-middle", UIRelation::TopMiddle},
                          {"top-bottom", UIRelation::TopBottom},
                          {"middle-middle", UIRelation::MiddleMiddle},
                          {"bottom-top", UIRelation::BottomTop},
                          {"bottom-middle", UIRelation::BottomMiddle},
                          {"bottom-bottom", UIRelation::BottomBottom},
                          {"width", UIRelation::Width},
                          {"height", UIRelation::Height},
                          {"size", UIRelation::Size}};

// Where along the other's length a relation holds on: 0 its start, 1 its end.
float HoldOf(UIRelation kind) {
    // Width, height and size also land in the default, but Follow has returned before it asks for
    // them.
    switch (kind) {
        case UIRelation::LeftLeft:
        case UIRelation::RightLeft:
        case UIRelation::TopTop:
        case UIRelation::BottomTop: return 0;
        case UIRelation::LeftRight:
        case UIRelation::RightRight:
        case UIRelation::TopBottom:
        case UIRelation::BottomBottom: return 1;
        default: return 0.5f;
    }
}
// And which of its own edges keeps the distance when distances grow as shares.
float OwnEdgeOf(UIRelation kind) {
    switch (kind) {
        case UIRelation::RightLeft:
        case UIRelation::RightCenter:
        case UIRelation::RightRight:
        case UIRelation::BottomTop:
        case UIRelation::BottomMiddle:
        case UIRelation::BottomBottom: return 1;
        case UIRelation::CenterCenter:
        case UIRelation::MiddleMiddle: return 0.5f;
        default: return 0;
    }
}
bool IsUpright(UIRelation kind) {
    // Rests on the order of the enum: a new vertical relation must stand between TopTop and
    // BottomBottom.
    return kind >= UIRelation::TopTop && kind <= UIRelation::BottomBottom;
}

}  // namespace

// Takes the owner out of the others' follower lists, which would otherwise keep an entry for it.
UIRelations::~UIRelations() {
    Clear();
}

void UIRelations::Add(Handle<UIObject> other, UIRelation relation, bool asShare) {
    if (!other || other == &_owner) return;
    auto known = std::ranges::find(_others, other, &Other::Object);
    if (known == _others.end()) {
        // The place is noted with the first relation to this object. Further relations share the
        // note, so adding one does not swallow a change that is still to be followed.
        known = _others.insert(_others.end(), {other, PlaceOf(*other), {}});
        if (!other->_followers) other->_followers = std::make_unique<std::vector<Handle<UIObject>>>();
        // Followers that are gone leave empty handles, swept out here so that the list does not
        // keep growing.
        std::erase_if(*other->_followers, [](const auto& follower) { return !follower; });
        other->_followers->push_back(&_owner);
    }
    auto& relations = known->Relations;
    auto same = std::ranges::find(relations, relation, &Relation::Kind);
    if (same == relations.end())
        relations.push_back({relation, asShare});
    else
        same->AsShare = asShare;
}

bool UIRelations::Add(Handle<UIObject> other, std::string_view relation, bool asShare) {
    auto found = std::ranges::find(Names, relation, &Name::Text);
    if (found == std::end(Names)) return false;
    // The result tells about the name alone: an empty other or the owner itself is ignored and
    // still gives true.
    Add(other, found->Kind, asShare);
    return true;
}

void UIRelations::Remove(const UIObject& other) {
    for (size_t i = 0; i < _others.size(); ++i) {
        if (_others[i].Object != &other) continue;
        Forget(*_others[i].Object);
        _others.erase(_others.begin() + static_cast<std::ptrdiff_t>(i));
        return;
    }
}

void UIRelations::Clear() {
    for (const Other& other : _others)
        if (other.Object) Forget(*other.Object);
    _others.clear();
}

void UIRelations::Forget(UIObject& other) const {
    if (other._followers) std::erase(*other._followers, Handle<UIObject>(&_owner));
}

// A parent's own place moves its children anyway.
Rect UIRelations::PlaceOf(const UIObject& other) const {
    // Children are placed in their host's units, so its corner counts as zero. The root is treated
    // alike even when it is not the direct host.
    bool isAbove = &other == _owner._host || &other == &UIRoot::Get();
    Vec2 corner = isAbove ? Vec2{} : other.Corner();
    return {corner.X, corner.Y, other._size.X, other._size.Y};
}

void UIRelations::OtherChanged(UIObject& other) {
    auto known = std::ranges::find(_others, Handle<UIObject>(&other), &Other::Object);
    if (known == _others.end()) return;
    Rect from = known->Last, to = PlaceOf(other);
    if (from == to) return;
    // Renewed before following, so that a nested call for the same object finds no difference and
    // does not apply the step twice.
    known->Last = to;
    // Copied: following may lead to changes of the relations themselves.
    std::vector<Relation> relations = known->Relations;
    for (const Relation& relation : relations) Follow(relation, from, to);
}

void UIRelations::Overlook(UIObject& other) {
    auto known = std::ranges::find(_others, Handle<UIObject>(&other), &Other::Object);
    // Takes the present place as the new starting point, so the change up to now is not followed
    // later.
    if (known != _others.end()) known->Last = PlaceOf(other);
}

void UIRelations::Follow(const Relation& relation, const Rect& from, const Rect& to) {
    Vec2 corner = _owner.Corner(), size = _owner._size;
    auto grown = [&](float own, float before, float now) {
        if (!relation.AsShare) return own + now - before;
        // For an own length of 50 while the other grows from 100 to 200, a share gives 100 and the
        // plain way 150. From a length of 0 no ratio exists, so the own one stays.
        return before > 0 ? own * now / before : own;
    };
    bool width = relation.Kind == UIRelation::Width || relation.Kind == UIRelation::Size;
    bool height = relation.Kind == UIRelation::Height || relation.Kind == UIRelation::Size;
    if (width || height) {
        Vec2 now{width ? grown(size.X, from.Width, to.Width) : size.X,
                 height ? grown(size.Y, from.Height, to.Height) : size.Y};
        _owner.SetSize(now, true);
        return;
    }
    bool upright = IsUpright(relation.Kind);
    float oldStart = upright ? from.Y : from.X, oldLength = upright ? from.Height : from.Width;
    float newStart = upright ? to.Y : to.X, newLength = upright ? to.Height : to.Width;
    float& place = upright ? corner.Y : corner.X;
    float hold = HoldOf(relation.Kind);
    // Right-right as a share, the other growing from 200 to 300 at 0, the owner 50 wide at 130:
    // its right edge is at 180, a distance of -20, which becomes -30. The new place is 300 - 30 -
    // 50 = 220.
    if (relation.AsShare && oldLength > 0) {
        float edge = (upright ? size.Y : size.X) * OwnEdgeOf(relation.Kind);
        float distance = place + edge - (oldStart + oldLength * hold);
        place = newStart + newLength * hold + distance * newLength / oldLength - edge;
    } else {
        // The owner keeps its size here, so its own edge cancels out and only the point it holds
        // on to matters. When the other grows from 200 to 300 in place, right-right moves by 100
        // and center-center by 50.
        place += newStart + newLength * hold - oldStart - oldLength * hold;
    }
    _owner.SetCorner(corner);
}

}  // namespace Engine
