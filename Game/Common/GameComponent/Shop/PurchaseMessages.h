// Something was bought, in the shop or elsewhere.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Message/Message.h"

namespace Game {

struct Reward;

namespace MessageKey {
NUMBERED_MESSAGE(376, BoughtPack, std::string)  // the offer
NUMBERED_MESSAGE(399, BuyItemWithDiamond, std::vector<Reward>)
NUMBERED_MESSAGE(437, Purchase_FirstPurchase, std::string)  // the product
}  // namespace MessageKey

}  // namespace Game
