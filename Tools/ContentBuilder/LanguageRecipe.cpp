// The game's texts: features' files hold them in all languages, players read one of them. Where a language lacks a text,
// they read it in English.

#include <map>

#include "Engine/Data/TextTree.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

static const FolderRecipe g_texts(Languages::Texts, [](std::vector<Cooking>& files) {
    std::map<std::string, std::string> places;  // of keys
    std::map<std::string, std::string> languages;
    for (Cooking& file : files) {
        TextTree tree = TextTree::Parse(file.Source(), file.ErrorName());
        for (const Languages::Text& text : Languages::TextsIn(tree)) {
            if (text.Language == "English") {
                auto [first, isNew] = places.emplace(text.Key, text.Line.Place());
                if (!isNew) text.Line.Report(text.Key + " stands in " + first->second + ", too");
            }
            languages[text.Language] += Languages::Quoted(text.Key) + " " + Languages::Quoted(text.Words) + "\n";
        }
        for (const std::string& error : tree.Errors()) file.Fail(error);
    }
    for (auto& [language, texts] : languages)
        files.front().Add({.Address = Game::Localization::AddressOf(language), .Bytes = std::move(texts)});
});
