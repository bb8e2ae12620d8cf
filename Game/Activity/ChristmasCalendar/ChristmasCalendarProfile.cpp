/*
 * Keeps what the windows on both sides hold and which were opened, and works out from that and the
 * present day what state a window is in. A server event refills the four reward lists; StatusOf
 * then weighs claimed days, day number and GetReward, and the badge, the counts and Open all rest
 * on its answer. UpdateLocalData and Open save the change before they notify the badge.
 */
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"

#include <algorithm>

#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

REGISTER_CLASS(ChristmasCalendarProfile);

static constexpr RedPointEventType WaitingWindow = BadgeNamed("ChristmasCalendar");
static constexpr SubjectType WindowOpened = SubjectNamed("ChristmasCalendar");
REGISTER(Badge{WaitingWindow, {WindowOpened}, [] {
                   Handle<ChristmasCalendarProfile> calendar = Profile<ChristmasCalendarProfile>();
                   return calendar->WaitingBoxes(true) + calendar->WaitingBoxes(false) > 0;
               }});

RedPointEventType ChristmasCalendarProfile::GetRedPointEventType() const {
    return WaitingWindow;
}

void ChristmasCalendarProfile::UpdateLocalData(const InGameEvent& event) {
    const auto config = event.ConvertConfig<AdventCalendarConfig>();
    // Compared before the base class takes in the event, so it tells whether this event was the
    // one already held.
    const bool isKnown = event.EventId == EventId;
    ServerActivity::UpdateLocalData(event);
    // Keeps the first reward of each day and puts an empty one where a day has none, so that day n
    // stays at index n - 1. A side missing from the configuration ends up with an empty list.
    auto take = [&](size_t page, std::vector<Reward> CalendarReward::*kind, std::vector<Reward>& rewards) {
        rewards.clear();
        if (page >= config.Calendars.size()) return;
        for (const CalendarReward& day : config.Calendars[page].CalendarRewards)
            rewards.push_back((day.*kind).empty() ? Reward() : (day.*kind).front());
    };
    take(0, &CalendarReward::Daily, LeftDailyRewards);
    take(0, &CalendarReward::Extra, LeftSameDayRewards);
    take(1, &CalendarReward::Daily, RightDailyRewards);
    take(1, &CalendarReward::Extra, RightSameDayRewards);
    SaveToCache();
    if (isKnown) Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
    RedPointEventSystem::Instance().NotifySubject(WindowOpened);
}

void ChristmasCalendarProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    LeftClaimedDays.clear();
    RightClaimedDays.clear();
    for (auto* rewards : {&LeftDailyRewards, &LeftSameDayRewards, &RightDailyRewards, &RightSameDayRewards})
        rewards->clear();
}

int ChristmasCalendarProfile::GetCurDayNum() const {
    constexpr double Day = 24 * 3600;
    // The time to the start is negative once the event runs: 30 hours in, 1.25 days are cut to 1,
    // and adding 1 makes it day 2.
    return static_cast<int>(-GetStartRemainTime() / Day) + 1;
}

std::vector<Reward> ChristmasCalendarProfile::GetReward(int day, bool isLeft) const {
    std::vector<Reward> rewards;
    auto add = [&](const std::vector<Reward>& of) {
        if (day < 1 || day > static_cast<int>(of.size())) return;
        const Reward& reward = of[static_cast<size_t>(day - 1)];
        if (reward.Id > 0) rewards.push_back(reward);
    };
    add(isLeft ? LeftDailyRewards : RightDailyRewards);
    // The extra belongs to the day itself: window 3 gives both rewards when opened on day 3, but
    // only the daily one on day 5.
    if (day == GetCurDayNum()) add(isLeft ? LeftSameDayRewards : RightSameDayRewards);
    return rewards;
}

BoxStatus ChristmasCalendarProfile::StatusOf(int day, bool isLeft) const {
    // Claimed days come first, so an opened window stays Opened whatever the reward lists say.
    if (std::ranges::count(ClaimedDays(isLeft), day) > 0) return BoxStatus::Opened;
    const int today = GetCurDayNum();
    // A day without any reward counts as Locked too, so it is neither counted as waiting nor
    // opened.
    if (day > today || GetReward(day, isLeft).empty()) return BoxStatus::Locked;
    return day == today ? BoxStatus::SameDay : BoxStatus::CanOpen;
}

int ChristmasCalendarProfile::WaitingBoxes(bool isLeft) const {
    int waiting = 0;
    const int days = static_cast<int>((isLeft ? LeftDailyRewards : RightDailyRewards).size());
    for (int day = 1; day <= days; ++day) {
        const BoxStatus status = StatusOf(day, isLeft);
        if (status == BoxStatus::CanOpen || status == BoxStatus::SameDay) ++waiting;
    }
    return waiting;
}

bool ChristmasCalendarProfile::HasMissed(bool isLeft) const {
    for (int day = 1; day < GetCurDayNum() && day <= static_cast<int>(LeftDailyRewards.size()); ++day)
        if (StatusOf(day, isLeft) == BoxStatus::CanOpen) return true;
    return false;
}

Granted ChristmasCalendarProfile::Open(int day, bool isLeft, const std::string& channel) {
    const BoxStatus status = StatusOf(day, isLeft);
    if (status != BoxStatus::CanOpen && status != BoxStatus::SameDay) return {};
    (isLeft ? LeftClaimedDays : RightClaimedDays).push_back(day);
    SaveToCache();
    Granted present = RewardHelper::Grant(GetReward(day, isLeft), channel);
    RedPointEventSystem::Instance().NotifySubject(WindowOpened);
    return present;
}

}  // namespace Game
