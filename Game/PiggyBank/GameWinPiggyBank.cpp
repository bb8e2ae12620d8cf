#include "Game/PiggyBank/GameWinPiggyBank.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

UI_CLASS(GameWinPiggyBank);

Task<> GameWinPiggyBank::Initialize(bool) {
    NotBuilt("GameWinPiggyBank::Initialize");
    return {};
}
void GameWinPiggyBank::playShowAni() {
    NotBuilt("GameWinPiggyBank::playShowAni");
}
void GameWinPiggyBank::ShowEndDiamond() {
    NotBuilt("GameWinPiggyBank::ShowEndDiamond");
}
Task<> GameWinPiggyBank::CheckShowPiggyBank(Handle<GameSettleBoard>, bool) {
    NotBuilt("GameWinPiggyBank::CheckShowPiggyBank");
    return {};
}

}  // namespace Game
