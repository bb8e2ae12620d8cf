// Lays an object along others: when the other one moves or grows, this one keeps its distance. The first edge is its
// own, the second the other's; for the parent only the size counts.
//
//     close->Relations().Add(window, "right-right");
#pragma once

#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"

namespace Engine {

class UIObject;

ENUM(UIRelation, LeftLeft, LeftCenter, LeftRight, CenterCenter, RightLeft, RightCenter, RightRight, TopTop, TopMiddle,
     TopBottom, MiddleMiddle, BottomTop, BottomMiddle, BottomBottom, Width, Height, Size)

class UIRelations {
public:
    explicit UIRelations(UIObject& owner) : _owner(owner) {}
    ~UIRelations();

    // With asShare the distance grows with the other one's size. The same relation twice counts once.
    void Add(Handle<UIObject> other, UIRelation relation, bool asShare = false);
    // "left-right", "center-center", "middle-middle", "width", "size" …; false when there is no such relation.
    bool Add(Handle<UIObject> other, std::string_view relation, bool asShare = false);
    void Remove(const UIObject& other);
    void Clear();
    bool IsEmpty() const { return _others.empty(); }

    void OtherChanged(UIObject& other);  // it moved or was resized
    void Overlook(UIObject& other);      // the same, but the owner stays

private:
    struct Relation {
        UIRelation Kind;
        bool AsShare;
    };
    struct Other {
        Handle<UIObject> Object;
        Rect Last;  // where it was when the owner last followed
        std::vector<Relation> Relations;
    };
    Rect PlaceOf(const UIObject& other) const;
    void Follow(const Relation& relation, const Rect& from, const Rect& to);
    void Forget(UIObject& other) const;
    UIObject& _owner;
    std::vector<Other> _others;
};

}  // namespace Engine
