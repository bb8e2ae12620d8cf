/*
 * Turns the results of levels into points of the cake event. A win adds a point and announces the
 * stages reached; a failed or abandoned level takes the points above the last reached stage. Both
 * handlers ignore levels that don't count for the event. The main window later reads HasSlid and
 * the scores, and the exit warning uses the scope and stage queries.
 */
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"

#include <algorithm>

#include "Game/Activity/DizivezuveFun/DizivezuveFunMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

REGISTER_CLASS(DizivezuveFunProfile);

void DizivezuveFunProfile::UpdateLocalData(const InGameEvent& event) {
    auto config = event.ConvertConfig<DizivezuveFunConfig>();
    TakeOver(event, config.Requirement, std::move(config.StageRewards));
}

std::pair<int, int> DizivezuveFunProfile::ScopeOf(int score) const {
    // Held at the last stage, so a full score still yields the last stage's two ends and not a
    // stage beyond it.
    const int stage = std::min(LastStageAt(score) + 1, MaxStage());
    return {GetScoreRequirementOfStage(stage - 1), GetScoreRequirementOfStage(stage)};
}

// A score that just meets a requirement belongs to the stage it completes: with 5 and 10, a score
// of 5 gives stage 1 and 6 gives stage 2. A score of 0 gives 1.
int DizivezuveFunProfile::GetRewardsStageOfScore(int score) const {
    int stage = 1;
    while (stage < MaxStage() && GetScoreRequirementOfStage(stage) < score) ++stage;
    return stage;
}

// What is reached is safe.
int DizivezuveFunProfile::PointsAtRisk() const {
    // With stages at 5 and 10, a total of 8 puts 3 points at risk.
    return IsComplete() ? 0 : CurScoreAndUnsettledScore() - GetScoreRequirementOfStage(GetMaxRewardStageOfTotalScore());
}

bool DizivezuveFunProfile::IsLoseScoreWhenExit() const {
    return GetStatus() == ActivityStatus::IsActive && IsAssetExists() && PointsAtRisk() > 0;
}

// At once: an advert may come before the window that tells of it, and the game may be ended during the advert.
void DizivezuveFunProfile::OnLevelComplete(const std::shared_ptr<LevelStatistics>&,
                                           const std::shared_ptr<LevelInfo>& level) {
    // Cleared before the check, so a win in a level that doesn't count leaves no old score behind.
    _scoreBeforeWin.reset();
    if (!IsActive(level->LevelType)) return;
    // Taken before OnLevelWin adds the point.
    _scoreBeforeWin = CurScoreAndUnsettledScore();
    OnLevelWin();
}

void DizivezuveFunProfile::OnLevelWin() {
    AddPoint();
    for (int stage : StagesAt(CurScoreAndUnsettledScore()))
        Messages().DispatchMessage(MessageKey::DizivezuveFun_StageUp, stage);
}

void DizivezuveFunProfile::OnGameFail(const std::shared_ptr<LevelStatistics>&,
                                      const std::shared_ptr<LevelInfo>& level) {
    // Worked out before LosePoints changes the score it is based on.
    const int lost = PointsAtRisk();
    const bool isFirmlyStanding = lost == 0 && CurScoreAndUnsettledScore() > 0;  // a loss before the first point is told
    // With a total of 5 on a stage at 5 nothing is lost or announced. With a total of 0 the
    // message still goes out, though HasSlid stays false.
    if (!IsActive(level->LevelType) || isFirmlyStanding) return;
    HasSlid = lost > 0;
    LosePoints(lost);
    Messages().DispatchMessage(MessageKey::DizivezuveFun_StageDown, Run().CurClaimedStage, level->LevelId());
}

void DizivezuveFunProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &DizivezuveFunProfile::OnLevelComplete);
    Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, this, &DizivezuveFunProfile::OnGameFail);
    // Leaving a level costs the same as failing it, hence the same handler.
    Messages().RegisterMessage(MessageKey::LevelManager_LevelQuited, this, &DizivezuveFunProfile::OnGameFail);
}

}  // namespace Game
