// The winners of the smiley ranking event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class SmileyRankTopWindow : public UnbuiltWindow<> {
    WINDOW(SmileyRankTopWindow)
};

}  // namespace Game
