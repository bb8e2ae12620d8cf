/*
 * Works out from the device's clock and the table of events whether the merchant is here, and
 * until when. The hours aren't stored: EndDateTime computes them on each call, and GetStatus
 * builds on it. Saved are only the number of the last week in which he was met and whether that
 * week's preview has been opened.
 */
#include "Game/Activity/MysteryMerchant/MysteryMerchantProfile.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

static constexpr int Pack = 1700178, DaysOfWeek = 7;
static constexpr const char* File = "MysteryMerchant";

// Weeks begin on Mondays, and the year's first one is that of 1 January.
static int WeekOfYear(DateTime day) {
    const DateTime newYear(day.Year(), 1, 1);
    // The days between the Monday on or before 1 January and that day. If the year begins on a
    // Wednesday (3), this is 2: Sunday the 5th gives (4 + 2) / 7 + 1 = 1, Monday the 6th gives (5
    // + 2) / 7 + 1 = 2.
    const int daysBefore = (newYear.DayOfWeek() + 6) % DaysOfWeek;
    return static_cast<int>((day.Date() - newYear) / 86400 + daysBefore) / DaysOfWeek + 1;
}

std::optional<DateTime> MysteryMerchantProfile::EndDateTime(DateTime now) const {
    const auto& rows = Config<ActivityConfig>().AllEntries();
    auto row = std::ranges::find(rows, Name, &ActivityEntry::ActivityName);
    if (row == rows.end()) return std::nullopt;
    // Drops the seconds: at 22:00:59 this is 1320, so an end at 22:00 isn't past yet.
    const double minute = std::floor(now.Hour() * 60.0 + now.Minute());
    for (int day : row->StartDate) {  // 1 is Monday; Sunday is 7 or 0
        DateTime start = now.Date().AddDays(day % DaysOfWeek - now.DayOfWeek()).AddHours(row->GetStartTimeToHour());
        // A start still ahead may have an earlier opening that is still running. On a Sunday,
        // Saturday (6) lies six days ahead; a week back makes it yesterday, whose hours may reach
        // past midnight.
        if (start > now) start = start.AddDays(-DaysOfWeek);
        const DateTime end = start.AddHours(row->TimeLength);
        if (now.Date().AddMinutes(minute) <= end) return end;  // its last minute still counts
    }
    return std::nullopt;
}

std::string MysteryMerchantProfile::Thing(DateTime now) {
    constexpr std::array Things{"Tuba", "Door", "LeftBoot", "Bathtub", "Oar", "Ladder", "CuckooClock", "SecondHat"};
    const DateTime aMonday(1970, 1, 5);
    // Whole weeks since a Monday, so the thing changes with the week and the cycle runs on over
    // the turn of the year: 70 days make week 10, 10 % 8 = 2, "LeftBoot". An earlier clock gives
    // week 0 instead of a negative index.
    const auto week = static_cast<size_t>(std::max(0.0, (now - aMonday) / 86400 / DaysOfWeek));
    return Things[week % Things.size()];
}

ActivityStatus MysteryMerchantProfile::GetStatus() const {
    const DateTime now = TimeKit::GetLocalTime();
    if (!EndDateTime(now)) return ActivityStatus::Unavailable;
    // The first call in another week forgets the opened preview, even while the system is still
    // locked.
    if (const int week = WeekOfYear(now); DataSaver::Load("EndWeekOfTheCurrentPeriod", 0, File) != week) {
        DataSaver::Save("EndWeekOfTheCurrentPeriod", week, File);
        DataSaver::Save("HavePreviewOpened", false, File);
    }
    return Config<SystemUnlockConfig>().CheckUnlock(Systems::MysteryMerchant) ? ActivityStatus::IsActive
                                                                              : ActivityStatus::Unavailable;
}

bool MysteryMerchantProfile::CanAutoOpenWindow() {
    // GetStatus has to come first, because it may reset the mark that is read last.
    return GetStatus() == ActivityStatus::IsActive && AssetUpdateHelper::Instance().IsExistsAsset(GetAssetLabels()) &&
           !DataSaver::Load("HavePreviewOpened", false, File);
}
void MysteryMerchantProfile::SetPreviewOpened() {
    DataSaver::Save("HavePreviewOpened", true, File);
}

int MysteryMerchantProfile::GetLevelRequired() const {
    return Config<LevelConfig>().GetTotalLvById(
        Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::MysteryMerchant));
}

PackOrder MysteryMerchantProfile::Order() const {
    return {.ProductId = "special_offer_10",
            .Offer = Name,
            .Rewards = GoodsOf(Pack),
            .Channel = MysteryMerchantWindow::ClassViewName};
}

void MysteryMerchantProfile::OnClick(Handle<SideMenuButton>) {
    // While the check reports missing assets, a tap opens no window.
    if (!UIWindowHelper::CheckAssetIsLackAndDownload(GetAssetLabels()))
        UIWindowHelper::OpenActivityWindow(Name).Detach();
}

}  // namespace Game
