// The currencies of the game. Each city has a coin of its own, so that CityCoin is a type with many rows.
#pragma once

#include <vector>

#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

ENUM(CurrencyType, UnKnown = -1, Gem = 1, DecorateCoin = 2, CityCoin = 3, DressCoin = 4, YardDecorateCoin = 5,
     ChallengeCoin = 6, DailyTaskCoin = 7, GuildCoin = 10)

struct CurrencyEntry : ItemEntry {
    static constexpr bool Paid = true;  // as the param of season points: they count also when the season is over

    CurrencyType Type = CurrencyType::UnKnown;
    int Sort = 0;  // order among currencies on the screen
    std::vector<int> ExchangeRatio;
    bool IsHaveHUD = false;

    std::string IconUrl() const override;
    void OnRewarded(int amount, const Json& param = {}) const override { OnRewarded(amount, false, param); }
    void OnRewardedAndRefreshHud(int amount) const { OnRewarded(amount, true, {}); }
    void OnRewarded(int amount, bool refreshHud, const Json& param) const;

    CLASS(CurrencyEntry, ItemEntry, Type, Sort, ExchangeRatio, IsHaveHUD)
};

class CurrencyConfig : public DataCollection<CurrencyEntry> {
public:
    // Ids that features know by name
    static constexpr int Gem = 1100100;
    static constexpr int DecorateCoin = 1100200;
    static constexpr int Gold = 1100300;  // stands for the coin of the highest unlocked city
    static constexpr int DressCoin = 1100400;
    static constexpr int SeasonPassPoints = 1101400;
    static constexpr int GuildTournamentItem = 1101700;
    static constexpr int RestaurantKey = 1101800;
    static constexpr int EventCoin = 1100603;  // the festival's

    // The param is a city's id for CityCoin, and for ChallengeCoin the number of the coin, from 0. Without a fitting
    // row it logs an error and answers -1.
    int GetCurrencyIdByType(CurrencyType type, int param = -1) const;
    int GetCityCoinId(int cityId) const;
    int GetCityCoinId(bool currentCity) const;  // else the highest unlocked city's
    int CurrentCityCoin() const { return GetCityCoinId(true); }
    int MaxUnlockedCityCoin() const { return GetCityCoinId(false); }
    CurrencyType GetCurrencyType(int currencyId) const;

    void Check(TableCheck& check) const override;

    CLASS(CurrencyConfig, DataCollection<CurrencyEntry>)
};

// Answers the type's own number for everything but city coins; CurrencyConfig knows the ids.
namespace CurrencyTypeExtensions {
int GetCurrencyIdByType(CurrencyType type, bool isCurrentCity = true);
int GetCurrencyIdByCityId(CurrencyType type, int cityId);
}  // namespace CurrencyTypeExtensions

}  // namespace Game
