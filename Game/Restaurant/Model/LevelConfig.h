// All levels of the town, in the order in which they are played: the next level is the next row, not the next id.
//
// A level has four numbers: its id, and its place within its restaurant, its city and the whole game, each from 1. A
// restaurant is named by its number, called region; its own row has the id 35000 + region. Whoever changes a level
// works on a deep copy.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

struct Reward;

struct Goal {
    LevelGoal Type = LevelGoal::Undefined;
    std::vector<int> Value;  // for one, two and three stars; 0 or less is none
    RECORD(Goal, Type, Value)
};

struct Limits {
    bool NoAwayVistors = false;
    int NoBooster = 0;
    bool NoBurn = false;
    bool NoTrash = false;
    int Timer = 0;     // seconds; 0: the customers are counted instead
    int Visitors = 0;  // customers, dishes and coins that the orders are made for
    int Dishes = 0;
    int Costs = 0;
    float Combos = 0;  // combo coins per dish
    RECORD(Limits, NoAwayVistors, NoBooster, NoBurn, NoTrash, Timer, Visitors, Dishes, Costs, Combos)
};

struct LevelReward {
    std::vector<int> Ids, Amounts;   // of items, side by side
    int AmountOf(int itemId) const;  // of its first mention
    RECORD(LevelReward, Ids, Amounts)
};

struct DishGroupWeight {
    int DishGroup = 0;  // the group's number within the restaurant
    int Weight = 0;
    RECORD(DishGroupWeight, DishGroup, Weight)
};

struct CustomerWeight {
    int CustomerId = 0;
    int Weight = 0;
    RECORD(CustomerWeight, CustomerId, Weight)
};

struct Order {
    std::vector<int> Dishes;
    RECORD(Order, Dishes)
};

// What orders and customers are like: the better the player, the nearer to the hard end of each range.
struct Orders {
    std::vector<Game::DishGroupWeight> DishGroupWeight;  // a group that isn't listed is never ordered; empty: all are
    std::vector<Order> FixedOrders;
    double MaxCmplx = 0;  // complexity of a dish
    int MaxCombo = 0;
    double MaxCpd = 0;      // combo coins per dish
    double MaxDensity = 0;  // dishes of an order
    double MaxHeartPerOrder = 0;
    double MaxSpawn = 0;  // seconds between two customers
    double MaxTips = 0;
    double MaxWait = 0;  // seconds that a customer waits
    double MinCmplx = 0;
    int MinCombo = 0;
    double MinCpd = 0;
    double MinDensity = 0;
    double MinHeartPerOrder = 0;
    double MinSpawn = 0;
    double MinTips = 0;
    double MinWait = 0;
    double StartWait = 0;  // seconds before the first customer
    double MinTipsPerOrder = 0;
    double MaxTipsPerOrder = 0;
    std::unordered_map<int, int> GetDishGroupWeightDic() const;  // by the group's number
    RECORD(Orders, DishGroupWeight, FixedOrders, MaxCmplx, MaxCombo, MaxCpd, MaxDensity, MaxHeartPerOrder, MaxSpawn,
           MaxTips, MaxWait, MinCmplx, MinCombo, MinCpd, MinDensity, MinHeartPerOrder, MinSpawn, MinTips, MinWait,
           StartWait, MinTipsPerOrder, MaxTipsPerOrder)
};

struct LevelEntry : DataEntry {
    int Flag = 0;  // -1: a placeholder that the player never meets
    int CityId = 0;
    int Region = 0;
    int CityLvl = 0, TotalLvl = 0, RegionLvl = 0;
    Game::Goal Goal;
    Game::LevelType LevelType = Game::LevelType::Normal;
    Game::Limits Limits;
    int Diff = 0;         // 0 to 2: a normal, a hard, a very hard level
    int DiffControl = 0;  // by which extra and activity levels are drawn
    int FailureRate = 0;  // percent
    bool TipsEnabled = false;
    bool ThiefEnabled = false;
    float ThiefAppears = 0;      // seconds after a payment was left
    float ThiefSteals = 0;       // seconds after that
    float ThiefProbability = 0;  // percent
    int ExpenseSwitch = 0;       // 0: payments wait at the seats
    Game::Orders Orders;
    std::vector<LevelReward> Rewards;  // of the first, second and third star
    int SpecialCusProbability = 0;     // percent
    std::vector<CustomerWeight> SpecialCusWeight;
    int UpgradeRecom = 0;
    bool NearestSeat = false;
    float WalkSpeed = 0;
    std::string LevelMusic;  // empty: the restaurant's own
    Game::SpecificMissionType SpecificMissionType = Game::SpecificMissionType::None;

    Game::LevelGoal LevelGoal() const { return Goal.Type; }
    std::vector<int> LevelGoalValue() const;
    void SetLevelGoalValue(std::vector<int> value) { Goal.Value = std::move(value); }
    int GetLevelGoal() const;  // the one value that the level is built for
    int GetGoalValue(int stars) const;
    bool HasTime() const { return Limits.Timer > 0; }
    bool HasFixedOrders() const { return !Orders.FixedOrders.empty(); }
    int GetFirstLimitType() const;  // what the tutorial calls the first limit; -1: none

    CLASS(LevelEntry, DataEntry, Flag, CityId, Region, CityLvl, TotalLvl, RegionLvl, Goal, LevelType, Limits, Diff,
          DiffControl, FailureRate, TipsEnabled, ThiefEnabled, ThiefAppears, ThiefSteals, ThiefProbability,
          ExpenseSwitch, Orders, Rewards, SpecialCusProbability, SpecialCusWeight, UpgradeRecom, NearestSeat, WalkSpeed,
          LevelMusic, SpecificMissionType)
};

class LevelConfig : public DataCollection<LevelEntry> {
public:
    // By id. A missing level is logged and gives -1 or nothing.
    int GetCityLvlById(int id) const;
    int GetTotalLvById(int id) const;
    int GetRegionLvlById(int id) const;
    int GetRegionById(int id) const;
    int GetCityId(int id) const;
    std::shared_ptr<LevelEntry> GetDeepCopy(int id) const;
    const std::vector<LevelReward>& GetLevelRewards(int id) const;
    // The next level that can be played; -1 after the last one. The game offers nothing beyond its last level.
    int GetNextLevelId(int id) const;

    // By id, without a word about a missing level.
    LevelGoal GetLevelGoal(int levelId) const;
    std::string GetLevelMusic(int id) const;
    SpecificMissionType GetLevelSpecificMissionType(int id) const;
    // What the stars beyond the former best earn, the stars themselves first.
    std::vector<Reward> GetRewardById(int id, int historyScore, int score) const;

    // By place.
    const LevelEntry* GetLevelEntry(int regionId, int regionLvl) const;
    std::vector<int> GetGoalValues(int regionId, int regionLvl) const;
    LevelGoal GetLevelGoal(int regionId, int regionLvl) const;
    const LevelEntry* GetLevelEntryByTotalLvl(int totalLv) const;
    int GetCityLvlByTotalLvl(int totalLv) const;
    int GetLevelIdByTotalLv(int totalLv) const;
    int DebugGetLevelIdByLvl(int lvl, int cityId) const;

    // In the order of play.
    std::vector<const LevelEntry*> GetLevelsByRegion(int region) const;  // without placeholders
    std::vector<const LevelEntry*> GetLevelsByLevelGoal(LevelGoal levelGoal) const;

    // Over the levels that can be played; -1 when there are none.
    int GetMinLevelIdByRegion(int regionId) const;
    int GetMinLevelIdByCityId(int cityId) const;
    int GetMaxLevelIdByRegion(int regionId) const;
    int GetMaxLevelIdByCityId(int cityId) const;
    int GetMaxCityLvlByCityId(int cityId) const;
    int GetMaxCityLvlByRegion(int regionId) const;
    int GetMaxRegionLvlByRegion(int regionId) const;  // of the level with the highest id

    void Check(TableCheck& check) const override;

private:
    CLASS(LevelConfig, DataCollection<LevelEntry>)
};

// What is wrong with a level, wherever its row stands.
void CheckLevel(TableCheck& check, const LevelEntry& level);

}  // namespace Game
