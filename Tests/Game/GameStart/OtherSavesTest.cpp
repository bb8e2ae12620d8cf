// Saves as another version, or another day, has left them.
#include <gtest/gtest.h>

#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/FullDisk.h"
#include "Tests/Game/GameStart/Endurance.h"
#include "Tests/Game/GameStart/StartWorld.h"

namespace Game {
namespace {

// Of somebody who plays in the second restaurant.
constexpr const char* LaterSave = "Tests/Game/Common/Persistence/LaterSave/Save";
constexpr int LaterLevel = Levels::Numbered(2, 3);

class LaterWorld : public StartWorld {
public:
    // StartWorld has already put its own old save at this path, so the copy has to overwrite;
    // without the option it would throw because the file exists. Settings.txt stays the one that
    // StartWorld copied.
    LaterWorld() { std::filesystem::copy(LaterSave, Save(), std::filesystem::copy_options::overwrite_existing); }
};

TEST(OtherSaves, OneFromTheSecondRestaurantGoesOn) {
    LaterWorld world;
    EXPECT_EQ(world.Start(), "plays");
    EXPECT_EQ(world.Level(), LaterLevel);
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumByType(CurrencyType::Gem), 90);
}

TEST(OtherSaves, LoseNothingInANewVersion) {
    LaterWorld world;
    // Opened with the same password that StartWorld puts into the settings. The object serves
    // twice: it writes the changed file before the start, and afterwards its values are what the
    // running game is compared with.
    KeyValueFile save(world.Save(), "secret");
    ASSERT_EQ(save.Load(), KeyValueFile::Result::Done);
    const DateTime yesterday = DateTime::UtcNow().AddDays(-1);
    // Changes one field in memory and keeps the profile's other fields. The profile has to be in
    // the save already, since the result of Find is used unchecked. The file stays as it was until
    // Store.
    auto set = [&](const char* profile, const char* name, const Json& value) {
        Json fields = Json::Parse(*save.Find(profile));
        fields.Set(name, value);
        save.Set(profile, fields.ToText());
    };
    set("MetaProfile", "GameTime", yesterday.UnixSeconds());
    set("DailySignProfile", "LastDate", yesterday.ToText());
    save.Store();
    // A server time that is already set is moved to the present, so that the save is a day old by
    // that clock too. One that is not set stays unset.
    if (TimeKit::GetServerUnixTime() > 0) TimeKit::SetServerTimeUtc(DateTime::UtcNow());  // another test's
    ASSERT_EQ(world.Start(), "plays");
    // Brings the cache up to date with the objects of the running game. The loop below reads that
    // cache, so without this call it could compare older values.
    PersistentObjectLocator::Get<GameSave>().SaveToCache();
    // One list for profiles and for fields. The spaces around each name let whole names match
    // only: "MetaProfile" is found, "Meta" is not.
    const std::string goOn = " EnergyProfile MetaProfile ForceGuideId Restaurants ";
    auto goesOn = [&](const std::string& name) { return goOn.find(" " + name + " ") != std::string::npos; };
    for (const std::string& profile : save.Keys()) {
        const std::string* text = DataSaver::CacheOf("Save").Find(profile);
        ASSERT_TRUE(text) << profile;
        const Json before = Json::Parse(*save.Find(profile)), now = Json::Parse(*text);
        for (const auto& [name, value] : before.Entries()) {
            // A field that held 0 or an empty text is not compared, so the new version may fill it
            // or leave it out. Fields that the save did not have go unnoticed too, because the
            // loop runs over the old entries.
            const bool isUnset = value == Json(0) || value == Json("");
            if (isUnset || goesOn(profile) || goesOn(name)) continue;
            // Ends the test at a missing field, before the next line would use it. A differing
            // value lets the loop go on, so one run lists them all.
            ASSERT_TRUE(now.Find(name)) << profile << "." << name;
            EXPECT_EQ(now.Find(name)->ToText(), value.ToText()) << profile << "." << name;
        }
    }
}

TEST(FullDiskNotice, ComesBackUntilThereIsRoom) {
    StartWorld world;
    FullDisk disk;
    EXPECT_EQ(world.Start(), "plays");
    GameSave::StoreCacheFile(true);
    // Steps the game by tenths of a second until the notice shows or the time is up, and returns
    // at once if it is showing already. Looking again at the end tells the two ways out of the
    // loop apart.
    auto isTold = [](double seconds) {
        for (; seconds > 0 && !Windows().FindUIView("CommonTipsWindow"); seconds -= 0.1) Frame::Step(0.1);
        return static_cast<bool>(Windows().FindUIView("CommonTipsWindow"));
    };
    ASSERT_TRUE(isTold(10));
    // Two seconds for the window to settle before it is closed, and two more below for it to go. A
    // window still closing would count as a new notice, as isTold looks before it steps.
    for (int i = 0; i < 20; ++i) Frame::Step(0.1);
    Windows().FindUIView("CommonTipsWindow").As<IClosableWindow>()->CloseWindow();
    for (int i = 0; i < 20; ++i) Frame::Step(0.1);
    // Together with the two seconds above, the notice has to stay away for about 62 seconds after
    // closing and be back before about 262.
    EXPECT_FALSE(isTold(60)) << "he has heard it";
    EXPECT_TRUE(isTold(200)) << "but there still is no room";
}

// In each profile, one value after the other becomes one of another kind, as a newer version might have written it.
TEST(Endurance, DISABLED_ForeignValues) {
    Shared shared;
    int rounds = Setting("VALUES", 4), count = 0;
    KeyValueFile save(LaterSave, "secret");
    ASSERT_EQ(save.Load(), KeyValueFile::Result::Done);
    for (const std::string& profile : save.Keys()) {
        for (int round = 0; round < rounds; ++round, ++count) {
            int status = InProcess(0, [&] {
                // The seed depends on the round alone, so a failure comes back when the test is
                // repeated.
                Random chance(static_cast<uint64_t>(round) + 1);
                LaterWorld world;
                Json fields = Json::Parse(*save.Find(profile));
                if (fields.Entries().empty()) return;
                std::vector<std::string> names;
                for (const auto& [name, value] : fields.Entries()) names.push_back(name);
                const std::string name = chance.Pick(names);
                const char* kinds[] = {R"("none")", "[7]", R"({"Newer":true})", "-7"};
                // The index has to stay within 0 to 3, as there are four kinds.
                const char* kind = kinds[chance.Range(0, 4)];
                fields.Set(name, Json::Parse(kind));
                KeyValueFile changed(world.Save(), "secret");
                // Starts from the whole unchanged save, so that just the one field of this profile
                // differs from a file that is known to start.
                changed.SetText(save.ToText());
                changed.Set(profile, fields.ToText());
                changed.Store();
                std::string answer = world.Start();
                if (answer == "plays") answer = world.PressPlay();
                // Starting is not enough: a game that dropped the foreign profile and put the
                // player at another level is noted as well.
                if (answer == "plays" && world.Level() != LaterLevel) answer = "BEGINS ANEW";
                if (answer != "plays") shared.Note(profile + "." + name + " " + kind + ": " + answer);
            });
            if (status != 0) shared.Note(profile + ": CRASHED");
        }
    }
    shared.Print("Started with a value of another kind", count);
}

}  // namespace
}  // namespace Game
