/*
 * Keeps the texts of all languages in one store, together with the name of the current language.
 * LoadTexts only queues a reader; the first search in that language runs the queue and fills the
 * map, and Find turns to English when the current language lacks the key. SetLanguage refuses a
 * language for which nothing was loaded, English excepted, so loading comes first. The end of a
 * session drops the texts but keeps the current language.
 */
#include "Game/Common/Utilities/Localization.h"

#include <map>
#include <utility>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Plural.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Text/SpareLetters.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {
namespace {

struct KnownLanguage {
    const char *Name, *Code;
    // Strings rather than single characters, because Blank takes two bytes in UTF-8. Rows that
    // leave them out write numbers as English does.
    const char *Point = ".", *Thousands = ",";
    bool IsOneBelowTwo = false;
};
constexpr const char* Blank = "\u00A0";  // a blank at which no line ends
// English must stay the second row: Facts falls back on it by its index.
constexpr KnownLanguage Known[] = {
    {"Chinese", "ZH"},
    {"English", "EN"},
    {"Spanish", "ES", ",", "."},
    {"French", "FR", ",", Blank, true},
    {"German", "DE", ",", "."},
    {"Japanese", "JA"},
    {"Korean", "KO"},
    {"Portuguese", "PT", ",", ".", true},
    {"Russian", "RU", ",", Blank},
    {"Italian", "IT", ",", "."},
    {"TraditionalChinese", "ZH-TW"},
};
const KnownLanguage& Facts(std::string_view name) {
    for (const KnownLanguage& each : Known)
        if (name == each.Name) return each;
    return Known[1];
}

// Few players ever see more than one language, so a file is read when its language is first needed.
struct Language {
    std::vector<std::function<std::string()>> Unread;
    // The transparent comparison lets a string_view be looked up without making a string of it.
    std::map<std::string, std::string, std::less<>> Texts;
};
struct Store {
    std::map<std::string, Language, std::less<>> Languages;
    std::string Current = "English";
};
Store& TheStore() {
    // Made at the first call, so code that runs during static initialization can use it already.
    static Store store;
    return store;
}

// The next start brings them all again.
REGISTER(SessionEnd{[] { TheStore().Languages.clear(); }});

// The value itself is of no use; computing it hooks the translator in during static
// initialization.
[[maybe_unused]] const bool g_windowsAsk = [] {
    UIText::SetTranslator(StringUtils::GetLocalizedText);
    return true;
}();

void ReadInto(Language& language, const std::string& text, const std::string& file) {
    TextTree tree = TextTree::Parse(text, file);
    for (const TextLine& line : tree.Lines()) {
        // Only a line of exactly two words counts. Others are reported and passed over, and the
        // rest of the file is still read.
        if (line.Words.size() == 2 && line.Pairs.empty() && line.Children.empty())
            language.Texts.insert_or_assign(line.Word(0), line.Word(1));
        else
            line.Report("write a key and its text in quotes");
    }
    tree.LogErrors();
}

}  // namespace

void Localization::LoadTexts(std::string_view language, std::string text) {
    LoadTexts(language, [text = std::move(text)] { return text; });
}
void Localization::LoadTexts(std::string_view language, std::function<std::string()> read) {
    // The language exists from here on, so HasLanguage is true before anything has been read.
    TheStore().Languages[std::string(language)].Unread.push_back(std::move(read));
    if (language == CurrentLanguage()) UIText::LanguageChanged();
}

bool Localization::HasLanguage(std::string_view language) {
    return TheStore().Languages.contains(language);
}

bool Localization::SetLanguage(std::string_view language) {
    if (language != "English" && !HasLanguage(language)) return false;
    TheStore().Current = language;
    Plural::SetOneBelowTwo(Facts(language).IsOneBelowTwo);
    // The function owns its copy of the address, as the view of the name may be gone when it is
    // called. For "Korean" that is "Font/Languages/Korean.otf"; a language without such a font
    // gives null.
    SpareLetters::SetOfLanguage([address = Format("Font/Languages/{0}.otf", language)]() -> std::shared_ptr<Font> {
        AssetPackage& content = AssetPackage::Default();
        return content.Has(address) ? content.LoadNow<Font>(address) : nullptr;
    });
    // Comes last, so that whoever asks for texts in answer meets the new language and plural rule.
    UIText::LanguageChanged();
    return true;
}

const std::string& Localization::CurrentLanguage() {
    return TheStore().Current;
}

std::string Localization::CodeOf(std::string_view language) {
    return Facts(language).Code;
}

std::string Localization::NumberText(const FormatArgument& number, std::string_view form) {
    const KnownLanguage& language = Facts(CurrentLanguage());
    std::string text;
    // One pass over the original characters, so a mark that was just put in isn't swapped back:
    // "1,234.5" becomes "1.234,5" in German.
    for (char c : number.ToText(form)) {
        if (c == '.' || c == ',')
            text += c == '.' ? language.Point : language.Thousands;
        else
            text += c;
    }
    return text;
}

const std::vector<std::string>& Localization::AllLanguages() {
    static const std::vector<std::string> all = [] {
        std::vector<std::string> names;
        for (const KnownLanguage& each : Known) names.emplace_back(each.Name);
        return names;
    }();
    return all;
}

std::string Localization::AddressOf(std::string_view language) {
    return "Assets/Game/Localisation/" + std::string(language) + ".txt";
}

static const std::string* FindIn(std::string_view name, std::string_view key) {
    auto found = TheStore().Languages.find(name);
    // A search must not create the language as [] would, or HasLanguage would become true for it.
    if (found == TheStore().Languages.end()) return nullptr;
    Language& language = found->second;
    // The queue is emptied before the readers run, so each runs once, and one that loads further
    // texts doesn't disturb this loop. They run in the order of loading, which lets the newest
    // text of a key win.
    for (const auto& read : std::exchange(language.Unread, {})) ReadInto(language, read(), Localization::AddressOf(name));
    auto text = language.Texts.find(key);
    return text == language.Texts.end() ? nullptr : &text->second;
}

const std::string* Localization::Find(std::string_view key) {
    const std::string* text = FindIn(CurrentLanguage(), key);
    return text ? text : FindIn("English", key);
}

}  // namespace Game
