// What two players do to each other in a duel. An id travels to the opponent and names the skill's pictures.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/RestaurantPK/DuelTypes.h"

namespace Game {

struct RestaurantPKSkillEntry : DataEntry {
    int Flag = 0;  // -1: never dealt, and nothing when it comes
    RestaurantPKSkillType SkillType = RestaurantPKSkillType::Cuttlefish;
    float EffectParam = 0;        // how strong it is: hearts that a demon takes from each guest
    float EffectDuration = 0;     // seconds over which a black hole moves coins
    float EffectTriggerTime = 0;  // seconds until it acts
    float AnimDuration = 0;       // seconds on the screen
    int RandomWeight = 0;
    int EffectOrder = 0;  // the higher lies above

    CLASS(RestaurantPKSkillEntry, DataEntry, Flag, SkillType, EffectParam, EffectDuration, EffectTriggerTime,
          AnimDuration, RandomWeight, EffectOrder)
};

class RestaurantPKSkillConfig : public DataCollection<RestaurantPKSkillEntry> {
public:
    std::vector<const RestaurantPKSkillEntry*> QueryActivateSkill() const;  // those that may be dealt
    const RestaurantPKSkillEntry* QueryByType(RestaurantPKSkillType type) const;

    std::string IdPrefix() const override { return ClassName(); }
    void Check(TableCheck& check) const override;

    CLASS(RestaurantPKSkillConfig, DataCollection<RestaurantPKSkillEntry>)
};

}  // namespace Game
