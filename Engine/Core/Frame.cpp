/*
 * Drives the program frame by frame: static PhaseHook objects put functions into one list per
 * phase, and Step moves the clocks on, then runs those lists in phase order. The Clock getters
 * work from what Step left in g_times. Actions handed over by any thread wait in a locked queue,
 * which a hook of the Queue phase empties on the thread that calls Step.
 */
#include "Engine/Core/Frame.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "Engine/Core/Guard.h"
#include "Engine/Core/MainThreadActions.h"

namespace Engine {
namespace {

// After a time in the background motion goes on where it was instead of jumping.
constexpr double LongestFrame = 1.0 / 3;

using Hooks = std::array<std::vector<void (*)()>, static_cast<size_t>(Phase::Count)>;
// A static inside a function is built at its first use, so hooks in other source files can
// register whatever the order of static construction.
Hooks& AllHooks() {
    static Hooks hooks;
    return hooks;
}

struct Times {
    double Time = 0, Unscaled = 0, Delta = 0, UnscaledDelta = 0, Scale = 1;
    uint64_t Frame = 0;
    bool Drawing = true;
} g_times;

struct Queue {
    std::mutex Lock;
    std::deque<std::function<void()>> Actions;
    std::thread::id MainThread = std::this_thread::get_id();
};
Queue& Actions() {
    static Queue queue;
    return queue;
}

const std::thread::id g_mainThread = Actions().MainThread;  // known before any other thread can ask

}  // namespace

// The lock is held only while an action is taken out, so an action may call Run itself; what it
// adds runs in this same pass. The guard surrounds the whole loop, so a failure ends the pass.
void MainThread::RunActions() {
    Queue& queue = Actions();
    Guarded("running an action on the main thread", [&] {
        while (true) {
            std::function<void()> action;
            {
                std::lock_guard lock(queue.Lock);
                if (queue.Actions.empty()) return;
                action = std::move(queue.Actions.front());
                queue.Actions.pop_front();
            }
            action();
        }
    });
}
static const PhaseHook g_runActions(Phase::Queue, MainThread::RunActions);

PhaseHook::PhaseHook(Phase phase, void (*run)()) {
    AllHooks()[static_cast<size_t>(phase)].push_back(run);
}

void Frame::Step(double seconds) {
    g_times.Unscaled += std::max(seconds, 0.0);
    // Step(2) at scale 0.5 adds 2 to Unscaled but gives an UnscaledDelta of 1/3 and a Delta of
    // 1/6.
    g_times.UnscaledDelta = std::clamp(seconds, 0.0, LongestFrame);
    g_times.Delta = g_times.UnscaledDelta * g_times.Scale;
    g_times.Time += g_times.Delta;
    ++g_times.Frame;
    for (size_t phase = 0; phase < AllHooks().size(); ++phase) {
        if (phase == static_cast<size_t>(Phase::Draw) && !g_times.Drawing) continue;
        for (auto run : AllHooks()[phase]) Guarded("running a frame", run);
    }
}

uint64_t Frame::Number() {
    return g_times.Frame;
}
void Frame::SetDrawing(bool drawing) {
    g_times.Drawing = drawing;
}

double Clock::Time() {
    return g_times.Time;
}
double Clock::UnscaledTime() {
    return g_times.Unscaled;
}
double Clock::DeltaTime() {
    return g_times.Delta;
}
double Clock::UnscaledDeltaTime() {
    return g_times.UnscaledDelta;
}
// At 0.05 unscaled seconds, 0.05 / 0.02 is 2.5, floored to 2, which gives 0.04.
double Clock::FixedTime() {
    // The small share keeps a time that stands exactly on a step from falling to the one before.
    return std::floor(g_times.Unscaled / FixedStep + 1e-6) * FixedStep;
}
double Clock::Scale() {
    return g_times.Scale;
}
void Clock::SetScale(double scale) {
    g_times.Scale = std::max(scale, 0.0);
}

void MainThread::Run(std::function<void()> action) {
    Queue& queue = Actions();
    std::lock_guard lock(queue.Lock);
    queue.Actions.push_back(std::move(action));
}
bool MainThread::IsCurrent() {
    return std::this_thread::get_id() == g_mainThread;
}

}  // namespace Engine
