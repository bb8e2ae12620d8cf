#include "GameServer/Repeated.h"

#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS answers (
        Number INTEGER PRIMARY KEY, PlayerId TEXT, Path TEXT, Id TEXT, Answer TEXT, Since INTEGER,
        UNIQUE (PlayerId, Path, Id));
    CREATE INDEX IF NOT EXISTS oldAnswers ON answers (Since);
)"});

constexpr int64_t Life = 3600;     // seconds; the game asks again for ten minutes
constexpr int Most = 50;           // of each player
constexpr size_t LongestId = 100;  // a longer one isn't the game's

bool HasId(const Call& call, const WebRequest& request) {
    return !request.Id.empty() && request.Id.size() <= LongestId && !call.PlayerId.empty();
}

}  // namespace

std::optional<std::string> RememberedAnswer(Call& call, const WebRequest& request) {
    if (!HasId(call, request)) return {};
    return call.Data.First<std::string>("SELECT Answer FROM answers WHERE PlayerId = ? AND Path = ? AND Id = ?",
                                        call.PlayerId, request.Path, request.Id);
}

void Remember(Call& call, const WebRequest& request, const std::string& answer) {
    if (!HasId(call, request)) return;
    call.Data.Run("DELETE FROM answers WHERE Since < ?", call.Now - Life);
    call.Data.Run("DELETE FROM answers WHERE Number IN "
                  "(SELECT Number FROM answers WHERE PlayerId = ? ORDER BY Number DESC LIMIT -1 OFFSET ?)",
                  call.PlayerId, Most - 1);
    call.Data.Run("INSERT INTO answers (PlayerId, Path, Id, Answer, Since) VALUES (?, ?, ?, ?, ?)", call.PlayerId,
                  request.Path, request.Id, answer, call.Now);
}

}  // namespace GameServer
