// Builds the parameters of a level by its type and its goal, and has its orders generated.
#pragma once

#include "Game/Restaurant/Manager/LevelController.h"

namespace Game::LevelControllerFactory {

std::shared_ptr<LevelController> Create(std::shared_ptr<const LevelEntry> entry, float controlPoint, bool simpleMode,
                                        LevelType levelType);

}  // namespace Game::LevelControllerFactory
