#include "Game/Activity/DizivezuveFun/DizivezuveFunExitWarningPanel.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void DizivezuveFunExitWarningPanel::ShowFirst() {
    NotBuilt("DizivezuveFunExitWarningPanel::ShowFirst");
    _root->SetVisible(true);
    ShowStage = 1;
}

void DizivezuveFunExitWarningPanel::ShowLast(Callback closeCallback) {
    NotBuilt("DizivezuveFunExitWarningPanel::ShowLast");
    ShowStage = 2;
    if (closeCallback) closeCallback();
}

}  // namespace Game
