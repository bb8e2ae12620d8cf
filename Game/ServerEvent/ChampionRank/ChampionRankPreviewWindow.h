// Announces the champions' ranking event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ChampionRankPreviewWindow : public UnbuiltWindow<> {
    WINDOW(ChampionRankPreviewWindow)
};

}  // namespace Game
