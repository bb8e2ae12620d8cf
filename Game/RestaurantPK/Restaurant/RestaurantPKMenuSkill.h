// The skill that a customer carries in a duel. The player gains it with the customer's last dish.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class RestaurantPKMenuSkill : public Component {
public:
    void InitializeUI();
    void Settle();

    CLASS(RestaurantPKMenuSkill, Component)
};

}  // namespace Game
