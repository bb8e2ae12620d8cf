/*
 * Runs the two events for which a guild gathers points together, the chests and the tournament, on
 * shared tables for scores and claims. A request passes OwnGuild and FindRun, may store the
 * player's total with KeepScore, and gets a board put together afresh from the stored scores of
 * people and the computed ones of cooks. In the tournament a guild also needs a group, which
 * EnterTournament gives it at the first look. When the result is ready, Settle writes places and
 * new leagues, started by a request or by the routine at the end, whichever comes first.
 */
#include "GameServer/GuildEvents.h"

#include <algorithm>
#include <numeric>

#include "Game/Server/DataModels/TeamChest.h"
#include "Game/Server/DataModels/TeamTournament.h"
#include "GameServer/Events.h"
#include "GameServer/GuildChat.h"
#include "GameServer/GuildCooks.h"
#include "GameServer/Guilds.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// Points stay with the guild for which they were made, presents with the player.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS teamScores (
        EventId INTEGER, TeamId INTEGER, PlayerId TEXT REFERENCES players, Score INTEGER,
        PRIMARY KEY (EventId, TeamId, PlayerId));
    CREATE TABLE IF NOT EXISTS teamStages (
        EventId INTEGER, PlayerId TEXT REFERENCES players, Stage INTEGER, PRIMARY KEY (EventId, PlayerId, Stage));
    CREATE TABLE IF NOT EXISTS tournamentTeams (
        EventId INTEGER, TeamId INTEGER, League INTEGER, GroupNumber INTEGER, Place INTEGER DEFAULT 0,
        PRIMARY KEY (EventId, TeamId));
    CREATE INDEX IF NOT EXISTS tournamentGroup ON tournamentTeams (EventId, League, GroupNumber);
)"});

// It shares teamStages with the real stages, so no stage of a tournament may have the number 0.
constexpr int Prize = 0;  // among the stages that a player has taken

// Refuses unknown ids, inactive events and those of the other kind alike, so that callers can
// convert the config to their own type. An event that is over but not inactive passes.
EventRun FindRun(const Call& call, int eventId, const char* name) {
    std::optional<EventRun> run = FindEvent(eventId, call.Now);
    if (!run || run->Event.ActivityName != name || run->Status == EventStatus::INACTIVE)
        throw Refusal(ServerErrorCodes::EventNotExistOrInactive, "there is no such event now");
    return *run;
}

// The highest requirement, in whatever order the stages stand: 100, 500 and 300 give 500. The
// scores of cooks are scaled to it, so without stages they bring nothing.
int Goal(const std::vector<StageReward>& stages) {
    return stages.empty() ? 0 : std::ranges::max_element(stages, {}, &StageReward::Requirement)->Requirement;
}

// Also of those who have left since: what they brought stays.
std::vector<TeamMemberScore> ReadScores(Call& call, int guild, const EventRun& run, int goal) {
    // Only people have rows in teamScores. Members who have no points yet are missing from this
    // list; ReadBoard adds them.
    std::vector<TeamMemberScore> scores = CookScores(call, guild, run, goal);
    for (TeamMemberScore& one : call.Data.Read<TeamMemberScore>(
             "SELECT PlayerId AS UserId, Score FROM teamScores WHERE EventId = ? AND TeamId = ?", run.Event.EventId,
             guild))
        scores.push_back(std::move(one));
    return scores;
}
int Sum(const std::vector<TeamMemberScore>& scores) {
    return std::accumulate(scores.begin(), scores.end(), 0,
                           [](int sum, const TeamMemberScore& one) { return sum + one.Score; });
}

// The game tells a player's total; it never falls.
void KeepScore(Call& call, int guild, const EventRun& run, int score, int64_t mostPerMinute) {
    // The limit grows with the event: 10 minutes after the start there are 600 / 60 + 1 = 11
    // minutes, which at 2 per minute allow 22 points. The 1 gives room in the very first minute,
    // and after EndTime the limit stops growing, however late the report comes.
    const int64_t minutes = (std::min(call.Now, run.Event.EndTime) - run.Event.StartTime) / 60 + 1;
    if (score < 0 || score > minutes * mostPerMinute)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody has reached that");
    // Reports may come twice or in the wrong order: after 30, a late 20 leaves 30.
    call.Data.Run("INSERT INTO teamScores VALUES (?1, ?2, ?3, ?4) ON CONFLICT DO UPDATE SET Score = max(Score, ?4)",
                  run.Event.EventId, guild, call.PlayerId, score);
}

// The tournament's prize is among these as stage 0, so whoever counts stages there must take it
// off.
std::vector<int> Claimed(Call& call, int eventId) {
    return call.Data.Read<int>("SELECT Stage FROM teamStages WHERE EventId = ? AND PlayerId = ?", eventId,
                               call.PlayerId);
}
// If the row exists, the insert changes nothing, and that is how a second claim is noticed,
// without a query before it.
void Take(Call& call, int eventId, int stage) {
    if (!call.Data.Run("INSERT OR IGNORE INTO teamStages VALUES (?, ?, ?)", eventId, call.PlayerId, stage))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "he has it already");
}

// Chests

constexpr const char* Chests = "team_chest";

std::vector<LeaderboardUserProfile> ReadBoard(Call& call, int guild, const EventRun& run, int goal) {
    std::vector<TeamMemberScore> scores = ReadScores(call, guild, run, goal);
    std::vector<LeaderboardUserProfile> members;
    // The board shows the whole guild, so members without points get 0. Those who have left are in
    // the scores already and stay on the board.
    for (const TeamMemberProfile& member : ReadMembers(call, guild))
        if (!std::ranges::count(scores, member.UserId, &TeamMemberScore::UserId)) scores.push_back({member.UserId, 0});
    // Being stable, the sort keeps equals in the order in which they were gathered: cooks, then
    // people with a stored score, then the rest. Positions count from 1 and are not shared.
    std::ranges::stable_sort(scores, std::greater(), &TeamMemberScore::Score);
    for (const TeamMemberScore& one : scores) {
        // Every id needs its row in people, also that of a cook or of somebody who has left, for
        // the result is dereferenced at once.
        members.push_back(*call.Data.First<LeaderboardUserProfile>("SELECT * FROM people WHERE Id = ?", one.UserId));
        members.back().Score = one.Score;
        members.back().Position = static_cast<int>(members.size());
    }
    return members;
}

REGISTER(Answers(ServerHttpApi::GetTeamChestLeaderboard, [](Call& call, const GetTeamChestLeaderboardRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    const EventRun run = FindRun(call, request.EventId, Chests);
    GetTeamChestLeaderboardResult result;
    result.StageRewards = run.Event.ConvertConfig<TeamChestConfig>().StageRewards;
    result.Leaderboard = ReadBoard(call, guild, run, Goal(result.StageRewards));
    for (const LeaderboardUserProfile& member : result.Leaderboard) result.Score += member.Score;
    // Chests are stored from 1 up without gaps, so their count is also the highest one opened.
    result.StageClaimed = static_cast<int>(Claimed(call, request.EventId).size());
    result.TeamSize = ReadGuild(call, guild).Size;
    return result;
}));
// Late wins count too: whoever cooked without a network opens the chests of a feast that is over.
REGISTER(Answers(ServerHttpApi::UpdateTeamChestUserScore,
                 [](Call& call, const UpdateTeamChestUserScoreRequest& request) {
                     constexpr int64_t WinsPerMinute = 2;
                     const int guild = OwnGuild(call, request.TeamId);
                     const EventRun run = FindRun(call, request.EventId, Chests);
                     KeepScore(call, guild, run, request.Score, WinsPerMinute);
                     return UpdateTeamChestUserScoreResult{
                         ReadBoard(call, guild, run, Goal(run.Event.ConvertConfig<TeamChestConfig>().StageRewards))};
                 }));
// The game says how many it has opened by now, and says it again when it isn't sure that it was heard.
REGISTER(Answers(ServerHttpApi::ClaimTeamChestRewards, [](Call& call, const ClaimTeamChestRewardsRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    const EventRun run = FindRun(call, request.EventId, Chests);
    const auto stages = run.Event.ConvertConfig<TeamChestConfig>().StageRewards;
    const int score = Sum(ReadScores(call, guild, run, Goal(stages)));
    // Counts the stages that the guild's score has reached: with requirements of 100, 300 and 500,
    // a score of 350 opens two, and a claim of 3 is refused.
    const auto open =
        std::ranges::count_if(stages, [&](const StageReward& stage) { return stage.Requirement <= score; });
    if (request.StageClaimed < 1 || request.StageClaimed > open)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "it is still closed");
    // Stores all chests up to the number and passes over those already there. So the same claim
    // succeeds again, and after 1 a claim of 3 adds 2 and 3. Take would refuse the repetition.
    for (int stage = 1; stage <= request.StageClaimed; ++stage)
        call.Data.Run("INSERT OR IGNORE INTO teamStages VALUES (?, ?, ?)", request.EventId, call.PlayerId, stage);
    return ResultEmpty();
}));

// The tournament. Some guilds of one league see each other; those of the town's own cooks which have no people take
// part everywhere.

constexpr const char* Tournament = "team_tournament";
constexpr int GroupSize = 6;  // guilds with people
constexpr int HighestLeague = 7;

// League is the one in which the guild entered and stays so for this event, while the one in teams
// moves on. Place is 0 until Settle has run, then counts from 1.
struct Entrant {
    int TeamId = 0, League = 0, GroupNumber = 0, Place = 0;
    RECORD(Entrant, TeamId, League, GroupNumber, Place)
};
std::optional<Entrant> FindEntrant(Call& call, int guild, int eventId) {
    return call.Data.First<Entrant>("SELECT * FROM tournamentTeams WHERE EventId = ? AND TeamId = ?", eventId, guild);
}
// Whoever looks at a running tournament takes part in it.
Entrant EnterTournament(Call& call, int guild, const EventRun& run) {
    const int id = run.Event.EventId;
    // An entry is found in every status, so the guild can still see its result afterwards. Only a
    // new entry needs a running tournament.
    if (auto entrant = FindEntrant(call, guild, id)) return *entrant;
    if (run.Status != EventStatus::ACTIVE)
        throw Refusal(ServerErrorCodes::TeamEventDataNotFound, "the guild wasn't there");
    // Groups fill in the order of entry and count from 0: if 13 guilds of this league are in, 13 /
    // 6 puts the next one into group 2. The league is copied from teams at this moment.
    call.Data.Run(
        "INSERT INTO tournamentTeams (EventId, TeamId, League, GroupNumber) "
        "SELECT ?1, TeamId, League, (SELECT count(*) / ?3 FROM tournamentTeams other "
        "WHERE EventId = ?1 AND other.League = teams.League) FROM teams WHERE TeamId = ?2",
        id, guild, GroupSize);
    return *FindEntrant(call, guild, id);
}

std::vector<LeaderboardTeamProfile> ReadStandings(Call& call, const EventRun& run, const Entrant& group, int goal) {
    std::vector<LeaderboardTeamProfile> standings;
    auto add = [&](int guild, int score) {
        const MyTeamProfile team = ReadGuild(call, guild);
        standings.push_back({team.TeamId, team.Name, team.Emblem, team.CountryCode, score});
    };
    // Goes by the league of the entry, not the present one in teams, so a group stays together
    // while Settle moves its guilds one by one.
    for (int guild : call.Data.Read<int>("SELECT TeamId FROM tournamentTeams JOIN teams USING (TeamId) "
                                         "WHERE EventId = ? AND tournamentTeams.League = ? AND GroupNumber = ?",
                                         run.Event.EventId, group.League, group.GroupNumber))
        add(guild, Sum(ReadScores(call, guild, run, goal)));
    // The town's guilds join every group with a score fitted to its league. One that has an entry
    // of its own is left out here: it is counted in the group it entered, and there it would
    // otherwise stand twice.
    for (const auto& [guild, score] : TownScores(call, run, goal, group.League))
        if (!FindEntrant(call, guild, run.Event.EventId)) add(guild, score);
    std::ranges::stable_sort(standings, std::greater(), &LeaderboardTeamProfile::Score);
    return standings;
}

// The two best move up and the two last ones down; higher leagues let fewer through.
int UpRank(int league) {
    // The last place that moves up: 2 in leagues 1 to 3, 1 in leagues 4 to 6, and 0 in league 7,
    // above which there is nothing.
    return league == HighestLeague ? 0 : league > 3 ? 1 : 2;
}
// The first place that moves down. Among 8 guilds it is 7, so 7 and 8 go; in league 1 it is 9,
// which nobody has, since there is nothing below.
int DownRank(int league, size_t guilds) {
    return static_cast<int>(guilds) + (league == 1 ? 1 : -1);
}

// Once, when the last points have come.
void Settle(Call& call, const EventRun& run) {
    const int id = run.Event.EventId, goal = Goal(run.Event.ConvertConfig<TeamTournamentConfig>().StageRewards);
    // Entries with a place are passed over, so it does no harm that both requests and the routine
    // call this again and again.
    for (const Entrant& entrant : call.Data.Read<Entrant>(
             "SELECT tournamentTeams.* FROM tournamentTeams JOIN teams USING (TeamId) WHERE EventId = ? AND Place = 0", id)) {
        const auto standings = ReadStandings(call, run, entrant, goal);
        // The standings are those of the entrant's own group, so it is found in them. Adding 1
        // keeps 0 free for entries that are not settled.
        const auto own = std::ranges::find(standings, entrant.TeamId, &LeaderboardTeamProfile::TeamId);
        const int place = static_cast<int>(own - standings.begin()) + 1;
        call.Data.Run("UPDATE tournamentTeams SET Place = ? WHERE EventId = ? AND TeamId = ?", place, id,
                      entrant.TeamId);
        // Asks for people's points only, as cooks have no rows here. A guild in which no person
        // has scored can't move up and gets no notice, but it can still move down.
        const bool haveCooked =
            call.Data
                .First<int>("SELECT 1 FROM teamScores WHERE EventId = ? AND TeamId = ? AND Score > 0", id,
                            entrant.TeamId)
                .has_value();
        // In league 2 with 8 guilds, place 2 moves up, 5 stays and 7 moves down. Moving up is
        // tested first, which matters in a small field: with two guilds both places would meet
        // either condition.
        const int change = haveCooked && place <= UpRank(entrant.League)                               ? 1
                           : entrant.League > 1 && place >= DownRank(entrant.League, standings.size()) ? -1
                                                                                                       : 0;
        const int league = entrant.League + change;
        call.Data.Run("UPDATE teams SET League = ? WHERE TeamId = ?", league, entrant.TeamId);
        // The notice also comes when the league stays the same; then it holds the same number
        // twice.
        if (haveCooked)
            Post(call, entrant.TeamId, {}, MsgTypes::TEAM_LEAGUE_CHANGE,
                 TeamMessage::ToContent(MsgTeamLeagueChange{entrant.League, league}));
    }
}

// Settles before the caller reads anything, so the first to look after the end already sees his
// place and new league instead of waiting for the routine.
EventRun FindTournament(Call& call, int eventId) {
    EventRun run = FindRun(call, eventId, Tournament);
    if (run.Status == EventStatus::RESULT_READY) Settle(call, run);
    return run;
}

// Points made for another guild don't count, and without a row it is 0. So whoever has changed
// guilds has no claim here to a prize through his old points.
int OwnScore(Call& call, int guild, int eventId) {
    return call.Data
        .First<int>("SELECT Score FROM teamScores WHERE EventId = ? AND TeamId = ? AND PlayerId = ?", eventId, guild,
                    call.PlayerId)
        .value_or(0);
}

REGISTER(Answers(ServerHttpApi::GetTeamTournamentLeaderboard,
                 [](Call& call, const GetTeamTournamentLeaderboardRequest& request) {
                     const int guild = OwnGuild(call, request.TeamId);
                     const EventRun run = FindTournament(call, request.EventId);
                     // Must come after FindTournament, which may just have written the place that
                     // is read here. The same goes for the league from ReadGuild below.
                     const Entrant entrant = EnterTournament(call, guild, run);
                     const auto config = run.Event.ConvertConfig<TeamTournamentConfig>();
                     const MyTeamProfile team = ReadGuild(call, guild);
                     GetTeamTournamentLeaderboardResult result;
                     result.Status = run.Status;
                     result.GroupLeague = entrant.League;
                     result.League = team.League;
                     result.TeamSize = team.Size;
                     result.StageRewards = config.StageRewards;
                     result.LeaderboardRewards = config.LeaderboardRewards;
                     result.Leaderboard = ReadStandings(call, run, entrant, Goal(config.StageRewards));
                     result.UpRank = UpRank(entrant.League);
                     result.DownRank = DownRank(entrant.League, result.Leaderboard.size());

                     const std::vector<int> claimed = Claimed(call, request.EventId);
                     const bool hasPrize = std::ranges::count(claimed, Prize) > 0;
                     // hasPrize counts as 1 here: rows 0, 1 and 2 mean two stages and the prize.
                     result.UserData.StageRewardsClaimed = static_cast<int>(claimed.size()) - hasPrize;
                     // Who has taken his prize has no score any more: by that another device of his sees that none
                     // waits.
                     result.UserData.Score = hasPrize ? 0 : OwnScore(call, guild, request.EventId);
                     // Rewards are listed by place from the first: place 3 gets entry 2. Place 0,
                     // not yet settled, and places beyond the list get nothing, nor does a player
                     // whose score is shown as 0 because he has his prize.
                     const auto place = static_cast<size_t>(entrant.Place);
                     if (result.UserData.Score > 0 && place > 0 && place <= config.LeaderboardRewards.size())
                         result.UserData.LeaderboardRewardsToClaim = config.LeaderboardRewards[place - 1];
                     return result;
                 }));

REGISTER(Answers(ServerHttpApi::UpdateTeamTournamentUserScore, [](Call& call,
                                                                  const UpdateTeamTournamentUserScoreRequest& request) {
    constexpr int64_t GuestsPerMinute = 60, CoinsPerMinute = 3000;
    const int guild = OwnGuild(call, request.TeamId);
    const EventRun run = FindTournament(call, request.EventId);
    // Comes before the score is stored, so a guild that never entered is refused once the
    // tournament no longer runs.
    const Entrant entrant = EnterTournament(call, guild, run);
    const auto config = run.Event.ConvertConfig<TeamTournamentConfig>();
    // Once the result is ready the places are given, and a late total would no longer fit them.
    // The report is then not stored but still answered with the standings.
    if (run.Status != EventStatus::RESULT_READY)
        KeepScore(call, guild, run, request.Score,
                  config.Type == TeamTournamentTypes::Gold ? CoinsPerMinute : GuestsPerMinute);
    return UpdateTeamTournamentUseScoreResult{ReadStandings(call, run, entrant, Goal(config.StageRewards))};
}));

REGISTER(Answers(ServerHttpApi::ClaimTeamTournamentStageRewards,
                 [](Call& call, const ClaimTeamTournamentStageRewardsRequest& request) {
                     const int guild = OwnGuild(call, request.TeamId);
                     const EventRun run = FindTournament(call, request.EventId);
                     const auto stages = run.Event.ConvertConfig<TeamTournamentConfig>().StageRewards;
                     // Here the request names a single stage by its number, not how many are open
                     // as with the chests. The test for the end must stay first in the condition
                     // below, since the second part dereferences the stage.
                     const auto stage = std::ranges::find(stages, request.StageRewardsClaimed, &StageReward::Stage);
                     if (stage == stages.end() || Sum(ReadScores(call, guild, run, Goal(stages))) < stage->Requirement)
                         throw Refusal(ServerErrorCodes::RequirementNotMet, "the guild hasn't got that far");
                     Take(call, request.EventId, stage->Stage);
                     return ResultEmpty();
                 }));
REGISTER(Answers(ServerHttpApi::ClaimTeamTournamentLeaderboardRewards,
                 [](Call& call, const ClaimTeamTournamentLeaderboardRewardsRequest& request) {
                     const int guild = OwnGuild(call, request.TeamId);
                     // OwnScore reads the stored points, not the score shown on the board, which
                     // is 0 after the prize; a second claim is therefore stopped only by Take.
                     if (FindTournament(call, request.EventId).Status != EventStatus::RESULT_READY ||
                         !OwnScore(call, guild, request.EventId))
                         throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to claim");
                     Take(call, request.EventId, Prize);
                     return ResultEmpty();
                 }));

// Settles tournaments that nobody looks at any more. The transaction keeps place and league
// together: a place written without its league would never be put right, since Settle only takes
// entries with Place 0.
REGISTER(Routine{10, [](Call& call) {
                     Database::Transaction everything(call.Data);
                     for (int id : call.Data.Read<int>("SELECT DISTINCT EventId FROM tournamentTeams WHERE Place = 0"))
                         if (auto run = FindEvent(id, call.Now); run && run->Status == EventStatus::RESULT_READY)
                             Settle(call, *run);
                     everything.Commit();
                 }});

}  // namespace

// Answers with an empty list where FindRun would refuse, so it can be asked about any event. It
// neither enters the guild nor settles anything.
std::vector<TeamMemberScore> TournamentScores(Call& call, int guild, int eventId) {
    const std::optional<EventRun> run = FindEvent(eventId, call.Now);
    if (!run || run->Event.ActivityName != Tournament || run->Status == EventStatus::INACTIVE) return {};
    return ReadScores(call, guild, *run, Goal(run->Event.ConvertConfig<TeamTournamentConfig>().StageRewards));
}
// An entry whose guild is gone from teams would never get a place, as Settle joins that table, and
// the routine would come upon its event each time. Stored scores and claims stay.
void ForgetEvents(Call& call, int guild) {
    call.Data.Run("DELETE FROM tournamentTeams WHERE TeamId = ?", guild);
}

}  // namespace GameServer
