// Ordered upgrades arrive and are unpacked.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/Message/Message.h"

namespace Game {

struct UpgradableEntityEntry;

namespace MessageKey {
NUMBERED_MESSAGE(167, WorkTableUpgrade_BtnDeliverOnClick, int)  // the device or food
NUMBERED_MESSAGE(171, WorkTableUpgrade_OpenRecevingWindow)
NUMBERED_MESSAGE(172, WorkTableUpgrade_RecevingWindowClose)
NUMBERED_MESSAGE(286, ReceivingWindow_ClaimBox, std::vector<std::shared_ptr<UpgradableEntityEntry>>)
}  // namespace MessageKey

}  // namespace Game
