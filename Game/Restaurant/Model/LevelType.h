// The kinds of levels and of their goals.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(LevelGoal, Undefined, Gold, Like, Dish, Heart, Tips, Combo,
     GoalTime)  // counts no stars: for the duel, which counts its own

ENUM(LevelType, Normal, Extra, Activity, AmusementParkBegin = 1000, DeliveryChallenge, HungerChallenge,
     AmusementParkEnd = 1999, VorazFishing, ChampionRank, RestaurantPK)

ENUM(SpecificMissionType, None, FastDelivery, RushHour, ExtremeHunger, HeartyBrunch, Common)

// The cities of events.
ENUM(ActivityLevelType, None, MiniMap_1 = 34901, Christmas = 34908, MiniMap_2, MiniMap_3, MiniMap_4, MiniMap_5,
     MiniMap_6, MiniMap_7, MiniMap_8, MiniMap_9)

}  // namespace Game
