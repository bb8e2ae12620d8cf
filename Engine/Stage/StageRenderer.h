// The base of everything that a scene object shows: sprites, skeletons, particles, texts. Painters go by sorting layer,
// then order, then depth (smaller z on top), then place in the tree. The fields may be changed at any time.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/Component.h"
#include "Engine/Stage/Layers.h"

namespace Engine {

class StageRenderer : public Component {
public:
    StageRenderer() { _part = Part::Renderer; }

    Engine::SortingLayer SortingLayer;
    int SortingOrder = 0;  // -32768 to 32767
    Color Tint = White;
    bool ForcedOff = false;  // no camera and no window shows it, but Draw still works by hand

    // What it covers around the object's origin, in the object's own units. An empty one means "unknown": the renderer
    // is then drawn wherever it stands.
    virtual Rect LocalBounds() const { return {}; }
    Rect Bounds() const;  // in the world

    // Draws with `place`, which puts the object's own units into those of the list. The tint holds this renderer's own.
    virtual void Draw(DrawList& list, const Affine& place, Color tint) = 0;

    // Private materials: from the first call on the renderer draws with a copy of its own instead of the shared one,
    // which stays untouched. Kinds with several materials ask MaterialFor for each when they draw.
    Engine::Material& OwnMaterial(const std::shared_ptr<Engine::Material>& shared);
    const Engine::Material* MaterialFor(const std::shared_ptr<Engine::Material>& shared) const;

private:
    std::map<std::shared_ptr<Engine::Material>, std::shared_ptr<Engine::Material>> _ownMaterials;

    CLASS(StageRenderer, Component, SortingLayer, SortingOrder, Tint, ForcedOff)
};

// Makes everything at and below its object one unit among the others: nothing from outside comes in between.
class SortingGroup : public Component {
public:
    SortingGroup() { _part = Part::Group; }

    Engine::SortingLayer SortingLayer;
    int SortingOrder = 0;
    CLASS(SortingGroup, Component, SortingLayer, SortingOrder)
};

// Helpers for all renderers and groups at and below an object, inactive ones included.
void SetSortingLayer(SceneObject& root, SortingLayer layer);
void SetSortingOrder(SceneObject& root, int order);
int HighestSortingOrder(const SceneObject& root);  // at least 0
Rect BoundsOf(const SceneObject& root);            // of what is active, in the world

// Draws an object with everything below it, in painter's order among themselves, at a place of the caller's choice:
// what the object's parent would be lies at `place`. The tint lies over all of them. For windows that host scene
// objects; see SceneObject::SetHosted.
void DrawSubtree(DrawList& list, SceneObject& root, const Affine& place, Color tint = White);

}  // namespace Engine
