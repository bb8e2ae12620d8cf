/*
 * Keeps the shop's lasting state: running waits, first purchases and whether the shop was entered.
 * Waits are stored as end times on the server's clock, so they need no counting down. The methods
 * that change something save at once.
 */
#include "Game/Common/GameComponent/Shop/ShopProfile.h"

#include <algorithm>

#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game {

REGISTER_CLASS(ShopConfig);
REGISTER_CLASS(ShopProfile);
REGISTER(UncountedProfile{ShopProfile::SimpleName});

// The 0 for an unknown item lies in the past, so CheckNowIsInTime answers false for it.
int64_t ShopProfile::QueryTimeById(int itemId) const {
    auto item = FindById(TimedItems, itemId);
    return item ? item->RecordTime : 0;
}
bool ShopProfile::CheckNowIsInTime(int itemId) const {
    return QueryTimeById(itemId) > TimeKit::GetServerUnixTime();
}

void ShopProfile::BeginWaiting(int itemId, int64_t seconds) {
    const int64_t now = TimeKit::GetServerUnixTime();
    // Dropping the item's own record keeps one per item: 600 seconds begun at 1000 leave just the
    // end 1600.
    std::erase_if(TimedItems, [&](const auto& item) { return item->RecordTime <= now || item->Id == itemId; });
    TimedItems.push_back(std::make_shared<PersistentStateEntity>(itemId, now + seconds));
    SaveToCache();
}

void ShopProfile::SetEntered(bool entered) {
    HasEntered = entered;
    SaveToCache();
}

void ShopProfile::RecordFirstBuy(int itemId) {
    // Keeps the list free of duplicates.
    if (!IsFirstBuy(itemId)) return;
    BoughtItems.push_back(itemId);
    SaveToCache();
}
bool ShopProfile::IsFirstBuy(int itemId) const {
    return std::ranges::find(BoughtItems, itemId) == BoughtItems.end();
}

}  // namespace Game
