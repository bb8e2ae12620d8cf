// Grandma's notes invite to the running tournament.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GuildEventPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(GuildEventPreviewWindow)
};

}  // namespace Game
