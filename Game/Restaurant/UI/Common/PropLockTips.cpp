/*
 * Shows a tip with the unlock level of a booster beside its target and moves it along, frame by
 * frame. Show starts the animation, a timer of three seconds and the position loop. Hide plays the
 * way out, and Reset at its end clears the target and the flag that keeps the loop running.
 */
#include "Game/Restaurant/UI/Common/PropLockTips.h"

#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PropLockTips);

constexpr float HideDelay = 3;
constexpr Vec2 AdditionalPosOffset{-30, 230};

void PropLockTips::Show(int propId, Handle<UIObject> target) {
    if (!target || (_tipsIsShowing && target == _showTipsTarger)) return;
    _propId = propId;
    RefreshUI();
    // Stopped before the new target is set, because the end of a hide calls Reset, which would
    // clear that target again.
    Transition("Hide").Stop(false);
    _showTipsTarger = target;
    SetPos();
    SetVisible(true);
    Transition("Show").Play();
    _tipsIsShowing = true;
    _autoHideTipsTweener.Kill();
    _autoHideTipsTweener = Tween::Delay(HideDelay, [this] { Hide(); }, *this);
    UpdateTipsPosition().Detach();
}

void PropLockTips::RefreshUI() {
    int level = Config<ConsumablesConfig>().GetUnlockLevel(_propId);
    Need("TextTitle")->SetText(StringUtils::GetLocalizedString("UPGRADE_AVAILABLE", level));
}

void PropLockTips::SetPos() {
    SetPosition(_showTipsTarger->ToOther({}, *Parent()) + AdditionalPosOffset);
}

Task<> PropLockTips::UpdateTipsPosition() {
    // A loop already under way reads the new target by itself, so a second call can leave.
    if (std::exchange(_isUpdatePos, true)) co_return;
    while (_isUpdatePos) {
        if (IsVisible() && _showTipsTarger) SetPos();
        co_await NextFrame();
    }
}

void PropLockTips::Hide() {
    if (!std::exchange(_tipsIsShowing, false)) return;
    _autoHideTipsTweener.Kill();
    Transition("Show").Stop(false);
    Transition("Hide").Play([this] { Reset(); });
}

void PropLockTips::Reset() {
    _autoHideTipsTweener.Kill();
    SetVisible(false);
    _showTipsTarger = nullptr;
    _tipsIsShowing = _isUpdatePos = false;
}

}  // namespace Game
