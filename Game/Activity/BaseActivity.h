// Events that come and go: what the save keeps of each of them. A new event derives from ServerActivity and says what
// its status is, what it takes over from the server, and how its window opens.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct GetInGameEventRequest;

class BaseActivity : public PersistentScriptableObject, public IActivity, public ISideMenuTime, public ISideMenuBubble {
public:
    int EventId = -1;  // -1: none
    std::string ActivityName;
    std::string EventName;  // where older saves kept the name
    std::string StartTime;  // UTC, as dates are saved
    std::string EndTime;
    int RequirementToJoin = 0;  // the highest passed level that it takes
    int Score = 0;
    bool IsGetJoinInReward = false;
    int LastScore = 0;           // as the entry's bubble last showed it
    bool AutoOpenWindow = true;  // anew in each run and for each event

    int MaxPassLvl() const;
    int LeftLevel() const { return RequirementToJoin - MaxPassLvl(); }  // until the player may join
    int ScoreId() const;

    DateTime StartDateTime() const override;  // the smallest date when it isn't set
    DateTime EndDateTime() const override;
    double GetStartRemainTime() const;  // seconds; negative once it is past
    double GetEndRemainTime() const;
    ActivityStatus GetStatus() const override { return ActivityStatus::Unavailable; }
    std::string GetActivityName() const override { return ActivityName; }
    int GetLevelRequired() const override { return RequirementToJoin; }
    bool CanAutoOpenWindow() override { return AutoOpenWindow; }
    void Initialize() override;  // whoever was invited in an earlier run isn't invited again
    void ChangeAutoOpenWindow(bool state);

    bool CanDisplayMenu() const override;
    // Opens the window that fits its status; first what is missing on the device is fetched.
    void OnClick(Handle<SideMenuButton> entry) override;
    bool BubbleEnabled() const override { return false; }
    std::string ShowBubbleIconUrl() const override { return "ui://CommonResIconPackage/icon_1100100"; }
    int BubbleNumber() const override { return LastScore; }

    std::vector<std::string> GetAssetLabels() const override { return {"Label_Extend"}; }
    bool IsAssetExists() const;

    // Forgets the event, but not what the player still gets of it; each class its own fields, after those of its base.
    void ClearData();
    // What was reached and not collected, and counts as collected from here on. LeftPresents.h tells how it arrives.
    virtual std::vector<Reward> TakeUncollected() { return {}; }
    void KeepUncollected();
    // After its end it hands out what is left by itself, until the next one is announced.
    virtual bool PaysItself() const { return false; }
    void FixErrorData() override;

protected:
    virtual void ClearTempData();
    virtual void ClearProfileData();
    virtual void ShowSettleTips();  // the results are still being counted
    virtual void OpenRankTopWindow();

    CLASS(BaseActivity, PersistentScriptableObject, EventId, ActivityName, EventName, StartTime, EndTime,
          RequirementToJoin, Score, IsGetJoinInReward, LastScore)

private:
    void OpenMissEventWindow();
};

// One whose schedule comes from the event server. Each time that the player comes to the town the server is asked about
// all those that want to know something. What the save keeps of an event is used until then, and without a server.
class ServerActivity : public BaseActivity, public IActivityServer {
public:
    bool IsDataFetched = false;              // the server has answered in this run
    bool IsSuccessfullyFetchedData = false;  // and knew the event
    bool IsJoined = false;
    int RequirementToShow = 0;
    DateTime LastUpdateTime;

    ActivityStatus GetStatus() const override;
    // Nothing is known yet, what is known has grown old, or is over.
    bool NeedUpdateData() const override;
    void OnServerDataFetched(const InGameEvent* event) override;
    Task<> GetNewEvent();  // asks about this one alone
    void TryGetNewEvent() {
        if (NeedUpdateData()) GetNewEvent().Detach();
    }
    static GetInGameEventRequest Question();  // about no event yet

    std::vector<Reward> TakeUncollected() override = 0;  // whoever has nothing to lose says so

protected:
    // Another event id is another event: what was saved of the last one goes. Whoever keeps more of the record converts
    // it first, which throws when it is damaged, then calls this, takes the rest, and saves. Afterwards the town is
    // told.
    virtual void UpdateLocalData(const InGameEvent& event);
    void UpgradeDateTime(const InGameEvent& event);
    // The level that a new run asks of this player. Whoever was let into the last one stays in, though later ones ask
    // for more. To be asked before the last one is forgotten.
    int LevelAskedOfPlayer(int requirement) const {
        return RequirementToJoin > 0 && CanJoinIn() ? std::min(requirement, MaxPassLvl()) : requirement;
    }
    bool CanShow() const { return MaxPassLvl() >= RequirementToShow; }
    bool CanJoinIn() const { return MaxPassLvl() >= RequirementToJoin; }
    void ClearTempData() override;
    void ClearProfileData() override;

    CLASS(ServerActivity, BaseActivity, IsJoined, RequirementToShow)
};

}  // namespace Game
