// Tells what guilds are good for and when the player may join one.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildUnlockWindow : public UnbuiltWindow<> {
    WINDOW(GuildUnlockWindow)
};

}  // namespace Game
