// Announces the champions' ranking event, and is the way into it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class ChampionRankProfile;

class ChampionRankPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // a player who isn't far enough goes on with his levels
    WINDOW(ChampionRankPreviewWindow)

private:
    Task<> Join();

    Handle<ChampionRankProfile> _championProfile;
};

}  // namespace Game
