// The way from one scene to another, with the loading screen between them: GoToScene(SharedConsts::SceneNameHome);
#pragma once

#include <string_view>

namespace Game {

void GoToScene(std::string_view scene);

}  // namespace Game
