// All events of the game.
#pragma once

#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Game {

class IActivityScoreInLevel;

class ActivityManager : public DataObject {
public:
    void Init();  // at the boot
    // The event that shows a score of its own in levels; absent when none does.
    Handle<IActivityScoreInLevel> GetShowInGameActivity() const;

    CLASS(ActivityManager, DataObject)
};

}  // namespace Game
