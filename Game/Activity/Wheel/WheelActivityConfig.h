// What the wheels of fortune hold. Each row is a slot; where it stands on the wheel follows from its order.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct WheelActivityReward {
    int Booster = 0;             // an item of any kind
    std::vector<int> Number{1};  // the amount, or the smallest and the largest one
    int Probability = 0;         // its weight
    int ShowProbability = 0;     // percent, as the player is told
    RECORD(WheelActivityReward, Booster, Number, Probability, ShowProbability)
};

struct WheelActivityEntry : DataEntry {
    int EventId = 0;
    int GroupNum = 0;  // wave challenges turn a wheel of one group
    int DisplayOrder = 0;
    WheelActivityReward Free, Pay;  // for a turn that costs nothing, and for one that was paid
    CLASS(WheelActivityEntry, DataEntry, EventId, GroupNum, DisplayOrder, Free, Pay)
};

class WheelActivityConfig : public DataCollection<WheelActivityEntry> {
public:
    std::vector<const WheelActivityEntry*> QueryByEventId(int eventId) const;  // in the order of their slots
    void Check(TableCheck& check) const override;

    CLASS(WheelActivityConfig, DataCollection<WheelActivityEntry>)
};

}  // namespace Game
