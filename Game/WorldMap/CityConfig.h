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
    // Of an unknown city: nothing.
    std::string GetCityNameById(int cityId) const;
    std::string GetTextId(int cityId) const { return Find(cityId).TextId; }
    std::vector<int> GetRestaurantById(int cityId) const { return Find(cityId).Restaurant; }
    std::vector<float> GetCityBoundary(int cityId) const { return Find(cityId).Boundary; }
    int GetPreCityId(int cityId) const { return Find(cityId).PreId; }    // 0: none
    int GetNextCityId(int cityId) const { return Find(cityId).NextId; }  // 0: none
    int GetCityFlag(int cityId) const { return Find(cityId).Flag; }
    int GetUnLockStar(int cityId) const { return Find(cityId).UnLockStar; }
    int GetUnLockKey(int cityId) const { return Find(cityId).UnLockKey; }
    int GetCityInitialGold(int cityId) const { return Find(cityId).InitialGold; }
    int GetCoinIdByCityId(int cityId) const;  // fails for an unknown city: nobody may be paid in nothing

    // -1: none.
    int GetPrevCityId(int cityId) const;  // the one that leads to it
    int GetFirstRestaurantId(int cityId) const;
    int GetLastRestaurantId(int cityId) const;

    bool IsInvaildCityId(int cityId) const;    // true for a city that can be played, in spite of its name
    std::vector<int> GetPassedCities() const;  // up to the one of the highest level won

    void Check(TableCheck& check) const override;

private:
    const CityEntry& Find(int cityId) const;  // an empty row when there is none
    CLASS(CityConfig, DataCollection<CityEntry>)
};

}  // namespace Game
