// Upgrades of a restaurant's devices and ingredients, and the combining of boosters.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct WorkTableUpgradeWindowParameter {
    int RegionId = 0;
    int PageIndex = -1;  // -1: the window chooses; 2: combining boosters
    bool IsFromLevelSelectWindow = false;
    bool IsJustUpgradeProps = false;
};

class WorkTableUpgradeWindow : public UnbuiltWindow<WorkTableUpgradeWindowParameter> {
    WINDOW(WorkTableUpgradeWindow)
};

}  // namespace Game
