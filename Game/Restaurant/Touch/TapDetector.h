// Turns what fingers do into taps on kitchen objects. A single tap is always tried first; only a second quick one on
// the same object, where both did nothing, is a double tap.
#pragma once

#include <map>

#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Finger.h"
#include "Game/Engine.h"

namespace Game {

// What feels the finger on a kitchen object. True: the tap did something.
class TapResponder : public Component {
public:
    virtual bool OnSingleTapped() = 0;
    virtual bool OnDoubleTapped() = 0;
    virtual void OnFingerUp() = 0;
    virtual void OnFingerDown() = 0;
    CLASS(TapResponder, Component)
};

class TapDetector : public Component {
public:
    bool IgnoreIfStartedOverGui = true;

    Handle<TapResponder> GetTapResponder(const Finger& finger) const;  // of the topmost collider only

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    bool CheckTouchValid(const Finger& finger) const;
    void OnFingerDown(Finger& finger);
    void OnFingerUp(Finger& finger);
    void FingerTap(Finger& finger);
    std::map<int, Handle<TapResponder>> _held;  // by finger
    Handle<TapResponder> _lastTapResponder;     // its last tap did nothing, so the next one may be a double tap

    CLASS(TapDetector, Component, IgnoreIfStartedOverGui)
};

}  // namespace Game
