/*
 * Collects each text in all languages that have it and picks the one for a reader. ReadAllWords
 * reads a text file beside the program, and ReadWords joins each of its lines with what
 * TranslationsOf finds in the translation files. LanguageFor turns a browser's wish into a code,
 * with which In then gets the line.
 */
#include "GameServer/Translations.h"

#include <algorithm>
#include <filesystem>

#include "Engine/Data/Utf8.h"
#include "Game/Common/Utilities/Localization.h"
#include "GameServer/Service.h"

namespace GameServer {

Words TranslationsOf(const std::string& heading, const std::string& name) {
    using namespace Game::Localization;
    // Read once, at the first call, so a changed file counts only after a restart. A language
    // without a file is left out.
    static const std::map<std::string, Engine::TextTree> files = [] {
        std::map<std::string, Engine::TextTree> read;
        for (const std::string& language : AllLanguages())
            if (const std::string path = BesideProgram("Translations." + language + ".txt"); std::filesystem::exists(path))
                read.emplace(CodeOf(language), Engine::TextTree::Load(path)).first->second.LogErrors();
        return read;
    }();
    Words found;
    for (const auto& [code, file] : files)
        for (const Engine::TextLine& section : file.Lines())
            if (const Engine::TextLine* line = section.Is(heading) ? section.Child(name) : nullptr) found[code] = *line;
    return found;
}

Words ReadWords(const Engine::TextLine& line, const char* heading) {
    Words words = TranslationsOf(heading, line.Word(0));
    // These come second and replace what a translation file says for the same language.
    for (const Engine::TextLine& child : line.Children) words[child.Word(0)] = child;
    if (!words.contains("EN")) line.Report("everybody may read it, so it must be written in English (EN), too");
    return words;
}
// Words that lack the language must have "EN", or at() throws. The result lives only as long as
// the words.
const Engine::TextLine& In(const std::string& language, const Words& words) {
    auto found = words.find(language);
    return found == words.end() ? words.at("EN") : found->second;
}

// The order decides; weights such as q=0.9 are cut off unread. "de-AT,en" is tried as "DE", then
// as "EN".
std::string LanguageFor(std::string_view wanted, const Words& words) {
    while (!wanted.empty()) {
        const size_t end = std::min(wanted.find(','), wanted.size());
        const std::string name = Engine::ToUpper(Engine::Trim(wanted.substr(0, std::min(wanted.find(';'), end))));
        wanted.remove_prefix(std::min(end + 1, wanted.size()));
        // Traditional Chinese has a code of its own: "zh-HK" becomes "ZH-TW", but "zh-CN" becomes
        // "ZH".
        const bool isTraditional = name.starts_with("ZH-TW") || name.starts_with("ZH-HK") || name.starts_with("ZH-HANT");
        const std::string code = isTraditional ? "ZH-TW" : name.substr(0, name.find('-'));
        if (words.contains(code)) return code;
    }
    return "EN";
}

std::map<std::string, Words> ReadAllWords(const char* heading) {
    std::map<std::string, Words> read;
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram(std::string(heading) + ".txt"));
    for (const Engine::TextLine& line : tree.Lines()) read[line.Word(0)] = ReadWords(line, heading);
    tree.LogErrors();
    return read;
}

}  // namespace GameServer
