// Events in which players are ranked by a score.
#pragma once

#include <string>
#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/RewardMap.h"
#include "Game/Server/DataModels/StageReward.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

struct RankEventConfig {
    // With an EndTime of 1000 and 60 here, the ranking is settled at 1060.
    int SettleDuration = 0;  // seconds from the end until the ranking is settled
    int ResultDuration = 0;  // seconds in which results are shown
    // Separate from RequirementToJoin, so an event can be shown to players who can't join it yet.
    int RequirementToShow = 0;
    int RequirementToJoin = 0;
    // Place 3 is at index 2. Places beyond the end of the list have no entry, so check the size
    // before looking one up.
    std::vector<RewardMap> LeaderboardRewards;  // of each place, the first one first
    std::vector<StageReward> StageRewards;
    RECORD(RankEventConfig, SettleDuration, ResultDuration, RequirementToShow, RequirementToJoin, LeaderboardRewards,
           StageRewards)
};

// EventName gives the kind and EventId the run, as in InGameEvent; the other requests here name
// their event in the same way.
struct GetRankEventLeaderboardRequest : ClientRequest {
    std::string EventName;
    int EventId = 0;
    RECORD_FROM(GetRankEventLeaderboardRequest, ClientRequest, EventName, EventId)
};

// Holds the ranking together with its state and both reward lists, so it can be shown without the
// event's RankEventConfig.
struct GetRankEventLeaderboardResult {
    int64_t ServerTime = 0;
    EventStatus Status = EventStatus::INACTIVE;
    // One map for this player, whereas LeaderboardRewards lists those of all places.
    RewardMap LeaderboardRewardsToClaim;
    // ClaimRankEventStageRewardsRequest sends a number of the same name.
    int StageRewardsClaimed = 0;
    std::vector<RewardMap> LeaderboardRewards;
    std::vector<StageReward> StageRewards;
    std::vector<LeaderboardUserProfile> Leaderboard;
    RECORD(GetRankEventLeaderboardResult, ServerTime, Status, LeaderboardRewardsToClaim, StageRewardsClaimed,
           LeaderboardRewards, StageRewards, Leaderboard)
};

struct UpdateRankEventUserScoreRequest : ClientRequest {
    std::string EventName;
    int EventId = 0;
    int Score = 0;
    RECORD_FROM(UpdateRankEventUserScoreRequest, ClientRequest, EventName, EventId, Score)
};

// The same answer as for the ranking itself, so sending a score also brings the current places and
// no second request is needed.
struct UpdateRankEventUserScoreResult : GetRankEventLeaderboardResult {
    RECORD_FROM(UpdateRankEventUserScoreResult, GetRankEventLeaderboardResult)
};

// Names only the run and no reward; what there is to claim stands in LeaderboardRewardsToClaim.
struct ClaimRankEventLeaderboardRewardsRequest : ClientRequest {
    std::string EventName;
    int EventId = 0;
    RECORD_FROM(ClaimRankEventLeaderboardRewardsRequest, ClientRequest, EventName, EventId)
};

// Unlike the claim for a place, this one also sends a number for the stages.
struct ClaimRankEventStageRewardsRequest : ClientRequest {
    std::string EventName;
    int EventId = 0;
    int StageRewardsClaimed = 0;
    RECORD_FROM(ClaimRankEventStageRewardsRequest, ClientRequest, EventName, EventId, StageRewardsClaimed)
};

struct SettleRankEventRequest : ClientRequest {
    std::string EventName;
    int EventId = 0;
    RECORD_FROM(SettleRankEventRequest, ClientRequest, EventName, EventId)
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetRankEventLeaderboardRequest, GetRankEventLeaderboardResult> GetRankEventLeaderboard{
    "/rank-event/GetRankEventLeaderboard"};
inline constexpr ServerOperation<UpdateRankEventUserScoreRequest, UpdateRankEventUserScoreResult>
    UpdateRankEventUserScore{"/rank-event/UpdateRankEventUserScore"};
// The answer is empty, so take the rewards from LeaderboardRewardsToClaim before a newer answer
// replaces it.
inline constexpr ServerOperation<ClaimRankEventLeaderboardRewardsRequest, ResultEmpty> ClaimRankEventLeaderboardRewards{
    "/rank-event/ClaimRankEventLeaderboardRewards"};
inline constexpr ServerOperation<ClaimRankEventStageRewardsRequest, ResultEmpty> ClaimRankEventStageRewards{
    "/rank-event/ClaimRankEventStageRewards"};
// Brings no ranking back; GetRankEventLeaderboard has to be asked for that.
inline constexpr ServerOperation<SettleRankEventRequest, ResultEmpty> SettleRankEvent{"/rank-event/SettleRankEvent"};
}  // namespace ServerHttpApi

}  // namespace Game
