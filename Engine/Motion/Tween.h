// Motion over time for scene objects, windows, materials and plain numbers, one engine for all of it. A tween belongs to
// a target and ends silently with it. A new tween never replaces an old one: kill that first.
//
//     Tween::FromTo<float>(button, 0.5f, 1, 0.3f, [button](float s) { button->SetScale(s); }).SetEase(Ease::BackOut);
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/Task.h"
#include "Engine/Core/Value.h"

namespace Engine {

ENUM(Ease, Linear, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn,
     QuartOut, QuartInOut, QuintIn, QuintOut, QuintInOut, ExpoIn, ExpoOut, ExpoInOut, CircIn, CircOut, CircInOut, BackIn,
     BackOut, BackInOut, ElasticIn, ElasticOut, ElasticInOut, BounceIn, BounceOut, BounceInOut)
inline constexpr Ease DefaultEase = Ease::QuadOut;
float Apply(Ease ease, float ratio);

// An authored curve of keys, smooth between them.
struct Curve {
    struct Key {
        float Time = 0, Value = 0, InSlope = 0, OutSlope = 0;
        RECORD(Key, Time, Value, InSlope, OutSlope)
    };
    std::vector<Key> Keys;
    float At(float time) const;
    RECORD(Curve, Keys)
};

class TweenState;

// Refers to a running tween or sequence; harmless after its end. The setters return the tween, so that they chain; they
// are meant for the call that creates it.
class Tween {
public:
    Tween() = default;

    // Moves a value from what `get` answers when the tween really starts, or from a fixed start, to the end. T is int,
    // int64_t, float, double, Vec2, Vec3 or Color.
    template <class T>
    static Tween To(LifeId target, std::function<T()> get, std::function<void(T)> set, T to, float seconds);
    template <class T>
    static Tween FromTo(LifeId target, T from, T to, float seconds, std::function<void(T)> set);
    // Calls the action after the delay; killed with complete it runs at once.
    static Tween Delay(float seconds, std::function<void()> action, LifeId target = {});

    Tween& SetEase(Ease ease);
    Tween& SetCurve(Curve curve);
    Tween& SetDelay(float seconds);
    Tween& SetLoops(int count, bool yoyo = false);  // -1: endless
    Tween& SetRelative();                           // the end value is added to the start
    Tween& SetUnscaled();
    Tween& SetId(Value id);      // a text or an int
    Tween& SetTarget(LifeId target);
    Tween& SetData(Value data);
    Tween& OnStart(std::function<void()> call);
    Tween& OnStep(std::function<void()> call);      // after each new value
    Tween& OnLoop(std::function<void()> call);
    Tween& OnComplete(std::function<void()> call);  // after the last step, once; never after a kill

    bool IsActive() const;
    bool IsPaused() const;
    void Pause();
    void Play();
    void SetSpeed(float speed);
    // The value stays where it is and nothing is called; with complete the end value is set and the callbacks run
    // inside this call (an endless tween is only killed). Whoever awaits it goes on either way.
    void Kill(bool complete = false);
    Task<> WaitForEnd() const;

    static void KillAllOf(LifeId target, bool complete = false);
    static void KillById(const Value& id, bool complete = false);
    static void PauseAllOf(LifeId target);
    static void PauseById(const Value& id);
    static void PauseAll();
    static void PlayAllOf(LifeId target);
    static void PlayById(const Value& id);
    static void KillAll();
    static int ActiveCount();

private:
    friend class Sequence;
    friend class TweenLoop;
    explicit Tween(std::shared_ptr<TweenState> state) : _state(std::move(state)) {}
    std::shared_ptr<TweenState> _state;
};

// Tweens and calls one after the other or side by side. Use it as a Tween from then on.
class Sequence {
public:
    explicit Sequence(LifeId target = {});
    Sequence& Append(Tween tween);
    Sequence& Join(Tween tween);  // beside the one that was appended last
    Sequence& Insert(float atSeconds, Tween tween);
    Sequence& Wait(float seconds);
    Sequence& Call(std::function<void()> action);
    Sequence& CallAt(float atSeconds, std::function<void()> action);
    Tween Start();

private:
    std::shared_ptr<TweenState> _state;
};

// A smooth line through points, walked with even speed by a ratio from 0 to 1.
class SmoothPath {
public:
    explicit SmoothPath(std::vector<Vec3> points, int resolution = 10);
    Vec3 At(float ratio) const;
    float Length() const;

private:
    std::vector<Vec3> _points, _samples;
    std::vector<float> _distances;
};

// Random offsets that fade out; the caller returns to rest when it completes.
Tween Shake(LifeId target, float seconds, float strength, int vibrato, float randomness, std::function<void(Vec3)> set);

}  // namespace Engine
