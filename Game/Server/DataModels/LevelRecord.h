// Results of levels, as the game server compares them between all players.
#pragma once

#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Server/DataModels/ClientRequest.h"

namespace Game {

struct GetLevelRecordResult {
    int LevelId = 0;
    Game::LevelGoal LevelGoal = Game::LevelGoal::Undefined;
    int LevelGoalValue = 0;
    std::string ClientVersion;
    int LevelRecord = 0;
    std::string UserId;  // whose record it is
    std::string AvatarUrl;
    int AvatarFrame = 0;
    std::string DisplayName;
    RECORD(GetLevelRecordResult, LevelId, LevelGoal, LevelGoalValue, ClientVersion, LevelRecord, UserId, AvatarUrl,
           AvatarFrame, DisplayName)
};

struct UpdateLevelRecordRequest : ClientRequest {
    int LevelId = 0;
    Game::LevelGoal LevelGoal = Game::LevelGoal::Undefined;
    int LevelGoalValue = 0;
    int LevelRecord = 0;
    RECORD_FROM(UpdateLevelRecordRequest, ClientRequest, LevelId, LevelGoal, LevelGoalValue, LevelRecord)
};

struct UpdateLevelRecordResult : GetLevelRecordResult {
    RECORD_FROM(UpdateLevelRecordResult, GetLevelRecordResult)
};

// Tells the friends that a restaurant has all its stars.
struct SendAllStarRestaurantMessage : ClientRequest {
    int RestaurantId = 0;
    RECORD_FROM(SendAllStarRestaurantMessage, ClientRequest, RestaurantId)
};

}  // namespace Game
