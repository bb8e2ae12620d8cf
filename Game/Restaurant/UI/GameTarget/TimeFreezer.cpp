/*
 * Drives two displays of a level's time. The first shows a freeze: Initialize stores the callback
 * and first figure, ShowFreezing makes it visible, and messages then carry the remaining seconds
 * until zero hides it and runs the callback. The second polls the level each frame and shows a
 * warning during its last seconds. They share no state; both get their figures from the level.
 */
#include "Game/Restaurant/UI/GameTarget/TimeFreezer.h"

#include <cmath>
#include <string>
#include <utility>

#include "Engine/Motion/Tween.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

REGISTER_CLASS(TimeFreezer);
REGISTER_CLASS(InsufficientTimeTips);

namespace {

constexpr float LastSeconds = 10;

std::string WholeSeconds(float seconds) {
    // Rounds down, so 3.9 reads 3 and the last second of a freeze already reads 0.
    return std::to_string(static_cast<int>(std::floor(seconds)));
}

Tween Fade(const Handle<CanvasImage>& image, float from, float to, float seconds) {
    // An older fade of the same image would go on writing Tint against the new one.
    Tween::KillAllOf(image.Life());
    return Tween::FromTo<float>(image.Life(), from, to, seconds,
                                [image](float alpha) { image->Tint = White.WithAlpha(alpha); });
}

}  // namespace

void TimeFreezer::OnEnable() {
    Messages().RegisterMessage(MessageKey::LevelStatistics_FreezingTimeChange, this, &TimeFreezer::UpdateValue);
}
void TimeFreezer::OnDisable() {
    Messages().RemoveMessage(MessageKey::LevelStatistics_FreezingTimeChange, this, &TimeFreezer::UpdateValue);
}

void TimeFreezer::Initialize(float seconds, Callback callBack) {
    _callBack = std::move(callBack);
    LeftTime->Text = WholeSeconds(seconds);
}

void TimeFreezer::ShowFreezing(bool isForce) {
    GetObject().SetActive(true);
    // Forced, the full state stands at once without the frost over the scene; otherwise the figure
    // waits until the ring has filled.
    TimeNode->SetActive(isForce);
    Tween::KillAllOf(Bg.Life());
    if (isForce) {
        Icon->Tint = White;
        Bg->FillAmount = 1;
        return;
    }
    Fade(Icon, 0, 1, 0.3f);
    Tween::FromTo<float>(Bg.Life(), 0, 1, 0.3f, [ring = Bg](float share) {
        ring->FillAmount = share;
    }).OnComplete([node = TimeNode] { TrySetActive(node, true); });
    ShowSceneEffect().Detach();
}

void TimeFreezer::UpdateValue(float seconds) {
    LeftTime->Text = WholeSeconds(seconds);
    if (seconds <= 0) HideEffect();
}

void TimeFreezer::HideEffect() {
    Tween::KillAllOf(Icon.Life());
    Tween::KillAllOf(Bg.Life());
    Icon->Tint = White.WithAlpha(0);
    Bg->FillAmount = 0;
    TimeNode->SetActive(false);
    // Emptied before the call, so that the callback runs once even if it leads back here.
    if (Callback ended = std::exchange(_callBack, nullptr)) ended();
    GetObject().SetActive(false);
    // Starts from the present alpha, so a fade-in cut short doesn't jump.
    if (_sceneEffect) Fade(_sceneEffect, _sceneEffect->Tint.A, 0, 0.4f);
}

Task<> TimeFreezer::ShowSceneEffect() {
    if (!_sceneEffect) {
        Handle<SceneObject> frost = co_await AssetsManager::Instance().LoadAndInstanceAsync(
            "Assets/Game/Restaurants/Common/Prefabs/Effect_TimeFreezing", SceneObject::FindActive("Canvas/Medium"));
        if (!frost) co_return;
        if (_sceneEffect)
            frost->Destroy();  // the next freeze was faster
        else
            _sceneEffect = frost->GetInChildren<CanvasImage>(true);
        // Invisible from the start, because the freeze may have ended during loading and no fade
        // would follow.
        _sceneEffect->Tint = White.WithAlpha(0);
        if (!GetObject().IsActive()) co_return;  // over already
    }
    Fade(_sceneEffect, 0, 1, 0.8f);
}

void InsufficientTimeTips::Initialize() {
    _isCanShowTips = Level()->LevelInfo()->SideGoalType() == SideGoal::Time;
}

void InsufficientTimeTips::OnUpdate() {
    if (!_isCanShowTips || !Level()) return;
    bool show = IsNeedShow();
    // The object is touched only when the answer changes, not every frame.
    if (show == _isShowing) return;
    _isShowing = show;
    Tips->GetObject().SetActive(show);
}

bool InsufficientTimeTips::IsNeedShow() {
    Handle<LevelManager> level = Level();
    float seconds = level->RemainingTime();
    if (seconds > LastSeconds || seconds <= 0 || level->LevelStatistics->IsFreezingTime()) return false;
    std::vector<int> thresholds = level->LevelInfo()->LevelGoalValue();
    // Reaching the last threshold switches the warning off until the next Initialize: with goals
    // 100, 200 and 300, a value of 300 ends it.
    if (thresholds.empty() || level->GetCurLevelGoal() >= static_cast<float>(thresholds.back())) _isCanShowTips = false;
    return _isCanShowTips;
}

}  // namespace Game
