// The winners of the champions' ranking event.
#pragma once

#include "Game/ServerEvent/Ranking/RankTopWindow.h"

namespace Game {

class ChampionRankTopWindow : public RankTopWindow {
public:
    ChampionRankTopWindow();
    Task<> Initialize() override;
    WINDOW(ChampionRankTopWindow)

protected:
    void TellShown() override;
};

}  // namespace Game
