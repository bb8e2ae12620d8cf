// Shows outfits that can be won, each on a heroine of its own.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct SuitDisplayParamters {
    std::vector<int> RewardIds;  // outfits
};

class CompSuitItem : public UIComponent {
public:
    Task<> ShowClothing(int rewardId);  // anything but clothes leaves it empty
};

class SuitDisplayWindow : public Window<SuitDisplayParamters>, public IClosableWindow {
public:
    Task<> Initialize(SuitDisplayParamters data) override;
    void CloseWindow() override { Close(); }
    WINDOW(SuitDisplayWindow)
};

}  // namespace Game
