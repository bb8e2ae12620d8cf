#include "Tools/ContentBuilder/Recipe.h"

#include <algorithm>
#include <filesystem>

#include "Engine/Animation/Keys.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/TextTree.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"

using namespace Engine;

static const std::string RestaurantTables = "Assets/Game/Config/Restaurants/";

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

static std::map<std::string, FolderRecipe::Cook, std::less<>>& FolderRecipes() {
    static std::map<std::string, FolderRecipe::Cook, std::less<>> recipes;
    return recipes;
}

FolderRecipe::FolderRecipe(std::string_view folder, Cook cook) {
    FolderRecipes().emplace(folder, std::move(cook));
}

const std::map<std::string, FolderRecipe::Cook, std::less<>>& FolderRecipe::All() {
    return FolderRecipes();
}

bool FolderRecipe::Takes(std::string_view path) {
    for (const auto& [folder, cook] : All())
        if (path.starts_with(folder)) return true;
    return false;
}

static std::vector<std::string> FilesThatBeginWith(const std::string& path) {
    std::vector<std::string> files;
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(path.substr(0, path.rfind('/')), none))
        if (file.path().string().starts_with(path)) files.push_back(file.path().string());
    std::ranges::sort(files);
    return files;
}

static std::vector<std::string> FilesOfTable(const std::string& root, const std::string& name) {
    std::vector<std::string> files = FilesThatBeginWith(root + "/Assets/Game/Config/" + name + ".");
    std::ranges::copy(FilesThatBeginWith(root + "/" + RestaurantTables), std::back_inserter(files));
    return files;
}

static std::optional<std::string> RowsOf(const std::string& root, const std::string& name) {
    std::optional<std::string> rows;
    for (const std::string& file : FilesOfTable(root, name))
        for (const Game::AuthoredTables::Part& part : Game::AuthoredTables::Split(ReadFile(file).value_or(""), file))
            if (part.Table == name) rows = rows.value_or("") + part.Text + "\neach\n";  // a pattern ends with it
    return rows;
}

// "?./DeviceConfig?Portions,DishGroup" stands for what these fields hold.
constexpr char FieldsMark = '?';
static const std::optional<std::string>& FieldsOf(const std::string& question) {
    static std::map<std::string, std::optional<std::string>> known;  // many sources ask for the same
    auto [answer, isNew] = known.try_emplace(question);
    if (!isNew) return answer->second;
    const size_t name = question.rfind('/'), fields = question.rfind(FieldsMark);
    auto rows = RowsOf(question.substr(1, name - 1), question.substr(name + 1, fields - name - 1));
    if (!rows) return answer->second;
    answer->second = "";
    const TextTree tree = TextTree::Parse(*rows, question);
    for (const TextLine& line : tree.Lines()) {
        *answer->second += line.Word(0);
        for (std::string_view field : SplitAt(std::string_view(question).substr(fields + 1), ','))
            if (line.Has(field)) answer->second->append(" ").append(field).append("=").append(line[field].AsText());
        *answer->second += "\n";
    }
    return answer->second;
}

std::string DigestOf(const std::string& path) {
    if (path.starts_with(FieldsMark)) return Sha256(FieldsOf(path).value_or(""));
    if (!path.ends_with("*")) return Digest::OfFile(path, Digest::Kind::Sha256).value_or("");
    std::string all;
    for (const std::string& file : FilesThatBeginWith(path.substr(0, path.size() - 1))) all += file + DigestOf(file);
    return all.empty() ? all : Sha256(all);
}

std::vector<std::string> SourcesIn(const std::string& root) {
    std::vector<std::string> sources;
    for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
        std::string path = std::filesystem::relative(file.path(), root).string();
        if (file.is_regular_file() && !path.ends_with(".md") && path != "Tags.txt") sources.push_back(path);
    }
    std::sort(sources.begin(), sources.end());
    return sources;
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

std::optional<std::string> Cooking::ReadTable(const std::string& name) {
    for (const std::string& files : {_root + "/Assets/Game/Config/" + name + ".*", _root + "/" + RestaurantTables + "*"})
        Read.emplace_back(files, DigestOf(files));
    return RowsOf(_root, name);
}

std::optional<std::string> Cooking::ReadTable(const std::string& name, const std::string& fields) {
    const std::string question = FieldsMark + _root + "/" + name + FieldsMark + fields;
    Read.emplace_back(question, DigestOf(question));
    return FieldsOf(question);
}

std::vector<std::string> Cooking::Sources() const {
    return SourcesIn(_root);
}

std::vector<std::string> Cooking::SourcesOf(const std::string& folder) {
    const std::string start = _root + "/" + folder;
    Read.emplace_back(start + "*", DigestOf(start + "*"));
    std::vector<std::string> sources = FilesThatBeginWith(start);
    for (std::string& source : sources) source.erase(0, _root.size() + 1);
    return sources;
}

std::string Cooking::Find(const std::string& folder, const std::string& name) const {
    std::vector<std::string> found;
    for (const auto& file : std::filesystem::recursive_directory_iterator(_root + "/" + folder))
        if (file.path().filename() == name) found.push_back(std::filesystem::relative(file.path(), _root).string());
    return found.empty() ? std::string() : *std::min_element(found.begin(), found.end());
}
