// Says what each booster does that the player may take into the level.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class BoostsHelpComponent : public UIComponent {
public:
    Task<> Initialize();
    bool ShowHelpBtn() const { return false; }  // there is something to explain
    // False while it is still on its way in or out; then nothing happens.
    bool ShowHelp() { return false; }
    bool HideHelp() { return false; }
};

}  // namespace Game
