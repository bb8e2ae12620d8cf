// Invites the player to the game's community page. The first visit brings a few gems, wherever it begins.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommunityWindow : public Window<>, public IClosableWindow {
public:
    static constexpr int Gems = 5;
    static bool HasPage();
    // Opens the page, or tells that there is no network. `afterwards` runs when the player is back and has his gems.
    static void Visit(const std::string& channel, Callback afterwards);

    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(CommunityWindow)
};

}  // namespace Game
