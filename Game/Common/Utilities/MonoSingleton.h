// Components that exist once. MonoSingleton: must exist whenever it is asked for and survives scene changes; it is found
// or made. SingletonComponent: an author placed it in a scene; it is found, never made, and may be absent.
#pragma once

#include "Engine/Core/Log.h"
#include "Engine/Core/Names.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

// Finds or makes the object of that name under the kept-alive object "MonoSingleton".
Handle<SceneObject> CreateSingletonObject(std::string_view name);

template <class T>
class MonoSingleton : public Component {
public:
    static Handle<T> Instance() {
        if (_instance) return _instance;
        if (Handle<T> placed = SceneObject::FindComponent<T>()) return _instance = placed;
        Handle<SceneObject> object = CreateSingletonObject(T::SimpleName);
        if (object) _instance = object->template Add<T>();
        return _instance;
    }

    void Startup() {}  // asking for the instance is enough to make it exist
    virtual void Dispose() {}
    void DestroySelf() {
        Dispose();
        _instance = nullptr;
        GetObject().Destroy();
    }

protected:
    virtual void Init() {}
    void OnCreate() override {
        if (!_instance) _instance = static_cast<T*>(this);
        if (!GetObject().Parent()) GetObject().KeepAlive();
        Init();
    }

private:
    static inline Handle<T> _instance;
};

class ComponentWithInit : public Component {
public:
    void InitIfNeeded() {
        if (_isInitialized) return;
        Init();
        _isInitialized = true;
    }

protected:
    virtual void Init() {}

private:
    bool _isInitialized = false;
    CLASS(ComponentWithInit, Component)
};

template <class T>
class SingletonComponent : public ComponentWithInit {
public:
    static Handle<T> Instance() {
        if (!_instance) _instance = SceneObject::FindComponent<T>();
        if (!_instance) {
            Log::Error(ReadableName(typeid(T)) + " is nothing");
            return nullptr;
        }
        _instance->InitIfNeeded();
        return _instance;
    }

private:
    static inline Handle<T> _instance;
};

}  // namespace Game
