// The best result of all players in a level.
#pragma once

#include <string>

#include "Game/Restaurant/Model/LevelType.h"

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

}  // namespace Game
