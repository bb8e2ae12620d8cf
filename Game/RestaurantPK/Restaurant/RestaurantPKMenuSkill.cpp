#include "Game/RestaurantPK/Restaurant/RestaurantPKMenuSkill.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(RestaurantPKMenuSkill);

void RestaurantPKMenuSkill::InitializeUI() {
    NotBuilt("RestaurantPKMenuSkill::InitializeUI");
}
void RestaurantPKMenuSkill::Settle() {
    NotBuilt("RestaurantPKMenuSkill::Settle");
}

}  // namespace Game
