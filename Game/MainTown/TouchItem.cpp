#include "Game/MainTown/TouchItem.h"

#include "Engine/Stage/StageRenderer.h"

namespace Game {

REGISTER_CLASS(TouchItemBase);

static constexpr float Pressed = 0.9f;

void TouchItemBase::OnCreate() {
    _normalScale = GetObject().LocalScale();
    _maxSortOrder = HighestSortingOrder(GetObject());
}

void TouchItemBase::OnFingerDown() {
    GetObject().SetLocalScale(_normalScale * Pressed);
}
void TouchItemBase::OnFingerUp() {
    GetObject().SetLocalScale(_normalScale);
}

}  // namespace Game
