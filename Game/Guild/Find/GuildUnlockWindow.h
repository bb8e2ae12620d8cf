// Tells who touches the guild's button too early when guilds open.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GuildUnlockWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(GuildUnlockWindow)
};

}  // namespace Game
