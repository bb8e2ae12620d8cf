// The player leaves a level, by whichever window.
#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

namespace MessageKey {
NUMBERED_MESSAGE(147, LevelManager_GameAbandoned, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(153, LevelManager_LevelCompleted)
NUMBERED_MESSAGE(154, LevelManager_LevelFailed)
NUMBERED_MESSAGE(155, LevelManager_LevelQuited, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
}  // namespace MessageKey

}  // namespace Game
