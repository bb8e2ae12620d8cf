#include "Game/Activity/ActivityProfile.h"

#include "Game/Common/TimeCore/TimeKit.h"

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

void ActivityProfile::RememberFreeTurn() {
    constexpr size_t Remembered = 100;
    FreeTurnHours.push_back(static_cast<int>(TimeKit::GetServerUnixTime() / 3600));
    if (FreeTurnHours.size() > Remembered) FreeTurnHours.erase(FreeTurnHours.begin());
    SaveToCache();
}

}  // namespace Game
