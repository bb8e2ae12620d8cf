// What a won level has brought: the goal, the best combo, and the coins, counted up line by line.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Engine.h"

namespace Game {

class GameWinWindow;

class GameSettleBoard : public UIComponent {
public:
    Handle<UILoader> LoaderIcon;  // from where coins fly to the player's bar
    Handle<UIText> TextGold;      // as many of them

    void Initialize(Handle<GameWinWindow> baseWindow, Callback callback);  // called when all coins are counted
    void ShowOpen();
    Task<> ShowDishGoldAnimation(int gold);
    void ShowMove(float duration);  // makes room for the rewards
    Task<> ShowAdDoubleGoldAnimation();

private:
    Callback _callback;
};

}  // namespace Game
