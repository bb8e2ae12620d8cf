// Shows what was given, and waits until the player has seen it.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"

namespace Game {

Task<> ShowUntilClosed(Granted presents,
                       std::shared_ptr<CommonRewardWindowData> look = std::make_shared<CommonRewardWindowData>());

}  // namespace Game
