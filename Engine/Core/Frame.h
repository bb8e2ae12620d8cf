// The pass of time. Frame::Step runs one frame: every module has attached what it does to a phase, and the phases run
// in the order in which they stand here. A test steps frames itself; the application steps one per screen refresh.
#pragma once

#include <cstdint>
#include <functional>

namespace Engine {

enum class Phase {
    Input,         // the device's touches and keys become the frame's input
    ToolkitInput,  // windows see a touch first, so that "the finger is over the UI" is right below
    StageInput,    // fingers, then pointer events on scene objects
    Queue,         // what other threads left for the main thread
    Start,         // components that were created since
    Update,        // components, the timers among them
    Tasks,         // waiting tasks go on, in the order in which they began to wait
    Tweens,
    Animation,  // skeletons, clips, particles
    LateUpdate,
    Cameras,
    Destroy,  // what was marked for destruction goes
    Layout,
    Draw,
    FrameEnd,  // tasks that wait for the finished picture
    Count
};

// Attaches a function to a phase for as long as the program runs; make it a static object beside the function.
class PhaseHook {
public:
    PhaseHook(Phase phase, void (*run)());
};

namespace Frame {
// Advances the clocks by the seconds that have passed and runs all phases. An error in one hook stops only that hook.
void Step(double seconds);
uint64_t Number();
// Phases that only make a picture can be left out, for tests and measurements.
void SetDrawing(bool drawing);
}  // namespace Frame

// Seconds, kept as doubles. Scaled time stands still at scale 0; the game's own pause is no time scale.
namespace Clock {
double Time();          // scaled, since the start
double UnscaledTime();  // includes the time spent in the background
double DeltaTime();     // of this frame; a long gap counts as a short frame
double UnscaledDeltaTime();
double FixedTime();  // unscaled time at the last of the fixed steps of FixedStep seconds
inline constexpr double FixedStep = 0.02;
double Scale();
void SetScale(double scale);
}  // namespace Clock

// Lets any thread hand an action to the main thread, where it runs at the next frame, in order. An action that fails
// leaves the rest for the frame after.
namespace MainThread {
void Run(std::function<void()> action);
bool IsCurrent();
}  // namespace MainThread

}  // namespace Engine
