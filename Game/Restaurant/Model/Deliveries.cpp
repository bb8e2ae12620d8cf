/*
 * Finds the bought devices and ingredients that can be received, for the current city or for one
 * restaurant, and keeps the state of instant delivery. That state has two sources, an end time and
 * the id of a season's event, and GetInstantDeliveryRemainTime turns them into one number of
 * seconds that the other checks build on. Using a prop changes one source, applies the result to
 * all restaurants and then saves.
 */
#include "Game/Restaurant/Model/Deliveries.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/MainTown/RestaurantDoors.h"

namespace Game {

bool Deliveries::CheckNeedEnableTimer() {
    auto isAnyOnItsWay = [](const Entities& entities) {
        return std::ranges::any_of(entities, [](const auto& entity) { return entity->IsUpgrading; });
    };
    return std::ranges::any_of(RestaurantsOfCity(CurCityId()), [&](const auto& restaurant) {
        return isAnyOnItsWay(restaurant->Devices) || isAnyOnItsWay(restaurant->Ingredients);
    });
}

// Saves on every call, even when nothing has arrived, so the mere question
// CheckCanReceivingByCurCityId saves too.
Deliveries::Entities Deliveries::ArrivedIn(const Records& restaurants) {
    Entities arrived;
    for (const auto& restaurant : restaurants) {
        for (const Entities* entities : {&restaurant->Devices, &restaurant->Ingredients})
            std::copy_if(entities->begin(), entities->end(), std::back_inserter(arrived),
                         [](const auto& entity) { return entity->CheckCanReceive(); });
    }
    SaveToCache();
    return arrived;
}

// A parcel waits until its restaurant is on the device, and with it the pictures.
Deliveries::Entities Deliveries::TryGetReceivingItemsByCurCityId() {
    // The list is a local one, so erasing from it passes over a restaurant for this call only.
    auto restaurants = RestaurantsOfCity(CurCityId());
    std::erase_if(restaurants, [](const auto& one) { return !RestaurantDoors::IsOnDevice(one->Id); });
    return ArrivedIn(restaurants);
}

Deliveries::Entities Deliveries::TryGetReceivingItemsByRegionId(int regionId) {
    auto restaurant = FindRestaurant(regionId);
    return restaurant ? ArrivedIn({restaurant}) : Entities();
}

void Deliveries::UseInstantDeliveryProp(int propId, int count) {
    const ConsumablesEntry* prop = Config<ConsumablesConfig>().QueryById(propId);
    if (!prop || prop->Effect != EffectType::InstantDelivery) {
        Logger::Error(Format("[Deliveries] {0} is no instant delivery", propId));
        return;
    }
    // A duration of -1 ties the prop to the current season and ignores the count. Other durations
    // are minutes and add to time that is left: with 600 seconds remaining, two props of 30
    // minutes give 600 + 2 * 30 * 60 = 4200. The max starts from now when the old end has passed,
    // so that no new time is lost to the past.
    if (prop->DurationTime == -1)
        UnlimitedInstantDeliveryEventId = Profile<BattlePassProfile>()->EventId;
    else
        InstantDeliveryEndTime =
            std::max(InstantDeliveryEndTime, TimeKit::GetServerUnixTime()) + int64_t{count} * prop->DurationTime * 60;
    // Has to follow the change above, because it returns at once unless instant delivery is
    // already on.
    SetAllDevicesAndIngredientsInstantDelivery();
    SaveToCache();
}

// The stored id must match the pass's current event, so the benefit ends when another season takes
// over, without being reset.
bool Deliveries::CheckIsUnlimitedInstantDelivery() const {
    if (UnlimitedInstantDeliveryEventId == 0) return false;
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    return pass->CheckIsActiveStatus(true) && pass->EventId == UnlimitedInstantDeliveryEventId;
}

// The season's time hides the prop's own end time, even a later one. Without a season the result
// turns negative once the end has passed, so compare it with 0.
int64_t Deliveries::GetInstantDeliveryRemainTime() const {
    if (CheckIsUnlimitedInstantDelivery())
        return static_cast<int64_t>(Profile<BattlePassProfile>()->GetEndRemainTime());
    return InstantDeliveryEndTime - TimeKit::GetServerUnixTime();
}

void Deliveries::SetAllDevicesAndIngredientsInstantDelivery() {
    if (!CheckIsInstantDelivery()) return;
    for (const auto& restaurant : Restaurants) restaurant->SetAllInstantDelivery();
}

}  // namespace Game
