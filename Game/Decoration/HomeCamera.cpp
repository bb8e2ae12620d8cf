/*
 * Glides the camera of the home to a place, and keeps it zoomed in on one thing, with free
 * movement off, for as long as a CloseUp lives.
 */
#include "Game/Decoration/HomeCamera.h"

#include <algorithm>

#include "Game/MainTown/Camera/CameraController.h"

namespace Game {

static constexpr float ZoomSeconds = 0.5f;

Task<> GlideTo(Vec3 place) {
    constexpr float Speed = 10, Longest = 0.6f;
    Handle<CameraController> camera = CameraController::Instance();
    if (!camera) co_return;
    // 3 units take 0.3 s, while 20 units are held to 0.6 s.
    const float seconds = std::min(camera->Get2dDistanceFromTarget(place) / Speed, Longest);
    camera->MoveToTarget(place, seconds, 0, true);
    co_await Seconds(seconds);
}

// Place and size are read in the initialisers, before glide and zoom change them, since the
// destructor goes back to these values.
CloseUp::CloseUp(Vec3 place, float halfHeight)
    : _place(CameraController::Instance()->GetTargetTransform()->Position()),
      _size(CameraController::Instance()->Camera2D()->Size()) {
    CameraController::SetMoveable(false);
    GlideTo(place).Detach();
    CameraController::Instance()->ZoomToValue(halfHeight, ZoomSeconds);
}

CloseUp::~CloseUp() {
    Handle<CameraController> camera = CameraController::Instance();
    if (!camera) return;  // the scene has gone
    GlideTo(_place).Detach();
    camera->Camera2D()->SetSize(_size, ZoomSeconds);
    CameraController::SetMoveable(true);
}

}  // namespace Game
