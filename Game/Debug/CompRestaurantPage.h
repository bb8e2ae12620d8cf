// Raises or lowers a whole kitchen, jumps to a level of the present city, and makes levels short.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CompRestaurantPage : public UIComponent {
public:
    void Initialize();

private:
    void SetRestaurantLevel(int delta);
    void JumpLevel();
};

}  // namespace Game
