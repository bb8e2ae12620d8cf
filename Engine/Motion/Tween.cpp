/*
 * Moves values, delayed calls and sequences on once a frame. Tween and Sequence are handles to a
 * shared TweenState, and TweenLoop steps the running ones in the Tweens phase. A state turns its
 * time into a loop and an eased ratio, which the derived class shows: a value goes to its setter,
 * a sequence passes the time on to its parts. Callbacks may start, end or complete tweens at any
 * point, so the stage is checked again after them, and ended states are released only when the
 * walk is over.
 */
#include "Engine/Motion/Tween.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Random.h"

namespace Engine {
namespace {

// Sums of frame times miss the time they stand for by a little.
constexpr double Tolerance = 1e-6;

template <class T>
T Mix(T from, T to, double ratio) {
    // The ends are returned as they are, so no rounding creeps into the final value.
    if (ratio == 0) return from;
    if (ratio == 1) return to;
    if constexpr (std::is_integral_v<T>) {
        using Limits = std::numeric_limits<T>;
        // Whole numbers go to the nearest one: from 0 to 10 at 0.26 gives 3.
        double value =
            std::nearbyint(static_cast<double>(from) + (static_cast<double>(to) - static_cast<double>(from)) * ratio);
        // An ease may overshoot, and casting a double beyond the type's range is undefined. The
        // comparison includes equality because the largest int64_t becomes 2^63 as a double, one
        // too many.
        if (value <= static_cast<double>(Limits::min())) return Limits::min();
        if (value >= static_cast<double>(Limits::max())) return Limits::max();
        return static_cast<T>(value);
    } else if constexpr (std::is_same_v<T, double>) {
        // Kept apart from Lerp below, which gets its ratio as a float.
        return from + (to - from) * ratio;
    } else {
        return Lerp(from, to, static_cast<float>(ratio));
    }
}

// Ids match as texts or as ints; one that reads as neither matches nothing, not even itself.
bool IsSameId(const Value& a, const Value& b) {
    if (auto text = a.As<std::string>()) return b.As<std::string>() && *text == *b.As<std::string>();
    if (auto number = a.As<int>()) return b.As<int>() && *number == *b.As<int>();
    return false;
}

void Call(const std::function<void()>& call) {
    if (call) call();
}

}  // namespace

// Time as a tween sees it: a delay, then its loops. Derived classes say what a ratio of one loop looks like.
class TweenState {
public:
    // What the setters change.
    double Seconds, Delay = 0, Speed = 1;
    // Below 0: without end.
    int Loops = 1;
    bool IsYoyo = false, IsRelative = false, IsUnscaled = false, IsPaused = false;
    Ease Easing = DefaultEase;
    Curve EasingCurve;
    LifeId Target;
    Value Id, Data;
    std::function<void()> Started, Stepped, Looped, Completed;

    // A part of a sequence gets its time from there.
    bool IsPart = false;
    // A plain pointer upwards, since the sequence owns its parts; its destructor clears it for
    // parts that a handle keeps alive longer.
    TweenState* Whole = nullptr;
    struct Part {
        double At;
        std::shared_ptr<TweenState> Tween;
    };
    // Sorted by At; equal times stay in the order of insertion.
    std::vector<Part> Parts;

    // NaN, infinite and tiny lengths become 0, which Run finishes without dividing.
    explicit TweenState(double seconds) : Seconds(std::isfinite(seconds) && seconds > 1e-4 ? seconds : 0) {}
    virtual ~TweenState() {
        for (Part& part : Parts) part.Tween->Whole = nullptr;
    }

    bool IsActive() const { return _stage == Stage::Active; }
    // One without end counts as a single loop. A delay of 0.5 and 3 loops of 2 seconds give 6.5;
    // Speed is left out.
    double Length() const { return Delay + Seconds * std::max(Loops, 1); }

    void Step() {
        if (IsPaused) return;
        // Nothing is added in the frame of its creation, as that frame's time passed before it
        // existed. The first step therefore shows the start.
        if (Frame::Number() > _born) _time += (IsUnscaled ? Clock::UnscaledDeltaTime() : Clock::DeltaTime()) * Speed;
        GoTo(_time);
    }

    // Goes on to a time since its creation, with all calls on the way.
    void GoTo(double time) {
        if (!IsActive()) return;
        // Checked before anything is shown, so the setter isn't called for a target that is gone.
        if (Target.IsSet() && !Target.IsAlive()) return Finish(Stage::Killed);
        // A tween whose callbacks fail is killed instead of failing again each frame.
        if (!Guarded("a tween", [&] { Run(time - Delay); })) Finish(Stage::Killed);
    }

    // Only shows what a sequence that runs backwards or begins anew passes; it can run again from there.
    void GoBackTo(double time) {
        // One that never began has shown nothing that would need taking back.
        if (!_begun || _stage == Stage::Killed || (Target.IsSet() && !Target.IsAlive())) return;
        time -= Delay;
        // Before its end an already completed part becomes active again, so going forward makes
        // its calls once more.
        if (time < Seconds * std::max(Loops, 1) - Tolerance) _stage = Stage::Active;
        double inside = std::clamp(time, 0.0, Seconds * std::max(Loops, 1));
        // With 3 loops of 2 seconds, time 5 is loop 2 at ratio 0.5. Time 6 would be loop 3, so it
        // is held at loop 2 with ratio 1.
        _loop = Seconds > 0 ? std::min(static_cast<int>(inside / Seconds), std::max(Loops, 1) - 1) : 0;
        if (!Guarded("a tween", [&] { Place(Eased(Seconds > 0 ? inside / Seconds - _loop : time > 0)); }))
            Finish(Stage::Killed);
        if (time < 0) _loop = 0;
    }

    // Jumps to the end of the last loop, beginning first if need be. The loops between are skipped
    // without their Looped calls. One without end has no last picture and is just killed.
    void Complete() {
        if (!IsActive()) return;
        if (Loops < 0 || (Target.IsSet() && !Target.IsAlive())) return Finish(Stage::Killed);
        // No longer active, so a callback that completes it again or steps it does nothing.
        _stage = Stage::Ending;
        Guarded("a tween", [&] {
            if (!Begin()) return;
            _loop = std::max(Loops, 1) - 1;
            if (!Show(1)) return;
            LoopEnded();
            // A callback above may have killed it; then Completed isn't called, and Finish below
            // changes nothing.
            if (_stage == Stage::Ending) Call(Completed);
        });
        Finish(Stage::Complete);
    }

    void Kill() { Finish(Stage::Killed); }

    Task<> WaitForEnd() {
        if (_stage >= Stage::Complete) return {};
        // Made only when somebody waits, and shared by all who do. Finish sets it after a kill as
        // well as after completion.
        if (!_end) _end.emplace();
        return _end->GetTask();
    }

    // Lets go of what the callbacks hold, the tween itself perhaps.
    virtual void Release() {
        Started = Stepped = Looped = Completed = nullptr;
        for (Part& part : Parts) part.Tween->Release();
    }

protected:
    // The order matters: everything from Complete on counts as ended, while Ending still shows and
    // calls.
    enum class Stage { Active, Ending, Complete, Killed };

    // Hooks for derived classes. ReadStart comes once, after the delay; Place with each picture;
    // LoopEnded after the last picture of a loop; BeginLoop before the first picture of the next.
    virtual void ReadStart() {}
    virtual void Place(double /*eased*/) {}
    virtual void LoopEnded() {}
    virtual void BeginLoop() {}
    bool HasEnded() const { return _stage >= Stage::Complete; }

private:
    // Each step answers whether the tween still goes on: its callbacks may have ended it.
    bool Begin() {
        if (_begun) return true;
        // Set before the calls, so a Started that completes the tween doesn't begin it a second
        // time.
        _begun = true;
        ReadStart();
        Call(Started);
        return !HasEnded();
    }
    bool Show(double ratio) {
        if (std::exchange(_beginsLoop, false)) BeginLoop();
        // Every second yoyo loop runs backwards: a ratio of 0.25 becomes 0.75 and is eased after
        // that.
        Place(Eased(IsYoyo && _loop % 2 == 1 ? 1 - ratio : ratio));
        if (!HasEnded()) Call(Stepped);
        return !HasEnded();
    }
    double Eased(double ratio) const {
        // A curve with keys wins over the named ease. Linear skips Apply and so keeps the
        // precision of a double, which sequences use for their time.
        if (!EasingCurve.Keys.empty()) return EasingCurve.At(static_cast<float>(ratio));
        return Easing == Ease::Linear ? ratio : Apply(Easing, static_cast<float>(ratio));
    }

    void Run(double time) {
        // The time counts from the end of the delay, so a negative one means still waiting.
        if (time < -Tolerance || !Begin()) return;
        // Each loop that a long frame passed is ended with its own calls. With 3 loops of 1 second
        // and time 2.5, loops 0 and 1 end here and the last line shows loop 2 at 0.5.
        while (time - _loop * Seconds >= Seconds - Tolerance) {
            if (!Show(1)) return;
            LoopEnded();
            if (IsActive()) Call(Looped);
            if (!IsActive()) return;
            ++_loop;
            if (Loops >= 0 && _loop >= Loops) {
                // Set before Completed, so completing the tween from that call doesn't repeat it.
                _stage = Stage::Ending;
                Call(Completed);
                return Finish(Stage::Complete);
            }
            // Left for the next Show, so the rewind doesn't wipe out the end picture. With a
            // length of 0 the return below allows one loop a frame; an endless tween would never
            // leave otherwise.
            _beginsLoop = true;
            // The end of a loop stays for this frame's picture.
            if (Seconds == 0 || time - _loop * Seconds <= Tolerance) return;
        }
        // The tolerance can let a time slightly below 0 through, which is lifted to 0. A length of
        // 0 always returns inside the loop above, so nothing is divided by it.
        Show(std::max(time / Seconds - _loop, 0.0));
    }

    void Finish(Stage stage) {
        // The first ending counts; a later kill can't turn a completed tween into a killed one.
        if (HasEnded()) return;
        _stage = stage;
        for (Part& part : Parts) part.Tween->Finish(stage);
        // Taken out before it is set, so code that runs on Set finds no source still pending.
        if (auto end = std::exchange(_end, {})) end->Set();
    }

    Stage _stage = Stage::Active;
    bool _begun = false, _beginsLoop = false;
    int _loop = 0;  // how many have ended
    double _time = 0;
    // The frame it was created in; Step adds no time until a later one.
    uint64_t _born = Frame::Number();
    std::optional<TaskSource<>> _end;
};

namespace {

template <class T>
class ValueTween final : public TweenState {
public:
    ValueTween(std::function<T()> get, std::function<void(T)> set, T from, T to, float seconds)
        : TweenState(seconds), _get(std::move(get)), _set(std::move(set)), _from(from), _to(to) {}

    void Release() override {
        TweenState::Release();
        _get = nullptr;
        _set = nullptr;
    }

protected:
    void ReadStart() override {
        // Read when the tween begins, not when it is created, so it starts from where the value is
        // after the delay. FromTo passes no getter and keeps its own start.
        if (_get) _from = _get();
        // From 3 with a relative 5 ends at 8.
        if (IsRelative) _to = _from + _to;
    }
    void Place(double eased) override { _set(Mix(_from, _to, eased)); }

private:
    std::function<T()> _get;
    std::function<void(T)> _set;
    T _from, _to;
};

// Its length is the waiting time and it shows nothing on the way. The action runs as a loop ends,
// so completing it early still runs the action, and killing it doesn't.
class DelayedCall final : public TweenState {
public:
    DelayedCall(float seconds, std::function<void()> action) : TweenState(seconds), _action(std::move(action)) {}
    void Release() override {
        TweenState::Release();
        _action = nullptr;
    }

protected:
    void LoopEnded() override { Call(_action); }

private:
    std::function<void()> _action;
};

// A tween whose value is a time: Place turns the ratio into a position in seconds and brings each
// part there.
class SequenceState final : public TweenState {
public:
    explicit SequenceState(LifeId target) : TweenState(0) {
        Target = target;
        // Any other ease would bend the time of all its parts.
        Easing = Ease::Linear;
    }

    void Insert(double at, std::shared_ptr<TweenState> tween) {
        // A tween can be part of one sequence only, as it takes its time from a single place.
        if (!tween || tween->IsPart || tween.get() == this) return;
        if (tween->Loops < 0) tween->Loops = 1;  // what comes after it would never be reached
        // From now on TweenLoop no longer steps it and drops it from its list at the next walk.
        tween->IsPart = true;
        tween->Whole = this;
        LastStart = std::max(at, 0.0);
        // The length is taken now, so a delay or loops set on the part afterwards don't make the
        // sequence longer.
        Seconds = std::max(Seconds, LastStart + tween->Length());
        auto later = std::find_if(Parts.begin(), Parts.end(), [&](const Part& part) { return part.At > LastStart; });
        Parts.insert(later, {LastStart, std::move(tween)});
    }

    double LastStart = 0;
    bool IsStarted = false;

protected:
    void Place(double eased) override {
        double position = eased * Seconds;
        // Stored before the parts run, so the next call compares with this position.
        double before = std::exchange(_position, position);
        if (position >= before) {
            // Size and stage are read anew each time, as a part's callback may add parts or end
            // the sequence. Parts not reached yet stay untouched.
            for (size_t i = 0; i < Parts.size() && !HasEnded() && Parts[i].At <= position + Tolerance; ++i)
                Parts[i].Tween->GoTo(position - Parts[i].At);
        } else {
            GoBack(position);
        }
    }
    void BeginLoop() override {
        // A yoyo loop returns through Place with falling positions and needs no jump back.
        if (IsYoyo) return;
        // Before the start of any part, so even calls without length become active again.
        GoBack(-1);
        _position = 0;
    }

private:
    void GoBack(double position) {
        // Last to first, so when several parts set the same value, the earliest has the final
        // word.
        for (size_t i = Parts.size(); i-- > 0;) Parts[i].Tween->GoBackTo(position - Parts[i].At);
    }
    double _position = 0;
};

}  // namespace

// All running tweens. Callbacks may start and end any of them: ended ones keep their place until the walk is over.
class TweenLoop {
public:
    static TweenLoop& Get() {
        // Never deleted, so it is still there for destructors that run at the program's end.
        static TweenLoop& loop = *new TweenLoop;
        return loop;
    }

    Tween Add(std::shared_ptr<TweenState> state, LifeId target) {
        state->Target = target;
        _running.push_back(state);
        return Tween(std::move(state));
    }

    void Step() {
        size_t before = _running.size();
        // Walks by index up to a fixed count, since callbacks may add to the list and make it
        // move.
        StepRange(0, before);
        // Those that callbacks started meanwhile show their start in this frame's picture already.
        size_t fresh = _running.size();
        // Their time is still 0, so only the start is shown. Those without any length wait for the
        // next frame, as do tweens started during this pass.
        for (size_t i = before; i < fresh; ++i)
            if (_running[i]->Length() > 0) StepRange(i, i + 1);
        size_t kept = 0;
        for (size_t i = 0; i < _running.size(); ++i) {
            // Parts leave too, as their sequence holds them now. The rest move up and keep their
            // order.
            if (!_running[i]->IsPart && _running[i]->IsActive()) {
                if (kept != i) _running[kept] = std::move(_running[i]);
                ++kept;
            } else {
                _ended.push_back(std::move(_running[i]));
            }
        }
        _running.resize(kept);
        // Only after the list is whole again: letting go of callbacks can run destructors that
        // start or end tweens. Parts are released by their sequence.
        for (size_t i = 0; i < _ended.size(); ++i)
            if (!_ended[i]->IsPart) _ended[i]->Release();
        _ended.clear();
    }

    // Calls the action with each active tween that fits, parts of sequences included.
    template <class Fits, class Action>
    void ForEach(Fits fits, Action action) {
        // Tweens that the action starts are not visited.
        size_t count = _running.size();
        for (size_t i = 0; i < count; ++i)
            if (!_running[i]->IsPart) Visit(_running[i], fits, action);
    }

private:
    void StepRange(size_t from, size_t to) {
        for (size_t i = from; i < to; ++i)
            if (!_running[i]->IsPart) _running[i]->Step();
    }
    template <class Fits, class Action>
    static void Visit(std::shared_ptr<TweenState> state, const Fits& fits, const Action& action) {
        if (!state->IsActive()) return;
        // A sequence that fits is handled as a whole, and its parts aren't visited one by one.
        if (fits(*state)) return action(*state);
        for (size_t i = 0; i < state->Parts.size(); ++i) Visit(state->Parts[i].Tween, fits, action);
    }

    std::vector<std::shared_ptr<TweenState>> _running, _ended;
};

namespace {

const PhaseHook g_stepTweens(Phase::Tweens, [] { TweenLoop::Get().Step(); });

auto BelongsTo(LifeId target) {
    // An unset target fits nothing, so it doesn't reach all tweens that have none.
    return [target](const TweenState& state) { return target.IsSet() && state.Target == target; };
}
auto HasId(const Value& id) {
    // Holds a reference, so it must not outlive the id it was made from.
    return [&id = id](const TweenState& state) { return IsSameId(state.Id, id); };
}
void Kill(TweenState& state, bool complete) {
    complete ? state.Complete() : state.Kill();
}
// A part can't stop alone: the time is that of the whole sequence.
TweenState& WholeOf(TweenState& state) {
    return state.Whole ? WholeOf(*state.Whole) : state;
}
void SetPaused(TweenState& state, bool paused) {
    // Only the outermost flag counts: Step reads it, while parts are moved by GoTo, which doesn't.
    WholeOf(state).IsPaused = paused;
}

}  // namespace

template <class T>
Tween Tween::To(LifeId target, std::function<T()> get, std::function<void(T)> set, T to, float seconds) {
    // T{} only fills the place until ReadStart asks the getter.
    return TweenLoop::Get().Add(std::make_shared<ValueTween<T>>(std::move(get), std::move(set), T{}, to, seconds),
                                target);
}
template <class T>
Tween Tween::FromTo(LifeId target, T from, T to, float seconds, std::function<void(T)> set) {
    return TweenLoop::Get().Add(
        std::make_shared<ValueTween<T>>(std::function<T()>(), std::move(set), from, to, seconds), target);
}
// The templates are defined in this file, so only the types listed here can be linked; a new one
// needs its own line.
#define ENGINE_TWEEN_OF(T)                                                                     \
    template Tween Tween::To<T>(LifeId, std::function<T()>, std::function<void(T)>, T, float); \
    template Tween Tween::FromTo<T>(LifeId, T, T, float, std::function<void(T)>);
ENGINE_TWEEN_OF(int)
ENGINE_TWEEN_OF(int64_t)
ENGINE_TWEEN_OF(float)
ENGINE_TWEEN_OF(double)
ENGINE_TWEEN_OF(Vec2)
ENGINE_TWEEN_OF(Vec3)
ENGINE_TWEEN_OF(Color)
#undef ENGINE_TWEEN_OF

Tween Tween::Delay(float seconds, std::function<void()> action, LifeId target) {
    return TweenLoop::Get().Add(std::make_shared<DelayedCall>(seconds, std::move(action)), target);
}

Tween& Tween::SetEase(Ease ease) {
    // An empty handle ignores this and the other setters, so chains work on it too.
    if (_state) _state->Easing = ease;
    return *this;
}
Tween& Tween::SetCurve(Curve curve) {
    if (_state) _state->EasingCurve = std::move(curve);
    return *this;
}
Tween& Tween::SetDelay(float seconds) {
    if (_state) _state->Delay = std::max(seconds, 0.0f);
    return *this;
}
Tween& Tween::SetLoops(int count, bool yoyo) {
    if (!_state) return *this;
    // 0 becomes one loop, and any negative count means without end.
    _state->Loops = count < 0 ? -1 : std::max(count, 1);
    _state->IsYoyo = yoyo;
    return *this;
}
Tween& Tween::SetRelative() {
    if (_state) _state->IsRelative = true;
    return *this;
}
Tween& Tween::SetUnscaled() {
    if (_state) _state->IsUnscaled = true;
    return *this;
}
Tween& Tween::SetId(Value id) {
    if (_state) _state->Id = std::move(id);
    return *this;
}
Tween& Tween::SetTarget(LifeId target) {
    if (_state) _state->Target = target;
    return *this;
}
Tween& Tween::SetData(Value data) {
    if (_state) _state->Data = std::move(data);
    return *this;
}
Tween& Tween::OnStart(std::function<void()> call) {
    if (_state) _state->Started = std::move(call);
    return *this;
}
Tween& Tween::OnStep(std::function<void()> call) {
    if (_state) _state->Stepped = std::move(call);
    return *this;
}
Tween& Tween::OnLoop(std::function<void()> call) {
    if (_state) _state->Looped = std::move(call);
    return *this;
}
Tween& Tween::OnComplete(std::function<void()> call) {
    if (_state) _state->Completed = std::move(call);
    return *this;
}

bool Tween::IsActive() const {
    return _state && _state->IsActive();
}
bool Tween::IsPaused() const {
    return IsActive() && WholeOf(*_state).IsPaused;
}
void Tween::Pause() {
    if (_state) SetPaused(*_state, true);
}
void Tween::Play() {
    if (_state) SetPaused(*_state, false);
}
void Tween::SetSpeed(float speed) {
    // At 0 it stands still; time never runs backwards. Step alone applies it, so it has no effect
    // on a part.
    if (_state) _state->Speed = std::max(speed, 0.0f);
}
void Tween::Kill(bool complete) {
    if (auto state = _state) Engine::Kill(*state, complete);  // a callback may let go of this very handle
}
Task<> Tween::WaitForEnd() const {
    return _state ? _state->WaitForEnd() : Task<>();
}

void Tween::KillAllOf(LifeId target, bool complete) {
    // Ends a sequence whole when its own target fits, otherwise just the parts that do.
    TweenLoop::Get().ForEach(BelongsTo(target), [&](TweenState& state) { Engine::Kill(state, complete); });
}
void Tween::KillById(const Value& id, bool complete) {
    TweenLoop::Get().ForEach(HasId(id), [&](TweenState& state) { Engine::Kill(state, complete); });
}
void Tween::PauseAllOf(LifeId target) {
    TweenLoop::Get().ForEach(BelongsTo(target), [](TweenState& state) { SetPaused(state, true); });
}
void Tween::PauseById(const Value& id) {
    TweenLoop::Get().ForEach(HasId(id), [](TweenState& state) { SetPaused(state, true); });
}
void Tween::PauseAll() {
    TweenLoop::Get().ForEach([](const TweenState&) { return true; }, [](TweenState& state) { SetPaused(state, true); });
}
void Tween::PlayAllOf(LifeId target) {
    TweenLoop::Get().ForEach(BelongsTo(target), [](TweenState& state) { SetPaused(state, false); });
}
void Tween::PlayById(const Value& id) {
    TweenLoop::Get().ForEach(HasId(id), [](TweenState& state) { SetPaused(state, false); });
}
void Tween::KillAll() {
    TweenLoop::Get().ForEach([](const TweenState&) { return true; }, [](TweenState& state) { state.Kill(); });
}
int Tween::ActiveCount() {
    // A sequence counts as one, whatever its parts, and paused tweens count too.
    int count = 0;
    TweenLoop::Get().ForEach([](const TweenState&) { return true; }, [&](TweenState&) { ++count; });
    return count;
}

Sequence::Sequence(LifeId target) : _state(std::make_shared<SequenceState>(target)) {}

Sequence& Sequence::Append(Tween tween) {
    // The end includes waits: after 2 seconds of tweens and Wait(1) the next one begins at 3.
    return Insert(static_cast<float>(_state->Seconds), std::move(tween));
}
Sequence& Sequence::Join(Tween tween) {
    // Beside whatever was inserted last, a call included.
    return Insert(static_cast<float>(static_cast<SequenceState&>(*_state).LastStart), std::move(tween));
}
Sequence& Sequence::Insert(float atSeconds, Tween tween) {
    static_cast<SequenceState&>(*_state).Insert(atSeconds, std::move(tween._state));
    return *this;
}
Sequence& Sequence::Wait(float seconds) {
    _state->Seconds += std::max(seconds, 0.0f);
    return *this;
}
Sequence& Sequence::Call(std::function<void()> action) {
    return CallAt(static_cast<float>(_state->Seconds), std::move(action));
}
Sequence& Sequence::CallAt(float atSeconds, std::function<void()> action) {
    // Made without Tween::Delay, so it never enters the list of running tweens.
    static_cast<SequenceState&>(*_state).Insert(atSeconds, std::make_shared<DelayedCall>(0.0f, std::move(action)));
    return *this;
}
Tween Sequence::Start() {
    auto& state = static_cast<SequenceState&>(*_state);
    // A second start only gives another handle; adding the state twice would step it twice a
    // frame.
    if (std::exchange(state.IsStarted, true)) return Tween(_state);
    return TweenLoop::Get().Add(_state, state.Target);
}

Tween Shake(LifeId target, float seconds, float strength, int vibrato, float randomness,
            std::function<void(Vec3)> set) {
    // Each swing goes roughly against the one before, a little shorter.
    int swings = std::max(2, static_cast<int>(static_cast<float>(vibrato) * std::max(seconds, 0.0f)));
    std::vector<Vec3> offsets{{}};
    Random& random = Random::Shared();
    float angle = random.Range(0.0f, 360.0f);
    for (int i = 0; i < swings - 1; ++i) {
        // With 5 swings the reach is 1, 0.8, 0.6 and 0.4 of the strength; the fifth leads back to
        // the zero offset added at the end.
        float reach = strength * (1 - static_cast<float>(i) / static_cast<float>(swings));
        offsets.push_back({reach * std::cos(Radians(angle)), reach * std::sin(Radians(angle))});
        angle += 180 + random.Range(-randomness, randomness);
    }
    offsets.emplace_back();
    auto show = [offsets = std::move(offsets), set = std::move(set)](float ratio) {
        float place = ratio * static_cast<float>(offsets.size() - 1);
        // At ratio 1 the place is the last offset, which has no next one, so the last pair is used
        // with a share of 1.
        size_t i = std::min(static_cast<size_t>(place), offsets.size() - 2);
        set(Lerp(offsets[i], offsets[i + 1], Apply(Ease::QuadOut, place - static_cast<float>(i))));
    };
    // Linear as a whole, because each swing is eased by itself.
    return Tween::FromTo<float>(target, 0, 1, seconds, std::move(show)).SetEase(Ease::Linear);
}

}  // namespace Engine
