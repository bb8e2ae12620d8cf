/*
 * Looks settings up in three maps, from the strongest source to the weakest. The two files are
 * read at the first Get. Load replaces only what came from them, so values given through Set
 * survive it. GetNumber builds on Get, and Forget also rewrites the user's file.
 */
#include "Game/Common/Utilities/Settings.h"

#include <charconv>
#include <optional>
#include <sstream>

#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Platform/Device.h"
#include "Game/Engine.h"

namespace Game::Settings {
namespace {

using Values = std::map<std::string, std::string, std::less<>>;
struct Sources {
    Values CommandLine, User, Delivered;
    bool IsLoaded = false;
} g_sources;

std::string UserFile() {
    return Device::Current().PersistentFolder + "/Settings.txt";
}

Values Read(std::string_view text, const std::string& name) {
    Values values;
    Engine::TextTree tree = Engine::TextTree::Parse(text, name);
    // When a key stands on several lines, the last one wins.
    for (const Engine::TextLine& line : tree.Lines()) values[line.Word(0)] = line.Word(1);
    tree.LogErrors();
    return values;
}

}  // namespace

void Load() {
    g_sources.User = Read(Engine::ReadFile(UserFile()).value_or(""), UserFile());
    g_sources.Delivered = Read(Device::Current().ReadContent("Settings.txt").value_or(""), "Settings.txt");
    g_sources.IsLoaded = true;
}

std::string Get(std::string_view key, std::string_view other) {
    if (!g_sources.IsLoaded) Load();
    for (const Values* values : {&g_sources.CommandLine, &g_sources.User, &g_sources.Delivered}) {
        auto found = values->find(key);
        // The first source that has the key decides, even if its value is empty.
        if (found != values->end()) return found->second;
    }
    return std::string(other);
}

double GetNumber(std::string_view key, double other) {
    std::string text = Get(key);
    double number = other;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // A missing setting is normal and gives the default silently; only text that isn't wholly a
    // number is warned about, such as "12px", where parsing stops before the end.
    if (text.empty()) return other;
    if (error == std::errc() && end == text.data() + text.size()) return number;
    Log::Warn("The setting " + std::string(key) + " must be a number, not \"" + text + "\"");
    return other;
}

void Set(std::string key, std::string value) {
    g_sources.CommandLine[std::move(key)] = std::move(value);
}

void Forget(std::string_view key) {
    for (Values* values : {&g_sources.CommandLine, &g_sources.User, &g_sources.Delivered})
        if (auto found = values->find(key); found != values->end()) values->erase(found);
    std::string text = Engine::ReadFile(UserFile()).value_or(""), kept;
    std::istringstream lines(text);
    for (std::string line, word; std::getline(lines, line);) {
        word.clear();
        std::istringstream(line) >> word;
        if (word != key) kept += line + "\n";
    }
    // If no line was dropped, kept is at least as long as text and the file stays untouched.
    // Forgetting B in "A 1", "B 2" (8 bytes with line ends) keeps 4, and 4 + 1 < 8 writes it.
    if (kept.size() + key.size() < text.size()) Engine::WriteFile(UserFile(), kept);
}

}  // namespace Game::Settings
