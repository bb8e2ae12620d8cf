#include "Game/Common/PrivacyPolicy/LinkOpener.h"

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Game/Common/PrivacyPolicy/PrivacyPolicyWindow.h"

namespace Game {

REGISTER_CLASS(LinkOpener);

void LinkOpener::OnCreate() {
    GetObject().GetOrAdd<CanvasTouchArea>();
    GetObject().GetOrAdd<PointerTarget>()->Click.AddOnce({this, &LinkOpener::OnPointerClick});
}

void LinkOpener::OnPointerClick(const Pointer& pointer) {
    constexpr float FingerReach = 50;
    Vec3 place = GetObject().ToLocal({pointer.World.X, pointer.World.Y});
    PrivacyPolicyWindow::OpenLink(GetObject().Get<CanvasText>()->LinkAt({place.X, place.Y}, FingerReach));
}

}  // namespace Game
