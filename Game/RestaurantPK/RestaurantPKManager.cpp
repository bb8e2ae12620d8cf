#include "Game/RestaurantPK/RestaurantPKManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

std::shared_ptr<LevelEntry> RestaurantPKManager::GetLevelEntryDeepCopy() const {
    NotBuilt("RestaurantPKManager::GetLevelEntryDeepCopy");
    return nullptr;
}

}  // namespace Game
