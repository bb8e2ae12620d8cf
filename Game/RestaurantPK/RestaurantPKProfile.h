// The season of restaurant duels.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class RestaurantPKProfile : public ServerActivity {
public:
    RestaurantPKProfile() { ActivityName = "cooking_pvp"; }
    bool PlayerCheckedEnterButton = false;  // the player has pressed the entrance in this season

    bool CanShowEnterButton() const { return true; }

    CLASS(RestaurantPKProfile, ServerActivity, PlayerCheckedEnterButton)
};

}  // namespace Game
