/*
 * A help window that adds nothing to RankHelpWindow but its own type.
 */
#pragma once

#include "Game/ServerEvent/Ranking/RankHelpWindow.h"

namespace Game {

class ChampionRankHelpWindow : public RankHelpWindow {
    WINDOW(ChampionRankHelpWindow)
};

}  // namespace Game
