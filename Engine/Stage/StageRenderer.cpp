/*
 * Holds what renderers share: their world bounds, their private materials and the helpers for
 * whole subtrees. OwnMaterial keeps one copy for each shared material, and MaterialFor finds it
 * again at drawing time. DrawSubtree hands the work to a painter of its own, apart from any that
 * draws the scenes.
 */
#include "Engine/Stage/StageRenderer.h"

#include "Engine/Stage/ScenePainter.h"

namespace Engine {
namespace {

// Calls with sorting layer and order of every renderer and group below an object.
template <class Call>
void ForEachSorted(const SceneObject& root, Call call) {
    for (const auto& renderer : root.GetAllInChildren<StageRenderer>(true))
        call(renderer, renderer->SortingLayer, renderer->SortingOrder);
    for (const auto& group : root.GetAllInChildren<SortingGroup>(true))
        call(group, group->SortingLayer, group->SortingOrder);
}

}  // namespace

Rect StageRenderer::Bounds() const {
    return GetObject().World().Bounds(LocalBounds());
}

Material& StageRenderer::OwnMaterial(const std::shared_ptr<Engine::Material>& shared) {
    const auto& original = shared ? shared : Material::Default();
    // No material and the default one lead to the same entry, hence to the same copy.
    std::shared_ptr<Engine::Material>& own = _ownMaterials[original];
    if (!own) own = original->Copy();
    return *own;
}

const Material* StageRenderer::MaterialFor(const std::shared_ptr<Engine::Material>& shared) const {
    if (!_ownMaterials.empty()) {
        auto own = _ownMaterials.find(shared ? shared : Material::Default());
        if (own != _ownMaterials.end()) return own->second.get();
    }
    // Without a copy, null is passed on and stands for the default material.
    return shared.get();
}

void SetSortingLayer(SceneObject& root, SortingLayer layer) {
    ForEachSorted(root, [=](const auto&, SortingLayer& its, int&) { its = layer; });
}
void SetSortingOrder(SceneObject& root, int order) {
    ForEachSorted(root, [=](const auto&, SortingLayer&, int& its) { its = order; });
}
int HighestSortingOrder(const SceneObject& root) {
    // Orders of -5 and -2 therefore give 0. Groups are not asked.
    int highest = 0;
    for (const auto& renderer : root.GetAllInChildren<StageRenderer>(true))
        highest = std::max(highest, renderer->SortingOrder);
    return highest;
}
Rect BoundsOf(const SceneObject& root) {
    Rect bounds;
    for (const auto& renderer : root.GetAllInChildren<StageRenderer>())
        if (renderer->IsEnabled()) bounds = bounds.Union(renderer->Bounds());
    return bounds;
}

void DrawSubtree(DrawList& list, SceneObject& root, const Affine& place, Color tint) {
    static ScenePainter& painter = *new ScenePainter;
    ScenePainter::Look look;
    Handle<SceneObject> parent = root.Parent();
    // Takes the parent's placement out before adding the caller's: with the parent at 10, an
    // object at 12 in the world and a place that moves by 3, it is drawn at 5.
    look.Place = parent ? place * parent->World().Inverse() : place;
    look.IsWorld = false;
    look.Tint = tint;
    painter.DrawObject(list, root, look);
}

}  // namespace Engine
