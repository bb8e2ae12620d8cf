// The list of what can be done next in the home.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class DecorationTaskWindow : public UnbuiltWindow<> {
    WINDOW(DecorationTaskWindow)
};

}  // namespace Game
