// The season pass with its stages and rewards.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class BattlePassMainWindow : public UnbuiltWindow<> {
    WINDOW(BattlePassMainWindow)
};

}  // namespace Game
