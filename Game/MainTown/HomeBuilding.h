// The player's own house in the town. Once he has its key, a tap, or the wish to go home from anywhere else, walks the
// camera onto its roof; then the home takes over.
#pragma once

#include "Engine/Stage/Finger.h"
#include "Game/Engine.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

class HomeBuilding : public TouchItemBase {
public:
    int BuildingId = 0;  // by which stories find it

    void Init();  // by the town, once
    Task<> MoveToHome();
    Handle<SceneObject> Center() const { return GetObject().Find("HomeRoot"); }

private:
    void OnTap(Finger& finger);
    void OnMoveToHome() { MoveToHome().Detach(); }
    bool _isLeaving = false;

    CLASS(HomeBuilding, TouchItemBase, BuildingId)
};

}  // namespace Game
