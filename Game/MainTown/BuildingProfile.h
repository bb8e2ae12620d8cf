// Which buildings of the towns are open. A restaurant's building has the restaurant's id, any other one its system's.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Restaurant/Model/Places.h"

namespace Game {

struct TownBuildingFile : DataEntry {
    bool Unlocked = false;
    bool GiftWaits = false;  // for opening it; the player hasn't taken it yet

    TownBuildingFile() = default;
    TownBuildingFile(int id, bool unlocked) : Unlocked(unlocked || id == FirstRestaurant) { Id = id; }
    static constexpr int FirstRestaurant = Restaurants::First;  // open from the start

    CLASS(TownBuildingFile, DataEntry, Unlocked, GiftWaits)
};

class BuildingProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<TownBuildingFile>> Buildings;

    std::shared_ptr<TownBuildingFile> QueryBuildingFileById(int id) const;  // null when there is no record yet
    std::shared_ptr<TownBuildingFile> FindOrCreateFileById(int id);
    bool QueryIsUnlockById(int id) const;
    bool CheckRestaurantBuildingUnlockByRegionId(int regionId) const;
    void Unlock(int id, bool withGift = false);
    void TakeGift(int id);  // in the same frame in which the player gets it
    void DebugUnlock(int id);
    int QueryMaxUnlockRegionId() const;  // the highest number of an open restaurant; 0: none yet

    CLASS(BuildingProfile, PersistentScriptableObject, Buildings)
};

}  // namespace Game
