// The home can't show the town's windows: the town opens the wanted one when the player arrives.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(HomeBackActionType, None, ActiveReturn, OpenLevelSelectWindow, OpenWorkTableUpgradeWindow, OpenPropUpgradeWindow,
     OpenLevelsWithStars)

bool LeaveHomeFor(HomeBackActionType window);  // false where the player isn't at home

}  // namespace Game
