// Wheels and days of signing in give what their tables promise.
#include <cmath>
#include <map>

#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityProfile.h"
#include "Game/Activity/DailySign/DailySignConfig.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class Draws : public EconomyWorld {
protected:
    static constexpr int Wheel = MagicActivityWheelDataController::MagicWheelActivityId;
    Draws() {
        Use<ActivityConfig>("410301 magic_wheel CurrencyType=1100300 Consume=100 ResetTime=20");
        Use<SystemUnlockConfig>("402001 Level=-1");
        Random::Shared().Seed(7);
    }
    static std::string Slots(std::vector<int> weights) {
        std::string rows = "each EventId=410301\n";
        for (size_t i = 0; i < weights.size(); ++i)
            rows += std::to_string(45000001 + i) + " DisplayOrder=" + std::to_string(i) + "\n    Free 12010011 1 " +
                    std::to_string(weights[i]) + "\n    Pay 12010011 1 1\n";
        return rows;
    }
    void Earn(int64_t coins) { Profile<CurrencyProfile>()->AddCurrencyNumById(CityCoin, coins - Balance(CityCoin)); }
};

TEST_F(Draws, EverySlotWinsAsOftenAsItsWeightSays) {
    constexpr int Turns = 100000;
    for (const std::vector<int>& weights : {std::vector{1, 1, 1, 1}, {0, 5, 20, 75}, {24, 14, 12, 16, 14, 8, 9, 3}}) {
        Use<WheelActivityConfig>(Slots(weights));
        BaseWheelDataController wheel(Wheel);
        wheel.InitCurrentRewardPool();
        std::map<int, int> won;
        for (int i = 0; i < Turns; ++i) {
            float angle = 0;
            wheel.TryGetReward(angle);
            ++won[static_cast<int>(std::lround((360 - angle) / 360 * static_cast<float>(weights.size())))];
        }
        int total = 0;
        for (int weight : weights) total += weight;
        for (size_t i = 0; i < weights.size(); ++i) {
            const double expected = static_cast<double>(Turns) * weights[i] / total;
            EXPECT_NEAR(won[static_cast<int>(i)], expected, 5 * std::sqrt(expected) + 0.5) << "slot " << i;
        }
    }
}

TEST_F(Draws, TheWheelIsFreeOnceADayAndThenEverDearer) {
    Use<WheelActivityConfig>(Slots({1, 1}));
    MagicActivityWheelDataController wheel;
    wheel.InitCurrentRewardPool();
    float angle = 0;
    Earn(0);
    EXPECT_FALSE(wheel.TryGetReward(angle).IsEmpty());
    EXPECT_FALSE(wheel.IsFree());
    EXPECT_TRUE(wheel.TryGetReward(angle).IsEmpty()) << "no coins, no turn";
    Earn(1750);
    for (int price : {100, 400, 1200}) {
        EXPECT_EQ(wheel.QueryCost(), price);
        EXPECT_FALSE(wheel.TryGetReward(angle).IsEmpty());
    }
    EXPECT_EQ(Balance(CityCoin), 50);
    PassTime(20 * 3600 - 1);
    EXPECT_FALSE(wheel.IsFree());
    PassTime(2);
    EXPECT_EQ(wheel.QueryCost(), 0);
    EXPECT_FALSE(wheel.TryGetReward(angle).IsEmpty());
    EXPECT_EQ(wheel.QueryCost(), 100);

    PassTime(-400.0 * 86400);  // the device's clock was a year ahead
    EXPECT_FALSE(wheel.IsFree());
    PassTime(20 * 3600);
    EXPECT_TRUE(wheel.IsFree());
    for (int turns : {20, 25, 31, 64, 5000}) EXPECT_GE(wheel.PriceOf(turns, 100), 1000000000) << turns;
}

TEST_F(Draws, AnEmptyWheelTakesNothing) {
    Use<WheelActivityConfig>("");
    MagicActivityWheelDataController wheel;
    wheel.InitCurrentRewardPool();
    float angle = 0;
    EXPECT_TRUE(wheel.TryGetReward(angle).IsEmpty());
    EXPECT_TRUE(wheel.IsFree()) << "the free turn is still there";
    Profile<ActivityProfile>()->SetMagicWheelResetTime("03/02/2026 20:00:00");
    Earn(500);
    EXPECT_TRUE(wheel.TryGetReward(angle).IsEmpty());
    EXPECT_EQ(Balance(CityCoin), 500);
}

class SignIn : public Draws {
protected:
    SignIn() {
        Use<RestaurantConfig>("35001 Region=1 GoldRange=50,100");
        Use<DailySignConfig>(R"(
            430001
                Rewards
                    1100300 0 1
            430002
                Rewards
                    12010011 1 1
            430003
                Rewards
                    1100100 2 1
            430004
                Rewards
                    12020033 1 1
            430005
                Rewards
                    1100100 3 1
            430006
                Rewards
                    1100100 4 1
            430007
                Rewards
                    1100100 10 1)");
        Messages().RegisterMessage(MessageKey::DailyTaskWindow_CheckTask, LifeId(_listener),
                                   [this](DailyTaskType, int, SetValueMethod method) { _method = method; });
    }
    // What the day brings; the box of a seventh one too.
    int Visit() {
        std::optional<Reward> today = Profile<DailySignProfile>()->SetSignDay();
        _boxes += Profile<DailySignProfile>()->SetSignBoxDay().has_value();
        return today ? today->Id : 0;
    }
    SetValueMethod _method = SetValueMethod::Add;
    int _boxes = 0;

private:
    struct Listener : Object {
    } _listener;
};

TEST_F(SignIn, EachDayPaysOnceAndMissedDaysWait) {
    Handle<DailySignProfile> profile = Profile<DailySignProfile>();
    const int week[] = {CityCoin, Chocolate, Gem, CityCoin /* no such booster yet */, Gem, Gem, Gem};
    for (int day = 0; day < DailySignProfile::Days; ++day) {
        EXPECT_TRUE(profile->CanSign());
        EXPECT_EQ(Visit(), week[day % 7]) << day;
        EXPECT_EQ(Visit(), 0) << "the same day";
        EXPECT_EQ(_boxes, (day + 1) / 7);
        const bool isPause = day == 3;
        PassTime(isPause ? 5 * 86400 : 86400);
        if (day == 4) EXPECT_EQ(_method, SetValueMethod::Equals) << "days in a row begin anew";
        if (day == 5) EXPECT_EQ(_method, SetValueMethod::Add);
    }
    EXPECT_EQ(profile->GetSignDay(), 0) << "a new round";
    EXPECT_EQ(Visit(), CityCoin);
    EXPECT_EQ(profile->CurSignDay, 1);
    EXPECT_EQ(profile->SignBoxDay, 0);
}

TEST_F(SignIn, TheDayChangesAtMidnightAndAWrongClockDoesNotLockTheDoor) {
    TimeKit::SetServerTimeUtc(DateTime(2026, 3, 2, 23, 59, 30));
    EXPECT_NE(Visit(), 0);
    PassTime(60);
    EXPECT_NE(Visit(), 0);
    EXPECT_EQ(_method, SetValueMethod::Add);
    PassTime(-3600 * 2);  // a small correction over midnight gives nothing twice
    EXPECT_EQ(Visit(), 0);
    PassTime(300 * 86400.0);
    EXPECT_NE(Visit(), 0);
    PassTime(-200 * 86400.0);
    Profile<DailySignProfile>()->FixErrorData();  // at the next start
    EXPECT_EQ(Visit(), 0);
    PassTime(86400);
    EXPECT_NE(Visit(), 0);
}

TEST_F(SignIn, AnEveningWithTheClockBringsEachDayOnce) {
    Use<WheelActivityConfig>(Slots({1, 1}));
    MagicActivityWheelDataController wheel;
    wheel.InitCurrentRewardPool();
    float angle = 0;
    int presents = 0, freeTurns = 0;
    for (int i = 0; i < 28; ++i)
        for (double day : {86400.0, -86400.0}) {
            PassTime(day);
            Profile<DailySignProfile>()->FixErrorData();
            Profile<DailySignProfile>()->LastDate.clear();  // as if it had gone back with the clock
            presents += Visit() != 0;
            if (!wheel.IsFree()) continue;
            freeTurns += !wheel.TryGetReward(angle).IsEmpty();
            Profile<ActivityProfile>()->SetMagicWheelResetTime("01/01/2020 00:00:00");
        }
    EXPECT_EQ(presents, 2);
    EXPECT_EQ(freeTurns, 2);
}

}  // namespace
}  // namespace Game
