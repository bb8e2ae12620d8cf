// The players of the world or of one country, ranked by a statistic.
#pragma once

#include <string>
#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

struct UserLeaderboardEntry : UserProfile {
    int StatValue = 0;  // of the statistic that ranks them
    RECORD_FROM(UserLeaderboardEntry, UserProfile, StatValue)
};

struct GetLeaderboardRequest : ClientRequest {
    int StartPosition = 0;
    std::string StatisticName;
    int MaxResultsCount = 0;
    std::string CountryCode;  // empty: the world
    bool UseSpecificVersion = false;
    int Version = 0;
    RECORD_FROM(GetLeaderboardRequest, ClientRequest, StartPosition, StatisticName, MaxResultsCount, CountryCode,
                UseSpecificVersion, Version)
};

struct GetLeaderboardResult {
    std::vector<UserLeaderboardEntry> Leaderboard;
    RECORD(GetLeaderboardResult, Leaderboard)
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetLeaderboardRequest, GetLeaderboardResult> GetLeaderboard{
    "/leaderboard/GetLeaderboard"};
}  // namespace ServerHttpApi

}  // namespace Game
