// Texts that nobody shows any more would be translated into every language for nothing. One counts as used when its key
// stands in code, in a layout or in any other source, perhaps in small letters as an event's name, or when a key put
// together from parts can become it: "ROLE_" and a name, "ITEM_{0}_KEY", or "ROAD_WON" with "_1" behind it.

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "Engine/Data/Files.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Tools/ContentBuilder/ContentCheck.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

bool IsOfKey(char letter) {
    return (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9') ||
           letter == '_';
}

class SaidKeys {
public:
    void Read(std::string_view text) {
        for (size_t at = 0; at < text.size(); ++at) {
            if (!IsOfKey(text[at])) continue;
            const size_t end = EndOfKey(text, at);
            std::string word(text.substr(at, end - at));
            at = end;
            const std::string_view next = text.substr(end, 2);
            const bool hasGap = next.starts_with('{') || next == "${";
            const size_t after = hasGap ? text.find('}', end) : text.npos;
            if (after != text.npos)
                _parted[word].emplace(text.substr(after + 1, EndOfKey(text, after + 1) - after - 1));
            else
                _whole.insert(std::move(word));
        }
    }
    bool CanBecome(const std::string& key) const {
        const bool isPlain = std::ranges::all_of(key, IsOfKey);
        if (!isPlain || _whole.contains(key) || _whole.contains(ToLower(key))) return true;
        for (size_t end = key.find('_'); end != std::string::npos; end = key.find('_', end + 1)) {
            const std::string start = key.substr(0, end), withLine = key.substr(0, end + 1);
            if (_whole.contains(withLine) || (start.find('_') != start.npos && _whole.contains(start))) return true;
            for (const std::string& before : {start, withLine})
                if (auto parted = _parted.find(before); parted != _parted.end())
                    for (const std::string& rest : parted->second)
                        if (key.ends_with(rest)) return true;
        }
        return false;
    }

private:
    static size_t EndOfKey(std::string_view text, size_t at) {
        while (at < text.size() && IsOfKey(text[at])) ++at;
        return at;
    }

    std::set<std::string> _whole;
    std::map<std::string, std::set<std::string>> _parted;  // what stands before a gap, with what may stand behind it
};

const ContentCheck::Rule g_unused([](const ContentCheck&, std::vector<std::string>& mistakes) {
    SaidKeys said;
    std::error_code none;
    for (const char* folder : {"../Game", "../GameServer", "../Phone"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder, none))
            if (file.is_regular_file()) said.Read(ReadFile(file.path().string()).value_or(""));
    if (!std::filesystem::exists("../Game")) return;  // content without a game, as tests have it
    std::vector<std::string> files;
    for (const std::string& path : SourcesIn(".")) {
        if (path.starts_with(Languages::Texts)) files.push_back(path);
        const bool isDrawing = path.ends_with(".skeleton") || path.ends_with(".art") || path.ends_with(".painting");
        if (!path.starts_with(Languages::Texts) && !isDrawing) said.Read(ReadFile(path).value_or(""));
    }
    for (const std::string& path : files) {
        const TextTree texts = TextTree::Parse(ReadFile(path).value_or(""), "Content/" + path);
        for (const TextLine& line : texts.Lines())
            if (!said.CanBecome(line.Word(0)))
                mistakes.push_back(line.Place() + ": nothing shows " + line.Word(0) + "; take it out");
    }
});

}  // namespace
