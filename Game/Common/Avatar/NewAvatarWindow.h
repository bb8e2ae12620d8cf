// Presents an avatar that the player has just received.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct NewAvatarWindowData {
    int AvatarId = 0;
    Callback OnHideCallBack;
};

class NewAvatarWindow : public UnbuiltWindow<NewAvatarWindowData> {
    WINDOW(NewAvatarWindow)
};

}  // namespace Game
