// The fishing event: five levels in a row, each deeper than the last. The first four wins of an event pay once each; a
// loss begins the row again, and the fifth win earns the final reward. The levels come from one restaurant that the
// player has finished, and stay the same for the whole event.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/Prop/Granted.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

class VorazFishingProfile : public ServerActivity, public IMessageReceiver {
public:
    static constexpr int MaxStage = 5;

    VorazFishingProfile() { ActivityName = "voraz_fishing"; }

    int FinalRewardId = 1700144;  // the bundle that the final gift's tip shows
    std::vector<int> CurrentLevels;
    int CurrentRestaurantId = -1;   // its region
    int CurStage = 0;               // levels won in a row
    int GetRewardTimes = 0;         // stages that have paid, the final one too
    int LastFailedLevelIndex = -1;  // where the last row broke, until the window has shown it
    std::vector<Reward> StageRewards;
    bool StageChanged = false;  // since the window was last shown

    bool IsFinalStage() const { return CurStage == MaxStage; }
    bool IsWaitClaimFinalReward() const { return IsFinalStage() && GetRewardTimes < MaxStage; }
    bool IsFinished() const { return IsFinalStage() && GetRewardTimes >= MaxStage; }

    ActivityStatus GetStatus() const override;
    bool CanDisplayMenu() const override;
    bool CanAutoOpenWindow() override;  // only on the way back from one of its levels
    MenuCaption GetMenuCaption() const override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_VorazFishing"}; }
    RedPointEventType GetRedPointEventType() const override { return RedPointEventType::FishingActivityBtn; }

    int GetCurrentRestaurantId();  // draws the levels when there are none yet
    int GetFishingLevelId();       // of the level that comes next
    int GetCurrentActivityProcess() const { return CurStage + 1; }
    const Reward* GetRewardByStage(int stage) const;  // null when there is none

    std::vector<Reward> GetPassLevelRewards();  // of the level just won, asked before the win counts
    Granted ClaimFinalReward(const std::string& channel);
    std::vector<Reward> TakeUncollected() override;

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(VorazFishingProfile, ServerActivity, FinalRewardId, CurrentLevels, CurrentRestaurantId, CurStage,
          GetRewardTimes, LastFailedLevelIndex, StageRewards, StageChanged)

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearProfileData() override;

private:
    void GameCompleted(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void GameFailed(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void Keep();
};

}  // namespace Game
