// Stands in for a device that the player has not upgraded far enough.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/ServeGraph.h"

namespace Game {

class UpgradableEntityLocked : public Component, public ITapResponder {
public:
    int LinkedId = 0;
    bool IgnoreLv = false;  // whether the entity is there at all decides
    int Level = 0;
    Handle<SkeletalAnimation> TapAnimation;  // work

    void UpdateEntity();
    bool OnSingleTapped() override;
    bool OnDoubleTapped() override { return OnSingleTapped(); }

protected:
    void OnCreate() override;

private:
    CLASS(UpgradableEntityLocked, Component, LinkedId, IgnoreLv, Level, TapAnimation)
};

}  // namespace Game
