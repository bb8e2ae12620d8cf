// The town's display: its buttons, and what flies to them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/Message/Message.h"

namespace Game {

struct CommonRewardWindowData;
struct Reward;

namespace MessageKey {
NUMBERED_MESSAGE(51, MainTown_RestaurantKeyFlyEnd)
NUMBERED_MESSAGE(53, MainMapWindow_ShowReward, std::vector<Reward>, std::shared_ptr<CommonRewardWindowData>,
                 std::string)
NUMBERED_MESSAGE(54, MainWindow_SkipLevel)
NUMBERED_MESSAGE(55, MainMapWindow_ShowEnd)
NUMBERED_MESSAGE(56, MainMapWindow_CheckShowGetScoreAndKey)
NUMBERED_MESSAGE(57, MainMapWindow_OpenList)
}  // namespace MessageKey

}  // namespace Game
