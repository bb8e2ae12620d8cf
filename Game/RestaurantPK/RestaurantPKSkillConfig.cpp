/*
 * Answers which duel skills may be dealt and which entry belongs to a type, and checks that each
 * skill's timing fits its animation. Both lookups hand out pointers into Entries, not copies, so
 * these hold only while that collection stays as it is.
 */
#include "Game/RestaurantPK/RestaurantPKSkillConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(RestaurantPKSkillConfig);

std::vector<const RestaurantPKSkillEntry*> RestaurantPKSkillConfig::QueryActivateSkill() const {
    std::vector<const RestaurantPKSkillEntry*> active;
    for (const RestaurantPKSkillEntry& skill : Entries)
        if (skill.Flag != -1) active.push_back(&skill);
    return active;
}

// The first match wins when two entries share a type; null when none has it.
const RestaurantPKSkillEntry* RestaurantPKSkillConfig::QueryByType(RestaurantPKSkillType type) const {
    auto found = std::ranges::find(Entries, type, &RestaurantPKSkillEntry::SkillType);
    return found == Entries.end() ? nullptr : &*found;
}

void RestaurantPKSkillConfig::Check(TableCheck& check) const {
    for (const RestaurantPKSkillEntry& skill : Entries) {
        check.At(skill);
        // A trigger at 0.5 and an effect of 2 seconds need an animation of at least 2.5; equal
        // passes.
        check.That(skill.AnimDuration >= skill.EffectTriggerTime + skill.EffectDuration,
                   "is gone from the screen before it has done its work");
    }
}

}  // namespace Game
