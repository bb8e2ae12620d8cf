// What a consumable is, what it does, and how its effect is used up.
#pragma once

#include "Engine/Core/Fields.h"

namespace Game {

ENUM(ConsumableType, None = 0,
     ShortcutTool = 1,    // on the toolbar during a level
     RestaurantTool = 2,  // chosen before a level
     OneMoreChance = 3,   // offered after a failed one
     TimeEffect = 4, PetFood = 5, RandowFragment = 6, SeasonPass = 12, SpecialAvatarFrame = 14, GuildGiftBox = 15,
     DoubleDiamond = 16, EightEnergy = 17, InstantDelivery = 18)

ENUM(EffectType, None = 0, RecoverCustomer = 1, RecoverAllCustomer = 2, OrganicFood = 3, FlashPot = 4, NoBurnt = 5,
     ComboFreezer = 6, MusicalPerformance = 7, NoThrowAway = 8, RecoverOrder = 9, UniversalFood = 10, AddTime = 11,
     AddCustomer = 12, OneMoreTime = 13, InfiniteEnergy = 14, PetFood = 15, PetFragment = 16, RandomPropFragment = 17,
     NoAd = 18, Alarm = 19, ChallengeToken = 20, ServeWrongDish = 21, EmergencyContent = 22, DeviceBaseSpeedUp = 23,
     TimeFreezer = 24, AutoPickup = 34, InstantDelivery = 36, AutoServer = 39, TimeLimitProp = 40)

ENUM(BuffCostType, Normal = 0,  // the effect lasts for the whole level
     CostCount = 1)             // it has a number of uses

ENUM(BoosterUsedLocation, None = 0, LevelStart = 1, LevelReplay = 2, LevelHud = 3, LevelFail = 4, LevelPause = 5)

}  // namespace Game
