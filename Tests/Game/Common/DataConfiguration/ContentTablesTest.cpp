// The tables that the game is delivered with.

#include <filesystem>
#include <set>

#include "Engine/Data/Files.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

namespace fs = std::filesystem;

// Lists the .txt files directly in a folder whose names start with the given text; an empty one
// matches all. A directory is walked in no fixed order, so the sort keeps the order of reading,
// and with it the messages, the same everywhere.
std::vector<fs::path> FilesIn(const char* folder, std::string_view begin = "") {
    std::vector<fs::path> files;
    for (const auto& file : fs::directory_iterator(folder))
        if (file.path().extension() == ".txt" && file.path().filename().string().starts_with(begin))
            files.push_back(file.path());
    std::sort(files.begin(), files.end());
    return files;
}

class DeliveredTables : public SaveWorld {};

TEST_F(DeliveredTables, FitTogetherAndHaveTextsForAllTheirNames) {
    AuthoredTables tables;
    // All files are read before Check, because rows may name rows of tables that come later.
    for (const fs::path& file : FilesIn("Content/Assets/Game/Config")) tables.Read(*ReadFile(file), file);
    tables.Check();
    EXPECT_EQ(tables.Errors(), std::vector<std::string>{});

    std::set<std::string> texts;
    for (const fs::path& file : FilesIn("Content/Assets/Game/Localisation", "English")) {
        TextTree tree = TextTree::Load(file);
        // The first word of a line is the key of its text; the words after it don't matter here.
        for (const TextLine& line : tree.Lines()) texts.insert(line.Word(0));
    }
    for (const fs::path& file : FilesIn("Content/Assets/Game/Config")) {
        auto table = tables.Find(file.stem().stem().string());  // GuideConfig.Farm.txt has rows of GuideConfig
        // The tables have different row types, so the fields are found by name at run time: from
        // the table to its list of entries, and from there to the type of one row. Each table
        // needs a field called Entries for this.
        const Field& entries = *table->GetType().FindField("Entries");
        const auto& rows = static_cast<const ListType&>(entries.GetType());
        const auto& row = static_cast<const RecordType&>(*rows.Element);
        for (const char* name : {"TextId", "DescriptionId", "TalkTextId"}) {
            const Field* field = row.FindField(name);
            // A row type without this field gives null, which ends the loop before the first row.
            for (size_t i = 0; field && i < table->Count(); ++i) {
                // The cast isn't checked, so a field with one of these three names must be a
                // std::string in each row type.
                const auto& key = *static_cast<const std::string*>(field->In(rows.At(entries.In(table->Self()), i)));
                // An empty key means that the row has no such text, and passes.
                EXPECT_TRUE(key.empty() || texts.contains(key)) << file << " names the text " << key;
            }
        }
    }
}

}  // namespace
}  // namespace Game
