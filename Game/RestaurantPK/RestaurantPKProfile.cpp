#include "Game/RestaurantPK/RestaurantPKProfile.h"

namespace Game {

REGISTER_CLASS(RestaurantPKProfile);

}  // namespace Game
