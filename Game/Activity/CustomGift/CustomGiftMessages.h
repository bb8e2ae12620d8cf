#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(357, CustomGiftShopClose)
}  // namespace MessageKey

}  // namespace Game
