// The HUD of the home scene. While it lives, the player is at home.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class DecorationMainWindow : public UnbuiltWindow<> {
    WINDOW(DecorationMainWindow)
};

}  // namespace Game
