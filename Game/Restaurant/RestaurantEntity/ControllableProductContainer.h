// Cooks only while it is switched on. The switch is another object, which may rule several devices.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

class ControllableProductContainer : public ProductContainer {
public:
    std::vector<Handle<SkeletalAnimation>> DeviceWorkSkeletonList;  // on, on_idle, off, off_idle

    bool WorkFlag = true;  // switched on

    void OnReceived(const std::vector<int>& ingredients) override;
    void ChangeDeviceState();
    void DeviceStartWork();
    void DeviceStopWork();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void RefershFireAni();
    void Switch(bool isOn);
    void SetTimeScale(float scale);

    CLASS(ControllableProductContainer, ProductContainer, DeviceWorkSkeletonList)
    OPERATIONS(ControllableProductContainer, ChangeDeviceState, DeviceStartWork, DeviceStopWork)
};

class ControllableTrigger : public Component, public ITapResponder {
public:
    std::vector<Handle<ControllableProductContainer>> ControllableProductContainerList;

    bool OnSingleTapped() override;
    bool OnDoubleTapped() override { return false; }
    CLASS(ControllableTrigger, Component, ControllableProductContainerList)
};

}  // namespace Game
