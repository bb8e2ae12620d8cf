// The game's texts. Where a language lacks one, players read it in English; the builder says which are left to
// translate. Names may stay as they are in all languages.

#include <map>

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
    std::map<std::string, std::map<std::string, std::string>> keys;  // of each language, with their places
    std::vector<std::pair<Cooking*, std::string>> english;  // with the key
    for (Cooking& file : files) {
        file.Add({.Address = file.Path(), .Bytes = file.Source()});
        std::string language = LanguageOf(file);
        if (language.empty()) file.Fail(file.ErrorName() + ": must begin with the name of a language");
        TextTree texts = TextTree::Parse(file.Source(), file.ErrorName());
        for (const TextLine& line : texts.Lines()) {
            auto [first, isNew] = keys[language].emplace(line.Word(0), line.Place());
            if (!isNew) line.Report(line.Word(0) + " stands in " + first->second + ", too");
            if (language == "English" && file.Stem() != "EnglishNames") english.emplace_back(&file, line.Word(0));
        }
        for (const std::string& error : texts.Errors()) file.Fail(error);
    }
    for (const auto& [language, known] : keys)
        for (const auto& [file, key] : english)
            if (!known.contains(key)) file->Notes.push_back(file->ErrorName() + ": " + language + " lacks " + key);
});

}  // namespace
