/*
 * Gives gems for one rewarded advert on each server day. The whole state is the time of the last
 * paid advert: GetStatus compares it with the server's clock, and the menu, the bubble and
 * WatchAds all follow from that status.
 */
#include "Game/Ads/AdsGemPackProfile.h"

#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(AdsGemPackProfile);
REGISTER(GameActivity{[] { return Profile<AdsGemPackProfile>(); }});

ActivityStatus AdsGemPackProfile::GetStatus() const {
    if (!Config<SystemUnlockConfig>().CheckUnlock(Systems::GemPack)) return ActivityStatus::Unavailable;
    // Days are compared on the server's clock, so changing the device's clock doesn't bring a
    // second pack.
    const bool isTaken = TimeKit::IsSameDay(DateTimeUtils::Convert2DateTime(WatchAdsTime), TimeKit::GetServerTimeUtc());
    return isTaken ? ActivityStatus::IsJustShow : ActivityStatus::IsActive;
}
DateTime AdsGemPackProfile::EndDateTime() const {
    return TimeKit::GetStartTimeOfNextDay();
}

void AdsGemPackProfile::WatchAds() {
    if (!IsReady() || !AdsProvider::Instance().IsRewardedAdReady(AdPlacement::AdsGemPack)) return;
    AdsProvider::Instance().ShowRewardedAd(AdPlacement::AdsGemPack, [] {
        // Asked again after the advert, as the status may have changed while it ran. The profile
        // is fetched anew instead of capturing this.
        if (auto pack = Profile<AdsGemPackProfile>(); pack->IsReady()) pack->WatchAdsComplate();
    });
}

void AdsGemPackProfile::WatchAdsComplate() {
    // Stamped and saved before anything is granted: from here on GetStatus no longer answers
    // IsActive, so a second call can't pay again.
    WatchAdsTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    SaveToCache();
    RewardHelper::OnRewarded(Reward(CurrencyConfig::Gem, RewardGems), nullptr, "AdsGem").Detach();
    CloseEntry(*this);
    Did(Deed::GotAdvertGems);
}

}  // namespace Game
