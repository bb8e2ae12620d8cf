// Grandma's notes invite to the running tournament.
#pragma once

#include "Game/Guild/Event/GuildInvitationWindow.h"

namespace Game {

class GuildEventPreviewWindow : public GuildInvitationWindow {
public:
    Task<> Initialize() override;
    WINDOW(GuildEventPreviewWindow)
};

}  // namespace Game
