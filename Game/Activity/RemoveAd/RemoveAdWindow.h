// Sells the game without adverts.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RemoveAdWindow : public UnbuiltWindow<> {
    WINDOW(RemoveAdWindow)
};

}  // namespace Game
