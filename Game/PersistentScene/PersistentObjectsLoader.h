// Fills the registry of persistent objects during the boot: first the ones that the scene lists, then the ones that it
// names by address.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/DataObject.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

// A data object that reads further content before it counts as loaded.
class ILoadsContent {
public:
    virtual ~ILoadsContent() = default;
    virtual Task<> LoadContent() = 0;
};

class PersistentObjectsLoader : public SingletonComponent<PersistentObjectsLoader> {
public:
    static inline bool Initialized = false;

    Task<> Initialize();  // once per process; a later call returns at once
    Task<> InitializeDynamicPersistentSOReferences();

    std::vector<std::shared_ptr<DataObject>> PersistentSOs;
    std::vector<std::string> DynamicPersistentSOs;

private:
    static Task<> Register(std::shared_ptr<DataObject> object);
    CLASS(PersistentObjectsLoader, ComponentWithInit, PersistentSOs, DynamicPersistentSOs)
};

// Keeps its object through all scene changes.
class DontDestroy : public Component {
protected:
    void OnCreate() override { GetObject().KeepAlive(); }
    CLASS(DontDestroy, Component)
};

// Turns what happens to the application into messages.
class ApplicationEventsDispatcher : public Component {
protected:
    void OnApplicationQuit() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationFocus(bool focused) override;
    CLASS(ApplicationEventsDispatcher, Component)
};

}  // namespace Game
