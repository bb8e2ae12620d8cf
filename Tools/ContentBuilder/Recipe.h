// How one kind of source becomes content. A recipe is found by the source's ending; what has none is packed as it is.
// A new kind is one function and one static Recipe beside it:
//
//     const Recipe g_skeletons(".skeleton", [](Cooking& cooking) { ... });
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Math.h"
#include "Engine/Graphics/Texture.h"

struct Product {
    std::string Address;
    std::string Bytes;
    // A picture that may share an atlas with the others of its folder; Bytes is empty then.
    Engine::Image Picture;
    float NineSlice[4] = {};
    float PixelsPerUnit = 100;
    Engine::Vec2 Pivot{0.5f, 0.5f};
};

std::vector<std::string> SourcesIn(const std::string& root);

// One source on its way. Everything a recipe reads goes through it, so that a source is cooked again only when
// something it was made of has changed.
class Cooking {
public:
    Cooking(std::string root, std::string path);

    const std::string& Path() const { return _path; }  // from the content folder: "Font/Title.font"
    std::string Folder() const;                        // "Font/"
    std::string Stem() const;                          // "Title"
    const std::string& Source() const { return _source; }
    std::string ErrorName() const { return "Content/" + _path; }
    // Another file: beside the source, from the content folder, or of the system when the path begins with a slash.
    std::optional<std::string> ReadFile(const std::string& path);
    // All rows of a table of the game, also those that features keep in files of their own.
    std::optional<std::string> ReadTable(const std::string& name);
    // Just its ids and these fields, "Portions,DishGroup": whoever changes another number paints nothing anew.
    std::optional<std::string> ReadTable(const std::string& name, const std::string& fields);
    std::vector<std::string> Sources() const;  // of all content, from its folder
    std::vector<std::string> SourcesOf(const std::string& folder);  // just there; later ones count, too
    // Where a file of that name lies, anywhere below a folder of the content; empty when there is none.
    std::string Find(const std::string& folder, const std::string& name) const;

    void Add(Product product) { Products.push_back(std::move(product)); }
    void Fail(std::string sentence) { Errors.push_back(std::move(sentence)); }  // with file and line

    std::vector<Product> Products;
    std::vector<std::string> Errors;
    std::vector<std::string> Notes;  // what is left to do, with file and line
    std::vector<std::pair<std::string, std::string>> Read;  // paths with the digests of what was read

private:
    std::string _root, _path, _source;
};

// Of a file, of all that begin with what stands before a "*", or of some fields of a table; empty when there is none.
std::string DigestOf(const std::string& path);

class Recipe {
public:
    using Cook = std::function<void(Cooking&)>;
    Recipe(std::string_view ending, Cook cook);
    static const Cook* Find(std::string_view path);
};

// For sources that only make sense together: all files of a folder and those below it, cooked anew in every build.
class FolderRecipe {
public:
    using Cook = std::function<void(std::vector<Cooking>&)>;
    FolderRecipe(std::string_view folder, Cook cook);
    static const std::map<std::string, Cook, std::less<>>& All();
    static bool Takes(std::string_view path);
};
