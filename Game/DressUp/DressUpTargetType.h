// The wardrobe's three tabs.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(DressUpTargetType, None = -1, Clothing, PetClothing, Customization)

}  // namespace Game
