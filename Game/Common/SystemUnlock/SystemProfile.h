// The features that the player has unlocked. A feature stays so, and its unlocking is celebrated once.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct SystemUnlockEntity : DataEntry {
    bool IsUnLock = false;

    SystemUnlockEntity() = default;
    SystemUnlockEntity(int id, bool isLock) : IsUnLock(isLock) { Id = id; }  // true is unlocked, in spite of the name
    void Unlock() { IsUnLock = true; }

    CLASS(SystemUnlockEntity, DataEntry, IsUnLock)
};

class SystemProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<SystemUnlockEntity>> Systems;

    std::shared_ptr<SystemUnlockEntity> QueryEntryById(int id) const;  // null when there is no record yet
    std::shared_ptr<SystemUnlockEntity> FindOrCreateEntryById(int id);
    bool QuerySystemIsUnlockById(int id) const;
    void Unlock(int id);

    CLASS(SystemProfile, PersistentScriptableObject, Systems)
};

}  // namespace Game
