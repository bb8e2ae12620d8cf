// The smiley ranking event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class SmileyRankWindow : public UnbuiltWindow<> {
    WINDOW(SmileyRankWindow)
};

}  // namespace Game
