// A level is lost for good.
#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

namespace MessageKey {
NUMBERED_MESSAGE(145, LevelManager_GameFailed, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
}  // namespace MessageKey

}  // namespace Game
