/*
 * Keeps the daily check-ins of a guild and the weekly reward of each player. A check-in is one row
 * whose Type is also its points; the sum of a guild's rows for today decides which stages its
 * members can claim. Days and weeks are computed from call.Now, so nothing is reset when a new one
 * begins: the old rows just match no longer. Each handler that writes first reads the current
 * state through ReadCheckin or ReadWeeklyRewards and refuses what doesn't fit it.
 */
#include "GameServer/GuildCheckin.h"

#include <algorithm>

#include "GameServer/Guilds.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// Each belongs to the player, so that another guild gives him nothing twice.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS teamCheckins (
        Day INTEGER, TeamId INTEGER, PlayerId TEXT REFERENCES players, Type INTEGER, PRIMARY KEY (Day, TeamId, PlayerId));
    CREATE INDEX IF NOT EXISTS ownCheckins ON teamCheckins (PlayerId, Day);
    CREATE TABLE IF NOT EXISTS teamCheckinStages (
        Day INTEGER, PlayerId TEXT REFERENCES players, Stage INTEGER, PRIMARY KEY (Day, PlayerId, Stage));
    CREATE TABLE IF NOT EXISTS teamWeeks (PlayerId TEXT PRIMARY KEY REFERENCES players, Week INTEGER);
)"});

struct Points {
    int CheckinMemberCount = 0, CheckinPoints = 0;
    RECORD(Points, CheckinMemberCount, CheckinPoints)
};

}  // namespace

TeamCheckin ReadCheckin(Call& call, int guild) {
    const int64_t today = DayOf(call.Now);
    // An aggregate without GROUP BY gives one row even when nobody has come, so there is always
    // something to dereference; coalesce turns the NULL sum of no rows into 0. Types 1, 3 and 2
    // make three members and 6 points.
    const auto points = *call.Data.First<Points>(
        "SELECT count(*) AS CheckinMemberCount, coalesce(sum(Type), 0) AS CheckinPoints FROM teamCheckins "
        "WHERE Day = ? AND TeamId = ?",
        today, guild);
    // Asks for the player without the guild: whoever has checked in and then changed guilds can't
    // do it again today.
    const auto own = call.Data.First<CheckinTypes>("SELECT Type FROM teamCheckins WHERE PlayerId = ? AND Day = ?",
                                                   call.PlayerId, today);
    return {
        .ServerTime = call.Now,
        .ResetTime = (today + 1) * Day,
        .TeamSize = ReadGuild(call, guild).Size,
        .CheckinMemberCount = points.CheckinMemberCount,
        .CheckinPoints = points.CheckinPoints,
        .CanCheckin = !own,
        .CheckinType = own.value_or(CheckinTypes::NOT_CHECKIN),
        .ClaimedStages = call.Data.Read<int>(
            "SELECT Stage FROM teamCheckinStages WHERE Day = ? AND PlayerId = ? ORDER BY Stage", today, call.PlayerId)};
}

// Level counts from 1, and levels beyond the table get its last entry: with 3 entries, level 5
// gives min(5, 3) - 1 = 2. The index is unsigned, so level must be at least 1 and the table must
// not be empty.
TeamWeeklyRewards ReadWeeklyRewards(Call& call, int level) {
    const int64_t week = WeekOf(call.Now);
    const auto& rewards = Rules().WeeklyRewards;
    return {
        .Claimed = call.Data.First<int>("SELECT 1 FROM teamWeeks WHERE PlayerId = ? AND Week = ?", call.PlayerId, week)
                       .has_value(),
        .Rewards = rewards[std::min(static_cast<size_t>(level), rewards.size()) - 1],
        .ResetTime = FirstMonday + (week + 1) * 7 * Day};
}

// The key admits one row per day, guild and player, so callers make sure first that there is none:
// the handler by CanCheckin, Greet and VisitInTurn by Awaited.
void CheckIn(Call& call, int guild, const std::string& player, CheckinTypes type) {
    call.Data.Run("INSERT INTO teamCheckins VALUES (?, ?, ?, ?)", DayOf(call.Now), guild, player, type);
    CountActivity(call, guild, player, static_cast<int>(type));
}

namespace {

REGISTER(Answers(ServerHttpApi::GetTeamCheckin, [](Call& call, const GetTeamCheckinRequest& request) {
    return GetTeamCheckinResult{ReadCheckin(call, OwnGuild(call, request.TeamId)), Rules().CheckinStages,
                                Rules().CheckinRewards};
}));
REGISTER(Answers(ServerHttpApi::TeamCheckin, [](Call& call, const TeamCheckinRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    const int type = static_cast<int>(request.CheckinType);
    // The number comes from the request, so the enum may hold any value. With three rewards 1, 2
    // and 3 pass.
    if (type <= 0 || type > static_cast<int>(Rules().CheckinRewards.size()))
        throw Refusal(ServerErrorCodes::Unknown, "nobody checks in like that");
    if (!ReadCheckin(call, guild).CanCheckin) throw Refusal(ServerErrorCodes::AlreadyCheckedIn, "once a day");
    CheckIn(call, guild, call.PlayerId, request.CheckinType);
    return TeamCheckinResult{ReadCheckin(call, guild)};
}));
REGISTER(Answers(ServerHttpApi::ClaimTeamCheckinRewards, [](Call& call, const ClaimTeamCheckinRewardsRequest& request) {
    const Game::TeamCheckin today = ReadCheckin(call, OwnGuild(call, request.TeamId));
    if (today.CanCheckin) throw Refusal(ServerErrorCodes::UserNotTeamCheckInYet, "first he checks in");
    // A stage is named by the points it needs, not by its position. With 12 points stage 10 can be
    // claimed once, if the rules know it, and stage 15 can't.
    if (today.CheckinPoints < request.StageClaimed || std::ranges::count(today.ClaimedStages, request.StageClaimed) ||
        !std::ranges::count(Rules().CheckinStages, request.StageClaimed, &CheckInStageReward::Stage))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to claim");
    call.Data.Run("INSERT INTO teamCheckinStages VALUES (?, ?, ?)", DayOf(call.Now), call.PlayerId,
                  request.StageClaimed);
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::ClaimTeamWeeklyRewards, [](Call& call, const ClaimTeamWeeklyRewardsRequest& request) {
    if (ReadWeeklyRewards(call, ReadGuild(call, OwnGuild(call, request.TeamId)).Lv).Claimed)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "once a week");
    // The player alone is the key, so this replaces the row of an earlier week. It would also
    // succeed twice in one week, which is why Claimed is tested before.
    call.Data.Run("INSERT OR REPLACE INTO teamWeeks VALUES (?, ?)", call.PlayerId, WeekOf(call.Now));
    return ResultEmpty();
}));
// Today's rows must stay, since CanCheckin, the points and the claimed stages are read from them.
REGISTER(Routine{3600, [](Call& call) {
                     call.Data.Run("DELETE FROM teamCheckins WHERE Day < ?", DayOf(call.Now));
                     call.Data.Run("DELETE FROM teamCheckinStages WHERE Day < ?", DayOf(call.Now));
                 }});

}  // namespace
}  // namespace GameServer
