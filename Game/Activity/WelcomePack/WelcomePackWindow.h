// The one offer for new players.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class WelcomePackWindow : public UnbuiltWindow<> {
    WINDOW(WelcomePackWindow)
};

}  // namespace Game
