// The flower event: levels won in a row raise its stage.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RizavEvirMainWindow : public UnbuiltWindow<> {
    WINDOW(RizavEvirMainWindow)
};

}  // namespace Game
