/*
 * Keeps the records of which town buildings are open and which still hold a gift. Readers and
 * writers find a record by its building's id through QueryBuildingFileById and share it by
 * pointer, so a change is made in place and then stored with SaveToCache. A building without a
 * record counts as closed, except the first restaurant.
 */
#include "Game/MainTown/BuildingProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

REGISTER_CLASS(BuildingProfile);
REGISTER(UncountedProfile{BuildingProfile::SimpleName});

std::shared_ptr<TownBuildingFile> BuildingProfile::QueryBuildingFileById(int id) const {
    return FindById(Buildings, id);
}

std::shared_ptr<TownBuildingFile> BuildingProfile::FindOrCreateFileById(int id) {
    if (auto building = QueryBuildingFileById(id)) return building;
    // False is only a wish: the record's constructor opens the first restaurant all the same.
    Buildings.push_back(std::make_shared<TownBuildingFile>(id, false));
    SaveToCache();
    return Buildings.back();
}

bool BuildingProfile::QueryIsUnlockById(int id) const {
    auto building = QueryBuildingFileById(id);
    // The first restaurant is open even before it has a record, as it is in the constructor of
    // TownBuildingFile.
    return building ? building->Unlocked : id == TownBuildingFile::FirstRestaurant;
}

bool BuildingProfile::CheckRestaurantBuildingUnlockByRegionId(int regionId) const {
    return QueryIsUnlockById(Config<RestaurantConfig>().GetIdByRegionId(regionId));
}

void BuildingProfile::Unlock(int id, bool withGift) {
    if (auto building = QueryBuildingFileById(id)) {
        building->Unlocked = true;
        building->GiftWaits = withGift;
    }
    SaveToCache();
}

void BuildingProfile::TakeGift(int id) {
    auto building = QueryBuildingFileById(id);
    // A second call finds GiftWaits false and ends here, without another save.
    if (!building || !building->GiftWaits) return;
    building->GiftWaits = false;
    SaveToCache();
}

void BuildingProfile::DebugUnlock(int id) {
    FindOrCreateFileById(id)->Unlocked = true;
    SaveToCache();
}

int BuildingProfile::QueryMaxUnlockRegionId() const {
    int highest = 0;
    // Records whose id belongs to no restaurant are passed over. With regions 1 and 3 open and 4
    // closed the result is 3.
    for (const auto& building : Buildings)
        if (const RestaurantDataEntry* restaurant = Config<RestaurantConfig>().QueryById(building->Id))
            if (building->Unlocked) highest = std::max(highest, restaurant->Region);
    return highest;
}

}  // namespace Game
