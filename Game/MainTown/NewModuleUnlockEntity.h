// One thing that a new city or restaurant waits for: how much of it there is, and a button that leads to more.
#pragma once

#include "Engine/Core/Fields.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"

namespace Game {

ENUM(UnlockConditionType, Star, Level, Key)

class NewModuleUnlockEntity : public UIComponent {
public:
    // The callback comes first when the player wants to go there.
    void Initialize(NewModuleType type, UnlockConditionType condition, int id, Callback goButtonClickCallBack);

private:
    void ShowCity(UnlockConditionType condition, int cityId);
    void ShowRestaurant(UnlockConditionType condition, int region);
    void Show(int current, int target, const std::string& text);
};

}  // namespace Game
