/*
 * Moves a camera by way of its targets. In the Cameras phase each enabled rig first reads the
 * fingers, which push the targets, and then follows the targets' middle, held within the bounds.
 * Pinching changes the camera's half height and shifts the targets so that the point between the
 * fingers stays put. Touch has to come before Follow, or a drag would show a frame late.
 */
#include "Engine/Stage/CameraRig.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Stage/Finger.h"

namespace Engine {

REGISTER_CLASS(CameraRig);

namespace {

constexpr float PanDistance = 20;      // design units before a touch counts as panning
constexpr float GlideSeconds = 0.15f;  // how long a flung picture keeps its speed

}  // namespace

class CameraRigs {
public:
    static std::vector<CameraRig*>& All() {
        static auto& all = *new std::vector<CameraRig*>;
        return all;
    }
    static void Run() {
        for (size_t i = 0; i < All().size(); ++i) {
            Guarded("moving a camera", [&] {
                All()[i]->Touch();
                All()[i]->Follow(static_cast<float>(Clock::DeltaTime()));
            });
        }
    }
};

namespace {
const PhaseHook g_run(Phase::Cameras, CameraRigs::Run);
}  // namespace

void CameraRig::Enlist(bool enabled) {
    if (enabled)
        CameraRigs::All().push_back(this);
    else
        std::erase(CameraRigs::All(), this);
}

Camera& CameraRig::View() const {
    Handle<Camera> camera = GetObject().Get<Camera>();
    return *camera;
}

float CameraRig::Size() const {
    return View().HalfHeight;
}
Vec2 CameraRig::ViewSize() const {
    return View().Seen().Size();
}

void CameraRig::SetSize(float size, float seconds, std::function<void(float)> finished) {
    // Done first, so a running resize neither writes its size over the new one nor calls its
    // callback.
    _resizing.Kill();
    Camera& camera = View();
    // Remembers the size from before the first change made here; 0 means there has been none yet.
    if (_authoredSize == 0) _authoredSize = camera.HalfHeight;
    if (seconds <= 0) {
        camera.HalfHeight = size;
        if (finished) finished(size);
        return;
    }
    _resizing =
        Tween::FromTo<float>(this, camera.HalfHeight, size, seconds, [this](float now) { View().HalfHeight = now; });
    _resizing.SetEase(Ease::QuadInOut).OnComplete([finished = std::move(finished), size] {
        if (finished) finished(size);
    });
}
void CameraRig::ZoomBy(float amount, float seconds, std::function<void(float)> finished) {
    // Counts from the size at this moment: a resize from 5 to 7 that stands at 6 and is zoomed by
    // -1 goes to 5.
    SetSize(Size() + amount, seconds, std::move(finished));
}
void CameraRig::ResetSize(float seconds) {
    SetSize(_authoredSize == 0 ? Size() : _authoredSize, seconds);
}

// Empty targets are left out. Without any other, the rig's own position is the goal and the camera
// stays where it is.
Vec2 CameraRig::Middle() const {
    Vec2 sum;
    int count = 0;
    for (const Handle<SceneObject>& target : Targets) {
        if (!target) continue;
        sum += target->Position().XY();
        ++count;
    }
    return count ? sum / static_cast<float>(count) : GetObject().Position().XY();
}

Vec2 CameraRig::WithinBounds(Vec2 center) const {
    if (!HasBounds) return center;
    Vec2 half = ViewSize() / 2;
    auto within = [](float value, float low, float high) {
        // For bounds from 0 to 20 and half a picture of 5, the centre stays between 5 and 15. For
        // bounds from 0 to 6 the limits cross at 5 and 1, and the centre becomes 3.
        return low > high ? (low + high) / 2 : std::clamp(value, low, high);
    };
    return {within(center.X, Bounds.Left + half.X, Bounds.Right - half.X),
            within(center.Y, Bounds.Bottom + half.Y, Bounds.Top - half.Y)};
}

void CameraRig::CenterOnTargets() {
    GetObject().SetPosition({WithinBounds(Middle()), GetObject().Position().Z});
    _isMoving = false;
}

void CameraRig::Follow(float seconds) {
    Vec2 now = GetObject().Position().XY(), goal = WithinBounds(Middle());
    Vec2 rest = goal - now;
    _isMoving = rest.Length() > 0.001f * Size();
    // While panning the camera doesn't lag, so the world stays under the finger.
    if (!_isMoving || _isPanning || FollowSeconds <= 0) return CenterOnTargets();
    // The share depends on the time passed, not on the number of frames: with 0.12 FollowSeconds,
    // 0.12 seconds cover about 63 percent of the way. The place is bounded again because the
    // camera may start outside, for instance after zooming out.
    Vec2 place = WithinBounds(now + rest * (1 - std::exp(-seconds / FollowSeconds)));
    GetObject().SetPosition({place, GetObject().Position().Z});
}

// One finger drags the world along; two also stretch it around the point between them.
void CameraRig::Touch() {
    std::vector<Handle<Finger>> fingers = Fingers::All();
    std::erase_if(fingers, [](const Handle<Finger>& finger) { return finger->StartedOverUI(); });
    if (fingers.size() > 2) fingers.resize(2);

    // Once begun, panning goes on until the last finger is gone or CanPan is off, however little
    // the fingers move.
    bool pans = CanPan && !fingers.empty() && (_isPanning || fingers[0]->Moved() > PanDistance || fingers.size() == 2);
    if (pans != _isPanning) {
        _isPanning = pans;
        if (pans)
            _glide = {};
        else
            MoveTargets(_glide * GlideSeconds);
        (pans ? PanStarted : PanFinished)();
    }
    const Camera& camera = View();
    if (_isPanning) {
        Vec2 moved;
        // Last minus present place: a finger going right moves the targets left. The sum is
        // averaged below, so two fingers don't move the picture twice as far.
        for (const Handle<Finger>& finger : fingers)
            moved += camera.ToWorld(finger->LastPosition()) - camera.ToWorld(finger->Position());
        moved = moved / static_cast<float>(fingers.size());
        MoveTargets(moved);
        auto seconds = static_cast<float>(Clock::UnscaledDeltaTime());
        // Blends in the frames before, so one odd frame doesn't decide the glide. A steady 8 units
        // a second reads as 4, 6, then 7.
        if (seconds > 0) _glide = Lerp(_glide, moved / seconds, 0.5f);
    }
    if (!CanZoom || fingers.size() < 2) {
        // The next pinch then only notes its distance in its first frame, instead of jumping from
        // an old one.
        _fingerDistance = 0;
        return;
    }
    float distance = (fingers[0]->Position() - fingers[1]->Position()).Length();
    if (_fingerDistance > 0 && distance > 0)
        Zoom(_fingerDistance / distance, camera.ToWorld((fingers[0]->Position() + fingers[1]->Position()) / 2));
    _fingerDistance = distance;
}

void CameraRig::Zoom(float factor, Vec2 around) {
    float size = Size();
    // The present size widens the limits, so a camera authored at 15 with a largest size of 12
    // doesn't jump, but can only get closer.
    SetSize(std::clamp(size * factor, std::min(size, SmallestSize), std::max(size, LargestSize)));
    // SetSize has worked at once, so Size is the new one. From 5 to 2.5, a point 4 units from the
    // centre shifts the targets by 2 and keeps its place in the picture.
    MoveTargets((around - GetObject().Position().XY()) * (1 - Size() / size));
}

// Never beyond the bounds: the way back would begin with nothing moving.
void CameraRig::MoveTargets(Vec2 by) {
    // Starts from the bounded middle, so targets far outside answer at once: at 30 with a limit of
    // 15, a move by -1 brings them to 14.
    Vec2 moved = WithinBounds(WithinBounds(Middle()) + by) - Middle();
    for (const Handle<SceneObject>& target : Targets)
        if (target) target->SetPosition(target->Position() + Vec3(moved));
    if (std::ranges::none_of(Targets, [](const auto& target) { return bool(target); }))
        GetObject().SetPosition(GetObject().Position() + Vec3(moved));
}

}  // namespace Engine
