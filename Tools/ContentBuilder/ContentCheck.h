// Reads everything that people wrote as objects the way the game will: scenes, templates, data objects, materials and
// what a new player starts with. So an unknown class or field, a value that doesn't fit and a path to nothing are found
// by their author.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

class ContentCheck {
public:
    // Content of any kind, so that others may name it. The bytes are only asked for when they are needed.
    void Add(const std::string& address, std::function<std::string()> bytes) { _content[address] = std::move(bytes); }
    // One sentence for each mistake, with file, line and entry.
    std::vector<std::string> Run() const;

private:
    std::string InSource(const std::string& error) const;
    std::map<std::string, std::function<std::string()>> _content;
};
