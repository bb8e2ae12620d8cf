// How a level goes, for the features around it: it has begun, is won, lost or left.
#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

namespace MessageKey {
NUMBERED_MESSAGE(127, LevelManager_LevelComplete, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(144, LevelManager_GameStart, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(145, LevelManager_GameFailed, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(146, LevelManager_GameFailTriggered, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(147, LevelManager_GameAbandoned, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(152, LevelManager_LevelStart)
NUMBERED_MESSAGE(153, LevelManager_LevelCompleted)
NUMBERED_MESSAGE(154, LevelManager_LevelFailed)
NUMBERED_MESSAGE(155, LevelManager_LevelQuited, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(164, RestaurantProfile_UpdatePassedLevel)
}  // namespace MessageKey

}  // namespace Game
