/*
 * Registers the dish group collection so that the engine knows its class.
 */
#include "Game/Restaurant/RestaurantEntity/Model/ProductEntityTypeConfig.h"

namespace Game {

REGISTER_CLASS(ProductEntityTypeConfig);

}  // namespace Game
