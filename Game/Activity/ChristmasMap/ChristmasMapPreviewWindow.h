// Invites the player to the road, or tells him what he must have won before.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class ChristmasMapPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(ChristmasMapPreviewWindow)

private:
    void ShowPrizes();
    void Play();
};

}  // namespace Game
