/*
 * Keeps the players' ratings for each season of duels and works out ranks from them. A season is a
 * run of the duel event, and its number keys the rows in duelRatings. DuelMatch brings results to
 * Settle, which stores the new rating; the player's game then reports its own through TakeRating,
 * which can confirm or lower it. Cooks have no rows there: their ratings follow from how much of
 * the season has passed, and are mixed with the players' when a ranking or a rank is asked for.
 */
#include "GameServer/DuelSeason.h"

#include <algorithm>
#include <cmath>

#include "Engine/Data/TextTree.h"
#include "Game/RestaurantPK/DuelRating.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "GameServer/Events.h"
#include "GameServer/Neighbours.h"
#include "GameServer/Players.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

constexpr const char* Event = "cooking_pvp";

// The index follows the order in which Ranking reads a season, and also serves the count of higher
// ratings in RankOf.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS duelRatings (
        Season INTEGER, PlayerId TEXT REFERENCES players, Value INTEGER DEFAULT 0, Most INTEGER DEFAULT 0,
        PRIMARY KEY (Season, PlayerId));
    CREATE INDEX IF NOT EXISTS duelRanking ON duelRatings (Season, Value DESC);
)"});

// Takes the rows below the ScoreFactor lines and passes over the rest of the file. Read once, at
// the first settled match.
const std::vector<RestaurantPKScoreFactor>& Factors() {
    static const std::vector<RestaurantPKScoreFactor> factors = [] {
        std::vector<RestaurantPKScoreFactor> read;
        Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("RestaurantPKCustomizeConfig.txt"));
        for (const Engine::TextLine& line : tree.Lines())
            if (line.Is("ScoreFactor"))
                for (const Engine::TextLine& row : line.Children) Engine::FromText(row, 0, read.emplace_back());
        return read;
    }();
    return factors;
}

DuelSeason SeasonOf(const EventRun& run, int64_t now) {
    const InGameEvent& event = run.Event;
    const auto length = static_cast<double>(event.EndTime - event.StartTime);
    // Halfway through a season of 14 days Passed is 0.5. The limits hold it at 1 when somebody
    // asks about a season that is already over.
    return {event.EventId, std::clamp(static_cast<double>(now - event.StartTime) / length, 0.0, 1.0)};
}
DuelSeason Find(const Call& call, int eventId, EventStatus* status = nullptr) {
    constexpr int NoSuchSeason = 113;  // the game forgets its own
    auto run = FindEvent(eventId, call.Now);
    // The number of an event of another kind is refused like one that doesn't exist.
    if (!run || run->Event.ActivityName != Event) throw Refusal(NoSuchSeason, "there is no such season");
    if (status) *status = run->Status;
    return SeasonOf(*run, call.Now);
}

void TakeRating(Call& call, int value) {
    const DuelSeason season = DuelSeason::Now(call);
    if (season.Id == 0) return;
    // The condition does the checking: with 120 stored, 100 is taken and 130 isn't. Most goes down
    // together with Value, so after that 110 is refused too, and a loss once admitted can't be
    // taken back.
    const int taken = call.Data.Run(
        "UPDATE duelRatings SET Value = ?1, Most = ?1 WHERE Season = ?2 AND PlayerId = ?3 AND ?1 BETWEEN 0 AND Most",
        value, season.Id, call.PlayerId);
    // Without a row nothing is changed, and a 0 is then simply right: he hasn't finished a match
    // this season.
    if (!taken && value != 0) throw Refusal(ServerErrorCodes::RequirementNotMet, "no match has brought that");
}
REGISTER(OwnStatistic{StatisticNames::ArenaPoints, TakeRating});

// The first hundred. Positions count from 0; equals share theirs.
std::vector<UserLeaderboardEntry> Ranking(Call& call, const DuelSeason& season) {
    constexpr size_t Most = 100;
    // A hundred players are enough, because the cooks added below can push somebody out but bring
    // nobody in.
    auto players = call.Data.Read<UserLeaderboardEntry>(
        "SELECT players.*, Id AS UserId, Value AS StatValue FROM duelRatings JOIN players ON PlayerId = Id "
        "WHERE Season = ? ORDER BY Value DESC, Id LIMIT ?",
        season.Id, static_cast<int>(Most));
    for (const Neighbour& cook : Neighbours()) {
        UserLeaderboardEntry& one = players.emplace_back();
        static_cast<UserProfile&>(one) = cook;
        one.StatValue = season.RatingOf(cook);
    }
    // Being stable, it leaves a player before a cook of the same rating, and players among
    // themselves in the order of their Ids.
    std::ranges::stable_sort(players, std::greater(), &UserLeaderboardEntry::StatValue);
    if (players.size() > Most) players.resize(Most);
    // Ratings of 50, 40, 40 and 30 get the positions 0, 1, 1 and 3.
    for (size_t i = 0; i < players.size(); ++i)
        players[i].Position =
            i > 0 && players[i].StatValue == players[i - 1].StatValue ? players[i - 1].Position : static_cast<int>(i);
    return players;
}

REGISTER(Answers(ServerHttpApi::GetCookingPvpLeaderboard,
                 [](Call& call, const GetCookingPvpLeaderboardRequest& request) {
                     GetCookingPvpLeaderboardResult result;
                     const DuelSeason season = Find(call, request.EventId, &result.Status);
                     result.Leaderboard = Ranking(call, season);
                     // Once the final ranking is fetched, AwaitsDuelPrize no longer finds him.
                     // While the season runs, looking changes nothing.
                     if (result.Status == EventStatus::RESULT_READY)
                         call.Data.Run("UPDATE eventPlayers SET IsJoined = 0 WHERE EventId = ? AND PlayerId = ?",
                                       season.Id, call.PlayerId);
                     return result;
                 }));
REGISTER(Answers(ServerHttpApi::GetCookingPvpUserRanks, [](Call& call, const GetCookingPvpUserRanksRequest& request) {
    const DuelSeason season = Find(call, request.EventId);
    // The limit also bounds the work, as a player's rank takes up to two queries.
    if (request.UserIds.size() > 10) throw Refusal(ServerErrorCodes::Unknown, "a duel has two players");
    GetCookingPvpUserRanksResult result;
    for (const std::string& player : request.UserIds) result.UserRanks.push_back(season.RankOf(call, player));
    return result;
}));

}  // namespace

DuelSeason DuelSeason::Now(const Call& call) {
    auto run = FindRunningEvent(Event, call.Now);
    return run ? SeasonOf(*run, call.Now) : DuelSeason();
}

// Like a player's, it rises quickly at first.
int DuelSeason::RatingOf(const Neighbour& cook) const {
    constexpr double Peak = 900;
    // The root makes the early days count for more: after a quarter of the season it is already
    // 0.5.
    return static_cast<int>(Peak * ReachedShare(cook, Id, std::sqrt(Passed)));
}

const Neighbour& DuelSeason::CookNear(int rating) const {
    // Of cooks equally near, the first one is taken. There must be at least one, since the result
    // is used without a check.
    return *std::ranges::min_element(
        Neighbours(), {}, [this, rating](const Neighbour& cook) { return std::abs(RatingOf(cook) - rating); });
}

UserRankData DuelSeason::RankOf(Call& call, const std::string& player) const {
    UserRankData rank{.UserId = player, .Rank = -1};
    const Neighbour* cook = FindNeighbour(player);
    if (cook) {
        rank.Score = RatingOf(*cook);
    } else {
        auto own = call.Data.First<int>("SELECT Value FROM duelRatings WHERE Season = ? AND PlayerId = ?", Id, player);
        if (!own) return rank;  // without a match
        rank.Score = *own;
    }
    // Counts who stands higher, players and cooks alike: three players and two cooks above him
    // make rank 5. Equals share a rank, as in Ranking.
    rank.Rank = call.Data.First<int>("SELECT count(*) FROM duelRatings WHERE Season = ? AND Value > ?", Id, rank.Score)
                    .value_or(0) +
                static_cast<int>(std::ranges::count_if(
                    Neighbours(), [&](const Neighbour& other) { return RatingOf(other) > rank.Score; }));
    return rank;
}

void DuelSeason::Settle(Call& call, const std::string& player, int opponentRating, RestaurantPKResult result) const {
    // A match that began in one season and ends after it changes neither that season nor the next.
    if (Id == 0 || Now(call).Id != Id) return;  // its last places stand
    // The first match creates the row with a rating of 0; without it the UPDATE below would change
    // nothing.
    call.Data.Run("INSERT OR IGNORE INTO duelRatings (Season, PlayerId) VALUES (?, ?)", Id, player);
    NoteTakesPart(call, Id, player);
    const int most =
        call.Data.First<int>("SELECT Most FROM duelRatings WHERE Season = ? AND PlayerId = ?", Id, player).value_or(0);
    // A rating doesn't fall below 0: 5 with a change of -12 becomes 0.
    const int rating = std::max(0, most + DuelRatingChange(most, opponentRating, KFactorOf(most, Factors()), result));
    call.Data.Run("UPDATE duelRatings SET Value = ?1, Most = ?1 WHERE Season = ?2 AND PlayerId = ?3", rating, Id,
                  player);
}

bool AwaitsDuelPrize(Call& call, int season) {
    // He must have a rating in that very season and still be marked as joined, which fetching the
    // final ranking undoes. The tables are joined by player alone, so both numbers have to be
    // compared here.
    return call.Data
        .First<int>(
            "SELECT 1 FROM eventPlayers JOIN duelRatings USING (PlayerId) "
            "WHERE EventId = ?1 AND Season = ?1 AND PlayerId = ?2 AND IsJoined",
            season, call.PlayerId)
        .has_value();
}

}  // namespace GameServer
