// The flower event: it grows with every won level, and nothing makes it smaller. What was won since waits in the kettle.
#pragma once

#include <memory>

#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Activity/Streak/StreakProfile.h"

namespace Game {

class RizavEvirProfile : public StreakProfile, public IActivityScore, public ISideMenuScore {
public:
    static constexpr int Blossom = 1102100;

    RizavEvirProfile() { ActivityName = "general_rizav_evir"; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_RizavEvir"}; }

    // The last won level's point, until the town has shown it
    bool ShowInGameWinWindow() const override { return _canAddScore && IsAssetExists(); }
    int ScoreInGame() const override { return 1; }
    std::vector<Reward> InGameReward() const override;
    int ScoreId() const override { return Blossom; }
    std::optional<int> CheckShowGetScore() override;
    bool CheckNeedShowGetScore() const override { return ShowInGameWinWindow(); }

    void RegisterMessages() override;

    CLASS(RizavEvirProfile, StreakProfile)

protected:
    void UpdateLocalData(const InGameEvent& event) override;

private:
    void OnLevelWin(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    bool _canAddScore = false;
};

}  // namespace Game
