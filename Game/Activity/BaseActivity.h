// Events that come and go: what the save keeps of each of them.
#pragma once

#include <string>

#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class BaseActivity : public PersistentScriptableObject, public IActivity, public ISideMenuTime {
public:
    int EventId = -1;  // -1: none
    std::string ActivityName;
    std::string EventName;
    std::string StartTime;  // UTC, as dates are saved
    std::string EndTime;
    int RequirementToJoin = 0;  // the highest passed level that it takes
    int Score = 0;

    DateTime StartDateTime() const override;  // the smallest date when it isn't set
    DateTime EndDateTime() const override;
    ActivityStatus GetStatus() const override { return ActivityStatus::Unavailable; }
    std::string GetActivityName() const override { return ActivityName; }

    // Its place in the menus stands in the table of events.
    int GetMenuPriority() const override;
    MenuType GetMenuType() const override;
    bool CanDisplayMenu() const override;
    void OnClick(Handle<SideMenuButton> entry) override;  // opens the window that fits its status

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
