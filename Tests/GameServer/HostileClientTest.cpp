// What somebody tries who writes his requests himself.
#include <unistd.h>

#include <filesystem>

#include "Game/Server/DataModels/InstallReferral.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/DataModels/Team.h"
#include "GameServer/Database.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

// Sends a running server requests made in another's name, with made-up tickets, malformed bodies
// and odd paths, and checks that they are refused and change nothing. Ask goes through the game's
// own typed calls under the shared BackendSession ticket, so whoever called LogIn last is the one
// who asks, whatever id the request carries. Post goes round that and puts a chosen ticket beside
// a hand-written body. Refusals often stand beside a similar request that must succeed, so that a
// server which turns everything down would fail as well.
class HostileClient : public OnlineTest {
protected:
    int Post(const std::string& path, std::string body, const std::string& ticket) {
        HttpRequest request = Http::PostJson(Here.Address() + path, std::move(body));
        request.Headers.push_back("X-Session: " + ticket);
        return Fetch(request).Code;
    }
};

TEST_F(HostileClient, ChangesOnlyWhatIsHis) {
    std::string ann = LogIn("phone").PlayerId;
    EXPECT_TRUE(Ask(AccountApi::UpdateDisplayName, {"Ann"}));
    // From here on the session is Ben's, while the requests below carry Ann's id. Her name was set
    // under her own session before, which gives the reading at the end something real to find.
    LoginResult ben = LogIn("tablet");
    auto looks = As<UpdateUserDataRequest>(ann);
    looks.Data = {{"avatarFrame", "7"}};
    EXPECT_FALSE(Ask(ServerHttpApi::UpdateUserData, looks));
    auto results = As<UpdateBackendStatisticsRequest>(ann);
    results.Statistics = {{"Stars", 1}};
    EXPECT_FALSE(Ask(ServerHttpApi::UpdateBackendStatistics, results));
    EXPECT_FALSE(Ask(ServerHttpApi::GetAvatarUploadUrl, As<GetAvatarUploadUrlRequest>(ann)));
    // Only the player id of Ann's login was kept, so the entity type is borrowed from Ben's. It is
    // the id that makes the entity hers.
    for (const auto& operation : {AccountApi::FinalizeFileUploads, AccountApi::AbortFileUploads})
        EXPECT_FALSE(Ask(operation, {{ann, ben.EntityType}, {"Save"}}));
    EXPECT_FALSE(Ask(AccountApi::InitiateFileUploads, {{ann, ben.EntityType}, {"Save"}}));
    // A member who removes another, or rejects his request, in the other's name.
    EXPECT_FALSE(Ask(ServerHttpApi::LeaveTeam, As<LeaveTeamRequest>(ann)));
    EXPECT_FALSE(Ask(ServerHttpApi::RejectRequest, As<RejectRequestRequest>(ann)));

    // Ben may read what he may not write. Had one of the refused calls gone through after all,
    // frame 7 or one star would show here instead of 0.
    auto profile = As<GetUserProfileRequest>(ann);
    profile.ProfileConstraints = {.ShowDisplayName = true, .ShowAvatarFrame = true, .ShowStars = true};
    UserProfile seen = Ask(ServerHttpApi::GetUserProfile, profile)->UserProfile;
    EXPECT_EQ(seen.DisplayName, "Ann");
    EXPECT_EQ(seen.AvatarFrame, 0);
    EXPECT_EQ(seen.Stars, 0);
}

TEST_F(HostileClient, IsNobodyWithAForgedSession) {
    LoginResult ann = LogIn("phone");
    // The same question is sent with each ticket and is answered for the real one, so a refusal
    // below can only be due to the ticket.
    const std::string question = R"({"userId":")" + ann.PlayerId + R"("})";
    EXPECT_EQ(Post("/mail/GetMails", question, ann.SessionTicket), 200);
    // In turn: no ticket, a player id in its place, the real one without its first character or
    // with a quote added, a wildcard and a condition that would matter if the ticket were pasted
    // into SQL, and sheer length.
    for (const std::string& ticket : {std::string(), ann.PlayerId, ann.SessionTicket.substr(1), ann.SessionTicket + "'",
                                      std::string("%"), std::string("' OR ''='"), std::string(100000, 'x')})
        EXPECT_NE(Post("/mail/GetMails", question, ticket), 200) << ticket.substr(0, 100);
    // The server forgets a session, and the game notices: its next login begins a new one.
    BackendSession::Instance().Ticket = "forgotten";
    EXPECT_FALSE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann.PlayerId)));
    EXPECT_EQ(BackendSession::Instance().Ticket, "");
}

TEST_F(HostileClient, GetsAPresentOnce) {
    std::string folder = std::filesystem::temp_directory_path() / ("hostile-" + std::to_string(getpid()));
    {
        // This server has a folder of its own because the test writes into its database. The inner
        // scope ends it before the folder is deleted.
        Server there(folder);
        Settings::Set("GameServer", there.Address());
        std::string ann = LogIn("phone").PlayerId;
        Database(folder + "/Server.db")
            .Run(
                "INSERT INTO mails (PlayerId, Subject, ExpireTime, Rewards) VALUES (?, 'Hello', '2999-01-01T00:00:00', "
                "?)",
                ann, R"([{"Id":1100100,"Amount":5}])");
        auto mails = Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann))->Mails;
        ASSERT_EQ(mails.size(), 2u) << "with the one that welcomes her";
        EXPECT_EQ(mails[0].Rewards.at(0).Amount, 5);
        auto claim = As<ClaimMailsRewardsRequest>(ann);
        // The mail claimed is the first in the list, which the amount of 5 has just shown to be
        // the inserted one and not the welcome.
        claim.MailIds = {mails[0].MailId, mails[0].MailId};
        EXPECT_FALSE(Ask(ServerHttpApi::ClaimMailsRewards, claim)) << "twice in one request is none at all";
        claim.MailIds = {mails[0].MailId};
        // This succeeds only if the refused double claim left the mail untouched. Had it paid even
        // once, the mail would be spent by now.
        EXPECT_TRUE(Ask(ServerHttpApi::ClaimMailsRewards, claim));
        EXPECT_FALSE(Ask(ServerHttpApi::ClaimMailsRewards, claim));

        std::string ben = LogIn("tablet").PlayerId;
        claim.UserId = ben;
        EXPECT_FALSE(Ask(ServerHttpApi::ClaimMailsRewards, claim)) << "it is Ann's";
        auto invited = As<InstallReferralRequest>(ben);
        invited.ReferrerId = ben;
        EXPECT_FALSE(Ask(ServerHttpApi::InstallReferral, invited)) << "nobody invites himself";
        invited.ReferrerId = ann;
        EXPECT_TRUE(Ask(ServerHttpApi::InstallReferral, invited));
        // Ben has named Ann as the one who invited him, but the present is hers to claim, so the
        // session has to become Ann's again first.
        LogIn("phone");
        auto present = As<ClaimReferralRewardsRequest>(ann);
        present.ReferralId = ben;
        EXPECT_TRUE(Ask(ServerHttpApi::ClaimReferralRewards, present));
        EXPECT_FALSE(Ask(ServerHttpApi::ClaimReferralRewards, present));
    }
    std::filesystem::remove_all(folder);
}

TEST_F(HostileClient, IsRefusedWhateverHeSends) {
    LoginResult ann = LogIn("phone");
    // Nothing at all, unclosed lists, a list where a text belongs, numbers too large for an id,
    // 500 levels of nesting, and two raw bytes. The last needs its length given, since a string
    // made from the literal alone would stop at the zero byte.
    for (const std::string& body :
         {std::string(), std::string("[["), std::string(R"({"userId":[]})"), std::string(R"({"lastMailId":1e300})"),
          std::string(R"({"lastMailId":99999999999})"), std::string(500, '['), std::string("\0\xff", 2)})
        EXPECT_EQ(Post("/mail/GetMails", body, ann.SessionTicket), 400) << body.substr(0, 100);
    // Size is told apart from content: 100000 blanks give 413, where the bad bodies above gave
    // 400.
    EXPECT_EQ(Post("/mail/GetMails", std::string(100000, ' '), ann.SessionTicket), 413);
    for (const char* path : {"/", "/mail", "/mail/GetMails/", "/../Server.db", "/saved/", "/picture/", "/saved/%27"})
        EXPECT_EQ(Post(path, "{}", ann.SessionTicket), 404) << path;
    // Shows that content is served at all, so the 404s that follow come from the paths. %2f and
    // %2e stand for a slash and a dot, which a look at the undecoded path would miss.
    EXPECT_EQ(Fetch(Http::Get(Here.Address() + "/content/1.0.0/version")).Code, 200);
    for (const char* path : {"/content/", "/content/..%2fCalendar.txt", "/content/%2e%2e/Calendar.txt", "/content/.."})
        EXPECT_EQ(Fetch(Http::Get(Here.Address() + path)).Code, 404) << path;
    FileUploadRequest save{{ann.EntityId, ann.EntityType}, {"Save"}};
    std::string address = Ask(AccountApi::InitiateFileUploads, save)->UploadDetails[0].UploadUrl;
    // 5 << 20 is 5242880 bytes. As the upload was refused, finalizing it must fail too.
    EXPECT_EQ(Fetch(Http::Put(address, std::string(5 << 20, 'x'))).Code, 413);
    EXPECT_FALSE(Ask(AccountApi::FinalizeFileUploads, save)) << "nothing has arrived";

    // A name is only ever a name.
    for (const char* name : {"<b>Ann</b>", "../../Ann", "Ann'; DROP TABLE players; --", "{0} %s", "👩‍🍳"}) {
        // The name is read back through a new login, which compares what was stored and not just
        // what was accepted. The last one is joined by an invisible character, so refusing
        // invisible characters outright would break it.
        EXPECT_TRUE(Ask(AccountApi::UpdateDisplayName, {name}));
        EXPECT_EQ(LogIn("phone").Profile.DisplayName, name);
    }
    // Empty, with a line break, too long, made of blanks and zero-width characters only, a filler
    // letter that shows nothing, and a mark that reverses the direction of the text after it.
    for (const std::string& name : {std::string(), std::string("Ann\nBen"), std::string(5000, 'x'), std::string("\u3000\u200b "),
                                    std::string("\u3164"), std::string("Ann\u202e")})
        EXPECT_FALSE(Ask(AccountApi::UpdateDisplayName, {name}));
    // The token takes the first two characters of the country, so each turn makes an account of
    // its own. A bad country does not stop the login; it is just left empty.
    for (const auto& [country, shown] : {std::pair(std::string(60000, 'x'), ""), {"DE", "DE"}, {"<>", ""}}) {
        LoginRequest login{.Token = "phone of " + country.substr(0, 2), .CreateAccount = true};
        login.CountryCode = country;
        EXPECT_EQ(Ask(AccountApi::Login, login)->Profile.CountryCode, shown);
    }
    auto looks = As<UpdateUserDataRequest>(ann.PlayerId);
    std::string many = "[";
    // The loop ends on a comma and the closing text adds one more object, which makes 201 in
    // well-formed JSON. Syntax cannot be the reason for the refusal.
    for (int i = 0; i < 200; ++i) many += R"({"id":1},)";
    looks.Data = {{"dressUps", many + R"({"id":1}])"}};
    EXPECT_FALSE(Ask(ServerHttpApi::UpdateUserData, looks));
    auto duel = As<StartMatchmakingRequest>(ann.PlayerId);
    duel.UserAttributes.PetDressUps.resize(1000);
    EXPECT_FALSE(Ask(ServerHttpApi::StartMatchmaking, duel));
}

}  // namespace
}  // namespace GameServer
