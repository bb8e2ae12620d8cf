// The activity pass: the activity that the tasks of the day bring also fills a ladder of presents, two at each stage.
// What was earned since the player last looked is kept apart, so that the window can count it in before his eyes.
#pragma once

#include <memory>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/SeasonPass.h"

namespace Game {

ENUM(ClaimState, ClaimedNone, ClaimedFree, ClaimedGold, ClaimedBoth)  // the first two presents add up to the last
ENUM(PassStageState, NotComplete, CanClaim, ClaimedFree, ClaimedPremium, ClaimedBoth)

struct PassClaim {
    int StagePoint = 0;  // its activity, which names the stage
    ClaimState State = ClaimState::ClaimedNone;
    RECORD(PassClaim, StagePoint, State)
};

struct ActivityPassSave {
    int ActiveValue = 0;  // counted in; only this opens stages
    int TempValue = 0;    // earned since
    std::vector<PassClaim> ClaimedRewards;
    RECORD(ActivityPassSave, ActiveValue, TempValue, ClaimedRewards)
};

class ActivityPassProfile : public ServerActivity, public IMessageReceiver {
public:
    ActivityPassProfile() { ActivityName = "activity_pass"; }
    ActivityPassSave ActiveSave;
    std::shared_ptr<ActivityPassConfig> ActiveConfig;  // none until the server has sent it

    const std::vector<ActivityPassStage>& Stages() const;  // in ascending order
    PassStageState GetStageState(int stagePoint) const;
    bool CanClaim(bool isFree, int stagePoint) const;
    bool IsHaveCanClaimStage() const;
    // Marks the present as taken and answers what is in it; nothing when it can't be had.
    std::vector<Reward> ClaimStageReward(int stagePoint, bool isFree);
    std::vector<Reward> TakeUncollected() override;
    int GetMaxValueOfStagePoint(int stagePoint) const;  // from there to the next stage; not above 0 at the last

    void SetActivityScore(int value);
    void AfterProgressAnim();  // what was earned counts from now on

    bool CanAutoOpenWindow() override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_ActivityPass"}; }
    bool BubbleEnabled() const override;
    std::string ShowBubbleText() const override;
    std::string ShowBubbleIconUrl() const override { return {}; }

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(ActivityPassProfile, ServerActivity, ActiveSave, ActiveConfig)

protected:
    void UpdateLocalData(const InGameEvent& event) override;

private:
    const PassClaim* ClaimOf(int stagePoint) const;
};

}  // namespace Game
