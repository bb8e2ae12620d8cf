// One moment for each id, such as when a shop item can be had again. In which unit is up to whoever keeps it.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct PersistentStateEntity : DataEntry {
    int64_t RecordTime = 0;

    PersistentStateEntity() = default;
    PersistentStateEntity(int id, int64_t recordTime) : RecordTime(recordTime) { Id = id; }
    CLASS(PersistentStateEntity, DataEntry, RecordTime)
};

class PersistentStateProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<PersistentStateEntity>> Entities;

    std::shared_ptr<PersistentStateEntity> QueryStateEntityById(int id) const;  // null when there is none
    std::shared_ptr<PersistentStateEntity> FindOrCreateFileById(int id, int64_t lastTime = -1);

    CLASS(PersistentStateProfile, PersistentScriptableObject, Entities)
};

}  // namespace Game
