// What the guild's cupboard says of itself: an invitation in the town, how it works, and its sign for whoever finds it
// without being invited.
#pragma once

#include "Game/Guild/Event/GuildInvitationWindow.h"
#include "Game/ServerEvent/Ranking/RankHelpWindow.h"

namespace Game {

class GuildChestsPreviewWindow : public GuildInvitationWindow {
public:
    Task<> Initialize() override;
    WINDOW(GuildChestsPreviewWindow)
};

class GuildChestsHelpWindow : public RankHelpWindow {
public:
    Task<> Initialize() override;
    WINDOW(GuildChestsHelpWindow)
};

// It goes by itself, and by nothing else.
class GuildChestsSplashWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override { return {}; }
    void CloseWindow() override {}
    WINDOW(GuildChestsSplashWindow)

protected:
    void OnShown() override;
};

}  // namespace Game
