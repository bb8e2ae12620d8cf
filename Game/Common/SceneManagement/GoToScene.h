// The way from one scene to another, with the loading screen between them: GoToScene(SharedConsts::SceneNameHome);
#pragma once

#include <functional>
#include <string_view>

#include "Game/Engine.h"

namespace Game {

void GoToScene(std::string_view scene);

// For what must end before the loading screen comes.
void OnGoToScene(LifeId owner, std::function<void(const std::string& scene)> tell);

}  // namespace Game
