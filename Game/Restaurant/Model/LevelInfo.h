// The level that the player has chosen or is playing. Whoever starts one sets the type and then the id; the restaurant,
// the result windows and the town read it. There is one record for as long as the program runs, and it is never saved:
//
//     ChosenLevel().LevelType = LevelType::Normal;
//     ChosenLevel().SetLevelId(21001001);
#pragma once

#include <memory>
#include <vector>

#include "Engine/Stage/DataObject.h"
#include "Game/Restaurant/Model/LevelBuffData.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Server/DataModels/LevelRecordResult.h"

namespace Game {

class LevelController;
struct ConsumablesEntry;
struct LevelEntry;
struct LevelReward;

ENUM(GameResult, Normal, Win, Failed, Exit)
ENUM(SideGoal, Time, Customer)

// The best result of all players, once the server has told it.
struct WorldBestRecord {
    bool IsInitData = false;
    GetLevelRecordResult Data;
    void Reset() { *this = {}; }
};

struct LevelInfo : DataObject {
    std::shared_ptr<Game::LevelController> LevelController;  // null without a level, as is the row
    int PetId = 0;                                           // 0 or less: none comes along
    LevelBuffData LevelBuffs;
    Game::LevelType LevelType = Game::LevelType::Normal;
    int CustomerNum = 0;
    WorldBestRecord LevelWorldBestRecord;
    Game::GameResult GameResult = Game::GameResult::Normal;  // of the last level that ended

    // Takes the row from where the type has its levels. An id that isn't there is logged and leaves no level.
    void SetLevelId(int id);
    // A row that the caller has made; the numbers of the level are worked out anew each time.
    void SetLevelEntry(std::shared_ptr<Game::LevelEntry> value);
    void Initialize();
    void ImportLevelInfo() {}

    const LevelRules& Rules() const { return RulesOf(LevelType); }

    // The facts of the level are in its row; without a level it is an empty one.
    const Game::LevelEntry& Row() const;
    const std::shared_ptr<Game::LevelEntry>& LevelEntry() const { return _levelEntry; }

    // Some of them by name.
    int LevelId() const;
    int Region() const;
    int Diff() const;
    int Lvl() const;
    int RegionLvl() const;
    int FirstLimitType() const;
    bool ThiefEnabled() const;
    bool ExpenseSwitch() const;  // payments wait at the seats
    bool NearestSeat() const;
    float WalkSpeed() const;
    float ThiefProbability() const;
    const std::vector<LevelReward>& Rewards() const;
    Game::LevelGoal LevelGoal() const;
    std::vector<int> LevelGoalValue() const;
    bool NoAwayVisitors() const;
    bool NoTrash() const;
    bool NoBurn() const;

    // Of the numbers that were worked out for this player.
    float StartWaitTIme() const;
    float WaitTime() const;
    float Spawn() const;
    float TipsRate() const;
    int LimitTimer() const;  // 0: none

    Game::ActivityLevelType ActivityLevelType() const;
    SideGoal SideGoalType() const { return LimitTimer() < 1 ? SideGoal::Customer : SideGoal::Time; }
    bool HaveLimit() const { return GetLimitCount() > 0; }
    bool HaveLimitOrTimer() const { return HaveLimit() || LimitTimer() > 0; }
    int GetLimitCount() const { return NoAwayVisitors() + NoTrash() + NoBurn(); }
    bool CheckIsMiniMap() const;
    std::vector<EffectType> GetPropExcludeTypes() const;  // boosters that the level doesn't offer
    // The first of each kind that the level offers, locked ones too, in the order in which players unlock them.
    std::vector<const ConsumablesEntry*> GetBoosters() const;

    std::vector<int> GenerateOrder();
    int GenerateRandomDish(int orderId);
    std::vector<int> GenerateOrderByType(int type, int count);
    std::vector<int> GenerateOrderByTypes(const std::vector<int>& types);
    int GetCheapestDishPrice() const;

    CLASS(LevelInfo, DataObject)

private:
    std::shared_ptr<Game::LevelEntry> _levelEntry;
};

LevelInfo& ChosenLevel();

}  // namespace Game
