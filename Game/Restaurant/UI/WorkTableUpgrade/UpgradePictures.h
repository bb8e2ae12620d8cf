// Where windows find how a device or ingredient looks at a level.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game::UpgradePictures {

Task<> Load(int restaurantId);  // before the first of its pictures is shown
std::string UrlOf(int restaurantId, int itemId, int level);

}  // namespace Game::UpgradePictures
