// Announces the days on which the season pass counts double.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class BattlePassDoubleScoreWindow : public UnbuiltWindow<> {
    WINDOW(BattlePassDoubleScoreWindow)
};

}  // namespace Game
