// Small animations and timed calls that many features share. The animations do nothing for an absent object; one that
// is interrupted, by another or by the object's end, never calls back.
//
//     Common::DelayCallLinkObj(this, 2, [this] { Hide(); });
#pragma once

#include <string>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Engine.h"

namespace Game::Common {

// Game time. Kill the tween, or all of that id, to cancel the call. It outlives windows and scenes: let it hold
// handles, or link it to an object, without which it isn't made.
Tween DelayCall(float delayTime, Callback cb, const std::string& id = {});
Tween DelayCallLinkObj(LifeId obj, float delayTime, Callback cb);
Tween DelayCallLinkObj(LifeId obj, float delayTime, int loopTime, Callback cb);  // after that many delays
// On the way update gets the seconds that are left, rounded down, after each second but the last one.
Tween DelayCallWithPerCall(float delayTime, Callback cb, std::function<void(int)> update, const std::string& id = {});
// Every second until it is killed: one less than before.
Tween OneSecondUpdate(double startValue, const Handle<SceneObject>& trans, std::function<void(double)> update);

inline void CancelAllTween() {
    Tween::KillAll();
}
inline void PauseAll() {  // each goes on when it is played
    Tween::PauseAll();
}
inline void KillByTargetOrId(LifeId target, bool complete = false) {
    Tween::KillAllOf(target, complete);
}
inline void KillByTargetOrId(const std::string& id, bool complete = false) {
    Tween::KillById(id, complete);
}
inline void PlayByTargetOrId(LifeId target) {
    Tween::PlayAllOf(target);
}
inline void PlayByTargetOrId(const std::string& id) {
    Tween::PlayById(id);
}
inline void PauseByTargetOrId(LifeId target) {
    Tween::PauseAllOf(target);
}
inline void PauseByTargetOrId(const std::string& id) {
    Tween::PauseById(id);
}

// These work on an object whose normal scale is 1, and leave it there; the revive animation leaves it invisibly small.
void ShowNormalScaleShake(const Handle<SceneObject>& trans, Callback cb = {});
void PlayReviveAnimation(const Handle<SceneObject>& trans, Callback cb = {});
void PlayOpenAnimation(const Handle<SceneObject>& trans, Callback cb = {});
// Instead of whatever else moves the object
void DOShake(const Handle<SceneObject>& trans, Callback cb = {});
void DOCustomShake(const Handle<SceneObject>& trans, float scale, float time, Callback cb = {});
Tween PlayTransBreathingAnim(const Handle<SceneObject>& trans, float targetScale = 1.1f, float time = 0.6f,
                             float originScale = 1);  // until it is killed

void DoElastic(const Handle<SceneObject>& trans);  // a short squash around the scale that it has

// Counts in a text, fast at first. A new count replaces the one before.
void DynamicChangeValue(const Handle<CanvasText>& textComp, int startValue, int endValue, float time);

}  // namespace Game::Common
