#include "Game/Activity/ActivityProfile.h"

namespace Game {

REGISTER_CLASS(ActivityProfile);

void ActivityProfile::SetMagicWheelReceivedCount(int count, bool isAdditional) {
    MagicWheelReceivedCount = isAdditional ? MagicWheelReceivedCount + count : count;
    SaveToCache();
}

void ActivityProfile::SetMagicWheelResetTime(std::string resetTime) {
    MagicWheelResetTime = std::move(resetTime);
    SaveToCache();
}

}  // namespace Game
