// The devices of all kitchens: how long they cook, how long food may stay on them, how many places they have.
#pragma once

#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

struct DeviceEntry : UpgradableEntry {
    std::vector<int> CookTime;  // seconds
    std::vector<int> OverCook;  // seconds until cooked food burns
    std::vector<int> Portions;  // servings or places at a time

    int CurCost() const;      // coins of the player's next upgrade; 0 at the highest level
    int CurRecLevel() const;  // the level for which it is recommended

    CLASS(DeviceEntry, UpgradableEntry, CookTime, OverCook, Portions)
};

class DeviceConfig : public UpgradableConfig<DeviceEntry> {
public:
    float GetCookTime(int id, int lv) const;  // seconds; other than the list's while a level speeds its devices up
    int GetOverCookTime(int id, int lv) const;
    int GetCookerNum(int id, int lv) const;
    std::vector<int> GetCookTime(int id) const;
    std::vector<int> GetOverCookTime(int id) const;
    std::vector<int> GetPortions(int id) const;

    bool CheckIsDevice(int id) const { return QueryById(id) != nullptr; }
    // Whether upgrades change it at all, judged by the first one.
    bool IsGrowingCookTime(int id) const;
    bool IsGrowingOverCook(int id) const;
    bool IsGrowingPortions(int id) const;

    std::vector<int> GetDevicesIdByRegion(int region) const { return IdsOf(RowsOf(region)); }
    std::vector<const DeviceEntry*> GetDevicesByRegion(int region) const { return RowsOf(region); }
    // Those that can be upgraded once the player has reached the level; -1: all.
    std::vector<int> GetCanUpgradeDeviceIdsByRegion(int region, int curLevel) const {
        return UpgradableIdsOf(region, curLevel);
    }
    std::vector<int> GetDevicesIdByRegionAndLevel(int region, int levelId) const;
    int GetCountOfLessLevel(int level) const;  // upgradable ones of all restaurants

    void Check(TableCheck& check) const override;

private:
    CLASS(DeviceConfig, UpgradableConfig<DeviceEntry>)
};

}  // namespace Game
