/*
 * Keeps the answers given to players, so that a request sent twice can get its first answer again.
 * RememberedAnswer looks for one by player, path and id, and Remember stores a new one. Ids that
 * begin with ClaimPrefix are also noted in a table of claims, which outlasts the answers: as
 * counted by Remember, or as not counted when GetCountedClaims asks about an unknown one.
 * Whichever comes first settles the claim.
 */
#include "GameServer/Repeated.h"

#include "Game/Server/DataModels/CountedClaims.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS answers (
        Number INTEGER PRIMARY KEY, PlayerId TEXT, Path TEXT, Id TEXT, Answer TEXT, Since INTEGER,
        UNIQUE (PlayerId, Path, Id));
    CREATE INDEX IF NOT EXISTS oldAnswers ON answers (Since);
    CREATE TABLE IF NOT EXISTS claims (
        Number INTEGER PRIMARY KEY, PlayerId TEXT, Id TEXT, IsCounted INTEGER, UNIQUE (PlayerId, Id));
)"});

constexpr int64_t Life = 3600;     // seconds; the game asks again for ten minutes
constexpr int Most = 50;           // of each player
constexpr size_t LongestId = 100;  // a longer one isn't the game's
constexpr size_t MostOpenClaims = 100;
constexpr int MostClaims = 1000;  // of each player: those of some months

// A request without an id, or from nobody known, is neither looked up nor remembered.
bool HasId(const Call& call, const WebRequest& request) {
    return !request.Id.empty() && request.Id.size() <= LongestId && !call.PlayerId.empty();
}

// No value: never heard of; 1: counted; 0: given up before it came.
std::optional<int> IsCounted(Call& call, const std::string& claim) {
    return call.Data.First<int>("SELECT IsCounted FROM claims WHERE PlayerId = ? AND Id = ?", call.PlayerId, claim);
}
void KeepClaim(Call& call, const std::string& claim, bool isCounted) {
    // The pair of player and id is unique, so noting a claim twice would fail. GetCountedClaims
    // looks first; Remember counts on RememberedAnswer having turned away a settled one.
    call.Data.Run("INSERT INTO claims (PlayerId, Id, IsCounted) VALUES (?, ?, ?)", call.PlayerId, claim, isCounted);
    // In SQLite a LIMIT of -1 means no limit, so this skips the player's newest thousand and
    // deletes all older ones.
    call.Data.Run("DELETE FROM claims WHERE Number IN "
                  "(SELECT Number FROM claims WHERE PlayerId = ? ORDER BY Number DESC LIMIT -1 OFFSET ?)",
                  call.PlayerId, MostClaims);
}

// An unheard one is over as well, so that it can't be counted after the game has given it up.
REGISTER(Answers(ServerHttpApi::GetCountedClaims, [](Call& call, const GetCountedClaimsRequest& request) {
    GetCountedClaimsResult result;
    if (request.Ids.size() > MostOpenClaims) throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody has that many");
    for (const std::string& id : request.Ids) {
        // Ids that can't be claims are passed over, and the others still get their answer.
        if (!id.starts_with(ClaimPrefix) || id.size() > LongestId) continue;
        const std::optional<int> isCounted = IsCounted(call, id);
        if (!isCounted) KeepClaim(call, id, false);
        // An empty optional and 0 both differ from 1, so a claim noted just now as not counted
        // isn't reported.
        if (isCounted == 1) result.Counted.push_back(id);
    }
    return result;
}));

}  // namespace

std::optional<std::string> RememberedAnswer(Call& call, const WebRequest& request) {
    if (!HasId(call, request)) return {};
    auto answer = call.Data.First<std::string>("SELECT Answer FROM answers WHERE PlayerId = ? AND Path = ? AND Id = ?",
                                               call.PlayerId, request.Path, request.Id);
    // The answer may be gone, after an hour or after fifty newer ones, while the claim is still
    // known. Refusing keeps it from being carried out a second time.
    if (!answer && request.Id.starts_with(ClaimPrefix) && IsCounted(call, request.Id))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "that is settled");
    return answer;
}

void Remember(Call& call, const WebRequest& request, const std::string& answer) {
    if (!HasId(call, request)) return;
    call.Data.Run("DELETE FROM answers WHERE Since < ?", call.Now - Life);
    // Makes room before the insertion: 49 stay, and the new one is the fiftieth.
    call.Data.Run("DELETE FROM answers WHERE Number IN "
                  "(SELECT Number FROM answers WHERE PlayerId = ? ORDER BY Number DESC LIMIT -1 OFFSET ?)",
                  call.PlayerId, Most - 1);
    call.Data.Run("INSERT INTO answers (PlayerId, Path, Id, Answer, Since) VALUES (?, ?, ?, ?, ?)", call.PlayerId,
                  request.Path, request.Id, answer, call.Now);
    if (request.Id.starts_with(ClaimPrefix)) KeepClaim(call, request.Id, true);
}

}  // namespace GameServer
