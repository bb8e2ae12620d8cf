// A condition of a picture or a cooking product: this ingredient is on the plate, or this device is at that level.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

struct Dependency {
    int Id = 0;
    bool IgnoreLevel = false;
    int Level = 0;  // exactly this one
    RECORD(Dependency, Id, IgnoreLevel, Level)
};

}  // namespace Game
