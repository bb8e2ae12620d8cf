#include "Game/MainTown/TownMovers.h"

#include "Engine/Stage/StageRenderer.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/MainTown/HomeMessages.h"

namespace Game {

REGISTER_CLASS(MapAnimMoveCtrl);
REGISTER_CLASS(HideTarget);
REGISTER_CLASS(OcclusionHiding);

void MapAnimMoveCtrl::OnCreate() {
    Messages().RegisterMessage(MessageKey::HomeBuilding_SwitchToHomeScene, this, &MapAnimMoveCtrl::StopAnimation);
}

void MapAnimMoveCtrl::StartMove() {
    GetObject().SetActive(true);
    _currentMoveIndex = -1;
    MoveNext();
}

void MapAnimMoveCtrl::StopAnimation() {
    _moving.Kill();
    GetObject().SetActive(false);
}

void MapAnimMoveCtrl::MoveNext() {
    _moving.Kill();
    if (MoveDataArray.empty()) return;
    _currentMoveIndex = (_currentMoveIndex + 1) % static_cast<int>(MoveDataArray.size());
    const TweenMoveData& leg = MoveDataArray[static_cast<size_t>(_currentMoveIndex)];
    SceneObject& object = GetObject();
    object.SetPosition(leg.SourcePosition);
    object.SetLocalScale(leg.Scale);
    object.SetLocalRotation(leg.Rotation);
    leg.StartEvent.Raise();
    _moving = Tween::FromTo<Vec3>(this, leg.SourcePosition, leg.TargetPosition, leg.Duration,
                                  [this](Vec3 now) { GetObject().SetPosition(now); });
    leg.UseCustom ? _moving.SetCurve(leg.CustomMoveEase) : _moving.SetEase(leg.MoveEase);
    _moving.OnComplete([this, index = static_cast<size_t>(_currentMoveIndex)] {
        MoveDataArray[index].EndEvent.Raise();
        _moving = Tween::Delay(
            MoveDataArray[index].EndDelay, [this] { MoveNext(); }, this);
    });
}

void HideTarget::CheckInCameraViewAndHide(const Rect& seen) {
    if (!_square) {
        Rect bounds = BoundsOf(GetObject());
        _square = {bounds.X - Margin, bounds.Y - Margin, bounds.Width + 2 * Margin, bounds.Height + 2 * Margin};
    }
    GetObject().SetActive(seen.Overlaps(*_square));
}

void OcclusionHiding::OnLateUpdate() {
    Handle<Camera> camera = Camera::Main();
    if (!camera || camera->Seen() == _seen) return;
    _seen = camera->Seen();
    for (const Handle<HideTarget>& target : Targets)
        if (target) target->CheckInCameraViewAndHide(_seen);
}

}  // namespace Game
