// Invites friends and pays for those who came.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class InviteFriendWindow : public UnbuiltWindow<> {
    WINDOW(InviteFriendWindow)
};

}  // namespace Game
