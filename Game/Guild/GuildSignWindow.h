// The guild's daily check-in.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildSignWindow : public UnbuiltWindow<> {
    WINDOW(GuildSignWindow)
};

}  // namespace Game
