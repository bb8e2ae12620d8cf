// The map of the event restaurants.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class MiniMapMainWindow : public UnbuiltWindow<> {
    WINDOW(MiniMapMainWindow)
};

}  // namespace Game
