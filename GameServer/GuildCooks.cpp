/*
 * Plays the guild members behind whom there is no person: rows of teamMembers with IsCook set,
 * whose habits come from their Neighbour. One routine lets each cook visit once a day, which
 * checks him in, earns experience and may write to the chat. Another carries out errands, the
 * hearts and thanks that Promise has stored with a time. What cooks bring to events is not stored
 * at all but computed from the clock whenever somebody asks.
 */
#include "GameServer/GuildCooks.h"

#include <algorithm>

#include "GameServer/Events.h"
#include "GameServer/GuildChat.h"
#include "GameServer/GuildCheckin.h"
#include "GameServer/Guilds.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// What a cook has promised to do.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS teamErrands (
        Number INTEGER PRIMARY KEY, Due INTEGER, TeamId INTEGER, PlayerId TEXT, MsgId INTEGER);
    CREATE INDEX IF NOT EXISTS dueErrands ON teamErrands (Due);
)"});

constexpr double PartOfCooks = 2.0 / 3;  // of each common goal
constexpr int64_t Attention = 3 * Day;   // how long after its last person has looked a chat is still written in

// Rules and town guilds hold bare names; tables and FindNeighbour use this form, so names pass
// through here first.
std::string IdOf(const std::string& cook) {
    return "neighbour-" + cook;
}

// A cook's seat in one guild. SendCompanions seats the same cooks in each guild it is given, so a
// cook is only identified together with TeamId.
struct Chair {
    int TeamId = 0;
    std::string PlayerId;
    int64_t Since = 0;
    RECORD(Chair, TeamId, PlayerId, Since)
};
// Without those who have moved away.
std::vector<Chair> Living(std::vector<Chair> chairs) {
    std::erase_if(chairs, [](const Chair& chair) { return !FindNeighbour(chair.PlayerId); });
    return chairs;
}
// The order by rowid keeps places the same from call to call; Visit derives a cook's points and
// his day for a heart request from his place.
std::vector<Chair> CooksOf(Call& call, int guild) {
    return Living(call.Data.Read<Chair>("SELECT * FROM teamMembers WHERE TeamId = ? AND IsCook ORDER BY rowid", guild));
}

// Only people count here, because Visit renews the LastOnlineTime of cooks too and they would keep
// each other's chat awake.
bool IsRead(Call& call, int guild) {
    return call.Data
        .First<int>("SELECT 1 FROM teamMembers WHERE TeamId = ? AND NOT IsCook AND LastOnlineTime > ?", guild,
                    call.Now - Attention)
        .has_value();
}

// When he looks in, today: early cooks in the morning, late ones in the evening.
int64_t TimeOfVisit(const Chair& chair, int64_t today) {
    constexpr int64_t Hour = 3600;
    const Neighbour* cook = FindNeighbour(chair.PlayerId);
    // The hash stands in for dice: while the server runs it gives the same 0 to 999 for the same
    // seat and day, so VisitInTurn can ask again and again without storing the hour. TeamId lets a
    // cook with several seats come at different times.
    const int64_t chance = std::hash<std::string>()(chair.PlayerId + std::to_string(today + chair.TeamId)) % 1000;
    // Early cooks come between 4 and 9, late ones between 18 and 23, those with bursts between 8
    // and 22, others between 8 and 13. An early cook with chance 500 comes at 6:30. All ranges end
    // before midnight, so a visit stays within its day.
    const int64_t from = cook->Course == NeighbourCourse::Early ? 4 : cook->Course == NeighbourCourse::Late ? 18 : 8;
    const int64_t hours = cook->Course == NeighbourCourse::Bursts ? 14 : 5;
    return today * Day + from * Hour + chance * hours * Hour / 1000;
}

// The cook must have a Neighbour and a seat in the guild, and must not have checked in today.
// Everything is dated by call.Now, which VisitInTurn sets beforehand.
void Visit(Call& call, const Chair& chair) {
    constexpr int DailyXp = 20;  // of the best cooks
    const std::vector<Chair> all = CooksOf(call, chair.TeamId);
    const int place = static_cast<int>(std::ranges::find(all, chair.PlayerId, &Chair::PlayerId) - all.begin());
    const int count = static_cast<int>(all.size());
    // The cooks share two thirds of the last stage's points. If that stage needs 20, they bring
    // 13; five cooks then give 2 each, and the first three one more. The clamp keeps each share a
    // type from 1 to 3, so very few cooks bring less than 13 and very many bring more.
    const int points = static_cast<int>(Rules().CheckinStages.back().Stage * PartOfCooks);
    const int own = std::clamp(points / count + (place < points % count), 1, 3);
    CheckIn(call, chair.TeamId, chair.PlayerId, static_cast<CheckinTypes>(own));
    const Neighbour* cook = FindNeighbour(chair.PlayerId);
    const int xp = static_cast<int>(DailyXp * cook->Pace) + 1;
    CountActivity(call, chair.TeamId, chair.PlayerId, xp);
    CountExperience(call, chair.TeamId, xp);
    call.Data.Run("UPDATE teamMembers SET LastOnlineTime = ? WHERE TeamId = ? AND PlayerId = ?", call.Now, chair.TeamId,
                  chair.PlayerId);
    // Check-in and experience count even in a guild that nobody looks at; only the chat stays
    // quiet.
    if (!IsRead(call, chair.TeamId)) return;
    Post(call, chair.TeamId, chair.PlayerId, MsgTypes::TEXT, TeamMessage::ToContent(MsgText{In(cook->Says, "EN")}));
    // One cook a day asks for hearts, in turn: with 5 cooks, day 20003 falls to place 3.
    if (DayOf(call.Now) % count == place)
        Post(call, chair.TeamId, chair.PlayerId, MsgTypes::HEART_REQUEST,
             TeamMessage::ToContent(MsgHeartHelp{.MaxHelp = MaxHelp}));
}

// Those who haven't looked in today, in one guild or (0) in all.
std::vector<Chair> Awaited(Call& call, int guild = 0) {
    // With guild 0 the range reaches from 0 to the highest number, so one query serves both cases.
    return Living(call.Data.Read<Chair>(
        "SELECT * FROM teamMembers WHERE IsCook AND TeamId BETWEEN ?1 AND ?2 AND NOT EXISTS (SELECT 1 FROM "
        "teamCheckins "
        "WHERE Day = ?3 AND teamCheckins.TeamId = teamMembers.TeamId AND teamCheckins.PlayerId = teamMembers.PlayerId)",
        guild, guild ? guild : std::numeric_limits<int>::max(), DayOf(call.Now)));
}

struct Errand : Chair {
    int Number = 0, MsgId = 0;  // 0: he says thanks
    RECORD_FROM(Errand, Chair, Number, MsgId)
};

// The errand is deleted first, so it is over whether or not the cook still has his seat or his
// heart is still wanted.
void Run(Call& call, const Errand& errand) {
    call.Data.Run("DELETE FROM teamErrands WHERE Number = ?", errand.Number);
    if (!HasSeat(call, errand.TeamId, errand.PlayerId)) return;
    if (!errand.MsgId) {
        Post(call, errand.TeamId, errand.PlayerId, MsgTypes::EMOJI, TeamMessage::ToContent(MsgEmoji{Rules().Thanks}));
        return;
    }
    // A refusal must not get out of here: it would end the routine before its Commit, and the
    // other errands of this round with it.
    try {
        GiveHeart(call, errand.TeamId, errand.MsgId, errand.PlayerId);
    } catch (const Refusal&) {
        // People were quicker.
    }
}

// Whose hour passed while nobody played has written then: a chat in which all speak at once is a strange one.
void VisitInTurn(Call& call) {
    const int64_t now = call.Now;
    std::vector<std::pair<int64_t, Chair>> due;
    // A visit leaves a check-in, by which Awaited drops the cook next time. Only today's hours are
    // looked at, so visits of days on which the server stood still are not made up.
    for (const Chair& chair : Awaited(call))
        if (const int64_t time = TimeOfVisit(chair, DayOf(now)); time <= now) due.emplace_back(time, chair);
    std::ranges::sort(due, {}, &std::pair<int64_t, Chair>::first);
    for (const auto& [time, chair] : due) {
        const auto last = call.Data.First<int64_t>(
            "SELECT SendTime FROM teamMessages WHERE TeamId = ? ORDER BY MsgId DESC LIMIT 1", chair.TeamId);
        // A visit gets its own hour, but none before the chat's last message, so that times don't
        // run backwards while MsgId grows. A visit due at 9:00 after a message of 9:20 is dated
        // 9:20.
        call.Now = std::max(time, last.value_or(0));
        Visit(call, chair);
    }
    // Without this the call would go on in the hour of the last visit.
    call.Now = now;
}

REGISTER(Routine{4, [](Call& call) {
                     Database::Transaction everything(call.Data);
                     VisitInTurn(call);
                     everything.Commit();
                 }});
REGISTER(Routine{1, [](Call& call) {
                     Database::Transaction everything(call.Data);
                     for (const Errand& errand :
                          call.Data.Read<Errand>("SELECT * FROM teamErrands WHERE Due <= ? ORDER BY Due", call.Now))
                         Run(call, errand);
                     everything.Commit();
                 }});

// 0 at the start and 1 at the end, but not limited to that: a time before the start gives less
// than 0. In an event from 1000 to 5000, time 2000 gives 0.25.
double Passed(const EventRun& run, int64_t time) {
    return static_cast<double>(time - run.Event.StartTime) /
           static_cast<double>(run.Event.EndTime - run.Event.StartTime);
}

void Promise(Call& call, const Chair& chair, int64_t due, int message) {
    call.Data.Run("INSERT INTO teamErrands (Due, TeamId, PlayerId, MsgId) VALUES (?, ?, ?, ?)", due, chair.TeamId,
                  chair.PlayerId, message);
}

}  // namespace

// Can run at every start. The first cook's id as OwnerId tells whether a guild exists, so he must
// stay the first in the list. League and Xp are set only at the founding and keep what has been
// reached since; name, motto, emblem and requirement follow the data each time.
void FoundTownGuilds(Database& data) {
    for (const TownGuild& town : TownGuilds()) {
        const std::string leader = IdOf(town.Cooks[0]);
        data.Run(
            "INSERT INTO teams (OwnerId, Type, League, Xp, CountryCode) SELECT ?1, 'Open', ?2, ?3, '' "
            "WHERE NOT EXISTS (SELECT 1 FROM teams WHERE OwnerId = ?1)",
            leader, town.League, town.Xp);
        data.Run("UPDATE teams SET Name = ?, Description = ?, Emblem = ?, Requirement = ? WHERE OwnerId = ?",
                 In(town.Name, "EN"), In(town.Motto, "EN"), ToJsonText(town.Emblem), town.Requirement, leader);
        for (const std::string& cook : town.Cooks)
            data.Run(
                "INSERT OR IGNORE INTO teamMembers (TeamId, PlayerId, IsCook, Since, LastOnlineTime) "
                "SELECT TeamId, ?, 1, 0, 0 FROM teams WHERE OwnerId = ?",
                IdOf(cook), leader);
    }
}

// Each cook visits before the next one sits down, so the first counts himself as the only one and
// brings up to 3 points. They write only if a person with a recent LastOnlineTime already has a
// seat.
void SendCompanions(Call& call, int guild) {
    for (const std::string& cook : Rules().Companions) {
        call.Data.Run(
            "INSERT INTO teamMembers (TeamId, PlayerId, IsCook, Since, LastOnlineTime) VALUES (?1, ?2, 1, ?3, ?3)",
            guild, IdOf(cook), call.Now);
        TellChange(call, guild, IdOf(cook), MemberChangeEvent::JOIN);
        Visit(call, {.TeamId = guild, .PlayerId = IdOf(cook)});
    }
}

// Brings one outstanding visit forward; his check-in then keeps him from coming again today. If
// all have been here, nothing happens.
void Greet(Call& call, int guild) {
    if (const std::vector<Chair> awaited = Awaited(call, guild); !awaited.empty()) Visit(call, awaited[0]);
}

void AskCooks(Call& call, int guild, int request) {
    constexpr int64_t Pause = 40;  // seconds
    const std::vector<Chair> cooks = CooksOf(call, guild);
    // Of 5 hearts at most 3 come from cooks, after 40, 80 and 120 seconds, so some are left for
    // people to give.
    const auto helpers = std::min(cooks.size(), static_cast<size_t>(MaxHelp * PartOfCooks));
    for (size_t i = 0; i < helpers; ++i)
        Promise(call, cooks[i], call.Now + static_cast<int64_t>(i + 1) * Pause, request);
}

void LetThank(Call& call, int guild, const std::string& cook) {
    Promise(call, {.TeamId = guild, .PlayerId = cook}, call.Now + 5, 0);
}

std::vector<TeamMemberScore> CookScores(Call& call, int guild, const EventRun& run, int goal) {
    const std::vector<Chair> cooks = CooksOf(call, guild);
    double together = 0;
    for (const Chair& chair : cooks) together += FindNeighbour(chair.PlayerId)->Pace;
    std::vector<TeamMemberScore> scores;
    for (const Chair& chair : cooks) {
        const Neighbour& cook = *FindNeighbour(chair.PlayerId);
        // Only what he has done since he joined counts. With a goal of 900 the cooks' part is 600;
        // if two with paces 1 and 0.5 have each done half, they have about 200 and 100.
        const double done = DoneShare(cook, Passed(run, call.Now)) - DoneShare(cook, Passed(run, chair.Since));
        scores.push_back({chair.PlayerId, static_cast<int>(goal * PartOfCooks * done * cook.Pace / together)});
    }
    return scores;
}

std::map<int, int> TownScores(Call& call, const EventRun& run, int goal, int league) {
    constexpr double HarderByLeague = 0.35;
    std::map<int, int> scores;
    for (const TownGuild& town : TownGuilds()) {
        double together = 0, reached = 0;
        for (const std::string& name : town.Cooks)
            if (const Neighbour* cook = FindNeighbour(IdOf(name))) {
                together += cook->Pace;
                reached += ReachedShare(*cook, run.Event.EventId, Passed(run, call.Now));
            }
        // The league is that of the group being looked at, so one guild can show different scores
        // in different groups. With goal 1000 and Strength 0.5, league 1 gives 500 and league 3
        // gives 500 * 1.7 = 850.
        const double best = goal * town.Strength * (1 + HarderByLeague * (league - 1));
        if (auto guild = call.Data.First<int>("SELECT TeamId FROM teams WHERE OwnerId = ?", IdOf(town.Cooks[0])))
            scores[*guild] = static_cast<int>(best * reached / together);
    }
    return scores;
}

}  // namespace GameServer
