// Who needs a source: everybody, or only readers of one language.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Languages {

inline constexpr std::string_view Texts = "Assets/Game/Localisation/", Legal = "Assets/Game/PrivacyPolicy/",
                                  Letters = "Font/Languages/", Projects = "Assets/Game/Dialogue/ScriptProject/",
                                  Stories = "Assets/Game/Dialogue/ScriptProject/Scripts/";

// "French" for "…/Localisation/French.txt" or "…/TheKey.fr.script"; empty when it belongs to no language.
std::string Of(std::string_view path);
// Each language is a download of its own; English is everybody's.
std::string DownloadOf(std::string_view address);
std::string StoryCode(std::string_view language);  // "fr"; "zh-TW"

// One language's stories stand in one file: each scene begins with "title: TheKey" and has only what is spoken.
struct Scene {
    std::string Name, Text;  // after empty lines, so that numbers of lines are the file's
};
std::vector<Scene> ScenesOf(std::string_view file);

}  // namespace Languages
