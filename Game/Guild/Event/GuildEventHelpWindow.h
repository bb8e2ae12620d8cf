// How the tournament works, on two leaves: the seven leagues with the guild's own, then the rules.
#pragma once

#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GuildEventController;

struct GuildEventHelpWindowParameter {
    std::shared_ptr<GuildEventController> EventController;
};

class GuildEventHelpWindow : public Window<GuildEventHelpWindowParameter>, public IClosableWindow {
public:
    Task<> Initialize(GuildEventHelpWindowParameter data) override;
    void CloseWindow() override { Close(); }
    WINDOW(GuildEventHelpWindow)
};

}  // namespace Game
