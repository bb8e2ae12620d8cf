#include "Game/Common/Persistence/SavedTimes.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <random>

#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Activity/WelcomePack/WelcomePackProfile.h"
#include "Game/BattlePass/BattlePassDoubleScoreProfile.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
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

// A save of which only the hearts matter, so that thousands of starts cost nothing.
class Hours {
public:
    int64_t& End() const { return _hearts->SuperEnergyEndTime; }

    int64_t Left() const { return std::max<int64_t>(0, End() - SavedTimes::Now()); }
    void Start(int64_t clock) {
        if (clock >= SavedTimes::Now()) _meta->ClockBehind = 0;  // a process begins with the device's clock
        TimeKit::SetServerTimeUtc(DateTime::FromUnix(clock));
        SavedTimes::Mend(_save, SavedTimes::Now());
        _meta->BeginSession();
        _found = SavedTimes::Ahead(_save);
    }
    void HearFromServer(int64_t today) {
        const int64_t before = SavedTimes::Now();
        TimeKit::SetServerTimeUtc(DateTime::FromUnix(today));
        SavedTimes::Follow(_save, _found, before, today);
    }
    void Stay(int64_t seconds) {
        SavedTimes::Note(_save);
        constexpr double LongestFrame = 1.0 / 3;
        Clock::SetScale(static_cast<double>(seconds) / LongestFrame);
        Frame::Step(LongestFrame);
        Clock::SetScale(1);
        TimeKit::SetServerTimeUtc(DateTime::FromUnix(SavedTimes::Now() + seconds));
        SavedTimes::Note(_save);
    }

private:
    std::shared_ptr<MetaProfile> _meta = std::make_shared<MetaProfile>();
    std::shared_ptr<EnergyProfile> _hearts = std::make_shared<EnergyProfile>();
    SavedTimes::Profiles _save{_meta, _hearts};
    SavedTimes::Times _found;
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

// A page takes for sleep whatever the device's clock has gained while it was hidden.
TEST_F(WrongClock, ThatWasPutForwardWhileTheGameSleptTakesNothing) {
    StartAt(Today);
    Profile<EnergyProfile>()->SuperEnergyEndTime = Today.AddDays(1).UnixSeconds();
    auto bought = std::make_shared<PersistentStateEntity>(1, Today.AddHours(9).UnixSeconds());
    Profile<ShopProfile>()->TimedItems = {bought};
    Tell(MessageKey::Application_Pause, true);
    Tell(MessageKey::Application_Pause, false);
    Frame::Step(5 * 3600);
    const int64_t woke = TimeKit::GetServerUnixTime();
    Profile<EnergyProfile>()->LastUseEnergyTime = woke + 60;
    auto later = std::make_shared<PersistentStateEntity>(2, woke + 900);
    Profile<ShopProfile>()->TimedItems.push_back(later);
    Store().SaveFile();
    SetRight(Today.AddSeconds(600));
    EXPECT_EQ(SecondsFrom(Today, Profile<EnergyProfile>()->SuperEnergyEndTime), 86400);
    EXPECT_EQ(SecondsFrom(Today, bought->RecordTime), 9 * 3600);
    EXPECT_EQ(SecondsFrom(Today, Profile<EnergyProfile>()->LastUseEnergyTime), 660) << "or hearts wait for five hours";
    EXPECT_EQ(SecondsFrom(Today, later->RecordTime), 1500);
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
    auto day = [this](double days) { return Today.AddDays(days).UnixSeconds(); };
    Hours hours;
    hours.Start(day(-300));
    hours.End() = day(-299);
    for (int past = -150; past < 0; ++past) {
        hours.Start(day(past));
        hours.Stay(600);
    }
    hours.HearFromServer(day(-1));
    hours.Start(day(-9000));
    EXPECT_EQ(hours.Left(), 0);
    hours.Start(day(0));
    EXPECT_EQ(hours.End(), day(-299));
}

TEST_F(WrongClock, OfAnotherDeviceStaysThere) {
    const DateTime wrong = Today.AddDays(30);
    StartAt(wrong);
    Profile<EnergyProfile>()->SuperEnergyEndTime = wrong.AddDays(1).UnixSeconds();
    Profile<PlayerBehaviorProfile>()->LastLoginTime = wrong.ToText();
    Store().SaveFile();
    const std::string cloud = GameSave::LoadRawBytesFromCache();
    Store().TryCreateFile();
    StartAt(Today);
    ASSERT_TRUE(Store().TryLoadServerData(cloud) && Store().TryOverwriteWithServerCache());
    EXPECT_EQ(SecondsFrom(Today, Profile<EnergyProfile>()->SuperEnergyEndTime), 86400);
    EXPECT_EQ(Profile<PlayerBehaviorProfile>()->LastLoginTime, Today.ToText());
}

// The server has told the other one that it is behind, and its minutes are a little ahead of ours.
TEST_F(WrongClock, OfAnotherDeviceIsNotOurs) {
    StartAt(Today.AddHours(-5));
    SetRight(Today.AddSeconds(120));
    Store().SaveFile();
    const std::string cloud = GameSave::LoadRawBytesFromCache();
    Store().TryCreateFile();
    StartAt(Today);
    ASSERT_TRUE(Store().TryLoadServerData(cloud) && Store().TryOverwriteWithServerCache());
    EXPECT_EQ(TimeKit::GetServerTimeUtc(), Today);
    EXPECT_EQ(Store().Get<MetaProfile>()->ClockBehind, 0);
}

// Each with its own way of writing it down. Given are a day from today, and what stands there in the end.
TEST_F(WrongClock, LeavesEveryEndWhereItWas) {
    struct End {
        const char* What;
        std::function<void(DateTime)> Set;
        std::function<DateTime()> Get;
    };
    auto unix = [](const char* what, auto field) {
        return End{what, [field](DateTime end) { field() = end.UnixSeconds(); },
                   [field] { return DateTime::FromUnix(field()); }};
    };
    auto text = [](const char* what, auto field) {
        return End{what, [field](DateTime end) { field() = DateTimeUtils::ToUnifiedString(end); },
                   [field] { return DateTimeUtils::Convert2DateTime(field()); }};
    };
    const End ends[] = {
        unix(
            "hearts", []() -> auto& { return Profile<EnergyProfile>()->SuperEnergyEndTime; }),
        unix(
            "deliveries", []() -> auto& { return Profile<RestaurantProfile>()->InstantDeliveryEndTime; }),
        text(
            "a lent booster", []() -> auto& {
                auto& items = Profile<ConsumablesProfile>()->Entries;
                if (items.empty()) items.push_back(std::make_shared<ConsumablesItem>());
                return items.front()->UnlimitedUseEndTime;
            }),
        text(
            "the welcome offer", []() -> auto& { return Profile<WelcomePackProfile>()->EndTime; }),
        text(
            "a day of double points", []() -> auto& { return Profile<BattlePassDoubleScoreProfile>()->EndTime; }),
        text(
            "tasks of who came back", []() -> auto& { return Profile<ReturnTaskProfile>()->EndTime; }),
    };
    StartAt(Today);
    const DateTime end = Today.AddDays(1);
    for (const End& each : ends) each.Set(end);
    int minutes = 0;
    for (double days : {30, 0, -3, 0, -9000, 0, 1800, -3, 0}) {
        StartAt(Today.AddSeconds(60 * ++minutes).AddDays(days));
        for (const End& each : ends) {
            SCOPED_TRACE(testing::Message() << each.What << ", start " << minutes);
            const double left = each.Get() - TimeKit::GetServerTimeUtc();
            if (days == 0) EXPECT_EQ(each.Get(), end);
            EXPECT_EQ(left > 0, days <= 0);
            EXPECT_LE(left, 86400);
        }
    }
    SetRight(end.AddSeconds(600));
    StartAt(Today);
    for (const End& each : ends) EXPECT_LE(each.Get(), Today) << each.What << " came again after its end";
    EXPECT_LE(Store().Get<MetaProfile>()->Ends.size(), std::size(ends));
}

struct EarlierMeta {
    int64_t GameTime = 0;
    std::vector<int64_t> SessionStarts;
    int64_t MovedBy = 0, MovedUntil = 0;
    RECORD(EarlierMeta, GameTime, SessionStarts, MovedBy, MovedUntil)
};

// Those before this rule had moved what ends with a clock that went back, and noted how far.
TEST_F(WrongClock, OfAnEarlierVersionCostsNothingEither) {
    constexpr int64_t Day = 86400;
    struct {
        double GameTime, MovedBy;  // days from today
    } cases[] = {{0, 0}, {-3, 3}, {-9000, 9000}};
    for (const auto& [gameTime, movedBy] : cases) {
        StartAt(Today);
        const DateTime then = Today.AddDays(gameTime);
        Profile<EnergyProfile>()->SuperEnergyEndTime = then.AddDays(1).UnixSeconds();
        Profile<EnergyProfile>()->SaveToCache();
        const EarlierMeta meta{.GameTime = then.UnixSeconds(),
                               .SessionStarts = {then.UnixSeconds()},
                               .MovedBy = static_cast<int64_t>(movedBy) * Day,
                               .MovedUntil = movedBy == 0 ? 0 : Today.UnixSeconds()};
        DataSaver::CacheOf(DataSaver::DefaultSaveFile).Set(MetaProfile::SimpleName, ToJsonText(meta));
        DataSaver::StoreCacheFile(DataSaver::DefaultSaveFile);
        const DateTime now = Today.AddSeconds(600);
        TimeKit::SetServerTimeUtc(now);
        Start();
        EXPECT_NEAR(SecondsFrom(now, Profile<EnergyProfile>()->SuperEnergyEndTime), Day, 600) << gameTime;
        SetRight(now);
    }
}

// Whoever has bought hours has them whenever the clock is right. Until the server tells the time, a wrong one may keep
// them for him while the game is closed, but he never has them open for longer than he has bought.
TEST_F(WrongClock, NeitherTakesNorMakesBoughtHours) {
    constexpr int64_t Hour = 3600, Day = 24 * Hour, Tolerated = 900;
    const int64_t errors[] = {0, 0, 0, 5 * Hour, Day, 30 * Day, 1800 * Day, -300 * Day, -4000 * Day};
    const int64_t spans[] = {600, Hour, 9 * Hour, Day, 3 * Day};
    for (unsigned seed = 0; seed < 1000 && !HasFailure(); ++seed) {
        std::mt19937 random(seed);
        auto oneOf = [&random](const auto& all) { return all[random() % std::size(all)]; };
        int64_t today = Today.UnixSeconds(), end = 0, most = 0, error = 0;
        bool wasWrong = false;
        Hours hours;
        hours.Start(today);
        hours.HearFromServer(today);
        for (int start = 0; start < 30; ++start) {
            SCOPED_TRACE(testing::Message() << "history " << seed << ", start " << start);
            if (random() % 2 == 0) error = oneOf(errors);
            hours.Start(today + error);
            const bool isOnline = random() % 3 == 0;
            if (isOnline) hours.HearFromServer(today);
            wasWrong |= error != 0 && !isOnline;

            const int64_t due = std::max<int64_t>(0, end - today);
            if (error == 0 || isOnline) EXPECT_GE(hours.Left(), due - Tolerated);
            if (!wasWrong) EXPECT_LE(hours.Left(), due + Tolerated);
            EXPECT_LE(hours.Left(), most + Tolerated);

            if (isOnline) most = hours.Left(), end = today + most, wasWrong = false;
            if (random() % 3 == 0) {
                const int64_t bought = oneOf(spans);
                hours.End() = SavedTimes::Now() + hours.Left() + bought;
                end = std::max(end, today) + bought;
                most += bought;
            }
            const int64_t open = 300 * (random() % 12);
            hours.Stay(open);
            most = std::max<int64_t>(0, most - open);
            today += open + oneOf(spans);
        }
    }
}

}  // namespace
}  // namespace Game
