/*
 * Keeps the player's own side of guild life: the team's id, the shop's refresh times, the day's
 * donations, the experience still to bring and the last request for hearts. No timer runs here; a
 * new day, week or month is noticed when a method compares a saved time with the server's. Methods
 * that change these values save them before they return. Between RegisterMessages and
 * RemoveMessages it also passes on completed adverts and levels.
 */
#include "Game/Guild/GuildInformationProfile.h"

#include <algorithm>
#include <stdexcept>

#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/UserData/ExchangeShopProfile.h"

namespace Game {

REGISTER_CLASS(GuildInformationProfile);
REGISTER(UncountedProfile{GuildInformationProfile::SimpleName});

static std::string Now() {
    return DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
}
static bool IsToday(const std::string& time) {
    return TimeKit::IsSameDay(DateTimeUtils::Convert2DateTime(time), TimeKit::GetServerTimeUtc());
}

void GuildInformationProfile::FixErrorData() {
    // Takes out null entries and leaves the other tasks in their order.
    std::erase(GuildTaskInfo.Tasks, nullptr);
}

// The manager is made at its first use; a won level must not have to wait for that.
void GuildInformationProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::Ads_AdsCompleted, this, &GuildInformationProfile::OnAdsCompleted);
    Messages().RegisterMessage(
        MessageKey::LevelManager_LevelComplete, this,
        [](const auto& statistics, const auto& level) { GuildManager::Instance().SettleGameScore(statistics, level); });
}
void GuildInformationProfile::RemoveMessages() {
    // Removes both handlers at once, the lambda too, because each was registered under this
    // object.
    Messages().RemoveMessage(this);
}
void GuildInformationProfile::OnAdsCompleted(AdType, AdPlacement) {
    CheckGuildTask(DailyTaskType::ETT_ViewAds, 1, SetValueMethod::Add);
}

void GuildInformationProfile::SetTeamId(int teamId) {
    // Setting the same guild again must not cost the player the experience still to bring or the
    // state of the events.
    if (teamId == CacheTeamId) return;
    // Changed before the two event profiles hear of it, so that they find the new id if they look.
    CacheTeamId = teamId;
    ExperienceToBring = 0;  // was for the other guild
    Profile<GuildTournamentProfile>()->OnChangeTeam();
    Profile<GuildChestsProfile>()->OnChangeTeam();
    SaveToCache();
}

// The shop

static std::string BeginOfPeriod(int group) {
    constexpr double Week = 7 * 24 * 60 * 60;
    // The start of this week is reckoned back from the next: if that begins on Monday the 15th,
    // the result is Monday the 8th. Every group but the monthly one is treated as weekly, so
    // callers have to check the group first.
    return DateTimeUtils::ToUnifiedString(group == GuildConfig::MonthlyShopGroup
                                              ? TimeKit::GetFirstDayOfMonth()
                                              : TimeKit::GetFirstDayOfNextWeek().AddSeconds(-Week));
}

// The saved text equals the start of the current period until a new one begins, so a plain
// comparison shows that a refresh is due. Other groups never need one.
bool GuildInformationProfile::CheckNeedRefreshShop(int group) const {
    if (group == GuildConfig::MonthlyShopGroup) return lastRefreshTimeOfMonthShop != BeginOfPeriod(group);
    return group == GuildConfig::WeeklyShopGroup && lastRefreshTimeOfWeekShop != BeginOfPeriod(group);
}

// More than a getter: the first call in a new week or month also resets the purchase limits of the
// group's items and saves. Further calls in that period only return the date.
DateTime GuildInformationProfile::GetNextRefreshTime(int group) {
    const bool isMonthly = group == GuildConfig::MonthlyShopGroup;
    if (!isMonthly && group != GuildConfig::WeeklyShopGroup) throw std::invalid_argument("The guild has no such shop");
    if (CheckNeedRefreshShop(group)) {
        (isMonthly ? lastRefreshTimeOfMonthShop : lastRefreshTimeOfWeekShop) = BeginOfPeriod(group);
        for (const ExchangeEntry* row : Config<ExchangeShopConfig>().GetShopItemsByGroup(group))
            Profile<ExchangeShopProfile>()->ResetCommodityLimit(*row);
        SaveToCache();
    }
    return isMonthly ? TimeKit::GetFirstDayOfNextMonth() : TimeKit::GetFirstDayOfNextWeek();
}

// Donations and hearts

void GuildInformationProfile::CompleteDonateByType(GuildDonateType type) {
    // Has to come before the counting, or yesterday's donations would still count: after 3 gem
    // donations yesterday, today's first makes 1, not 4.
    CheckResetDonateTimes();
    ++(type == GuildDonateType::Gem     ? DonateTimesOfGems
       : type == GuildDonateType::Coins ? DonateTimesOfCoins
                                        : DonateTimesOfProps);
    LastDonateTime = Now();
    SaveToCache();
    // Told last, so that whoever counts the deed finds the new numbers already saved.
    Did(type == GuildDonateType::Coins ? Deed::DonatedCoins : Deed::DonatedValuables);
}

void GuildInformationProfile::CheckResetDonateTimes() {
    if (IsToday(LastDonateTime)) return;
    DonateTimesOfCoins = DonateTimesOfGems = DonateTimesOfProps = 0;
    // Marks today as dealt with, so the counts are cleared only once a day, even if nothing is
    // donated.
    LastDonateTime = Now();
    SaveToCache();
}

void GuildInformationProfile::TakeExperience(int amount) {
    // Never falls below zero: taking 50 from 30 leaves 0.
    ExperienceToBring = std::max(0, ExperienceToBring - amount);
    SaveToCache();
}

void GuildInformationProfile::SaveHeartRequestTime() {
    HeartRequestTime = Now();
    SaveToCache();
}
int GuildInformationProfile::GetHeartRequestLeftTime(bool& isSameDay) const {
    // Set before the early return, so the caller gets a value in either case.
    isSameDay = IsToday(HeartRequestTime);
    // Without an earlier request there is nothing to wait for.
    if (HeartRequestTime.empty()) return 0;
    // HeartRequestCD is in hours: 8 makes a pause of 28800 seconds, counted from the last request.
    const double pause = Config<GuildConfig>().HeartRequestCD * 3600.0;
    const DateTime next = DateTimeUtils::Convert2DateTime(HeartRequestTime).AddSeconds(pause);
    return static_cast<int>(TimeKit::GetTimeSpanByDate(next));
}

}  // namespace Game
