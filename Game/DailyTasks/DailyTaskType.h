// What tasks of the day, the week and the guild count. Features say what the player did (Game/Common/Message/Deed.h);
// TaskDeeds.cpp and GuildDeeds.cpp tell which deed is counted as what.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// Numbers the deeds that a task can ask for, and names the two ways in which a new value meets a
// task's progress. The table stores these numbers in CompleteType, and DailyTaskConfig casts them
// back to this type. Names without a value take the one before plus 1, so a name put in the middle
// would shift those after it and make existing rows ask for something else; new ones belong at the
// end. ETT_GetAdsGemReward is 70 and ETT_ConsumeHeart is set to 72, so 71 has no name, and neither
// has 0, the default of CompleteType.
ENUM(DailyTaskType, ETT_Invalid = -1, ETT_GetLikes = 1, ETT_GetHeart, ETT_SpendGem, ETT_Wins, ETT_ChangeClothes,
     ETT_FeedPets, ETT_GetPetClothes, ETT_UpgradeProps, ETT_SpendCoins, ETT_RecoverHeart, ETT_Pay, ETT_UseProps,
     ETT_PlayLuckyWheel, ETT_BuyClothesR, ETT_BuyClothesSR, ETT_BuyClothesSSR, ETT_PlayDelivery, ETT_PlayHungry,
     ETT_ExchangeProps, ETT_TriggerSkillOfLabrador, ETT_TriggerSkillOfAmerShort, ETT_TriggerSkillOfDoberman,
     ETT_TriggerSkillOfSiamese, ETT_TriggerSkillOfBeagle, ETT_TriggerSkillOfPomeranian, ETT_Combo, ETT_FoundThieves,
     ETT_UpgradeDevice, ETT_UpgradeIngredient, ETT_DoDecorationTask, ETT_TakePhoto, ETT_PassNormalLevel,
     ETT_PassDifficultLevel, ETT_SeeDialouge, ETT_PassDelivery, ETT_PassHungry, ETT_TriggerPetSkill,
     ETT_UpgradePropsToMax, ETT_CompleteDish, ETT_UpgradePet, ETT_UpgradeDeviceOrIngred, ETT_ChangeDecoration,
     ETT_KeepSignIn, ETT_WatchAlbum, ETT_ChangeImage, ETT_SmileyCollector, ETT_PlayLevel, ETT_ClearLevel,
     ETT_VisitClothinStore, ETT_ViewLeaderboard, ETT_SpeakInGuildChannel, ETT_GetCoin, ETT_ClaimDailyActiveGift,
     ETT_GetGem, ETT_ClearGuildQuest, ETT_ClaimWeeklyActiveGift, ETT_PerfectPassLevel, ETT_PurchaseClothes,
     ETT_ObtainConsumables, ETT_GetNewBest, ETT_PurchaseInGuildShop, ETT_GetGuildWelfare, ETT_GatherGuildExp,
     ETT_GuildGoldDonate, ETT_GuildDiamondDonate, ETT_GuildSignIn, ETT_ViewAds, ETT_PickupMapGem, ETT_PickupMapCoin,
     ETT_GetAdsGemReward, ETT_ConsumeHeart = 72, GTT_TryOnClothes, GTT_BuyOnGuildShop, GTT_Donate, GTT_Help,
     GTT_RequestHeart, GTT_WinsWithNoBurn, GTT_WinsWithNoThrow, GTT_WinsWithNoAngry, GTT_Win,
     GTT_ServeCustomerWithNoAngry, GTT_ServeSpecialCustomer, GTT_TriggerPetSkill, GTT_ServeSmilingCustomer,
     GTT_UsePropsPassLevel, GTT_ThumbUp)

ENUM(SetValueMethod, Equals, Add)

}  // namespace Game
