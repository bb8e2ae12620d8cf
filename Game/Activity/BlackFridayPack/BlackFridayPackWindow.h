// The offer of Black Friday.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class BlackFridayPackWindow : public UnbuiltWindow<> {
    WINDOW(BlackFridayPackWindow)
};

}  // namespace Game
