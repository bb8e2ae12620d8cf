// The letter for a player who has come back. Whoever closes it has taken what came with it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class ReturnPackWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(ReturnPackWindow)

private:
    Task<> InitRole();
};

}  // namespace Game
