// The kinds of sources that only the game knows.

#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Tools/ContentBuilder/Recipe.h"

namespace {

// A row may refer to any other table, so they are read and checked together.
const FolderRecipe g_tables("Assets/Game/Config/", [](std::vector<Cooking>& files) {
    Game::AuthoredTables tables;
    for (const Cooking& file : files) tables.Read(file.Source(), file.ErrorName());
    tables.Check();
    for (std::string& error : tables.Errors()) files.front().Fail(std::move(error));
    for (Cooking& file : files) {
        if (auto table = tables.Find(file.Stem()))
            file.Add({.Address = file.Path(), .Bytes = Game::AuthoredTables::Pack(*table)});
    }
});

}  // namespace
