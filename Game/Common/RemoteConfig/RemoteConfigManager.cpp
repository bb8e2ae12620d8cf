#include "Game/Common/RemoteConfig/RemoteConfigManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

Task<> RemoteConfigManager::Initialize() {
    NotBuilt("RemoteConfigManager::Initialize");
    co_return;
}

}  // namespace Game
