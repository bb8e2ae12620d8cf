// A guild with its members, the player's own or another.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct GuildInfoWindowParameter {
    int GuildId = 0;
    Callback CloseCallback;
};

class GuildInfoWindow : public UnbuiltWindow<GuildInfoWindowParameter> {
    WINDOW(GuildInfoWindow)
};

}  // namespace Game
