#include "Game/BattlePass/BattlePassExitWarningPanel.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void BattlePassExitWarningPanel::Show() {
    NotBuilt("BattlePassExitWarningPanel::Show");
    _root->SetVisible(true);
}

}  // namespace Game
