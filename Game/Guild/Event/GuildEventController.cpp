#include "Game/Guild/Event/GuildEventController.h"

#include <algorithm>

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"

namespace Game {

Task<int> GuildEventController::InitEventData() {
    NotBuilt("GuildEventController::InitEventData");
    co_return 0;
}

void GuildEventController::UploadScore(LevelGoal, const LevelStatistics&) {
    NotBuilt("GuildEventController::UploadScore");
}

bool GuildEventController::CanClaimStageRewards(int stage) const {
    const std::vector<int>& claimed = Profile<GuildTournamentProfile>()->ClaimedStages;
    return std::find(claimed.begin(), claimed.end(), stage) == claimed.end();
}

int GuildEventController::TeamScore() const {
    NotBuilt("GuildEventController::TeamScore");
    return 0;
}

}  // namespace Game
