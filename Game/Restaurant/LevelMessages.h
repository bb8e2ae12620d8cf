// A level is won.
#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

namespace MessageKey {
NUMBERED_MESSAGE(127, LevelManager_LevelComplete, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
}  // namespace MessageKey

}  // namespace Game
