// What many windows and the window system need of the UI toolkit: packages by way of the asset manager, scene objects and
// effects inside of windows, and the feel of a touch.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Engine.h"

namespace Game {

struct UIPackageEntry;

class ToolkitUtils {
public:
    // Packages and the loaders of windows take everything they show from the asset manager.
    static void InstallSources();
    // None, and logged, when there is no such package.
    static Task<Handle<UIPackage>> AddPackage(const UIPackageEntry& packageEntry);
    static Task<Handle<UIPackage>> AddPackage(std::string packagePath, std::string packageName);
    static void RemovePackage(const std::string& packageName);
    static void UnloadAssets(const std::string& packageName);
    static void ReloadAssets(const std::string& packageName);
};

}  // namespace Game
