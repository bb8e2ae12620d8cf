#include "Game/Common/Persistence/SavedTimes.h"

#include <algorithm>
#include <cstdlib>
#include <random>

#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

class WrongClock : public SaveWorld {
protected:
    ~WrongClock() override { TimeKit::SetServerTimeUtc(DateTime::UtcNow()); }

    const DateTime Today{2026, 5, 4, 12};
    EnergyManager Hearts;
    void StartAt(DateTime time) {
        if (Store().Get<MetaProfile>()->GameTime) Store().SaveFile();
        TimeKit::SetServerTimeUtc(time);
        Start();
    }
    static void SetRight(DateTime time) {
        const int64_t before = TimeKit::GetServerUnixTime();
        TimeKit::SetServerTimeUtc(time);
        Tell(MessageKey::GameSave_ClockSetRight, before);
    }
    static int64_t SecondsFrom(DateTime time, int64_t saved) { return saved - time.UnixSeconds(); }
};

TEST_F(WrongClock, CostsNothingOnceItIsRightAgain) {
    StartAt(Today);
    Profile<EnergyProfile>()->SuperEnergyEndTime = Today.AddHours(1).UnixSeconds();
    for (double day : {365, 366}) {  // two sessions in a wrong year
        DateTime wrong = Today.AddDays(day);
        StartAt(wrong);
        Hearts.Reset();
        EXPECT_FALSE(Hearts.IsUseSuperEnergy);
        Profile<EnergyProfile>()->LastUseEnergyTime = wrong.AddSeconds(-600).UnixSeconds();
        Profile<ShopProfile>()->TimedItems = {
            std::make_shared<PersistentStateEntity>(1, wrong.AddSeconds(900).UnixSeconds())};
        Profile<PlayerBehaviorProfile>()->LastLoginTime = wrong.ToText();
    }
    DateTime now = Today.AddSeconds(300);
    StartAt(now);
    EXPECT_EQ(SecondsFrom(now, Profile<ShopProfile>()->TimedItems[0]->RecordTime), 900) << "what was still to wait";
    EXPECT_EQ(Profile<PlayerBehaviorProfile>()->LastLoginTime, now.ToText());
    EXPECT_EQ(SecondsFrom(Today, Profile<EnergyProfile>()->SuperEnergyEndTime), 3600) << "from a right session";
    Hearts.Reset();
    EXPECT_TRUE(Hearts.IsUseSuperEnergy) << "they had run out only for the wrong clock";
    EXPECT_LE(SecondsFrom(now, Profile<EnergyProfile>()->LastUseEnergyTime), 0);

    StartAt(now.AddDays(2));
    EXPECT_EQ(SecondsFrom(now, Profile<ShopProfile>()->TimedItems[0]->RecordTime), 900)
        << "a right clock moves nothing";
}

// An empty battery is enough for that.
TEST_F(WrongClock, ThatWasBehindTakesNoGoodsEither) {
    DateTime today = Today;
    int64_t bought = 0;
    for (double days : {1, 9000}) {
        StartAt(today);
        Profile<EnergyProfile>()->SuperEnergyEndTime = today.AddDays(1).UnixSeconds();
        const DateTime wrong = today.AddSeconds(60).AddDays(-days);
        StartAt(wrong);
        Hearts.Reset();
        EXPECT_TRUE(Hearts.IsUseSuperEnergy);
        EXPECT_LE(SecondsFrom(wrong, Profile<EnergyProfile>()->SuperEnergyEndTime), bought += 86400)
            << "as long as nobody knows which clock is right";
        for (double later : {300, 600}) {
            StartAt(today.AddSeconds(later));
            EXPECT_EQ(SecondsFrom(today, Profile<EnergyProfile>()->SuperEnergyEndTime), 86400) << days;
        }
        today = today.AddDays(30);
    }
}

TEST_F(WrongClock, ThatWasAheadMovesNothingWhenItsTimeComes) {
    StartAt(Today);
    StartAt(Today.AddDays(1));
    StartAt(Today.AddSeconds(300));
    const std::string signedIn = Profile<PlayerBehaviorProfile>()->LastLoginTime = Today.ToText();
    StartAt(Today.AddHours(12));
    StartAt(Today.AddHours(25));
    EXPECT_EQ(Profile<PlayerBehaviorProfile>()->LastLoginTime, signedIn);
}

TEST_F(WrongClock, IsSetRightInTheMiddleOfAGameToo) {
    StartAt(Today);
    Profile<EnergyProfile>()->SuperEnergyEndTime = Today.AddDays(1).UnixSeconds();
    StartAt(Today.AddDays(-3));
    SetRight(Today.AddSeconds(300));
    EXPECT_EQ(SecondsFrom(Today, Profile<EnergyProfile>()->SuperEnergyEndTime), 86400);

    StartAt(Today.AddDays(30));
    auto timer = std::make_shared<PersistentStateEntity>(1, Today.AddDays(30).AddSeconds(900).UnixSeconds());
    Profile<ShopProfile>()->TimedItems = {timer};
    SetRight(Today.AddSeconds(600));
    EXPECT_EQ(SecondsFrom(Today, timer->RecordTime), 1500) << "whoever holds it sees it";
    EXPECT_EQ(SecondsFrom(Today, Profile<EnergyProfile>()->SuperEnergyEndTime), 86400);
}

TEST_F(WrongClock, ThatStaysWrongCostsNothingWhereTheServerKnowsBetter) {
    DateTime today = Today;
    for (double hours : {20, 30, -24}) {
        today = today.AddDays(30);
        StartAt(today);
        const int64_t end = Profile<EnergyProfile>()->SuperEnergyEndTime = today.AddDays(1).UnixSeconds();
        for (int start = 0; start < 3; ++start) {
            SCOPED_TRACE(testing::Message() << hours << " hours, start " << start);
            today = today.AddSeconds(600);
            StartAt(today.AddHours(hours));
            if (std::abs(TimeKit::GetServerUnixTime() - today.UnixSeconds()) > 300) SetRight(today);
            EXPECT_EQ(Profile<EnergyProfile>()->SuperEnergyEndTime, end);
            if (start > 0) {
                EXPECT_EQ(Profile<PlayerBehaviorProfile>()->LastLoginTime, today.AddSeconds(-600).ToText());
            }
            Profile<PlayerBehaviorProfile>()->LastLoginTime = today.ToText();
        }
    }
}

TEST_F(WrongClock, ThatWasFarBehindRevivesNothing) {
    StartAt(Today.AddDays(-300));
    const int64_t over = Profile<EnergyProfile>()->SuperEnergyEndTime = Today.AddDays(-299).UnixSeconds();
    for (int day = -150; day < 0; ++day) StartAt(Today.AddDays(day));
    SetRight(Today.AddDays(-1));
    StartAt(Today.AddDays(-9000));
    Hearts.Reset();
    EXPECT_FALSE(Hearts.IsUseSuperEnergy);
    StartAt(Today);
    EXPECT_EQ(Profile<EnergyProfile>()->SuperEnergyEndTime, over);
}

// Whoever has bought hours has them whenever the clock is right. Until the server tells the time, a wrong one may keep
// them for him while the game is closed, but he never has them open for longer than he has bought.
TEST_F(WrongClock, NeitherTakesNorMakesBoughtHours) {
    constexpr int64_t Hour = 3600, Day = 24 * Hour, Tolerated = 900;
    const int64_t errors[] = {0, 0, 0, 5 * Hour, Day, 30 * Day, 1800 * Day, -300 * Day, -4000 * Day};
    const int64_t spans[] = {600, Hour, 9 * Hour, Day, 3 * Day};
    for (unsigned seed = 0; seed < 20; ++seed) {
        std::mt19937 random(seed);
        auto oneOf = [&random](const auto& all) { return all[random() % std::size(all)]; };
        DateTime today = Today;
        Store().TryCreateFile();
        StartAt(today);
        SetRight(today);
        int64_t end = 0, most = 0;
        bool wasWrong = false;
        for (int start = 0; start < 12; ++start) {
            SCOPED_TRACE(testing::Message() << "history " << seed << ", start " << start);
            const int64_t error = oneOf(errors);
            const DateTime clock = today.AddSeconds(static_cast<double>(error));
            // A process begins with the device's clock.
            auto& meta = *Store().Get<MetaProfile>();
            if (clock.UnixSeconds() >= TimeKit::GetServerUnixTime()) meta.ClockBehind = 0;
            StartAt(clock);
            const bool isOnline = random() % 3 == 0;
            if (isOnline) SetRight(today);
            auto left = [] {
                return std::max<int64_t>(0,
                                         Profile<EnergyProfile>()->SuperEnergyEndTime - TimeKit::GetServerUnixTime());
            };
            const int64_t due = std::max<int64_t>(0, end - today.UnixSeconds());
            wasWrong |= error != 0 && !isOnline;
            if (error == 0 || isOnline) EXPECT_GE(left(), due - Tolerated);
            if (!wasWrong) EXPECT_LE(left(), due + Tolerated);
            EXPECT_LE(left(), most + Tolerated);
            if (isOnline) most = left(), end = today.UnixSeconds() + most, wasWrong = false;
            if (random() % 3 == 0) {
                const int64_t bought = oneOf(spans);
                Profile<EnergyProfile>()->SuperEnergyEndTime = TimeKit::GetServerUnixTime() + left() + bought;
                end = std::max(end, today.UnixSeconds()) + bought;
                most += bought;
            }
            const int64_t open = 300 * (random() % 12);
            Store().SaveFile();
            TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(static_cast<double>(open)));
            most = std::max<int64_t>(0, most - open);
            today = today.AddSeconds(static_cast<double>(open + oneOf(spans)));
        }
    }
}

}  // namespace
}  // namespace Game
