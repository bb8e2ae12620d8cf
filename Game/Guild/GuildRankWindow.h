// All guilds by their activity.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildRankWindow : public UnbuiltWindow<> {
    WINDOW(GuildRankWindow)
};

}  // namespace Game
