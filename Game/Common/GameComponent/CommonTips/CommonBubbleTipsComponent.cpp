/*
 * Places the tip beside its target and has one loop move it along every frame. _showTipsTarger
 * keeps that loop alive: ShowTips sets it, and the end of the hiding transition clears it. A tip
 * for another target takes over the running loop and starts the hiding delay afresh.
 */
#include "Game/Common/GameComponent/CommonTips/CommonBubbleTipsComponent.h"

#include <algorithm>

#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"

namespace Game {

UI_CLASS(CommonBubbleTipsComponent);

void CommonBubbleTipsComponent::Constructed() {
    SetVisible(false);
    if (Handle<UIObject> tail = Find("Tail")) _tailX = tail->X();
}

void CommonBubbleTipsComponent::ShowTips(std::string tips, Handle<UIObject> target) {
    // The same target also keeps its old text and its running delay.
    if (IsVisible() && target && _showTipsTarger == target.Life()) return;
    _target = target;
    _showTipsTarger = target.Life();
    Transition("Hide").Stop();
    Need<UIText>("TextDescribe")->SetText(std::move(tips));
    SetScale(0);  // the transition brings it up
    MoveToTarget();
    SetVisible(true);
    Transition("Show").Play();
    _autoHideTipsTweener.Kill();
    _autoHideTipsTweener = Tween::Delay(DelayHideTime(), [this] { HideTips(); }, *this);
    _tipsIsShowing = true;
    UpdateTipsPosition().Detach();
}

void CommonBubbleTipsComponent::MoveToTarget() {
    if (!_target || !Parent()) return;
    SetPosition(_target->ToOther({}, *Parent()) + Offset);
    StayOnScreen();
}

void CommonBubbleTipsComponent::StayOnScreen() {
    constexpr float edge = 30, tailRoom = 110;
    const float right = Parent()->ToOther({X() + (1 - Pivot().X) * Width(), 0}, UIRoot::Get()).X;
    // On a root 1080 wide, a right edge at 1060 is 10 beyond the margin of 30. The tip moves 10
    // left and its tail 10 right, though no further than 110 from the tip's right end.
    const float beyond = std::max(right + edge - UIRoot::Get().Width(), 0.0f);
    SetX(X() - beyond);
    if (Handle<UIObject> tail = Find("Tail")) tail->SetX(std::min(_tailX + beyond, std::max(_tailX, Width() - tailRoom)));
}

Task<> CommonBubbleTipsComponent::UpdateTipsPosition() {
    if (_isUpdatePos) co_return;
    _isUpdatePos = true;
    while (_showTipsTarger.IsSet()) {
        if (IsVisible()) MoveToTarget();
        co_await NextFrame();
    }
    _isUpdatePos = false;
}

void CommonBubbleTipsComponent::HideTips() {
    if (!_tipsIsShowing) return;
    _tipsIsShowing = false;
    _autoHideTipsTweener.Kill();
    Transition("Show").Stop();
    Transition("Hide").Play([this] {
        // Cleared only now, so the tip still follows its target while it fades.
        _showTipsTarger = {};
        SetVisible(false);
    });
}

}  // namespace Game
