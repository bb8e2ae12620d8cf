/*
 * Swaps the device's whole list of reminders whenever the game leaves the screen or comes back. On
 * pause and on quit the Schedule methods add to one new list, which goes to the device in a single
 * call; at the start and on return an empty list is sent instead. The class keeps no state of its
 * own, so each list rests only on the profiles and the clock at that moment.
 */
#include "Game/Notifications/Notifications.h"

#include <algorithm>
#include <optional>

#include "Engine/Data/DateTime.h"
#include "Engine/Platform/Device.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(Notifications);

static constexpr int BackgroundReminderTimeInDays = 2, DayReminderHour1 = 10, DayReminderHour2 = 19;

// The time is a delay in seconds from now, not a point in time. The texts are translated here, so
// they keep the language in use when the player left.
static void Add(std::vector<Reminder>& reminders, const char* text, double seconds, bool isDaily = false) {
    reminders.push_back(
        {StringUtils::GetLocalizedString("APP_NAME"), StringUtils::GetLocalizedString(text), seconds, isDaily});
}

void Notifications::OnCreate() {
    // Takes back what an earlier run of the game has left with the device.
    Device::Current().Remind({});
    Messages().RegisterMessage(MessageKey::Application_Pause, this,
                               [](bool paused) { paused ? OnWillEnterBackground() : Device::Current().Remind({}); });
    Messages().RegisterMessage(MessageKey::Application_Quit, this, OnWillEnterBackground);
}

void Notifications::OnWillEnterBackground() {
    if (!Localization::Find("APP_NAME")) return;  // left while the game still starts, or when it couldn't
    Reminders reminders;
    ScheduleNewActivity(reminders);
    ScheduleBackgroundReminder(reminders);
    ScheduleDayReminder(reminders);
    ScheduleHeartReminder(reminders);
    ScheduleDeviceUpgradeReminder(reminders);
    Device::Current().Remind(reminders);
}

void Notifications::ScheduleNewActivity(Reminders& reminders) {
    const int unlocks = Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::WaveChallenges);
    // A player who hasn't passed the unlocking level yet hears nothing of these events.
    if (!Profile<RestaurantProfile>()->CheckLevelPassed(unlocks)) return;
    auto challenges = Profile<AmusementParkProfile>();
    challenges->CheckEvent();
    // Each event that isn't active yet gets its own reminder, timed from the event's own clock to
    // its start.
    for (const auto& event : challenges->GetInactiveEvents())
        Add(reminders, "MESSAGE_AMUSEMENT_PARK", event->GetStartDateTime() - event->Now());
}

void Notifications::ScheduleBackgroundReminder(Reminders& reminders) {
    // 2 * 86400 makes 172800 seconds, two full days after leaving. The list is made anew at each
    // departure, so only a player who stays away that long sees it.
    Add(reminders, "MESSAGE_RETURNS", BackgroundReminderTimeInDays * 86400.0);
}

void Notifications::ScheduleDayReminder(Reminders& reminders) {
    // Date() drops the time of day, so the hours count from tomorrow's midnight. Someone who
    // leaves at 20:00 gets delays of 14 and 23 hours. Today is left out even if one of the hours
    // is still to come.
    const DateTime now = DateTime::LocalNow(), tomorrow = now.AddDays(1).Date();
    for (int hour : {DayReminderHour1, DayReminderHour2})
        Add(reminders, "MESSAGE_BACK_RESTAURANT", tomorrow.AddHours(hour) - now, true);
}

void Notifications::ScheduleHeartReminder(Reminders& reminders) {
    const EnergyManager& hearts = EnergyManager::Instance();
    // With all hearts there, no recovery is under way that could be announced.
    if (!hearts.IsFull()) Add(reminders, "MESSAGE_FULL_OF_LIVES", hearts.GetRecoverAllEnergyTime());
}

void Notifications::ScheduleDeviceUpgradeReminder(Reminders& reminders) {
    // Only the soonest arrival is announced: with 300, 120 and 900 seconds left, next goes from
    // 300 to 120 and stays there. It remains empty when nothing is being upgraded, and then no
    // reminder is added.
    std::optional<double> next;  // those that have arrived wait for the player and need no reminder
    for (const auto& restaurant : Profile<RestaurantProfile>()->Restaurants)
        for (const auto* parts : {&restaurant->Devices, &restaurant->Ingredients})
            for (const auto& part : *parts)
                if (const double left = part->IsUpgrading ? part->GetUpdateLeftTime() : 0; left > 0)
                    next = std::min(next.value_or(left), left);
    if (next) Add(reminders, "MESSAGE_EQUIPMENTS_UPGRADE", *next);
}

}  // namespace Game
