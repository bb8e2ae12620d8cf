// Founding and joining a guild, and what its leader decides.
#include "GameServer/Guilds.h"

#include <algorithm>

#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "GameServer/GuildChat.h"
#include "GameServer/GuildCheckin.h"
#include "GameServer/GuildCooks.h"
#include "GameServer/GuildEvents.h"
#include "GameServer/Players.h"
#include "GameServer/Service.h"
#include "GameServer/Translations.h"
#include "GameServer/Words.h"

namespace GameServer {
namespace {

// A person has one guild; the town's own cooks sit in several.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS teams (
        TeamId INTEGER PRIMARY KEY AUTOINCREMENT, Name TEXT, Emblem TEXT, Type TEXT, Requirement INTEGER,
        Description TEXT, OwnerId TEXT REFERENCES players, League INTEGER DEFAULT 1, Xp INTEGER DEFAULT 0,
        Activity INTEGER DEFAULT 0, Week INTEGER DEFAULT 0, CountryCode TEXT, Created INTEGER);
    CREATE TABLE IF NOT EXISTS teamMembers (
        TeamId INTEGER REFERENCES teams, PlayerId TEXT REFERENCES players, IsCook INTEGER DEFAULT 0, Since INTEGER,
        Likes INTEGER DEFAULT 0, Helps INTEGER DEFAULT 0, Activity INTEGER DEFAULT 0, Week INTEGER DEFAULT 0,
        LastOnlineTime INTEGER, PRIMARY KEY (TeamId, PlayerId));
    CREATE UNIQUE INDEX IF NOT EXISTS onlyTeam ON teamMembers (PlayerId) WHERE NOT IsCook;
    CREATE INDEX IF NOT EXISTS seatsOfCooks ON teamMembers (TeamId) WHERE IsCook;
    CREATE TABLE IF NOT EXISTS teamRequests (
        RequestId INTEGER PRIMARY KEY AUTOINCREMENT, TeamId INTEGER REFERENCES teams, PlayerId TEXT REFERENCES players,
        Since INTEGER, UNIQUE (TeamId, PlayerId));
    CREATE TABLE IF NOT EXISTS teamInvitations (
        InvitationId INTEGER PRIMARY KEY AUTOINCREMENT, TeamId INTEGER REFERENCES teams,
        PlayerId TEXT REFERENCES players, UNIQUE (TeamId, PlayerId));
    DROP VIEW IF EXISTS teamProfiles;
    CREATE VIEW teamProfiles AS
        SELECT *, CountryCode AS Country,
            (SELECT count(*) FROM teamMembers WHERE teamMembers.TeamId = teams.TeamId) AS Size FROM teams;
    DROP VIEW IF EXISTS people;
    CREATE VIEW people AS
        SELECT *, Id AS UserId,
            (SELECT Value FROM statistics WHERE PlayerId = Id AND Name = 'Levels') AS Levels,
            (SELECT Value FROM statistics WHERE PlayerId = Id AND Name = 'Stars') AS Stars FROM players;
)"});

// Has to stay above the 60 seconds that OwnGuild lets pass between two notes of the time, or a
// busy player would seem to go away in between.
constexpr int64_t Presence = 300;  // seconds after his last word in which somebody counts as online
constexpr int MostRequests = 20;   // that a player has out
constexpr int MostInvitations = 50;
constexpr size_t LongestName = 60, LongestDescription = 600;  // bytes

struct StoredGuild : MyTeamProfile {
    int64_t Week = 0;
    RECORD_FROM(StoredGuild, MyTeamProfile, Week)
};
MyTeamProfile Complete(const Call& call, StoredGuild guild) {
    // CountActivity drops old points only when new ones come, so points of another week are taken
    // for 0 here. 400 points with Week 11 read as 400 in week 11 and as 0 in week 12.
    if (guild.Week != WeekOf(call.Now)) guild.Activity = 0;
    guild.MaxSize = Rules().MaxSize;
    // The level isn't stored: it follows from Xp at each reading, so changed limits in the rules
    // hold for old guilds too.
    guild.Lv = Rules().LevelOf(guild.Xp);
    guild.NextLvXp = Rules().NextLevel(guild.Lv);
    // Town guilds are known by their leader. Their names are put into the caller's language here,
    // after the row is read, so sorting and searching in SQL see the stored name.
    if (const TownGuild* town = FindTownGuild(guild.OwnerId)) {
        guild.Name = In(town->Name, call.Language);
        guild.Description = In(town->Motto, call.Language);
    }
    return guild;
}
// Sql chooses the rows of teamProfiles.
template <class... Values>
std::vector<TeamProfile> ReadGuilds(Call& call, const char* sql, const Values&... values) {
    std::vector<TeamProfile> guilds;
    for (StoredGuild& stored : call.Data.Read<StoredGuild>(sql, values...))
        guilds.push_back(Complete(call, std::move(stored)));
    return guilds;
}

struct StoredMember : TeamRequest {
    int64_t Week = 0;
    RECORD_FROM(StoredMember, TeamRequest, Week)
};
TeamRequest Complete(const Call& call, StoredMember member) {
    if (member.Week != WeekOf(call.Now)) member.Activity = 0;
    // Has to come before the made-up time below, which could otherwise show a cook as online just
    // after midnight.
    member.Online = call.Now - member.LastOnlineTime < Presence;
    if (const Neighbour* cook = FindNeighbour(member.UserId)) {
        constexpr int64_t Hour = 3600;  // nobody has needed him yet: he was there last evening
        // A Pace of 0.5 gives 0.5 * 4 * 3600 = 7200 seconds before the day began, so 22:00 of the
        // evening before.
        if (member.LastOnlineTime == 0)
            member.LastOnlineTime = DayOf(call.Now) * Day - static_cast<int64_t>(cook->Pace * 4 * Hour);
    }
    return member;
}

// ReadGuild comes first because it refuses a guild that doesn't exist and because the weekly
// rewards depend on the level it works out. Who has just entered a guild gets his lobby with the
// default tournament; GetTeamLobby passes the event the game asks for.
TeamLobby ReadLobby(Call& call, int guild, int tournament = -1) {
    TeamLobby lobby;
    lobby.ServerTime = call.Now;
    lobby.TeamProfile = ReadGuild(call, guild);
    lobby.TeamMembers = ReadMembers(call, guild);
    lobby.TeamMemberLeagueScores = TournamentScores(call, guild, tournament);
    lobby.TeamCheckin = ReadCheckin(call, guild);
    lobby.TeamWeeklyRewards = ReadWeeklyRewards(call, lobby.TeamProfile.Lv);
    return lobby;
}

// A player whose levels are unknown has a negative number and sees guilds of every requirement,
// just as RefuseBeginner would let him in. Descending order puts "Open" before "Close", and Week
// before Activity puts guilds busy this week ahead of those with more points from an older one.
// The clamp also catches a negative limit, which SQLite takes as no limit.
std::vector<TeamProfile> JoinableGuilds(Call& call, int limit) {
    return ReadGuilds(call,
                      "SELECT * FROM teamProfiles WHERE Size < ?1 AND (?2 < 0 OR Requirement <= ?2) "
                      "ORDER BY Type DESC, Week DESC, Activity DESC, TeamId LIMIT ?3",
                      Rules().MaxSize, LevelsOf(call, call.PlayerId), std::clamp(limit, 0, 50));
}

void CheckProfile(const CreateTeamRequest& profile) {
    // Letters and digits of any script.
    const bool isName = std::ranges::all_of(profile.Name, [](char c) {
        // std::isalnum is undefined for a negative char, hence the cast. Bytes from 0x80 up are
        // parts of longer UTF-8 characters and pass here; whether they form whole ones is for
        // RefuseUnreadable to find out.
        const auto byte = static_cast<unsigned char>(c);
        return byte >= 0x80 || std::isalnum(byte) || c == ' ';
    });
    const bool isKnownType = profile.Type == "Open" || profile.Type == "Close";
    if (!isName || !isKnownType || profile.Requirement < 0)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "no guild can be like that");
    RefuseNoName(profile.Name);
    // Both limits are bytes, not letters: a name in Cyrillic, with two bytes a letter, ends at 30.
    RefuseUnreadable(profile.Name, LongestName);
    RefuseUnreadable(profile.Description, LongestDescription);
}

// Needs a profile that has gone through Complete, which fills in MaxSize. Size counts the seats of
// cooks too, so they take places from players.
void RefuseFull(const TeamProfile& guild) {
    if (guild.Size >= guild.MaxSize) throw Refusal(ServerErrorCodes::TeamFull, "every chair is taken");
}
void RefuseBeginner(Call& call, const TeamProfile& guild) {
    // Who has never told his levels may have cooked without a network.
    const int levels = LevelsOf(call, call.PlayerId);
    // With a Requirement of 30, a player with 29 levels is refused, one with 30 gets in, and so
    // does one with a negative number.
    if (levels >= 0 && levels < guild.Requirement)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "the guild takes only practised cooks");
}
void RefuseMember(Call& call, const std::string& player) {
    if (GuildOf(call, player)) throw Refusal(ServerErrorCodes::UserAlreadyInAnotherTeam, "he has a guild");
}

// What refers to the guild goes before the guild itself, so no step here leaves a seat,
// application or invitation that points to a missing team. The seats of cooks go with the rest.
void Disband(Call& call, int guild) {
    ForgetChat(call, guild);
    ForgetEvents(call, guild);
    call.Data.Run("DELETE FROM teamRequests WHERE TeamId = ?", guild);
    call.Data.Run("DELETE FROM teamInvitations WHERE TeamId = ?", guild);
    call.Data.Run("DELETE FROM teamMembers WHERE TeamId = ?", guild);
    call.Data.Run("DELETE FROM teams WHERE TeamId = ?", guild);
}

// Doesn't look whether the player is a member: Leave takes the heir from the seats, and
// AssignTeamOwner asks GuildOf first.
void Promote(Call& call, int guild, const std::string& player) {
    call.Data.Run("UPDATE teams SET OwnerId = ? WHERE TeamId = ?", player, guild);
    TellChange(call, guild, player, MemberChangeEvent::NEW_OWNER);
}

void Leave(Call& call, int guild, const std::string& player) {
    TellChange(call, guild, player, MemberChangeEvent::LEAVE);
    HangUp(call, player);
    call.Data.Run("DELETE FROM teamMembers WHERE TeamId = ? AND PlayerId = ?", guild, player);
    // A town guild belongs to a cook, so it outlives the last player who leaves.
    if (ReadGuild(call, guild).OwnerId != player) return;
    // The latest active week counts before the points in it: 10 points in week 12 win over 900 in
    // week 11. On a tie the longest member inherits.
    auto heir = call.Data.First<std::string>(
        "SELECT PlayerId FROM teamMembers WHERE TeamId = ? AND NOT IsCook ORDER BY Week DESC, Activity DESC, Since",
        guild);
    if (heir)
        Promote(call, guild, *heir);
    else
        Disband(call, guild);  // cooks found no guild of their own with what is left
}

}  // namespace

// Counts the limits that xp has reached, so Levels must be in ascending order. With limits 0, 100
// and 300, 99 gives level 1, 100 gives level 2 and 300 gives level 3.
int GuildRules::LevelOf(int xp) const {
    return static_cast<int>(std::ranges::upper_bound(Levels, xp) - Levels.begin());
}
// Levels count from 1 and the list from 0, so a level used as index already finds the limit of the
// next: with 0, 100 and 300, level 2 finds 300. At the highest level there is none, and 0 says so.
int GuildRules::NextLevel(int level) const {
    return static_cast<size_t>(level) < Levels.size() ? Levels[static_cast<size_t>(level)] : 0;
}
namespace {
struct GuildTexts {
    GuildRules Rules;
    std::vector<TownGuild> Town;

    // Loaded at the first call and kept until the program ends, which is why FindTownGuild may
    // hand out pointers into Town. A change of Guilds.txt is seen after a restart.
    static const GuildTexts& Get() {
        static const GuildTexts texts;
        return texts;
    }
    GuildTexts() {
        Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Guilds.txt"));
        for (const Engine::TextLine& line : tree.Lines())
            line.Is("guild") ? Engine::FromText(line, 1, Town.emplace_back()) : Engine::FromText(line, 1, Rules);
        // The English name is the key to the translations, so who changes it in Guilds.txt has to
        // change it there too, or the guild loses its other languages.
        for (TownGuild& guild : Town)
            for (const auto& [language, words] : TranslationsOf("Guilds", guild.Name["EN"])) {
                guild.Name[language] = words.Word(1);
                guild.Motto[language] = words.Word(2);
            }
        tree.LogErrors();
    }
};
}  // namespace
const GuildRules& Rules() {
    return GuildTexts::Get().Rules;
}
const std::vector<TownGuild>& TownGuilds() {
    return GuildTexts::Get().Town;
}
// The first cook in the list is the leader, compared by DisplayName, so a town guild needs at
// least one cook. Null for a player and for a cook who leads no guild.
const TownGuild* FindTownGuild(const std::string& leader) {
    const Neighbour* cook = FindNeighbour(leader);
    if (!cook) return nullptr;
    auto found =
        std::ranges::find_if(TownGuilds(), [&](const TownGuild& town) { return town.Cooks[0] == cook->DisplayName; });
    return found == TownGuilds().end() ? nullptr : &*found;
}

// 0 means no guild, which no TeamId given by AUTOINCREMENT can be, as it starts at 1. Without NOT
// IsCook a cook would give some one of his several guilds; for players the index onlyTeam leaves
// at most one row.
int GuildOf(Call& call, const std::string& player) {
    return call.Data.First<int>("SELECT TeamId FROM teamMembers WHERE PlayerId = ? AND NOT IsCook", player).value_or(0);
}

// A named guild of 0 or less means whichever the caller has. For a member of guild 7, 0 and 7 give
// 7, and 8 is refused. It also renews his LastOnlineTime, so it is more than a check.
int OwnGuild(Call& call, int named) {
    const int own = GuildOf(call, call.PlayerId);
    if (!own || (named > 0 && named != own))
        throw Refusal(ServerErrorCodes::UserNotInTeam, "he is no member of this guild");
    // One word a minute is enough to know that he is there.
    call.Data.Run(
        "UPDATE teamMembers SET LastOnlineTime = ?1 WHERE TeamId = ?2 AND PlayerId = ?3 "
        "AND LastOnlineTime < ?1 - 60",
        call.Now, own, call.PlayerId);
    return own;
}

int LedGuild(Call& call, int named) {
    const int own = OwnGuild(call, named);
    if (!call.Data.First<int>("SELECT 1 FROM teams WHERE TeamId = ? AND OwnerId = ?", own, call.PlayerId))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "only the leader may do that");
    return own;
}

MyTeamProfile ReadGuild(Call& call, int guild) {
    auto stored = call.Data.First<StoredGuild>("SELECT * FROM teamProfiles WHERE TeamId = ?", guild);
    if (!stored) throw Refusal(ServerErrorCodes::TeamNotExist, "there is no such guild");
    return Complete(call, std::move(*stored));
}

std::vector<TeamMemberProfile> ReadMembers(Call& call, int guild) {
    std::vector<TeamMemberProfile> members;
    for (StoredMember& stored : call.Data.Read<StoredMember>(
             "SELECT people.*, teamMembers.* FROM teamMembers JOIN people ON PlayerId = Id WHERE TeamId = ? "
             "ORDER BY Since, teamMembers.rowid",
             guild))
        members.push_back(Complete(call, std::move(stored)));
    return members;
}

// Unlike GuildOf this counts the seats of cooks, so the leader can send one of them away.
bool HasSeat(Call& call, int guild, const std::string& player) {
    return call.Data.First<int>("SELECT 1 FROM teamMembers WHERE TeamId = ? AND PlayerId = ?", guild, player)
        .has_value();
}

// Checks nothing itself: callers have to make sure there is a place. A second guild for a player
// fails at the index onlyTeam. His applications and invitations go for all guilds, not just this
// one, so no other leader can approve him afterwards.
void Enter(Call& call, int guild, const std::string& player) {
    call.Data.Run("INSERT INTO teamMembers (TeamId, PlayerId, Since, LastOnlineTime) VALUES (?1, ?2, ?3, ?3)", guild,
                  player, call.Now);
    call.Data.Run("DELETE FROM teamRequests WHERE PlayerId = ?", player);
    call.Data.Run("DELETE FROM teamInvitations WHERE PlayerId = ?", player);
    TellChange(call, guild, player, MemberChangeEvent::JOIN);
    Greet(call, guild);
}

void CountActivity(Call& call, int guild, const std::string& player, int points) {
    const int64_t week = WeekOf(call.Now);
    // SQLite works out both right-hand sides from the old row, so CASE still sees the old Week
    // though it is set in the same statement. 400 points of week 11 and 50 more make 450 in week
    // 11, but 50 in week 12.
    call.Data.Run(
        "UPDATE teams SET Activity = CASE Week WHEN ?1 THEN Activity ELSE 0 END + ?2, Week = ?1 WHERE TeamId = ?3",
        week, points, guild);
    call.Data.Run(
        "UPDATE teamMembers SET Activity = CASE Week WHEN ?1 THEN Activity ELSE 0 END + ?2, Week = ?1 "
        "WHERE TeamId = ?3 AND PlayerId = ?4",
        week, points, guild, player);
}

void CountExperience(Call& call, int guild, int xp) {
    const int before = ReadGuild(call, guild).Lv;
    call.Data.Run("UPDATE teams SET Xp = Xp + ? WHERE TeamId = ?", xp, guild);
    const int after = ReadGuild(call, guild).Lv;
    // A big step can pass several levels, and each brings its own message and gift: from level 3
    // to 5 there is one for 4 and one for 5.
    for (int level = before + 1; level <= after; ++level)
        Post(call, guild, {}, MsgTypes::TEAM_LEVEL_UP, TeamMessage::ToContent(MsgTeamLevelUp{level}),
             Rules().LevelGift);
}

void RefuseUnreadable(const std::string& text, size_t mostBytes) {
    // As unsigned char, bytes from 0x80 up aren't below the space and pass; a tab is refused, a
    // line break isn't.
    const bool isPlain = std::ranges::none_of(text, [](unsigned char c) { return (c < ' ' && c != '\n') || c == 127; });
    if (text.size() > mostBytes || !isPlain || !Engine::IsUtf8(text))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody could read that");
    RefuseBadWords(text);
}

namespace {

// Looking around

REGISTER(Answers(ServerHttpApi::GetTeamLobby, [](Call& call, const GetTeamLobbyRequest& request) {
    GetTeamLobbyResult result;
    if (GuildOf(call, call.PlayerId)) {
        // GuildOf has found a guild, so OwnGuild doesn't refuse here; it is called because it
        // notes that the player is there.
        result.TeamLobby = ReadLobby(call, OwnGuild(call, 0), request.LeagueEventId);
        return result;
    }
    result.JoinableTeams = JoinableGuilds(call, 20);
    result.InvitingTeams = ReadGuilds(
        call, "SELECT teamProfiles.* FROM teamInvitations JOIN teamProfiles USING (TeamId) WHERE PlayerId = ?",
        call.PlayerId);
    return result;
}));
REGISTER(Answers(ServerHttpApi::GetJoinableTeams, [](Call& call, const GetJoinableTeamsRequest& request) {
    return GetJoinableTeamsResult{JoinableGuilds(call, request.Limit)};
}));
REGISTER(Answers(ServerHttpApi::SearchTeam, [](Call& call, const SearchTeamRequest& request) {
    if (request.SearchText.size() > LongestName) return SearchTeamResult();
    // False sorts before true, so names equal to the search come first: for "chef", Chef stands
    // before Master Chef. SQLite's own lower changes just ASCII letters, so other scripts have to
    // match exactly.
    SearchTeamResult result{ReadGuilds(call,
                                       "SELECT * FROM teamProfiles WHERE instr(lower(Name), lower(?1)) > 0 "
                                       "ORDER BY lower(Name) != lower(?1), Size DESC, TeamId LIMIT ?2",
                                       request.SearchText, std::clamp(request.Limit, 0, 50))};
    // The table has only their English names.
    for (TeamProfile& guild : ReadGuilds(call, "SELECT * FROM teamProfiles WHERE OwnerId LIKE 'neighbour-%'"))
        if (guild.Name.find(request.SearchText) != std::string::npos &&
            !std::ranges::count(result.Teams, guild.TeamId, &TeamBasicProfile::TeamId))
            result.Teams.push_back(std::move(guild));
    return result;
}));
REGISTER(Answers(ServerHttpApi::GetTeamDetails, [](Call& call, const GetTeamDetailsRequest& request) {
    GetTeamDetailsResult result;
    result.TeamProfile = ReadGuild(call, request.TeamId);
    result.TeamMembers = ReadMembers(call, request.TeamId);
    result.IsRequested =
        call.Data
            .First<int>("SELECT 1 FROM teamRequests WHERE TeamId = ? AND PlayerId = ?", request.TeamId, call.PlayerId)
            .has_value();
    return result;
}));
// The first hundred; who asks for a guild that stands further down gets it as one more.
REGISTER(Answers(ServerHttpApi::GetTeamLeaderboard, [](Call& call, const GetTeamLeaderboardRequest& request) {
    GetTeamLeaderboardResult result;
    // Points of an earlier week count as 0 in the order as they do in Complete, so the list agrees
    // with the numbers shown.
    for (TeamProfile& guild :
         ReadGuilds(call,
                    "SELECT * FROM teamProfiles WHERE ?1 = '' OR CountryCode = ?1 "
                    "ORDER BY CASE Week WHEN ?2 THEN Activity ELSE 0 END DESC, TeamId LIMIT ?3 OFFSET ?4",
                    request.CountryCode, WeekOf(call.Now), std::clamp(request.Limit, 0, 100),
                    std::max(request.StartPosition, 0)))
        result.Leaderboard.push_back(std::move(guild));
    // This goes for the player's own guild and no other, and the search keeps it from standing
    // there twice.
    const int own = GuildOf(call, call.PlayerId);
    if (own && own == request.TeamId &&
        std::ranges::find(result.Leaderboard, own, &TeamBasicProfile::TeamId) == result.Leaderboard.end())
        result.Leaderboard.push_back(ReadGuild(call, own));
    return result;
}));

// Founding, joining and leaving

REGISTER(Answers(ServerHttpApi::CreateTeam, [](Call& call, const CreateTeamRequest& request) {
    RefuseMember(call, call.PlayerId);
    CheckProfile(request);
    call.Data.Run(
        "INSERT INTO teams (Name, Emblem, Type, Requirement, Description, OwnerId, CountryCode, Created) "
        "SELECT ?, ?, ?, ?, ?, Id, CountryCode, ? FROM players WHERE Id = ?",
        request.Name, ToJsonText(request.Emblem), request.Type, request.Requirement, request.Description, call.Now,
        call.PlayerId);
    // AUTOINCREMENT gives a number above all earlier ones, those of disbanded guilds too, so the
    // highest is the one just founded. Nothing may be inserted into teams in between.
    const int guild = *call.Data.First<int>("SELECT max(TeamId) FROM teams");
    // OwnerId gives no seat: the founder enters like anybody else, or GuildOf wouldn't find his
    // guild.
    Enter(call, guild, call.PlayerId);
    SendCompanions(call, guild);
    return CreateTeamResult{ReadLobby(call, guild)};
}));
REGISTER(Answers(ServerHttpApi::JoinTeam, [](Call& call, const JoinTeamRequest& request) {
    RefuseMember(call, call.PlayerId);
    const MyTeamProfile guild = ReadGuild(call, request.TeamId);
    // Has to be asked before Enter, which deletes the invitation. An invited player may join a
    // closed guild and one above his levels, but not a full one.
    const bool isInvited = call.Data
                               .First<int>("SELECT 1 FROM teamInvitations WHERE TeamId = ? AND PlayerId = ?",
                                           request.TeamId, call.PlayerId)
                               .has_value();
    if (guild.Type != "Open" && !isInvited)
        throw Refusal(ServerErrorCodes::TeamNotOpen, "the leader decides who joins");
    RefuseFull(guild);
    if (!isInvited) RefuseBeginner(call, guild);
    Enter(call, request.TeamId, call.PlayerId);
    return JoinTeamResult{ReadLobby(call, request.TeamId)};
}));
REGISTER(AnswersAboutOthers(ServerHttpApi::LeaveTeam, [](Call& call, const LeaveTeamRequest& request) {
    // An empty UserId or his own means that the caller leaves; somebody else's means a removal,
    // which takes the leader.
    const bool isRemoval = !request.UserId.empty() && request.UserId != call.PlayerId;
    const int guild = isRemoval ? LedGuild(call, request.TeamId) : OwnGuild(call, request.TeamId);
    const std::string& leaver = isRemoval ? request.UserId : call.PlayerId;
    if (!HasSeat(call, guild, leaver)) throw Refusal(ServerErrorCodes::UserNotInTeam, "he is no member of this guild");
    Leave(call, guild, leaver);
    return LeaveTeamResult{isRemoval ? std::vector<TeamProfile>() : JoinableGuilds(call, 20)};
}));

// Applications

REGISTER(Answers(ServerHttpApi::RequestTeams, [](Call& call, const RequestTeamsRequest& request) {
    RefuseMember(call, call.PlayerId);
    for (int team : request.Teams) {
        const MyTeamProfile guild = ReadGuild(call, team);
        RefuseFull(guild);
        RefuseBeginner(call, guild);
        // Asking the same guild again keeps the first application with its number and time.
        call.Data.Run("INSERT OR IGNORE INTO teamRequests (TeamId, PlayerId, Since) VALUES (?, ?, ?)", team,
                      call.PlayerId, call.Now);
    }
    // Counted after the inserts, so a guild asked before doesn't count twice: 18 applications and
    // three more, one of them a repeat, make 20, which is still allowed.
    if (*call.Data.First<int>("SELECT count(*) FROM teamRequests WHERE PlayerId = ?", call.PlayerId) > MostRequests)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "he has asked enough guilds");
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::CancelRequest, [](Call& call, const CancelRequestRequest& request) {
    call.Data.Run("DELETE FROM teamRequests WHERE TeamId = ? AND PlayerId = ?", request.TeamId, call.PlayerId);
    return CancelRequestResult{
        MostRequests, *call.Data.First<int>("SELECT count(*) FROM teamRequests WHERE PlayerId = ?", call.PlayerId)};
}));
// To its leader all applications; to others whether their own is among them.
REGISTER(Answers(ServerHttpApi::GetTeamRequests, [](Call& call, const GetTeamRequestsRequest& request) {
    const bool isLeader = ReadGuild(call, request.TeamId).OwnerId == call.PlayerId;
    GetTeamRequestsResult result;
    // RequestId 0 starts with the newest. Otherwise a Past of 1 asks for older ones and anything
    // else for newer: out of 1 to 9, with RequestId 5, that is 4 down to 1 or 9 down to 6.
    for (StoredMember& stored :
         call.Data.Read<StoredMember>("SELECT people.*, RequestId FROM teamRequests JOIN people ON PlayerId = Id "
                                      "WHERE TeamId = ?1 AND (?2 OR PlayerId = ?3) AND (?4 = 0 OR CASE ?5 WHEN 1 THEN "
                                      "RequestId < ?4 ELSE RequestId > ?4 END) "
                                      "ORDER BY RequestId DESC LIMIT ?6",
                                      request.TeamId, isLeader, call.PlayerId, request.RequestId, request.Past,
                                      std::clamp(request.Limit, 0, 50)))
        result.TeamRequests.push_back(Complete(call, std::move(stored)));
    return result;
}));
REGISTER(Answers(ServerHttpApi::ApproveRequest, [](Call& call, const ApproveRequestRequest& request) {
    const int guild = LedGuild(call, request.TeamId);
    if (!call.Data.First<int>("SELECT 1 FROM teamRequests WHERE TeamId = ? AND PlayerId = ?", guild,
                              request.ApprovedUserId)) {
        // Entering a guild clears a player's applications, so a missing one may mean that he has
        // found a guild; then the leader is told that instead.
        RefuseMember(call, request.ApprovedUserId);
        throw Refusal(ServerErrorCodes::Unknown, "he doesn't ask any more");
    }
    RefuseFull(ReadGuild(call, guild));
    // RefuseMember isn't needed: RequestTeams takes no members and Enter clears applications, so
    // who still has one has no guild.
    Enter(call, guild, request.ApprovedUserId);
    std::vector<TeamMemberProfile> members = ReadMembers(call, guild);
    return ApproveRequestResult{*std::ranges::find(members, request.ApprovedUserId, &UserProfile::UserId)};
}));
REGISTER(AnswersAboutOthers(ServerHttpApi::RejectRequest, [](Call& call, const RejectRequestRequest& request) {
    // The same call withdraws one's own application. LedGuild runs only for somebody else's, since
    // an applicant leads nothing and would be refused.
    const bool isOwn = request.UserId.empty() || request.UserId == call.PlayerId;
    call.Data.Run("DELETE FROM teamRequests WHERE TeamId = ? AND PlayerId = ?",
                  isOwn ? request.TeamId : LedGuild(call, request.TeamId), isOwn ? call.PlayerId : request.UserId);
    return ResultEmpty();
}));

// Invitations

REGISTER(Answers(ServerHttpApi::GetInvitableUsers, [](Call& call, const GetInvitableUsersRequest& request) {
    // Called for its refusal; the number isn't needed.
    LedGuild(call, request.TeamId);
    GetInvitableUsersResult result;
    // Who has never told his levels has NULL there, which the comparison doesn't accept, so he is
    // left out. So is everybody with a seat, cooks included.
    for (StoredMember& stored : call.Data.Read<StoredMember>(
             "SELECT * FROM people WHERE Levels >= ? AND Id NOT IN (SELECT PlayerId FROM teamMembers) "
             "ORDER BY Created DESC LIMIT ?",
             request.Requirement, std::clamp(request.Limit, 0, 50)))
        result.InvitableUsers.push_back(Complete(call, std::move(stored)));
    return result;
}));
REGISTER(Answers(ServerHttpApi::InviteUsers, [](Call& call, const InviteUsersRequest& request) {
    const int guild = LedGuild(call, request.TeamId);
    // SELECT yields no row for an unknown player or one who has a seat, so such names are passed
    // over silently, and OR IGNORE does the same for those already invited.
    for (const std::string& player : request.Users)
        call.Data.Run(
            "INSERT OR IGNORE INTO teamInvitations (TeamId, PlayerId) SELECT ?1, Id FROM players "
            "WHERE Id = ?2 AND Id NOT IN (SELECT PlayerId FROM teamMembers)",
            guild, player);
    if (*call.Data.First<int>("SELECT count(*) FROM teamInvitations WHERE TeamId = ?", guild) > MostInvitations)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "enough people are invited");
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::GetTeamInvitations, [](Call& call, const GetTeamInvitationsRequest& request) {
    GetTeamInvitationsResult result;
    for (int invitation : call.Data.Read<int>(
             "SELECT InvitationId FROM teamInvitations WHERE PlayerId = ? ORDER BY InvitationId DESC LIMIT ?",
             call.PlayerId, std::clamp(request.Limit, 0, 50))) {
        TeamInvitation& shown = result.TeamInvitations.emplace_back();
        const int team = *call.Data.First<int>("SELECT TeamId FROM teamInvitations WHERE InvitationId = ?", invitation);
        static_cast<TeamProfile&>(shown) = ReadGuild(call, team);
        shown.InvitationId = invitation;
    }
    return result;
}));
REGISTER(Answers(ServerHttpApi::AcceptInvitation, [](Call& call, const AcceptInvitationRequest& request) {
    RefuseMember(call, call.PlayerId);
    // The invitation stands in for type and Requirement; a free chair is still asked for.
    if (!call.Data.First<int>("SELECT 1 FROM teamInvitations WHERE TeamId = ? AND PlayerId = ?", request.TeamId,
                              call.PlayerId))
        throw Refusal(ServerErrorCodes::TeamNotOpen, "nobody has invited him");
    RefuseFull(ReadGuild(call, request.TeamId));
    Enter(call, request.TeamId, call.PlayerId);
    return AcceptInvitationResult{ReadLobby(call, request.TeamId)};
}));
REGISTER(Answers(ServerHttpApi::RejectInvitation, [](Call& call, const RejectInvitationRequest& request) {
    call.Data.Run("DELETE FROM teamInvitations WHERE TeamId = ? AND PlayerId = ?", request.TeamId, call.PlayerId);
    return ResultEmpty();
}));

// What the leader decides, and what all bring

REGISTER(Answers(ServerHttpApi::UpdateTeamProfile, [](Call& call, const UpdateTeamProfileRequest& request) {
    const int guild = LedGuild(call, request.TeamId);
    CheckProfile(request);
    // A higher Requirement holds for those who come later: members keep their seats, and open
    // applications aren't looked at again.
    call.Data.Run("UPDATE teams SET Name = ?, Emblem = ?, Type = ?, Requirement = ?, Description = ? WHERE TeamId = ?",
                  request.Name, ToJsonText(request.Emblem), request.Type, request.Requirement, request.Description,
                  guild);
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::AssignTeamOwner, [](Call& call, const AssignTeamOwnerRequest& request) {
    const int guild = LedGuild(call, request.TeamId);
    if (GuildOf(call, request.NewOwnerId) != guild)
        throw Refusal(ServerErrorCodes::UserNotInTeam,
                      "only a member can lead the guild, and no cook of the town's own");
    Promote(call, guild, request.NewOwnerId);
    return ResultEmpty();
}));
// What the game held before is old when somebody else was quicker: only what it adds counts.
REGISTER(Answers(ServerHttpApi::AddTeamXp, [](Call& call, const AddTeamXpRequest& request) {
    constexpr int MostAWeek = 20'000;
    const int guild = OwnGuild(call, request.TeamId);
    // Nothing comes back when his last points are of an earlier week; he then starts from 0.
    const auto week =
        call.Data.First<int>("SELECT Activity FROM teamMembers WHERE TeamId = ? AND PlayerId = ? AND Week = ?", guild,
                             call.PlayerId, WeekOf(call.Now));
    // The subtraction stands on the right so that a huge AddXp can't overflow. Who has 19,500 this
    // week may add 500, but not 501.
    if (request.AddXp < 0 || request.AddXp > MostAWeek - week.value_or(0))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody brings that much");
    CountActivity(call, guild, call.PlayerId, request.AddXp);
    CountExperience(call, guild, request.AddXp);
    const MyTeamProfile now = ReadGuild(call, guild);
    return AddTeamXpResult{now.Xp, now.Lv, now.NextLvXp};
}));

}  // namespace
}  // namespace GameServer
