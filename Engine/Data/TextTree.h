// The text format of everything that people write for the game: layouts, templates, scenes, skeletons, tables, objects.
//
//     # Rows of the kitchen's dishes
//     dish 24010007 name="Grilled steak" price=12 needs=23010001,23010002
//         bubble size=140x110 color=#ff4d2b
//
// A line is words and key=value pairs; deeper lines are its children. Quotes hold blanks, and in them \" \\ \n \t stand
// for themselves. A # followed by a blank begins a comment. A \ at the end continues the line on the next one.
//
// Nothing here throws on bad text. Every mistake, of the text and of the values asked for later, is kept as a sentence
// with file and line, so that one run shows all of them:
//
//     TextTree tree = TextTree::Load("Content/Tables/Dish.txt");
//     for (const TextLine& line : tree.Lines()) {
//         dish.Price = line["price"].AsInt();       // must be there
//         dish.Size = line["size"].AsVec2({1, 1});  // may be absent
//         line.ReportUnused();                      // a key that nobody asked for is a typing mistake
//     }
//     tree.LogErrors();
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Math.h"

namespace Engine {

struct EnumType;
class TextLine;

// One value of a line. Asked with a default it may be absent; asked without one it must be there. A text that does not
// fit is reported and counts as the default.
class TextItem {
public:
    bool IsPresent() const { return _text != nullptr; }
    explicit operator bool() const { return IsPresent(); }

    std::string AsText() const, AsText(std::string_view other) const;
    int AsInt() const, AsInt(int other) const;
    int64_t AsInt64() const, AsInt64(int64_t other) const;
    float AsFloat() const, AsFloat(float other) const;
    double AsDouble() const, AsDouble(double other) const;
    bool AsBool() const, AsBool(bool other) const;      // true, false, yes, no, 1, 0
    Vec2 AsVec2() const, AsVec2(Vec2 other) const;      // 1400x1100 or 1400,1100; 5 stands for 5x5
    Vec3 AsVec3() const, AsVec3(Vec3 other) const;      // 1,2,3; the last one may be left out
    Rect AsRect() const, AsRect(Rect other) const;      // x,y,width,height
    Color AsColor() const, AsColor(Color other) const;  // #rgb, #rrggbb, #rrggbbaa or a web colour's name

    // An enum by name or number: line["mood"].AsEnum(Mood::Happy), or AsEnum<Mood>() when it must be there.
    template <class E>
    E AsEnum() const {
        return static_cast<E>(AsEnum(DescribeEnum(static_cast<E*>(nullptr)), std::nullopt));
    }
    template <class E>
    E AsEnum(E other) const {
        return static_cast<E>(AsEnum(DescribeEnum(static_cast<E*>(nullptr)), static_cast<int64_t>(other)));
    }
    int64_t AsEnum(const EnumType& type, std::optional<int64_t> other) const;

    // The parts between commas, or another separator. An absent or empty value has none.
    std::vector<TextItem> Parts(char separator = ',') const;
    std::vector<std::string> AsTexts() const;
    std::vector<int> AsInts() const;
    std::vector<float> AsFloats() const;

    // "price must be a whole number, not "many""
    void ReportUnfit(std::string_view expected) const;

private:
    friend class TextLine;
    TextItem(const TextLine& line, std::string name, const std::string* text)
        : _line(&line), _name(std::move(name)), _text(text) {}
    template <class T, class Read>
    T Get(std::optional<T> other, std::string_view expected, Read read) const;

    const TextLine* _line;
    std::string _name;
    const std::string* _text;
    std::shared_ptr<const std::string> _part;  // keeps the text of a part
};

class TextLine {
public:
    struct Pair {
        std::string Key;
        std::string Value;
        mutable bool Asked = false;
    };
    int Number = 0;
    std::vector<std::string> Words;
    std::vector<Pair> Pairs;  // in written order
    std::vector<TextLine> Children;

    TextItem operator[](std::string_view key) const;
    TextItem operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    TextItem operator[](int word) const;
    const std::string& Word(size_t index) const;  // empty beyond the last
    bool Is(std::string_view firstWord) const { return Word(0) == firstWord; }
    bool Has(std::string_view key) const;

    const TextLine* Child(std::string_view firstWord) const;  // the first such child

    // Keeps "File.txt:41: <sentence>" with the tree's errors.
    void Report(std::string_view sentence) const;
    void ReportUnused() const;
    const std::string& FileName() const;
    std::string Place() const;  // "Content/Tables/Dish.txt:41"

private:
    friend class TextTree;
    friend class TextReader;
    struct Source;
    std::shared_ptr<Source> _source;  // shared, so that a line may outlive its tree
};

class TextTree {
public:
    // The name stands in the errors; use the path from the checkout's root.
    static TextTree Parse(std::string_view text, std::string_view name);
    static TextTree Load(const std::string& path);

    const std::vector<TextLine>& Lines() const { return _root.Children; }
    const std::string& Name() const { return _root.FileName(); }

    // Also those that were found in values after the parsing.
    bool HasErrors() const;
    const std::vector<std::string>& Errors() const;
    void LogErrors() const;

private:
    TextLine _root;
};

}  // namespace Engine
