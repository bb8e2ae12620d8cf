// Says that all hearts are there, or that they are unlimited.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class FullEnergyWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(FullEnergyWindow)
};

}  // namespace Game
