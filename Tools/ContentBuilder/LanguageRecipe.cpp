// The game's texts. Where a language lacks one, players read it in English; the builder says which are left to
// translate.

#include <map>
#include <set>

#include "Engine/Data/TextTree.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

// A language's texts may stand in several files, each of which begins with its name.
std::string LanguageOf(const Cooking& file) {
    for (const std::string& language : Game::Localization::AllLanguages())
        if (file.Stem().starts_with(language)) return language;
    return {};
}

const FolderRecipe g_texts("Assets/Game/Localisation/", [](std::vector<Cooking>& files) {
    std::map<std::string, std::set<std::string>> keys;
    std::vector<std::pair<Cooking*, std::string>> english;  // with the key
    for (Cooking& file : files) {
        file.Add({.Address = file.Path(), .Bytes = file.Source()});
        std::string language = LanguageOf(file);
        if (language.empty()) file.Fail(file.ErrorName() + ": must begin with the name of a language");
        TextTree texts = TextTree::Parse(file.Source(), file.ErrorName());
        for (const TextLine& line : texts.Lines()) {
            keys[language].insert(line.Word(0));
            if (language == "English") english.emplace_back(&file, line.Word(0));
        }
    }
    for (const auto& [language, known] : keys)
        for (const auto& [file, key] : english)
            if (!known.contains(key)) file->Notes.push_back(file->ErrorName() + ": " + language + " lacks " + key);
});

}  // namespace
