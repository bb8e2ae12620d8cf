// Reads everything that people wrote as objects the way the game will: scenes, templates, data objects, materials and
// what a new player starts with. So an unknown class or field, a value that doesn't fit and a path to nothing are found
// by their author.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class ContentCheck {
public:
    // What only a feature can judge, such as who speaks in a story: a static Rule in its recipe's file.
    struct Rule {
        using Check = void (*)(const ContentCheck& content, std::vector<std::string>& mistakes);
        explicit Rule(Check check);
    };

    // Content of any kind, so that others may name it. The bytes are only asked for when they are needed.
    void Add(const std::string& address, std::function<std::string()> bytes) { _content[address] = std::move(bytes); }
    bool Has(const std::string& address) const { return _content.contains(address); }
    bool HasAny(const std::string& start) const;            // an address that begins so
    std::string BytesOf(const std::string& address) const;  // empty when there is no such content
    // What lies in a package of windows, by its name alone or with its folder; null when there is none.
    const std::vector<std::string>* ItemsOf(const std::string& package) const;
    std::vector<std::string> AddressesThatEndWith(std::string_view ending) const;
    // Where a table's row was written: "Content/Assets/Game/Config/DishConfig.txt:12".
    std::string PlaceOfRow(std::string_view table, int id) const;
    // What is left to do, such as the pictures of a feature that isn't built yet.
    void Note(std::string sentence) const { _notes.push_back(std::move(sentence)); }
    const std::vector<std::string>& Notes() const { return _notes; }
    // One sentence for each mistake, with file, line and entry.
    std::vector<std::string> Run() const;

private:
    std::string InSource(const std::string& error) const;
    std::map<std::string, std::function<std::string()>> _content;
    mutable std::map<std::string, std::vector<std::string>> _items;  // by package
    mutable std::map<std::string, std::string, std::less<>> _rows;  // "DishConfig 24001001" and its place
    mutable std::vector<std::string> _notes;
};
