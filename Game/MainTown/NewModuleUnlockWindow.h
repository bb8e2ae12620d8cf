// What is still missing to open a new city or restaurant, and the way to where it can be earned.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

ENUM(NewModuleType, City, Restaurant)

struct NewModuleUnlockWindowData {
    int Id = 0;  // of the city, or the region of the restaurant
    Game::NewModuleType NewModuleType = Game::NewModuleType::City;
    Callback GoButtonOnClickCallback;  // once the window has closed
};

class NewModuleUnlockWindow : public Window<NewModuleUnlockWindowData>, public IClosableWindow {
public:
    Task<> Initialize(NewModuleUnlockWindowData data) override;
    void CloseWindow() override { Close(); }
    WINDOW(NewModuleUnlockWindow)

private:
    Task<> ShowIcon(int cityId, int iconId);
    void GoButtonOnClick();
    NewModuleUnlockWindowData _data;
};

}  // namespace Game
