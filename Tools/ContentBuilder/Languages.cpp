/*
 * Decides from a source's path alone which language it belongs to, and takes apart the two formats
 * that hold many texts in one file. The folder is looked at first, because each kind of source
 * names its language differently: by a number, by the beginning of the file name or by a code
 * before the ending. An empty language means that everybody needs the source. TextsIn and ScenesOf
 * keep track of where things stand, so that mistakes found later can name the right line.
 */
#include "Tools/ContentBuilder/Languages.h"

#include <algorithm>

#include "Engine/Core/Fields.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Utilities/Localization.h"

using Game::Localization::AllLanguages;

// Only the first two letters become small: "ZH-TW" gives "zh-TW". The code must have at least two
// characters, or substr(2) throws.
std::string Languages::StoryCode(std::string_view language) {
    const std::string code = Game::Localization::CodeOf(language);
    return Engine::ToLower(code.substr(0, 2)) + code.substr(2);
}

std::string Languages::Of(std::string_view path) {
    const std::string_view name = path.substr(path.rfind('/') + 1);
    if (path.starts_with(Legal)) {
        // Takes what is between "_" and ".": in "PrivacyPolicy_1.txt" these are at 13 and 15,
        // which leaves the one character "1".
        const auto number = Engine::ReadInt(name.substr(name.find('_') + 1, name.find('.') - name.find('_') - 1));
        return number ? Engine::EnumName(static_cast<Game::LanguageType>(*number)) : "";
    }
    for (const std::string& language : AllLanguages()) {
        if ((path.starts_with(Texts) || path.starts_with(Letters)) && name.starts_with(language)) return language;
        if (path.starts_with(Stories) &&
            (name == language + ".script" || name.ends_with("." + StoryCode(language) + ".script")))
            return language;
    }
    // A story without a language in its name is the English original.
    return path.starts_with(Stories) ? "English" : "";
}

std::string Languages::Quoted(std::string_view text) {
    std::string quoted = "\"";
    for (char c : text) {
        // The backslash goes before the character, which the next line adds. Line breaks become
        // "\n" in letters, so that a text stays on one line of its file.
        if (c == '"' || c == '\\') quoted += '\\';
        c == '\n' ? quoted += "\\n" : quoted += c;
    }
    return quoted + "\"";
}

std::vector<Languages::Text> Languages::TextsIn(const Engine::TextTree& file) {
    std::vector<Text> texts;
    for (const Engine::TextLine& line : file.Lines()) {
        if (line.Words.size() != 2 || !line.Pairs.empty()) {
            line.Report("write a key and its English text in quotes");
            // The translations below a line that can't be read are skipped with it.
            continue;
        }
        // Repetitions are looked for from here on only, since other keys have the same languages.
        // Of two texts in one language the first stays.
        const size_t first = texts.size();
        texts.push_back({line.Word(0), "English", line.Word(1), line});
        for (const Engine::TextLine& other : line.Children) {
            const std::string& language = other.Word(0);
            if (other.Words.size() != 2 || !other.Pairs.empty() || !other.Children.empty() || language == "English" ||
                !std::ranges::count(AllLanguages(), language))
                other.Report("write a language and its text in quotes");
            else if (std::any_of(texts.begin() + static_cast<ptrdiff_t>(first), texts.end(),
                                 [&](const Text& text) { return text.Language == language; }))
                other.Report(line.Word(0) + " is written twice in " + language);
            else
                texts.push_back({line.Word(0), language, other.Word(1), other});
        }
    }
    return texts;
}

std::string Languages::PartFor(std::string_view language, std::string_view path, const std::string& source) {
    if (!path.starts_with(Texts)) {
        const std::string own = Of(path);
        // What belongs to nobody in particular counts as English, so that it is told once and not
        // for every language.
        return own == language || (own.empty() && language == "English") ? source : "";
    }
    std::string part;
    for (const Text& text : TextsIn(Engine::TextTree::Parse(source, path)))
        if (text.Language == language) part += text.Words + "\n";
    return part;
}

std::string Languages::DownloadOf(std::string_view address) {
    std::string language = Of(address);
    // A language's folder in the script project decides over the file's name.
    for (const std::string& each : AllLanguages())
        if (address.starts_with(std::string(Projects) + each + "/")) language = each;
    return language.empty() || language == "English" ? "" : "Language_" + language;
}

std::vector<Languages::Scene> Languages::ScenesOf(std::string_view file) {
    std::vector<Scene> scenes;
    size_t number = 0;
    while (!file.empty()) {
        const std::string_view line = file.substr(0, file.find('\n'));
        // The empty lines stand for what is above the title: on the third line, number is 2 and
        // the text begins with two of them. Lines before the first title belong to no scene and
        // are dropped.
        if (line.starts_with("title:"))
            scenes.push_back({std::string(Engine::Trim(line.substr(6))), std::string(number, '\n')});
        if (!scenes.empty()) scenes.back().Text.append(line) += '\n';
        // The last line may have no line break; without min, remove_prefix would go one past the
        // end.
        file.remove_prefix(std::min(line.size() + 1, file.size()));
        ++number;
    }
    return scenes;
}
