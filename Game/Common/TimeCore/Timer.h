// Calls back after a duration, on the way if wanted, and again and again if wanted. A timer outlives scenes and
// windows: name the object that its callbacks use, and it ends with that object.
//
//     _ticker = Timer::Register(1, [this] { ShowTimeLeft(); }, {.IsLooped = true, .LinkedObject = this});
//     Timer::Cancel(_ticker);
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class Timer;
using TimerRef = std::shared_ptr<Timer>;

struct TimerOptions {
    std::function<void(float seconds)> OnUpdate;  // every frame
    bool IsRemaining = true;                      // OnUpdate gets the seconds that remain, not those that have passed
    bool IsLooped = false;
    bool UsesRealTime = false;  // else it stands still while the game's time scale is 0
    LifeId LinkedObject;
};

class Timer {
public:
    static TimerRef Register(double seconds, Callback onComplete, TimerOptions options = {});

    // Once cancelled or complete it stays so. These accept an absent timer.
    static void Cancel(const TimerRef& timer);
    static void Pause(const TimerRef& timer);
    static void Resume(const TimerRef& timer);
    void Cancel();  // the completion is not called
    void Pause();
    void Resume();

    const double Duration;
    bool IsLooped;

    bool IsCompleted() const { return _isCompleted; }
    bool IsCancelled() const { return _elapsedBeforeCancel.has_value(); }
    bool IsPaused() const { return _elapsedBeforePause.has_value(); }
    bool IsLinkObjDestroyed() const { return _options.LinkedObject.IsSet() && !_options.LinkedObject.IsAlive(); }
    bool IsDone() const { return IsCompleted() || IsCancelled() || IsLinkObjDestroyed(); }

    double GetTimeElapsed() const;
    double GetTimeRemaining() const { return Duration - GetTimeElapsed(); }
    double GetRatioComplete() const { return Duration > 0 ? GetTimeElapsed() / Duration : 1; }
    double GetRatioRemaining() const { return 1 - GetRatioComplete(); }
    double GetFireTime() const { return _startTime + Duration; }  // on the timer's own clock
    double GetTimeDelta() const { return Now() - _lastUpdateTime; }

private:
    friend class TimerManager;
    Timer(double seconds, Callback onComplete, TimerOptions options);
    double Now() const;
    void Update();
    void MoveStart();

    Callback _onComplete;
    TimerOptions _options;
    double _startTime, _lastUpdateTime;
    std::optional<double> _elapsedBeforeCancel, _elapsedBeforePause;
    bool _isCompleted = false;
};

// Where the time comes from, in seconds since the start.
class IGetTime {
public:
    virtual ~IGetTime() = default;
    virtual double GetUnscaledTime() const = 0;
    virtual double GetTime() const = 0;  // stands still while the game's time scale is 0
};

// Steps all timers once a frame, in the order of their registration.
class TimerManager : public MonoSingleton<TimerManager>, public IGetTime {
public:
    double GetUnscaledTime() const override;
    double GetTime() const override;

    void RegisterTimer(TimerRef timer) { _timers.push_back(std::move(timer)); }
    void CancelAllTimers();
    void PauseAllTimers();
    void ResumeAllTimers();

protected:
    void OnUpdate() override;

private:
    std::vector<TimerRef> _timers;
    CLASS(TimerManager, Component)
};

}  // namespace Game
