// The class photo after the smiley ranking event.
#pragma once

#include "Game/ServerEvent/Ranking/RankTopWindow.h"

namespace Game {

class SmileyRankTopWindow : public RankTopWindow {
public:
    SmileyRankTopWindow();
    WINDOW(SmileyRankTopWindow)

protected:
    void TellShown() override;
};

}  // namespace Game
