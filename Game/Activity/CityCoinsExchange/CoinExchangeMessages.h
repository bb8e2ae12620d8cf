#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(377, CoinExchange_ShopActivated, int)
NUMBERED_MESSAGE(378, CoinExchange_ShopClosed, int, int)
}  // namespace MessageKey

}  // namespace Game
