#pragma once

#include <string>
#include <vector>

#include "Engine/Platform/Device.h"

namespace Engine {

// Hands the reminders to the desktop's own timers and notifications, which go on when the program has ended. Those of
// an earlier call are taken back. Without these services nothing happens.
void RemindOnDesktop(const std::string& product, const std::vector<Reminder>& reminders);

}  // namespace Engine
