#include "Game/Activity/EventWindow.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"

namespace Game {

void GoToManager::GoToGlobalRank() {
    OpenWindow<GlobalRankWindow>();
}

}  // namespace Game
