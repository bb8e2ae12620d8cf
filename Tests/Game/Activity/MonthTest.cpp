// A player who looks in every day for some months, on a phone that dies whenever it likes.
#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityProfile.h"
#include "Game/Activity/DailySign/DailySignConfig.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Activity/ExchangeOffers/CompCommodity.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/UserData/ExchangeShopProfile.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

// Each day signs the calendar, turns the wheel and buys in the store, and after each of these the
// process may die. A death may take back a whole step, but not its price without its prize or the
// other way round.
class EventMonth : public EconomyWorld {
protected:
    static constexpr int Coin = 1100603, SignPrize = Chocolate, WheelPrize = Herbs, StorePrize = Gem, Cost = 100;

    EventMonth() { Open(); }

    // Called again after each restart, for the tables must be there before the profiles are used.
    void Open() {
        Use<ActivityConfig>("410301 magic_wheel CurrencyType=1100300 Consume=100 ResetTime=20");
        Use<WheelActivityConfig>("45000001 EventId=410301\n    Free 12020031 1 1\n    Pay 12020031 1 1");
        // Ten coins for one gem, three times, with a wait of 86400 seconds, which is the day that
        // the test passes each time.
        Use<ExchangeShopConfig>("3600301 ItemId=1100100 Amount=1 CurrencyId=1100603 Cost=10 Limit=3 CDTime=86400");
        std::string week;
        for (int day = 1; day <= 7; ++day)
            week += std::to_string(430000 + day) + "\n    Rewards\n        12010011 1 1\n";
        Use<DailySignConfig>(week);
    }
    // Now and then the process is gone, at once or after the frame that saves.
    void MaybeDie() {
        if (Random::Shared().Range(0, 3) > 0) return;
        // Half of the deaths come after a frame that has saved, the others lose what is not yet on
        // the disk.
        if (Random::Shared().Coin()) Frame::Step(0.02);
        // The clock is carried over the restart, or the day would change with it.
        const DateTime now = TimeKit::GetServerTimeUtc();
        Restart();
        Open();
        TimeKit::SetServerTimeUtc(now);
    }
    int Bought() {
        return Profile<ExchangeShopProfile>()
            ->GetOrCreateExchangeData(*Config<ExchangeShopConfig>().QueryById(3600301))
            ->TotalLimit;
    }
};

TEST_F(EventMonth, EveryPrizeComesOnceAndNothingIsPaidForNothing) {
    Random::Shared().Seed(3);
    Profile<CurrencyProfile>()->AddCurrencyNumById(CityCoin, 100000);
    Profile<CurrencyProfile>()->AddCurrencyNumById(Coin, 2000);
    Frame::Step(0.02);
    int freeTurns = 0;
    for (int day = 0; day < 90; ++day) {
        // The calendar
        if (auto today = Profile<DailySignProfile>()->SetSignDay()) RewardHelper::Grant({*today}, "Test");
        // A second signing on the same day gives nothing.
        EXPECT_FALSE(Profile<DailySignProfile>()->SetSignDay());
        Profile<DailySignProfile>()->SetSignBoxDay();
        MaybeDie();
        const int signedDays = Profile<DailySignProfile>()->CurSignDay;
        // The count of signed days starts over after a round, so the two are compared by their
        // remainder: with rounds of seven, 9 presents fit 2 signed days.
        EXPECT_EQ((Held(SignPrize) - signedDays) % DailySignProfile::Days, 0) << "day " << day;
        EXPECT_LE(Held(SignPrize), day + 1);

        // The wheel: what it cost is what it gave
        const int64_t coins = Balance(CityCoin);
        const int before = Held(WheelPrize);
        const std::string lastFree = Profile<ActivityProfile>()->MagicWheelResetTime;
        // One turn is free and one costs 100. After a possible death either both have happened or
        // neither has.
        for (int turn = 0; turn < 2; ++turn) {
            MagicActivityWheelDataController wheel;
            wheel.InitCurrentRewardPool();
            float angle = 0;
            wheel.TryGetReward(angle);
        }
        MaybeDie();
        const int64_t paid = coins - Balance(CityCoin);
        const bool wasFree = Profile<ActivityProfile>()->MagicWheelResetTime != lastFree;
        freeTurns += wasFree;
        const int won = Held(WheelPrize) - before;
        EXPECT_TRUE((won == 0 && paid == 0 && !wasFree) || (won == 2 && paid == Cost && wasFree)) << won << " " << paid;

        // The store
        for (int i = 0; i < 5; ++i) Sell(CompCommodity::SaleOf(*Config<ExchangeShopConfig>().QueryById(3600301)));
        MaybeDie();
        EXPECT_EQ(Balance(StorePrize), Bought());
        EXPECT_EQ(Balance(Coin), 2000 - 10 * Bought());
        // A death on the next day can reach back no further than this.
        Store().SaveFile();  // the player puts the phone away
        PassTime(86400);
    }
    // Ninety days less those lost to deaths; the bound shows that the prizes do come, as the
    // checks above would also hold if nothing ever did.
    EXPECT_GE(Held(SignPrize), 60) << "a day whose present was lost with the process can be signed again";
    EXPECT_GE(freeTurns, 60);
}

}  // namespace
}  // namespace Game
