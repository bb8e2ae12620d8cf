// The balances of all currencies. Only this profile adds, spends and checks them; every change is announced and reaches
// the disk with everything else that changes in the same frame. So pay and hand over in one go, without a wait between
// them, and whatever interrupts the program, the player has either the money or the goods:
//
//     if (!purse->SubCurrencyNumById(CurrencyConfig::Gem, 20, {"ShopWindow", boosterId, 1})) return;
//     Profile<ConsumablesProfile>()->AddConsumable(boosterId);
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

struct CurrencyData : DataEntry {
    int64_t Amount = 0;
    CLASS(CurrencyData, DataEntry, Amount)
};

// What the money went for, for the statistics.
struct CurrencySpentReason {
    std::string Channel;  // the window, or a fixed word such as "RefillHearts"
    int BoostId = 0;      // what was bought, and how many
    int BoostAmount = 0;
};

class CurrencyProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<CurrencyData>> Currencies;

    std::shared_ptr<CurrencyData> GetCurrencyData(int id);  // made with 0 when the player never had any
    int64_t GetCurrencyNumById(int currencyId) { return GetCurrencyData(currencyId)->Amount; }
    int64_t GetCurrencyNumByType(CurrencyType type);

    void AddCurrencyNumById(int currencyId, int64_t num, bool refreshHud = true);
    // False, and nothing changes, when the balance is short; the player is told so.
    bool SubCurrencyNumById(int currencyId, int64_t num, const CurrencySpentReason& spentReason,
                            bool refreshHud = true);
    bool CheckCurrencyNumById(int currencyId, int64_t num, bool showTips = false);
    void SetCurrencyNumByType(CurrencyType type, int64_t num, bool refreshHud = true);  // CityCoin: the current city's
    void AddCityCoin(int64_t num, const std::string& channel, bool isCurrentCity = true, bool refreshHud = true);
    void RestDecorateCoin();  // to what the first decoration task costs; for the tutorial
    void OnUpdated(const Version& before) override;

    CLASS(CurrencyProfile, PersistentScriptableObject, Currencies)

private:
    void Announce(int currencyId, int64_t change, bool refreshHud);
};

}  // namespace Game
