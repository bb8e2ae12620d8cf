// Where the player chooses his picture.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ChangeAvatarWindow : public UnbuiltWindow<> {
    WINDOW(ChangeAvatarWindow)
};

}  // namespace Game
