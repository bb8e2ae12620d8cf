// Announces the diving event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class VorazDivingPreviewWindow : public UnbuiltWindow<> {
    WINDOW(VorazDivingPreviewWindow)
};

}  // namespace Game
