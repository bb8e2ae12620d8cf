// The boat race.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class SailingWindow : public UnbuiltWindow<> {
    WINDOW(SailingWindow)
};

}  // namespace Game
