// Small words that all of the duel shares.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(RestaurantPKMatchmakingWay, Free, Pay, Ads)
ENUM(RestaurantPKResult, Win, Fail, Tie)  // as the player sees it whose data holds it
ENUM(RestaurantSkillTriggerType, Combo, Customer)  // what earns a skill: combos, or guests who carry one
ENUM(RestaurantPKSkillType, Cuttlefish = 1001, Tornado, Demon, BlackHole)
ENUM(DuelEmote, Laugh = 1, Thumb, Sweat, Fist, Tear, Yawn, Hat, BurntPan)  // what cooks say without words

}  // namespace Game
