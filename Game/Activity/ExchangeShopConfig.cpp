#include "Game/Activity/ExchangeShopConfig.h"

namespace Game {

REGISTER_CLASS(ExchangeShopConfig);

}  // namespace Game
