// What the game's code and layouts name: packages and what lies in them, files, texts, motions. Whoever misspells one hears of it
// here, not from a player who looks at an empty place. A name that code puts together counts as far as it is written.
// Where a whole package or folder is missing, or no skeleton at all can move so, its feature isn't built yet: that is
// only noted.

#include <array>
#include <filesystem>
#include <set>

#include "Engine/Animation/Keys.h"
#include "Engine/Animation/SkeletonData.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Tools/ContentBuilder/ContentCheck.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

// Before is a view into the code given to LiteralsOf, so a Literal must not outlive that string.
// Text is a copy of its own and ends where the first '{' stood.
struct Literal {
    std::string Text;
    std::string_view Before;  // of the line
    int Line;
    bool IsWhole;  // nothing is added to it
};

std::vector<Literal> LiteralsOf(std::string_view code) {
    std::vector<Literal> literals;
    int number = 0;
    for (std::string_view line : SplitAt(code, '\n')) {
        ++number;
        for (size_t at = 0; at < line.size(); ++at) {
            if (line.substr(at).starts_with("//")) break;
            // Jumps to the closing quote of a character literal, two places on for 'x' and three
            // for an escaped one. Without this the quote in '"' would open a string that isn't
            // there.
            if (line[at] == '\'') at += line.substr(at + 1).starts_with('\\') ? 3 : 2;
            if (at >= line.size() || line[at] != '"') continue;
            size_t end = at + 1;
            while (end < line.size() && line[end] != '"') end += line[end] == '\\' ? 2 : 1;
            // An unclosed quote, or a backslash as the last character, can leave end beyond the
            // line, hence the std::min here and below. Escapes stay as they are written.
            std::string text(line.substr(at + 1, std::min(end, line.size()) - at - 1));
            std::string_view after = Trim(line.substr(std::min(end + 1, line.size())));
            const size_t gap = text.find('{');
            // A literal counts as only the start of a name if a '{' cuts it, a '+' follows it or
            // it ends in '_'. Such a start is later compared as a prefix, a whole one exactly.
            const bool isWhole = gap == text.npos && !after.starts_with('+') && !text.ends_with('_');
            literals.push_back({text.substr(0, gap), line.substr(0, at), number, isWhole});
            at = end;
        }
    }
    return literals;
}

class NamesCheck {
public:
    // Word 0 of a line is the key and word 1 its text. Only the English files are read, so a key
    // that exists in another language alone counts as missing.
    NamesCheck(const ContentCheck& content, std::vector<std::string>& mistakes)
        : _content(content), _mistakes(mistakes) {
        for (const std::string& address : content.AddressesThatEndWith(".txt")) {
            if (!address.starts_with("Assets/Game/Localisation/English")) continue;
            TextTree texts = TextTree::Parse(content.BytesOf(address), address);
            for (const TextLine& line : texts.Lines()) {
                _texts.insert(line.Word(0));
                if (line.Word(1).find("{0}") != std::string::npos) _gaps.insert(line.Word(0));
            }
        }
    }

    // Gathers the literals of all sources below the folder and gives each at most one report, from
    // the first branch that fits. A folder that can't be opened yields no files and so no reports.
    void CheckCode(const std::filesystem::path& folder) {
        std::vector<std::tuple<std::string, std::string, std::string>> events;  // folder, place and name
        std::error_code none;
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder, none)) {
            const std::string extension = file.path().extension();
            if (extension != ".cpp" && extension != ".h") continue;
            const std::string place = file.path().lexically_relative(folder.parent_path()).string();
            const std::string code = ReadFile(file.path().string()).value_or("");
            if (code.find("REGISTER(GameActivity{") != code.npos) _eventFolders.insert(file.path().parent_path());
            for (const Literal& literal : LiteralsOf(code)) {
                std::string start = place + ":" + std::to_string(literal.Line) + ": ";
                _said.insert(literal.Text.substr(literal.Text.rfind('/') + 1));
                if (literal.Before.ends_with("ActivityName = "))
                    events.emplace_back(file.path().parent_path(), start, literal.Text);
                // This branch has to come first: MistakeIn dereferences what ItemsOf returns, so a
                // package that isn't there must never get that far.
                if (std::string package = PackageOf(literal.Text); !package.empty() && !_content.ItemsOf(package)) {
                    // A source that itself contains the line "package Name" describes that package
                    // in its own text, so its absence from the content isn't worth a note.
                    const bool isWrittenHere = code.find("package " + package + "\n") != code.npos;
                    if (!isWrittenHere) _content.Note(start + "there is no package " + package + " yet");
                } else if (IsFolder(literal.Text) && !_content.HasAny(literal.Text)) {
                    _content.Note(start + "there is no folder " + literal.Text + " yet");
                } else if (IsPlayed(literal) && !HasMotion(literal.Text, literal.IsWhole)) {
                    _content.Note(start + "no skeleton has the animation " + literal.Text + " yet");
                } else if (std::string mistake = MistakeIn(literal); !mistake.empty()) {
                    _mistakes.push_back(start + mistake);
                }
            }
        }
        const auto& rows = Game::Config<Game::ActivityConfig>().AllEntries();
        // Waits until all files are read, since the file that registers the activity may be
        // visited after the one that sets ActivityName. Events in folders without a registration
        // are passed over.
        for (const auto& [home, start, name] : events)
            if (_eventFolders.contains(home) && !std::ranges::count(rows, name, &Game::ActivityEntry::ActivityName))
                _mistakes.push_back(start + "no ActivityConfig has " + name + ", so that no menu of the town shows it");
    }

    // After the code.
    void CheckLayouts() {
        // Without any English texts every key would look wrong, so the layouts are left alone.
        if (_texts.empty()) return;
        for (const std::string& path : SourcesIn(".")) {
            if (!path.ends_with(".ui")) continue;
            TextTree layout = TextTree::Parse(ReadFile(path).value_or(""), "Content/" + path);
            for (const TextLine& line : layout.Lines()) CheckKeys(line);
        }
    }

private:
    // "ui://Package/Item"
    static std::string PackageOf(const std::string& url) {
        constexpr std::string_view Start = "ui://";
        const size_t slash = url.find('/', Start.size());
        return url.starts_with(Start) && slash != url.npos ? url.substr(Start.size(), slash - Start.size()) : "";
    }

    static bool IsOfContent(const std::string& text) {
        return std::ranges::any_of(std::array{"Assets/Game/", "Dialogue/Prefabs/", "PetExtend/", "SpecialCustomer/"},
                                   [&](const char* folder) { return text.starts_with(folder); });
    }
    static bool IsFolder(const std::string& text) { return text.ends_with('/') && IsOfContent(text); }

    // Returns an empty string if nothing is wrong. A package named in the literal must exist,
    // which CheckCode has made sure of.
    std::string MistakeIn(const Literal& literal) {
        const std::string &text = literal.Text, package = PackageOf(text);
        if (!package.empty()) {
            const std::string item = text.substr(text.find(package) + package.size() + 1);
            const bool isThere = std::ranges::any_of(*_content.ItemsOf(package), [&](const std::string& known) {
                return literal.IsWhole && !item.empty() ? known == item : known.starts_with(item);
            });
            return isThere ? "" : package + " has no " + item;
        }
        if (IsOfContent(text) && !_content.HasAny(text)) return "there is no content " + text;
        for (std::string_view reader : {"GetLocalizedString(", "GetLocalizedText("})
            if (literal.Before.ends_with(reader) && !HasText(text, literal.IsWhole)) return NoText(text);
        return "";
    }
    using Names = std::set<std::string, std::less<>>;
    // In sorted order the names that begin with a prefix follow directly from where the prefix
    // itself would stand, so looking at one entry is enough. With Idle and Run_Fast known, Run
    // finds Run_Fast: right as a start, wrong as a whole name.
    static bool IsKnown(const Names& names, const std::string& name, bool isWhole) {
        auto known = names.lower_bound(name);
        return known != names.end() && (isWhole ? *known == name : known->starts_with(name));
    }
    bool HasText(const std::string& key, bool isWhole) const {
        return _texts.empty() || IsKnown(_texts, key, isWhole);
    }
    static bool IsPlayed(const Literal& literal) {
        return literal.Before.ends_with("PlaySkeletonAnim(") || literal.Before.ends_with("PlayAnimation(");
    }
    // Reads the skeletons at the first question and keeps the names of all of them in one set, so
    // a motion counts as known if any skeleton has it, not necessarily the one that plays it. With
    // no motions at all, every name is accepted.
    bool HasMotion(const std::string& name, bool isWhole) {
        if (_motions.empty())
            for (const std::string& address : _content.AddressesThatEndWith(".skeleton"))
                for (const std::string& known :
                     SkeletonData::FromBytes(_content.BytesOf(address), address)->AnimationNames())
                    _motions.insert(known);
        return _motions.empty() || IsKnown(_motions, name, isWhole);
    }
    static std::string NoText(const std::string& key) { return "no file in Localisation has the text " + key; }

    void CheckKeys(const TextLine& line) {
        if (line.Has("key")) {
            const std::string key = line["key"].AsText();
            // A key is compared only up to its first { or $, so Shop_$id asks whether any text
            // begins with Shop_.
            const size_t gap = key.find_first_of("{$");
            if (!key.empty() && !HasText(key.substr(0, gap), gap == key.npos))
                _mistakes.push_back(line.Place() + ": " + NoText(key));
            const std::string name = line.Word(1).substr(0, line.Word(1).find('{'));
            // A text with a {0} needs code to fill it. Either the key itself must stand in code,
            // or some literal there must begin with the element's name, cut at its own '{'. An
            // element whose name is empty after the cut fits any literal and isn't reported.
            if (_gaps.contains(key) && !_said.contains(key) && !IsKnown(_said, name, false))
                _mistakes.push_back(line.Place() + ": nothing fills the {0} in " + key + ": no code knows " + name);
        }
        for (const TextLine& child : line.Children) CheckKeys(child);
    }

    const ContentCheck& _content;
    std::vector<std::string>& _mistakes;
    // Sorted sets, which IsKnown relies on for its search by prefix.
    Names _texts, _motions;
    Names _gaps;  // texts with a {0}
    Names _said;  // in code, without the way there
    std::set<std::string> _eventFolders;  // whose events join the town's menus
};

// Each run builds a new NamesCheck, so no names carry over. The code goes first because it fills
// _said, without which CheckLayouts would report every text with a {0}. Both paths are relative to
// the working directory.
const ContentCheck::Rule g_names([](const ContentCheck& content, std::vector<std::string>& mistakes) {
    NamesCheck check(content, mistakes);
    check.CheckCode("../Game");
    check.CheckLayouts();
});

}  // namespace
