#include "Game/Analytics/AnalyticsTracking.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void AnalyticsTracking::Initialize(const std::string&, const std::string&) {
    NotBuilt("AnalyticsTracking::Initialize");
}

}  // namespace Game
