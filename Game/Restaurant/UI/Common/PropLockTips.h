// Says when a locked booster comes, and stays beside it when the list below it moves.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class PropLockTips : public UIComponent {
public:
    void Show(int propId, Handle<UIObject> target);
    void Hide();
    void Reset();  // gone at once

protected:
    virtual Task<> UpdateTipsPosition();
    void RefreshUI();
    void SetPos();

private:
    Handle<UIObject> _showTipsTarger;
    Tween _autoHideTipsTweener;
    int _propId = 0;
    bool _tipsIsShowing = false, _isUpdatePos = false;
};

}  // namespace Game
