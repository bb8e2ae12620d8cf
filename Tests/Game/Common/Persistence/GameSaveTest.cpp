/*
 * Checks that progress survives ends, damage, lost keys, full disks and kills of the program.
 * Profiles write themselves as texts into a cache under their class names, and the cache is stored
 * as a file with a backup beside it. Most tests follow one path: Start, change the pantry, Leave,
 * harm or replace something on the disk, and Start again to see what comes back. Start makes new
 * state from the disk, so a value seen after it has passed through the files.
 */
#include "Game/Common/Persistence/GameSave.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <thread>

#include "Engine/Data/Files.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Tests/Game/FullDisk.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

// A small profile whose first value isn't zero, so a default of 3 can be told from a value that
// was lost. IsRepaired isn't among the fields named in CLASS, so it tells whether FixErrorData ran
// since this start and not in an earlier one.
class PantryProfile : public PersistentScriptableObject {
public:
    int Apples = 3;
    std::vector<int> Shelves;
    bool IsRepaired = false;
    void FixErrorData() override {
        IsRepaired = true;
        SaveToCache();
    }
    CLASS(PantryProfile, PersistentScriptableObject, Apples, Shelves)
};
REGISTER_CLASS(PantryProfile);
// Derived but not registered, so the store has no profile of this type; asking for it must give
// nothing rather than the pantry it is derived from.
class LargePantryProfile : public PantryProfile {
    CLASS(LargePantryProfile, PantryProfile)
};

namespace {

class Saving : public SaveWorld {
protected:
    // The next start of the program, whose settings file holds this.
    void StartWith(const std::string& settings) {
        Session::End();
        // A password still in memory from the start before would hide whether the new one comes
        // from the settings file or the key.
        Settings::Forget("SavePassword");
        WriteFile(Phone.PersistentFolder + "/Settings.txt", settings);
        Settings::Load();
        Start();
    }
    Handle<PantryProfile> Pantry() { return Profile<PantryProfile>(); }
    std::string File() const { return Phone.PersistentFolder + "/Save"; }
    // The quit message is what makes the game save, so a test leaves as a player would instead of
    // storing the file itself.
    void Leave() { Messages().DispatchMessage(MessageKey::Application_Quit); }
};

TEST_F(Saving, ANewPlayerBeginsWithTheDefaultsAndAFile) {
    Start();
    EXPECT_EQ(Log.Count(LogLevel::Warn), 2u);
    EXPECT_EQ(Pantry()->Apples, 3);
    EXPECT_TRUE(Pantry()->IsRepaired);
    EXPECT_TRUE(std::filesystem::exists(File()));
    EXPECT_FALSE(Store().Get<LargePantryProfile>());
}

TEST_F(Saving, ProgressComesBackIntoTheSameProfile) {
    Start();
    Pantry()->Apples = 8;
    Pantry()->Shelves = {1, 2};
    Leave();
    Start();
    Handle<PantryProfile> pantry = Pantry();
    EXPECT_EQ(pantry->Apples, 8);
    EXPECT_EQ(pantry->Shelves, (std::vector<int>{1, 2}));
}

TEST_F(Saving, ADamagedFileGivesWayToTheBackupAndIsKept) {
    Start();
    Pantry()->Apples = 8;
    Leave();
    // The first 60 bytes stand for a file whose writing broke off.
    std::string damaged = ReadFile(File())->substr(0, 60);
    WriteFile(File(), damaged);
    Start();
    EXPECT_EQ(Pantry()->Apples, 8);
    // Counts the files that still hold the damaged bytes. Exactly one must: the save was set aside
    // and not lost, and it was set aside once.
    int kept = 0;
    for (const auto& file : std::filesystem::directory_iterator(Phone.PersistentFolder))
        kept += ReadFile(file.path().string()) == damaged;
    EXPECT_EQ(kept, 1);
}

TEST_F(Saving, AValueThatCannotBeReadCostsOnlyItself) {
    Start();
    Pantry()->Apples = 8;
    Leave();
    // Apples has the wrong type, and so has one of three shelves. The shelves 4 and 6 are kept,
    // and Apples alone is taken from elsewhere.
    const std::string unread = R"({"Apples": "many", "Shelves": [4, "five", 6]})";
    auto write = [&] {
        DataSaver::CacheOf("Save").Set("PantryProfile", unread);
        DataSaver::StoreCacheFile("Save");
    };
    write();
    Start();
    EXPECT_EQ(Pantry()->Apples, 8) << "the backup knows it";
    EXPECT_EQ(Pantry()->Shelves, (std::vector<int>{4, 6}));
    EXPECT_TRUE(Pantry()->IsRepaired);

    write();
    // Without the backup no earlier value of Apples is left, so it falls back to its default while
    // the readable shelves still count.
    std::filesystem::remove(File() + ".backup");
    std::string file = *ReadFile(File());
    Start();
    EXPECT_EQ(Pantry()->Apples, 3) << "as a new player has";
    EXPECT_EQ(Pantry()->Shelves, (std::vector<int>{4, 6}));
    Leave();
    // As a value was given up, the file as it was before the start must be kept, in one copy.
    int kept = 0;
    for (const auto& one : std::filesystem::directory_iterator(Phone.PersistentFolder))
        kept += ReadFile(one.path().string()) == file;
    EXPECT_EQ(kept, 1);
}

// As a save may look that was edited, or that another program has written.
std::string WithHoles(const Type& type, int depth = 0) {
    // Builds a text for a type by going down through its fields: a list gets one empty entry, a
    // record its named fields, and the rest null. A record with the number Apples and the list
    // Shelves becomes {"Apples":null,"Shelves":[null]}. The limit on depth ends the descent for
    // records that contain their own type.
    if (type.TypeKind == Type::Kind::List) return "[null]";
    if (type.TypeKind != Type::Kind::Record || depth > 5) return "null";
    std::string text;
    for (const Field& field : static_cast<const RecordType&>(type).Fields)
        text += (text.empty() ? "{" : ",") + ToJsonText(std::string(field.Name)) + ":" +
                WithHoles(field.GetType(), depth + 1);
    return text.empty() ? "{}" : text + "}";
}

TEST_F(Saving, EmptyPlacesInListsEndNoGame) {
    Start();
    Leave();
    for (const std::string& profile : DataSaver::CacheOf("Save").Keys()) {
        SCOPED_TRACE(profile);
        if (profile == MetaProfile::SimpleName) continue;
        const auto& type = *ClassRegistry::Find(profile)->Type;
        DataSaver::CacheOf("Save").Set(profile, WithHoles(type));
        DataSaver::StoreCacheFile("Save");
        Start();
        Leave();
        // Going through a start and an end must have dropped the empty entries, so the lists saved
        // now hold no null.
        const Json saved = Json::Parse(*DataSaver::CacheOf("Save").Find(profile));
        for (const Json::Member& member : saved.Entries())
            for (const Json& item : member.Value.Items()) EXPECT_FALSE(item.IsNull()) << member.Key;
    }
}

TEST_F(Saving, OnlyTheLastCopiesOfReplacedProgressStay) {
    Start();
    // Copies stamped far in the future, as a wrong clock would leave them. If the stamps alone
    // decided, these three would push out the copies made below.
    for (const char* wrongClock : {"2099", "2100", "2101"})
        WriteFile(File() + ".kept-" + wrongClock + "0101000000000", "earlier");
    for (int i = 1; i <= 5; ++i) {
        Pantry()->Apples = i;
        Leave();
        DataSaver::KeepCopies("Save");
        // Copies are named by their time, so a short wait keeps two of them from sharing a name.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    const std::string last = *ReadFile(File());
    int copies = 0, earlier = 0, ofLast = 0;
    for (const auto& file : std::filesystem::directory_iterator(Phone.PersistentFolder))
        if (file.path().string().starts_with(File() + ".kept-")) {
            ++copies;
            earlier += ReadFile(file.path().string()) == "earlier";
            ofLast += ReadFile(file.path().string()) == last;
        }
    // Of three old copies and five new ones three remain, none of them old, and one equals the
    // save of the last round.
    EXPECT_EQ(copies, 3);
    EXPECT_EQ(earlier, 0);
    EXPECT_EQ(ofLast, 1);
}

TEST_F(Saving, AMissingProfileIsNewUnlessTheLoadMustFail) {
    Start();
    Pantry()->Apples = 8;
    Leave();
    DataSaver::DeleteKey("PantryProfile", "Save");
    DataSaver::StoreCacheFile("Save");
    // Begin and Initialize are called apart here, because CanRecover has to be set before the
    // profiles are loaded. With it off, a missing profile makes the load fail and the backup steps
    // in; the plain Start below takes the gap for a new profile and gives the default.
    Begin();
    Pantry()->CanRecover = false;
    Store().Initialize();
    EXPECT_EQ(Pantry()->Apples, 8) << "the backup still has it";
    DataSaver::DeleteKey("PantryProfile", "Save");
    DataSaver::StoreCacheFile("Save");
    Start();
    EXPECT_EQ(Pantry()->Apples, 3);
}

TEST_F(Saving, ACloudCopyIsAdoptedWholeOrNotAtAll) {
    Start();
    Pantry()->Apples = 8;
    Store().SaveToCache();
    // The cloud copy holds 8 apples, and the player's own save gets 1 right after, so each later
    // check shows which of the two is being read.
    std::string cloud = GameSave::LoadRawBytesFromCache();
    Pantry()->Apples = 1;
    Pantry()->SaveToCache();

    EXPECT_TRUE(Store().TryLoadServerData(cloud));
    EXPECT_EQ(Store().GetServer<PantryProfile>()->Apples, 8);
    EXPECT_EQ(Pantry()->Apples, 1);
    Pantry()->LoadIntoFromCache();
    EXPECT_EQ(Pantry()->Apples, 1) << "repairing the copy leaves the player's own save alone";
    // An unknown profile and a pantry that is a list instead of a record make the copy unfit. The
    // player's 1 apple must stay, so nothing may be taken over before the whole copy has been
    // checked.
    DataSaver::CacheOf("ServerSave").Set("PlayerProfileOfTomorrow", "{}");
    DataSaver::CacheOf("ServerSave").Set("PantryProfile", "[]");
    EXPECT_FALSE(Store().TryOverwriteWithServerCache());
    EXPECT_EQ(Pantry()->Apples, 1);

    // The copy was spoilt above, so it is loaded again from the same bytes before it is adopted.
    EXPECT_TRUE(Store().TryLoadServerData(cloud));
    EXPECT_TRUE(Store().TryOverwriteWithServerCache());
    EXPECT_EQ(Pantry()->Apples, 8);
    // The adopted save remembers which bytes it came from, by their signature.
    EXPECT_EQ(Profile<MetaProfile>()->ParentSignature, GameSave::CalculateSignature(cloud));
    Store().PrepareForDownloadServerData();
    EXPECT_FALSE(Store().GetServer<PantryProfile>());
    EXPECT_FALSE(Store().TryLoadServerData("no save"));
}

TEST_F(Saving, AKilledProcessLeavesAWholeSave) {
    Start();
    Leave();
    for (int round = 0; round < 25; ++round) {
        pid_t child = fork();
        if (child == 0) {
            for (int i = 0;; ++i) {
                Pantry()->Apples = i;
                // All shelves get the number of the apples, so a file mixed from two saves would
                // show as a shelf that differs. The 5000 entries make the writing long enough to
                // be hit.
                Pantry()->Shelves.assign(5000, i);
                GameSave::StoreCacheFile(true);
            }
        }
        // The wait grows from 3 milliseconds in the first round to 19.8 in the last, so the kill
        // lands at different points of the writing.
        usleep(static_cast<useconds_t>(3000 + round * 700));
        kill(child, SIGKILL);
        // Waits until the child is really gone; before that it might still write while the file is
        // read.
        waitpid(child, nullptr, 0);
        Begin();
        // Checked before Initialize, so a file that can't be read whole fails here and isn't
        // covered up by a later recovery.
        ASSERT_EQ(DataSaver::CacheFile("Save"), KeyValueFile::Result::Done) << round;
        Store().Initialize();
        for (int shelf : Pantry()->Shelves) ASSERT_EQ(shelf, Pantry()->Apples);
    }
}

TEST_F(Saving, ThePasswordMovesOutOfTheSettingsAndOutlivesThem) {
    Start();
    Pantry()->Apples = 8;
    Leave();
    std::string folder = Phone.PersistentFolder, key = folder + "/Save.key";
    // With the key and its copy gone, the password can come from nowhere but the settings below.
    for (const char* file : {"/Save.key", "/Save.key.copy"}) std::filesystem::remove(folder + file);

    StartWith("# Mine\nSavePassword \"secret\"\nLoginWaitSeconds 5\n");  // as earlier versions left it
    EXPECT_EQ(Pantry()->Apples, 8);
    // Just the line with the password is taken out; the player's remark and the other setting stay
    // as they were.
    EXPECT_EQ(ReadFile(folder + "/Settings.txt"), "# Mine\nLoginWaitSeconds 5\n");
    EXPECT_EQ(std::filesystem::status(key).permissions(), std::filesystem::perms(0600));

    // A key cut short is recognised and replaced from its copy. The next step relies on that: it
    // removes the copy, and the key has to be whole again by then.
    WriteFile(key, "sec");
    StartWith("");
    EXPECT_EQ(Pantry()->Apples, 8) << "by the copy";
    std::filesystem::remove(key + ".copy");
    // The setting names another password, but the existing key wins, as the save couldn't be read
    // otherwise. The missing copy is written anew from the key.
    StartWith("SavePassword other");
    EXPECT_EQ(Pantry()->Apples, 8) << "a new setting is for new saves";
    EXPECT_EQ(ReadFile(key + ".copy"), "secret");
}

TEST_F(Saving, ProgressWithAnotherPasswordIsNeverReplaced) {
    Start();
    Pantry()->Apples = 8;
    Leave();
    std::string folder = Phone.PersistentFolder, save = *ReadFile(File()), backup = *ReadFile(File() + ".backup");
    for (const char* file : {"/Save.key", "/Save.key.copy"}) std::filesystem::remove(folder + file);
    // Two starts, because the first failure must leave nothing behind that lets the second go on
    // with an empty save. Both files must afterwards be the same byte for byte.
    for (int start : {1, 2}) EXPECT_THROW(StartWith(""), SaveTrouble) << start;
    EXPECT_EQ(ReadFile(File()), save);
    EXPECT_EQ(ReadFile(File() + ".backup"), backup);
    WriteFile(folder + "/Save.key", "secret");
    StartWith("");
    EXPECT_EQ(Pantry()->Apples, 8);
}

TEST_F(Saving, WhereTheDiskRefusesTheGamePlaysOnFromMemoryAndTriesAgain) {
    Start();
    Pantry()->Apples = 8;
    Leave();
    WriteFile(File(), "damaged");
    {
        FullDisk disk;
        Start();
        EXPECT_EQ(Pantry()->Apples, 8) << "the backup is good, though it can't be copied";
        Pantry()->Apples = 9;
        EXPECT_FALSE(GameSave::StoreCacheFile(true));
        // Time passes while the disk still refuses, so a repeated attempt can fail too without
        // ending the game.
        Pass(20);
    }
    // The disk works again once FullDisk is gone. No one asks for a save here; the 9 apples must
    // reach the file by the game's own next attempt.
    Pass(20);
    Start();
    EXPECT_EQ(Pantry()->Apples, 9);
}

// The signature is the plain digest in lower-case hexadecimal, so it can be compared with one
// calculated by any other MD5 tool.
TEST(SaveSignature, IsTheMd5OfTheBytes) {
    EXPECT_EQ(GameSave::CalculateSignature("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

}  // namespace
}  // namespace Game
