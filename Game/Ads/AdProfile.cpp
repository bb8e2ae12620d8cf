/*
 * Counts the adverts watched at each place, works out when a count lapses, and decides whether an
 * advert may come between two screens. The first advert watched sets a start time, from which the
 * end is computed with AdConfig whenever it is needed. CanShowAdsByLocation sets a lapsed count to
 * zero, and the next WatchAdByLocation then starts a new period. The counters for bubbles and
 * rewards are separate and are saved through Change, while the armed placements stay in memory.
 */
#include "Game/Ads/AdProfile.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Log.h"
#include "Game/Ads/AdConfig.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

REGISTER_CLASS(AdProfile);
REGISTER(UncountedProfile{AdProfile::SimpleName});

// Null until the first advert was watched there.
template <class List>
static auto Find(List& all, AdLocation location) {
    // List may be const or not, so the same search gives the getters a read-only entry and
    // CanShowAdsByLocation one it can change.
    auto data = std::ranges::find(all, location, &AdData::AdLocation);
    return data == all.end() || data->LastWatchTime.empty() ? nullptr : &*data;
}

// With a CD of 2.5, a first advert at 18:30 counts until 21:00; a daily row counts until the next
// midnight. Without a row the period ends the moment it starts.
static DateTime EndOf(const AdData& data) {
    const AdEntry* row = Config<AdConfig>().QueryByAdsType(data.AdLocation);
    const DateTime start = DateTimeUtils::Convert2DateTime(data.LastWatchTime);
    if (!row) return start;
    return row->IsDaily ? start.Date().AddDays(1) : start.AddSeconds(row->CD * 3600.0);
}

// More than a question: it also ends a lapsed period. Within a period a limit of 3 lets counts 0,
// 1 and 2 pass and stops at 3.
bool AdProfile::CanShowAdsByLocation(AdLocation location) {
    AdData* data = Find(AdDataList, location);
    if (!data) return true;
    if (!TimeKit::CheckDateExceededUtcTime(EndOf(*data)))
        return data->Count < Config<AdConfig>().GetLimitByAdsType(location);
    // The zero makes the next watched advert take a new start time. It isn't saved here, but if it
    // is lost, the old start time leads to the same result.
    data->Count = 0;
    return true;
}

void AdProfile::WatchAdByLocation(AdLocation location) {
    auto data = std::ranges::find(AdDataList, location, &AdData::AdLocation);
    // Inserting may move the whole list, so the iterator is taken anew, and pointers that Find
    // gave out earlier no longer hold.
    if (data == AdDataList.end()) data = AdDataList.insert(data, {.AdLocation = location});
    // Only the step from 0 to 1 sets the time, so further adverts don't push the end of the period
    // back.
    if (data->Count++ == 0) data->LastWatchTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    SaveToCache();
}

// Doesn't look at the clock: a lapsed count is still returned until CanShowAdsByLocation has set
// it to zero.
int AdProfile::GetWatchCount(AdLocation location) const {
    const AdData* data = Find(AdDataList, location);
    return data ? data->Count : 0;
}
std::string AdProfile::GetCDEndTime(AdLocation location) const {
    const AdData* data = Find(AdDataList, location);
    return data ? DateTimeUtils::ToUnifiedString(EndOf(*data)) : "";
}
DateTime AdProfile::GetCDStartTime(AdLocation location) const {
    const AdData* data = Find(AdDataList, location);
    return data ? DateTimeUtils::Convert2DateTime(data->LastWatchTime) : DateTime();
}

// The callers pass one of this profile's own counters by reference, so the new value is in place
// before the profile is saved.
void AdProfile::Change(int& count, int value) {
    count = value;
    SaveToCache();
}
void AdProfile::ConsumeBubbleCount() {
    Change(AdsBubbleWatchedCount, AdsBubbleWatchedCount + 1);
}
// Three watched bubbles leave 8 - 3 = 5; a count above 8 gives 0, not a negative number.
int AdProfile::GetRefreshBubbleCount() const {
    return std::max(AdsBubbleWatchMaxCount - AdsBubbleWatchedCount, 0);
}
void AdProfile::ResetConsumeBubbleCount() {
    Change(AdsBubbleWatchedCount, 0);
}
// Unlike the bubble count this one runs downwards, from the 12 set by its reset to 0, where it
// stays.
void AdProfile::ReWatchAds() {
    Change(DoubleAdsBubbleWatchedCount, std::max(0, DoubleAdsBubbleWatchedCount - 1));
}
void AdProfile::ResetDoubleAdsBubbleWatchedCount() {
    Change(DoubleAdsBubbleWatchedCount, DoubleAdsBubbleWatchMaxCount);
}
void AdProfile::AddRewardWatchedCount() {
    Change(RewardAdsCount, RewardAdsCount + 1);
}

void AdProfile::CheckShowInterstitial(AdPlacement placement) {
    // A placement that was never armed is added to the map as false and ends here.
    if (!_interstitialCanShowStatus[placement] || !IsCanPlayInterstitial(placement)) return;
    // Disarmed before it is shown, so arming it once leads to one call at most.
    _interstitialCanShowStatus[placement] = false;
    AdsProvider::Instance().ShowInterstitialAd(placement);
}
// Nothing comes between the player and a feast whose key he has.
static bool ComesFromFeast() {
    const LevelInfo& last = ChosenLevel();
    return last.CheckIsMiniMap() && Profile<MiniMapProfile>()->CheckIsVip(last.Region());
}

// The provider is asked last, and only if the feast, the unlock and the player's exemption don't
// already rule the advert out.
bool AdProfile::IsCanPlayInterstitial(AdPlacement placement) const {
    return !ComesFromFeast() && Config<SystemUnlockConfig>().CheckUnlock(Systems::Adverts) &&
           !Profile<PlayerBehaviorProfile>()->AdsExemptions && AdsProvider::Instance().IsInterstitialAdReady(placement);
}

}  // namespace Game
