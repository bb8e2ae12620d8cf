// A task costs more stars than the player has: levels bring them.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class StarLackTipsWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // back to the tasks
    WINDOW(StarLackTipsWindow)
};

}  // namespace Game
