#include "Game/Ads/AdsGemPackProfile.h"

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AdsGemPackProfile);
REGISTER(GameActivity{[] { return Profile<AdsGemPackProfile>(); }});

void AdsGemPackProfile::WatchAds() {
    NotBuilt("AdsGemPackProfile::WatchAds");
}

}  // namespace Game
