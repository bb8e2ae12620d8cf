// Serves a number of times, then wants its own ingredient before it goes on.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

class ChargingProductContainer : public ProductContainer {
public:
    Handle<SkeletalAnimation> ProgressTipsSkeleton;  // idle0, work1, idle1 …
    int ProgressLimit = 0;
    int ChargingID = 0;
    std::vector<Handle<AbstractContainer>> TargetContainers;  // as many fills follow a charge as these are empty
    EventBinding ChargingResponse, EnergyDepletionResponse;

    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    bool Serve() override;
    Handle<IServeSource> RequestToServe(Handle<IServeTarget> from = nullptr) override;
    bool CanAccept(Handle<IServeSource> source) override;
    int WorkProgress() const { return _workProgress; }  // served since the last charge

protected:
    void OnStart() override;

private:
    void Charge();
    Task<> FillAgain();
    Task<> ShowProgress(int served);
    int _workProgress = 0;

    CLASS(ChargingProductContainer, ProductContainer, ProgressTipsSkeleton, ProgressLimit, ChargingID, TargetContainers,
          ChargingResponse, EnergyDepletionResponse)
};

}  // namespace Game
