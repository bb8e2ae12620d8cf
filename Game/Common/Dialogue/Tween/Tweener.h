// Animates the looks of story actors. One tweener drives one value: a new run first completes the one before it. The
// first step happens inside the call, all others at the end of frames.
//
//     co_await _fade.RunAsync(FloatTween(0, 1, 0.3f, set));
#pragma once

#include "Engine/Core/Math.h"
#include "Game/Common/Dialogue/Async/CancellationToken.h"
#include "Game/Common/Dialogue/Tween/EasingFunctions.h"

namespace Game {

// What all tween values have in common.
struct TweenTiming {
    float TweenDuration = 0;
    Game::EasingType EasingType = Game::EasingType::Linear;
    bool TimeScaleIgnored = false;
    LifeId Target;  // without it the tween ends; none: it always may go on
    bool TargetAlive() const { return !Target.IsSet() || Target.IsAlive(); }
};

struct FloatTween : TweenTiming {
    FloatTween() = default;
    FloatTween(float from, float to, float time, std::function<void(float)> onTween, bool ignoreTimeScale = false,
               Game::EasingType easingType = {}, LifeId target = {})
        : TweenTiming{time, easingType, ignoreTimeScale, target},
          StartValue(from),
          TargetValue(to),
          OnTween(std::move(onTween)) {}

    float StartValue = 0, TargetValue = 0;
    std::function<void(float)> OnTween;

    bool TargetValid() const { return OnTween && TargetAlive(); }
    void TweenValue(float tweenPercent) const;
};

ENUM(ColorTweenMode, All, RGB, Alpha)

struct ColorTween : TweenTiming {
    ColorTween() = default;
    ColorTween(Color from, Color to, ColorTweenMode mode, float time, std::function<void(Color)> onTween,
               bool ignoreTimeScale = false, Game::EasingType easingType = {}, LifeId target = {})
        : TweenTiming{time, easingType, ignoreTimeScale, target},
          StartColor(from),
          TargetColor(to),
          TweenMode(mode),
          OnTween(std::move(onTween)) {}

    Color StartColor, TargetColor;
    ColorTweenMode TweenMode = ColorTweenMode::All;  // the other channels stay those of the start
    std::function<void(Color)> OnTween;

    bool TargetValid() const { return OnTween && TargetAlive(); }
    void TweenValue(float tweenPercent) const;
};

template <class T>
class Tweener : public Object {
public:
    explicit Tweener(Callback onCompleted = {}) : _onCompleted(std::move(onCompleted)) {}

    T TweenValue;
    bool Running() const { return _running; }

    // Ends with the run, however that ends: also when it was stopped or another one took its place.
    Task<> RunAsync(T tweenValue, CancellationToken token = {}) {
        TweenValue = std::move(tweenValue);
        return RunAsync(std::move(token));
    }
    Task<> RunAsync(CancellationToken token = {});
    void Stop();               // the value stays where it is; nothing is called
    void CompleteInstantly();  // the last value, then the completion

private:
    void PerformTween();
    Callback _onCompleted;
    float _elapsedTime = 0;
    uint32_t _lastRun = 0;
    bool _running = false;
};

extern template class Tweener<FloatTween>;
extern template class Tweener<ColorTween>;

}  // namespace Game
