// How a duel works. A touch closes it once it has been shown whole; the back key at any time.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class RestaurantPKHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(RestaurantPKHelpWindow)

protected:
    void DoShowAnimation() override;
};

}  // namespace Game
