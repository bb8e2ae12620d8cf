// Where the player names the heroine or a pet.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ModifyNameWindow : public UnbuiltWindow<> {
    WINDOW(ModifyNameWindow)
};

}  // namespace Game
