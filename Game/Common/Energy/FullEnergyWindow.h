// Says that all hearts are there, or that they are unlimited.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class FullEnergyWindow : public UIWindowView, public IClosableWindow {
public:
    Task<> Initialize(Value data) override;
    void CloseWindow() override { Close(); }
    WINDOW(FullEnergyWindow)
};

}  // namespace Game
