#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(356, CustomGiftShopOpen, std::string)
NUMBERED_MESSAGE(357, CustomGiftShopClose)
NUMBERED_MESSAGE(358, CustomGiftTimeEnd, std::string)
}  // namespace MessageKey

}  // namespace Game
