// Fingers on the glass, for scenes; windows have touch events of their own. Subscribe while a component is enabled, or
// with the component as owner:
//
//     Fingers::Tap().Add(this, &Kitchen::OnTap);
#pragma once

#include <functional>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"

namespace Engine {

class Finger : public Object {
public:
    int Id() const { return _id; }
    Vec2 Position() const { return _position; }  // pixels from the top left, y down
    Vec2 LastPosition() const { return _last; }  // in the frame before
    Vec2 StartPosition() const { return _start; }
    Vec2 Move() const;                      // this frame, in design units: the same on every screen; y down
    float Moved() const { return _moved; }  // the greatest distance from the start, in design units
    float Age() const;                      // in seconds
    bool IsDown() const { return _isDown; }
    bool IsOverUI() const { return _isOverUI; }
    bool StartedOverUI() const { return _startedOverUI; }
    // How many quick taps this one makes; an even count may be a double tap, a third one begins a new pair.
    int TapCount() const { return _tapCount; }

private:
    friend class FingerLoop;
    int _id = 0;
    Vec2 _position, _last, _start;
    float _moved = 0;
    double _downAt = 0;
    int _tapCount = 0;
    bool _isDown = false, _isOverUI = false, _startedOverUI = false, _isNew = false, _isGone = false;
};

namespace Fingers {

Event<Finger&>& Down();
Event<Finger&>& Set();  // every frame while it touches
Event<Finger&>& Up();   // also when the system takes the touch away
Event<Finger&>& Tap();  // after Up: released soon and near its start

std::vector<Handle<Finger>> All();  // that touch now
int Count();
bool PressBegan();  // anywhere in this frame

// Off: scene objects get no pointer events, and a new touch counts as begun over the UI. A touch that began before
// keeps its events.
void SetSceneInput(bool on);
// The toolkit says whether a place on the screen is covered by a window.
void SetOverUI(std::function<bool(Vec2 screen)> isOverUI);

inline constexpr float TapSeconds = 0.3f;    // a tap is no longer than this, and the next quick one no later
inline constexpr float TapDistance = 50;     // in design units
inline constexpr float DesignHeight = 1536;  // the screen's height in design units

}  // namespace Fingers

// Tells once per touch that a finger rests: old enough and hardly moved. It listens while it lives.
class HoldDetector : public Object {
public:
    explicit HoldDetector(float minimumSeconds = 0.1f, float maximumMove = 35);
    Event<Finger&> Held;

private:
    void Look(Finger& finger);
    float _minimumSeconds, _maximumMove;
    std::vector<Handle<Finger>> _told;
};

}  // namespace Engine
