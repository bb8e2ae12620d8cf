// The table of achievements. Each counts one condition, an AchievementType or a restaurant's stars, and has several
// tiers, a row each; their ids rise with them.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct Reward;

struct AchievementsCondition {
    int Condition = 0;     // an AchievementType, or the id of the restaurant whose stars count
    int Num = 0;           // the target; one for three stars
    int ShownNum() const;  // as the player reads it, in stars
    RECORD(AchievementsCondition, Condition, Num)
};
struct AchievementsReward {
    int ItemId = 0;  // a bundle
    RECORD(AchievementsReward, ItemId)
};

struct AchievementsEntry : DataEntry {
    static constexpr int Off = -1;

    std::string TextId, DesTextId;
    int SerialNumber = 0;  // the tier, from 1
    AchievementsCondition CompleteCondition;
    AchievementsReward AchievementRewards;
    int Icon = 1;  // once it is reached
    int Tips = 0;  // 1: it is announced
    int Flag = 0;

    std::string Name() const;         // with its tier
    std::string Description() const;  // with its target
    const std::vector<Reward>& Rewards() const;

    CLASS(AchievementsEntry, DataEntry, TextId, DesTextId, SerialNumber, CompleteCondition, AchievementRewards, Icon,
          Tips, Flag)
};

class AchievementsConfig : public DataCollection<AchievementsEntry> {
public:
    using Rows = std::vector<const AchievementsEntry*>;

    Rows GetAchievementsByCondition(int condition) const;  // its tiers
    std::vector<int> GetAllEnabledAchievementType() const;
    bool IsShowAchievementsByCondition(int condition) const;  // its first tier is switched on
    int GetMaxIdInSameCondition(int condition) const;         // the last tier; 0 without any
    // The tier after a claimed one, or the first one for 0. Null when there is none.
    const AchievementsEntry* GetNextAchievementById(int id, int condition) const;
    int GetSerialNumberById(int id) const;  // 0 without a row

    void Check(TableCheck& check) const override;

    CLASS(AchievementsConfig, DataCollection<AchievementsEntry>)
};

}  // namespace Game
