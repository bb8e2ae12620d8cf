// A layout text as the compiler sees it: lines with a kind and a name, series written out, parts that are like others
// filled in from them.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Data/TextTree.h"
#include "Engine/Toolkit/UILayout.h"

namespace Engine {

class UILayoutSource;

struct UILayoutNode {
    std::string Kind, Name;
    std::vector<std::string> Words;  // after the name
    TextLine Line;                   // its pairs, and where to report mistakes; without children
    std::vector<UILayoutNode> Children;
    const UILayoutSource* Home = nullptr;  // whose names it uses
    bool IsOfTable = false;                // one of a series for all rows of a table

    bool IsText() const;   // text, richtext or input
    bool IsPlain() const;  // of the engine's own kinds; others are components of a layout
    bool IsRow() const;    // row, column or grid: it only places what is in it
    bool IsRule() const;   // controller, when, transition and so on: no object

    bool HasWord(std::string_view word) const;
    const UILayoutNode* Child(std::string_view name) const;  // an object in it, also one in a row
    // The address of an item by the name that this line uses for it. Other addresses are the game's own.
    std::string UrlOf(const std::string& name, std::string_view kind = {}) const;
    TextItem operator[](std::string_view key) const { return Line[key]; }
    void Report(std::string_view sentence) const { Line.Report(sentence); }
};

// One of a few words, or `other` when the item is absent.
template <class E>
E Choose(const TextItem& item, E other, std::initializer_list<std::pair<std::string_view, E>> choices) {
    if (!item) return other;
    std::string text = item.AsText(), all;
    for (const auto& [name, value] : choices) {
        if (name == text) return value;
        all += (all.empty() ? "" : ", ") + std::string(name);
    }
    item.ReportUnfit("one of " + all);
    return other;
}

class UILayoutSource {
public:
    // Parses a package's text with the packages that it uses. `above` is the chain of those that led here.
    UILayoutSource(std::string_view text, std::string_view fileName, const UILayoutResources& resources,
                   std::vector<std::string> above = {});

    const std::string& Name() const { return _name; }
    const std::string& Id() const { return _id; }
    const std::vector<UILayoutNode>& Items() const { return _items; }  // components, pictures, styles, in written order
    std::vector<std::string> Uses() const;
    std::vector<std::string> Errors() const;  // with those of the packages that it uses

    struct Found {
        const UILayoutSource* Package = nullptr;
        const UILayoutNode* Item = nullptr;
        explicit operator bool() const { return Item != nullptr; }
        std::string Url() const { return "ui://" + Package->_name + "/" + Item->Name; }
    };
    // By "Item", "Package/Item" or URL; here first, then in the used packages, then in the theme.
    Found Find(std::string_view name) const;
    Found FindStyle(std::string_view name) const;

    // With everything that it takes over from what it is like.
    static UILayoutNode Complete(const UILayoutNode& node, int depth = 0);
    static UILayoutNode Merge(const UILayoutNode& base, const UILayoutNode& own);

private:
    static UILayoutNode Qualified(UILayoutNode node);
    std::vector<UILayoutNode> ReadAll(const std::vector<TextLine>& lines, const UILayoutResources& resources) const;
    UILayoutNode Read(const TextLine& line, const UILayoutResources& resources) const;
    static std::vector<std::string> Members(const TextLine& line, std::string_view series);
    const UILayoutNode* FindOwn(std::string_view name, bool isStyle) const;

    TextTree _tree;
    std::vector<TextTree> _parts;
    std::string _name, _id;
    std::vector<UILayoutNode> _items;
    std::map<std::string, size_t, std::less<>> _numbers, _styles;
    std::vector<std::shared_ptr<const UILayoutSource>> _uses;
    std::shared_ptr<const UILayoutSource> _theme;
};

}  // namespace Engine
