// The kinds of sources that only the game knows.

#include <set>

#include "Engine/Data/Json.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Restaurant/Customer/GuestLooks.h"
#include "Tools/ContentBuilder/KitchenDress.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"
#include "Tools/ContentBuilder/RestaurantRows.h"

using namespace Engine;

namespace {

// Names and descriptions that no text in English stands for, each with the row that wants it.
void CheckTexts(std::vector<Cooking>& files, const Game::AuthoredTables& tables) {
    if (files.empty()) return;
    std::set<std::string> texts;
    for (const std::string& path : files.front().Sources()) {
        if (!path.starts_with(Languages::Texts)) continue;
        TextTree tree = TextTree::Parse(files.front().ReadFile(path).value_or(""), path);
        for (const TextLine& line : tree.Lines()) texts.insert(line.Word(0));
    }
    if (texts.empty()) return;
    for (Cooking& file : files) {
        for (const Game::AuthoredTables::Part& part : Game::AuthoredTables::Split(file.Source(), file.Path())) {
            auto table = tables.Find(part.Table);
            if (!table) continue;
            TextTree tree = TextTree::Parse(part.Text, file.ErrorName());
            for (const TextLine& line : tree.Lines()) {
                const Game::DataEntry* row = table->Query(ReadInt(line.Word(0)).value_or(0));
                for (const char* name : {"TextId", "DescriptionId", "TalkTextId"}) {
                    const Field* field = row ? row->GetType().FindField(name) : nullptr;
                    if (!field) continue;
                    const std::string& key =
                        *static_cast<const std::string*>(field->In(static_cast<const Reflected*>(row)->Self()));
                    if (!key.empty() && !texts.contains(key))
                        file.Fail(line.Place() + ": " + line.Word(0) + " names the text " + key +
                                  ", which no file in Localisation has");
                }
            }
        }
    }
}

// What guests may look like. It stays a text, since the game puts its people together while they come.
const Recipe g_people(".people", [](Cooking& cooking) {
    for (std::string& mistake : Game::GuestLooks::Mistakes(cooking.Source(), cooking.ErrorName()))
        cooking.Fail(std::move(mistake));
    cooking.Add({.Address = cooking.Path(), .Bytes = cooking.Source()});
});

const Recipe g_json(".json", [](Cooking& cooking) {
    std::string error;
    if (!Json::TryParse(cooking.Source(), &error)) cooking.Fail(cooking.ErrorName() + ": can't be read: " + error);
    cooking.Add({.Address = cooking.Path(), .Bytes = cooking.Source()});
});

// A row may refer to any other table, so they are read and checked together.
const FolderRecipe g_tables("Assets/Game/Config/", [](std::vector<Cooking>& files) {
    Game::AuthoredTables tables;
    for (const Cooking& file : files) tables.Read(file.Source(), file.ErrorName());
    RestaurantRows::Complete(tables);
    tables.Check();
    RestaurantRows::Finish(tables);
    if (files.empty()) return;
    KitchenDress::AddRows(files.front(), tables);
    for (std::string& error : tables.Errors()) files.front().Fail(std::move(error));
    CheckTexts(files, tables);
    std::set<std::string> packed;  // a table's rows may stand in several files
    for (Cooking& file : files)
        for (const Game::AuthoredTables::Part& part : Game::AuthoredTables::Split(file.Source(), file.Path()))
            if (auto table = tables.Find(part.Table); table && packed.insert(part.Table).second)
                file.Add({.Address = "Assets/Game/Config/" + part.Table + ".txt",
                          .Bytes = Game::AuthoredTables::Pack(*table)});
});

}  // namespace
