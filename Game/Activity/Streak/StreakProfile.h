// What the flower and the cake have in common: won levels are points, points reach stages, and each stage pays once.
// A new point waits, unsettled, until the event's window has shown it. After the last stage all begins again, but what a
// player can have only once is paid in the first round alone.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Server/DataModels/MiniGames.h"

namespace Game {

enum class LevelType : int;
struct LevelInfo;
struct LevelStatistics;

struct StreakRun {
    int CurScore = 0;  // as the window last showed it
    int UnSettledScore = 0;
    int CurClaimedStage = 0;
    int CompleteCount = 0;
    bool HadSendGuildMessage = false;
    std::vector<ScoreEventStage> StageRewards;  // by id, which is 1 and up
    RECORD(StreakRun, CurScore, UnSettledScore, CurClaimedStage, CompleteCount, HadSendGuildMessage, StageRewards)
};

class StreakProfile : public ServerActivity, public IMessageReceiver {
public:
    enum class Opens { Nothing, Main, Preview };

    bool HadOpenedPreviewWindow = false;
    bool HadOpenedActivityWindow = false;

    ActivityStatus GetStatus() const override;
    bool IsActive(LevelType levelType) const;  // it counts levels of this type now
    Opens CheckAutoOpenWindow() const;

    // The stages
    const StreakRun& Run() const { return _dataModel; }
    const std::vector<ScoreEventStage>& Stages() const { return _dataModel.StageRewards; }
    int MaxStage() const { return static_cast<int>(Stages().size()); }
    int GetScoreRequirementOfStage(int stage) const;  // 0 before the first, and never more than the last one's
    int CurScoreAndUnsettledScore() const { return _dataModel.CurScore + _dataModel.UnSettledScore; }
    int LastStageAt(int score) const;  // that it reaches, or 0
    int GetMaxRewardStageOfTotalScore() const { return LastStageAt(CurScoreAndUnsettledScore()); }
    bool CanClaimReward() const { return GetMaxRewardStageOfTotalScore() > _dataModel.CurClaimedStage; }
    bool IsComplete() const { return MaxStage() > 0 && _dataModel.CurClaimedStage >= MaxStage(); }

    // For the gift's tip without the final reward, which the window shows by itself.
    std::vector<Reward> GetRewardsOfStage(int stage, bool isShowTip) const;
    const Reward* FinalReward() const;  // null when the player has it, or had it

    // What the window does
    void Settle();  // no stage is reached
    Granted ClaimStage(int stage, const std::string& channel);  // nothing unless it is the next one, and reached
    void ReSetScore();                                          // after the last stage
    std::vector<Reward> TakeUncollected() override;
    void SetGuildKnows();
    void SetOpened(bool& window);

    bool BubbleEnabled() const override;
    std::string ShowBubbleText() const override;
    std::string ShowBubbleIconUrl() const override { return {}; }
    void RemoveMessages() override;

    CLASS(StreakProfile, ServerActivity, HadOpenedPreviewWindow, HadOpenedActivityWindow, _dataModel)

protected:
    void AddPoint();  // never beyond the last stage
    void LosePoints(int points);
    std::vector<int> StagesAt(int score) const;  // those that it reaches exactly
    void TakeOver(const InGameEvent& event, int requirement, std::vector<ScoreEventStage> stages);
    void ClearProfileData() override;

private:
    std::vector<Reward> TakeStage(int stage);
    std::vector<Reward> GetSpecialRewardsOfStage(int stage) const;
    void Keep();

    StreakRun _dataModel;
};

}  // namespace Game
