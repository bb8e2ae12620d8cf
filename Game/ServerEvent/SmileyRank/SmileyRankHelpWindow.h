/*
 * Gives the smiley event a help window type of its own.
 */
#pragma once

#include "Game/ServerEvent/Ranking/RankHelpWindow.h"

namespace Game {

class SmileyRankHelpWindow : public RankHelpWindow {
    WINDOW(SmileyRankHelpWindow)
};

}  // namespace Game
