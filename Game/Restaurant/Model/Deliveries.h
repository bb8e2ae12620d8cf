// What was bought for the kitchens and is on its way. The player receives it in the town; with an instant delivery it
// is there at once, for a time or as long as a season lasts.
#pragma once

#include <cstdint>

#include "Game/Restaurant/Model/KitchenProgress.h"

namespace Game {

class Deliveries : public KitchenProgress {
public:
    int64_t InstantDeliveryEndTime = 0;       // server time in Unix seconds
    int UnlimitedInstantDeliveryEventId = 0;  // the season that lasts as long; 0: none

    bool CheckNeedEnableTimer();                 // one is on its way to the current city
    Entities TryGetReceivingItemsByCurCityId();  // what has arrived
    Entities TryGetReceivingItemsByRegionId(int regionId);
    bool CheckCanReceivingByCurCityId() { return !TryGetReceivingItemsByCurCityId().empty(); }

    void UseInstantDeliveryProp(int propId, int count);
    int64_t GetInstantDeliveryRemainTime() const;  // seconds
    bool CheckIsUnlimitedInstantDelivery() const;
    bool CheckIsInstantDelivery() const { return GetInstantDeliveryRemainTime() > 0; }
    void SetAllDevicesAndIngredientsInstantDelivery();

private:
    Entities ArrivedIn(const Records& restaurants);
};

}  // namespace Game
