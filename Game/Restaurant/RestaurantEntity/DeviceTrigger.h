// Something to tap that serves other places: a lever, a bell. The first group in which anything is served ends the tap.
#pragma once

#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

class SkeletalAnimation;

struct ProductGroup {
    std::vector<Handle<ProductContainer>> productItems;
    RECORD(ProductGroup, productItems)
};

class DeviceTrigger : public Component, public ITapResponder {
public:
    std::vector<ProductGroup> ProductContainers;
    std::vector<int> EssentialIngredients;  // all of them on the plate; none: any plate
    bool SingleTrigger = false;             // one place at most
    TapContainerSound TouchSound = TapContainerSound::None;
    DeviceCompleteSound RingSound = DeviceCompleteSound::None;
    float RingPitch = 1;
    Handle<SkeletalAnimation> Bell;  // "ring", and "call" for those who tap a plate that only it serves

    bool OnSingleTapped() override;
    bool OnDoubleTapped() override { return false; }
    void PutTriggerOn() { OnSingleTapped(); }
    void Call() { Swing("call"); }

private:
    void Swing(const char* animation);

    CLASS(DeviceTrigger, Component, ProductContainers, EssentialIngredients, SingleTrigger, TouchSound, RingSound,
          RingPitch, Bell)
    OPERATIONS(DeviceTrigger, PutTriggerOn, Call)
};

}  // namespace Game
