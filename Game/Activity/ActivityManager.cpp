#include "Game/Activity/ActivityManager.h"

#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ActivityManager);

void ActivityManager::Init() {
    NotBuilt("ActivityManager::Init");
}

Handle<IActivityScoreInLevel> ActivityManager::GetShowInGameActivity() const {
    NotBuilt("ActivityManager::GetShowInGameActivity");
    return nullptr;
}

std::vector<Handle<IActivityScore>> ActivityManager::GetAllShowInGameWinActivity() const {
    NotBuilt("ActivityManager::GetAllShowInGameWinActivity");
    return {};
}

}  // namespace Game
