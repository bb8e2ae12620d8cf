/*
 * Looks features up by id without ever adding one, while unlocking first creates a missing record;
 * creation and unlocking both end in a save to the cache.
 */
#include "Game/Common/SystemUnlock/SystemProfile.h"

#include "Game/Common/Persistence/UncountedProfile.h"

namespace Game {

REGISTER_CLASS(SystemProfile);
REGISTER(UncountedProfile{SystemProfile::SimpleName});

std::shared_ptr<SystemUnlockEntity> SystemProfile::QueryEntryById(int id) const {
    return FindById(Systems, id);
}
std::shared_ptr<SystemUnlockEntity> SystemProfile::FindOrCreateEntryById(int id) {
    if (auto system = QueryEntryById(id)) return system;
    Systems.push_back(std::make_shared<SystemUnlockEntity>(id, false));
    SaveToCache();
    return Systems.back();
}
bool SystemProfile::QuerySystemIsUnlockById(int id) const {
    auto system = QueryEntryById(id);
    return system && system->IsUnLock;
}
void SystemProfile::Unlock(int id) {
    FindOrCreateEntryById(id)->Unlock();
    // A record just created was saved while still locked, so the new state needs a save of its
    // own.
    SaveToCache();
}

}  // namespace Game
