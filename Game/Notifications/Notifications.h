// The reminders that the device shows while nobody plays. They are made anew each time the game leaves the screen, from
// what is going on then, and taken back when the player returns.
#pragma once

#include <vector>

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Engine {
struct Reminder;
}

namespace Game {

class Notifications : public Component {
protected:
    void OnCreate() override;

private:
    using Reminders = std::vector<Engine::Reminder>;
    static void OnWillEnterBackground();
    static void ScheduleNewActivity(Reminders& reminders);
    static void ScheduleBackgroundReminder(Reminders& reminders);
    static void ScheduleDayReminder(Reminders& reminders);
    static void ScheduleHeartReminder(Reminders& reminders);
    static void ScheduleDeviceUpgradeReminder(Reminders& reminders);
    CLASS(Notifications, Component)
};

}  // namespace Game
