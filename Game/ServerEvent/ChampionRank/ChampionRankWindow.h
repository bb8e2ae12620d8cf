// The champions' ranking event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ChampionRankWindow : public UnbuiltWindow<> {
    WINDOW(ChampionRankWindow)
};

}  // namespace Game
