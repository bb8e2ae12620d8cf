#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DizivezuveFunProfile);

bool DizivezuveFunProfile::IsActive(LevelType) const {
    NotBuilt("DizivezuveFunProfile::IsActive");
    return false;
}

bool DizivezuveFunProfile::IsLoseScoreWhenExit() const {
    NotBuilt("DizivezuveFunProfile::IsLoseScoreWhenExit");
    return false;
}

std::pair<int, int> DizivezuveFunProfile::GetCurScopeWithUnsettledScore() const {
    NotBuilt("DizivezuveFunProfile::GetCurScopeWithUnsettledScore");
    return {0, 1};
}

int DizivezuveFunProfile::CurScoreAndUnsettledScore() const {
    NotBuilt("DizivezuveFunProfile::CurScoreAndUnsettledScore");
    return 0;
}

int DizivezuveFunProfile::GetRewardsStageOfScore(int) const {
    NotBuilt("DizivezuveFunProfile::GetRewardsStageOfScore");
    return 0;
}

int DizivezuveFunProfile::MaxStage() const {
    NotBuilt("DizivezuveFunProfile::MaxStage");
    return 0;
}

void DizivezuveFunProfile::OnLevelWin() {
    NotBuilt("DizivezuveFunProfile::OnLevelWin");
}

}  // namespace Game
