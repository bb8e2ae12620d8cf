// What a scene object does. Hooks run in this order: OnCreate inside the call that adds or clones it, OnEnable, then
// the creator's own calls, OnStart before the first OnUpdate, and at the end OnDisable, OnDestroy. In an inactive tree
// all of them wait for the first activation; a component that was never created is never told that it is destroyed.
//
//     class Spinner : public Component {
//         float Speed = 90;
//         void OnUpdate() override;
//         CLASS(Spinner, Component, Speed)
//     };
//     REGISTER_CLASS(Spinner);  // in the .cpp file
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"

namespace Engine {

class Component : public Object, public Reflected {
public:
    Component();
    ~Component() override;

    SceneObject& GetObject() const { return *_object; }
    Handle<SceneObject> Owner() const { return _object; }
    const std::string& Name() const { return _object->Name(); }

    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;
    void Destroy();  // this component alone, at the end of the frame

    // Routines end with the component. Start them with a member coroutine: StartRoutine([this] { return Blink(); });
    int StartRoutine(const std::function<Task<>()>& start);
    void StopRoutine(int routine);
    void StopRoutines();


    // An error in a hook is logged and ends that hook alone. OnUpdate and OnLateUpdate cost nothing where a class does
    // not override them.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationPause(bool /*paused*/) {}
    virtual void OnApplicationFocus(bool /*focused*/) {}
    virtual void OnApplicationQuit() {}
    // For the bookkeeping of engine kinds: runs before OnEnable and OnDisable, so that a game's class may replace those
    // without running its base's.
    virtual void Enlist(bool /*enabled*/) {}
    virtual void OnFieldsLoaded() {}  // after authored fields were loaded into a component that had been created before

private:
    friend class SceneObject;
    friend class StageLoop;
    friend class Template;
    friend class TemplateReader;
    friend class ScenePainter;
    friend class SortingGroup;
    friend class StageRenderer;
    enum class Part : uint8_t { Other, Renderer, Group };  // of the picture; asked for thousands of them
    SceneObject* _object = nullptr;
    bool _enabled = true;
    bool _created = false, _enabledTold = false, _started = false, _destroying = false, _destroyTold = false;
    Part _part = Part::Other;
    int _updateAt = -1, _lateUpdateAt = -1;  // its places in the lists of the frame
    Reflected* (*_make)() = nullptr;         // another one of its class
    mutable Component* _copy = nullptr;      // while it is being cloned
    struct Routines;
    std::unique_ptr<Routines> _routines;

    CLASS(Component, void)
};

template <class T>
Handle<T> SceneObject::Add() {
    auto* component = new T;
    component->Component::_make = []() -> Reflected* { return new T; };
    Attach(component);
    return component;
}
template <class T>
Handle<T> SceneObject::Get() const {
    for (Component* component : _components)
        if (auto* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
}
template <class T>
Handle<T> SceneObject::GetOrAdd() {
    Handle<T> found = Get<T>();
    return found ? found : Add<T>();
}
template <class T>
std::vector<Handle<T>> SceneObject::GetAll() const {
    std::vector<Handle<T>> all;
    for (Component* component : _components)
        if (auto* found = dynamic_cast<T*>(component)) all.push_back(found);
    return all;
}
template <class T>
Handle<T> SceneObject::GetInChildren(bool inactiveToo) const {
    Handle<T> found;
    ForEachBelow(inactiveToo, [&](const SceneObject& object) { return !(found = object.Get<T>()); });
    return found;
}
template <class T>
std::vector<Handle<T>> SceneObject::GetAllInChildren(bool inactiveToo) const {
    std::vector<Handle<T>> all;
    ForEachBelow(inactiveToo, [&](const SceneObject& object) {
        for (Component* component : object._components)
            if (auto* found = dynamic_cast<T*>(component)) all.push_back(found);
        return true;
    });
    return all;
}
template <class T>
Handle<T> SceneObject::GetInParents() const {
    for (const SceneObject* object = this; object; object = object->_parent)
        if (Handle<T> found = object->Get<T>()) return found;
    return nullptr;
}

template <class T>
Handle<T> SceneObject::Need(std::string_view path) const {
    Handle<SceneObject> child = Find(path);
    Handle<T> found = child ? child->Get<T>() : nullptr;
    if (!found) ReportMissing(path, typeid(T));
    return found;
}
template <class T>
Handle<T> SceneObject::FindComponent() {
    Handle<T> found;
    ForEachRoot([&](const SceneObject& root) { return !(found = root.GetInChildren<T>()); });
    return found;
}
template <class T>
std::vector<Handle<T>> SceneObject::FindComponents() {
    std::vector<Handle<T>> all;
    ForEachRoot([&](const SceneObject& root) {
        for (Handle<T>& found : root.GetAllInChildren<T>()) all.push_back(found);
        return true;
    });
    return all;
}

}  // namespace Engine
