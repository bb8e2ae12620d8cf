// The program: opens the content and the first scene. Everything else begins there.

#include <optional>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Audio/AudioDevice.h"
#include "Engine/Audio/AudioPause.h"
#include "Engine/Platform/Application.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Resource/ContentSources.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/GameStart/BootStrap.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"

using namespace Game;

// The package is started before anything else, as the prefab and the scene are loaded after it.
// With a name, the boot is created and has to finish before that scene loads; without one, the
// start scene is loaded straight away.
static Task<> OpenFirstScene(std::string name) {
    co_await AssetPackage::Default().Start(HotUpdaterConfigHelper::PackageSettings());
    if (!name.empty()) {
        // The start scene brings the boot along; any other one finds the game ready.
        Handle<SceneObject> boot =
            co_await AssetsManager::Instance().LoadAndInstanceAsync("Assets/Game/GameStart/Prefab/Boot.prefab");
        // Asked for before the scene changes below, so that the boot object outlasts that change.
        boot->KeepAlive();
        co_await boot->Get<BootStrap>()->Boot();
    }
    Scene::Load(name.empty() ? std::string(SharedConsts::SceneNameGameStart) : name, false);
}

int main(int count, char** arguments) {
    const ApplicationFacts facts{.ProductName = "Gastrolume", .Version = "1.0.0", .FolderName = "gastrolume"};
    int result = RunApplication(facts, count, arguments, [](const StartOptions& options) {
        for (const auto& [key, value] : options.Settings) Settings::Set(key, value);
        Game::Logger::Configure();
        if (!options.Headless) AudioDevice::Open();
        // Closing also happens once more after the loop has ended, so it has to bear being called
        // twice.
        Device::Current().Quitting.Add(Listener<>::Lasting(AudioDevice::Close));
        Device::Current().Paused.Add(Listener<bool>::Lasting([](bool paused) {
            static std::optional<AudioPause> silence;
            // The pause lasts as long as the optional holds a value. A repeated notice changes
            // nothing: a second true finds it filled already, and a second false finds it empty.
            if (paused != silence.has_value()) paused ? void(silence.emplace()) : silence.reset();
        }));
        // What a frame loads must not depend on how fast the computer is just now.
        if (options.Seed) AssetPackage::Default().SetFrameBudget(std::numeric_limits<double>::infinity());
        InstallContentSources();
        // The callback returns without waiting for the scene, which goes on loading while the
        // application runs.
        OpenFirstScene(options.Scene).Detach();
    });
    AudioDevice::Close();
    Stage::Clear();
    DataObject::EndAll();
    return result;
}
