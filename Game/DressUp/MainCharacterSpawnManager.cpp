#include "Game/DressUp/MainCharacterSpawnManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(MainCharacterSpawnManager);

Task<> MainCharacterSpawnManager::Initialize() {
    NotBuilt("MainCharacterSpawnManager::Initialize");
    co_return;
}

Task<> MainCharacterSpawnManager::RecycleSpawn(bool) {
    NotBuilt("MainCharacterSpawnManager::RecycleSpawn");
    co_return;
}

}  // namespace Game
