/*
 * Reads small tables written as text and checks the rows, the packed form and the messages for
 * mistakes. LadleConfig is a table made up for these tests, with a row type, a field of its own
 * and a Check. Text goes through Read, which gathers rows from one or more files, then Check,
 * which looks at the whole, and Errors holds what both have found. Other tests pack the table and
 * unpack it again, directly or through GameConfig.
 */
#include "Game/Common/DataConfiguration/AuthoredTables.h"

#include "Engine/Data/Records.h"
#include "Tests/Game/ContentWorld.h"

namespace Game {
namespace {

// The order of the names in CLASS is also the order of bare values in a row: after the id come
// Name, Length and Uses. Changing it would change the meaning of rows that don't name their
// fields.
struct LadleEntry : DataEntry {
    std::string Name;
    int Length = 30;
    std::vector<int> Uses;
    CLASS(LadleEntry, DataEntry, Name, Length, Uses)
};
class LadleConfig : public DataCollection<LadleEntry> {
public:
    // Belongs to the table and not to a row, so it stands on a line of its own in the text.
    std::vector<float> Sizes;
    void Check(TableCheck& check) const override {
        check.IdsBeginWith("97");
        for (const LadleEntry& ladle : Entries) {
            // Sets the row that the following checks speak of, which is how a message gets its
            // line and id.
            check.At(ladle);
            check.Needs<LadleConfig>("Uses", ladle.Uses);
            check.That(ladle.Length > 0, "needs a length above 0");
        }
    }
    CLASS(LadleConfig, DataCollection<LadleEntry>, Sizes)
};
// Read gets only a text and a file name, so the class has to be registered to be found by that
// name.
REGISTER_CLASS(LadleConfig);

constexpr const char* Ladles = R"(
# What every kitchen has
97000001 "Soup ladle" 40 97000002
each Length=12 Uses=97000001
97000002 Spoon
97000003 Fork Length=15
Sizes 1 2.5
each Name=Whisk
97000004
)";

class WrittenTables : public SaveWorld {
protected:
    // The path matters: its name picks the table's class, and it stands at the head of each
    // message.
    std::vector<std::string> ErrorsOf(std::string_view text) {
        AuthoredTables tables;
        tables.Read(text, "Content/LadleConfig.txt");
        tables.Check();
        return tables.Errors();
    }
};

TEST_F(WrittenTables, BecomeTheRowsThatTheGameUnpacks) {
    auto written = AuthoredTables::FromText<LadleConfig>(Ladles);
    // Goes through the packed form and back, so the comparison below covers writing and reading as
    // well as parsing.
    auto table = std::dynamic_pointer_cast<LadleConfig>(
        AuthoredTables::Unpack(AuthoredTables::Pack(*written), "Assets/Game/Config/LadleConfig.txt"));
    ASSERT_TRUE(table);
    EXPECT_EQ(ToJsonText(*table), R"({"Entries":[{"Id":97000001,"Name":"Soup ladle","Length":40,"Uses":[97000002]},)"
                                  R"({"Id":97000002,"Name":"Spoon","Length":12,"Uses":[97000001]},)"
                                  R"({"Id":97000003,"Name":"Fork","Length":15,"Uses":[97000001]},)"
                                  R"({"Id":97000004,"Name":"Whisk","Length":30,"Uses":[]}],"Sizes":[1,2.5]})");
    ASSERT_TRUE(table->QueryById(97000003));
    EXPECT_EQ(table->QueryById(97000003)->Name, "Fork");
}

TEST_F(WrittenTables, MayHaveTheirRowsInSeveralFiles) {
    AuthoredTables tables;
    tables.Read("each Length=20\n97000005 \"Festival ladle\" Uses=97000001\nSizes 4",
                "Content/LadleConfig.Festival.txt");
    tables.Read(Ladles, "Content/LadleConfig.txt");
    tables.Read("97000002 Spoon", "Content/LadleConfig.Spoons.txt");
    tables.Check();
    // Fields of the table itself are accepted only in the main file, and an id may be used only
    // once across all its files. The message names the file and line that had the id first.
    EXPECT_EQ(
        tables.Errors(),
        (std::vector<std::string>{"Content/LadleConfig.Festival.txt:3: Sizes belongs in LadleConfig.txt",
                                  "Content/LadleConfig.Spoons.txt:1: 97000002 is taken by Content/LadleConfig.txt:5"}));
    auto table = std::dynamic_pointer_cast<LadleConfig>(tables.Find("LadleConfig"));
    // One row from Festival, four from Ladles and one from Spoons: the row with the taken id is
    // reported but still counted. The refused Sizes line leaves the two sizes of the main file.
    ASSERT_EQ(table->Count(), 6u);
    EXPECT_EQ(table->QueryById(97000005)->Length, 20);
    EXPECT_EQ(table->QueryById(97000001)->Length, 40);
    EXPECT_EQ(table->Sizes.size(), 2u);
}

class DeliveredLadles : public ContentWorld {};

TEST_F(DeliveredLadles, AreInTheGamesConfiguration) {
    const std::string address = "Assets/Game/Config/LadleConfig.txt";
    // Puts the packed table where the game's content would have it, so LoadContent finds it by its
    // address.
    AddContent(address, AuthoredTables::Pack(*AuthoredTables::FromText<LadleConfig>(Ladles)));
    GameConfig config;
    config.LoadContent().Detach();
    Pass(1);
    ASSERT_TRUE(config.QueryById<LadleEntry>(97000003));
    EXPECT_EQ(config.QueryById<LadleEntry>(97000003)->Name, "Fork");
    EXPECT_EQ(config.Get<LadleConfig>()->Sizes.size(), 2u);
}

TEST_F(WrittenTables, TellWhereAMistakeIs) {
    EXPECT_EQ(ErrorsOf(Ladles), std::vector<std::string>{});
    const std::string file = "Content/LadleConfig.txt:";
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"97000001 Spoon\n97000002\n97000001 Fork", {"3: 97000001 is taken by line 1"}},
        {"97000001\n96000002",
         {"2: 96000002 does not begin with 97 like the table's first id", "2: 96000002 must begin with 97"}},
        {"97000001 Uses=97000001,97000009", {"1: 97000001 names 97000009 in Uses, which no LadleConfig has"}},
        {"97000001 Length=0\n    Weight 3",
         {"2: LadleEntry has no field Weight", "1: 97000001 needs a length above 0"}},
        {"97000001 Length=long", {"1: 97000001: Length must be a whole number, not \"long\""}},
        {"97000001 Spoon\nSpoon 97000002", {"2: begins neither with a row's id nor with a field of LadleConfig"}},
    };
    for (const auto& [text, sentences] : cases) {
        std::vector<std::string> expected;
        for (const std::string& sentence : sentences) expected.push_back(file + sentence);
        EXPECT_EQ(ErrorsOf(text), expected);
    }
    AuthoredTables tables;
    tables.Read("1", "Content/TeaspoonConfig.txt");
    EXPECT_EQ(tables.Errors().size(), 1u) << "a file that no class stands for";
}

}  // namespace
}  // namespace Game
