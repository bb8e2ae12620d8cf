// Every sound of the game by name. Tables and the audio table hold the values, and features put names together ("Combo"
// and a number), so neither ever changes. The absence of a sound is None; 0 is a real one.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// Values count on from the last number given: AddWood is 0, Blender1 2, ClickButton 10 and
// GoalDish 3500002. A sound put between two others would change the values of those behind it up
// to the next number, so a new one belongs at the end of a run, for example behind SpiderShow, or
// gets its own number. Members that seem to form a series need not lie together: Combo0 to Combo8
// are 11 to 19, but Combo9 comes much later, and Combo0 plus 9 would be 20, which is
// CompleteDishes. That is why such sounds are looked up by name and not by adding to a value.
ENUM(SoundEffect, None = -1, AddWood, BalloonExploded, Blender1, Blender2, BuildingFinished, BuildingUpgrade, Car1,
     Car2, Car3, Car4, ClickButton, Combo0, Combo1, Combo2, Combo3, Combo4, Combo5, Combo6, Combo7, Combo8,
     CompleteDishes, Construction, CutVegetables1, CutVegetables2, CutVegetables3, CutVegetables4, EarnRewards, Failure,
     FireWood, FireworksSound, FlipCard, FlyGold1, FlyGold2, FortuneWheelSpin, Frying1, Frying2, Frying3, GetItems1,
     GetItems2, GetItems3, GetItems4, GetItems5, GetItems6, GetItems7, GlassCup, IceCream, IceMachine, Inflatable,
     Lottery1, MachineSound, MakeSoup1, MakeSoup2, MealBurnt, MicrowaveReady, OilPot, OpenBox, OpenDoor, OpenMenu,
     PourWater1, PourWater2, PourWater3, PromptSound, PutDownDishes, PutPlate, Rain, ReceiveAward, RewardFalling,
     SeaGull, SeaSound1, SeaSound2, SeaSound3, StirFries, TapButton, TapMeat, TapWater, Throw, Train, TurnOver, Ukulele,
     Unlock, UpdateSound, UseBooster, Victory, Yawn, Close, PopcornMachine, Bubble, PhoneRingtone, WhineDog, WoodBreak,
     Beagles_Happy, Beagles_Hungry, Corgi_Happy, Corgi_Hungry, PetEat_1, PetEat_2, OpenCan, DialogBoxAppears,
     DialogueTyping, NewTask, Applaud, Home_Water, Butter, DressupGuide, ResetReward, Hit, AlbumAward, WhineDog2,
     Upgrade, UseChoco, PuppyWoof, PutOnOrnaments, PutOnClothing, PlaceGlass, GetSkill, PetSkill_1, PetSkill_2,
     PetSkill_3, Ceramics, PetUnlock, AngryWoof, DoubleWoof, HappyWoof, MicrowaveWorkSound1, MicrowaveWorkSound2,
     BalloonInflation, Combo9, Combo10, Combo11, CutFruit1, CutFruit2, CutFruit3, CutFruitHalf, BrushOil,
     PinchTheBalloon, Doberman_Happy, Doberman_Hungry, Koala_Happy, Koala_Hungry, Labrador_Happy, Labrador_Hungry,
     Pig_Happy, Pig_Hungry, Pomeranian_Happy, Pomeranian_Hungry, Rabbit_Happy, Rabbit_Hungry, Ragdoll_Happy,
     Ragdoll_Hungry, Shorthair_Happy, Shorthair_Hungry, Siamese_Happy, Siamese_Hungry, Labrador_Angry,
     AmusementParkFail, FireworksLoopSound, Yeah, ServeWrong, WaveCompleted, ChangeFurnitureSkin, Rush, EnergyStorage,
     ChooseSkill, Tips1, ShowTopPlayer, ClickButton2, ClickPlayerItem, RankMoversIn, BrickDown, FishOut, TakeFishLine,
     ThrowFishPole, WerewolfSkill, VorazDiving_Diving, VorazDiving_OpenChest, VorazDiving_FinalReward,
     VorazDiving_Octopus, VorazDiving_OpenChest2, VorazDiving_OctopusPanel, VorazDiving_BubbleBlow,
     VorazDiving_BubbleAppear, Disappeared, ShowOrder, UseEnergy, CountDown, CustomerEntry, GameFail, ThiefStole,
     TakePhoto, NewRecord, ScoreShow, ScoreHide, PetUnlock2, PetEatEffect, ResKeyShow, WindowOpen, SpiderOnClick,
     SpiderShow, BubbleBreak = 3500001, GoalDish, GoalLikeAndHeart, Escaping, Shake, SpitFire, Mashed, Shredded, Sewing,
     Pottery, MakeUkulele, Garland, Scissors, CandyMachine, BrushAndCut, LogoShow, ChickenCrow, Milk, CutMeat,
     DiamondFly = 41040101, GameWinPiggyBank, SpecialReward = 41040501, SpecialRewardNumChange, Watering = 40201901,
     FlowerComplete, CakeDrop = 40202001, CakeFadeout, DUTaskFail = 40102401, DUTaskPerfect, DUTaskScoreIncrease,
     DUTaskShowScore, DUTaskShowTime, DUTaskShowWin, DUTaskStageComplete, DUTaskUncompleted, DUTaskVS, DUTaskWin,
     DUTaskWinDiamond1, DUTaskWinDiamond2, DUTaskWinDiamond3, DUTaskFinished, DUTaskPhone, DUTaskCompleted, DUTaskBomb,
     ShowBox = 41021201, HideBox, ShipMove, NextTurn, ShowRank, ResPKMatchmakingSuccess = 41010701, ResPKCookLightning,
     ResPKCookShow, ResPKProBar, ResPKProBarCollision, ResPKWin, ResPKFail, ResPKResultInfoEnter, ResPKWinVoice,
     ResPKFailVoice, ResPKTimeOut, ResPKVictory, ResPKResultAddScore, ResPKResultRankUP, ResPKSkill_CuttlefishJump,
     ResPKSkill_ShowInk, ResPKSkill_ShowTornado, ResPKSkill_DemonVampirism, ResPKSkill_ShowHeart,
     ResPKSkill_DemonLaughter, ResPKSkill_HeartFly, ResPKSkill_Dice, ResPKSkill_ShowSkill, ResPKSkill_CuttlefishHide,
     ResPKSkill_DemonShow, PuzzleClearAll = 41021401, PuzzleBoxJump, PuzzleLight, PuzzleUnlock)

// What the kitchen's tables choose from. Their members have the names of sound effects, with values of their own.
ENUM(DeviceWorkingSound, None = -1, Blender1, Blender2, CutVegetables1, CutVegetables2, CutVegetables3, CutVegetables4,
     FireWood, Frying1, Frying2, Frying3, IceMachine, Inflatable, MachineSound, MakeSoup1, MakeSoup2, MealBurnt, OilPot,
     PourWater1, PourWater2, PourWater3, PopcornMachine, PutDownDishes, PutPlate, StirFries, Butter, PlaceGlass, Rain,
     MicrowaveWorkSound1, MicrowaveWorkSound2, BalloonInflation, CutFruit1, CutFruit2, CutFruit3, CutFruitHalf,
     BrushOil, PinchTheBalloon, Shake, SpitFire, Mashed, Shredded, Sewing, Pottery, MakeUkulele, Garland, Scissors,
     CandyMachine, BrushAndCut, ChickenCrow, Milk, CutMeat)
ENUM(DeviceCookedSound, None = -1, Escaping)
ENUM(DeviceCompleteSound, None = -1, MicrowaveReady)
ENUM(IngredientAddSound, None = -1, PutPlate, Ceramics, PlaceGlass)
ENUM(TapContainerSound, None = -1, IceCream, TapButton, TapMeat, TapWater)

namespace SoundEffectTypeExtensions {

// A cast can't replace this: Blender1 is 0 here but 2 in SoundEffect, so a cast would play
// AddWood. A new member needs a sound effect spelled exactly alike, or it turns into None. None
// itself stays None.
SoundEffect Convert2SoundEffect(DeviceWorkingSound sound);
// Escaping is 0 in its own enumeration and 3500004 among the sound effects, in the run that starts
// with BubbleBreak. The two are tied together by the spelling alone, so renaming one side without
// the other makes the result None.
SoundEffect Convert2SoundEffect(DeviceCookedSound sound);
// MicrowaveReady goes from 0 to 53. Each of these enumerations starts at 0 again, so a bare number
// from a table says nothing until it is known which enumeration it belongs to; the overloads keep
// that apart by type.
SoundEffect Convert2SoundEffect(DeviceCompleteSound sound);
// The same sound may be offered by more than one table: PutPlate is 0 here and 22 in
// DeviceWorkingSound, and both lead to SoundEffect::PutPlate, which is 63.
SoundEffect Convert2SoundEffect(IngredientAddSound sound);
// Neighbours here need not be neighbours there: IceCream goes from 0 to 45, while TapButton,
// TapMeat and TapWater go from 1, 2 and 3 to 72, 73 and 74. No fixed offset would do.
SoundEffect Convert2SoundEffect(TapContainerSound sound);

}  // namespace SoundEffectTypeExtensions
}  // namespace Game
