// What a win has put into the piggy bank, shown beside the win's result.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class GameSettleBoard;

class GameWinPiggyBank : public UIComponent {
public:
    Task<> Initialize(bool isPad);
    void playShowAni();
    void ShowEndDiamond();  // the final number of gems at once
    Task<> CheckShowPiggyBank(Handle<GameSettleBoard> board, bool needHideGameWinGold);
};

}  // namespace Game
