// Targets that stand for several devices, and parts that follow a device's level.
#pragma once

#include <vector>

#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"

namespace Game {

// Takes nothing itself: an offer makes the devices that want such food serve themselves from their own sources.
class TargetDistributor : public Component, public IServeTarget {
public:
    std::vector<Handle<ContainerGroup>> _containerGroups;

    bool IsEmpty() const;
    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    Handle<IServeTarget> FindTargetToReserve(Handle<IServeSource> source, bool serveAll) override;
    void OnReceived(const std::vector<int>& ingredients) override;
    CLASS(TargetDistributor, Component, _containerGroups)
};

// Offers to each device, or until the first one has taken it.
class TargetGroup : public Component, public IServeTarget {
public:
    std::vector<Handle<ContainerGroup>> _containerGroups;
    bool AllTargetTag = false;  // stops at the first one that takes it

    bool IsEmpty() const;
    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    Handle<IServeTarget> FindTargetToReserve(Handle<IServeSource> source, bool serveAll) override;
    void OnReceived(const std::vector<int>& ingredients) override;
    CLASS(TargetGroup, Component, _containerGroups, AllTargetTag)
};

// Moves its object to the place of the device's level.
class ContainerPosition : public Component {
public:
    int LinkedId = 0;
    std::vector<Vec3> LocalPos;

    virtual void Init(int level);
    CLASS(ContainerPosition, Component, LinkedId, LocalPos)
};

class DynamicPositionProductContainer : public ProductContainer {
public:
    std::vector<Vec3> ContainerPosArr, ContainerRotArr;  // by the device's level

    void Initialize(Handle<Game::ContainerGroup> containerGroup, bool active) override;
    CLASS(DynamicPositionProductContainer, ProductContainer, ContainerPosArr, ContainerRotArr)
};

// One plate fills as many targets as the device has levels.
class ServeByLevelProductContainer : public ProductContainer {
public:
    bool Serve() override;

private:
    bool OfferToSeveral();

    CLASS(ServeByLevelProductContainer, ProductContainer)
};

}  // namespace Game
