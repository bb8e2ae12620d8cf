// A town with its houses. Who wants something of a house asks the town for it by its id.
#pragma once

#include <map>
#include <vector>

#include "Engine/Stage/Finger.h"
#include "Game/Engine.h"
#include "Game/MainTown/HomeBuilding.h"
#include "Game/MainTown/TownBuilding.h"

namespace Game {

class TownController : public Component {
public:
    Handle<HomeBuilding> Home;
    Handle<SceneObject> BuildingRoot;  // all houses stand below it

    Task<> InitTown(int cityId);

    Handle<TownBuilding> QueryBuildingById(int id) const;  // 0: the first restaurant; absent and logged when unknown
    Handle<TownBuilding> GetCanUnlockBuilding() const;     // the first one that the player has earned; may be absent
    Handle<RestaurantBuilding> GetNextUnlockRestaurantBuilding() const;  // to which keys fly; may be absent
    void RefreshNewRestaurantTips();
    int FindWaitingGift() const;  // the id of an open restaurant whose gift the player hasn't taken; 0: none

private:
    void OnTap(Finger& finger);

    std::vector<Handle<TownBuilding>> _lockBuildings;  // those that were locked when the player came
    std::map<int, Handle<TownBuilding>> _buildings;
    int _cityId = 0;

    CLASS(TownController, Component, Home, BuildingRoot)
};

// Takes the town's houses out of reach while the player is at home.
class TownBuildingsControl : public Component {
public:
    void SetColliderEnabled(bool enable);
    void EnabledColliders() { SetColliderEnabled(true); }
    void UnEnabledColliders() { SetColliderEnabled(false); }

protected:
    void OnCreate() override;

private:
    std::vector<Handle<Collider>> _controlColliders;  // never one that was off before

    CLASS(TownBuildingsControl, Component)
};

}  // namespace Game
