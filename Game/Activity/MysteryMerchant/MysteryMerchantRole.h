// The merchant in the town. Every half a minute he walks on to another spot; a tap shows what he sells. Whoever has
// bought doesn't see him for a while.
//
//     object MysteryMerchant
//         Skeleton Data=… Animation=idle
//         SkeletalAnimation
//         BoxCollider Size=…
//         MysteryMerchantRole Bubble=./Bubble
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Finger.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Game {

class MysteryMerchantRole : public Component {
public:
    static constexpr float StaySeconds = 30;

    Handle<SceneObject> Bubble;

    static Task<> ComeToTown();
    static void HideAfterSale();

    Handle<SceneObject> Spot() const { return GetObject().Parent(); }

protected:
    void OnCreate() override;

private:
    Task<> WalkOn();
    void Wander();
    void Arrive();
    void OnTap(Finger& finger);

    std::vector<Handle<SceneObject>> _freeSpots;
    TimerRef _wandering;

    CLASS(MysteryMerchantRole, Component, Bubble)
};

}  // namespace Game
