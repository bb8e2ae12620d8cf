// The cake event: it grows by wins in a row. A lost level takes it back to the last tier that stands firm.
#pragma once

#include <memory>
#include <optional>
#include <utility>

#include "Game/Activity/Streak/StreakProfile.h"

namespace Game {

class DizivezuveFunProfile : public StreakProfile {
public:
    DizivezuveFunProfile() { ActivityName = "general_dizivezuve_fun"; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_VoridododEzu"}; }

    bool HasSlid = false;              // since the window last told of it
    int PointsAtRisk() const;          // above the last stage that is reached
    bool IsLoseScoreWhenExit() const;  // a lost level would cost points now
    std::pair<int, int> ScopeOf(int score) const;  // from where to where the stage goes in which it lies
    std::pair<int, int> GetCurScopeWithUnsettledScore() const { return ScopeOf(CurScoreAndUnsettledScore()); }
    int GetRewardsStageOfScore(int score) const;  // a score that completes a stage belongs to it
    void OnLevelWin();                            // one more point, not settled yet
    std::optional<int> ScoreBeforeWin() const { return _scoreBeforeWin; }  // none: the last won level didn't count

    void RegisterMessages() override;

    CLASS(DizivezuveFunProfile, StreakProfile)

protected:
    void UpdateLocalData(const InGameEvent& event) override;

private:
    void OnLevelComplete(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void OnGameFail(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    std::optional<int> _scoreBeforeWin;
};

}  // namespace Game
