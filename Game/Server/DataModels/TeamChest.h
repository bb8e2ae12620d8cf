// The members of a guild fill its chests together.
#pragma once

#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/StageReward.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// Two separate conditions: Requirement, and MemberNumRequirement for the size of the guild.
struct TeamChestConfig {
    int Requirement = 0;
    int MemberNumRequirement = 0;
    std::vector<StageReward> StageRewards;
    RECORD(TeamChestConfig, Requirement, MemberNumRequirement, StageRewards)
};

struct GetTeamChestLeaderboardRequest : ClientRequest {
    int EventId = 0;
    int TeamId = 0;
    RECORD_FROM(GetTeamChestLeaderboardRequest, ClientRequest, EventId, TeamId)
};

// Brings the stages along with the standings, so Score can be held against each
// StageReward::Requirement without looking up the configuration.
struct GetTeamChestLeaderboardResult {
    std::vector<StageReward> StageRewards;
    std::vector<LeaderboardUserProfile> Leaderboard;
    // Stages count from 1, so the 0 that it starts with names no stage.
    int StageClaimed = 0;
    int Score = 0;
    int TeamSize = 0;
    RECORD(GetTeamChestLeaderboardResult, StageRewards, Leaderboard, StageClaimed, Score, TeamSize)
};

struct UpdateTeamChestUserScoreRequest : ClientRequest {
    int EventId = 0;
    int TeamId = 0;
    int Score = 0;
    RECORD_FROM(UpdateTeamChestUserScoreRequest, ClientRequest, EventId, TeamId, Score)
};

// The answer holds only the standings; StageRewards, StageClaimed and TeamSize stay as the last
// GetTeamChestLeaderboard gave them.
struct UpdateTeamChestUserScoreResult {
    std::vector<LeaderboardUserProfile> Leaderboard;
    RECORD(UpdateTeamChestUserScoreResult, Leaderboard)
};

// The claimed stage is sent as a number and answered with a ResultEmpty, so the game takes the
// rewards to pay from the StageRewards it already has.
struct ClaimTeamChestRewardsRequest : ClientRequest {
    int EventId = 0;
    int TeamId = 0;
    int StageClaimed = 0;
    RECORD_FROM(ClaimTeamChestRewardsRequest, ClientRequest, EventId, TeamId, StageClaimed)
};

namespace ServerHttpApi {
// All three calls name both the event and the team, so a score or claim belongs to one guild in
// one event.
inline constexpr ServerQuestion<GetTeamChestLeaderboardRequest, GetTeamChestLeaderboardResult> GetTeamChestLeaderboard{
    "/team-chest/GetTeamChestLeaderboard"};
inline constexpr ServerOperation<UpdateTeamChestUserScoreRequest, UpdateTeamChestUserScoreResult>
    UpdateTeamChestUserScore{"/team-chest/UpdateTeamChestUserScore"};
inline constexpr ServerOperation<ClaimTeamChestRewardsRequest, ResultEmpty> ClaimTeamChestRewards{
    "/team-chest/ClaimTeamChestRewards"};
}  // namespace ServerHttpApi

}  // namespace Game
