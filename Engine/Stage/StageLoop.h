// The stage's own bookkeeping, for this folder only: which component is due for which hook, and what is about to go.
#pragma once

#include <vector>

#include "Engine/Stage/Component.h"

namespace Engine {

class StageLoop {
public:
    static StageLoop& Get();

    // Creates, enables or disables a component as it and its object now stand.
    void Settle(Component& component);
    void Settle(const std::vector<SceneObject*>& objects);
    // The order in which scenes are drawn must be found anew.
    void TreeChanged() { ++_treeVersion; }
    uint64_t TreeVersion() const { return _treeVersion; }

    void Doom(SceneObject& object) { _doomedObjects.push_back(&object); }
    void Doom(Component& component) { _doomedComponents.push_back(&component); }
    void DoomAfter(SceneObject& object, double seconds);
    void DestroyNow(SceneObject& object);
    void DestroyNow(Component& component);

    void Start();
    void Update();
    void LateUpdate();
    void Destroy();
    void FreeDead();

    void TellPause(bool paused);
    void TellFocus(bool focused);
    void TellQuit();
    void Clear();
    bool IsEnding() const { return _ending; }

private:
    using Hook = void (Component::*)();
    using List = std::vector<Component*>;  // with gaps where components left

    StageLoop();
    static const void* FunctionBehind(const Component& component, Hook hook);
    static void Run(Component& component, Hook hook, const char* name);
    void Enlist(Component& component);
    void Unlist(Component& component);
    void RunAll(List& list, int Component::* place, Hook hook, const char* name);
    void Tell(const char* what, const std::function<void(Component&)>& call);
    static void TellDestroyed(Component& component);
    void Bury(Component& component);

    List _updated, _lateUpdated;
    std::vector<Handle<Component>> _unstarted;
    std::vector<Handle<SceneObject>> _doomedObjects;
    std::vector<Handle<Component>> _doomedComponents;
    struct Delayed {
        Handle<SceneObject> Object;
        double At;
    };
    std::vector<Delayed> _delayed;
    std::vector<SceneObject*> _deadObjects;  // freed at the end of the frame, since their code may still be running
    List _deadComponents;
    const void* _idleUpdate = nullptr;
    const void* _idleLateUpdate = nullptr;
    uint64_t _treeVersion = 1;
    bool _ending = false;
};

// "Town/House/Door", for messages.
std::string PathOf(const SceneObject& object);

}  // namespace Engine
