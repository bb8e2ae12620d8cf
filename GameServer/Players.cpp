// What players show each other: their looks, their pictures, their results and who has the best ones.
#include "GameServer/Players.h"

#include <algorithm>

#include "Engine/Data/Digest.h"
#include "Engine/Data/Format.h"
#include "Game/Server/DataModels/LevelRecord.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Levels.h"
#include "GameServer/Neighbours.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// The primary keys carry the upserts below: one value for each player and statistic, one record
// for each level and goal. A picture whose Bytes are NULL has been announced but hasn't arrived; a
// player can have such a row beside his finished picture.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS statistics (
        PlayerId TEXT REFERENCES players, Name TEXT, Value INTEGER, PRIMARY KEY (PlayerId, Name));
    CREATE INDEX IF NOT EXISTS ranking ON statistics (Name, Value DESC);
    CREATE TABLE IF NOT EXISTS levelRecords (
        LevelId INTEGER, LevelGoal INTEGER, LevelGoalValue INTEGER, LevelRecord INTEGER, ClientVersion TEXT,
        PlayerId TEXT REFERENCES players, PRIMARY KEY (LevelId, LevelGoal));
    CREATE TABLE IF NOT EXISTS pictures (
        Key TEXT PRIMARY KEY, PlayerId TEXT REFERENCES players, Password TEXT, Bytes BLOB);
)"});

// Counts a statistic never told as 0, where LevelsOf answers -1 to keep the two apart.
int Statistic(Call& call, const std::string& player, const char* name) {
    return call.Data.First<int>("SELECT Value FROM statistics WHERE PlayerId = ? AND Name = ?", player, name)
        .value_or(0);
}

REGISTER(AnswersAboutOthers(ServerHttpApi::GetUserProfile, [](Call& call, const GetUserProfileRequest& request) {
    auto player = call.Data.First<UserProfile>("SELECT *, Id AS UserId FROM players WHERE Id = ?", request.UserId);
    if (!player) throw Refusal(ServerErrorCodes::Unknown, "there is no such player");
    const UserProfileConstraints& wanted = request.ProfileConstraints;
    // Begins empty and copies only what was asked for; the rest keeps its defaults. The id is
    // filled in regardless.
    GetUserProfileResult result;
    UserProfile& shown = result.UserProfile;
    shown.UserId = player->UserId;
    if (wanted.ShowDisplayName) shown.DisplayName = player->DisplayName;
    if (wanted.ShowAvatarFrame) shown.AvatarFrame = player->AvatarFrame;
    if (wanted.ShowAvatarUrl) shown.AvatarUrl = player->AvatarUrl;
    if (wanted.ShowCountryCode) shown.CountryCode = player->CountryCode;
    if (wanted.ShowAppearance) {
        shown.DressUps = player->DressUps;
        shown.MakeUps = player->MakeUps;
        shown.PetId = player->PetId;
        shown.PetDressUps = player->PetDressUps;
    }
    if (wanted.ShowLevels) shown.Levels = Statistic(call, shown.UserId, StatisticNames::Levels);
    if (wanted.ShowStars) shown.Stars = Statistic(call, shown.UserId, StatisticNames::Stars);
    return result;
}));

REGISTER(Answers(ServerHttpApi::UpdateUserData, [](Call& call, const UpdateUserDataRequest& request) {
    // Each key is optional, and one that is missing leaves its column alone. The argument "as"
    // gives the type to read the text into; what is stored is written anew from that value, not
    // the text as it was sent.
    auto store = [&](const char* key, auto as, const char* sql) {
        auto given = request.Data.find(key);
        if (given == request.Data.end()) return;
        FromJsonText(given->second, as);  // refuses what others couldn't read
        // Only the lists have a size; for the two plain numbers this check isn't compiled at all.
        if constexpr (requires { as.size(); })
            if (as.size() > MostWorn) throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody wears that much");
        call.Data.Run(sql, ToJsonText(as), call.PlayerId);
    };
    store("dressUps", std::vector<ClothingItem>(), "UPDATE players SET DressUps = ? WHERE Id = ?");
    store("makeUps", std::vector<CustomizationItem>(), "UPDATE players SET MakeUps = ? WHERE Id = ?");
    store("petId", 0, "UPDATE players SET PetId = ? WHERE Id = ?");
    store("petDressUps", std::vector<PetClothingItem>(), "UPDATE players SET PetDressUps = ? WHERE Id = ?");
    store("avatarFrame", 0, "UPDATE players SET AvatarFrame = ? WHERE Id = ?");
    // Looks at the stored row after the updates, so it runs for every request, whether or not that
    // names a frame.
    if (call.Data.First<int>("SELECT 1 FROM players WHERE Id = ? AND AvatarFrame = ?", call.PlayerId, Lantern))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "only the town's own cooks carry the lantern");
    return ResultEmpty();
}));

REGISTER(Answers(ServerHttpApi::UpdateUserCurrencies, [](Call& call, const UpdateUserCurrenciesRequest& request) {
    // Only for the makers' statistics: nothing is ever granted or ranked by it.
    call.Data.Run("UPDATE players SET Gems = ?, FashionCoins = ? WHERE Id = ?", request.GemAmount,
                  request.FashionCoinAmount, call.PlayerId);
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::UpdateUserAttribution, [](Call& call, const UpdateUserAttributionRequest& request) {
    call.Data.Run("UPDATE players SET Network = ?, Campaign = ? WHERE Id = ?", request.Network, request.Campaign,
                  call.PlayerId);
    return ResultEmpty();
}));

// Results. The game is played on the device, so the server can only refuse what nobody can reach.

REGISTER(Answers(ServerHttpApi::UpdateBackendStatistics, [](Call& call, const UpdateBackendStatisticsRequest& request) {
    struct Limit {
        const char* Name;
        int Most;
    };
    // Three stars are the most for a level, so 500 levels allow 1500. The table is built at each
    // call since the number of levels is asked for at run time.
    const Limit limits[] = {{StatisticNames::Levels, LevelCount()}, {StatisticNames::Stars, 3 * LevelCount()},
                            {StatisticNames::Achievements, 1000},   {StatisticNames::CustomerHearts, 10'000'000},
                            {StatisticNames::ParkChallenges, 1000}};
    for (const StatisticUpdate& update : request.Statistics) {
        // Features that keep a statistic themselves come first. Their Take does its own checking,
        // and the value goes neither through the limits nor into the table below.
        const auto& own = Registered<OwnStatistic>::All();
        auto keeper = std::ranges::find(own, update.StatisticName, &OwnStatistic::Name);
        if (keeper != own.end()) {
            keeper->Take(call, update.Value);
            continue;
        }
        const Limit* limit =
            std::ranges::find_if(limits, [&](const Limit& each) { return each.Name == update.StatisticName; });
        // An unknown name ends the search at the end of the array, so that has to be tested before
        // the limit is read.
        if (limit == std::end(limits) || update.Value < 0 || update.Value > limit->Most)
            throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody has reached that");
        // The newest value replaces the old one, even if it is lower.
        call.Data.Run("INSERT INTO statistics VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET Value = ?3", call.PlayerId,
                      update.StatisticName, update.Value);
    }
    return ResultEmpty();
}));

REGISTER(Answers(ServerHttpApi::GetLeaderboard, [](Call& call, const GetLeaderboardRequest& request) {
    return GetLeaderboardResult{ReadLeaderboard(call, request.StatisticName, request.CountryCode, request.StartPosition,
                                                request.MaxResultsCount)};
}));

REGISTER(AnswersAnybody(ServerHttpApi::GetLevelRecord, [](Call& call, const GetLevelRecordRequest& request) {
    // Where nobody holds a record yet, the answer carries the level's number and otherwise
    // defaults.
    return call.Data
        .First<GetLevelRecordResult>(
            "SELECT levelRecords.*, PlayerId AS UserId, AvatarUrl, AvatarFrame, DisplayName "
            "FROM levelRecords JOIN players ON PlayerId = Id WHERE LevelId = ? AND LevelGoal = ?",
            request.LevelId, request.LevelGoal)
        .value_or(GetLevelRecordResult{.LevelId = request.LevelId});
}));
REGISTER(Answers(ServerHttpApi::UpdateLevelRecord, [](Call& call, const UpdateLevelRecordRequest& request) {
    constexpr int FarBeyond = 20;  // times its last star; no kitchen is that fast
    constexpr size_t LongestVersion = 20;  // bytes
    const LevelFacts* level = FindLevel(request.LevelId);
    // Dividing what was sent, rather than multiplying Best, can't overflow. If Best is 100, a
    // record of 2000 passes and one of 2100 is refused.
    if (!level || level->Goal != request.LevelGoal || request.LevelRecord <= 0 ||
        request.LevelRecord / FarBeyond > level->Best)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody has reached that");
    // The WHERE lets only a higher record replace the row, so on a tie the first to reach it keeps
    // it. A lower one isn't refused; it just changes nothing.
    call.Data.Run(
        "INSERT INTO levelRecords VALUES (?1, ?2, ?3, ?4, ?5, ?6) ON CONFLICT DO UPDATE "
        "SET LevelGoalValue = ?3, LevelRecord = ?4, ClientVersion = ?5, PlayerId = ?6 WHERE LevelRecord < ?4",
        request.LevelId, request.LevelGoal, level->Best, request.LevelRecord,
        request.ClientVersion.substr(0, LongestVersion), call.PlayerId);
    UpdateLevelRecordResult result;
    // The row surely exists after the insert above, so the result can be dereferenced. It is the
    // record that now stands, which may be somebody else's.
    static_cast<GetLevelRecordResult&>(result) = *call.Data.First<GetLevelRecordResult>(
        "SELECT *, PlayerId AS UserId FROM levelRecords WHERE LevelId = ? AND LevelGoal = ?", request.LevelId,
        request.LevelGoal);
    return result;
}));

REGISTER(Answers(ServerHttpApi::GetRacePlayers, [](Call& call, const GetRacePlayersRequest& request) {
    GetRacePlayerResult result;
    // The lower bound matters: SQLite takes a negative LIMIT for no limit at all and would return
    // every player.
    result.RacePlayers =
        call.Data.Read<RacePlayer>("SELECT *, Id AS UserId FROM players WHERE Id != ? ORDER BY random() LIMIT ?",
                                   call.PlayerId, std::clamp(request.NumberOfPlayers, 0, 20));
    return result;
}));

// Pictures. The address to send one to carries a password; the part before it is the picture's for good.

REGISTER(Answers(ServerHttpApi::GetAvatarUploadUrl, [](Call& call, const GetAvatarUploadUrlRequest&) {
    // Who asks again before the picture is there means the same one: it may already be on its way.
    auto open = call.Data.First<std::string>(
        "SELECT Key || '?' || Password FROM pictures WHERE PlayerId = ? AND Bytes IS NULL", call.PlayerId);
    // The key and password of the waiting row are joined just as a new address is below, so a
    // repeated request gets the very same address.
    if (open) return GetAvatarUploadUrlResult{"/picture/" + *open};
    // Twelve random bytes each, 24 hex digits. The key alone is enough to look at the picture;
    // sending it takes the password as well.
    std::string key = Engine::ToHex(Engine::RandomBytes(12)), password = Engine::ToHex(Engine::RandomBytes(12));
    call.Data.Run("INSERT INTO pictures (Key, PlayerId, Password) VALUES (?, ?, ?)", key, call.PlayerId, password);
    return GetAvatarUploadUrlResult{"/picture/" + key + "?" + password};
}));
// Fills the row that GetAvatarUploadUrl made. In the update, coalesce lets an empty row take any
// picture, and a filled one only the bytes it already has: a repeat succeeds, a different picture
// matches no row and gets 403. The player's former picture is deleted only after the new one is
// stored, so a failed upload leaves him the old one.
WebReply TakePicture(Call& call, const std::string& key, const WebRequest& request) {
    constexpr size_t LargestPicture = 1 << 20;
    // Pictures are later served as image/jpeg, so the body has to begin as a JPEG file does. An
    // empty one fails here too.
    if (request.Body.size() > LargestPicture || !request.Body.starts_with("\xff\xd8\xff")) return {.Code = 400};
    // Who heard no answer sends the same one again.
    if (!call.Data.Run("UPDATE pictures SET Bytes = ?1 WHERE Key = ?2 AND Password = ?3 AND coalesce(Bytes, ?1) = ?1",
                       request.Body, key, request.Query))
        return {.Code = 403};
    // It takes the place of the player's last one.
    call.Data.Run(
        "DELETE FROM pictures WHERE Key != ?1 AND Bytes IS NOT NULL "
        "AND PlayerId = (SELECT PlayerId FROM pictures WHERE Key = ?1)",
        key);
    return {};
}
REGISTER(Place{"/picture/", [](Call& call, WebRequest& request) -> WebReply {
                   // Nine is the length of "/picture/". The password comes in the query and so
                   // isn't part of the key.
                   std::string key = request.Path.substr(9);
                   if (request.Method == "PUT") return TakePicture(call, key, request);
                   auto bytes = call.Data.First<std::string>(
                       "SELECT Bytes FROM pictures WHERE Key = ? AND Bytes IS NOT NULL", key);
                   // A picture that has been announced but not sent is answered like an unknown
                   // one.
                   if (!bytes) return {.Code = 404};
                   return {.Body = std::move(*bytes), .Type = "image/jpeg"};
               }});

// Ranking everybody takes long, and many ask at the same time: they all get the same list for a moment.
struct Rankings {
    static constexpr int64_t Fresh = 2;  // seconds
    // Answers kept before all are dropped at once. The check comes ahead of the insertion, so the
    // map can hold 101 for a while.
    static constexpr size_t Most = 100;
    struct Known {
        // Zero lies so far back that a new entry counts as stale and is read at once.
        int64_t Since = 0;
        std::vector<UserLeaderboardEntry> Players;
    };
    // The key is the whole question: statistic, country, start and count, parted by spaces.
    // Another page of the same ranking is thus an entry of its own.
    std::map<std::string, Known> ByQuestion;
};

}  // namespace

int LevelsOf(Call& call, const std::string& player) {
    return call.Data
        .First<int>("SELECT Value FROM statistics WHERE PlayerId = ? AND Name = ?", player, StatisticNames::Levels)
        .value_or(-1);
}

// The returned reference points into the shared memory. A later call may read that list anew or
// clear the map, so callers should use or copy it before asking again.
const std::vector<UserLeaderboardEntry>& ReadLeaderboard(Call& call, const std::string& statistic,
                                                         const std::string& countryCode, int start, int count) {
    auto& known = call.Memory.Of<Rankings>().ByQuestion;
    // Has to come before the entry is looked up; clearing afterwards would leave the reference
    // below dangling.
    if (known.size() > Rankings::Most) known.clear();
    Rankings::Known& ranking = known[Engine::Format("{0} {1} {2} {3}", statistic, countryCode, start, count)];
    // A list one second old is given again, one of two seconds is read anew. Thanks to abs, a
    // clock that was set back by more than that doesn't keep an old list alive.
    if (std::abs(call.Now - ranking.Since) < Rankings::Fresh) return ranking.Players;
    ranking.Since = call.Now;
    // Equal values share a place: 9, 9 and 7 stand at 1, 1 and 3. The rank is worked out before
    // LIMIT and OFFSET, so a later page goes on counting. Ordering by Id within a tie gives a
    // fixed order, without which pages could repeat or miss somebody.
    return ranking.Players = call.Data.Read<UserLeaderboardEntry>(
               "SELECT players.*, Id AS UserId, Value AS StatValue, "
               "  rank() OVER (ORDER BY Value DESC) AS Position FROM statistics JOIN players ON PlayerId = Id "
               "WHERE Name = ?1 AND (?2 = '' OR CountryCode = ?2) ORDER BY Value DESC, Id LIMIT ?3 OFFSET ?4",
               statistic, countryCode, std::clamp(count, 0, 100), std::max(start, 0));
}

}  // namespace GameServer
