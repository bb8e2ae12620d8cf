// What is still missing to open a new city or restaurant.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

ENUM(NewModuleType, City, Restaurant)

struct NewModuleUnlockWindowData {
    int Id = 0;  // of the city, or the region of the restaurant
    Game::NewModuleType NewModuleType = Game::NewModuleType::City;
    Callback GoButtonOnClickCallback;  // once the window has closed
};

class NewModuleUnlockWindow : public UnbuiltWindow<NewModuleUnlockWindowData> {
    WINDOW(NewModuleUnlockWindow)
};

}  // namespace Game
