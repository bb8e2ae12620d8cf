// All events of the game.
#pragma once

#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Game {

class ActivityManager : public DataObject {
public:
    void Init();  // at the boot

    CLASS(ActivityManager, DataObject)
};

}  // namespace Game
