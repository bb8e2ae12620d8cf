// Packs that hold a gift for the whole guild.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildPayGiftWindow : public UnbuiltWindow<> {
    WINDOW(GuildPayGiftWindow)
};

}  // namespace Game
