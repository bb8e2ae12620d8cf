// A full mailbox, and friends at the table, for the tests that look at every window.
#include "Game/Server/DataModels/Announcement.h"
#include "Tests/Game/AnsweringServer.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

std::shared_ptr<void> FullMailbox() {
    std::string letters;
    // Ids run from 12 down to 1. The comma stands before each letter but the first, since JSON
    // allows none after the last.
    for (int id = 12; id > 0; --id)
        letters += std::string(letters.empty() ? "" : ",") + R"({"mailId":)" + std::to_string(id) +
                   R"(,"subject":"ANGEBOT! ANGEBOT! ANGEBOT!","body":"Suppe in elf Sekunden! Kein Warten! Kein )"
                   R"(Geschmack, sagen die Neider!\n\nVerkauf mir dein Restaurant, und du musst nie wieder kochen!\n\n)"
                   R"(Marlo","sendTime":"2020-01-01T00:00:00","expireTime":"2999-01-01T00:00:00",)"
                   R"("rewards":[{"id":1100100,"amount":250},{"id":12010011,"amount":1},{"id":1100400,"amount":40}]})";
    // Behind shared_ptr<void> the server is still destroyed as an AnsweringServer, so it lives
    // exactly as long as somebody holds the pointer.
    return std::make_shared<AnsweringServer>(R"({"mails":[)" + letters + "]}");
}
REGISTER(WindowCase{"MailWindow", {}, Place::Town, FullMailbox});

// Ben's entry carries rewardsClaimed and the other two do not, and one name is far longer than the
// rest, so the window has unlike rows to show.
std::shared_ptr<void> ThreeFriends() {
    return std::make_shared<AnsweringServer>(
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
