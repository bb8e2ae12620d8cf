// Announces the holiday map.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ChristmasMapPreviewWindow : public UnbuiltWindow<> {
    WINDOW(ChristmasMapPreviewWindow)
};

}  // namespace Game
