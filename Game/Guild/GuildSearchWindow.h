// Guilds that a player without one can join.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildSearchWindow : public UnbuiltWindow<> {
    WINDOW(GuildSearchWindow)
};

}  // namespace Game
