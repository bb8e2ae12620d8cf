// Scripts/endure runs this, too: a player who touches whatever there is while events come and go, and one who is killed
// at each answer of the server in turn.
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "GameServer/Database.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameStart/Endurance.h"
#include "Tests/Game/GameStart/Wanderer.h"
#include "Tests/GameServer/Relay.h"

namespace Game {
namespace {

// Plays whole games against a running server and gathers what goes wrong as notes in Shared. In
// one test a child process earns and uploads gems without end while the parent has a relay kill it
// at a chosen answer. The next child starts on the same folder, so the saves, the gem file and the
// database can be compared after many deaths. The other test lets a player act at random, one
// process per seed. GoogleTest skips both, because of the DISABLED_ prefix, unless disabled tests
// are asked for.
template <class T>
void WaitFor(Task<T> task) {
    // Gives up without a word after 5000 rounds of at least a millisecond each, so callers go on
    // whether or not the task is done.
    for (int i = 0; i < 5000 && !task.IsDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(RunningGame::Step);
    }
}

// Earns one gem after the other; each is written down once it is on the disk.
void EarnAndUpload(Shared& shared, const std::string& address) {
    const std::string gems = shared.Folder + "/gems";
    GameWindows game(shared.Folder + "/saves");
    game.Phone.NetworkNow = NetworkKind::Local;
    game.Phone.UniqueId = "phone";
    Settings::Set("GameServer", address);
    // A missing file counts as 0 gems, which is how the first child starts.
    const int64_t earned = std::atoll(ReadFile(gems).value_or("0").c_str());
    Handle<CurrencyProfile> purse = Profile<CurrencyProfile>();
    if (purse->GetCurrencyNumById(CurrencyConfig::Gem) < earned) shared.Note("LOST: gems");
    WaitFor(UserLogin::Instance()->Login());
    if (SaveFileSynchronizer::Instance().NeedToShowProgressWindow) shared.Note("ASKED which progress is his");
    Profile<RestaurantProfile>()->LevelId = 21001003;
    while (true) {
        purse->AddCurrencyNumById(CurrencyConfig::Gem, 1);
        GameSave::StoreCacheFile(true);
        // Written only after the save. A kill between the two leaves, say, 8 gems in the save and
        // 7 here, which passes the check at the next start; the other way round it would look like
        // a loss.
        WriteFile(gems, std::to_string(purse->GetCurrencyNumById(CurrencyConfig::Gem)));
        WaitFor(SaveFileSynchronizer::Instance().TrySynchronize());
    }
}

TEST(Endurance, DISABLED_KilledAtAnswers) {
    Shared shared;
    for (const char* folder : {"/saves", "/server"}) std::filesystem::create_directory(shared.Folder + folder);
    GameServer::Server server(shared.Folder + "/server");
    GameServer::Relay relay(static_cast<uint16_t>(std::stoi(server.Address().substr(server.Address().rfind(':') + 1))));
    int answers = Setting("ANSWERS", 40), kills = 0;
    for (int answer = 1; answer <= answers; ++answer) {
        for (bool isHeard : {false, true}) {
            // The child talks to the relay instead of the server, so that its answers can be
            // counted and cut off.
            pid_t game = StartProcess([&] { EarnAndUpload(shared, relay.Address()); });
            relay.KillAt(answer, game, isHeard);
            int status = 0;
            // While the child lives, waitpid returns 0 and status stays 0, which WIFSIGNALED takes
            // for "not killed" when the 30 seconds are up.
            for (int i = 0; i < 30000 && waitpid(game, &status, WNOHANG) == 0; ++i) usleep(1000);
            if (!WIFSIGNALED(status)) {
                // The child has to be gone and reaped before the next one opens the same saves.
                kill(game, SIGKILL);
                waitpid(game, &status, 0);
                shared.Note("HELD: no answer " + std::to_string(answer) + " within 30 seconds");
            } else if (WTERMSIG(status) != SIGKILL) {
                shared.Note("CRASHED: " + std::to_string(WTERMSIG(status)));
            }
            ++kills;
        }
    }
    GameServer::Database data(shared.Folder + "/server/Server.db");
    // Each child logs in with the same UniqueId, so one PlayerId is expected however often it
    // died; an empty table is reported as well.
    if (data.First<int>("SELECT count(DISTINCT PlayerId) FROM identities").value_or(0) != 1)
        shared.Note("LOST: the player has become another one");
    shared.Note("gems earned: " + ReadFile(shared.Folder + "/gems").value_or("none"));
    shared.Note("copies in the cloud: " +
                std::to_string(data.First<int>("SELECT count(*) FROM files WHERE length(Bytes) > 1000").value_or(0)));
    shared.Print("Killed at an answer of the server", kills);
}

// Once with the first town behind him, once with all of them. The clocks of both sides run as fast as he plays.
TEST(Endurance, DISABLED_PlayersOnline) {
    Shared shared;
    const int first = Setting("SEED", 1), seeds = Setting("SEEDS", 4);
    for (int seed = first; seed < first + seeds; ++seed) {
        int status = InProcess(0, [&] {
            const std::string folder = shared.Folder + "/" + std::to_string(seed);
            std::filesystem::create_directories(folder + "/saves");
            GameServer::Server server(folder + "/server");
            Wanderer player(folder + "/saves", static_cast<uint64_t>(seed));
            Guides().Init();
            player.Phone.NetworkNow = NetworkKind::Local;
            player.Phone.UniqueId = "phone";
            Settings::Set("GameServer", server.Address());
            WaitFor(UserLogin::Instance()->Login());
            // Of the default seeds, 1 and 3 stop at 21002010, while 2 and 4 go on until
            // GetNextLevelId returns -1.
            const int last = seed % 2 ? 21002010 : INT_MAX;
            const auto& levels = Config<LevelConfig>();
            for (int id = Levels::First; id != -1 && id <= last; id = levels.GetNextLevelId(id))
                Profile<RestaurantProfile>()->UpdatePassedLevel(id, 3, 1000, 5);
            Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, 5000);
            Scene::Load("MainTown", false);
            for (int minute = Setting("MINUTES", 60); minute > 0; --minute) {
                // The server's clock is set to the game's before each stretch of 60, or it would
                // fall behind the player.
                server.Time = TimeKit::GetServerUnixTime();
                player.Wander(60);
            }
            for (const auto& [error, times] : player.Errors) shared.Note(error);
        });
        if (status != 0) shared.Note("CRASHED with seed " + std::to_string(seed) + ": " + std::to_string(status));
    }
    shared.Print("Random players online", seeds);
}

}  // namespace
}  // namespace Game
