// Announces the flower event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RizavEvirPreviewWindow : public UnbuiltWindow<> {
    WINDOW(RizavEvirPreviewWindow)
};

}  // namespace Game
