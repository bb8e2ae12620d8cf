#include "Game/Common/Persistence/SavedTimes.h"

#include <cstdlib>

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
    for (double days : {1, 9000}) {
        StartAt(today);
        Profile<EnergyProfile>()->SuperEnergyEndTime = today.AddDays(1).UnixSeconds();
        const DateTime wrong = today.AddSeconds(60).AddDays(-days);
        StartAt(wrong);
        Hearts.Reset();
        EXPECT_TRUE(Hearts.IsUseSuperEnergy);
        EXPECT_LE(SecondsFrom(wrong, Profile<EnergyProfile>()->SuperEnergyEndTime), 86400);
        for (double later : {300, 600}) {
            StartAt(today.AddSeconds(later));
            EXPECT_EQ(SecondsFrom(today, Profile<EnergyProfile>()->SuperEnergyEndTime), 86400) << days;
        }
        today = today.AddDays(30);
    }
}

TEST_F(WrongClock, ThatWasAheadGivesNothingWhenItsTimeComes) {
    StartAt(Today);
    StartAt(Today.AddDays(1));
    StartAt(Today.AddSeconds(300));
    Profile<EnergyProfile>()->SuperEnergyEndTime = Today.AddHours(1).UnixSeconds();
    const std::string signedIn = Profile<PlayerBehaviorProfile>()->LastLoginTime = Today.ToText();
    StartAt(Today.AddHours(12));
    StartAt(Today.AddHours(25));
    EXPECT_EQ(SecondsFrom(Today, Profile<EnergyProfile>()->SuperEnergyEndTime), 3600);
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
    StartAt(Today.AddDays(-9000));
    Hearts.Reset();
    EXPECT_FALSE(Hearts.IsUseSuperEnergy);
    StartAt(Today);
    EXPECT_LE(Profile<EnergyProfile>()->SuperEnergyEndTime, over);
}

}  // namespace
}  // namespace Game
