#include "Game/Ads/AdConfig.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AdConfig);

int AdConfig::GetLimitByAdsType(AdLocation) const {
    NotBuilt("AdConfig::GetLimitByAdsType");
    return 0;
}

}  // namespace Game
