// The road to the hut: forty lanterns, each a level, lit one after the other. Who has lit the last one is let into the
// hut, once in each event.
#pragma once

#include <utility>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/Prop/Granted.h"

namespace Game {

ENUM(LevelStatusType, Unlocked, Lock, Passed)

class ChristmasMapProfile : public ServerActivity {
public:
    struct LevelStatus {
        int LevelId = 0;
        LevelStatusType Status = LevelStatusType::Lock;
        RECORD(LevelStatus, LevelId, Status)
    };
    static constexpr int FirstLevel = 562908001, Levels = 40, LastLevel = FirstLevel + Levels - 1;

    ChristmasMapProfile() { ActivityName = "general_christmas_map"; }

    bool IsAutoShowPreviewWindow = false;  // the town has announced it, once for all times
    int OpenCount = 0;                     // visits, in all events
    int FromCityId = 0;                    // to which the player goes back
    bool IsClaimedFinalRewrad = false;
    std::vector<Reward> FinalRewards;
    std::vector<LevelStatus> LevelStatuses;  // in the order of the road

    void CheckReset();  // whoever shows the road calls it first
    void ResetLevel();
    const LevelStatus* GetLevelStatus(int levelId) const;      // null when it isn't on the road
    void SetLevelPassed(int levelId);                          // with all before it; the next one opens
    void SetLevelStatus(int levelId, LevelStatusType status);  // and the next one opens
    int GetMaxShowLevelId() const;                             // the road shows itself by fives
    int GetLastPassedLevelId() const;                          // the first level before any is won
    int PassedLevels() const;
    int TakeNewlyPassed() { return std::exchange(_newlyPassed, 0); }  // since the road was last seen; 0: none

    bool CanClaimFinalReward() const;
    Granted ClaimFinalReward(const std::string& channel);  // nothing when it isn't due
    std::vector<Reward> TakeUncollected() override;

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_ChristmasMap"}; }

protected:
    void UpdateLocalData(const InGameEvent& event) override;

    CLASS(ChristmasMapProfile, ServerActivity, IsAutoShowPreviewWindow, OpenCount, FromCityId, IsClaimedFinalRewrad,
          FinalRewards, LevelStatuses)

private:
    int _newlyPassed = 0;
};

}  // namespace Game
