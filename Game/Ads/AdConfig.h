// How many adverts each place may show, and how long it rests.
#pragma once

#include "Game/Ads/AdProfile.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct AdEntry : DataEntry {
    CLASS(AdEntry, DataEntry)
};

class AdConfig : public DataCollection<AdEntry> {
public:
    int GetLimitByAdsType(AdLocation location) const;

    CLASS(AdConfig, DataCollection<AdEntry>)
};

}  // namespace Game
