// What can be done in the home next.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class DecorationTaskWindow : public UnbuiltWindow<> {
    WINDOW(DecorationTaskWindow)
};

}  // namespace Game
