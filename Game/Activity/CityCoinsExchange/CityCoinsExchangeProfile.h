// The trader who comes when a new city opens. For one hour, which begins when the player first arrives there, he takes
// the coins of the city before it.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct ExchangeEntry;
struct Sale;

struct CityCoinsExchangeItem : DataEntry {
    int ExchangeTimes = 0;  // bought so far
    CLASS(CityCoinsExchangeItem, DataEntry, ExchangeTimes)
};

class CityCoinsExchangeProfile : public BaseActivity, public IMessageReceiver {
public:
    CityCoinsExchangeProfile() { ActivityName = "coins_exchange"; }

    std::vector<CityCoinsExchangeItem> Items;  // none while he isn't there
    int CoinsNumOfLastCity = 0;                // earned meanwhile
    bool IsFirstActive = false;                // he comes as soon as the player is in the new city
    int ActivatedCityId = 0;

    void UnlockNewCity(int cityId);
    void Update();          // on each way to the town: he comes or goes
    bool CheckIsTimeOut();  // and sends him away when his hour is over

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;  // once in a run
    void SetOpened() { _haveOpened = true; }
    double GetLeftTimes() const { return GetEndRemainTime(); }
    int CoinId() const;  // what he takes

    int GetExchangeLeftTimesById(int exchangeId) const;
    Sale SaleOf(const ExchangeEntry& row, int count);

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(CityCoinsExchangeProfile, BaseActivity, Items, CoinsNumOfLastCity, IsFirstActive, ActivatedCityId)

protected:
    void ClearProfileData() override;

private:
    void OnGetCurrency(int currencyId, int amount, const std::string& channel);
    const CityCoinsExchangeItem* Find(int exchangeId) const;
    bool _haveOpened = false;
};

}  // namespace Game
