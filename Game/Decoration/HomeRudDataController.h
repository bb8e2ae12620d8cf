// Where the heroine's hair and looks for the home's cut-scenes are found.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class HomeRudDataController {
public:
    Task<bool> CheckHairHaveAnimation(int hairId);
    Task<std::string> GetHairAnimationAssetPath(int hairId, std::string animationName);  // empty when there is none
};

}  // namespace Game
