// The guild tournament that runs now.
#pragma once

#include <memory>
#include <vector>

#include "Game/Server/DataModels/TeamTournament.h"

namespace Game {

class GuildEventController {
public:
    std::shared_ptr<GetTeamTournamentLeaderboardResult> EventState;  // none until the server has answered

    std::vector<StageReward> GetStageRewards() const { return EventState->StageRewards; }
    bool CanClaimStageRewards(int stage) const;  // not taken yet, whatever the score
    int TeamScore() const;
};

}  // namespace Game
