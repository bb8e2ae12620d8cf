// Cooks while its fire burns. Its fuel is an ingredient, which is never used up from its box.
#pragma once

#include <string>

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

class FireWoodProductContainer : public ProductContainer {
public:
    Handle<SkeletalAnimation> TipsSkeleton;  // work, one second long, is stretched to the time the fire burns
    Handle<SkeletalAnimation> FireSkeleton;  // step1: out, step2: burning
    int TimeCtrDeviceId = 0;                 // the fuel; its cook time is how long the fire burns
    Handle<SceneObject> FireWoodGO;
    std::string FireGuideId;
    std::vector<DeviceWorkingSound> _fireWoodSounds;  // by the device's level

    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    void OnReceived(const std::vector<int>& ingredients) override;
    bool IsFireBurning() const { return _energy > 0; }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void SupplementaryEnergy();
    void PlayProgressAni();
    void SetBurnSpeed();
    void BurnOut();
    void ExplainFire();
    float _fireTime = 0;
    float _energy = 0;
    SoundLoop _fireSound;

    CLASS(FireWoodProductContainer, ProductContainer, TipsSkeleton, FireSkeleton, TimeCtrDeviceId, FireWoodGO,
          FireGuideId, _fireWoodSounds)
};

}  // namespace Game
