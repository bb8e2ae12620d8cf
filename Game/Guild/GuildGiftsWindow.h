// The guild's inbox: hearts that members gave, and presents that came by the chat.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildGiftsWindow : public UnbuiltWindow<> {
    WINDOW(GuildGiftsWindow)
};

}  // namespace Game
