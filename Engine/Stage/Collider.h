// Places that a finger can hit. They follow their object; nothing here moves or bounces. Offsets and sizes are in the
// object's own units.
#pragma once

#include <vector>

#include "Engine/Stage/Component.h"
#include "Engine/Stage/Layers.h"

namespace Engine {

class Collider : public Component {
public:
    Vec2 Offset;

    bool Contains(Vec2 world) const;

    // Every active collider at a place of the world, the one first that the player sees on top: by the topmost renderer
    // of its object (else of what lies below it, else above it), then the one later in the tree.
    static std::vector<Handle<Collider>> PickAll(Vec2 world, LayerMask layers = {});

protected:
    virtual bool HasPoint(Vec2 local) const = 0;  // the offset is taken off already
    void Enlist(bool enabled) override;

private:
    static std::vector<Collider*>& Enabled();
    const Component& Shown() const;

    CLASS(Collider, Component, Offset)
};

class BoxCollider : public Collider {
public:
    Vec2 Size{1, 1};
    CLASS(BoxCollider, Collider, Size)
protected:
    bool HasPoint(Vec2 local) const override;
};

class CircleCollider : public Collider {
public:
    float Radius = 0.5f;
    CLASS(CircleCollider, Collider, Radius)
protected:
    bool HasPoint(Vec2 local) const override;
};

class PolygonCollider : public Collider {
public:
    std::vector<Vec2> Points;  // of one outline, which may be concave
    CLASS(PolygonCollider, Collider, Points)
protected:
    bool HasPoint(Vec2 local) const override;
};

}  // namespace Engine
