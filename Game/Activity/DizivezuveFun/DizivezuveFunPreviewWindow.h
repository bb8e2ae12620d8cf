// Announces the cake event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class DizivezuveFunPreviewWindow : public UnbuiltWindow<> {
    WINDOW(DizivezuveFunPreviewWindow)
};

}  // namespace Game
