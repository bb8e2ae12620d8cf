// All events of the game.
#pragma once

#include <vector>

#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Game {

class IActivityScore;
class IActivityScoreInLevel;

class ActivityManager : public DataObject {
public:
    void Init();  // at the boot
    // The event that shows a score of its own in levels; absent when none does.
    Handle<IActivityScoreInLevel> GetShowInGameActivity() const;
    // Those that have earned a score in this level and show it when the level is won.
    std::vector<Handle<IActivityScore>> GetAllShowInGameWinActivity() const;

    CLASS(ActivityManager, DataObject)
};

}  // namespace Game
