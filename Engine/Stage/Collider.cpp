/*
 * Finds which colliders lie under a point of the world and sorts them as the player sees them.
 * Enabled colliders enter a shared list, and PickAll tests each of them in its object's own space
 * through HasPoint of its shape. Those that are hit are ordered by the renderer that stands for
 * them, with the tree deciding between colliders that share one.
 */
#include "Engine/Stage/Collider.h"

#include "Engine/Stage/ScenePainter.h"

namespace Engine {

REGISTER_CLASS(BoxCollider);
REGISTER_CLASS(CircleCollider);
REGISTER_CLASS(PolygonCollider);

namespace {

// Counts for everything below a hosted object, as it asks each parent up to the root.
bool IsHosted(const SceneObject& object) {
    if (object.IsHosted()) return true;
    Handle<SceneObject> parent = object.Parent();
    return parent && IsHosted(*parent);
}

// The renderer drawn last at and below an object, but not below another collider: that one answers for itself.
const StageRenderer* Topmost(const SceneObject& object, bool below) {
    const StageRenderer* top = nullptr;
    auto take = [&top](const StageRenderer* renderer) {
        if (renderer && renderer->IsEnabled() && (!top || ScenePainter::IsAbove(*renderer, *top))) top = renderer;
    };
    for (const auto& renderer : object.GetAll<StageRenderer>()) take(renderer.Get());
    for (int i = 0; below && i < object.ChildCount(); ++i) {
        Handle<SceneObject> child = object.Child(i);
        if (child->IsActive() && !child->Get<Collider>()) take(Topmost(*child, true));
    }
    return top;
}

}  // namespace

std::vector<Collider*>& Collider::Enabled() {
    static auto& all = *new std::vector<Collider*>;
    return all;
}

void Collider::Enlist(bool enabled) {
    if (enabled)
        Enabled().push_back(this);
    else
        std::erase(Enabled(), this);
}

bool Collider::Contains(Vec2 world) const {
    const Affine& place = GetObject().World();
    // An object scaled to 0 has no inverse and can't be hit. The offset comes off after the
    // inverse: at scale 2, a point 3 units to the right is 1.5 in local units, and 0.5 with an
    // offset of 1.
    return place.Determinant() != 0 && HasPoint(place.Inverse() * world - Offset);
}

// What the player sees of it.
const Component& Collider::Shown() const {
    const SceneObject& object = GetObject();
    if (const StageRenderer* own = Topmost(object, false)) return *own;
    if (const StageRenderer* below = Topmost(object, true)) return *below;
    for (Handle<SceneObject> above = object.Parent(); above; above = above->Parent())
        if (const StageRenderer* renderer = Topmost(*above, false)) return *renderer;
    // With no renderer to be found, the collider itself is what gets compared.
    return *this;
}

std::vector<Handle<Collider>> Collider::PickAll(Vec2 world, LayerMask layers) {
    struct Hit {
        Collider* Of;
        const Component* Shown;
    };
    std::vector<Hit> hits;
    for (Collider* collider : Enabled()) {
        const SceneObject& object = collider->GetObject();
        if (!layers.Has(object.Layer()) || !collider->Contains(world) || IsHosted(object)) continue;
        Hit hit{collider, &collider->Shown()};
        auto isAbove = [&hit](const Hit& other) {
            if (hit.Shown != other.Shown) return ScenePainter::IsAbove(*hit.Shown, *other.Shown);
            return ScenePainter::IsLaterInTree(hit.Of->GetObject(), other.Of->GetObject());
        };
        // Goes in before the first hit that it lies above, so the list is sorted from the top down
        // at every step.
        hits.insert(std::ranges::find_if(hits, isAbove), hit);
    }
    std::vector<Handle<Collider>> all;
    for (const Hit& hit : hits) all.push_back(hit.Of);
    return all;
}

bool BoxCollider::HasPoint(Vec2 local) const {
    // The edge itself counts as inside.
    return std::abs(local.X) <= Size.X / 2 && std::abs(local.Y) <= Size.Y / 2;
}

bool CircleCollider::HasPoint(Vec2 local) const {
    return local.X * local.X + local.Y * local.Y <= Radius * Radius;
}

// Inside when a ray to the right leaves the outline an odd number of times.
bool PolygonCollider::HasPoint(Vec2 local) const {
    bool inside = false;
    // Starts with the edge from the last point to the first, which closes the outline. Without
    // points the loop doesn't run.
    for (size_t i = 0, before = Points.size() - 1; i < Points.size(); before = i++) {
        Vec2 a = Points[i], b = Points[before];
        // Skips edges that don't cross the point's height, level ones among them, so the division
        // below is never by zero. A corner exactly at that height counts as not above it, and so
        // isn't counted twice where the outline passes through.
        if ((a.Y > local.Y) == (b.Y > local.Y)) continue;
        if (local.X < a.X + (b.X - a.X) * (local.Y - a.Y) / (b.Y - a.Y)) inside = !inside;
    }
    return inside;
}

}  // namespace Engine
