// A full mailbox, and friends at the table, for the tests that look at every window.
#include "Game/Common/Utilities/Settings.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/Announcement.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

// A server that answers everything alike.
struct Answering {
    explicit Answering(const std::string& data) {
        Server.Answer = Engine::Reply("200 OK", R"({"code":200,"data":)" + data + "}");
        Settings::Set("GameServer", Server.Url.substr(0, Server.Url.rfind('/')));
    }
    ~Answering() { Settings::Set("GameServer", ""); }
    Engine::LoopbackServer Server;
};

std::shared_ptr<void> FullMailbox() {
    std::string letters;
    for (int id = 12; id > 0; --id)
        letters += std::string(letters.empty() ? "" : ",") + R"({"mailId":)" + std::to_string(id) +
                   R"(,"subject":"ANGEBOT! ANGEBOT! ANGEBOT!","body":"Suppe in elf Sekunden! Kein Warten! Kein )"
                   R"(Geschmack, sagen die Neider!\n\nVerkauf mir dein Restaurant, und du musst nie wieder kochen!\n\n)"
                   R"(Marlo","sendTime":"2020-01-01T00:00:00","expireTime":"2999-01-01T00:00:00",)"
                   R"("rewards":[{"id":1100100,"amount":250},{"id":12010011,"amount":1},{"id":1100400,"amount":40}]})";
    return std::make_shared<Answering>(R"({"mails":[)" + letters + "]}");
}
REGISTER(WindowCase{"MailWindow", {}, Place::Town, FullMailbox});

std::shared_ptr<void> ThreeFriends() {
    return std::make_shared<Answering>(
        R"({"installReferrals":[{"referralId":"1","displayName":"Ann"},{"referralId":"2","displayName":)"
        R"("Maximiliane K."},{"referralId":"3","displayName":"Ben","rewardsClaimed":true}]})");
}
REGISTER(WindowCase{"InviteFriendWindow", {}, Place::Town, ThreeFriends});

REGISTER(WindowCase{
    "AnnouncementWindow",
    Announcement{.Body = "Der Wind hat gestern Nacht ein Foto zerrissen. Zwölf Teile liegen in der ganzen Straße.\n\n"
                         "Wer alle findet, sieht, wer darauf lacht."}});

}  // namespace
}  // namespace Game
