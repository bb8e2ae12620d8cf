// The game's texts. Where a language lacks one, players read it in English.

#include <map>

#include "Engine/Data/TextTree.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

static const FolderRecipe g_texts(Languages::Texts, [](std::vector<Cooking>& files) {
    std::map<std::string, std::map<std::string, std::string>> keys;  // of each language, with their places
    for (Cooking& file : files) {
        file.Add({.Address = file.Path(), .Bytes = file.Source()});
        const std::string language = Languages::Of(file.Path());
        if (language.empty()) file.Fail(file.ErrorName() + ": must begin with the name of a language");
        TextTree texts = TextTree::Parse(file.Source(), file.ErrorName());
        for (const TextLine& line : texts.Lines()) {
            auto [first, isNew] = keys[language].emplace(line.Word(0), line.Place());
            if (!isNew) line.Report(line.Word(0) + " stands in " + first->second + ", too");
            if (line.Words.size() != 2 || !line.Pairs.empty() || !line.Children.empty())
                line.Report("write a key and its text in quotes");
        }
        for (const std::string& error : texts.Errors()) file.Fail(error);
    }
});
