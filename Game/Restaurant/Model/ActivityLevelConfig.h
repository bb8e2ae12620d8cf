// The levels of events that are played in restaurants: event maps and the fishing event.
#pragma once

#include <memory>

#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

struct ActivityLevelEntry : DataEntry {
    Game::LevelEntry LevelEntry;  // its id is the level's; the row's own id only finds the row
    int ActivityId = 0;
    int Like = 0;  // a level of the town that lends it its goals, limits and orders
    CLASS(ActivityLevelEntry, DataEntry, LevelEntry, ActivityId, Like)
};

class ActivityLevelConfig : public DataCollection<ActivityLevelEntry> {
public:
    // One of each difficulty from 1 to 5. A difficulty that the restaurant lacks gives any of its levels.
    std::vector<int> GetRandomLevelFromRestaurant(int region) const;

    std::shared_ptr<LevelEntry> GetDeepCopy(int id) const;  // a missing level is logged
    int GetRestaurantIdByLevelId(int levelId) const;
    int GetRegionByLevelId(int levelId) const;    // -1
    int GetMinLevelIdByRegion(int region) const;  // -1

    std::vector<const LevelEntry*> GetLevelsByRegion(int region) const;
    std::vector<const LevelEntry*> GetRegionLevelsByActivityId(int regionId, int activityId) const;

    void Check(TableCheck& check) const override;

protected:
    void OnEntriesLoaded() override;

private:
    std::unordered_map<int, size_t> _byLevel;
    CLASS(ActivityLevelConfig, DataCollection<ActivityLevelEntry>)
};

// For rows that name levels of a town's restaurant or of an event's.
void NeedsLevels(TableCheck& check, std::string_view field, const std::vector<int>& ids);

}  // namespace Game
