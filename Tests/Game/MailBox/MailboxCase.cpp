// A full mailbox for the tests that look at every window.
#include "Game/Common/Utilities/Settings.h"
#include "Game/Engine.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

struct FullMailbox {
    FullMailbox() {
        std::string letters;
        for (int id = 12; id > 0; --id)
            letters += std::string(letters.empty() ? "" : ",") + R"({"mailId":)" + std::to_string(id) +
                       R"(,"subject":"ANGEBOT! ANGEBOT! ANGEBOT!","body":"Suppe in elf Sekunden! Kein Warten! Kein )"
                       R"(Geschmack, sagen die Neider!\n\nVerkauf mir dein Restaurant, und du musst nie wieder )"
                       R"(kochen!\n\nMarlo","sendTime":"2020-01-01T00:00:00","expireTime":"2999-01-01T00:00:00",)"
                       R"("rewards":[{"id":1100100,"amount":250},{"id":12010011,"amount":1},{"id":1100400,"amount":40}]})";
        Server.Answer = Engine::Reply("200 OK", R"({"code":200,"data":{"mails":[)" + letters + "]}}");
        Settings::Set("GameServer", Server.Url.substr(0, Server.Url.rfind('/')));
    }
    ~FullMailbox() { Settings::Set("GameServer", ""); }
    Engine::LoopbackServer Server;
};
REGISTER(WindowCase{"MailWindow", {}, Place::Town, [] { return std::shared_ptr<void>(std::make_shared<FullMailbox>()); }});

}  // namespace
}  // namespace Game
