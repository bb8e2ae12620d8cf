// Who asks the leader to let them in.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuildApplyWindow : public UnbuiltWindow<> {
    WINDOW(GuildApplyWindow)
};

}  // namespace Game
