// How many adverts each place may offer, and how long it rests after them.
#pragma once

#include "Game/Ads/AdProfile.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct AdEntry : DataEntry {
    Game::AdLocation AdLocation{};
    float CD = 0;  // hours from the first advert until they count anew
    int LimitCount = 1;
    bool IsDaily = false;  // they count anew at midnight, UTC, instead
    CLASS(AdEntry, DataEntry, AdLocation, CD, LimitCount, IsDaily)
};

class AdConfig : public DataCollection<AdEntry> {
public:
    std::string IdPrefix() const override { return ClassName(); }  // its rows are found by their place
    const AdEntry* QueryByAdsType(AdLocation location) const;
    int GetLimitByAdsType(AdLocation location) const;  // -1 without a row
    CLASS(AdConfig, DataCollection<AdEntry>)
};

}  // namespace Game
