// What a win has put into the piggy bank, shown on the window of the won level: before the player leaves, its gems fly
// into the pig. They are in the bank already.
#pragma once

#include <optional>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIText;
}

namespace Game {

class GameSettleBoard;
class SkeletalAnimation;

class GameWinPiggyBank : public UIComponent {
public:
    Task<> Initialize(bool isPad);  // a narrow screen, where the pig comes from beside its place
    void playShowAni();
    void ShowEndDiamond();  // the final number of gems at once
    Task<> CheckShowPiggyBank(Handle<GameSettleBoard> board, bool needHideGameWinGold);

private:
    bool IsSkipAnimation() const;
    float Duration(float seconds) const { return IsSkipAnimation() ? 0 : seconds; }
    Tween Fade(const Handle<UIObject>& part, float from, float to) const;
    Task<> MoveAside(Handle<GameSettleBoard> board, bool hides);
    Task<> FlyDiamonds();
    void OnDiamondArrived();

    Handle<SkeletalAnimation> _pig;
    Handle<UIComponent> _diamonds, _icon;
    Handle<UIText> _count;
    bool _isActivated = false;
    int _before = 0, _gems = 0;
    bool _wasFull = false;
};

}  // namespace Game
