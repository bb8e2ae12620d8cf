// Every piece of music by name. A city's music has the city's id, a restaurant's the name "Restaurant" and its region's
// number, so neither names nor values ever change.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// A member without a number takes the value before it plus one: GameStart is 0, Christmas 6, Town5
// 34005 and Restaurant25 35025. A number stands wherever a run has a gap: without it Restaurant912
// would get 35911 instead of 35912. A name put into the middle of a run would shift those behind
// it up to the next number, so new music goes to the end of a run or brings its own number. The
// runs are not in ascending order. There is no member for the absence of music, and 0 is
// GameStart, hence the optional in BGMManager.
ENUM(Bgm, GameStart, WorldMap, CGMusic, GameStartLoop, GameStartLoading, Home, Christmas, Town1 = 34001, Town2, Town3,
     Town4, Town5, MiniMap_Hawaii_Island = 34901, MiniMap_Love_Island = 34909, MiniMap_Easter_Island,
     MiniMap_Oriental_Food_Festival, MiniMap_Wild_West_Feast, MiniMap_Halloween = 34916, Restaurant1 = 35001,
     Restaurant2, Restaurant3, Restaurant4, Restaurant5, Restaurant6, Restaurant7, Restaurant8, Restaurant9,
     Restaurant10, Restaurant11, Restaurant12, Restaurant13, Restaurant14, Restaurant15, Restaurant16, Restaurant17,
     Restaurant18, Restaurant19, Restaurant20, Restaurant21, Restaurant22, Restaurant23, Restaurant24, Restaurant25,
     Restaurant901 = 35901, Restaurant902, Restaurant904 = 35904, Restaurant905, Restaurant906, Restaurant907,
     Restaurant908, Restaurant909, Restaurant910, Restaurant912 = 35912, Restaurant913, Restaurant914, Restaurant915,
     Restaurant916, Restaurant917, Restaurant918, Restaurant919, Restaurant921 = 35921, Restaurant922, Restaurant923,
     Restaurant924, Restaurant925, Restaurant926, Restaurant927, Restaurant929 = 35929, Restaurant930,
     Restaurant932 = 35932, Restaurant933, Restaurant934, Restaurant935, Restaurant936, Sailing = 410212,
     Park_ChooseSkill = 40100601, AmusementPark_1, AmusementPark_2, AmusementPark_3, AmusementPark_4, AmusementPark_5,
     AmusementPark_6, AmusementPark_7, AmusementPark_8, AmusementPark_9, AmusementPark_10, PuzzleBG = 41021401,
     DressUpTask = 40102401, DressUpTaskScore, VorazDiving = 41020401, BattlePass_Halloween = 41040501,
     BattlePass_Christmas, BattlePass_Market, BattlePass_harbour, RestaurantPK_1 = 41010701, RestaurantPK_2,
     RestaurantPK_Matchmaking)

}  // namespace Game
