/*
 * Keeps the state of the 28-day round, draws the presents and decides what may be claimed.
 * GetRewardList draws a week once and saves it; SetSignDay pays from that list and moves the day
 * on, and SetSignBoxDay does the same for the boxes. Both refuse with an empty optional, and both
 * save before they answer, so the caller must grant what it gets. A finished round is reported as
 * day 0 by the getters, but its counters are reset in SetSignDay.
 */
#include "Game/Activity/DailySign/DailySignProfile.h"

#include <algorithm>
#include <limits>

#include "Engine/Core/Random.h"
#include "Game/Activity/DailySign/DailySignConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(DailySignProfile);
REGISTER(UncountedProfile{DailySignProfile::SimpleName});

// Whole UTC days since 1970: second 86399 is still day 0, second 86400 is day 1.
static int Today() {
    return static_cast<int>(TimeKit::GetServerUnixTime() / 86400);
}

// A last date after today counts as signed too. PaidDays catches a day that was paid before
// LastDate moved elsewhere.
bool DailySignProfile::IsSameDay() const {
    return (!LastDate.empty() &&
            DateTimeUtils::Convert2DateTime(LastDate).Date() >= TimeKit::GetServerTimeUtc().Date()) ||
           std::ranges::count(PaidDays, Today()) > 0;
}

// A date to come was written by a clock that ran ahead. It becomes today's, else the door stayed closed until then.
void DailySignProfile::FixErrorData() {
    if (LastDate.empty() || DateTimeUtils::Convert2DateTime(LastDate) <= TimeKit::GetServerTimeUtc()) return;
    LastDate = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    SaveToCache();
}

// With 28 days signed and the last box still closed the round isn't over. This stays 28 then, and
// CanSign refuses until the box is open and a new day has come.
int DailySignProfile::GetSignDay() const {
    return IsRoundOver() ? 0 : CurSignDay;
}
int DailySignProfile::GetSignBoxDay() const {
    return IsRoundOver() ? 0 : SignBoxDay;
}

bool DailySignProfile::IsShowWindow() const {
    return Config<SystemUnlockConfig>().CheckUnlock(Systems::SignIn) && (CanSign() || HasCanGetBox());
}

// Boosters that the player knows, and those that he will know next.
static bool IsOffered(int item, int level) {
    const auto& table = Config<ConsumablesConfig>();
    const ConsumablesEntry* booster = table.QueryById(item);
    // Things that aren't in the boosters' table, such as coins, are offered at any level.
    if (!booster) return true;
    if (!booster->IsEnabled()) return false;
    // The lowest level above the player's at which a booster starts. At level 10, with boosters
    // from 5, 12 and 20, next is 12: the first two are offered, the third is not.
    int next = std::numeric_limits<int>::max();
    for (const ConsumablesEntry& row : table.AllEntries())
        if (row.IsEnabled() && row.MinLevel > level) next = std::min(next, row.MinLevel);
    return booster->MinLevel <= level || booster->MinLevel == next;
}

static Reward DrawDay(int day, int level) {
    std::vector<RewardRandom> offered = Config<DailySignConfig>().QueryByDay(day);
    std::erase_if(offered, [level](const RewardRandom& reward) { return !IsOffered(reward.Id, level); });
    int total = 0;
    for (const RewardRandom& reward : offered) total += reward.Probability;
    // With weights 50, 30 and 20 a draw of 60 leaves 10 after the first and -20 after the second,
    // so the second is taken. If nothing was left to offer, the loop finds nothing and the day
    // brings coins.
    int left = Random::Shared().Range(0, total);
    for (const RewardRandom& reward : offered)
        if (left -= reward.Probability; left < 0)
            return {reward.Id, reward.Id == CurrencyConfig::Gold ? 0 : reward.Amount};
    return {CurrencyConfig::Gold, 0};  // no day is without a present
}

const std::vector<Reward>& DailySignProfile::GetRewardList() {
    // A full list is kept, so the present shown is the one that is paid. Clearing Rewards is what
    // causes a new draw.
    if (Rewards.size() == DailySignConfig::DaysOfWeek) return Rewards;
    const int level = std::max(Profile<RestaurantProfile>()->LevelId, Levels::Numbered(1, 0));
    Rewards.clear();
    for (int day = 1; day <= DailySignConfig::DaysOfWeek; ++day) Rewards.push_back(DrawDay(day, level));
    SaveToCache();
    return Rewards;
}

Reward DailySignProfile::CityCoins() {
    const std::vector<int> range =
        Config<RestaurantConfig>().GetGoldRangeByRegionId(Profile<RestaurantProfile>()->CurRegionId());
    // Without both ends of a range the day is worth 1 coin, and a drawn amount below 1 is raised
    // to 1.
    return {Config<CurrencyConfig>().MaxUnlockedCityCoin(),
            range.size() > 1 ? std::max(1, Random::Shared().Range(range[0], range[1])) : 1};
}

std::optional<Reward> DailySignProfile::SetSignDay() {
    if (!CanSign()) return std::nullopt;
    if (IsRoundOver()) CurSignDay = SignBoxDay = 0;
    // Read before the count goes up: with 8 days signed, 8 % 7 = 1 is the second present of the
    // week. It is a copy, since Rewards may be cleared below.
    Reward today = GetRewardList()[CurSignDay % DailySignConfig::DaysOfWeek];
    ++CurSignDay;
    // Must come before LastDate is overwritten, because the pause is measured from it.
    ReportTask();
    // After days 7, 14 and 21 the next week is to be drawn. After day 28 the list stays until the
    // last box is opened.
    if (CurSignDay % DailySignConfig::DaysOfWeek == 0 && CurSignDay < Days) Rewards.clear();
    LastDate = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    constexpr size_t Remembered = 100;
    PaidDays.push_back(Today());
    if (PaidDays.size() > Remembered) PaidDays.erase(PaidDays.begin());
    SaveToCache();
    return today.Id == CurrencyConfig::Gold ? CityCoins() : today;
}

// Days in a row, which a pause of two days breaks.
void DailySignProfile::ReportTask() const {
    constexpr double TwoDays = 2 * 86400;
    // Signed on Monday at 10:00, Wednesday at 9:00 is 47 hours later and still in a row; from
    // 10:00 on it is not.
    const bool isInRow =
        LastDate.empty() || -TimeKit::GetTimeSpanByDate(DateTimeUtils::Convert2DateTime(LastDate)) < TwoDays;
    Did(isInRow ? Deed::SignedIn : Deed::SignedInAnew);
}

int DailySignProfile::BoxBundle(int number) {
    return 1700022 + number;
}

std::optional<Reward> DailySignProfile::SetSignBoxDay() {
    // Opens one box a call, the oldest first. With 14 days signed and none opened, the first call
    // gives box 1 and the second box 2.
    if (!HasCanGetBox()) return std::nullopt;
    SignBoxDay += DaysForBox;
    if (SignBoxDay == Days) {
        Rewards.clear();
        LastDate = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());  // the next round begins tomorrow
    }
    SaveToCache();
    return Reward(BoxBundle(SignBoxDay / DaysForBox), 1);
}

}  // namespace Game
