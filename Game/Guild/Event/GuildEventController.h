// The guild tournament that runs now.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Server/DataModels/TeamTournament.h"

namespace Game {

enum class LevelGoal : int;
struct LevelStatistics;

class GuildEventController {
public:
    std::shared_ptr<GetTeamTournamentLeaderboardResult> EventState;  // none until the server has answered

    std::vector<StageReward> GetStageRewards() const { return EventState->StageRewards; }
    Task<int> InitEventData();  // asks the server; 0, or its error. It always ends
    void UploadScore(LevelGoal goal, const LevelStatistics& statistics);  // of a won level, as far as it counts
    bool CanClaimStageRewards(int stage) const;  // not taken yet, whatever the score
    int TeamScore() const;

    // "Bronze" or "Bronze League"; empty for none of the seven, which count from 0.
    static std::string GetLeagueName(int league, bool hasSuffix = false);
};

}  // namespace Game
