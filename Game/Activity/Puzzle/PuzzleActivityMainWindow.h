// The jigsaw quest.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class PuzzleActivityMainWindow : public UnbuiltWindow<> {
    WINDOW(PuzzleActivityMainWindow)
};

}  // namespace Game
