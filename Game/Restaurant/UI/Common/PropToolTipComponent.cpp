/*
 * Shows a line of text in a bubble, beside a target or where the bubble stands, and hides it after
 * DelayHideTime. The version with a target only places it and passes the text on; the position
 * isn't followed afterwards.
 */
#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"

#include "Engine/Toolkit/UITransition.h"

namespace Game {

UI_CLASS(PropToolTipComponent);

void PropToolTipComponent::ShowTips(std::string text, Handle<UIObject> target, Vec2 extraOffset) {
    if (!target || (_tipsIsShowing && target == _showTipsTarger)) return;
    _showTipsTarger = target;
    SetPosition(target->ToOther({}, *Parent()) + Offset + extraOffset);
    ShowTips(std::move(text));
}

void PropToolTipComponent::ShowTips(std::string text) {
    Transition("HideTips").Stop(false);
    Need("DescText")->SetText(std::move(text));
    SetVisible(true);
    Transition("ShowTips").Play();
    _tipsIsShowing = true;
    _autoHideTipsTweener.Kill();
    _autoHideTipsTweener = Tween::Delay(DelayHideTime, [this] { HideTips(); }, *this);
}

void PropToolTipComponent::HideTips() {
    // The flag falls before the animation ends, so a tap on the same target during the hiding
    // shows the bubble again.
    if (!std::exchange(_tipsIsShowing, false)) return;
    _autoHideTipsTweener.Kill();
    Transition("ShowTips").Stop(false);
    Transition("HideTips").Play([this] {
        _showTipsTarger = nullptr;
        SetVisible(false);
    });
}

}  // namespace Game
