// The icon of a goal or a limit with its number. A tap asks for its explanation by LevelSelect_ShowPropTips.
#pragma once

#include <string>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

class TargetComponent : public UIButton {
public:
    // "Goal_Like" or "Limit_NoBurn". A value below 1 shows no number; without a key there is nothing to explain.
    void Initialize(const std::string& name, const std::string& tipsKey, int value);
};

}  // namespace Game
