// Gems, coins or boosters for the guild.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildDonateWindow : public UnbuiltWindow<> {
    WINDOW(GuildDonateWindow)
};

}  // namespace Game
