/*
 * Keeps the flower event's points: a won level adds one, and the windows after the level show it
 * once. _canAddScore links the two: a win sets it if the point counted, and showing the point or
 * losing a level clears it.
 */
#include "Game/Activity/RizavEvir/RizavEvirProfile.h"

#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/RizavEvir/RizavEvirMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

REGISTER_CLASS(RizavEvirProfile);

void RizavEvirProfile::UpdateLocalData(const InGameEvent& event) {
    auto config = event.ConvertConfig<RizavEvirConfig>();
    TakeOver(event, config.Requirement, std::move(config.StageRewards));
}

void RizavEvirProfile::OnLevelWin(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>& level) {
    const int before = CurScoreAndUnsettledScore();
    _canAddScore = false;
    if (!IsActive(level->LevelType)) return;
    AddPoint();
    // AddPoint may add nothing, so the totals are compared and a point that didn't count is
    // neither shown nor announced.
    _canAddScore = CurScoreAndUnsettledScore() > before;
    if (!_canAddScore) return;
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, ActivityName);
    // From 19 to 20 points it asks for the stages at 20, the total just reached.
    for (int stage : StagesAt(before + 1)) Messages().DispatchMessage(MessageKey::RizavEvir_StageUp, stage);
}

std::vector<Reward> RizavEvirProfile::InGameReward() const {
    return ShowInGameWinWindow() ? std::vector<Reward>{{Blossom, 1}} : std::vector<Reward>();
}

std::optional<int> RizavEvirProfile::CheckShowGetScore() {
    if (!ShowInGameWinWindow()) return std::nullopt;
    // Taken back on the first answer, so the same point isn't shown twice.
    _canAddScore = false;
    return 1;
}

void RizavEvirProfile::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(LevelManager_LevelComplete, this, &RizavEvirProfile::OnLevelWin);
    Messages().RegisterMessage(LevelManager_GameFailed, this,
                               [this](const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>&) {
                                   _canAddScore = false;
                               });
}

}  // namespace Game
