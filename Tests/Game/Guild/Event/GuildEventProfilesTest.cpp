// What the game keeps of the guild's two events: which one, how far it is, and what is still owed.
#include <cstdlib>
#include <ctime>

#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Tests/Game/Guild/GuildWorld.h"

namespace Game {
namespace {

constexpr int64_t Hour = 3600;

// Gives the two profiles events as the server would send them and finished levels as the
// restaurant would report them, then reads back status, score and coins. Times are seconds from
// the server's present, so a negative one has passed.
class GuildEventProfiles : public GuildWorld {
protected:
    static constexpr int GuildCoin = 1101000;
    Handle<GuildTournamentProfile> Tournament = Profile<GuildTournamentProfile>();
    Handle<GuildChestsProfile> Chests = Profile<GuildChestsProfile>();

    // The coin needs its row in the configuration before a test can pay it out or read its
    // balance.
    GuildEventProfiles() { Use<CurrencyConfig>("1101000 Type=GuildCoin"); }
    template <class Config>
    InGameEvent Event(int id, int64_t startsIn, int64_t endsIn, const Config& config) {
        const int64_t now = TimeKit::GetServerUnixTime();
        return {"", "", id, now + startsIn, now + endsIn, Json::Parse(ToJsonText(config, FieldNames::Wire)), {}};
    }
    void TellTournament(int id, int64_t startsIn, int64_t endsIn,
                        TeamTournamentTypes goal = TeamTournamentTypes::Heart) {
        // Two members are needed, and settling lasts ten minutes after the end.
        TeamTournamentConfig config{.Type = goal, .MemberNumRequirement = 2, .SettleDuration = 600};
        const InGameEvent event = Event(id, startsIn, endsIn, config);
        Tournament->OnServerDataFetched(&event);
    }
    void TellChests(int id, int64_t startsIn, int64_t endsIn) {
        // The first chest opens at 10 points and holds 20 coins, the second at 20 points with 30
        // coins.
        TeamChestConfig config{.StageRewards = {{1, 10, {Reward(GuildCoin, 20)}}, {2, 20, {Reward(GuildCoin, 30)}}}};
        const InGameEvent event = Event(id, startsIn, endsIn, config);
        Chests->OnServerDataFetched(&event);
    }
    void Members(size_t count) {
        // Added entries all point to one and the same blank member, which is enough where only the
        // number of people counts. Changing one would change them all.
        GuildManager::Instance().GuildMainCache->TeamMembers.resize(count, std::make_shared<TeamMemberProfile>());
    }
    struct Result {
        int Hearts = 0;
        float Coins = 0;
        int Stars = 0;
    };
    // Plays a level by its messages alone: first the start, then the completion with the
    // statistics and the level. The goal sits in the level's entry, so that has to be set before
    // the message goes out.
    void Win(Result result, LevelType type = LevelType::Normal, LevelGoal goal = LevelGoal::Gold) {
        auto statistics = std::make_shared<LevelStatistics>();
        statistics->HeartCount = result.Hearts;
        statistics->CurGolds = result.Coins;
        statistics->LevelScore = result.Stars;
        auto level = std::make_shared<LevelInfo>();
        level->LevelType = type;
        auto row = std::make_shared<LevelEntry>();
        row->Goal.Type = goal;
        level->SetLevelEntry(row);
        Tell(MessageKey::LevelManager_LevelStart);
        Tell(MessageKey::LevelManager_LevelComplete, statistics, level);
    }
};

TEST_F(GuildEventProfiles, ATournamentKnowsItsDay) {
    using enum ActivityStatus;
    // HasPrize says that the prize has already been taken. Whoever is alone can't join without
    // points but stays in with one. An end 300 seconds ago is within the 600 for settling, and at
    // 900 the prize decides whether anything is still open.
    const struct {
        int64_t Starts, Ends;
        size_t People;
        int Score;
        bool HasPrize;
        ActivityStatus Status;
    } days[] = {
        {Hour, 9 * Hour, 3, 0, false, WaitingActive}, {-Hour, Hour, 1, 0, false, NoQualifyJoin},
        {-Hour, Hour, 1, 1, false, IsActive},         {-Hour, Hour, 2, 0, false, IsActive},
        {-9 * Hour, -300, 2, 5, true, InSettle},      {-9 * Hour, -900, 2, 5, false, SettledAndWaitReceiveRewards},
        {-9 * Hour, -900, 2, 5, true, Unavailable}};
    EXPECT_EQ(Tournament->GetStatus(), Unavailable) << "there was none yet";
    int id = 40;
    for (const auto& day : days) {
        // Ids go up by two because an event with an open prize holds its place against the very
        // next one, but not against the one after that.
        TellTournament(id += 2, day.Starts, day.Ends);
        // Members and score are set after the event is told, since a new event starts with its
        // score at 0.
        Members(day.People);
        Tournament->Score = day.Score;
        Tournament->LeaderBoardRewardHasClaimed = day.HasPrize;
        EXPECT_EQ(Tournament->GetStatus(), day.Status) << id;
    }
}

TEST_F(GuildEventProfiles, ATournamentStaysUntilItsPrizeIsTaken) {
    // Over for an hour, so the ten minutes of settling are past and the prize can be collected.
    TellTournament(41, -9 * Hour, -Hour);
    Tournament->SetBasicData(12, 3);
    Tournament->Score = 70;
    Tournament->ClaimedStage(1);
    // The next id arrives while the prize of 41 is open, so 41 stays. The same message after the
    // claim brings in 42, with no score and no claimed stages.
    TellTournament(42, -Hour, Hour);
    EXPECT_EQ(Tournament->EventId, 41);
    EXPECT_EQ(Tournament->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
    Tournament->ClaimLeaderBoardReward();
    TellTournament(42, -Hour, Hour);
    EXPECT_EQ(Tournament->EventId, 42);
    EXPECT_EQ(Tournament->Score, 0);
    EXPECT_TRUE(Tournament->ClaimedStages.empty());
    EXPECT_TRUE(Tournament->IsCheckedNewEvent());

    Tournament->SetBasicData(12, 3);
    TellTournament(44, -Hour, Hour);
    EXPECT_EQ(Tournament->EventId, 44) << "two weeks later nobody waits any more";
    TellTournament(45, -Hour, Hour);
    EXPECT_EQ(Tournament->EventId, 45) << "the guild wasn't in the last one";

    // What was taken stays taken when the same one comes a second time.
    Tournament->ClaimedStage(2);
    // The profile is emptied, yet the same id brings stage 2 back. The record of claims must
    // outlive ClearData, or a stage could be paid twice.
    Tournament->ClearData();
    TellTournament(45, -Hour, Hour);
    EXPECT_EQ(Tournament->ClaimedStages, std::vector{2});
}

TEST_F(GuildEventProfiles, ALevelCountsWhatTheTournamentAsksFor) {
    using enum TeamTournamentTypes;
    // The level is the same each time, 7 hearts and 152.9 coins. Coins count as whole ones, so
    // 152, and only where the level's goal is gold. A delivery challenge brings nothing.
    const struct {
        TeamTournamentTypes Goal;
        LevelType Type;
        LevelGoal LevelGoal;
        int Counts;
    } cases[] = {{Heart, LevelType::Normal, LevelGoal::Gold, 7},
                 {Gold, LevelType::Normal, LevelGoal::Gold, 152},
                 {Gold, LevelType::Normal, LevelGoal::Dish, 0},
                 {Heart, LevelType::DeliveryChallenge, LevelGoal::Gold, 0}};
    int id = 10;
    for (const auto& one : cases) {
        TellTournament(id += 2, -Hour, Hour, one.Goal);
        Members(3);
        Win({7, 152.9f, 1}, one.Type, one.LevelGoal);
        // Both numbers agree because each case has a new event: what the last level brought is
        // then also the whole score.
        EXPECT_EQ(Tournament->ScoreInGame(), one.Counts);
        EXPECT_EQ(Tournament->Score, one.Counts);
    }
    // Earns hearts first, so that there is something for the change of guild to wipe out.
    Win({7, 0, 1});
    Join(13, 1);  // another guild
    EXPECT_EQ(Tournament->Score, 0);
}

TEST_F(GuildEventProfiles, ThreeStarsFillTheChestsAndBringACoinOrTwo) {
    TellChests(70, -Hour, Hour);
    Members(2);
    const int before = Balance(GuildCoin);
    // Two stars are too few, and an extra level doesn't count even with three, so neither has
    // anything to show at the end of the level.
    Win({.Stars = 2});
    Win({.Stars = 3}, LevelType::Extra);
    EXPECT_FALSE(Chests->ShowInGameWinWindow());
    // Each win gives one point, and twenty are enough to reach the day's limit of coins. Points go
    // on after the limit, which is why the last win still has one reward to show.
    for (int won = 1; won <= 20; ++won) Win({.Stars = 3});
    EXPECT_EQ(Chests->TotalScore, 20);
    EXPECT_EQ(Balance(GuildCoin), before + GuildChestsProfile::GuildGoldCoinPerDay);
    EXPECT_EQ(Chests->InGameReward().size(), 1u) << "only the point";
}

TEST_F(GuildEventProfiles, ADayBringsItsCoinsOnceWhereverThePlayerIs) {
    constexpr int All = GuildChestsProfile::GuildGoldCoinPerDay;
    // At eight in the evening UTC the zones disagree about the date: 14 hours ahead it is already
    // the morning of 1 January, 12 hours behind it is still the morning of 31 December.
    const DateTime lastOfYear(2026, 12, 31, 20);
    TimeKit::SetServerTimeUtc(lastOfYear);
    // The event has to run on for 900 days, because one of the stays is 400 days later.
    TellChests(70, -Hour, 900 * 24 * Hour);
    Members(2);
    // Paid goes by the local date, and a date that was paid stays paid. Coming back from 1 January
    // to 31 December brings nothing, nor does day 2 after day 400. Day 3 is still paid after day
    // 400, so remembering just the latest date wouldn't do. Day 3 in the last zone is the same 3
    // January, and day 4 is a new date.
    const struct {
        const char* Zone;  // as POSIX writes them: west of Greenwich is above 0
        double Days;
        int Paid;
    } stays[] = {{"GMT0", 0, All},  {"KIRI-14", 0, All}, {"GMT0", 0, 0},     {"BAKER12", 0, 0},
                 {"KIRI-14", 0, 0}, {"GMT0", 2, All},    {"GMT0", 400, All}, {"GMT0", 2, 0},
                 {"GMT0", 3, All},  {"BAKER12", 3, 0},   {"BAKER12", 4, All}};
    for (const auto& [zone, days, paid] : stays) {
        setenv("TZ", zone, 1);
        TimeKit::SetServerTimeUtc(lastOfYear.AddDays(days));
        const int before = Balance(GuildCoin);
        // Twenty wins reach the day's limit, so a stay brings either the full amount or nothing.
        for (int i = 0; i < 20; ++i) Win({.Stars = 3});
        EXPECT_EQ(Balance(GuildCoin) - before, paid) << zone << ", day " << days;
    }
    // The zone belongs to the whole process and the clock is shared, so both are put back for the
    // tests that follow.
    unsetenv("TZ");
    tzset();
    TimeKit::SetServerTimeUtc(DateTime::UtcNow());
}

// After the restart neither the member list nor the server can say whether enough people are in
// the guild, so the saved IsJoined decides. The first round scores 0 and the second 1.
TEST_F(GuildEventProfiles, WinsFillTheChestsAlsoWhenTheGameBeganWithoutANetwork) {
    TellChests(70, -Hour, Hour);
    for (bool wasComplete : {false, true}) {
        Chests->EventConfig.MemberNumRequirement = 2;
        Chests->IsJoined = wasComplete;  // as the members' board has said
        // The profile goes into the cache first and the cache into the file second; the other way
        // round the file would miss these values.
        Chests->SaveToCache();
        GameSave::StoreCacheFile(true);
        Restart();
        // The restart makes the fixture's setup stale: the coin's row is given again, and the
        // profile's handle is fetched anew before it is used.
        Use<CurrencyConfig>("1101000 Type=GuildCoin");
        GuildManager::Instance().ReleaseCache();
        Chests = Profile<GuildChestsProfile>();
        Win({.Stars = 3});
        EXPECT_EQ(Chests->TotalScore, wasComplete);
    }
}

TEST_F(GuildEventProfiles, NoChestOpensForAnotherWeeksPoints) {
    TellChests(70, -Hour, Hour);
    Members(2);
    // 15 points reach the chest at 10 but not the one at 20, so exactly one is owed when event 71
    // arrives. Until it is opened, 70 stays and new wins count for neither.
    Chests->RemoteGuildScore = 15;
    TellChests(71, -Hour, Hour);
    EXPECT_EQ(Chests->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
    Win({.Stars = 3});
    EXPECT_EQ(Chests->TotalScore, 0) << "first the old ones";
    EXPECT_TRUE(Chests->CheckNeedClaimPassedEventRewards());
    EXPECT_EQ(Chests->OpenNextChest().AmountOf(GuildCoin), 20);
    EXPECT_FALSE(Chests->CheckNeedClaimPassedEventRewards());
    // The change comes only after the last owed chest is open. The new event starts without
    // points, so it has nothing to open.
    Chests->ChangeToNewEvent();
    EXPECT_EQ(Chests->EventId, 71);
    EXPECT_EQ(Chests->GetStatus(), ActivityStatus::IsActive);
    EXPECT_TRUE(Chests->OpenNextChest().IsEmpty());

    // A guild change doesn't bring back what waited before it.
    TellChests(72, -Hour, Hour);
    // Joining another guild drops the current event, and with nothing left waiting the next one
    // told takes its place at once.
    Join(13, 1);
    EXPECT_EQ(Chests->GetStatus(), ActivityStatus::Unavailable);
    TellChests(73, -Hour, Hour);
    Members(2);
    EXPECT_EQ(Chests->EventId, 73);
    EXPECT_EQ(Chests->GetStatus(), ActivityStatus::IsActive);
}

}  // namespace
}  // namespace Game
