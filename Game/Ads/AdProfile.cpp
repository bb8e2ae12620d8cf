#include "Game/Ads/AdProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AdProfile);

bool AdProfile::CanShowAdsByLocation(AdLocation) {
    NotBuilt("AdProfile::CanShowAdsByLocation");
    return true;  // none was watched yet
}

void AdProfile::WatchAdByLocation(AdLocation) {
    NotBuilt("AdProfile::WatchAdByLocation");
}

int AdProfile::GetWatchCount(AdLocation) const {
    NotBuilt("AdProfile::GetWatchCount");
    return 0;
}

std::string AdProfile::GetCDEndTime(AdLocation) const {
    NotBuilt("AdProfile::GetCDEndTime");
    return {};
}

void AdProfile::CheckShowInterstitial(AdPlacement) {
    NotBuilt("AdProfile::CheckShowInterstitial");
}

}  // namespace Game
