#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(377, CoinExchange_ShopActivated, int)  // the town
NUMBERED_MESSAGE(378, CoinExchange_ShopClosed, int, int)  // the town; its coins that were left
}  // namespace MessageKey

}  // namespace Game
