// The work table of the running level: which devices and ingredients stand on it and how good they are, what is new
// there, and what boosters and pets do to all of it at once. The level owns it.
#pragma once

#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class LevelManager;
class NoBurntPan;
class ProductContainer;
class UpgradableEntity;
class UpgradeAnimationEntity;

class LevelKitchen : public Object {
public:
    explicit LevelKitchen(LevelManager& level) : _level(level) {}

    void InitWorkTable();
    Task<> ShowUpgradeAnimation();  // and what is unlocked; at once when there is nothing
    void StartContainers();
    void RegisterMessages();
    void UnregisterMessages() { EndLife(); }
    void RecordUnlockUpgradableEntry() const;  // what the player knows by now

    bool CheckEntityActivity(int linkId) const;  // whether a device or ingredient is there in this level
    int GetEntityLevel(int linkId) const;
    static bool CheckNeedEmptyContainer(int ingredient);  // what a dish begins with
    bool CheckTimeScale(float& timeScale) const;          // of cooking looks; true: everything is done at once
    void ThrowProduct(Handle<ProductContainer> container);

    std::vector<Handle<ProductContainer>> GetAllFlashPotContainer() const;
    std::vector<Handle<ProductContainer>> GetAllBurntContainer() const;
    std::vector<Handle<NoBurntPan>> GetAllNoBurntPan() const;

private:
    SceneObject& Table() const;
    void RelieveLimit();
    void CheckCookingDevicesSpeedUp(Handle<SceneObject> source, float count, float percentage);

    LevelManager& _level;
    std::vector<Handle<UpgradableEntity>> _unlocked;        // new in this level
    std::vector<Handle<UpgradeAnimationEntity>> _upgraded;  // still to be shown
};

}  // namespace Game
