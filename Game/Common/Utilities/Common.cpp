/*
 * Builds short scale animations and timed calls out of tweens. A scale animation is a list of
 * steps that PlaySteps chains into one sequence, tied to the object's life. Timed calls run free,
 * with an optional id to reach them by, or end with the object they are linked to. The shakes, the
 * breathing and the counting text first kill the tweens of their object, so that two of them don't
 * write the same value in turn; the other animations leave running tweens alone.
 */
#include "Game/Common/Utilities/Common.h"

namespace Game {
namespace {

struct ScaleStep {
    Vec3 Scale;
    float Seconds;
    ScaleStep(float scale, float seconds) : Scale{scale, scale, scale}, Seconds(seconds) {}
    ScaleStep(Vec3 scale, float seconds) : Scale(scale), Seconds(seconds) {}
};

void PlaySteps(const Handle<SceneObject>& object, const std::vector<ScaleStep>& steps, Ease ease, Callback cb = {}) {
    // Without an object cb is dropped too, so nothing may depend on its being called.
    if (!object) return;
    Sequence sequence(object.Life());
    for (const ScaleStep& step : steps) {
        // The ease shapes each step by itself, not the sequence as a whole.
        sequence.Append(Tween::To<Vec3>(
                            object.Life(), [object] { return object->LocalScale(); },
                            [object](Vec3 scale) { object->SetLocalScale(scale); }, step.Scale, step.Seconds)
                            .SetEase(ease));
    }
    sequence.Start().OnComplete(std::move(cb));
}

}  // namespace

Tween Common::DelayCall(float delayTime, Callback cb, const std::string& id) {
    Tween call = Tween::Delay(delayTime, std::move(cb));
    return id.empty() ? call : call.SetId(id);
}
Tween Common::DelayCallLinkObj(LifeId obj, float delayTime, Callback cb) {
    return DelayCallLinkObj(obj, delayTime, 1, std::move(cb));
}
// The callback comes once, after all the loops: a delay of 2 with 3 loops calls it after 6
// seconds. For an object that is gone the tween is empty and cb is dropped.
Tween Common::DelayCallLinkObj(LifeId obj, float delayTime, int loopTime, Callback cb) {
    if (!obj.IsAlive()) return {};
    return Tween::Delay(delayTime, nullptr, obj).SetLoops(loopTime).OnComplete(std::move(cb));
}

Tween Common::DelayCallWithPerCall(float delayTime, Callback cb, std::function<void(int)> update,
                                   const std::string& id) {
    Sequence sequence;
    // With 3.5 this is 3: update gets 2 after one second and 1 after two, and the last wait takes
    // the remaining 1.5.
    int seconds = static_cast<int>(delayTime);
    for (int passed = 1; passed < seconds; ++passed) {
        sequence.Wait(1);
        if (update) sequence.Call([update, left = seconds - passed] { update(left); });
    }
    // Below one second seconds is 0, and without the max the wait would be one second too long.
    sequence.Wait(delayTime - static_cast<float>(std::max(seconds - 1, 0)));
    Tween call = sequence.Start().OnComplete(std::move(cb));
    return id.empty() ? call : call.SetId(id);
}

Tween Common::OneSecondUpdate(double startValue, const Handle<SceneObject>& trans, std::function<void(double)> update) {
    if (!trans) return {};
    // The lambda counts down in its own copy of startValue. From 10 it reports 9, 8 and so on, and
    // it passes zero into negative values if nobody kills it.
    return Tween::Delay(1, nullptr, trans.Life()).SetLoops(-1).OnLoop([=]() mutable {
        --startValue;
        if (update) update(startValue);
    });
}

void Common::ShowNormalScaleShake(const Handle<SceneObject>& trans, Callback cb) {
    PlaySteps(trans, {{0.95f, 0.1f}, {1.02f, 0.1f}, {1, 0.1f}}, DefaultEase, std::move(cb));
}
void Common::PlayReviveAnimation(const Handle<SceneObject>& trans, Callback cb) {
    PlaySteps(trans, {{1.04f, 0.1f}, {0, 0.2f}}, Ease::Linear, std::move(cb));
}
void Common::PlayOpenAnimation(const Handle<SceneObject>& trans, Callback cb) {
    PlaySteps(trans, {{1.05f, 0.2f}, {0.9f, 0.1f}, {1.02f, 0.08f}, {1, 0.07f}}, Ease::Linear, std::move(cb));
}
void Common::DOShake(const Handle<SceneObject>& trans, Callback cb) {
    Tween::KillAllOf(trans.Life());
    PlaySteps(trans, {{2, 0.2f}, {0.85f, 0.1f}, {1.2f, 0.08f}, {1, 0.07f}}, Ease::Linear, std::move(cb));
}
void Common::DOCustomShake(const Handle<SceneObject>& trans, float scale, float time, Callback cb) {
    Tween::KillAllOf(trans.Life());
    // The swings after the first are 0.3 of its size. A scale of 1.5 gives 0.15, so the object
    // goes to 1.5, 0.85, 1.15 and back to 1; the four shares of time add up to the whole.
    float rest = (scale - 1) * 0.3f;
    PlaySteps(trans, {{scale, 0.5f * time}, {1 - rest, 0.36f * time}, {1 + rest, 0.07f * time}, {1, 0.07f * time}},
              Ease::Linear, std::move(cb));
}

Tween Common::PlayTransBreathingAnim(const Handle<SceneObject>& trans, float targetScale, float time,
                                     float originScale) {
    if (!trans) return {};
    Tween::KillAllOf(trans.Life());
    // Starts from originScale whatever the scale is now, so a breath that was interrupted leaves
    // no trace in the next one.
    return Tween::FromTo<float>(trans.Life(), originScale, targetScale, time,
                                [trans](float scale) { trans->SetLocalScale(scale); })
        .SetEase(Ease::Linear)
        .SetLoops(-1, true);
}

void Common::DoElastic(const Handle<SceneObject>& trans) {
    if (!trans) return;
    // Read once, before the first step, and restored by the last. An object at scale 2 is first
    // squashed to 2.14 by 1.86.
    Vec3 normal = trans->LocalScale();
    PlaySteps(trans,
              {{normal * Vec3{1.07f, 0.93f, 1}, 0.05f},
               {normal * Vec3{0.95f, 1.05f, 1}, 0.05f},
               {normal * Vec3{1.02f, 0.98f, 1}, 0.05f},
               {normal, 0.05f}},
              DefaultEase);
}

void Common::DynamicChangeValue(const Handle<CanvasText>& textComp, int startValue, int endValue, float time) {
    if (!textComp) return;
    Tween::KillAllOf(textComp.Life());
    Tween::FromTo<int>(textComp.Life(), startValue, endValue, time, [textComp](int now) {
        textComp->Text = std::to_string(now);
    }).SetEase(Ease::QuartOut);
}

}  // namespace Game
