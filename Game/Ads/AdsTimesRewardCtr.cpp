#include "Game/Ads/AdsTimesRewardCtr.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

bool AdsTimesRewardCtr::IsActivated() const {
    NotBuilt("AdsTimesRewardCtr::IsActivated");
    return false;
}

bool AdsTimesRewardCtr::CheckUserGold() const {
    NotBuilt("AdsTimesRewardCtr::CheckUserGold");
    return false;
}

void AdsTimesRewardCtr::AddAdsRewardTimePopCount() {
    NotBuilt("AdsTimesRewardCtr::AddAdsRewardTimePopCount");
}

int AdsTimesRewardCtr::GetAdsRewardTimePopCount() const {
    NotBuilt("AdsTimesRewardCtr::GetAdsRewardTimePopCount");
    return 0;
}

void AdsTimesRewardCtr::Restart() {
    NotBuilt("AdsTimesRewardCtr::Restart");
}

}  // namespace Game
