/*
 * Finds the advert rules of a place; the first matching row counts, and without one the answer is
 * null, or a limit of -1.
 */
#include "Game/Ads/AdConfig.h"

#include <algorithm>

namespace Game {

REGISTER_CLASS(AdConfig);

const AdEntry* AdConfig::QueryByAdsType(AdLocation location) const {
    auto row = std::ranges::find(Entries, location, &AdEntry::AdLocation);
    return row == Entries.end() ? nullptr : &*row;
}
int AdConfig::GetLimitByAdsType(AdLocation location) const {
    const AdEntry* row = QueryByAdsType(location);
    return row ? row->LimitCount : -1;
}

}  // namespace Game
