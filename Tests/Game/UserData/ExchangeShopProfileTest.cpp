/*
 * Checks how the exchange shop counts purchases per entry, when a used-up entry starts to cool
 * down, and when its count returns to zero. The tests hold on to the record that the profile hands
 * out and watch its fields change as exchanges, resets and the repair run on it.
 */
#include "Game/UserData/ExchangeShopProfile.h"

#include "Game/Activity/ExchangeShopConfig.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class ExchangeShop : public EconomyWorld {
protected:
    static ExchangeEntry Entry(int limit, int id = 3600001) {
        ExchangeEntry entry;
        entry.Id = id;
        entry.CurrencyId = 1100603;
        entry.Limit = limit;
        entry.CDTime = 3600;
        return entry;
    }
    Handle<ExchangeShopProfile> Shop() { return Profile<ExchangeShopProfile>(); }
};

TEST_F(ExchangeShop, AUsedUpEntryCoolsDownInEventStoresOnly) {
    struct {
        int Limit;
        bool IsGuild;
        int Total;
        const char* Until;
    } cases[] = {{1, false, 1, "03/02/2026 13:00:00"}, {1, true, 0, ""}, {2, false, 1, ""}, {0, false, 1, ""}};
    int id = 3600001;
    for (const auto& each : cases) {
        // A fresh id for each case, from 3600002 on, keeps the counts of one case out of the next.
        ExchangeEntry entry = Entry(each.Limit, ++id);
        Shop()->OnExchangeItem(entry, each.IsGuild);
        auto record = Shop()->GetOrCreateExchangeData(entry);
        EXPECT_EQ(record->Limit, 1);
        EXPECT_EQ(record->TotalLimit, each.Total);
        EXPECT_EQ(record->EnterCoolingTime, each.Until);
    }
}

TEST_F(ExchangeShop, ANewPeriodBeginsWhenTheOldOneIsUsedUp) {
    ExchangeEntry entry = Entry(2);
    auto record = Shop()->GetOrCreateExchangeData(entry);
    Shop()->OnExchangeItem(entry, false);
    Shop()->CheckResetLimit(entry);
    EXPECT_EQ(record->Limit, 1);
    Shop()->OnExchangeItem(entry, false);
    Shop()->CheckResetLimit(entry);
    EXPECT_EQ(record->Limit, 0);
    // The count went 1, 2 and back to 0, while the total keeps both exchanges.
    EXPECT_EQ(record->TotalLimit, 2);
}

TEST_F(ExchangeShop, TheRepairOpensWhatNothingElseWould) {
    // The configuration has no row 3600308 yet, and the repair has to cope with that.
    Shop()->FixErrorData();  // without its row
    Use<ExchangeShopConfig>("3600308 CurrencyId=1100603 Limit=3 CDTime=60");
    auto record = Shop()->GetOrCreateExchangeData(*Config<ExchangeShopConfig>().QueryById(3600308));
    struct {
        int Count;
        const char* Until;
        int After;
    } cases[] = {{5, "", 0}, {3, "", 0}, {3, "03/02/2026 13:00:00", 3}, {2, "", 2}};
    for (const auto& each : cases) {
        record->Limit = each.Count;
        record->EnterCoolingTime = each.Until;
        Shop()->FixErrorData();
        EXPECT_EQ(record->Limit, each.After) << each.Count;
    }
}

}  // namespace
}  // namespace Game
