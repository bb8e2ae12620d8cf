// Announces a season that hasn't begun yet.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class BattlePassPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(BattlePassPreviewWindow)
};

}  // namespace Game
