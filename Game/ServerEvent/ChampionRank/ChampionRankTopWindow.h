// The winners of the champions' ranking event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ChampionRankTopWindow : public UnbuiltWindow<> {
    WINDOW(ChampionRankTopWindow)
};

}  // namespace Game
