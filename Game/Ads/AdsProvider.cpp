#include "Game/Ads/AdsProvider.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void AdsProvider::Initialize() {
    NotBuilt("AdsProvider::Initialize");
}

bool AdsProvider::IsRewardedAdReady(AdPlacement) const {
    NotBuilt("AdsProvider::IsRewardedAdReady");
    return false;
}

void AdsProvider::ShowRewardedAd(AdPlacement, Callback, Callback skipped) {
    NotBuilt("AdsProvider::ShowRewardedAd");
    if (skipped) skipped();
}

}  // namespace Game
