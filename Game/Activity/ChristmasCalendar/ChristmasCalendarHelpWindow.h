// What the fourteen windows are, in one picture. Any touch leads back to them.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class ChristmasCalendarHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(ChristmasCalendarHelpWindow)

protected:
    void OnShown() override;

private:
    bool _touchEnabled = false;  // only what the player has seen can be closed, and once
};

}  // namespace Game
