// The player's chances and results in the wave challenges, and when each of them is open.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

enum class LevelType : int;

// A challenge opens again and again, by the clock that its row names: the device's or the game's. All its dates are on
// that clock. Chances come back with each new day, and so with each opening.
struct AmusementParkEventEntry : DataEntry {
    std::string StartTime, EndTime;  // of the opening that the chances are for
    int HistoryMaxWave = 0;
    int LeftTimes = 0;  // chances that are left today
    std::string LastResetChanceTime;
    std::vector<int> DaysWithChances;  // the last ones, since 1970: a clock that is set to and fro brings none again
    bool IsViewed = false;             // the player has been at the activity centre since it opened
    int RestaurantId = 0;              // of the present run

    void CheckEvent();
    bool IsActivated() const;
    bool IsLoop() const;                // always open, without dates
    DateTime GetStartDateTime() const;  // of its present or next opening
    DateTime GetEndDateTime() const;
    DateTime Now() const;
    bool UsesLocalTime() const;
    bool CheckNeedShowRedPoint() const;  // it is open, and wasn't played today
    CLASS(AmusementParkEventEntry, DataEntry, StartTime, EndTime, HistoryMaxWave, LeftTimes, LastResetChanceTime,
          DaysWithChances, IsViewed, RestaurantId)

private:
    void CheckDay(DateTime now);
};

class AmusementParkProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<AmusementParkEventEntry>> Events;
    bool NeedAutoOpenWindow = false;
    bool CheckExchangeShopGuide = false;  // a chance was used once

    void CheckEvent();  // brings all records up to date, missing ones included
    bool AnyActivityActived();
    // When the first of the open challenges ends, else when the next one begins; by the device's clock.
    DateTime GetCurActivityDateTime();
    std::shared_ptr<AmusementParkEventEntry> QueryByEventId(int eventId);             // made when there is none
    std::vector<std::shared_ptr<AmusementParkEventEntry>> GetInactiveEvents() const;  // that aren't open now

    // Of the challenge that is played in levels of the type; other types have none, and -1 as their restaurant.
    int GetChallengeRestaurantIdByLevelType(LevelType type);
    void SetChallengeRestaurantIdByLevelType(LevelType type, int restaurantId);
    void UpgradeHistoryByLevelType(LevelType type, int wave);

    void CostLeftTimeByEventId(int eventId);
    // The activity centre opens by itself after a run, and when a challenge has begun.
    bool CanAutoOpenWindow() const;
    void SetAutoOpenWindow(bool open) { NeedAutoOpenWindow = open; }
    void OnOpenWindow();

    CLASS(AmusementParkProfile, PersistentScriptableObject, Events, NeedAutoOpenWindow, CheckExchangeShopGuide)
};

}  // namespace Game
