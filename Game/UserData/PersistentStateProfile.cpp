/*
 * Keeps one saved time record for each id, which is looked up or, on demand, made.
 */
#include "Game/UserData/PersistentStateProfile.h"

#include "Game/Common/Persistence/UncountedProfile.h"

namespace Game {

REGISTER_CLASS(PersistentStateProfile);
REGISTER(UncountedProfile{PersistentStateProfile::SimpleName});

std::shared_ptr<PersistentStateEntity> PersistentStateProfile::QueryStateEntityById(int id) const {
    return FindById(Entities, id);
}

// lastTime only goes into a new record. If the id is known, its record comes back with the time it
// already has, and nothing is saved.
std::shared_ptr<PersistentStateEntity> PersistentStateProfile::FindOrCreateFileById(int id, int64_t lastTime) {
    if (auto entity = QueryStateEntityById(id)) return entity;
    Entities.push_back(std::make_shared<PersistentStateEntity>(id, lastTime));
    SaveToCache();
    return Entities.back();
}

}  // namespace Game
