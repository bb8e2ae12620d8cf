// The licences of what others have made, from the texts that Debian's packages bring:
//
//     FreeType package=libfreetype-dev carries=freetype
//
// makes Licences/FreeType.txt; Licences.txt lists all of them. Scripts/licences finds what no line carries.

#include <regex>
#include <set>
#include <sstream>

#include "Engine/Data/TextTree.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

// Who made it and what he allows, without the long lists of files.
std::string WithoutFiles(const std::string& text) {
    if (!text.starts_with("Format:")) return text;
    static const std::regex files(R"((^|\n)(Format|Files|Files-Excluded):.*(\n[ \t].*)*)");
    return std::regex_replace(text, files, "");
}

// Long lines go on in the next one, so that the screen breaks them; but a new field or a year begins something else.
std::string Flowing(const std::string& text) {
    constexpr size_t Full = 58;
    static const std::regex beginning(R"(^(\d|[A-Z][a-z-]+:))");
    std::string result;
    size_t lastLength = 0;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        size_t start = line.find_first_not_of(" \t\r\f");
        std::string words = start == std::string::npos ? "" : line.substr(start);
        if (words == ".") words.clear();
        if (words.empty() && (result.empty() || result.ends_with("\n"))) continue;
        bool goesOn = !words.empty() && lastLength >= Full && !std::regex_search(words, beginning);
        if (!result.empty()) result += goesOn ? ' ' : '\n';
        result += words;
        lastLength = words.size();
    }
    return result;
}

const Recipe g_licences(".licences", [](Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    const std::string folder = cooking.Folder() + cooking.Stem();
    std::string names;
    std::set<std::string> common;  // licences that the texts only refer to
    auto add = [&](const std::string& name, const std::string& text) {
        names += (names.empty() ? "" : "\n") + name;
        cooking.Add({.Address = folder + "/" + name + ".txt", .Bytes = Flowing(text)});
    };
    for (const TextLine& line : tree.Lines()) {
        const std::string file = "/usr/share/doc/" + line["package"].AsText() + "/copyright";
        std::optional<std::string> text = cooking.ReadFile(file);
        if (!text) {
            line.Report("there is no licence " + file + "; install the package, or name the one that has it");
            continue;
        }
        static const std::regex reference("/usr/share/common-licenses/([A-Za-z0-9.-]*[A-Za-z0-9])");
        for (std::sregex_iterator at(text->begin(), text->end(), reference), end; at != end; ++at) common.insert(at->str(1));
        add(line.Word(0), WithoutFiles(*text));
    }
    for (const std::string& name : common)
        if (auto text = cooking.ReadFile("/usr/share/common-licenses/" + name)) add(name, *text);
    cooking.Add({.Address = folder + ".txt", .Bytes = names});
    for (const std::string& error : tree.Errors()) cooking.Fail(error);
});

}  // namespace
