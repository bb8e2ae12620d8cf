// Events that come and go: what the save keeps of each of them.
#pragma once

#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

ENUM(ActivityStatus, Unavailable, WaitingActive, NoQualifyJoin, IsWaitJoin, IsActive, InSettle, SettledButNoReward,
     SettledAndWaitReceiveRewards, IsJustShow, IsMissedThisEvent)

class BaseActivity : public PersistentScriptableObject {
public:
    int EventId = -1;  // -1: none
    std::string ActivityName;
    std::string EventName;
    std::string StartTime;  // UTC, as dates are saved
    std::string EndTime;
    int RequirementToJoin = 0;  // the highest passed level that it takes
    int Score = 0;

    DateTime StartDateTime() const;  // the smallest date when it isn't set
    DateTime EndDateTime() const;
    virtual ActivityStatus GetStatus() const { return ActivityStatus::Unavailable; }

    CLASS(BaseActivity, PersistentScriptableObject, EventId, ActivityName, EventName, StartTime, EndTime,
          RequirementToJoin, Score)
};

// One whose schedule comes from the event server.
class ServerActivity : public BaseActivity {
public:
    bool IsSuccessfullyFetchedData = false;  // the server has answered in this run, and knew the event
    bool IsJoined = false;
    int RequirementToShow = 0;

    CLASS(ServerActivity, BaseActivity, IsJoined, RequirementToShow)
};

}  // namespace Game
