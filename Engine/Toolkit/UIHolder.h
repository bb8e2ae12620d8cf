// A scene object inside a window: a skeleton, particles, a model. Its origin lies at the holder's top left with y up,
// 100 design units to the scene unit, so the centre of a w x h area is (w/2, -h/2) / 100 for the object itself.
//
//     graph->SetContent(new UIHolder(heroine, UIHolder::Owner::Caller));
//
// The scene object keeps living in its scene; only its drawing moves into the window.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"

namespace Engine {

class UIHolder : public UIObject {
public:
    enum class Owner { Holder, Caller };  // who destroys the object in the end

    UIHolder() = default;
    explicit UIHolder(Handle<SceneObject> target, Owner owner = Owner::Holder);

    // The old one is destroyed when it was the holder's own; Detach it first to keep it.
    void SetTarget(Handle<SceneObject> target, Owner owner = Owner::Holder);
    Handle<SceneObject> Target() const { return _target; }
    Handle<SceneObject> Detach();  // gives it back alive, inactive no longer drawn by anyone

    // Design units per scene unit and axis; negative ones mirror.
    void SetUnits(Vec2 unitsPerSceneUnit) { _units = unitsPerSceneUnit; }
    Vec2 Units() const { return _units; }

    // Loads a template's object into a graph or another holder, replacing what it held. None, and logged, when there is
    // no such object; none when its place went away meanwhile. With private materials an effect on its skeleton leaves
    // others of its kind alone.
    using ObjectSource = std::function<Task<Handle<SceneObject>>(std::string address)>;
    static void SetSource(ObjectSource source);
    enum class Materials { Shared, Private };
    static Task<Handle<SceneObject>> Put(std::string address, Handle<UIObject> place, Vec3 scale = {1, 1, 1},
                                         Materials materials = Materials::Shared);

    void Draw(DrawList& list, const UIDrawState& state) override;
    Handle<UIObject> HitTest(Vec2) override { return nullptr; }

protected:
    void OnDispose() override;

private:
    void Drop();
    Handle<SceneObject> _target;
    Owner _owner = Owner::Caller;
    Vec2 _units{100, 100};
};

}  // namespace Engine
