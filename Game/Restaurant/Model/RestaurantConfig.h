// The restaurants of the towns and of events. Nearly everyone knows a restaurant by its number, called region; its row
// has the id 35000 + region.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Server/DataModels/StageReward.h"

namespace Game {

struct RestaurantDataEntry : DataEntry {
    int Region = 0;
    std::string TextId;
    int CityId = 0;
    std::vector<int> Customer;       // who may come, special ones too
    float ComboTime = 0;             // seconds between two serves that still count as a combo
    std::vector<int> Combo;          // coins for a combo of 3, 4 …; longer ones pay the last
    std::vector<int> GoldRange;      // from, below: the coins of a daily reward
    std::vector<int> UnlockRewards;  // reward bundles
    int TimeExchangeRate = 0;        // seconds of a delivery that a gem saves
    std::vector<std::string> RandomMusic;
    std::vector<std::string> AmusementParkMusic;  // in wave challenges
    std::vector<StageReward> StageRewards;        // by stars; the last stage takes all of them
    int UnLockStar = 0;
    int UnLockKey = 0;
    CLASS(RestaurantDataEntry, DataEntry, Region, TextId, CityId, Customer, ComboTime, Combo, GoldRange, UnlockRewards,
          TimeExchangeRate, RandomMusic, AmusementParkMusic, StageRewards, UnLockStar, UnLockKey)
};

class RestaurantConfig : public DataCollection<RestaurantDataEntry> {
public:
    // A region without a row gets the first restaurant's answer; CheckIsValidRegionId tells the difference.
    const RestaurantDataEntry* GetEntriesByRegionId(int regionId) const;  // null only while the table is empty
    int GetUnLockKeyByRegionId(int regionId) const;
    int GetUnLockStarByRegionId(int regionId) const;
    int GetCityIdByRegionId(int regionId) const;
    std::vector<int> GetGoldRangeByRegionId(int regionId) const;
    int GetTimeExchangeRateByRegionId(int regionId) const;
    int GetMaxScoreByRegionId(int regionId) const;  // the stars of the last stage
    bool CheckIsValidRegionId(int regionId) const { return FindRegion(regionId) != nullptr; }

    // A region without a row is logged and gives -1.
    int GetIdByRegionId(int regionId) const;
    float GetComboTimeByRegionId(int regionId) const;
    int GetComboGoldByRegionId(int regionId, int combo) const;

    // Nothing without a row.
    const std::vector<int>& QueryCustomerByRegionId(int regionId) const;
    const std::vector<StageReward>& GetStageRewardsByRegionId(int regionId) const;
    std::string GetTextIdByRegionId(int regionId) const;
    std::string GetNameByRegionId(int regionId) const;
    const std::vector<std::string>& QueryRegionMusicList(int regionId, LevelType levelType) const;
    // Any of them, but not the last one again.
    std::string GetMusicByRegionId(int regionId, LevelType levelType, std::string_view lastRestaurantMusic) const;
    int GetMaxKeyByRegionId(int regionId) const;  // what all stars of all levels earn

    // By the row's id.
    int GetRegionId(int id) const;
    int GetCityId(int id) const;
    std::string GetNameByRestaurantId(int restaurantId) const;
    bool CheckIsRestaurant(int buildId) const { return QueryById(buildId) != nullptr; }

    std::vector<const RestaurantDataEntry*> GetRestaurantsByCityId(int cityId) const;
    // Of all cities up to this one, with or without it; the first city's are always there.
    std::vector<const RestaurantDataEntry*> GetAllRestaurantsByCityId(int cityId, bool includeCurryCity) const;
    int GetMaxRegionOnCity(int cityId) const;  // -1 when only events have restaurants there

    void Check(TableCheck& check) const override;

private:
    const RestaurantDataEntry* FindRegion(int regionId) const;
    CLASS(RestaurantConfig, DataCollection<RestaurantDataEntry>)
};

}  // namespace Game
