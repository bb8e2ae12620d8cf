// Operations on scene objects that accept absent ones. The most used ones are plain names in the game's namespace:
//
//     TrySetActive(_lock, isLocked);
//     _title = FindComponentInPath<CanvasText>(Owner(), "Panel/Title");
#pragma once

#include <string_view>

#include "Engine/Core/Log.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

// False when the object is absent.
inline bool TrySetActive(const Handle<SceneObject>& object, bool active) {
    if (!object) return false;
    if (object->IsActiveSelf() != active) object->SetActive(active);
    return true;
}
template <std::derived_from<Component> T>
bool TrySetActive(const Handle<T>& component, bool active) {
    return component && TrySetActive(component->Owner(), active);
}

template <class T>
Handle<T> GetComponentCertain(const Handle<SceneObject>& object) {  // adds it when there is none
    return object->GetOrAdd<T>();
}
// Absent, and logged, when there is no such child or it has no such component.
template <class T>
Handle<T> FindComponentInPath(const Handle<SceneObject>& object, std::string_view path) {
    return object->Need<T>(path);
}

inline void DestroyAllChild(const Handle<SceneObject>& object) {
    if (object)
        object->DestroyChildren();
    else
        Log::Error("[DestroyAllChild]  Destroy Parent Is Null");
}
inline void SetLayerWithChildren(const Handle<SceneObject>& object, int layer) {
    object->SetLayer(layer, true);
}

namespace GameObjectExtensions {

// These two return the object, so that calls chain.
inline Handle<SceneObject> Name(const Handle<SceneObject>& object, std::string name) {
    object->SetName(std::move(name));
    return object;
}
inline Handle<SceneObject> Layer(const Handle<SceneObject>& object, int layer) {  // its children keep theirs
    object->SetLayer(layer, false);
    return object;
}
inline void DestroySelf(const Handle<SceneObject>& object) {
    if (object) object->Destroy();
}

}  // namespace GameObjectExtensions

namespace ObjectUtils {

template <class T>
bool IsValid(const Handle<T>& object) {
    return static_cast<bool>(object);
}
inline void DestroyOrImmediate(const Handle<SceneObject>& object) {
    if (object) object->Destroy();
}
inline void DestroyAllChildren(const Handle<SceneObject>& object) {
    object->DestroyChildren();
}

}  // namespace ObjectUtils
}  // namespace Game
