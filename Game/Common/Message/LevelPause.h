// For what moves in a level and must stand still while it is paused:
//
//     OnLevelPause(this, [this](bool stands) { SetTimeScale(stands ? 0 : 1); });
#pragma once

#include <functional>

#include "Game/Engine.h"

namespace Game {

void OnLevelPause(LifeId owner, std::function<void(bool stands)> tell);

}  // namespace Game
