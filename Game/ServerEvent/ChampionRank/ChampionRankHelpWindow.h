#pragma once

#include "Game/ServerEvent/Ranking/RankHelpWindow.h"

namespace Game {

class ChampionRankHelpWindow : public RankHelpWindow {
public:
    Task<> Initialize() override;
    WINDOW(ChampionRankHelpWindow)
};

}  // namespace Game
