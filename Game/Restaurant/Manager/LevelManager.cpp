#include "Game/Restaurant/Manager/LevelManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

int LevelManager::LevelGoalReached() const {
    NotBuilt("LevelManager::LevelGoalReached");
    return 0;
}

}  // namespace Game
