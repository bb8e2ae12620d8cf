// The registry of the game's large data objects: the save, the tables, the window system, the level's record … Each is
// found by the simple name of its class and lives as long as the session:
//
//     Windows().DestroyAllWindows();
#pragma once

#include <memory>
#include <stdexcept>

#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Game {

class PersistentObjectLocator {
public:
    // Under the name of its run-time class; a later one replaces an earlier one.
    static void Register(std::shared_ptr<DataObject> object);
    static std::shared_ptr<DataObject> Find(std::string_view className);  // none when nothing is registered

    // Fails when nothing is registered under the class's own name: an object of a derived class does not count.
    template <class T>
    static T& Get() {
        T* found = dynamic_cast<T*>(Find(T::SimpleName).get());
        if (!found) ReportMissing(T::SimpleName);
        return *found;
    }
    template <class T>
    static bool Has() {
        return Find(T::SimpleName) != nullptr;
    }
    static void Clear();

private:
    [[noreturn]] static void ReportMissing(std::string_view className);
};

}  // namespace Game
