#include "Game/DressUp/MainCharacterSpawnManager.h"

#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(MainCharacterSpawnManager);

Task<> MainCharacterSpawnManager::Initialize() {
    NotBuilt("MainCharacterSpawnManager::Initialize");
    co_return;
}

Task<Handle<SceneObject>> MainCharacterSpawnManager::Spawn(bool) {
    NotBuilt("MainCharacterSpawnManager::Spawn");
    co_return nullptr;
}

Task<> MainCharacterSpawnManager::RecycleSpawn(bool) {
    NotBuilt("MainCharacterSpawnManager::RecycleSpawn");
    co_return;
}

std::shared_ptr<CharacterDressUpController> MainCharacterSpawnManager::GetCharacterDressUpController() const {
    NotBuilt("MainCharacterSpawnManager::GetCharacterDressUpController");
    return nullptr;
}

static Task<> PutHeroineAway() {
    if (auto heroine = MainCharacterSpawnManager::Instance()) co_await heroine->RecycleSpawn(true);
}
REGISTER(SceneChange{SceneChange::Leaving, PutHeroineAway});

}  // namespace Game
