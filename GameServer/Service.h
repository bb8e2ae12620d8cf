// What the server does for the game. An operation is one short piece of code beside others of its kind:
//
//     REGISTER(Answers(ServerHttpApi::ReadMails, [](Call& call, const ReadMailsRequest& request) {
//         …
//         return ResultEmpty();
//     }));
//
// Request and result are the records that the game itself uses. Whoever asks has logged in, and a request that names a
// player names him, or nobody: AnswersAboutOthers is for the few that may be about somebody else, and looks at his
// rights itself.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>

#include "Engine/Data/Records.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Server/Http/ServerOperation.h"
#include "GameServer/Database.h"
#include "GameServer/Switches.h"

namespace GameServer {

using namespace Game;  // its records

// What features keep besides their tables, until the server ends: call.Memory.Of<Duels>() is made at its first use.
class Memory {
public:
    template <class T>
    T& Of() {
        std::shared_ptr<void>& kept = _kept[typeid(T)];
        if (!kept) kept = std::make_shared<T>();
        return *static_cast<T*>(kept.get());
    }
    void Forget() { _kept.clear(); }

private:
    std::unordered_map<std::type_index, std::shared_ptr<void>> _kept;
};

// One request on its way.
struct Call {
    Database& Data;
    GameServer::Memory& Memory;
    std::string PlayerId;  // who asks; empty before he has logged in
    int64_t Now = 0;       // Unix seconds
    Switches Allowed;
    std::string Language = {};                            // in which he reads: "EN"
    std::vector<std::function<void()>> Afterwards = {};  // done once everything is written: nobody hears of what isn't
};

// The way to say no: the caller gets the code and the sentence.
struct Refusal : std::runtime_error {
    int ErrorCode;
    Refusal(int code, const std::string& why) : runtime_error(why), ErrorCode(code) {}
    Refusal(ServerErrorCodes code, const std::string& why) : Refusal(static_cast<int>(code), why) {}
};

constexpr int64_t SessionLife = 30 * 86400;  // seconds without a word from the player

struct Answering {
    std::string_view Path;
    bool NeedsLogin = true;
    std::function<std::string(Call& call, std::string_view request)> Answer;  // JSON to JSON
};

template <class Operation, class Function>
Answering AnswersAboutOthers(Operation operation, Function answer) {
    return {operation.Path, true, [answer](Call& call, std::string_view text) {
                typename Operation::Request request;
                FromJsonText(text, request);
                if constexpr (std::derived_from<typename Operation::Request, ClientRequest>) call.Language = request.Lang;
                typename Operation::Result result = answer(call, request);
                return ToJsonText(result, FieldNames::Wire);
            }};
}
template <class Operation, class Function>
Answering Answers(Operation operation, Function answer) {
    return AnswersAboutOthers(operation, [answer](Call& call, const typename Operation::Request& request) {
        if constexpr (std::derived_from<typename Operation::Request, ClientRequest>)
            if (!request.UserId.empty() && request.UserId != call.PlayerId)
                throw Refusal(ServerErrorCodes::Unknown, "this belongs to somebody else");
        return answer(call, request);
    });
}
// For those who have yet to prove who they are.
template <class Operation, class Function>
Answering AnswersAnybody(Operation operation, Function answer) {
    Answering answering = AnswersAboutOthers(operation, std::move(answer));
    answering.NeedsLogin = false;
    return answering;
}

// What lies under an address of its own instead of behind an operation: pictures, files.
struct Place {
    std::string_view Prefix;  // "/picture/"
    std::function<struct WebReply(Call& call, struct WebRequest& request)> Answer;
};

// What can be called and stays on the line. The line's owner sets its events; false: the caller isn't let in. Where he
// needs a login, his session's ticket is the first thing that he says on the line, and he is welcomed after that.
struct LinePlace {
    std::string_view Path;
    std::function<bool(Call& call, struct WebRequest& request, const std::shared_ptr<class WebLine>& line)> Welcome;
    bool NeedsLogin = false;
};

std::string BesideProgram(const std::string& file);  // where the server's own texts lie

// What happens by itself, again and again.
struct Routine {
    double Seconds;
    std::function<void(Call& call)> Run;
};

// A feature's tables: "CREATE TABLE IF NOT EXISTS …".
struct Tables {
    const char* Script;
};

}  // namespace GameServer
