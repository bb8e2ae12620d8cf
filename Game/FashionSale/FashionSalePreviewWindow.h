// Tells the player in the town that the fashion sale is on, and shows the way.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class FashionSalePreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

private:
    void GoToStore();
    WINDOW(FashionSalePreviewWindow)
};

}  // namespace Game
