/*
 * Brings the player from the town into his house. A tap on the house and the message
 * HomeBuilding_MoveToHomeScene both lead to MoveToHome, which glides the camera to the roof while
 * it zooms in. At the end it sends HomeBuilding_SwitchToHomeScene, and the town's scene controller
 * changes the scene. Init has to run first, as it subscribes to both.
 */
#include "Game/MainTown/HomeBuilding.h"

#include "Engine/Core/Guard.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/HomeMessages.h"

namespace Game {

REGISTER_CLASS(HomeBuilding);

static constexpr float WalkSpeed = 30;  // world units a second
static constexpr float CloseUp = 3;     // half height of the picture

void HomeBuilding::Init() {
    Messages().RegisterMessage(MessageKey::HomeBuilding_MoveToHomeScene, this, &HomeBuilding::OnMoveToHome);
    Fingers::Tap().Add(this, &HomeBuilding::OnTap);
}

void HomeBuilding::OnTap(Finger& finger) {
    if (!UITouchController::IsEnabled() || Fingers::Count() > 1) return;
    if (finger.StartedOverUI() || finger.IsOverUI()) return;
    std::vector<Handle<Collider>> hits = Collider::PickAll(Camera::Main()->ToWorld(finger.Position()));
    // Only the first hit counts: where another thing is hit before the house, the tap isn't for
    // the house.
    if (hits.empty() || hits.front()->Owner() != Owner()) return;
    const auto& systems = Config<SystemUnlockConfig>();
    if (!systems.CheckUnlock(Systems::Home)) return systems.TellWhenItOpens(Systems::Home);
    MoveToHome().Detach();
}

Task<> HomeBuilding::MoveToHome() {
    // Tests and sets the flag in one step, so a second tap or message during the walk ends here.
    // The guard below clears it on every way out.
    if (std::exchange(_isLeaving, true)) co_return;
    AtScopeEnd done([home = Handle<HomeBuilding>(this)] {
        if (home) home->_isLeaving = false;
    });
    TouchHold hold;
    if (Handle<CameraController> camera = CameraController::Instance()) {
        CameraController::SetMoveable(false);
        Handle<SceneObject> roof = GetObject().Find("HomeRoot/roof");
        Vec3 goal = roof ? roof->Position() : GetObject().Position();
        // The pace is the same from everywhere: 60 units take 2 seconds, and the wait below then
        // lasts 2.2.
        float seconds = camera->Get2dDistanceFromTarget(goal) / WalkSpeed;
        // Overwrites a running glide, which would otherwise refuse this one.
        camera->MoveToTarget(goal, seconds, 0, true);
        camera->UpdateScreenSize(CloseUp, seconds);
        if (seconds > 0) co_await Seconds(seconds + 0.2f);
    }
    // Sent without a camera too; then the home simply opens without a walk.
    Messages().DispatchMessage(MessageKey::HomeBuilding_SwitchToHomeScene);
}

}  // namespace Game
