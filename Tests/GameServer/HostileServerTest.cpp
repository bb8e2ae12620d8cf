// What a server answers that is broken, slow or not ours at all. The game goes on, and loses nothing.
#include <unistd.h>

#include <atomic>
#include <filesystem>

#include "Engine/Data/Files.h"
#include "Game/Backend/BackendFiles.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

// Lets the game's own client talk to a loopback server that answers whatever a test dictates. Good
// wraps data in the envelope of a successful call, so that only what is inside can be wrong.
// HostileServer points the GameServer setting at its Peer and afterwards clears both the setting
// and the session ticket, since these are shared beyond one test. The first two tests look at
// single calls, the last one at a whole login in a running game, where the player's gems must come
// through unchanged.
std::string Good(const std::string& data) {
    return Engine::Reply("200 OK", R"({"code":200,"data":)" + data + "}");
}

class HostileServer : public testing::Test {
protected:
    // The url has a path at its end. What stands before the last slash is the base to which the
    // calls add paths such as /account/Login.
    HostileServer() { Settings::Set("GameServer", Peer.Url.substr(0, Peer.Url.rfind('/'))); }
    ~HostileServer() override {
        Settings::Set("GameServer", "");
        BackendSession::Instance().Ticket.clear();
    }
    Engine::LoopbackServer Peer;
};

TEST_F(HostileServer, EachBrokenAnswerEndsTheCall) {
    BackendSession::Instance().Ticket = "secret";
    // This one would give a perfectly good answer, so a redirect that was followed would show
    // twice: by the missing error and by the request recorded here.
    Engine::LoopbackServer elsewhere;
    elsewhere.Answer = Good("{}");
    // No length is announced, so the body lasts until the connection ends, here after 6 MiB of
    // blanks.
    std::string endless = "HTTP/1.1 200 OK\r\n\r\n" + std::string(6 << 20, ' ');
    // Numbers that fit no id, an object or a number where something else belongs, brackets left
    // open, a body that breaks off inside a key, a greeting that is not HTTP, and two redirects.
    // Each must end in an error, neither in a crash nor in waiting for ever.
    for (const std::string& answer :
         {Good(R"({"mails":[{"mailId":1e300}]})"), Good(R"({"mails":[{"mailId":99999999999999999999}]})"),
          Good(R"({"mails":{"a":1}})"), Good(R"([[[)"), Good(std::string(1000, '[')), Good("7"),
          Engine::Reply("200 OK", R"({"code":200,"da)", 500), endless, std::string("SSH-2.0\r\n"),
          std::string("HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: ") + elsewhere.Url + "\r\n\r\n",
          std::string("HTTP/1.1 307 Found\r\nContent-Length: 0\r\nLocation: https://127.0.0.1:1/\r\n\r\n")}) {
        Peer.Answer = answer;
        auto mails = ServerHttpApi::GetMails({});
        WaitUntil([&] { return mails.IsDone(); });
        // Being done is asked first, because the result may only be taken from a finished task.
        EXPECT_TRUE(mails.IsDone() && mails.await_resume().Error) << answer.substr(0, 100);
    }
    EXPECT_EQ(elsewhere.Request, "") << "what is told to one server is for no other";
    Peer.Answer = Good("{}");  // nothing but missing fields is an empty mailbox
    auto mails = ServerHttpApi::GetMails({});
    WaitUntil([&] { return mails.IsDone(); });
    EXPECT_TRUE(mails.await_resume() && mails.await_resume()->Mails.empty());
}

// Waits for its letters, as a window does.
struct Mailbox : Object {
    Task<> Fill(int& filled) {
        co_await ServerHttpApi::GetMails({});
        // Reached only when the call has come back and the coroutine goes on, so the number tells
        // how many mailboxes were still there to be answered.
        ++filled;
    }
};

TEST_F(HostileServer, AnAnswerAfterTheWindowHasClosedReachesNobody) {
    Peer.Answer = Good("{}");
    int filled = 0;
    auto closed = std::make_unique<Mailbox>();
    Mailbox open;
    closed->Fill(filled).Detach();
    // The window goes away while its call is under way. The second mailbox asks the same
    // afterwards, which shows that answers do arrive.
    closed.reset();
    open.Fill(filled).Detach();
    WaitUntil([&] { return filled > 0; });
    // Leaves a late first answer time to do harm; without the pause the count could be read too
    // early.
    Rest(20);
    EXPECT_EQ(filled, 1);
}

// A login that says yes to everything, and then lies about the cloud's copy.
TEST_F(HostileServer, ProgressSurvivesWhateverIsSaidOfItsCopy) {
    std::string folder = std::filesystem::temp_directory_path() / ("hostile-server-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    // Exactly 18 bytes, the size named in the case that points at this file, so a wrong size
    // cannot be what keeps it from being read.
    Engine::WriteFile(folder + "/secret", "not for the server");
    std::string here = Peer.Url.substr(0, Peer.Url.rfind('/'));
    // Each case holds the data for Login, the data for GetFiles and the body of /copy. The sizes
    // lie in different ways: 2000000000 announced for the five bytes of "short", 0 for nothing,
    // and a true 9 for JSON that breaks off.
    struct {
        std::string Login, Files, Copy;
    } cases[] = {
        {"null", "null", ""},
        {R"({"playerId":"../../x","sessionTicket":"a\r\nHost: evil"})", "{}", ""},
        {R"({"playerId":"x","sessionTicket":"t","profile":{"linkedAccounts":[{"platform":2000000000}]}})",
         R"({"files":[{"fileName":"Save","downloadUrl":"file://)" + folder + R"(/secret","size":18}]})", ""},
        {R"({"playerId":"x","sessionTicket":"t","profile":7})", "{}", ""},
        {R"({"playerId":"x","sessionTicket":"t"})",
         R"({"files":[{"fileName":"Save","downloadUrl":")" + here + R"(/copy","size":2000000000}]})", "short"},
        {R"({"playerId":"x","sessionTicket":"t"})",
         R"({"files":[{"fileName":"Save","downloadUrl":")" + here + R"(/copy","size":0}]})", ""},
        {R"({"playerId":"x","sessionTicket":"t"})",
         R"({"files":[{"fileName":"Save","downloadUrl":")" + here + R"(/copy","size":9}]})", "{\"a\":[[[["},
    };
    for (const auto& c : cases) {
        std::atomic<bool> hasUploaded = false;
        Peer.AnswerTo = [&](const std::string& path) {
            if (path == "/account/Login") return Good(c.Login);
            if (path == "/account/GetFiles") return Good(c.Files);
            if (path == "/copy") return Engine::Reply("200 OK", c.Copy);
            // Beginning an upload is what counts as uploading here, whatever becomes of it.
            if (path == "/account/InitiateFileUploads") hasUploaded = true;
            return Good("null");
        };
        RunningGame game(folder);
        game.Phone.NetworkNow = NetworkKind::Local;
        game.Phone.UniqueId = "phone";
        Settings::Set("GameServer", here);
        Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, 10);
        // Read back and not taken to be 10, so the comparison holds whatever the game started
        // with.
        int64_t gems = Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem);
        Task<> login = UserLogin::Instance()->Login();
        WaitUntil([&] { return login.IsDone(); });
        EXPECT_TRUE(login.IsDone());
        // Gives what the login has set off time to happen before the checks below.
        Rest(50);
        EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem), gems) << c.Login << c.Files;
        EXPECT_FALSE(SaveFileSynchronizer::Instance().NeedToShowProgressWindow) << c.Login << c.Files;
        // Only "{}" says plainly that the cloud has no files, and then an upload is in order. With
        // "null" or a bad copy nobody knows what is there, and an upload might overwrite it.
        bool hasNoCopy = c.Files == "{}";  // whoever has none gets one
        if (!hasNoCopy) EXPECT_FALSE(hasUploaded) << c.Login << c.Files;
    }
    // The function refers to the last case's variables, which are gone by now, while Peer lives on
    // until the fixture ends.
    Peer.AnswerTo = {};
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace GameServer
