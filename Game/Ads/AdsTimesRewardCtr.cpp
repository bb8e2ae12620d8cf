/*
 * Sells the price of an upgrade in six adverts. Restart opens the twelve hours, GetStatus decides
 * whether the event is on, and each PayStep books one advert and answers its coins. The rules
 * object has no state of its own; all of it is kept in the profile, where the price is fixed at
 * the first question so that the six shares belong to one sum.
 */
#include "Game/Ads/AdsTimesRewardCtr.h"

#include <algorithm>
#include <cmath>

#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Ads/AdsTimesRewardProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

REGISTER_CLASS(AdsTimesRewardProfile);
REGISTER(GameActivity{[] { return Profile<AdsTimesRewardProfile>(); }});

static constexpr double HoursOpen = 12;

// Whoever has begun may finish, also once he could afford the upgrade.
ActivityStatus AdsTimesRewardProfile::GetStatus() const {
    const AdsTimesRewardCtr rules;
    // The purse is looked at only before the first step. The coins from the event itself may lift
    // the player above the price, and that must not end it.
    const bool isOpen = !IsCooling && rules.IsActivated() && (AdsRewardTimeCount > 0 || rules.CheckUserGold());
    return isOpen ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}
void AdsTimesRewardProfile::ClearProfileData() {
    BaseActivity::ClearProfileData();
    AdsRewardTimeCount = 0;
}

AdsTimesRewardCtr::AdsTimesRewardCtr() : _adProfile(Profile<AdsTimesRewardProfile>()) {}

// The first, cheapest step of the device that the upgrade window recommends: a third level costs more than an evening of
// cooking brings, and whoever loses on purpose must not earn it with six adverts.
static int PriceOfFirstStep() {
    auto progress = Profile<RestaurantProfile>();
    auto restaurant = progress->GetRestaurantEntryByRegionId(progress->CurRegionId());
    if (!restaurant) return 0;
    // The higher of the saved level and the chosen one decides which device is recommended.
    const int level = std::max(progress->LevelId, PersistentObjectLocator::Get<LevelInfo>().LevelId());
    const int device = restaurant->GetRecItem(SlotType::Device, level);
    int gems = 0;
    return device < 0 ? 0 : progress->GetWorkTableUpgradeGoldAndDiamond(device, 1, gems);
}

int AdsTimesRewardCtr::GetRewardGold() const {
    // Decided once and then kept, though prices move on with the player's progress. A price of 0
    // counts as undecided and is worked out again at the next call.
    if (_adProfile->RewardGold == 0) _adProfile->RewardGold = PriceOfFirstStep();
    return _adProfile->RewardGold;
}

// For 1000 coins base is 166 and less 116: the steps bring 116, 166, 116, 166, 116 and the last
// one 320. The last takes whatever remains, so rounding loses no coin.
int AdsTimesRewardCtr::CalculateItemPrice(int rewardGold, int index) {
    const int base = rewardGold / MaxItemNum, less = static_cast<int>(std::nearbyint(base * 0.7));
    if (index + 1 == MaxItemNum) return rewardGold - 2 * base - 3 * less;
    return index % 2 == 0 ? less : base;
}

bool AdsTimesRewardCtr::IsActivated() const {
    if (_adProfile->StartTime.empty()) return false;
    const DateTime start = _adProfile->StartDateTime(), now = TimeKit::GetServerTimeUtc();
    // Both ends belong to the time: at exactly twelve hours it still runs.
    return now >= start && now <= start.AddHours(HoursOpen);
}
bool AdsTimesRewardCtr::CheckUserGold() const {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin()) < GetRewardGold();
}
void AdsTimesRewardCtr::AddAdsRewardTimePopCount() {
    // A flag rather than a count: losing several times still gives one popup.
    _adProfile->AdsRewardTimePopCount = 1;
}
int AdsTimesRewardCtr::GetAdsRewardTimePopCount() const {
    return _adProfile->AdsRewardTimePopCount;
}

void AdsTimesRewardCtr::Restart() {
    // First, so that it can't wipe the times written below. ClearProfileData resets only the step
    // count, so cooling and price are set back by hand.
    _adProfile->ClearData();
    const DateTime now = TimeKit::GetServerTimeUtc();
    _adProfile->StartTime = DateTimeUtils::ToUnifiedString(now);
    _adProfile->EndTime = DateTimeUtils::ToUnifiedString(now.AddHours(HoursOpen));
    _adProfile->IsCooling = false;
    _adProfile->RewardGold = 0;
    _adProfile->SaveToCache();
}

int AdsTimesRewardCtr::PayStep() {
    // Worked out before the count goes up and before the last step sets the price to 0.
    const int coins = CalculateItemPrice(GetRewardGold(), _adProfile->AdsRewardTimeCount);
    // With five steps paid this makes six: the round is over, and cooling keeps the status
    // unavailable until Restart.
    if (++_adProfile->AdsRewardTimeCount == MaxItemNum) {
        _adProfile->AdsRewardTimeCount = _adProfile->RewardGold = 0;
        _adProfile->IsCooling = true;
        CloseEntry(*_adProfile);
    }
    _adProfile->SaveToCache();
    return coins;
}

}  // namespace Game
