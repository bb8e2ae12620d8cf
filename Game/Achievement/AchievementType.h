// The kinds of achievements.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// The values serve as plain numbers too: they are the Condition of saved records and of table
// rows. A new kind belongs at the end, since one put in between would shift those after it.
// Restaurants use conditions from 35000 to 35999 instead.
ENUM(AchievementType,
     Invalid, EquipmentMaster, FoodMaster, StarRestaurant, PremiumFood, RestaurantKing, ServiceSpecialist,
     TalentOfSigning, KingOfSigning, LevelMaster, Conqueror, CaringPerson, WarmHeart, Socialist, TheLostPeople,
     MasterOfSincerity, MasterOfCooking, MasterOfFrugality, MasterOfFood, SpecialistOfCombo, CoinCollector,
     GemCollector, LikeCollector, DishesExpert, PetLove, MasterOfFurniture, MasterOfDressing, MasterOfPetCardPiece,
     BoosterAlchemist, BoosterEnthusiast, ChocolateEnthusiast, CakeEnthusiast, NonStickPanEnthusiast,
     InstantCookingEnthusiast, OrganicFoodEnthusiast, ViolinEnthusiast, ControllerOfTime, Hospitality, PetFriend,
     PetCaringMaster, PetEnthusiast, SuperStarChef, SmileyCollector)

}  // namespace Game
