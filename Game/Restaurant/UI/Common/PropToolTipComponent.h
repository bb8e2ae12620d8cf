// A speech bubble with a line of text that goes by itself.
#pragma once

#include <string>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class PropToolTipComponent : public UIComponent {
public:
    static constexpr float DelayHideTime = 3;
    Vec2 Offset{-125, -225};  // from the target's corner

    void ShowTips(std::string text, Handle<UIObject> target, Vec2 extraOffset = {});  // beside what was tapped
    void ShowTips(std::string text);                                                  // where it stands
    void HideTips();

private:
    Handle<UIObject> _showTipsTarger;
    Tween _autoHideTipsTweener;
    bool _tipsIsShowing = false;
};

}  // namespace Game
