// A level begins, and is about to be lost.
#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

namespace MessageKey {
NUMBERED_MESSAGE(144, LevelManager_GameStart, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(146, LevelManager_GameFailTriggered, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(152, LevelManager_LevelStart)
NUMBERED_MESSAGE(164, RestaurantProfile_UpdatePassedLevel)
}  // namespace MessageKey

}  // namespace Game
