// Announces the smiley ranking event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class SmileyRankPreviewWindow : public UnbuiltWindow<> {
    WINDOW(SmileyRankPreviewWindow)
};

}  // namespace Game
