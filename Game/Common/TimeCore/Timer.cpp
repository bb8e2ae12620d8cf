/*
 * Runs each timer from a start time on its chosen clock: the elapsed time is now minus the start,
 * so nothing is summed up frame by frame. Register hands the timer to the manager, which updates
 * it once a frame and drops it when it is done. A pause freezes the elapsed time and pushes the
 * start forward, so that the run goes on where it stopped.
 */
#include "Game/Common/TimeCore/Timer.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"

namespace Game {

TimerRef Timer::Register(double seconds, Callback onComplete, TimerOptions options) {
    TimerRef timer(new Timer(seconds, std::move(onComplete), std::move(options)));
    // Without a manager the caller still gets a timer, but nothing steps it.
    if (Handle<TimerManager> manager = TimerManager::Instance()) manager->RegisterTimer(timer);
    return timer;
}

// Now reads _options, so that field must stay declared ahead of the two times.
Timer::Timer(double seconds, Callback onComplete, TimerOptions options)
    : Duration(seconds),
      IsLooped(options.IsLooped),
      _onComplete(std::move(onComplete)),
      _options(std::move(options)),
      _startTime(Now()),
      _lastUpdateTime(_startTime) {}

double Timer::Now() const {
    return _options.UsesRealTime ? Clock::UnscaledTime() : Clock::Time();
}

void Timer::Cancel(const TimerRef& timer) {
    if (timer) timer->Cancel();
}
void Timer::Pause(const TimerRef& timer) {
    if (timer) timer->Pause();
}
void Timer::Resume(const TimerRef& timer) {
    if (timer) timer->Resume();
}

void Timer::Cancel() {
    if (IsDone()) return;
    // Taken before the pause is cleared, so a paused timer keeps the time at which it was paused.
    _elapsedBeforeCancel = GetTimeElapsed();
    _elapsedBeforePause.reset();
}
void Timer::Pause() {
    if (IsDone() || IsPaused()) return;
    _elapsedBeforePause = GetTimeElapsed();
    _lastUpdateTime = Now();
}
void Timer::Resume() {
    if (IsDone() || !IsPaused()) return;
    MoveStart();
    _elapsedBeforePause.reset();
}

double Timer::GetTimeElapsed() const {
    if (_isCompleted) return Duration;
    if (_elapsedBeforeCancel) return *_elapsedBeforeCancel;
    if (_elapsedBeforePause) return *_elapsedBeforePause;
    return std::min(Now() - _startTime, Duration);
}

// A paused run moves along with the clock.
void Timer::MoveStart() {
    // Started at 10 and paused at 12, a timer resumed at 15 has its start moved by 3 to 13, and 2
    // seconds have still elapsed.
    _startTime += GetTimeDelta();
    _lastUpdateTime = Now();
}

void Timer::Update() {
    if (IsDone()) return;
    if (IsPaused()) return MoveStart();
    _lastUpdateTime = Now();
    if (_options.OnUpdate) {
        Guarded("updating a timer", [this] {
            _options.OnUpdate(static_cast<float>(_options.IsRemaining ? GetTimeRemaining() : GetTimeElapsed()));
        });
        // The callback may have cancelled or paused this very timer, and then it must not
        // complete.
        if (IsDone() || IsPaused()) return;
    }
    if (Now() < GetFireTime()) return;
    if (_onComplete) Guarded("completing a timer", _onComplete);
    // Read after the callback, which can thus end the loop by clearing it. The next round counts
    // from now, so a late frame delays those that follow.
    if (IsLooped)
        _startTime = Now();
    else
        _isCompleted = true;
}

double TimerManager::GetUnscaledTime() const {
    return Clock::UnscaledTime();
}
double TimerManager::GetTime() const {
    return Clock::Time();
}

void TimerManager::CancelAllTimers() {
    for (const TimerRef& timer : _timers) timer->Cancel();
}
void TimerManager::PauseAllTimers() {
    for (const TimerRef& timer : _timers) timer->Pause();
}
void TimerManager::ResumeAllTimers() {
    for (const TimerRef& timer : _timers) timer->Resume();
}

void TimerManager::OnUpdate() {
    // Those that the callbacks register wait for the next frame.
    for (size_t i = 0, count = _timers.size(); i < count; ++i) {
        // A copy, because a callback that registers a timer can move the vector's contents while
        // this one runs.
        TimerRef timer = _timers[i];
        timer->Update();
    }
    std::erase_if(_timers, [](const TimerRef& timer) { return timer->IsDone(); });
}

}  // namespace Game
