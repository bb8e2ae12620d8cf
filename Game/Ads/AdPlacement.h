// The places in the game that show adverts. Their names are the advert network's.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(AdType, RewardedVideo, Interstitial)

ENUM(AdPlacement, RewardedVideoDoubleCoins, RewardedVideoFailUseProp, RewardedVideoMoreHearts, RewardedVideoCityMapPop,
     RewardedVideoHomeUnlockItem, RewardedVideoUnlockNewBuilding, RewardedVideoDailyTask, RewardedVideoUpgradeSpeedUp,
     AmusementParkWheel, AmusementParkRevive_RollerCoasterDelivery, AmusementParkRevive_GrumpyBumperCar,
     RewardedVideoDailyShopReward, InterstitialMission, RewardedVideoCityMapPopReWatch, AdsRewardTime, AdsGemPack,
     VorazDivingFreePlay, RewardedVideoAfterStoreClose, InterstitialAdsForSettlement, InterstitialAdsForLoading,
     InterstitialAdsForSettlementByFail, InterstitialAdsForLoadingByFail, RestaurantPKMatchmaking)

}  // namespace Game
