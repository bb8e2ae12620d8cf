/*
 * Creates the duel's session on first use and gives access to its last match.
 */
#include "Game/RestaurantPK/RestaurantPKManager.h"

#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

RestaurantPKManager::RestaurantPKManager() = default;
// Stands here because deleting the session through unique_ptr needs the complete
// RestaurantPKEvent.
RestaurantPKManager::~RestaurantPKManager() = default;

RestaurantPKEvent& RestaurantPKManager::ResPKEvent() {
    if (!_resPKEvent) _resPKEvent = std::make_unique<RestaurantPKEvent>();
    return *_resPKEvent;
}

std::shared_ptr<RestaurantPKRuntimeData> RestaurantPKManager::RuntimeData() const {
    // Merely asking doesn't create a session.
    return _resPKEvent ? _resPKEvent->RuntimeData : nullptr;
}

std::shared_ptr<LevelEntry> RestaurantPKManager::GetLevelEntryDeepCopy() const {
    auto match = RuntimeData();
    return match ? match->GetLevelEntryDeepCopy() : nullptr;
}

}  // namespace Game
