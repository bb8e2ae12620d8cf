#include "Game/Activity/ActivityManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ActivityManager);

void ActivityManager::Init() {
    NotBuilt("ActivityManager::Init");
}

}  // namespace Game
