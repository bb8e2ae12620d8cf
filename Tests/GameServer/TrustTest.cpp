// The services among strangers, and when the computer below them fails.
#include <arpa/inet.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Game/Server/DataModels/Announcement.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Store/TestPurchase.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/OnlineProgram.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

// Puts the services through strangers, old sessions, damaged files, missing handles and killed
// processes, and checks what they refuse and how they recover. The tests talk to a server inside
// this process or, near the end, to the OnlineServer program. The GameServer setting decides where
// the questions go, so a test that starts a server of its own changes the setting before it logs
// in. Servers that follow each other in one test share Folder, through which data, locks and
// damage reach the next one.
class Trust : public OnlineTest {
protected:
    Trust() { std::filesystem::create_directories(Folder); }
    ~Trust() override { std::filesystem::remove_all(Folder); }
    // Gives false while nobody answers, so that a caller can ask again until a server is back.
    bool Answers() { return Ask(ServerHttpApi::GetAnnouncements, {}).has_value(); }
    const std::string Folder = std::filesystem::temp_directory_path() / ("trust-" + std::to_string(getpid()));
};

TEST_F(Trust, AmongStrangersNobodyIsBelievedWithoutProof) {
    for (bool isAmongFriends : {true, false}) {
        // Both marks follow the loop, so the same two claims without proof go to a server that
        // believes them and to one that doesn't. No server knows the other's players, hence the
        // login in each turn.
        Server there({}, 0, {isAmongFriends, isAmongFriends});
        Settings::Set("GameServer", there.Address());
        std::string ann = LogIn("phone").PlayerId;
        EXPECT_EQ(bool(Ask(AccountApi::Link, {IdentityKind::Facebook, "test:Ann"})), isAmongFriends);
        auto purchase = As<TestPurchaseRequest>(ann);
        purchase.ProductId = "membership_weekly";
        EXPECT_EQ(bool(Ask(ServerHttpApi::TellTestPurchase, purchase)), isAmongFriends);
    }
}

// A game has started them; then phones join.
TEST_F(Trust, ServicesThatOpenToTheNetworkStopBelievingAndGoOnSelling) {
    Server there(Folder);
    Settings::Set("GameServer", there.Address());
    auto purchase = As<TestPurchaseRequest>(LogIn("phone").PlayerId);
    purchase.ProductId = "membership_weekly";
    // The lock on this file tells the server that the network can reach it. A flock belongs to the
    // opening of the file, so the server notices it even within the same process.
    const int gate = open((Folder + "/Network").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    // The third turn shows that the belief returns with the lock's end. Linking the same Ann again
    // to her own player is no error.
    for (bool isOpen : {false, true, false}) {
        flock(gate, isOpen ? LOCK_SH : LOCK_UN);
        EXPECT_EQ(bool(Ask(AccountApi::Link, {IdentityKind::Facebook, "test:Ann"})), !isOpen);
        EXPECT_TRUE(Ask(ServerHttpApi::TellTestPurchase, purchase));
    }
    close(gate);
}

TEST_F(Trust, AScoreIsOneThatSomebodyCanCook) {
    Here.Time = 4 * 86400 + 28 * 86400 * 750ll + 11 * 86400 + 3600;  // an hour after its beginning
    std::string ann = LogIn("phone").PlayerId;
    auto question = As<GetInGameEventRequest>(ann);
    question.QueryEvents = {{"smiley_rank", -1}};
    auto upload = As<UpdateRankEventUserScoreRequest>(ann);
    upload.EventName = "smiley_rank";
    // The upload has to carry the event's id, which is asked for by name first.
    upload.EventId = Ask(ServerHttpApi::GetInGameEvents, question)->InGameEvents.at(0).EventId;
    // The limit grows with the time since the beginning: after one hour 500 is possible and 10'000
    // isn't, after 49 hours 10'000 is and 100'000 still isn't.
    for (auto [score, isTaken] : {std::pair(500, true), {2'147'483'647, false}, {10'000, false}, {-1, false}}) {
        upload.Score = score;
        EXPECT_EQ(bool(Ask(ServerHttpApi::UpdateRankEventUserScore, upload)), isTaken) << score;
    }
    Here.Time = Here.Time + 2 * 86400;
    EXPECT_TRUE(Ask(ServerHttpApi::UpdateRankEventUserScore, (upload.Score = 10'000, upload)));
    EXPECT_FALSE(Ask(ServerHttpApi::UpdateRankEventUserScore, (upload.Score = 100'000, upload)));
}

TEST_F(Trust, NamesAreFitForOthersAndSessionsGrowOld) {
    std::string ann = LogIn("phone").PlayerId;
    // A digit in place of a letter doesn't hide the word.
    EXPECT_FALSE(Ask(AccountApi::UpdateDisplayName, {"Sh1thead"}));
    EXPECT_TRUE(Ask(AccountApi::UpdateDisplayName, {"Ann"}));
    EXPECT_TRUE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann)));
    // The session began by today's clock; 31 days later the question that was answered a moment
    // ago is refused.
    Here.Time = std::time(nullptr) + 31 * 86400;
    EXPECT_FALSE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann)));
    EXPECT_EQ(Refused, 401);
}

TEST_F(Trust, ADamagedFileIsSetAsideAndTheServiceGoesOn) {
    const std::string file = Folder + "/Server.db";
    auto copies = [&] {
        int count = 0;
        // SQLite keeps -wal and -shm files beside a database. Counting them too would make several
        // copies of one damage.
        for (const auto& entry : std::filesystem::directory_iterator(Folder))
            count += entry.path().filename().string().starts_with("Server.db.damaged-") &&
                     !entry.path().string().ends_with("-wal") && !entry.path().string().ends_with("-shm");
        return count;
    };
    LogCapture log;
    std::string ann;
    {
        // The block ends the server and closes its database, so the damage meets a file at rest.
        Server there(Folder);
        Settings::Set("GameServer", there.Address());
        ann = LogIn("phone").PlayerId;
    }
    // Overwrites every third byte from 4096 on. The first 4096 stay, with SQLite's header in them,
    // so the file still looks like a database and the damage has to be found further in.
    auto damage = [&] {
        // Both in and out are needed: out alone would empty the file.
        std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
        const auto size = static_cast<int64_t>(std::filesystem::file_size(file));
        // So close that it meets every page's link to the next one.
        for (int64_t i = 4096; i < size; i += 3) bytes.seekp(i).put('x');
    };
    damage();
    Server there(Folder);
    EXPECT_EQ(copies(), 1);
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
    Settings::Set("GameServer", there.Address());
    LoginResult again = LogIn("phone");
    // The players went aside with the damaged file, so the same phone is a stranger.
    EXPECT_TRUE(again.NewlyCreated);
    EXPECT_TRUE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(again.PlayerId)));

    // While it runs, and more lies on the disk than it remembers.
    for (const char* name : {"Save", "Another", "Third"}) {
        // An upload takes three steps: the server names an address, the bytes go there, and a last
        // question makes the file count. Three files of 4 MiB make 12 MiB.
        FileUploadRequest save{{again.EntityId, ""}, {name}};
        auto upload = Ask(AccountApi::InitiateFileUploads, save);
        Fetch(Http::Put(upload->UploadDetails[0].UploadUrl, std::string(4 << 20, 'a')));
        EXPECT_TRUE(Ask(AccountApi::FinalizeFileUploads, save));
    }
    // The addresses are asked for before the damage, so that the download is the first to run into
    // it.
    auto files = Ask(AccountApi::GetFiles, {again.EntityId, ""})->Files;
    damage();
    EXPECT_NE(Fetch(Http::Get(files[0].DownloadUrl)).Code, 200);
    EXPECT_EQ(copies(), 2);
    EXPECT_TRUE(LogIn("phone").NewlyCreated);
}

TEST_F(Trust, WhoeverIsForgottenByTheServiceIsTold) {
    GameWindows game;
    game.Phone.NetworkNow = NetworkKind::Local;
    auto logIn = [](const Server& there) {
        Settings::Set("GameServer", there.Address());
        Task<> login = UserLogin::Instance()->Login();
        WaitUntil([&] { return login.IsDone(); });
        EXPECT_TRUE(login.IsDone());
    };
    logIn(Here);
    // It shares no folder with the first server and doesn't know the player, while the game still
    // remembers him.
    Server forgetful;
    logIn(forgetful);
    Scene::Load("MainTown", false);
    const std::string told = StringUtils::GetLocalizedString("TIPS_SERVICE_BEGAN_ANEW");
    // One look at the topmost window. Whatever else the town opens is closed by the back button,
    // so that the next window gets its turn; false means to look again after another step.
    auto isTold = [&] {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        if (!top || Windows().IsOpening() || top->ViewName() == "MainMapWindow") return false;
        if (top->ViewName() != "CommonTipsWindow") return game.PressBack(), false;  // what else the town offers
        return top->Content()->Find("CompCommonTips/Tips")->Text() == told;
    };
    for (int i = 0; i < 3000 && !isTold(); ++i) game.Pass(GameWindows::Step);
    EXPECT_TRUE(isTold());
    game.Save("ServiceBeganAnew");
}

TEST_F(Trust, WithoutAHandleLeftTheServerWaitsForOne) {
#if __has_feature(address_sanitizer)
    GTEST_SKIP() << "the sanitizers need a handle themselves to look at an object, and blame it when there is none";
#endif
    EXPECT_TRUE(Answers());  // the client's own line is there now
    const int waiting = socket(AF_INET, SOCK_STREAM, 0);
    rlimit before{};
    getrlimit(RLIMIT_NOFILE, &before);
    // dup takes the lowest free number. If 0 to 11 are in use it is 12, and a limit of 12 allows
    // numbers up to 11 only, so no new handle can be opened while the open ones stay.
    const int next = dup(waiting);
    close(next);
    rlimit none{static_cast<rlim_t>(next), before.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<uint16_t>(std::stoi(Here.Address().substr(Here.Address().rfind(':') + 1))));
    // The system completes the connection by itself; the server needs a free handle only to accept
    // it.
    connect(waiting, reinterpret_cast<sockaddr*>(&address), sizeof(address));
    // Processor time of all threads together, which sleeping doesn't add to.
    auto work = [] {
        timespec used{};
        clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &used);
        return static_cast<double>(used.tv_sec) + 1e-9 * static_cast<double>(used.tv_nsec);
    };
    const double start = work();
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    // A server that tried again without a pause would use about 0.5 s in this half second. The
    // check doesn't end the test when it fails, so the limit is restored in either case.
    EXPECT_LT(work() - start, 0.2);
    setrlimit(RLIMIT_NOFILE, &before);
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    const std::string request = "GET /nothing HTTP/1.1\r\nHost: here\r\n\r\n";
    // Without MSG_NOSIGNAL a closed connection would end the whole test program by a signal.
    send(waiting, request.data(), request.size(), MSG_NOSIGNAL);
    char answer[12] = {};
    // Exactly the 12 characters of "HTTP/1.1 404"; MSG_WAITALL waits for all of them even if they
    // come in pieces.
    EXPECT_EQ(recv(waiting, answer, sizeof(answer), MSG_WAITALL), 12);
    EXPECT_EQ(std::string(answer, 12), "HTTP/1.1 404");
    close(waiting);
}

TEST_F(Trust, TheProgramServesUntilItIsStoppedOrItsFolderIsGone) {
    for (bool isDeleted : {false, true}) {
        Program program(Folder);
        Settings::Set("GameServer", program.Address);
        std::string ann = LogIn("phone").PlayerId;
        EXPECT_TRUE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann)));
        // The cast gives both branches the type void. The deletion is the last turn, after the one
        // that needs the folder whole.
        isDeleted ? (void)std::filesystem::remove_all(Folder) : program.Stop();
        EXPECT_EQ(program.ExitCode(), 0);
    }
}

// The youngest process that serves the folder.
pid_t ServerOf(const std::string& folder) {
    pid_t found = 0;
    for (const auto& process : std::filesystem::directory_iterator("/proc")) {
        // Names that aren't numbers give 0 and so never exceed found.
        const int id = std::atoi(process.path().filename().c_str());
        std::ifstream file(process.path() / "cmdline");
        // The arguments are separated by zero bytes, which reading into a string by iterators
        // keeps.
        const std::string command{std::istreambuf_iterator<char>(file), {}};
        if (id > found && command.find("OnlineServer") != std::string::npos && command.find(folder) != std::string::npos)
            found = id;
    }
    return found;
}

TEST_F(Trust, WhatPlayHasStartedComesBackAfterAnErrorUntilNobodyPlays) {
    auto lock = [&](const char* name, int how) {
        // O_CLOEXEC matters here: a program started later would inherit the handle and with it the
        // lock, and closing it in this test would no longer release it.
        const int file = open((Folder + name).c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        return flock(file, how) == 0 ? file : (close(file), -1);
    };
    const int playing = lock("/Players", LOCK_SH);
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "OnlineServer";
    // pclose waits for the started command, so that command has to end by itself and leave the
    // service running behind it.
    std::FILE* start = popen((program + " " + Folder).c_str(), "r");
    char address[100] = {};
    EXPECT_TRUE(std::fgets(address, sizeof(address), start));
    pclose(start);
    Settings::Set("GameServer", std::string(address, strcspn(address, "\n")));
    const std::string ann = LogIn("phone").PlayerId;
    kill(ServerOf(Folder), SIGKILL);
    // The address stays as it was set, so the successor must appear at the same one, within 100
    // tries 0.1 s apart.
    for (int i = 0; i < 100 && !Answers(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_EQ(LogIn("phone").PlayerId, ann);

    close(playing);
    int freed = -1;
    // The exclusive lock can't be had while a server holds the file; LOCK_NB makes each try return
    // at once.
    for (int i = 0; i < 100 && (freed = lock("/Server", LOCK_EX | LOCK_NB)) < 0; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_GE(freed, 0) << "they still serve";
    close(freed);
}

}  // namespace
}  // namespace GameServer
