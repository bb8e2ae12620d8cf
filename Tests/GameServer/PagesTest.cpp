// What a browser sees of the services.
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

using Pages = OnlineTest;

TEST_F(Pages, InviteAFriendInHisOwnLanguage) {
    const std::string ann = LogIn("phone").PlayerId;
    auto invitation = [&](const std::string& languages) {
        HttpRequest request = Http::Get(Here.Address() + "/pages/invitation?label=" + ann);
        if (!languages.empty()) request.Headers.push_back("Accept-Language: " + languages);
        return Fetch(request).Body;
    };
    EXPECT_NE(invitation("de-AT").find("Hier ist dir ein Platz freigehalten"), std::string::npos) << "she has no name";
    EXPECT_TRUE(Ask(AccountApi::UpdateDisplayName, {"<Ann>"}));
    const std::pair<const char*, const char*> cases[] = {
        {"", " has kept you a seat"},
        {"fi, sv;q=0.8", " has kept you a seat"},
        {"de-AT,de;q=0.9,en;q=0.8", " hat dir einen Platz freigehalten"},
        {"fi;q=1, fr;q=0.5, en;q=0.4", " t’a gardé une place"},
        {"pt-BR", " guardou um lugar para você"},
        {"zh-CN,zh;q=0.9", "给你留了位子"},
        {"zh-Hant-HK", "給你留了位子"},
        {"ja", "さんが席を取ってくれました"},
        {";;,,", " has kept you a seat"},
    };
    for (const auto& [languages, title] : cases)
        EXPECT_NE(invitation(languages).find("<h1>&#60;Ann&#62;" + std::string(title)), std::string::npos) << languages;
}

}  // namespace
}  // namespace GameServer
