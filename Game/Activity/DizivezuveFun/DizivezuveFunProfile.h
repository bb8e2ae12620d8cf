// The event that counts levels won in a row. A loss takes the points that are not settled yet.
#pragma once

#include <utility>

#include "Game/Activity/BaseActivity.h"

namespace Game {

enum class LevelType : int;

class DizivezuveFunProfile : public ServerActivity {
public:
    DizivezuveFunProfile() { ActivityName = "general_dizivezuve_fun"; }
    bool IsActive(LevelType levelType) const;  // it counts levels of this type now
    bool IsLoseScoreWhenExit() const;
    std::pair<int, int> GetCurScopeWithUnsettledScore() const;  // from where to where the present stage goes
    int CurScoreAndUnsettledScore() const;
    int GetRewardsStageOfScore(int score) const;
    int MaxStage() const;
    void OnLevelWin();  // one more point, not settled yet

    CLASS(DizivezuveFunProfile, ServerActivity)
};

}  // namespace Game
