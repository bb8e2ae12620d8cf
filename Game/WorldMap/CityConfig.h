// The cities of the world with their restaurants.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

ENUM(CityType, Normal = 1, Activity)

struct CityEntry : DataEntry {
    int PreId = 0;   // 0: none
    int NextId = 0;  // 0: none
    int Flag = 0;    // -1: coming soon
    std::string TextId;
    int InitialGold = 0;
    std::vector<int> Restaurant;  // region ids, the first restaurant first
    std::vector<float> Boundary;  // of the town's camera
    int CityCoinId = 0;
    int UnLockStar = 0;
    int UnLockKey = 0;
    Game::CityType CityType = Game::CityType::Normal;

    CLASS(CityEntry, DataEntry, PreId, NextId, Flag, TextId, InitialGold, Restaurant, Boundary, CityCoinId, UnLockStar,
          UnLockKey, CityType)
};

class CityConfig : public DataCollection<CityEntry> {
public:
    std::string GetCityNameById(int cityId) const;         // empty for an unknown city
    std::vector<int> GetRestaurantById(int cityId) const;  // empty for an unknown city
    int GetCoinIdByCityId(int cityId) const;
    int GetPreCityId(int cityId) const;  // 0: none

    CLASS(CityConfig, DataCollection<CityEntry>)
};

}  // namespace Game
