#include "Engine/Platform/Reminders.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cmath>
#include <ctime>

#include "Engine/Core/Log.h"

extern char** environ;

namespace Engine {

// Waits for its end, which is near: it only passes a wish on.
static bool Run(const std::vector<std::string>& command) {
    std::vector<char*> arguments;
    for (const std::string& word : command) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);
    posix_spawn_file_actions_t quiet;
    posix_spawn_file_actions_init(&quiet);
    posix_spawn_file_actions_addopen(&quiet, 1, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_addopen(&quiet, 2, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    int status = -1;
    if (posix_spawnp(&process, arguments[0], &quiet, nullptr, arguments.data(), environ) == 0)
        waitpid(process, &status, 0);
    posix_spawn_file_actions_destroy(&quiet);
    return status == 0;
}

static std::string CalendarTime(double inSeconds, bool isDaily) {
    const time_t when = std::time(nullptr) + static_cast<time_t>(std::ceil(inSeconds));
    tm parts{};
    localtime_r(&when, &parts);
    char text[32];
    std::strftime(text, sizeof text, isDaily ? "*-*-* %H:%M:%S" : "%Y-%m-%d %H:%M:%S", &parts);
    return text;
}

void RemindOnDesktop(const std::string& product, const std::vector<Reminder>& reminders) {
    const std::string unit = product + "-reminder-";
    Run({"systemctl", "--user", "stop", unit + "*.timer"});
    for (size_t i = 0; i < reminders.size(); ++i) {
        const Reminder& reminder = reminders[i];
        const bool isTaken = Run({"systemd-run", "--user", "--collect", "--unit=" + unit + std::to_string(i),
                                  "--on-calendar=" + CalendarTime(reminder.InSeconds, reminder.IsDaily), "notify-send",
                                  "--app-name=" + product, "--", reminder.Title, reminder.Body});
        if (isTaken) continue;
        Log::Debug("This desktop takes no reminders", "Platform");
        return;
    }
}

}  // namespace Engine
