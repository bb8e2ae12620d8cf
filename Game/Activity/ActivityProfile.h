// What small activities remember that have no profile of their own.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class ActivityProfile : public PersistentScriptableObject {
public:
    int MagicWheelReceivedCount = 0;  // turns since the last free one, which counts as the first
    std::string MagicWheelResetTime;  // when the next free turn comes
    std::vector<int> FreeTurnHours;   // of the last ones, since 1970: no clock brings the same hours again

    void SetMagicWheelReceivedCount(int count, bool isAdditional);
    void SetMagicWheelResetTime(std::string resetTime);
    void RememberFreeTurn();

    CLASS(ActivityProfile, PersistentScriptableObject, MagicWheelReceivedCount, MagicWheelResetTime, FreeTurnHours)
};

}  // namespace Game
