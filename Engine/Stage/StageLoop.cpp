/*
 * Drives the life of components: the frame's phases call Start, Update, LateUpdate and Destroy,
 * which work through lists of what is due. Settle compares the state a component should be in with
 * the one it was last told, calls the hooks for the difference and keeps the lists in step. A
 * component waits among the unstarted until Start has run its OnStart, and only then enters the
 * update lists. Destruction first runs the hooks and takes things out of the tree; the memory goes
 * later, in FreeDead, so pointers held by a running loop stay valid until then.
 */
#include "Engine/Stage/StageLoop.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Stage.h"

namespace Engine {
namespace {

const PhaseHook g_start(Phase::Start, [] { StageLoop::Get().Start(); });
const PhaseHook g_update(Phase::Update, [] { StageLoop::Get().Update(); });
const PhaseHook g_lateUpdate(Phase::LateUpdate, [] { StageLoop::Get().LateUpdate(); });
const PhaseHook g_destroy(Phase::Destroy, [] { StageLoop::Get().Destroy(); });

// Passes the device's news on to the components. The device may be exchanged at any time.
struct News {
    void Pause(bool paused) { Stage::TellPause(paused); }
    void Focus(bool focused) { Stage::TellFocus(focused); }
    void Quit() { Stage::TellQuit(); }
} g_news;
const PhaseHook g_listen(Phase::Input, [] {
    static const Listener<bool> pause(&g_news, &News::Pause), focus(&g_news, &News::Focus);
    static const Listener<> quit(&g_news, &News::Quit);
    Device& device = Device::Current();
    // This runs in every input phase, so an exchanged device is noticed. Quitting is added last
    // and therefore stands for all three.
    if (device.Quitting.Has(quit)) return;
    device.Paused.AddOnce(pause);
    device.Focused.AddOnce(focus);
    device.Quitting.Add(quit);
});

}  // namespace

std::string PathOf(const SceneObject& object) {
    Handle<SceneObject> parent = object.Parent();
    return parent ? PathOf(*parent) + "/" + object.Name() : object.Name();
}

StageLoop& StageLoop::Get() {
    // Never deleted, so it is still there for whatever is destroyed while the program exits.
    static StageLoop& loop = *new StageLoop;
    return loop;
}

StageLoop::StageLoop() {
    // The functions of the bare base class serve as the mark of a hook that a class has left
    // alone.
    Component plain;
    _idleUpdate = FunctionBehind(plain, &Component::OnUpdate);
    _idleLateUpdate = FunctionBehind(plain, &Component::OnLateUpdate);
}

// Reads the class's table of virtual functions (all our compilers lay it out alike), so that a component whose class
// leaves a hook alone never enters the list of that hook.
const void* StageLoop::FunctionBehind(const Component& component, Hook hook) {
    // A pointer to a virtual member function holds the place of its entry in the table, in bytes,
    // and a shift of the object's address. Only the place matters here, and only virtual hooks may
    // be passed.
    struct {
        std::intptr_t Place, Shift;
    } parts;
    static_assert(sizeof(parts) == sizeof(hook));
    std::memcpy(&parts, &hook, sizeof(parts));
#if defined(__arm__) || defined(__aarch64__)
    // ARM keeps the mark for "virtual" in the second word, so the place is the plain offset.
    std::intptr_t place = parts.Place;
#else
    // Here the offset is stored plus one, which tells it from the address of an ordinary function:
    // with pointers of 8 bytes the third entry lies at 16 and is stored as 17.
    std::intptr_t place = parts.Place - 1;
#endif
    const char* table = nullptr;
    std::memcpy(&table, static_cast<const void*>(&component), sizeof(table));
    const void* function = nullptr;
    std::memcpy(&function, table + place, sizeof(function));
    return function;
}

// What a hook throws ends here as a log entry, so one failing component does not keep the others
// from their turn.
void StageLoop::Run(Component& component, Hook hook, const char* name) {
    try {
        (component.*hook)();
    } catch (...) {
        LogError(std::string(name) + " of " + component.ClassName() + " on " + PathOf(*component._object),
                 std::current_exception());
    }
}

void StageLoop::Settle(Component& component) {
    if (!component.IsAlive()) return;
    if (component._object->_activeInTree && !component._created) {
        // Set before the hook runs, so that a Settle from within OnCreate does not call it a
        // second time. A disabled component gets OnCreate too, as soon as its object is active.
        component._created = true;
        Run(component, &Component::OnCreate, "OnCreate");
    }
    // Read only now, because OnCreate may have disabled or destroyed the component.
    bool enabled = component.IsAlive() && component._created && component._enabled && component._object->_activeInTree;
    if (enabled == component._enabledTold) return;
    // Noted before the hook as well: if OnEnable disables its own component, the inner Settle sees
    // a difference and runs OnDisable.
    component._enabledTold = enabled;
    component.Enlist(enabled);
    if (enabled) {
        Enlist(component);
        Run(component, &Component::OnEnable, "OnEnable");
    } else {
        Unlist(component);
        Run(component, &Component::OnDisable, "OnDisable");
    }
}

void StageLoop::Settle(const std::vector<SceneObject*>& objects) {
    // The components are gathered before the first hook runs, since hooks may add or remove some
    // and would upset a walk over the objects' own lists.
    List components;
    for (const SceneObject* object : objects)
        components.insert(components.end(), object->_components.begin(), object->_components.end());
    for (Component* component : components) Settle(*component);
}

void StageLoop::Enlist(Component& component) {
    if (!component._started) {
        // A component enabled, disabled and enabled again before its start stands here twice;
        // Start skips the second entry because _started is set by then.
        _unstarted.push_back(&component);
        return;
    }
    auto add = [&](List& list, int& place, Hook hook, const void* idle) {
        // A place of 0 or more means that it is in the list already.
        if (place >= 0 || FunctionBehind(component, hook) == idle) return;
        place = static_cast<int>(list.size());
        list.push_back(&component);
    };
    add(_updated, component._updateAt, &Component::OnUpdate, _idleUpdate);
    add(_lateUpdated, component._lateUpdateAt, &Component::OnLateUpdate, _idleLateUpdate);
}

void StageLoop::Unlist(Component& component) {
    auto remove = [](List& list, int& place) {
        // Leaves a gap instead of erasing, because RunAll may be walking this list and the other
        // components' places must stay right. RunAll closes the gaps.
        if (place >= 0) list[static_cast<size_t>(place)] = nullptr;
        place = -1;
    };
    remove(_updated, component._updateAt);
    remove(_lateUpdated, component._lateUpdateAt);
}

// What is created by a starting component starts in the same frame, so that nothing is seen half made.
void StageLoop::Start() {
    // Goes by index and reads the size each time, as OnStart may append to the list. A component
    // that is disabled when its turn comes is dropped here; enabling it later puts it on the list
    // again.
    for (size_t i = 0; i < _unstarted.size(); ++i) {
        Component* component = _unstarted[i].Get();
        if (!component || component->_started || !component->_enabledTold) continue;
        component->_started = true;
        Run(*component, &Component::OnStart, "OnStart");
        // OnStart may have disabled its own component, which must then stay out of the update
        // lists.
        if (component->_enabledTold) Enlist(*component);
    }
    _unstarted.clear();
}

void StageLoop::RunAll(List& list, int Component::* place, Hook hook, const char* name) {
    // The count is fixed beforehand: what joins during the run has its first turn in the next one.
    size_t count = list.size(), kept = 0;
    for (size_t i = 0; i < count; ++i)
        if (list[i]) Run(*list[i], hook, name);
    // Closes the gaps and corrects the places, newcomers included: A, gap, C becomes A, C, and the
    // place of C goes from 2 to 1.
    for (Component* component : list) {
        if (!component) continue;
        component->*place = static_cast<int>(kept);
        list[kept++] = component;
    }
    list.resize(kept);
}

void StageLoop::Update() {
    RunAll(_updated, &Component::_updateAt, &Component::OnUpdate, "OnUpdate");
}
void StageLoop::LateUpdate() {
    RunAll(_lateUpdated, &Component::_lateUpdateAt, &Component::OnLateUpdate, "OnLateUpdate");
}

void StageLoop::DoomAfter(SceneObject& object, double seconds) {
    _delayed.push_back({&object, Clock::Time() + seconds});
}

void StageLoop::Destroy() {
    std::erase_if(_delayed, [](const Delayed& delayed) {
        // The small allowance keeps a rounding error from costing a whole frame: what is due at
        // 2.0 goes at 1.9999995 already. Entries whose object is gone are just dropped.
        if (delayed.Object && Clock::Time() < delayed.At - 1e-6) return false;
        if (delayed.Object) delayed.Object->Destroy();
        return true;
    });
    // The hooks may doom further objects; those go too.
    for (size_t i = 0; i < _doomedComponents.size(); ++i)
        if (Component* component = _doomedComponents[i].Get()) DestroyNow(*component);
    _doomedComponents.clear();
    for (size_t i = 0; i < _doomedObjects.size(); ++i)
        if (SceneObject* object = _doomedObjects[i].Get()) DestroyNow(*object);
    _doomedObjects.clear();
    FreeDead();
}

// Takes a whole subtree down in a fixed order: every OnDisable, then every OnDestroy, then removal
// from the tree. During the hooks the objects are thus still linked to each other and to their
// parent.
void StageLoop::DestroyNow(SceneObject& root) {
    if (!root.IsAlive() || root._dying) return;
    std::vector<SceneObject*> objects;
    root.ForEachBelow(true, [&](const SceneObject& each) {
        objects.push_back(const_cast<SceneObject*>(&each));
        return true;
    });
    // The whole subtree is marked before any hook runs, so a hook that destroys something inside
    // it returns at once. Being inactive is what makes Settle disable the components.
    for (SceneObject* object : objects) {
        object->_dying = object->_destroying = true;
        object->_activeInTree = false;
    }
    Settle(objects);
    // Gathered anew, since an OnDisable may have added components.
    List components;
    for (SceneObject* object : objects)
        components.insert(components.end(), object->_components.begin(), object->_components.end());
    for (Component* component : components) TellDestroyed(*component);
    for (SceneObject* object : objects) {  // what a hook has added below them
        // Children from the list above are marked as dying and return at once; only newcomers are
        // really destroyed here.
        for (Handle<SceneObject> child : object->Children())
            if (child) DestroyNow(*child);
    }
    root.TakeOut();
    for (SceneObject* object : objects) {
        for (Component* component : object->_components) Bury(*component);
        object->_components.clear();
        object->_children.clear();
        object->EndLife();
        _deadObjects.push_back(object);
    }
}

void StageLoop::DestroyNow(Component& component) {
    if (!component.IsAlive() || component._object->_dying || component._destroyTold) return;
    // Going through Settle gives the component its OnDisable before its OnDestroy.
    component._enabled = false;
    Settle(component);
    TellDestroyed(component);
    // One of the hooks may have destroyed the whole object, which buries this component along with
    // it.
    if (!component.IsAlive()) return;
    std::erase(component._object->_components, &component);
    Bury(component);
}

void StageLoop::TellDestroyed(Component& component) {
    if (!component.IsAlive() || component._destroyTold) return;
    // Set first, so that OnDestroy cannot run twice. A component that never had OnCreate gets no
    // OnDestroy either.
    component._destroyTold = true;
    if (component._created) Run(component, &Component::OnDestroy, "OnDestroy");
}

void StageLoop::Bury(Component& component) {
    if (!component.IsAlive()) return;
    component.StopRoutines();
    // Renderers and groups count in the painter's order, so their leaving calls for a new one.
    if (component._part != Component::Part::Other) TreeChanged();
    component.EndLife();
    _deadComponents.push_back(&component);
}

void StageLoop::FreeDead() {
    // The lists are emptied before anything is deleted; a destructor that adds to them then does
    // not disturb the loop.
    for (Component* component : std::exchange(_deadComponents, {})) delete component;
    for (SceneObject* object : std::exchange(_deadObjects, {})) delete object;
}

void StageLoop::Tell(const char* what, const std::function<void(Component&)>& call) {
    // Each handle is checked again at its turn, as an earlier call may have destroyed or disabled
    // the component.
    for (const Handle<Component>& component : SceneObject::FindComponents<Component>())
        if (component && component->_enabledTold) Guarded(what, [&] { call(*component); });
}
void StageLoop::TellPause(bool paused) {
    Tell("telling a component about a pause", [=](Component& component) { component.OnApplicationPause(paused); });
}
void StageLoop::TellFocus(bool focused) {
    Tell("telling a component about the focus", [=](Component& component) { component.OnApplicationFocus(focused); });
}
void StageLoop::TellQuit() {
    Tell("telling a component that the game ends", [](Component& component) { component.OnApplicationQuit(); });
    // Raised after the hooks, so the first OnApplicationQuit still finds IsEnding false.
    _ending = true;
}

void StageLoop::Clear() {
    // The flag is up while everything goes, so hooks can see that nothing new should be made. It
    // is lowered at the end, and the stage can be used again.
    _ending = true;
    Scene::DestroyAll();
    DataObject::EndAll();
    Destroy();
    _unstarted.clear();
    _ending = false;
}

bool Stage::IsEnding() {
    return StageLoop::Get().IsEnding();
}
void Stage::Clear() {
    StageLoop::Get().Clear();
}
void Stage::TellPause(bool paused) {
    StageLoop::Get().TellPause(paused);
}
void Stage::TellFocus(bool focused) {
    StageLoop::Get().TellFocus(focused);
}
void Stage::TellQuit() {
    StageLoop::Get().TellQuit();
}

}  // namespace Engine
