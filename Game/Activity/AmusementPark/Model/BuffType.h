// What a run of the wave challenges can hold. Skills and tables know them by number, boosters by the same name.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(BuffType, None = 0, IncreaseMaxHp = 1001, ChangePet, IncreaseCustomerHeart, Shield, Maintainer, HappySharing,
     CloseCall, AllYouCanEat, SoulFood, NonStickPanLayer, CustomerEncouragement, ImportantCustomers, LastResort, Rally,
     EnergyDrink = 2001, ServeWrongDish, NoThrowAway, NoBurnt, MusicalPerformance, FlashPot, KindCustomers, Excited,
     DoNotLostAnyCustomer = 3001, DoNotBurnAnything, DoNotServeWrong, DoNotThrowFood, ChangeRestaurant, DoubleDeduction,
     LoseHalfOfEnergy, RuthlessCustomer, ImpatientCustomer, SuperDiningCar = 4001, EnergyHormones, PeaceOfMind)

ENUM(SkillGroup, None, Growth, Temporary, Debuff, ExclusiveProp)

}  // namespace Game
