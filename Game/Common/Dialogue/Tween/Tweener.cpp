/*
 * Moves a float or a colour along an easing curve, one step per frame, and hands each step to the
 * tween's own OnTween. RunAsync drives the loop, PerformTween adds the frame's time and turns it
 * into a share of the duration, and the tween value computes the result. The run number ties a
 * waiting loop to its tweener: once Stop or a newer run has raised it, the older loop ends
 * silently.
 */
#include "Game/Common/Dialogue/Tween/Tweener.h"

#include "Engine/Core/Frame.h"

namespace Game {

void FloatTween::TweenValue(float tweenPercent) const {
    if (TargetValid()) OnTween(EasingFunctions::Tween(EasingType, StartValue, TargetValue, tweenPercent));
}

void ColorTween::TweenValue(float tweenPercent) const {
    if (!TargetValid()) return;
    auto move = [&](float from, float to) { return EasingFunctions::Tween(EasingType, from, to, tweenPercent); };
    Color color = StartColor;
    if (TweenMode != ColorTweenMode::Alpha) {
        color.R = move(StartColor.R, TargetColor.R);
        color.G = move(StartColor.G, TargetColor.G);
        color.B = move(StartColor.B, TargetColor.B);
    }
    if (TweenMode != ColorTweenMode::RGB) color.A = move(StartColor.A, TargetColor.A);
    OnTween(color);
}

template <class T>
void Tweener<T>::Stop() {
    // A loop that waits for the end of the frame finds another number when it wakes and leaves
    // without a completion.
    ++_lastRun;
    _running = false;
}

template <class T>
void Tweener<T>::CompleteInstantly() {
    Stop();
    TweenValue.TweenValue(1);
    if (_onCompleted) _onCompleted();
}

template <class T>
void Tweener<T>::PerformTween() {
    _elapsedTime += static_cast<float>(TweenValue.TimeScaleIgnored ? Clock::UnscaledDeltaTime() : Clock::DeltaTime());
    TweenValue.TweenValue(std::clamp(_elapsedTime / TweenValue.TweenDuration, 0.0f, 1.0f));
}

template <class T>
Task<> Tweener<T>::RunAsync(CancellationToken token) {
    if (_running) CompleteInstantly();
    _running = true;
    _elapsedTime = 0;
    const uint32_t run = ++_lastRun;
    // Handled before the loop, since PerformTween divides by the duration.
    if (TweenValue.TweenDuration <= 0) {
        CompleteInstantly();
        co_return;
    }
    // The step that passes the duration is clamped to 1, so the end value is reached: with 0.3
    // seconds and frames of 0.125, the third step stands at 0.375 and counts as 1. A target that
    // is lost ends the loop too.
    while (!token.CancellationRequested() && TweenValue.TargetValid() && _elapsedTime <= TweenValue.TweenDuration) {
        PerformTween();
        co_await FrameEnd();
        if (_lastRun != run) co_return;
    }
    if (token.CancelASAP()) co_return;  // it still counts as running: the next run completes it first
    if (token.CancelLazy()) {
        CompleteInstantly();
    } else {
        _running = false;
        if (_onCompleted) _onCompleted();
    }
}

// The method bodies are visible only here, so another tween type needs its line here and its
// extern line in the header.
template class Tweener<FloatTween>;
template class Tweener<ColorTween>;

}  // namespace Game
