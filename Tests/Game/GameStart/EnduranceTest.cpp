// What takes longer than a test should; Scripts/endure runs it and says what the table means. Every game is a process
// of its own, which may be killed or crash.
#include <sys/stat.h>

#include <regex>

#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Tests/Game/GameStart/Endurance.h"
#include "Tests/Game/GameStart/StartWorld.h"
#include "Tests/Game/GameStart/Wanderer.h"

namespace Game {
namespace {

namespace fs = std::filesystem;

// What the last store had brought to the disk when the process was killed.
std::string g_journal;
// The inode number of the save that was copied last; 0 before the first copy.
ino_t g_lastFile = 0;
// Runs at the end of each frame. A different inode number shows that a store has put a new file in
// place, and only then is it copied. While g_journal is empty nothing happens. The copy goes to a
// second name and is then renamed, because the process can be killed at any moment: a half-written
// copy must not replace the last whole one.
const PhaseHook g_keepJournal(Phase::FrameEnd, [] {
    struct stat file {};
    std::string save = Device::Current().PersistentFolder + "/Save";
    if (g_journal.empty() || stat(save.c_str(), &file) != 0 || file.st_ino == std::exchange(g_lastFile, file.st_ino))
        return;
    fs::copy_file(save, g_journal + ".new", fs::copy_options::overwrite_existing);
    fs::rename(g_journal + ".new", g_journal);
});

// A played hour takes seconds: without this, the next game would find a clock that was ahead, and mend every date.
void GoOnAt(const KeyValueFile& save) {
    // Without this profile, as before the first game, the clock stays as it is.
    const std::string* text = save.Find("MetaProfile");
    if (!text) return;
    MetaProfile meta;
    FromJsonText(*text, meta);
    TimeKit::Initialize();
    TimeKit::SetServerTimeUtc(DateTime::FromUnix(meta.GameTime));
}

// A city that was unlocked is shown as open from the next start on, whether or not the player has seen it open.
std::string AfterARestart(const std::string& profile) {
    // Leaves the comma behind, which does no harm, as both texts of a comparison pass through here
    // and neither is read as JSON afterwards.
    return std::regex_replace(profile, std::regex(R"("ShowedUnlockAnimation":\w+)"), "");
}

TEST(Endurance, DISABLED_Kills) {
    Shared shared;
    std::string saves = shared.Folder + "/saves", journal = shared.Folder + "/journal";
    fs::create_directory(saves);
    int kills = Setting("KILLS", 100);
    Random chance(static_cast<uint64_t>(Setting("SEED", 1)));
    for (int i = 0; i < kills; ++i) {
        // The time, 300 to 3999 milliseconds, is drawn in the parent before the fork. Drawn in the
        // child, it would not move the parent's chance on, and every game would get the same time.
        int status = InProcess(chance.Range(300, 4000), [&] {
            // Both are read before the new game starts and can change the save. In the first round
            // neither exists, so isLater is false and no loss is reported.
            KeyValueFile before(saves + "/Save", "secret"), noted(journal, "secret");
            bool isLater = noted.Load() == KeyValueFile::Result::Done;
            if (isLater && before.Load() != KeyValueFile::Result::Done) shared.Note("LOST: the save can't be read");
            LogCapture quiet;
            // Has to come before the Wanderer, which starts the game with this save and would
            // otherwise meet the wrong time.
            GoOnAt(before);
            Wanderer player(saves, static_cast<uint64_t>(i));
            for (const std::string& key : before.Keys()) {
                if (key == "MetaProfile" || key == "EnergyProfile") continue;  // these follow the clock
                if (key == "DialogueProfile") continue;  // in tests all stories are told before the game begins
                // Compares what the start has made of each profile with what lay on the disk,
                // before the player touches anything.
                const std::string* loaded = DataSaver::CacheOf("Save").Find(key);
                if (!loaded || AfterARestart(*loaded) != AfterARestart(*before.Find(key)))
                    shared.Note("CHANGED by the start: " + key);
            }
            // The save may be up to 2000 bytes shorter than the journal, since profiles shrink in
            // ordinary play too: against a journal of 50000 bytes, 48000 pass and 47999 are noted.
            if (isLater && before.ToText().size() + 2000 < noted.ToText().size())
                shared.Note("LOST: the save has shrunk");
            // Set only now, so that the stores of the start could not replace the journal before
            // it was compared.
            g_journal = journal;
            // Far longer than any time drawn above; the kill ends the game.
            player.Wander(1e9);
        });
        // SIGKILL is the end this test brings about itself. Any other signal is the game's own
        // crash.
        if (WIFSIGNALED(status) && WTERMSIG(status) != SIGKILL)
            shared.Note("CRASHED: " + std::to_string(WTERMSIG(status)));
    }
    shared.Print("Killed while playing", kills);
}

TEST(Endurance, DISABLED_Players) {
    Shared shared;
    int first = Setting("SEED", 1), seeds = Setting("SEEDS", 4);
    std::vector<pid_t> players;
    for (int seed = first; seed < first + seeds; ++seed) {
        // Forks by itself, because InProcess waits for its game to end and these players are to
        // play at the same time.
        pid_t child = fork();
        if (child == 0) {
            std::string saves = shared.Folder + "/" + std::to_string(seed);
            fs::create_directory(saves);
            Wanderer player(saves, static_cast<uint64_t>(seed));
            player.Wander(Setting("MINUTES", 60) * 60);
            for (const auto& [error, times] : player.Errors) shared.Note(error);
            // Keeps the child from going on with the loop, where it would start players of its
            // own.
            _exit(0);
        }
        players.push_back(child);
    }
    // Waits in the order of starting, whoever ends first; so players[i] is the one with the seed
    // first + i, which is what the note has to name.
    for (size_t i = 0; i < players.size(); ++i) {
        int status = 0;
        waitpid(players[i], &status, 0);
        if (status != 0)
            shared.Note("CRASHED with seed " + std::to_string(first + static_cast<int>(i)) + ": " +
                        std::to_string(status));
    }
    shared.Print("Random players", seeds);
}

// There is nothing left to win, but much to touch.
TEST(Endurance, DISABLED_EndOfTheRoad) {
    Shared shared;
    const std::string saves = shared.Folder + "/saves";
    std::filesystem::create_directory(saves);
    // With 0 nobody kills the game, so it ends by itself and any status but 0 is a failure.
    int status = InProcess(0, [&] {
        int last = 0;
        {
            ScriptedPlayer player(saves);
            const auto& levels = Config<LevelConfig>();
            // last takes the id before id moves on. When the loop ends with id at -1, last is the
            // final level that exists, and the check after the wandering relies on it.
            for (int id = Levels::First; id != -1; last = id, id = levels.GetNextLevelId(id))
                Profile<RestaurantProfile>()->UpdatePassedLevel(id, 3, 1000, 5);
            // Stored while the first player still exists, so that the Wanderer starts from these
            // wins by way of the disk.
            PersistentObjectLocator::Get<GameSave>().SaveFile();
        }
        Wanderer player(saves, static_cast<uint64_t>(Setting("SEED", 1)));
        player.Wander(Setting("MINUTES", 60) * 60);
        for (const auto& [error, times] : player.Errors) shared.Note(error);
        if (Profile<RestaurantProfile>()->LevelId != last) shared.Note("LOST: won levels");
    });
    if (status != 0) shared.Note("CRASHED: " + std::to_string(status));
    shared.Print("Played on after the last level", 1);
}

// Cut off, changed in places, empty, of zeros, or a folder.
void Damage(const fs::path& file, Random& chance) {
    // A file that doesn't exist counts as empty, so it can still become a folder, an empty file or
    // stay without bytes.
    std::string bytes = ReadFile(file).value_or("");
    // A content file may be a link, and writing through it would damage the built content itself.
    // A folder also needs the name to be free.
    fs::remove(file);
    // Six kinds, 0 to 5; 4 and 5 both mean scattered random bytes, so that a third of the draws go
    // there. Up to 30 places change, as one may be hit twice, and the length stays.
    int kind = chance.Range(0, 6);
    if (kind == 0) return void(fs::create_directory(file));
    if (kind == 1) bytes.resize(bytes.size() / 2);
    if (kind == 2) bytes.clear();
    if (kind == 3) std::ranges::fill(bytes, '\0');
    if (kind > 3 && !bytes.empty())
        for (int i = 0; i < 30; ++i)
            bytes[static_cast<size_t>(chance.Range(0, static_cast<int>(bytes.size())))] =
                static_cast<char>(chance.Range(0, 256));
    std::ofstream(file, std::ios::binary) << bytes;
}

TEST(Endurance, DISABLED_DamagedFiles) {
    Shared shared;
    int rounds = Setting("DAMAGES", 12), count = 0;
    std::vector<std::string> files = {"Save", "Save.backup", "Save.key", "Save.key.copy", "Settings.txt"};
    for (const auto& file : fs::directory_iterator(RunningGame::BuiltContent()))
        files.push_back(file.path().filename());
    // Keeps the names that contain the given text: FILES=Save.key leaves Save.key and
    // Save.key.copy of the five above.
    if (const char* only = std::getenv("FILES"))
        std::erase_if(files, [only](const std::string& name) { return name.find(only) == std::string::npos; });
    for (const std::string& name : files) {
        for (int round = 0; round < rounds; ++round, ++count) {
            int status = InProcess(0, [&] {
                // Seeded by the round alone, so a round does the same damage again when FILES
                // picks out a single file.
                Random chance(static_cast<uint64_t>(round));
                StartWorld world;
                // Only a game that plays when whole can show what damage does. The exception ends
                // the process with 1, which the parent notes.
                if (std::string first = world.Start(); first != "plays") throw std::runtime_error(first);
                // Puts the player's files on the disk, so that there is something to damage.
                PersistentObjectLocator::Get<GameSave>().SaveFile();
                bool isContent = fs::exists(world.Content(name));
                Damage(isContent ? world.Content(name) : fs::path(world.Phone.PersistentFolder) / name, chance);
                std::string answer = world.Start();
                // Some damage may only show once the player goes on from the start screen.
                if (answer == "plays") answer = world.PressPlay();
                if (answer.starts_with("neither"))
                    std::fprintf(stderr, "%s %d: %s\n", name.c_str(), round, answer.c_str());
                // Playing at another level means that the progress is gone, which the table must
                // not count as a good start.
                bool isAnew = answer == "plays" && world.Level() != 21001004;
                answer = isAnew                          ? "BEGINS ANEW"
                         : answer == "plays"             ? answer
                         : answer.starts_with("neither") ? "DEAD"
                                                         : "says why";
                // Cut at the first hyphen, so that Shared-1 and Shared-2 would be counted together
                // as Shared; a name without one stays whole.
                shared.Note(name.substr(0, name.find('-')) + ": " + answer);
            });
            if (status != 0) shared.Note(name + ": CRASHED");
        }
    }
    shared.Print("Started with a damaged file", count);
}

}  // namespace
}  // namespace Game
