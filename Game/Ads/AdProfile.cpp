#include "Game/Ads/AdProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AdProfile);

bool AdProfile::CanShowAdsByLocation(AdLocation) {
    NotBuilt("AdProfile::CanShowAdsByLocation");
    return true;  // none was watched yet
}

void AdProfile::CheckShowInterstitial(AdPlacement) {
    NotBuilt("AdProfile::CheckShowInterstitial");
}

}  // namespace Game
