// Brings up everything that lives as long as the program, once and in a fixed order. It stands in the first scene;
// every scene's controller awaits it before it builds, so any scene can be the first one if a BootStrap is loaded with
// it.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/SceneManagement/Bootable.h"
#include "Game/PersistentScene/PersistentObjectsLoader.h"

namespace Game {

class BootStrap : public Bootable {
public:
    Handle<Game::PersistentObjectsLoader> PersistentObjectsLoader;

    // Requests that come while it runs share it. After a failure the next one begins anew.
    Task<> Boot() override;
    static void Forget();  // the next session boots anew

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    Task<> Run();
    static Task<> InstantiateGlobalObject();
    static void InitializeSave();
    static void InitializeLanguage();
    static void InitializeManagers();
    static Task<> InstantiateFontAsset();
    static Task<> RegisterFont(std::string name, std::string suffix = "ttf");
    static void InitializeFacebook();
    void InitializeAnalyticsTracking();

    static inline bool _booted = false;
    static inline Task<> _booting;

    CLASS(BootStrap, Bootable, PersistentObjectsLoader)
};

}  // namespace Game
