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
    std::string BytesOf(const std::string& address) const;  // empty when there is no such content
    std::vector<std::string> AddressesThatEndWith(std::string_view ending) const;
    // One sentence for each mistake, with file, line and entry.
    std::vector<std::string> Run() const;

private:
    std::string InSource(const std::string& error) const;
    std::map<std::string, std::function<std::string()>> _content;
};
