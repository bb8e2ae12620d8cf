// Two buttons beside one another never say the same: a question whose "Yes" and "No" were translated alike can't be answered.

#include <filesystem>
#include <map>
#include <set>

#include "Engine/Animation/Keys.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Tools/ContentBuilder/ContentCheck.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

class ButtonsCheck {
public:
    void ReadTexts() {
        for (const std::string& path : SourcesIn(".")) {
            if (!path.starts_with(Languages::Texts) || !path.ends_with(".txt")) continue;
            const TextTree file = TextTree::Parse(ReadFile(path).value_or(""), "Content/" + path);
            for (const Languages::Text& text : Languages::TextsIn(file))
                _texts[text.Key][text.Language] = {text.Words, text.Line.Place()};
        }
    }

    void CheckLayouts() {
        for (const std::string& path : SourcesIn(".")) {
            if (!path.ends_with(".ui")) continue;
            const TextTree layout = TextTree::Parse(ReadFile(path).value_or(""), "Content/" + path);
            for (const TextLine& line : layout.Lines()) CheckBelow(line);
        }
    }

    // The common dialog gets its titles from code: the confirming one first.
    void CheckCode(const std::filesystem::path& folder) {
        std::error_code none;
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder, none)) {
            if (file.path().extension() != ".cpp") continue;
            std::string confirm;
            const std::string code = ReadFile(file.path().string()).value_or("");
            for (std::string_view line : SplitAt(code, '\n')) {
                if (line.find("ConfirmButtonTitle = ") != line.npos) confirm = KeyIn(line);
                if (line.find("QuitButtonTitle = ") == line.npos) continue;
                Compare(confirm.empty() ? "BUTTON_OK" : confirm, KeyIn(line));
                confirm.clear();
            }
        }
    }

    std::set<std::string> Mistakes;  // each pair once, however many windows have it

private:
    static std::string KeyIn(std::string_view line) {
        const size_t open = line.find('"'), end = line.find('"', open + 1);
        return end == line.npos ? "" : std::string(line.substr(open + 1, end - open - 1));
    }

    void CheckBelow(const TextLine& line) {
        std::vector<std::string> keys;
        for (const TextLine& child : line.Children) {
            if (child.Word(0).starts_with("button"))
                for (const TextLine::Pair& pair : child.Pairs)
                    if (pair.Key == "key") keys.push_back(pair.Value);
            CheckBelow(child);
        }
        for (size_t i = 0; i < keys.size(); ++i)
            for (size_t j = 0; j < i; ++j) Compare(keys[j], keys[i]);
    }

    void Compare(const std::string& one, const std::string& other) {
        auto first = _texts.find(one), second = _texts.find(other);
        if (first == _texts.end() || second == _texts.end() || one == other) return;
        if (first->second["English"].Words == second->second["English"].Words) return;  // never shown together
        for (const auto& [language, text] : first->second)
            if (auto same = second->second.find(language); same != second->second.end() && same->second.Words == text.Words)
                Mistakes.insert(same->second.Place + ": " + other + " says the same as " + one + ", a button beside it");
    }

    struct Text {
        std::string Words, Place;
    };
    std::map<std::string, std::map<std::string, Text>> _texts;  // by key and language
};

const ContentCheck::Rule g_buttons([](const ContentCheck&, std::vector<std::string>& mistakes) {
    ButtonsCheck check;
    check.ReadTexts();
    check.CheckLayouts();
    check.CheckCode("../Game");
    mistakes.insert(mistakes.end(), check.Mistakes.begin(), check.Mistakes.end());
});

}  // namespace
