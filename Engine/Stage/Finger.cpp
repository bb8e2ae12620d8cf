/*
 * Once a frame, in the input phase of the stage, the raw touches are turned into finger events,
 * and each finger's place is then turned into pointer events on the scene object under it. A
 * contact lives from its Down until the start of the frame after its end, and remembers which
 * target it pressed and which it is over. The functions of Fingers are a front to the one loop
 * that holds this state. HoldDetector builds on the Set event alone.
 */
#include "Engine/Stage/Finger.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Collider.h"
#include "Engine/Stage/PointerTarget.h"

namespace Engine {

// Turns the frame's touches into finger events, and those into pointer events on scene objects.
class FingerLoop {
public:
    static FingerLoop& Get() {
        static FingerLoop& loop = *new FingerLoop;
        return loop;
    }

    // The order matters: contacts that ended in the frame before go first, then changes are
    // applied, then Set is told, and pointer events come last. A touch that begins and ends within
    // one frame gets Down and Up but no Set, and still gets its pointer events.
    void Run() {
        std::erase_if(_fingers, [](const auto& touch) { return touch->IsGone; });
        PressBegan = false;
        // Taken before the changes, so Move() spans the whole frame even when several changes of
        // one touch arrive in it.
        for (const auto& touch : _fingers) touch->On._last = touch->On._position;
        for (const Touch& change : RawInput::OfFrame().Touches) Change(change);
        for (size_t i = 0; i < _fingers.size(); ++i) {
            Finger& finger = _fingers[i]->On;
            if (!finger._isDown) continue;
            finger._isOverUI = CoveredByUI(finger._position);
            Tell(Set, finger);
        }
        for (size_t i = 0; i < _fingers.size(); ++i) Point(*_fingers[i]);
    }

    std::vector<Handle<Finger>> All() {
        std::vector<Handle<Finger>> all;
        for (const auto& touch : _fingers)
            if (touch->On._isDown) all.push_back(&touch->On);
        return all;
    }

    Event<Finger&> Down, Set, Up, Tap;
    bool PressBegan = false;
    bool SceneInput = true;
    std::function<bool(Vec2)> OverUI;

private:
    // One touch from its beginning to its end, with what it has hold of in the scene.
    struct Contact {
        // Contacts are held by pointer, so a finger keeps its address, and handles to it stay
        // good, while the list grows.
        Finger On;
        bool IsGone = false, IsCancelled = false;
        bool HasPressed = false;
        Handle<PointerTarget> Pressed, Entered;
    };

    bool CoveredByUI(Vec2 screen) const { return OverUI && OverUI(screen); }

    static void Tell(const Event<Finger&>& event, Finger& finger) {
        Guarded("handling a finger", [&] { event(finger); });
    }

    void Change(const Touch& change) {
        // A change without a time of its own counts as happening now.
        double now = change.Time > 0 ? change.Time : Clock::UnscaledTime();
        if (change.Phase == TouchPhase::Down) {
            Change({change.Id, TouchPhase::Cancelled, change.Position, change.Time});  // if its end was lost
            return Begin(change, now);
        }
        // An ended contact stays in the list until the next Run, and its id may already be in use
        // again, so only one that is down matches.
        auto found = std::ranges::find_if(
            _fingers, [&](const auto& touch) { return touch->On._id == change.Id && touch->On._isDown; });
        if (found == _fingers.end()) return;
        Contact& touch = **found;
        Finger& finger = touch.On;
        finger._position = change.Position;
        // Keeps the greatest distance: a finger that wanders off and comes back to its start is no
        // tap.
        finger._moved = std::max(finger._moved, ToDesign(change.Position - finger._start).Length());
        if (change.Phase == TouchPhase::Moved) return;

        touch.IsGone = true;
        touch.IsCancelled = change.Phase == TouchPhase::Cancelled;
        finger._isDown = false;
        finger._isOverUI = CoveredByUI(finger._position);
        bool isTap =
            !touch.IsCancelled && now - finger._downAt <= Fingers::TapSeconds && finger._moved <= Fingers::TapDistance;
        // Counted before Up is told, so that handlers of both Up and Tap see the right TapCount.
        if (isTap) CountTap(finger, now);
        Tell(Up, finger);
        if (isTap) Tell(Tap, finger);
    }

    void Begin(const Touch& change, double now) {
        _fingers.push_back(std::make_unique<Contact>());
        Finger& finger = _fingers.back()->On;
        finger._id = change.Id;
        finger._position = finger._last = finger._start = change.Position;
        finger._downAt = now;
        finger._isDown = true;
        finger._isOverUI = CoveredByUI(change.Position);
        // Settled here for the whole touch: Point ignores it to its end, even if it slides off the
        // window or scene input is opened meanwhile.
        finger._startedOverUI = finger._isOverUI || !SceneInput;
        PressBegan = true;
        Tell(Down, finger);
    }

    void CountTap(Finger& finger, double now) {
        // Measured from the release of the last tap to the press of this one. Released at 10.0 and
        // pressed again at 10.2, the count goes on to 2; pressed at 10.4 it starts at 1 again. The
        // places may lie up to 100 design units apart.
        bool goesOn = finger._downAt - _lastTap.At <= Fingers::TapSeconds &&
                      ToDesign(finger._position - _lastTap.Position).Length() <= 2 * Fingers::TapDistance;
        finger._tapCount = goesOn ? _lastTap.Count + 1 : 1;
        _lastTap = {now, finger._position, finger._tapCount};
    }

    // Pointer events. What went down is always told that it goes up; the rest needs open scene input.
    void Point(Contact& touch) {
        Finger& finger = touch.On;
        if (finger._startedOverUI) return;
        Pointer pointer{finger._id, finger._position, {}};
        Handle<PointerTarget> over;
        // A cancelled touch, closed scene input or a window in the way leaves this empty. The
        // target entered before then gets its Exit, and no click can follow.
        if (SceneInput && !touch.IsCancelled && !finger._isOverUI) over = TargetAt(pointer);

        if (over != touch.Entered) {
            // Entered is changed before any handler runs. Each handle is tested right before its
            // event, because a handler may destroy the other target.
            Handle<PointerTarget> left = std::exchange(touch.Entered, over);
            if (left) Tell(left->Exit, pointer);
            if (over) Tell(over->Enter, pointer);
        }
        // Only the first pass can press. A finger that came down on nothing presses nothing when
        // it later slides onto a target.
        if (!touch.HasPressed) {
            touch.HasPressed = true;
            touch.Pressed = over;
            if (over) Tell(over->Down, pointer);
        }
        if (!touch.IsGone) return;
        if (touch.Pressed) Tell(touch.Pressed->Up, pointer);
        // At the end a target hears Up, then the click if the finger is still over it, then Exit.
        if (touch.Pressed && touch.Pressed == over) over->RaiseClick(pointer);
        if (touch.Entered) Tell(touch.Entered->Exit, pointer);
    }

    static void Tell(const Event<const Pointer&>& event, const Pointer& pointer) {
        Guarded("handling a pointer", [&] { event(pointer); });
    }

    // The camera drawn last is asked first.
    static Handle<PointerTarget> TargetAt(Pointer& pointer) {
        const auto& cameras = Camera::AllActive();
        for (size_t i = cameras.size(); i-- > 0;) {
            const Camera& camera = *cameras[i];
            if (!camera.SendsPointers) continue;
            // World is set anew for each camera asked, so handlers get the place as seen by the
            // camera that had the hit.
            pointer.World = camera.ToWorld(pointer.Screen);
            auto hits = Collider::PickAll(pointer.World, camera.Sees);
            // The first hit ends the search even if no parent has a target: cameras behind are not
            // asked.
            if (!hits.empty()) return hits[0]->GetObject().GetInParents<PointerTarget>();
        }
        return nullptr;
    }

    friend class Finger;
    // Makes distances independent of the screen: at 768 pixels high the factor is 1536 / 768 = 2,
    // so a move of 20 pixels is 40 design units. With no height known, pixels pass unchanged.
    static Vec2 ToDesign(Vec2 pixels) {
        float height = Device::Current().ScreenSize.Y;
        return height > 0 ? pixels * (Fingers::DesignHeight / height) : pixels;
    }

    std::vector<std::unique_ptr<Contact>> _fingers;
    struct {
        // Far enough in the past that the first tap of all can't continue an earlier one.
        double At = -100;
        Vec2 Position;
        int Count = 0;
    } _lastTap;
};

namespace {
const PhaseHook g_run(Phase::StageInput, [] { FingerLoop::Get().Run(); });
}  // namespace

Vec2 Finger::Move() const {
    return FingerLoop::ToDesign(_position - _last);
}
float Finger::Age() const {
    return static_cast<float>(Clock::UnscaledTime() - _downAt);
}

Event<Finger&>& Fingers::Down() {
    return FingerLoop::Get().Down;
}
Event<Finger&>& Fingers::Set() {
    return FingerLoop::Get().Set;
}
Event<Finger&>& Fingers::Up() {
    return FingerLoop::Get().Up;
}
Event<Finger&>& Fingers::Tap() {
    return FingerLoop::Get().Tap;
}
std::vector<Handle<Finger>> Fingers::All() {
    return FingerLoop::Get().All();
}
int Fingers::Count() {
    return static_cast<int>(All().size());
}
bool Fingers::PressBegan() {
    return FingerLoop::Get().PressBegan;
}
void Fingers::SetSceneInput(bool on) {
    FingerLoop::Get().SceneInput = on;
}
void Fingers::SetOverUI(std::function<bool(Vec2 screen)> isOverUI) {
    FingerLoop::Get().OverUI = std::move(isOverUI);
}

HoldDetector::HoldDetector(float minimumSeconds, float maximumMove)
    : _minimumSeconds(minimumSeconds), _maximumMove(maximumMove) {
    Fingers::Set().Add(this, &HoldDetector::Look);
}

void HoldDetector::Look(Finger& finger) {
    // Handles of touches that are gone turn empty; dropping them keeps the list short.
    std::erase_if(_told, [](const Handle<Finger>& told) { return !told; });
    // Moved() never shrinks, so a finger that once went too far is never told as held in that
    // touch.
    if (finger.Age() < _minimumSeconds || finger.Moved() > _maximumMove) return;
    if (std::ranges::find(_told, Handle<Finger>(&finger)) != _told.end()) return;
    // Noted before Held is raised, so each touch is told once, whatever the handlers do.
    _told.push_back(&finger);
    Held(finger);
}

}  // namespace Engine
