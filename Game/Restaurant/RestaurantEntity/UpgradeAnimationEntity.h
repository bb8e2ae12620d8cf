// Shows, in the first level after it was bought, how a device turns into its next level. A node whose parent plays too
// is carried by it.
#pragma once

#include "Engine/Stage/EventBinding.h"
#include "Game/Restaurant/RestaurantEntity/UpgradableEntity.h"

namespace Game {

class UpgradeAnimationEntity : public Component {
public:
    int LinkedId = 0;
    Handle<SceneObject> _target;
    std::vector<Handle<UpgradableEntity>> _targetEntity;
    Handle<UpgradeAnimationEntity> _parentNode;
    Handle<SceneObject> _baseNode;  // what lies below it and doesn't play travels along
    EventBinding OnRefreshGraph, OnAnimComplete;

    bool PlayUpgrade = false;

    void Initialize();  // it will play; shows the old look until then
    Task<> PlayUpgradeAnimation();
    Task<> PlayUnLockAnimation();
    // At the topmost node that plays.
    void AddRefreshGraphEvent(LifeId owner, Callback call);
    void AddCompleteAnimEvent(LifeId owner, Callback call);

protected:
    void OnCreate() override;

private:
    Handle<UpgradeAnimationEntity> TopmostPlaying();
    void TravelWith(const Handle<UpgradeAnimationEntity>& carrier);
    void RefreshTargetGraph();
    void ResetParent();
    Handle<SceneObject> _originParent;

    CLASS(UpgradeAnimationEntity, Component, LinkedId, _target, _targetEntity, _parentNode, _baseNode, OnRefreshGraph,
          OnAnimComplete)
};

}  // namespace Game
