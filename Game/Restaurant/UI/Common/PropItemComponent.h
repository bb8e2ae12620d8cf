// One level of a booster in the bag, with how many of it the player has.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

struct ConsumablesEntry;

class PropItemComponent : public UIButton {
public:
    Task<> Initialize(const ConsumablesEntry& booster, int count, bool isInRestaurant, bool isSelected);

private:
    void ShowLevel(const ConsumablesEntry& booster, bool isOwned);
};

}  // namespace Game
