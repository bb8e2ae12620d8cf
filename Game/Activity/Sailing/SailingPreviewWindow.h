// Announces the boat race.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class SailingPreviewWindow : public UnbuiltWindow<> {
    WINDOW(SailingPreviewWindow)
};

}  // namespace Game
