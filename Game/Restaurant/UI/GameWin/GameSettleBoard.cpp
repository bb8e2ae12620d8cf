#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(GameSettleBoard);

void GameSettleBoard::Initialize(Handle<GameWinWindow>, Callback callback) {
    _callback = callback;
}
void GameSettleBoard::ShowOpen() {}
Task<> GameSettleBoard::ShowDishGoldAnimation(int) {
    _callback();
    return {};
}
void GameSettleBoard::ShowMove(float) {}
Task<> GameSettleBoard::ShowAdDoubleGoldAnimation() {
    return {};
}

}  // namespace Game
