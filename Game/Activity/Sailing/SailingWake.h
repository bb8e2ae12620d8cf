// The race on the window of a won level: the player's pan sails on by the level that was just won.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct SailingInfo;

class SailingWake : public UIComponent {
public:
    static Task<> Show();  // on the window that is there now

private:
    void Sail(const SailingInfo& race, int rank);
};

}  // namespace Game
