#include "Game/Ads/AdsGemPackProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AdsGemPackProfile);

void AdsGemPackProfile::WatchAds() {
    NotBuilt("AdsGemPackProfile::WatchAds");
}

}  // namespace Game
