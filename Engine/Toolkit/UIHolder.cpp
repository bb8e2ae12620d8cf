/*
 * Draws a scene object at a place in the UI and manages who destroys it. SetTarget marks the
 * object as hosted, and Detach undoes that. Put loads an object through the shared source and
 * hands it to a holder or graph.
 */
#include "Engine/Toolkit/UIHolder.h"

#include "Engine/Animation/Skeleton.h"
#include "Engine/Core/Log.h"
#include "Engine/Stage/StageRenderer.h"

namespace Engine {

namespace {

UIHolder::ObjectSource& Source() {
    static UIHolder::ObjectSource source;
    return source;
}

}  // namespace

UIHolder::UIHolder(Handle<SceneObject> target, Owner owner) {
    SetTarget(target, owner);
}

void UIHolder::SetTarget(Handle<SceneObject> target, Owner owner) {
    // Drop needs the old owner, so it must run before _owner changes. For the same target only the
    // ownership is updated.
    if (_target != target) Drop();
    _target = target;
    _owner = owner;
    if (target) target->SetHosted(true);
}

Handle<SceneObject> UIHolder::Detach() {
    Handle<SceneObject> target = std::exchange(_target, nullptr);
    if (target) target->SetHosted(false);
    return target;
}

void UIHolder::Drop() {
    bool isOwn = _owner == Owner::Holder;
    if (Handle<SceneObject> old = Detach(); old && isOwn) old->Destroy();
}

void UIHolder::OnDispose() {
    Drop();
}

void UIHolder::Draw(DrawList& list, const UIDrawState& state) {
    if (!_target || !_target->IsActive()) return;
    // The negative y turns the scene's upward axis into the UI's downward one: (0.5, -0.5) lands
    // at (50, 50).
    DrawSubtree(list, *_target, state.Place * Affine::Scaling({_units.X, -_units.Y}),
                state.Tint.WithAlpha(state.Tint.A * state.Alpha));
}

void UIHolder::SetSource(ObjectSource source) {
    Source() = std::move(source);
}

Task<Handle<SceneObject>> UIHolder::Put(std::string address, Handle<UIObject> place, Vec3 scale, Materials materials) {
    auto show = [place](Handle<SceneObject> object) {
        if (auto holder = place.As<UIHolder>())
            holder->SetTarget(object);
        else if (auto graph = place.As<UIGraph>())
            graph->SetContent(object ? new UIHolder(object) : nullptr);
    };
    if (!place) co_return nullptr;
    // The old object goes before loading starts, so the place stays empty if loading fails.
    show(nullptr);
    Handle<SceneObject> object;
    if (Source()) object = co_await Source()(address);
    if (!object) {
        Log::Error("No object to show at \"" + address + "\"", "UI");
        co_return nullptr;
    }
    // The place may have vanished during the wait; nobody else would then destroy the new object.
    if (!place) {
        object->Destroy();
        co_return nullptr;
    }
    if (auto skeleton = object->GetInChildren<Skeleton>(true); skeleton && materials == Materials::Private)
        for (const auto& material : skeleton->Player().Materials()) skeleton->OwnMaterial(material);
    // Inactive until position and scale are set, so it never shows with its old ones.
    object->SetActive(false);
    show(object);
    object->SetLocalPosition({});
    object->SetLocalScale(scale);
    object->SetActive(true);
    co_return object;
}

}  // namespace Engine
