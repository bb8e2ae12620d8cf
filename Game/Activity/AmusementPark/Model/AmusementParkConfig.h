// The wave challenges: how each is played, its waves, and the skills that a run can hold. There are two, 480001 and
// 480002, each with a kind of level of its own.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

ENUM(AmusementParkTimeLoopType, SpecifyOpeningTime, Loop, MoreThanOnceAWeek)

struct AmusementParkEntry : DataEntry {
    struct AdditionalGoals {
        int Gold = 0, TimeLimits = 0;
        RECORD(AdditionalGoals, Gold, TimeLimits)
    };
    struct PoolData {
        std::vector<int> Pool, Weight;  // skills, side by side with their weights
        RECORD(PoolData, Pool, Weight)
    };
    struct EventTimes {
        int IsLocal = 0;  // 1: by the device's clock
        AmusementParkTimeLoopType Loop = AmusementParkTimeLoopType::Loop;
        std::vector<int> StartDate;  // days of the week, from Sunday as 0
        int StartTime = 0;           // hour
        int TimeLength = 0;          // minutes
        RECORD(EventTimes, IsLocal, Loop, StartDate, StartTime, TimeLength)
    };
    struct RewardData {
        int Count = 0;         // as announced
        int ItemId = 0;        // what the waves earn
        int PassRewardId = 0;  // once, for all waves; 0: none
        RECORD(RewardData, Count, ItemId, PassRewardId)
    };
    // What a wave earns, by how well it went.
    struct Evaluation {
        int ConsecutivePerfectMax = 0, ConsecutivePerfectMin = 0;
        int LostHpMax = 0, LostHpMin = 0;
        int PerfectMax = 0, PerfectMin = 0;
        RECORD(Evaluation, ConsecutivePerfectMax, ConsecutivePerfectMin, LostHpMax, LostHpMin, PerfectMax, PerfectMin)
    };

    int Sort = 0;
    std::string ActiveColor;
    int ActivityUnlockingCondition = 0;  // the level that opens it
    AdditionalGoals AdditionalGoals;
    std::vector<PoolData> AngelSkillPool;
    int DailyLimit = 0;
    std::vector<PoolData> DebuffPool;
    std::vector<int> Debuffs;  // skills that every run begins with: its limits
    EventTimes EventTimes;
    int Flag = 0;
    std::vector<PoolData> GlobalSkillPool;
    int GoldThief = 0;
    int InitialHp = 0;
    std::vector<int> Restaurants;  // in which it can be played
    int ResurrectConsumption = 0;  // gems
    int ResurrectValue = 0;        // percent of the hit points
    RewardData Rewards;
    int SpendGems = 0;
    Evaluation StandardForEvaluation;
    std::vector<PoolData> SuperBoosterPool, TemporarySkillPool;
    std::string Text;
    int WaveNumber = 0;

    const std::vector<PoolData>* PoolsOf(SkillGroup group) const;  // null for None

    CLASS(AmusementParkEntry, DataEntry, Sort, ActiveColor, ActivityUnlockingCondition, AdditionalGoals, AngelSkillPool,
          DailyLimit, DebuffPool, Debuffs, EventTimes, Flag, GlobalSkillPool, GoldThief, InitialHp, Restaurants,
          ResurrectConsumption, ResurrectValue, Rewards, SpendGems, StandardForEvaluation, SuperBoosterPool,
          TemporarySkillPool, Text, WaveNumber)
};

class AmusementParkConfig : public DataCollection<AmusementParkEntry> {
public:
    static int GetEventIdByLevelType(LevelType type);  // -1 for other levels
    static LevelType GetLevelTypeByEventId(int eventId);

    int GetWaveNumber(int eventId) const;
    int GetInitHp(int eventId) const;
    int GetResurrectValue(int eventId) const;
    bool GetGoldThief(int eventId) const;  // true when there is none, and customers tip
    std::vector<int> GetSkillPool(int eventId, int poolIndex, SkillGroup group) const;
    std::vector<int> GetSkillsByEventId(int eventId, int poolIndex, SkillGroup group) const;  // the running level's
    int GetShieldByEventId(int eventId) const;  // how often a shield can be taken

    std::vector<int> GetUnlockedRestaurantsId(int eventId) const;
    // One of those that the player has, best a late one that the run hasn't been in. Without any, the event's first.
    int GetRestaurantId(int eventId, const std::vector<int>& used) const;

    std::vector<std::string> GetRestaurantsLabel() const;  // the downloads of those that a run may lead to
    std::vector<std::string> GetAllLabel() const;          // and of everything else that the challenges need

    void Check(TableCheck& check) const override;

    CLASS(AmusementParkConfig, DataCollection<AmusementParkEntry>)
};

// What follows a wave.
ENUM(VictoryType, Normal, ChooseSkill, AngleSkill, RewardWheel, AdWheel, RewardWheelAndDebuff, TemporarySkill)

struct WaveData {
    float MaxDensity = 0;
    double MaxSpawn = 0, MaxWait = 0;
    float MinDensity = 0;
    double MinSpawn = 0;
    int MinWait = 0;
    bool NearestSeat = false;
    int Stage = 0, StageWaves = 0;
    double StartWait = 0;
    float WalkSpeed = 0;
    int WaveNum = 0;  // within the run, from 1
    int WaveNumber = 0;
    int WaveOrder = 0;  // orders
    RECORD(WaveData, MaxDensity, MaxSpawn, MaxWait, MinDensity, MinSpawn, MinWait, NearestSeat, Stage, StageWaves,
           StartWait, WalkSpeed, WaveNum, WaveNumber, WaveOrder)
};

struct AmusementParkLevelEntry : DataEntry {
    bool ChangeRestaurant = false;  // the run may move on after it
    int DeviceSpeed = 0;            // percent faster
    int EventId = 0;
    int Flag = 0;
    int Group = 0;
    int Number = 0;
    int Region = 0;  // the restaurant's id
    int SkillPoolIndex = 0;
    Game::VictoryType VictoryType = Game::VictoryType::Normal;
    Game::WaveData WaveData;
    CLASS(AmusementParkLevelEntry, DataEntry, ChangeRestaurant, DeviceSpeed, EventId, Flag, Group, Number, Region,
          SkillPoolIndex, VictoryType, WaveData)
};

class AmusementParkLevelConfig : public DataCollection<AmusementParkLevelEntry> {
public:
    // Beyond the last wave the table's last row goes on.
    const AmusementParkLevelEntry* GetLevelEntry(int eventId, int restaurantId, int wave) const;
    std::string IdPrefix() const override { return ClassName(); }  // its ids are found here only
    CLASS(AmusementParkLevelConfig, DataCollection<AmusementParkLevelEntry>)
};

ENUM(TriggerType, None, OneOff, Count,
     Stacking)  // can be taken again, up to its limit

struct AmusementParkSkillEntry : DataEntry {
    Game::BuffType BuffType = Game::BuffType::None;
    int BuffValue = 0, BuffValue2 = 0;
    std::string DesId;
    SkillGroup Group = SkillGroup::None;
    int LimitTimes = 0;  // -1: no limit
    std::string NameId;
    int SkillScore = 0;
    Game::TriggerType TriggerType = Game::TriggerType::None;
    int AssetId = 0;
    CLASS(AmusementParkSkillEntry, DataEntry, BuffType, BuffValue, BuffValue2, DesId, Group, LimitTimes, NameId,
          SkillScore, TriggerType, AssetId)
};

class AmusementParkSkillConfig : public DataCollection<AmusementParkSkillEntry> {
public:
    BuffType GetSkillType(int skillId) const;
    int GetLimitTimes(int skillId) const;
    CLASS(AmusementParkSkillConfig, DataCollection<AmusementParkSkillEntry>)
};

}  // namespace Game
