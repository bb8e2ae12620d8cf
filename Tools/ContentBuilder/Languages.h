// Who needs a source: everybody, or only readers of one language.
//
// The game's own texts stand in one file for each feature, each text in all languages:
//
//     SOUP_READY "The soup is ready"
//         German "Die Suppe ist fertig"
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Data/TextTree.h"

namespace Languages {

inline constexpr std::string_view Texts = "Assets/Game/Localisation/", Legal = "Assets/Game/PrivacyPolicy/",
                                  Letters = "Font/Languages/", Projects = "Assets/Game/Dialogue/ScriptProject/",
                                  Stories = "Assets/Game/Dialogue/ScriptProject/Scripts/";

// "French" for the address "…/Localisation/French.txt" or "…/TheKey.fr.script"; empty when it belongs to no language.
std::string Of(std::string_view path);
// What a source says in a language: all of it or nothing, but for the game's texts, which have words for everybody.
std::string PartFor(std::string_view language, std::string_view path, const std::string& source);
// Each language is a download of its own; English is everybody's.
std::string DownloadOf(std::string_view address);
std::string StoryCode(std::string_view language);  // "fr"; "zh-TW"

// A text of the game in one language.
struct Text {
    std::string Key, Language, Words;
    Engine::TextLine Line;  // where it stands
};
std::vector<Text> TextsIn(const Engine::TextTree& file);  // English first; what is written wrongly is reported there
std::string Quoted(std::string_view text);  // as sources write it

// One language's stories stand in one file: each scene begins with "title: TheKey" and has only what is spoken.
struct Scene {
    std::string Name, Text;  // after empty lines, so that numbers of lines are the file's
};
std::vector<Scene> ScenesOf(std::string_view file);

}  // namespace Languages
