// The guild's level, and how far it is to the next one.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CompGuildLevel : public UIComponent {
public:
    void Refresh(bool isGrowing = false);  // to what the lobby said last

private:
    int _level = 0;
};

}  // namespace Game
