// Tells the analytics services what happens in the game.
#pragma once

#include <string>

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

// A step of the tutorial is done.
struct EventFirstTutorial {
    int Step = 0;
    std::string StepName;
};

class AnalyticsTracking : public Singleton<AnalyticsTracking> {
public:
    void Initialize(const std::string& userId, const std::string& countryCode);  // once, after the login
    void LogEvent(const EventFirstTutorial& event);
};

}  // namespace Game
