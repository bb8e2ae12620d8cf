// How many adverts the player has watched at each place, and when the next one is allowed there. The limits stand in
// AdConfig; they count from the first advert on.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

ENUM(AdLocation, ReplayGameAd, ResultWinDoubleAd, WorkTableSpeedUpAd, MainMapBubbleAd, HudAddHeartAd, DailyShopReward,
     MainMapBubbleAdReWatch, AmusementParkRevive_RollerCoasterDelivery, AmusementParkRevive_GrumpyBumperCar,
     RewardedVideoAfterStoreClose)

struct AdData {
    Game::AdLocation AdLocation{};
    std::string LastWatchTime;  // of the first one that counts
    int Count = 0;
    RECORD(AdData, AdLocation, LastWatchTime, Count)
};

class AdProfile : public PersistentScriptableObject {
public:
    static constexpr int AdsBubbleWatchMaxCount = 8, DoubleAdsBubbleWatchMaxCount = 12;

    std::vector<AdData> AdDataList;
    int AdsBubbleWatchedCount = 0;        // since the town's bubbles last began anew
    int DoubleAdsBubbleWatchedCount = 0;  // further adverts that they may still lead to
    int RewardAdsCount = 0;               // of all requests

    bool CanShowAdsByLocation(AdLocation location);
    void WatchAdByLocation(AdLocation location);  // one more was watched there
    int GetWatchCount(AdLocation location) const;
    std::string GetCDEndTime(AdLocation location) const;  // when they count anew; empty while none does
    DateTime GetCDStartTime(AdLocation location) const;   // the smallest date while none does

    void ConsumeBubbleCount();
    int GetRefreshBubbleCount() const;  // bubbles until they are all gone
    void ResetConsumeBubbleCount();
    void ReWatchAds();
    int GetDoubleAdsBubbleWatchedCount() const { return DoubleAdsBubbleWatchedCount; }
    void ResetDoubleAdsBubbleWatchedCount();
    void AddRewardWatchedCount();

    // Adverts between two screens. The makers arm them from afar; one that can't be shown yet stays armed.
    void SetInterstitialCanShow(AdPlacement placement) { _interstitialCanShowStatus[placement] = true; }
    void CheckShowInterstitial(AdPlacement placement);
    bool IsCanPlayInterstitial(AdPlacement placement) const;

    CLASS(AdProfile, PersistentScriptableObject, AdDataList, AdsBubbleWatchedCount, DoubleAdsBubbleWatchedCount,
          RewardAdsCount)

private:
    void Change(int& count, int value);
    std::map<AdPlacement, bool> _interstitialCanShowStatus;  // of this run
};

}  // namespace Game
