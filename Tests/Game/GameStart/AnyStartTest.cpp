// Whatever the game finds on the device, within three seconds it plays or says why not.
#include <gmock/gmock.h>

#include <filesystem>

#include "Engine/Toolkit/UICapture.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/FullDisk.h"
#include "Tests/Game/GameStart/StartWorld.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

// The answers of Start, Choose and PressPlay are texts: "plays" when the game runs, otherwise
// words in which the tests look for the reason. Level 21001004 is the mark of the prepared save.
// Finding it after a start means the player's progress came through; another number means the game
// began without it.
class AnyStart : public testing::Test, protected StartWorld {
protected:
    // What a window says that the player has to close himself.
    std::string Notice() {
        // Up to 300 steps of 0.03 make nine seconds of game time. The window alone is not enough:
        // touch has to be enabled too, or the player could not close what he reads. If nothing
        // comes, the empty text makes a HasSubstr check fail.
        for (int i = 0; i < 300; ++i, Frame::Step(0.03))
            if (auto window = Windows().FindUIView("CommonTipsWindow"); window && UITouchController::IsEnabled())
                return window->Content()->Need("CompCommonTips/Tips")->Text();
        return "";
    }
};

TEST_F(AnyStart, ASaveOfAnEarlierVersionGoesOn) {
    EXPECT_EQ(Start(), "plays");
    EXPECT_EQ(Level(), 21001004);
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumByType(CurrencyType::Gem), 40);
}

TEST_F(AnyStart, AFullDiskIsNoReasonNotToPlay) {
    // Has to live to the end of the test, so that both starts meet the limit. With a file size
    // limit of 0 and the signal ignored, a write comes back with an error instead of ending the
    // process. Removing a file below still works, since that writes no file data.
    FullDisk disk;
    EXPECT_EQ(Start(), "plays");
    EXPECT_EQ(Level(), 21001004);
    fs::remove(Save());
    EXPECT_EQ(Start(), "plays") << "anew, from memory";
}

TEST_F(AnyStart, MissingContentIsAskedForAgain) {
    for (const char* name : {"catalog.json", "Local-"}) {
        SCOPED_TRACE(name);
        // The content files are links. Each one is kept with its target, so that exactly the same
        // link can be made again later, and they are removed only after the walk through the
        // folder is over.
        std::vector<std::pair<fs::path, fs::path>> taken;
        for (const auto& file : fs::directory_iterator(Phone.ContentFolder))
            if (file.path().filename().string().starts_with(name))
                taken.push_back({file.path(), fs::read_symlink(file.path())});
        for (const auto& [link, file] : taken) fs::remove(link);
        ASSERT_THAT(Start(), HasSubstr("install"));
        // Trying again while the files are still away must lead back to the same question, not
        // past it.
        EXPECT_THAT(Choose("TryAgain"), HasSubstr("install"));
        // The links return while the game stands at its question, so the next "TryAgain" has to
        // look at the folder afresh; there is no second Start here.
        for (const auto& [link, file] : taken) fs::create_symlink(file, link);
        EXPECT_EQ(Choose("TryAgain"), "plays");
        EXPECT_EQ(Level(), 21001004);
    }
}

TEST_F(AnyStart, AServerThatNeverAnswersHoldsNobodyUp) {
    LoopbackServer server;
    // Five seconds are more than the three that a start may take, so waiting for the server to
    // finish would be too long.
    server.SecondsBeforeEnd = 5;
    Phone.NetworkNow = NetworkKind::Local;
    for (const char* setting : {"GameServer", "ContentServer"}) Settings::Set(setting, server.Url);
    EXPECT_EQ(Start(), "plays");
    EXPECT_EQ(PressPlay(), "plays");
    // Settings outlive this test within the process. The checks above are EXPECT and not ASSERT,
    // so these lines are reached even after a failed check and later tests don't inherit the
    // server.
    for (const char* setting : {"GameServer", "ContentServer"}) Settings::Forget(setting);
}

TEST_F(AnyStart, DamagedContentIsFetchedAnew) {
    // Gives the damaged content a place to be fetched from: a link beside the content folder that
    // leads to the built server files.
    fs::create_directory_symlink(RunningGame::BuiltContent() + "Server",
                                 fs::path(Phone.ContentFolder).parent_path() / "ContentServer");
    for (const char* name : {"catalog.json", "Local-", "Shared-"}) {
        SCOPED_TRACE(name);
        for (const auto& file : fs::directory_iterator(Phone.ContentFolder)) {
            if (!file.path().filename().string().starts_with(name)) continue;
            std::string bytes = *ReadFile(file.path());
            // The bytes were read through the link. Without removing it first, the write would go
            // through it as well and damage the built content that other tests use. The new file
            // has the old length, so its size does not betray the damage.
            fs::remove(file.path());
            WriteFile(file.path(), std::string(bytes.size(), '?'));
        }
        ASSERT_THAT(Start(), HasSubstr("install"));
        EXPECT_EQ(Choose("TryAgain"), "plays");
        EXPECT_EQ(Level(), 21001004);
    }
}

TEST_F(AnyStart, ALostPasswordStopsTheGameUntilThePlayerBeginsAnew) {
    fs::remove(Phone.PersistentFolder + "/Settings.txt");
    // The file and the value in the running process both have to go; with the file alone removed,
    // the password could still be known from memory.
    Settings::Forget("SavePassword");
    ASSERT_THAT(Start(), HasSubstr("locked"));
    EXPECT_THAT(Choose("TryAgain"), HasSubstr("locked"));
    std::string before = *ReadFile(Save());
    EXPECT_EQ(Choose("BeginAnew"), "plays");
    EXPECT_NE(Level(), 21001004);
    // The locked save must still exist, byte for byte, under some name in the folder. Exactly one
    // match is expected: none would mean that beginning anew destroyed it. A file that can't be
    // read compares as unequal.
    int kept = 0;
    for (const auto& file : fs::directory_iterator(Phone.PersistentFolder)) kept += ReadFile(file.path()) == before;
    EXPECT_EQ(kept, 1);
}

TEST_F(AnyStart, WhoCannotPlayReadsWhyInHisOwnLanguage) {
    Phone.Language = Language::German;
    Localization::SetLanguage("German");  // where an earlier start has brought it
    fs::remove(Phone.PersistentFolder + "/Settings.txt");
    Settings::Forget("SavePassword");
    EXPECT_THAT(Start(), HasSubstr("gesperrt"));
    EXPECT_EQ(Answer("TryAgain")->Text(), "Nochmal");
    Localization::SetLanguage("English");
}

TEST_F(AnyStart, ImpossibleValuesEndInNoDeadScreen) {
    struct {
        const char *Profile, *Field;
    } cases[] = {{"RestaurantProfile", "LevelId"},
                 {"EnergyProfile", "PlayerEnergy"},
                 {"GuideProfile", "ForceGuideId"},
                 {"GameSettingProfile", "Language"},
                 {"MetaProfile", "ClientVersion"}};
    for (const auto& each : cases) {
        // One value below the sensible range, the largest 32-bit int, to which nothing can be
        // added without overflow, and one of another kind.
        for (const char* value : {"-7", "2147483647", "\"none\""}) {
            // A start may change the save, so each value begins from the old one again.
            TakeOldSave();
            KeyValueFile save(Save(), "secret");
            ASSERT_EQ(save.Load(), KeyValueFile::Result::Done);
            std::string text = *save.Find(each.Profile);
            // Quotes and colon belong to the search, so that a longer name with the same ending
            // isn't taken for the field.
            size_t at = text.find(std::string("\"") + each.Field + "\":");
            if (at == std::string::npos) {
                ADD_FAILURE() << each.Profile << " has no " << each.Field << ": " << text.substr(0, 300);
                // Leaves only the loop over values; the next profile is still tried.
                break;
            }
            // Now at the first character of the value, which ends before the next comma or brace:
            // "LevelId":21001004, becomes "LevelId":-7, and the rest of the text stays as it was.
            at = text.find(':', at) + 1;
            text.replace(at, text.find_first_of(",}", at) - at, value);
            save.Set(each.Profile, text);
            save.Store();
            std::string answer = Start();
            // Playing and saying why not are both good answers here; only a start that does
            // neither fails.
            EXPECT_FALSE(answer.starts_with("neither")) << each.Field << " " << value;
        }
    }
}

// The first value of each profile that can be of another kind becomes one.
TEST_F(AnyStart, OneValueInEachProfileThatCannotBeReadCostsNoProgress) {
    KeyValueFile save(Save(), "secret");
    ASSERT_EQ(save.Load(), KeyValueFile::Result::Done);
    int changed = 0;
    for (const std::string& key : save.Keys()) {
        if (key == "RestaurantProfile") continue;  // by which this test sees whether the player goes on
        std::string text = *save.Find(key);
        // Here at is the closing quote of a name, and its value begins two further on. In
        // {"Gems":40} the quote is at 6 and the brace at 10, so 10 - 6 - 2 = 2 characters are
        // replaced by an object. Values that don't begin with a digit are passed over, and the
        // search goes on into nested objects.
        for (size_t at = text.find("\":"); at != std::string::npos; at = text.find("\":", at + 1)) {
            if (at + 2 >= text.size() || !std::isdigit(static_cast<unsigned char>(text[at + 2]))) continue;
            text.replace(at + 2, text.find_first_of(",}", at) - at - 2, R"({"Newer":true})");
            ++changed;
            break;
        }
        save.Set(key, text);
    }
    // Guards the test itself: if the format changed and no number were found, the start would
    // succeed without having proved anything.
    EXPECT_GT(changed, 10);
    save.Store();
    EXPECT_EQ(Start(), "plays");
    EXPECT_EQ(Level(), 21001004);
    EXPECT_THAT(Notice(), HasSubstr("can't read a part"));
}

TEST_F(AnyStart, WhoseProgressIsDamagedInBothCopiesHearsOfIt) {
    // Both the save and its backup, because one good copy would be enough to go on from.
    for (const char* copy : {"", ".backup"}) WriteFile(Save() + copy, "damaged");
    EXPECT_EQ(Start(), "plays");
    EXPECT_NE(Level(), 21001004);
    EXPECT_THAT(Notice(), HasSubstr("are damaged"));
}

TEST_F(AnyStart, TheScreenThatSaysWhyFitsEveryScreen) {
    if (!std::getenv("SAVE_PICTURES")) GTEST_SKIP();
    // Provokes the trouble screen. What Start answers isn't checked, since the result of this test
    // is pictures for somebody to look at.
    for (const auto& file : fs::directory_iterator(Phone.ContentFolder))
        if (file.path().filename().string().starts_with("Shared-")) fs::remove(file.path());
    Start();
    Frame::SetDrawing(true);
    for (auto [shape, size] :
         {std::pair{"4x3", Vec2{1440, 1080}}, {"16x9", Vec2{1920, 1080}}, {"21x9", Vec2{2520, 1080}}}) {
        UIRoot::Get().SetScreenSize(size);
        // Lets the layout follow the new size before the picture is taken.
        Frame::Step(0.1);
        OffscreenDevice device(static_cast<int>(size.X), static_cast<int>(size.Y));
        OffscreenDevice::Save(CaptureImage(UIRoot::Get(), 0.5f), std::string("Trouble_") + shape);
    }
}

}  // namespace
}  // namespace Game
