#include "Tools/ContentBuilder/Recipe.h"

#include <map>

#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"

using namespace Engine;

static std::map<std::string, Recipe::Cook, std::less<>>& Recipes() {
    static std::map<std::string, Recipe::Cook, std::less<>> recipes;
    return recipes;
}

Recipe::Recipe(std::string_view ending, Cook cook) {
    Recipes().emplace(ending, std::move(cook));
}

const Recipe::Cook* Recipe::Find(std::string_view path) {
    size_t dot = path.rfind('.');
    if (dot == std::string_view::npos) return nullptr;
    auto found = Recipes().find(path.substr(dot));
    return found == Recipes().end() ? nullptr : &found->second;
}

Cooking::Cooking(std::string root, std::string path) : _root(std::move(root)), _path(std::move(path)) {
    _source = Engine::ReadFile(_root + "/" + _path).value_or("");
}

std::string Cooking::Folder() const {
    return _path.substr(0, _path.rfind('/') + 1);
}

std::string Cooking::Stem() const {
    std::string name = _path.substr(_path.rfind('/') + 1);
    return name.substr(0, name.rfind('.'));
}

std::optional<std::string> Cooking::ReadFile(const std::string& path) {
    std::vector<std::string> places{path};
    if (!path.starts_with("/")) places = {_root + "/" + Folder() + path, _root + "/" + path};
    for (const std::string& place : places) {
        std::optional<std::string> content = Engine::ReadFile(place);
        Read.emplace_back(place, content ? Sha256(*content) : "");
        if (content) return content;
    }
    return std::nullopt;
}
