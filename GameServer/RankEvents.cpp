/*
 * Seats players at tables of thirty for an event, ranks each table by score and hands out stage
 * and place rewards. Every request passes FindRun first, which turns away unknown and inactive
 * events. Asking for the ranking or sending a score takes a seat through TakeSeat, and ReadRanking
 * then builds the table, with cooks on the free chairs. Once the results are ready, scores stand
 * still and the prize can be marked as taken, once. The seat and the score lie in two tables
 * joined by event and player, so a seat is found only where both have a row.
 */
#include "GameServer/RankEvents.h"

#include <algorithm>

#include "Game/Server/DataModels/RankEvent.h"
#include "GameServer/Events.h"
#include "GameServer/Neighbours.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// Thirty players see each other; who comes later gets a table of his own. The town's own cooks keep the free chairs warm.
// The score stands with the event's players.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS rankedPlayers (
        EventId INTEGER, PlayerId TEXT REFERENCES players, TableNumber INTEGER, StageClaimed INTEGER DEFAULT 0,
        HasPrize INTEGER DEFAULT 0, PRIMARY KEY (EventId, PlayerId));
    CREATE INDEX IF NOT EXISTS rankingTable ON rankedPlayers (EventId, TableNumber);
)"});
constexpr int Seats = 30;

struct Seat {
    int TableNumber = 0, StageClaimed = 0, Score = 0;
    bool HasPrize = false;
    RECORD(Seat, TableNumber, StageClaimed, Score, HasPrize)
};

// Serves all requests that carry an event's number and name. The name is compared as well, so the
// number of another kind of event is refused.
template <class Request>
EventRun FindRun(const Call& call, const Request& request) {
    std::optional<EventRun> run = FindEvent(request.EventId, call.Now);
    if (!run || run->Event.ActivityName != request.EventName || run->Status == EventStatus::INACTIVE)
        throw Refusal(ServerErrorCodes::EventNotExistOrInactive, "there is no such event now");
    return *run;
}

std::optional<Seat> FindSeat(Call& call, int eventId) {
    return call.Data.First<Seat>(
        "SELECT * FROM rankedPlayers JOIN eventPlayers USING (EventId, PlayerId) WHERE EventId = ? AND PlayerId = ?",
        eventId, call.PlayerId);
}

// Whoever asks for the ranking of a running event takes part in it.
Seat TakeSeat(Call& call, const EventRun& run) {
    const int id = run.Event.EventId;
    // Whoever has a seat keeps it even when the event is over; a new one is given only while it is
    // running.
    if (auto seat = FindSeat(call, id)) return *seat;
    if (run.Status != EventStatus::ACTIVE) throw Refusal(ServerErrorCodes::UserNotJoinEvent, "it is over");
    // The division is one of whole numbers: with 29 seated the next one gets table 0, with 30 he
    // begins table 1.
    call.Data.Run(
        "INSERT INTO rankedPlayers (EventId, PlayerId, TableNumber) "
        "SELECT ?1, ?2, count(*) / ?3 FROM rankedPlayers WHERE EventId = ?1",
        id, call.PlayerId, Seats);
    // FindSeat joins eventPlayers, so this comes before the seat is read back.
    NoteTakesPart(call, id, call.PlayerId);
    return *FindSeat(call, id);
}

// Goes above 1 after the event's end; DoneShare clamps it. Without the casts the division would
// drop the fraction.
double PassedShare(const InGameEvent& event, int64_t now) {
    return static_cast<double>(now - event.StartTime) / static_cast<double>(event.EndTime - event.StartTime);
}

// The slowest one gets up first.
std::vector<const Neighbour*> CooksByPace() {
    std::vector<const Neighbour*> cooks;
    for (const Neighbour& cook : Neighbours()) cooks.push_back(&cook);
    // The fastest come first, because ReadRanking fills chairs from the front: at a table of 25
    // players the five fastest cooks sit down, and each new player displaces the slowest of them.
    std::ranges::stable_sort(cooks, std::greater(), &Neighbour::Pace);
    return cooks;
}

template <class Result>
Result ReadRanking(Call& call, const EventRun& run) {
    const Seat seat = TakeSeat(call, run);
    const auto config = run.Event.ConvertConfig<RankEventConfig>();
    Result result;
    result.ServerTime = call.Now;
    result.Status = run.Status;
    result.StageRewardsClaimed = seat.StageClaimed;
    result.LeaderboardRewards = config.LeaderboardRewards;
    result.StageRewards = config.StageRewards;
    // The asking player is among these rows, since his seat was taken above. The search for him
    // further down relies on it.
    result.Leaderboard = call.Data.Read<LeaderboardUserProfile>(
        "SELECT players.*, Id AS UserId, Score FROM rankedPlayers JOIN eventPlayers USING (EventId, PlayerId) "
        "JOIN players ON PlayerId = Id WHERE EventId = ? AND TableNumber = ?",
        run.Event.EventId, seat.TableNumber);
    constexpr int UsualGoal = 20;  // levels that a keen champion wins
    const int goal = config.StageRewards.empty() ? UsualGoal : config.StageRewards.back().Requirement;
    for (const Neighbour* cook : CooksByPace()) {
        if (result.Leaderboard.size() >= Seats) break;
        LeaderboardUserProfile& one = result.Leaderboard.emplace_back();
        static_cast<UserProfile&>(one) = *cook;
        // With a goal of 40, a pace of 1 and a mood of 0.826, a steady cook has 16 points at half
        // time: 40 * 0.826 * 0.5 = 16.52, cut off.
        one.Score = static_cast<int>(goal * ReachedShare(*cook, run.Event.EventId, PassedShare(run.Event, call.Now)));
    }
    // Stable, and the cooks were added last, so at equal score a player is listed above a cook.
    std::ranges::stable_sort(result.Leaderboard, std::greater(), &LeaderboardUserProfile::Score);
    // Players of equal score share the better place.
    for (size_t i = 0; i < result.Leaderboard.size(); ++i) {
        LeaderboardUserProfile* one = &result.Leaderboard[i];
        // Needs the sorted order, as it compares only with the one before: scores 9, 9 and 7 get
        // places 1, 1 and 3.
        one->Position = i > 0 && one[-1].Score == one->Score ? one[-1].Position : static_cast<int>(i) + 1;
    }
    if (run.Status == EventStatus::RESULT_READY && !seat.HasPrize && seat.Score > 0) {
        auto self = std::ranges::find(result.Leaderboard, call.PlayerId, &UserProfile::UserId);
        // Places count from 1, rewards from 0. All who share a place get that place's reward, and
        // a place beyond the list gets none.
        const auto place = static_cast<size_t>(self->Position) - 1;
        if (place < config.LeaderboardRewards.size())
            result.LeaderboardRewardsToClaim = config.LeaderboardRewards[place];
    }
    return result;
}

REGISTER(Answers(ServerHttpApi::GetRankEventLeaderboard, [](Call& call, const GetRankEventLeaderboardRequest& request) {
    return ReadRanking<GetRankEventLeaderboardResult>(call, FindRun(call, request));
}));

// What was cooked at the last moment still counts while the places are being settled; a score never falls.
REGISTER(Answers(ServerHttpApi::UpdateRankEventUserScore, [](Call& call,
                                                             const UpdateRankEventUserScoreRequest& request) {
    constexpr int64_t MostPerMinute = 60, Most = 20'000;  // no kitchen is that fast, and every cook must sleep
    const EventRun run = FindRun(call, request);
    // The minute that has begun counts in full: after 90 seconds 2 minutes allow 120 points. From
    // the 334th minute on, the fixed limit is the lower one.
    const int64_t minutes = (call.Now - run.Event.StartTime) / 60 + 1;
    if (request.Score < 0 || request.Score > std::min(minutes * MostPerMinute, Most))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody has reached that");
    // Makes sure there is a row to update, and refuses a newcomer once the event has ended.
    TakeSeat(call, run);
    // When the results are ready, a late score is dropped without a refusal; the answer shows the
    // ranking as it stands.
    if (run.Status != EventStatus::RESULT_READY)
        call.Data.Run("UPDATE eventPlayers SET Score = max(Score, ?) WHERE EventId = ? AND PlayerId = ?", request.Score,
                      request.EventId, call.PlayerId);
    return ReadRanking<UpdateRankEventUserScoreResult>(call, run);
}));

REGISTER(Answers(ServerHttpApi::ClaimRankEventStageRewards, [](Call& call,
                                                               const ClaimRankEventStageRewardsRequest& request) {
    const auto config = FindRun(call, request).Event.ConvertConfig<RankEventConfig>();
    auto stage = std::ranges::find(config.StageRewards, request.StageRewardsClaimed, &StageReward::Stage);
    // Only looks for a seat and takes none, so claiming never makes anybody join.
    std::optional<Seat> seat = FindSeat(call, request.EventId);
    // The first two tests guard the dereferences after them. StageClaimed holds the last stage
    // claimed, and only a higher one is accepted.
    if (!seat || stage == config.StageRewards.end() || seat->Score < stage->Requirement ||
        seat->StageClaimed >= stage->Stage)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to claim");
    call.Data.Run("UPDATE rankedPlayers SET StageClaimed = ? WHERE EventId = ? AND PlayerId = ?", stage->Stage,
                  request.EventId, call.PlayerId);
    return ResultEmpty();
}));

REGISTER(Answers(ServerHttpApi::ClaimRankEventLeaderboardRewards,
                 [](Call& call, const ClaimRankEventLeaderboardRewardsRequest& request) {
                     // The update tests and marks in one statement: a second claim finds HasPrize
                     // set, changes no row and is refused.
                     if (FindRun(call, request).Status != EventStatus::RESULT_READY ||
                         !call.Data.Run("UPDATE rankedPlayers SET HasPrize = 1 "
                                        "WHERE EventId = ? AND PlayerId = ? AND NOT HasPrize",
                                        request.EventId, call.PlayerId))
                         throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to claim");
                     return ResultEmpty();
                 }));

}  // namespace

// Both questions answer false for a player without a seat.
bool HasTakenPrize(Call& call, int eventId) {
    std::optional<Seat> seat = FindSeat(call, eventId);
    return seat && seat->HasPrize;
}
// Doesn't look at the run's status, so it is true for a scorer while the event still goes on.
bool AwaitsPrize(Call& call, int eventId) {
    std::optional<Seat> seat = FindSeat(call, eventId);
    return seat && !seat->HasPrize && seat->Score > 0;
}

}  // namespace GameServer
