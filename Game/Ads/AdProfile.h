// How many adverts the player has watched at each place, and when the next one is allowed.
#pragma once

#include "Game/Ads/AdPlacement.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

ENUM(AdLocation, ReplayGameAd, ResultWinDoubleAd, WorkTableSpeedUpAd, MainMapBubbleAd, HudAddHeartAd, DailyShopReward,
     MainMapBubbleAdReWatch, AmusementParkRevive_RollerCoasterDelivery, AmusementParkRevive_GrumpyBumperCar,
     RewardedVideoAfterStoreClose)

class AdProfile : public PersistentScriptableObject {
public:
    bool CanShowAdsByLocation(AdLocation location);
    void WatchAdByLocation(AdLocation location);  // one more was watched there
    int GetWatchCount(AdLocation location) const;
    std::string GetCDEndTime(AdLocation location) const;  // empty while nothing waits
    void CheckShowInterstitial(AdPlacement placement);    // shows an advert between two scenes if one is due

    CLASS(AdProfile, PersistentScriptableObject)
};

}  // namespace Game
