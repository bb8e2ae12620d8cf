#include "Game/Analytics/AnalyticsTracking.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void AnalyticsTracking::Initialize(const std::string&, const std::string&) {
    NotBuilt("AnalyticsTracking::Initialize");
}

void AnalyticsTracking::LogEvent(const EventFirstTutorial&) {
    NotBuilt("AnalyticsTracking::LogEvent");
}

}  // namespace Game
