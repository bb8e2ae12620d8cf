/*
 * Keeps what the player has of each wave challenge: chances, best wave, restaurant and the current
 * opening. When an event is open is worked out afresh from its schedule and its own clock; the
 * stored start serves only to notice that a new opening has come. CheckEvent is the step that
 * moves the saved state on, with a refill on a new day and a mark as unseen for a new opening, so
 * methods that need current data call it first. Entries are made on demand by QueryByEventId and
 * shared by pointer with the cards.
 */
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"

namespace Game {

REGISTER_CLASS(AmusementParkProfile);
REGISTER(UncountedProfile{AmusementParkProfile::SimpleName});

using Schedule = decltype(AmusementParkEntry::EventTimes);
using Repeats = AmusementParkTimeLoopType;

static const Schedule* ScheduleOf(int eventId) {
    const AmusementParkEntry* row = Config<AmusementParkConfig>().QueryById(eventId);
    return row ? &row->EventTimes : nullptr;
}

// What its dates are worked out from. Null, with a word in the log, when there are none.
static const Schedule* DatesOf(int eventId) {
    const Schedule* times = ScheduleOf(eventId);
    // Only SpecifyOpeningTime takes the front of StartDate, which must not be empty then.
    if (times && (times->Loop != Repeats::SpecifyOpeningTime || !times->StartDate.empty())) return times;
    Log::Error(Format("The wave challenge {0} has no row that says when it opens", eventId));
    return nullptr;
}

// Whole days of the week. Days that follow one another are one opening, of six days at most.
static bool IsOpenOn(const Schedule& times, int day) {
    // Wraps days from the weeks next to this one: -1 becomes 6, Saturday, and 7 becomes 0, Sunday.
    // Days below -7 would not work.
    return std::ranges::find(times.StartDate, (day + 7) % 7) != times.StartDate.end();
}

// On an open day it goes back to where the opening began, otherwise on to the next one. With 5, 6
// and 0 listed, a Sunday gives -2 and a Tuesday 3, a Friday both times.
static DateTime FirstOpenDay(const Schedule& times, DateTime now) {
    const int today = now.DayOfWeek();
    int days = 0;
    if (IsOpenOn(times, today))
        while (days > -6 && IsOpenOn(times, today + days - 1)) --days;
    else
        for (days = 1; days < 6 && !IsOpenOn(times, today + days);) ++days;
    return now.Date().AddDays(days);
}

// The midnight after the last open day in a row. From Friday with 5, 6 and 0 listed, days grows to
// 3, so the end is Monday at 0:00.
static DateTime EndOfOpenDays(const Schedule& times, DateTime start) {
    int days = 1;
    while (days < 6 && IsOpenOn(times, start.DayOfWeek() + days)) ++days;
    return start.AddDays(days);
}

bool AmusementParkEventEntry::IsLoop() const {
    const Schedule* times = ScheduleOf(Id);
    return times && times->Loop == Repeats::Loop;
}
bool AmusementParkEventEntry::UsesLocalTime() const {
    const Schedule* times = ScheduleOf(Id);
    return times && times->IsLocal == 1;
}
DateTime AmusementParkEventEntry::Now() const {
    return UsesLocalTime() ? TimeKit::GetLocalTime() : TimeKit::GetServerTimeUtc();
}

DateTime AmusementParkEventEntry::GetStartDateTime() const {
    const Schedule* times = DatesOf(Id);
    // An event that is always open has no dates, and the empty DateTime says so;
    // GetCurActivityDateTime passes over such dates.
    if (!times || times->Loop == Repeats::Loop) return {};
    if (times->Loop == Repeats::MoreThanOnceAWeek) return FirstOpenDay(*times, Now());
    return TimeKit::GetTimeByWeek(Id, times->StartDate.front(), times->StartTime, times->TimeLength, UsesLocalTime());
}

DateTime AmusementParkEventEntry::GetEndDateTime() const {
    const Schedule* times = DatesOf(Id);
    if (!times || times->Loop == Repeats::Loop) return {};
    const DateTime start = GetStartDateTime();
    return times->Loop == Repeats::MoreThanOnceAWeek ? EndOfOpenDays(*times, start)
                                                     : start.AddMinutes(times->TimeLength);
}

bool AmusementParkEventEntry::IsActivated() const {
    if (IsLoop()) return true;
    const DateTime now = Now();
    // The start itself is still closed, the end still open. Without a schedule both are the same
    // empty date, and no time is after it and not after it at once, so the event stays closed.
    return now > GetStartDateTime() && now <= GetEndDateTime();
}

bool AmusementParkEventEntry::CheckNeedShowRedPoint() const {
    const AmusementParkEntry* row = Config<AmusementParkConfig>().QueryById(Id);
    // Only while the day's chances are untouched: with a limit of 3, the first one spent turns the
    // red point off.
    return row && IsActivated() && LeftTimes == row->DailyLimit;
}

// Chances come with a later day than the last one, and never twice with the same.
void AmusementParkEventEntry::CheckDay(DateTime now) {
    const DateTime last = DateTimeUtils::Convert2DateTime(LastResetChanceTime);
    if (TimeKit::IsSameDay(last, now)) return;
    // The stamp follows the clock backwards too, though no chances come with that.
    LastResetChanceTime = DateTimeUtils::ToUnifiedString(now);
    const int today = static_cast<int>(now.UnixSeconds() / 86400);
    // When the clock goes back a day and forward again, the stamp alone would see a new day; the
    // list of days remembers that this one has had its chances.
    if (last > now || std::ranges::count(DaysWithChances, today) > 0) return;
    const AmusementParkEntry* row = Config<AmusementParkConfig>().QueryById(Id);
    // Sets the number and doesn't add to it, so chances left from the day before, bought ones
    // included, don't pile up.
    LeftTimes = row ? row->DailyLimit : 0;
    constexpr size_t Remembered = 100;
    DaysWithChances.push_back(today);
    if (DaysWithChances.size() > Remembered) DaysWithChances.erase(DaysWithChances.begin());
}

void AmusementParkEventEntry::CheckEvent() {
    CheckDay(Now());
    const DateTime start = GetStartDateTime();
    // The same opening, or an earlier one, changes nothing. Only a later start, or the very first,
    // is stored and makes the event unseen again.
    if (IsLoop() || (!StartTime.empty() && start <= DateTimeUtils::Convert2DateTime(StartTime))) return;
    StartTime = DateTimeUtils::ToUnifiedString(start);
    EndTime = DateTimeUtils::ToUnifiedString(GetEndDateTime());
    IsViewed = false;
}

std::vector<std::shared_ptr<AmusementParkEventEntry>> AmusementParkProfile::GetInactiveEvents() const {
    // A copy of the list, so the erasing leaves Events whole; the entries themselves are still the
    // shared ones.
    auto closed = Events;
    std::erase_if(closed, [](const auto& event) { return event->IsActivated(); });
    return closed;
}

void AmusementParkProfile::CheckEvent() {
    for (const AmusementParkEntry& row : Config<AmusementParkConfig>().AllEntries())
        QueryByEventId(row.Id)->CheckEvent();
    SaveToCache();
}

bool AmusementParkProfile::AnyActivityActived() {
    CheckEvent();
    return std::ranges::any_of(Events, [](const auto& event) { return event->IsActivated(); });
}

std::shared_ptr<AmusementParkEventEntry> AmusementParkProfile::QueryByEventId(int eventId) {
    if (auto event = FindById(Events, eventId)) return event;
    auto event = std::make_shared<AmusementParkEventEntry>();
    event->Id = eventId;
    // Before it joins the list a new entry gets its first chances and its opening, so callers
    // don't meet one with no day behind it.
    event->CheckEvent();
    Events.push_back(event);
    SaveToCache();
    return event;
}

int AmusementParkProfile::GetChallengeRestaurantIdByLevelType(LevelType type) {
    int event = AmusementParkConfig::GetEventIdByLevelType(type);
    return event == -1 ? -1 : QueryByEventId(event)->RestaurantId;
}

void AmusementParkProfile::SetChallengeRestaurantIdByLevelType(LevelType type, int restaurantId) {
    int event = AmusementParkConfig::GetEventIdByLevelType(type);
    if (event != -1) QueryByEventId(event)->RestaurantId = restaurantId;
}

void AmusementParkProfile::UpgradeHistoryByLevelType(LevelType type, int wave) {
    int event = AmusementParkConfig::GetEventIdByLevelType(type);
    if (event == -1) return;
    // The reference outlives the pointer returned here, because Events holds the entry as well.
    int& best = QueryByEventId(event)->HistoryMaxWave;
    best = std::max(best, wave);
    SaveToCache();
}

void AmusementParkProfile::CostLeftTimeByEventId(int eventId) {
    int& left = QueryByEventId(eventId)->LeftTimes;
    // Stops at 0, so a run without a chance can't leave a debt for the next purchase to fill.
    left = std::max(0, left - 1);
    CheckExchangeShopGuide = true;
    SaveToCache();
}

// The next moment at which something changes, by the device's clock: the earliest end among open
// events or, if none is open, the earliest start. An empty DateTime means that there is no such
// date.
DateTime AmusementParkProfile::GetCurActivityDateTime() {
    CheckEvent();
    DateTime end = DateTime::Latest(), begin = end;
    for (const auto& event : Events) {
        if (event->IsLoop()) continue;
        // How far the device is ahead of the event's clock. For an event in UTC on a device two
        // hours ahead it is 7200 seconds, for a local one about 0.
        const double toDevice = TimeKit::GetLocalTime() - event->Now();
        DateTime& first = event->IsActivated() ? end : begin;
        const DateTime date = event->IsActivated() ? event->GetEndDateTime() : event->GetStartDateTime();
        if (date != DateTime()) first = std::min(first, date.AddSeconds(toDevice));
    }
    if (end != DateTime::Latest()) return end;
    return begin != DateTime::Latest() ? begin : DateTime();
}

bool AmusementParkProfile::CanAutoOpenWindow() const {
    // The window doesn't open by itself while the restaurants or the package of the challenges
    // still have to be downloaded.
    if (AssetsManager::Instance().CheckAssetNeedDownload(Config<AmusementParkConfig>().GetAllLabel())) return false;
    return NeedAutoOpenWindow || std::ranges::any_of(Events, [](const auto& event) { return !event->IsViewed; });
}

void AmusementParkProfile::OnOpenWindow() {
    NeedAutoOpenWindow = false;
    for (const auto& event : Events) event->IsViewed = true;
}

}  // namespace Game
