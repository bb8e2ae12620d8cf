/*
 * Runs a shop of one hour that opens after a new city is unlocked. UnlockNewCity only notes the
 * city; Update fills Items and starts the clock once the player is there. Empty Items mean that no
 * shop is open, and status, timeout and the counting of coins go by that. SaleOf describes an
 * exchange and books it against the limit of its row.
 */
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Activity/CityCoinsExchange/CoinExchangeMessages.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/EarnedCurrencyMessages.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(CityCoinsExchangeProfile);

void CityCoinsExchangeProfile::UnlockNewCity(int cityId) {
    // The same city again changes nothing, so a running shop keeps its items and its counts.
    if (cityId == EventId) return;
    ClearData();
    // Set after ClearData, so that clearing the old shop can't wipe the new city.
    EventId = ActivatedCityId = cityId;
    IsFirstActive = true;
    SaveToCache();
}

void CityCoinsExchangeProfile::Update() {
    constexpr double Hour = 3600;
    if (!Items.empty()) CheckIsTimeOut();
    // IsFirstActive stays set while the player is elsewhere, and the shop waits, its hour not yet
    // begun.
    if (!IsFirstActive || Profile<RestaurantProfile>()->CurCityId() != EventId) return;
    IsFirstActive = false;
    for (const ExchangeEntry* row : Config<ExchangeShopConfig>().GetShopItemsByGroup(EventId))
        Items.emplace_back().Id = row->Id;
    // A city without rows gets neither an end time nor a message. As the flag has already fallen,
    // the next Update doesn't try it again.
    if (!Items.empty()) {
        EndTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(Hour));
        Messages().DispatchMessage(MessageKey::CoinExchange_ShopActivated, ActivatedCityId);
    }
    SaveToCache();
}

bool CityCoinsExchangeProfile::CheckIsTimeOut() {
    if (GetEndRemainTime() > 0) return false;
    // No shop counts as timed out, but nothing is cleared, so a city that UnlockNewCity has noted
    // isn't lost while it waits.
    if (Items.empty()) return true;
    ClearData();
    SaveToCache();
    return true;
}

ActivityStatus CityCoinsExchangeProfile::GetStatus() const {
    const bool isHere = !Items.empty() && GetEndRemainTime() > 0;
    // In another city the shop is Unavailable, though its hour runs on.
    return isHere && Profile<RestaurantProfile>()->CurCityId() == EventId ? ActivityStatus::IsActive
                                                                          : ActivityStatus::Unavailable;
}

bool CityCoinsExchangeProfile::CanAutoOpenWindow() {
    return GetStatus() == ActivityStatus::IsActive && !_haveOpened;
}

int CityCoinsExchangeProfile::CoinId() const {
    const int before = Config<CityConfig>().GetPrevCityId(EventId);
    // The goods are paid for with what was earned before: the coin of the previous city, or the
    // current coin when there is none before it.
    return before > 0 ? Config<CityConfig>().GetCoinIdByCityId(before) : Config<CurrencyConfig>().CurrentCityCoin();
}

const CityCoinsExchangeItem* CityCoinsExchangeProfile::Find(int exchangeId) const {
    auto found = std::ranges::find(Items, exchangeId, &CityCoinsExchangeItem::Id);
    return found == Items.end() ? nullptr : &*found;
}

int CityCoinsExchangeProfile::GetExchangeLeftTimesById(int exchangeId) const {
    const CityCoinsExchangeItem* item = Find(exchangeId);
    // A limit of 3 in the config with 5 exchanges already booked gives 0, not -2. An id that isn't
    // in the shop has none left either.
    return item ? std::max(0, Config<ExchangeShopConfig>().GetExchangeLimitById(exchangeId) - item->ExchangeTimes) : 0;
}

Sale CityCoinsExchangeProfile::SaleOf(const ExchangeEntry& row, int count) {
    // The two callbacks hold this profile and row by reference, so both must outlive the Sale.
    return {.CurrencyId = row.CurrencyId,
            .Price = int64_t{row.Cost} * count,
            .Reason = {Format("exchangeShop_{0}", ActivatedCityId), row.ItemId, row.Amount * count},
            .Goods = {{row.ItemId, row.Amount * count}},
            .Channel = "CityCoinsExchangeWindow",
            .IsOffered = [this, &row, count] { return count > 0 && count <= GetExchangeLeftTimesById(row.Id); },
            .Mark =
                [this, &row, count] {
                    // Needs the row to be among Items, as the result of the search isn't checked.
                    // IsOffered ensures it when asked just before: for an unknown id nothing is
                    // left, and it says no.
                    std::ranges::find(Items, row.Id, &CityCoinsExchangeItem::Id)->ExchangeTimes += count;
                    SaveToCache();
                }};
}

void CityCoinsExchangeProfile::ClearProfileData() {
    // Sent before anything is cleared, so that listeners still get the city and the coins of the
    // shop that closes.
    if (!Items.empty())
        Messages().DispatchMessage(MessageKey::CoinExchange_ShopClosed, ActivatedCityId, CoinsNumOfLastCity);
    BaseActivity::ClearProfileData();
    Items.clear();
    CoinsNumOfLastCity = 0;
}

void CityCoinsExchangeProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::UserResources_GetCurrency, this, &CityCoinsExchangeProfile::OnGetCurrency);
}
void CityCoinsExchangeProfile::RemoveMessages() {
    Messages().RemoveMessage(MessageKey::UserResources_GetCurrency, this, &CityCoinsExchangeProfile::OnGetCurrency);
}

void CityCoinsExchangeProfile::OnGetCurrency(int currencyId, int amount, const std::string&) {
    // Only the coin that the shop takes is counted, and only while it is open; the sum goes out
    // with the closing message.
    if (Items.empty() || currencyId != CoinId()) return;
    CoinsNumOfLastCity += amount;
    SaveToCache();
}

}  // namespace Game
