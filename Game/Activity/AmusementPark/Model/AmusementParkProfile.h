// The player's chances and results in the wave challenges.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

enum class LevelType : int;

struct AmusementParkEventEntry : DataEntry {
    int HistoryMaxWave = 0;
    int LeftTimes = 0;     // chances that are left today
    int RestaurantId = 0;  // of the present run

    bool CheckNeedShowRedPoint() const;  // it is open, and wasn't played today
    DateTime GetStartDateTime() const;   // of its present or next time, by the device's clock
    CLASS(AmusementParkEventEntry, DataEntry, HistoryMaxWave, LeftTimes, RestaurantId)
};

class AmusementParkProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<AmusementParkEventEntry>> Events;
    bool NeedAutoOpenWindow = false;
    bool CheckExchangeShopGuide = false;  // a chance was used once

    void CheckEvent();                  // brings all records up to date, missing ones included
    DateTime GetCurActivityDateTime();  // when the first of the present challenges ends, by the device's clock
    std::shared_ptr<AmusementParkEventEntry> QueryByEventId(int eventId);  // made when there is none
    std::vector<std::shared_ptr<AmusementParkEventEntry>> GetInactiveEvents() const;  // that aren't open now

    // Of the challenge that is played in levels of the type; other types have none, and -1 as their restaurant.
    int GetChallengeRestaurantIdByLevelType(LevelType type);
    void SetChallengeRestaurantIdByLevelType(LevelType type, int restaurantId);
    void UpgradeHistoryByLevelType(LevelType type, int wave);

    void CostLeftTimeByEventId(int eventId);
    void SetAutoOpenWindow(bool open) { NeedAutoOpenWindow = open; }  // the activity centre, back in the town

    CLASS(AmusementParkProfile, PersistentScriptableObject, Events, NeedAutoOpenWindow, CheckExchangeShopGuide)
};

}  // namespace Game
