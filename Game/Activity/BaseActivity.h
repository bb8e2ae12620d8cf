// Events that come and go: what the save keeps of each of them.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct InGameEvent;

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
    double GetStartRemainTime() const;  // seconds; negative once it is past
    double GetEndRemainTime() const;
    ActivityStatus GetStatus() const override { return ActivityStatus::Unavailable; }
    std::string GetActivityName() const override { return ActivityName; }

    // Its place in the menus stands in the table of events.
    int GetMenuPriority() const override;
    MenuType GetMenuType() const override;
    bool CanDisplayMenu() const override;
    void OnClick(Handle<SideMenuButton> entry) override;  // opens the window that fits its status

    // What must be on the device before it opens.
    virtual std::vector<std::string> GetAssetLabels() const { return {"Label_Extend"}; }
    bool IsAssetExists() const;

    void ClearData();  // forgets the event; each class its own fields, after those of its base

protected:
    virtual void ClearTempData() {}
    virtual void ClearProfileData();

    CLASS(BaseActivity, PersistentScriptableObject, EventId, ActivityName, EventName, StartTime, EndTime,
          RequirementToJoin, Score)
};

// One whose schedule comes from the event server. Each time that the player comes to the town the server is asked about
// all those that want to know something.
class ServerActivity : public BaseActivity {
public:
    bool IsDataFetched = false;              // the server has answered in this run
    bool IsSuccessfullyFetchedData = false;  // and knew the event
    bool IsJoined = false;
    int RequirementToShow = 0;

    virtual bool NeedUpdateData() const;                 // nothing is known yet, or what is known is over
    void OnServerDataFetched(const InGameEvent* event);  // null: there is none now

protected:
    // Another event id is another event: what was saved of the last one goes.
    virtual void UpdateLocalData(const InGameEvent& event);
    void UpgradeDateTime(const InGameEvent& event);
    void ClearTempData() override;
    void ClearProfileData() override;

    CLASS(ServerActivity, BaseActivity, IsJoined, RequirementToShow)
};

}  // namespace Game
