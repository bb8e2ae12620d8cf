#include "Game/Common/Utilities/Localization.h"

#include <map>

#include "Engine/Data/TextTree.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {
namespace {

constexpr std::pair<const char*, const char*> Codes[] = {
    {"Chinese", "ZH"},
    {"English", "EN"},
    {"Spanish", "ES"},
    {"French", "FR"},
    {"German", "DE"},
    {"Japanese", "JA"},
    {"Korean", "KO"},
    {"Portuguese", "PT"},
    {"Russian", "RU"},
    {"Italian", "IT"},
    {"TraditionalChinese", "ZH-TW"},
};

using Texts = std::map<std::string, std::string, std::less<>>;
struct Store {
    std::map<std::string, Texts, std::less<>> Languages;
    std::string Current = "English";
};
Store& TheStore() {
    static Store store;
    return store;
}

[[maybe_unused]] const bool g_windowsAsk = [] {
    UIText::SetTranslator(StringUtils::GetLocalizedText);
    return true;
}();

}  // namespace

void Localization::LoadTexts(std::string_view language, std::string_view text) {
    Texts& texts = TheStore().Languages[std::string(language)];
    TextTree tree = TextTree::Parse(text, AddressOf(language));
    for (const TextLine& line : tree.Lines()) {
        if (line.Words.size() == 2 && line.Pairs.empty() && line.Children.empty())
            texts.insert_or_assign(line.Word(0), line.Word(1));
        else
            line.Report("write a key and its text in quotes");
    }
    tree.LogErrors();
    if (language == CurrentLanguage()) UIText::LanguageChanged();
}

bool Localization::HasLanguage(std::string_view language) {
    return TheStore().Languages.contains(language);
}

bool Localization::SetLanguage(std::string_view language) {
    if (!HasLanguage(language)) return false;
    TheStore().Current = language;
    UIText::LanguageChanged();
    return true;
}

const std::string& Localization::CurrentLanguage() {
    return TheStore().Current;
}

std::string Localization::CodeOf(std::string_view language) {
    for (const auto& [name, code] : Codes)
        if (language == name) return code;
    return "EN";
}

const std::vector<std::string>& Localization::AllLanguages() {
    static const std::vector<std::string> all = [] {
        std::vector<std::string> names;
        for (const auto& [name, code] : Codes) names.emplace_back(name);
        return names;
    }();
    return all;
}

std::string Localization::AddressOf(std::string_view language) {
    return "Assets/Game/Localisation/" + std::string(language) + ".txt";
}

const std::string* Localization::Find(std::string_view key) {
    auto texts = TheStore().Languages.find(CurrentLanguage());
    if (texts == TheStore().Languages.end()) return nullptr;
    auto text = texts->second.find(key);
    return text == texts->second.end() ? nullptr : &text->second;
}

}  // namespace Game
