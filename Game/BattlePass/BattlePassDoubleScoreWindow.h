// Announces the days on which the season pass counts double.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class BattlePassDoubleScoreWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(BattlePassDoubleScoreWindow)
};

}  // namespace Game
