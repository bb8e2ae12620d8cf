// Over the whole screen: the guild's medal rises to a better league, falls, or stays what it was.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CompGuildLeagueChange : public UIComponent {
public:
    Task<> PlayLeagueChangeAnim(int oldLeague, int newLeague);  // until the player goes on; leagues count from 0

private:
    bool _isSkip = false;
};

}  // namespace Game
