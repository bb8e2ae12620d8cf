// The player's chances and results in the wave challenges.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct AmusementParkEventEntry : DataEntry {
    int LeftTimes = 0;  // chances that are left today

    bool CheckNeedShowRedPoint() const;  // it is open, and wasn't played today
    CLASS(AmusementParkEventEntry, DataEntry, LeftTimes)
};

class AmusementParkProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<AmusementParkEventEntry>> Events;

    void CheckEvent();  // brings all records up to date, missing ones included
    std::shared_ptr<AmusementParkEventEntry> QueryByEventId(int eventId);  // made when there is none

    CLASS(AmusementParkProfile, PersistentScriptableObject, Events)
};

}  // namespace Game
