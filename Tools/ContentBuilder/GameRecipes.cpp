// The kinds of sources that only the game knows.

#include <set>

#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Tools/ContentBuilder/Recipe.h"

namespace {

// A row may refer to any other table, so they are read and checked together.
const FolderRecipe g_tables("Assets/Game/Config/", [](std::vector<Cooking>& files) {
    Game::AuthoredTables tables;
    for (const Cooking& file : files) tables.Read(file.Source(), file.ErrorName());
    tables.Check();
    for (std::string& error : tables.Errors()) files.front().Fail(std::move(error));
    std::set<std::string> packed;
    for (Cooking& file : files) {
        std::string table = file.Stem().substr(0, file.Stem().find('.'));  // its rows may stand in several files
        if (tables.Find(table) && packed.insert(table).second)
            file.Add(
                {.Address = file.Folder() + table + ".txt", .Bytes = Game::AuthoredTables::Pack(*tables.Find(table))});
    }
});

}  // namespace
