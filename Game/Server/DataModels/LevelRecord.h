// Results of levels, as the game server compares them between all players.
#pragma once

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/LevelRecordResult.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

struct GetLevelRecordRequest : Request {
    int LevelId = 0;
    int LevelGoal = 0;  // as a number; 0 for a level that the tables don't know
    RECORD_FROM(GetLevelRecordRequest, Request, LevelId, LevelGoal)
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

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetLevelRecordRequest, GetLevelRecordResult> GetLevelRecord{
    "/leaderboard/GetLevelRecord"};
inline constexpr ServerOperation<UpdateLevelRecordRequest, UpdateLevelRecordResult> UpdateLevelRecord{
    "/leaderboard/UpdateLevelRecord"};
}  // namespace ServerHttpApi

}  // namespace Game
