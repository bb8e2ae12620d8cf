// The advert network.
#pragma once

#include "Game/Ads/AdPlacement.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class AdsProvider : public Singleton<AdsProvider> {
public:
    void Initialize();  // once, at the boot
    bool IsRewardedAdReady(AdPlacement placement) const;
    void ShowRewardedAd(AdPlacement placement, Callback completed, Callback skipped = {});
};

}  // namespace Game
