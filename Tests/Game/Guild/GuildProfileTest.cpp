/*
 * Follows what the guild's profile remembers while time passes: shop limits, donations, requests
 * for hearts and the guild itself. SetTime moves the server's clock to chosen moments just before
 * and after a border, and the next call on the profile shows whether it noticed. The steps of a
 * test build on each other, as each leaves behind the state that the next one is measured against.
 * The last test also writes the save file and starts again, to see that the guild's id was kept.
 */
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/UserData/ExchangeShopProfile.h"
#include "Tests/Game/Guild/GuildWorld.h"

namespace Game {
namespace {

class GuildProfile : public GuildWorld {
protected:
    static constexpr int Weekly = GuildConfig::WeeklyShopGroup, Monthly = GuildConfig::MonthlyShopGroup;

    void SetTime(DateTime time) { TimeKit::SetServerTimeUtc(time); }
    // Limit in the profile's data counts purchases up from 0, unlike the Limit in the config,
    // which is the most one may buy.
    int Bought(int id) {
        return Profile<ExchangeShopProfile>()
            ->GetOrCreateExchangeData(*Config<ExchangeShopConfig>().QueryById(id))
            ->Limit;
    }
    void Buy(int id) {
        Profile<ExchangeShopProfile>()->OnExchangeItem(*Config<ExchangeShopConfig>().QueryById(id), true);
    }
};

TEST_F(GuildProfile, TheShopFillsItsShelvesOnMondaysAndOnTheFirst) {
    Use<ExchangeShopConfig>(
        "3600501 Group=5 ItemId=1100100 CurrencyId=1101000 Limit=2\n"
        "3600511 Group=4 ItemId=1100100 CurrencyId=1101000 Limit=2");
    // Each row is judged against the one before. 31 March lies in a later week than 9 March but in
    // the same month; 1 April is the next day, in the same week but a new month.
    struct {
        DateTime Now;
        bool IsNewWeek, IsNewMonth;
    } days[] = {
        {{2026, 3, 2}, true, true},  // a Monday; the first look
        {{2026, 3, 8, 23, 59}, false, false}, {{2026, 3, 9, 0, 0, 1}, true, false},
        {{2026, 3, 31, 23, 59}, true, false}, {{2026, 4, 1}, false, true},
        {{2027, 4, 1}, true, true},  // the same month, a year later
    };
    for (const auto& day : days) {
        SetTime(day.Now);
        // Asking also does the refresh and remembers it: the count is back at 0 right after a true
        // answer, so each shop is asked just once a day here.
        EXPECT_EQ(Guild()->CheckNeedRefreshShop(Weekly), day.IsNewWeek) << day.Now.ToText();
        EXPECT_EQ(Guild()->CheckNeedRefreshShop(Monthly), day.IsNewMonth) << day.Now.ToText();
        const DateTime monday = Guild()->GetNextRefreshTime(Weekly), first = Guild()->GetNextRefreshTime(Monthly);
        EXPECT_EQ(Bought(3600501), day.IsNewWeek ? 0 : 1);
        EXPECT_EQ(Bought(3600511), day.IsNewMonth ? 0 : 1);
        EXPECT_EQ(monday.DayOfWeek(), 1);
        EXPECT_EQ(first.Day(), 1);
        // On Monday 2 March at midnight the next refresh must be a later Monday, not the present
        // moment.
        EXPECT_TRUE(monday > day.Now && first > day.Now);
        // Buying only after a refresh keeps the count at 1, so the next row can tell a kept count
        // from an emptied one.
        if (day.IsNewWeek) Buy(3600501);
        if (day.IsNewMonth) Buy(3600511);
    }
    // Group 3 is neither of the guild's shops: the check answers false, but asking for its time
    // throws.
    EXPECT_FALSE(Guild()->CheckNeedRefreshShop(3));
    EXPECT_THROW(Guild()->GetNextRefreshTime(3), std::invalid_argument);
}

TEST_F(GuildProfile, DonationsAreCountedForTheDay) {
    SetTime({2026, 3, 2, 23, 59});
    for (auto what : {GuildDonateType::Coins, GuildDonateType::Coins, GuildDonateType::Gem, GuildDonateType::Props})
        Guild()->CompleteDonateByType(what);
    // Still the same day, so the counts must stay.
    Guild()->CheckResetDonateTimes();
    EXPECT_EQ(Guild()->DonateTimesOfCoins, 2);
    EXPECT_EQ(Guild()->DonateTimesOfGems, 1);
    EXPECT_EQ(Guild()->DonateTimesOfProps, 1);
    SetTime({2026, 3, 3, 0, 1});  // the window has stayed open
    // Nobody calls CheckResetDonateTimes after midnight here, so the donation itself has to clear
    // yesterday's counts first: coins end at 1, not 3.
    Guild()->CompleteDonateByType(GuildDonateType::Coins);
    EXPECT_EQ(Guild()->DonateTimesOfCoins, 1);
    EXPECT_EQ(Guild()->DonateTimesOfGems + Guild()->DonateTimesOfProps, 0);
}

TEST_F(GuildProfile, HeartsCanBeAskedForAgainAfterAWhile) {
    Use<GuildConfig>("HeartRequestCD 4");
    // Starts as true to show that the call overwrites it; without an earlier request it becomes
    // false and the time left is 0.
    bool isSameDay = true;
    EXPECT_EQ(Guild()->GetHeartRequestLeftTime(isSameDay), 0);
    EXPECT_FALSE(isSameDay);
    SetTime({2026, 3, 2, 10});
    Guild()->SaveHeartRequestTime();
    SetTime({2026, 3, 2, 13});
    // The wait is set in hours and returned in seconds: asked at 10, free at 14, so one hour is
    // left at 13. Half a minute after the end the result is -30, so a caller must take zero and
    // below as ready.
    EXPECT_EQ(Guild()->GetHeartRequestLeftTime(isSameDay), 3600);
    EXPECT_TRUE(isSameDay);
    SetTime({2026, 3, 2, 14, 0, 30});
    EXPECT_EQ(Guild()->GetHeartRequestLeftTime(isSameDay), -30);
}

TEST_F(GuildProfile, AnotherGuildBeginsTheTournamentAnew) {
    auto tournament = Profile<GuildTournamentProfile>();
    tournament->Score = tournament->GroupLeague = 5;
    // The same guild as before, so the score is kept; only a different id clears it.
    Guild()->SetTeamId(12);
    EXPECT_EQ(tournament->Score, 5);
    Guild()->SetTeamId(13);
    EXPECT_EQ(tournament->Score + tournament->GroupLeague, 0);
    Store().SaveFile();
    Start();
    EXPECT_EQ(Guild()->CacheTeamId, 13);
}

}  // namespace
}  // namespace Game
