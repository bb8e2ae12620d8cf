// The tasks by which the homes are decorated, paid in stars, and the gifts that wait in each room for doing them.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct Reward;

// What a task does.
ENUM(TaskType, Replace = 1,  // the player chooses how a piece looks from now on
     Unlock,                 // a new piece comes, and he may choose
     Remove,                 // rubbish goes
     Repair,                 // as Replace, once the camera is there
     UnlockRoom,
     Dialog,     // only a story
     NewDay,     // nothing but time
     GiveAway,   // a piece changes by itself
     Celebrate)  // everybody is glad

struct DecorationTaskEntry : DataEntry {
    int CityId = 0;
    int RoomId = 0;      // of UnlockRoom: the one that it opens
    int Group = 0;       // all tasks of a group come together
    int NextGroup = -1;  // in the same city; -1: there is none
    bool Lock = false;   // still to come
    int UnlockLv = 0;    // the level that must be won
    std::string TextId;
    int Stars = 0;              // each step costs so many
    bool IsPaidInGems = false;  // else in the city's coins
    int Rewards = 0;
    TaskType Type{};
    std::vector<int> Param;  // the pieces that it is about; a step for each

    TaskType TargetType() const { return Type; }
    int ProgressMax() const { return static_cast<int>(Param.size()); }
    bool IsProgress() const { return Param.size() > 1; }
    int TargetAt(int step) const;  // -1 beyond the last
    std::string GetTaskIconUrl() const;
    Reward TaskReward() const;  // as it would be paid now

    CLASS(DecorationTaskEntry, DataEntry, CityId, RoomId, Group, NextGroup, Lock, UnlockLv, TextId, Stars, IsPaidInGems,
          Rewards, Type, Param)
};

class DecorationTaskConfig : public DataCollection<DecorationTaskEntry> {
public:
    using Rows = std::vector<const DecorationTaskEntry*>;
    const DecorationTaskEntry* GetFirstTaskByCityId(int cityId) const;   // null when it has none
    Rows GetNextGroupTaskEntry(const DecorationTaskEntry& entry) const;  // what follows its group; may be empty
    int GetLastUnlockTaskId() const;                                     // in the player's home; 0: there is no task
    int GetCostStarsById(int taskId) const;                              // 0 for an unknown task
    void Check(TableCheck& check) const override;

    CLASS(DecorationTaskConfig, DataCollection<DecorationTaskEntry>)
};

// A gift for so many more tasks of the room.
struct Stage {
    int TaskCount = 0;
    int RewardBundleId = 0;
    RECORD(Stage, TaskCount, RewardBundleId)
};

struct StageRewardEntry : DataEntry {  // its id is the room's
    int CityId = 0;
    std::string TitleId;
    std::vector<Stage> Stages;

    int TaskCount() const;  // of all stages
    CLASS(StageRewardEntry, DataEntry, CityId, TitleId, Stages)
};

class DecorationTaskStageRewardConfig : public DataCollection<StageRewardEntry> {
public:
    int GetCityIdByRoomId(int roomId) const;  // -1 for an unknown room
    bool IsTheLastRoomThisCity(int cityId, int roomId) const;
    std::string IdPrefix() const override { return ClassName(); }  // its ids are found here only
    void Check(TableCheck& check) const override;

    CLASS(DecorationTaskStageRewardConfig, DataCollection<StageRewardEntry>)
};

}  // namespace Game
