// How likely each prize of the magic wheel is.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct WheelActivityReward;

class MagicWheelHelp : public UIComponent {
public:
    Task<> Show(std::vector<WheelActivityReward> slots);  // one after another

private:
    int _listing = 0;
};

class MagicWheelHelpItem : public UIComponent {
public:
    void InitData(const WheelActivityReward& slot);
};

}  // namespace Game
