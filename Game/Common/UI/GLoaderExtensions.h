// Loaders whose picture lies in a package that may not be loaded yet.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Engine.h"

namespace Game::GLoaderExtensions {

// Adds the package that the URL names from packagePath first. The URL is set in every case.
Task<> SetUrlAsync(Handle<UILoader> gLoader, std::string url, std::string packagePath = "UI/Common/");

}  // namespace Game::GLoaderExtensions
