/*
 * Turns the text of a layout package into a tree of nodes and answers lookups of its items by
 * name. The constructor does the reading: it parses the text and its parts, loads the packages it
 * uses by the same constructor, writes out series in braces as single nodes, and then indexes the
 * items by name. The lookups rest on that finished list and go from the package itself to the ones
 * it uses and then to the shared theme. Each node points back to the source that read it, so a
 * source must stay at its address while its nodes are in use. Inheritance is worked out on demand
 * from copies, which leaves the stored nodes as they were read.
 */
#include "Engine/Toolkit/UILayoutSource.h"

#include <set>

#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UITheme.h"

namespace Engine {

namespace {

// Bounds number series only: "1..2000" still passes, "1..2001" is refused. Lists with commas are
// not counted.
constexpr size_t MostMembers = 2000;

// Kinds whose second word is not a name. Read keeps that word among the others, and ReadAll does
// not look for a series in it. A kind that begins with a digit counts too.
bool IsNameless(std::string_view kind) {
    return kind == "row" || kind == "column" || kind == "grid" || kind == "when" || kind == "at" || kind == "window" ||
           kind == "item" || kind == "tie" || kind == "mask" || (!kind.empty() && kind[0] >= '0' && kind[0] <= '9');
}

bool IsArrangement(std::string_view word) {
    return word == "row" || word == "column" || word == "grid";
}

// An FNV-1a hash of the name, written in base 36 with the lowest digit first. It depends on
// nothing but the bytes of the name, so the id is the same in every run and changes when the
// package is renamed.
std::string IdOf(std::string_view name, size_t length) {
    uint64_t digest = 14695981039346656037u;
    for (unsigned char byte : name) digest = (digest ^ byte) * 1099511628211u;
    std::string id;
    for (; id.size() < length; digest /= 36) id += "0123456789abcdefghijklmnopqrstuvwxyz"[digest % 36];
    return id;
}

// "{}" is the member's own text, "{#}" its number from 0, "{a,b,c}" the one in its place.
std::string Fill(const std::string& text, const std::string& member, size_t index) {
    std::string filled;
    size_t at = 0;
    // For the member with index 1, "Tab{#}_{a,b,c}" becomes "Tab1_b". The search goes on behind
    // each closing brace, so text that was put in is not itself filled again.
    while (true) {
        size_t open = text.find('{', at), close = text.find('}', open);
        if (open == std::string::npos || close == std::string::npos) return filled.append(text, at);
        filled.append(text, at, open - at);
        std::string inside = text.substr(open + 1, close - open - 1);
        if (inside.empty()) {
            filled += member;
        } else if (inside == "#") {
            filled += std::to_string(index);
        } else if (inside.find(',') != std::string::npos) {
            size_t from = 0;
            // Steps over as many commas as the index says: for "a,b,c" and index 2, from goes 0,
            // 2, 4 and the choice is "c". With fewer choices than members, the later members get
            // nothing here.
            for (size_t skipped = 0; skipped < index && from != std::string::npos; ++skipped) {
                from = inside.find(',', from);
                if (from != std::string::npos) ++from;
            }
            if (from != std::string::npos) filled += inside.substr(from, inside.find(',', from) - from);
        } else {
            // Anything else keeps its braces. So a series such as "{1..3}" in the name of a child
            // outlives the filling by the outer series and is written out when ReadAll comes to
            // the children.
            filled += '{' + inside + '}';
        }
        at = close + 1;
    }
}

// Works on its own copy, one for each member. Children are filled before they are read, so a "{}"
// inside a child that has its own series already holds the outer member. Keys of pairs stay as
// written.
TextLine Filled(TextLine line, const std::string& member, size_t index) {
    for (std::string& word : line.Words) word = Fill(word, member, index);
    for (TextLine::Pair& pair : line.Pairs) pair.Value = Fill(pair.Value, member, index);
    for (TextLine& child : line.Children) child = Filled(std::move(child), member, index);
    return line;
}

// Width and height as in "200x60"; both sides of the first x must read as numbers, so a word that
// merely contains an x is not taken for a size.
bool IsSize(std::string_view word) {
    size_t x = word.find('x');
    return x != std::string_view::npos && x > 0 && ReadFloat(word.substr(0, x)) && ReadFloat(word.substr(x + 1));
}

}  // namespace

bool UILayoutNode::IsText() const {
    return Kind == "text" || Kind == "richtext" || Kind == "input";
}
bool UILayoutNode::IsPlain() const {
    return IsText() || Kind == "image" || Kind == "loader" || Kind == "graph" || Kind == "holder" || Kind == "list" ||
           Kind == "group" || Kind == "box";
}
bool UILayoutNode::IsRow() const {
    return IsArrangement(Kind);
}
bool UILayoutNode::IsRule() const {
    return Kind == "controller" || Kind == "when" || Kind == "transition" || Kind == "window" || Kind == "set" ||
           Kind == "item" || Kind == "tie" || Kind == "mask";
}

// Looks through rows, columns and grids as if their contents stood directly here, but does not
// enter other children. Rules are passed over, so a controller may share its name with a child
// without hiding it. The first match in written order wins.
const UILayoutNode* UILayoutNode::Child(std::string_view name) const {
    for (const UILayoutNode& child : Children) {
        if (child.IsRow()) {
            if (const UILayoutNode* inside = child.Child(name)) return inside;
        } else if (child.Name == name && !child.IsRule()) {
            return &child;
        }
    }
    return nullptr;
}

std::string UILayoutNode::UrlOf(const std::string& name, std::string_view kind) const {
    bool isForeign = name.find("://") != std::string::npos && !name.starts_with("ui://");
    if (name.empty() || isForeign) return name;
    auto found = Home->Find(name);
    if (found && (kind.empty() || found.Item->Kind == kind)) return found.Url();
    Report("there is no " + std::string(kind.empty() ? "item" : kind) + " " + name);
    return {};
}

bool UILayoutNode::HasWord(std::string_view word) const {
    return std::ranges::find(Words, word) != Words.end();
}

UILayoutSource::UILayoutSource(std::string_view text, std::string_view fileName, const UILayoutResources& resources,
                               std::vector<std::string> above)
    : _tree(TextTree::Parse(text, fileName)) {
    bool isTheme = false;
    std::vector<TextLine> lines;
    for (const TextLine& line : _tree.Lines()) {
        if (line.Is("package")) {
            _name = line[1].AsText();
            _id = line["id"].AsText(IdOf(_name, 8));
            isTheme = _name == UITheme::PackageName;
            // The name joins the chain before the used packages get their copy of it, so the
            // package line must stand before the "use" lines. If A uses B and B uses A, B is read
            // with A and B above it and skips A.
            above.push_back(_name);
        } else if (line.Is("use")) {
            for (size_t i = 1; i < line.Words.size(); ++i) {
                const std::string& name = line.Word(i);
                // Packages may use one another in circles: what is above in the chain gives its names from there.
                if (std::ranges::find(above, name) != above.end()) continue;
                auto layout = resources.Layout ? resources.Layout(name) : std::nullopt;
                if (layout)
                    _uses.push_back(std::make_shared<UILayoutSource>(*layout, name, resources, above));
                else
                    line.Report("there is no package " + name);
            }
        } else if (line.Is("parts")) {
            for (size_t i = 1; i < line.Words.size(); ++i) {
                auto text = resources.Layout ? resources.Layout(line.Word(i)) : std::nullopt;
                if (!text) line.Report("there is no part " + line.Word(i));
                // A missing part is reported above and then stands as an empty text, so reading
                // goes on with the rest.
                _parts.push_back(TextTree::Parse(text.value_or(""), line.Word(i) + ".ui"));
            }
        } else {
            lines.push_back(line);
        }
    }
    // Lines of parts come after those of the main text, so the main text wins when both have an
    // item of one name. Only "part" lines are dropped; a "use" line in a part would be read as an
    // item and reported.
    for (const TextTree& part : _parts)
        for (const TextLine& line : part.Lines())
            if (!line.Is("part")) lines.push_back(line);
    if (_name.empty() && !_tree.Lines().empty()) _tree.Lines().front().Report("a layout begins with \"package Name\"");
    // The theme must not ask for itself: its constructor runs while the static below is being
    // initialised, and entering that again is undefined. All other sources share the one theme,
    // made when first needed.
    if (!isTheme) {
        static const auto theme =
            std::make_shared<const UILayoutSource>(UITheme::Layout(), "Theme", UILayoutResources{});
        _theme = theme;
    }
    _items = ReadAll(lines, resources);
    // A row of a table that has a line of its own, or one for its kind, is left out of the series for all rows.
    std::set<std::string> own;
    // All names are gathered before anything is erased, so it does not matter whether the single
    // line stands before or after the series.
    for (const UILayoutNode& item : _items)
        if (!item.IsOfTable) own.insert(item.Name);
    // Must come before the numbering below, since the maps hold positions in this list and erasing
    // would shift them.
    std::erase_if(_items, [&](const UILayoutNode& item) { return item.IsOfTable && own.contains(item.Name); });
    // Styles have an index of their own, so a style may share its name with a component, while a
    // component and a picture may not. Of two equal names the first stays findable; the later one
    // is only reported.
    for (size_t i = 0; i < _items.size(); ++i) {
        const UILayoutNode& item = _items[i];
        if (item.Kind != "component" && item.Kind != "picture" && item.Kind != "style") {
            item.Report("a package holds components, pictures and styles, not \"" + item.Kind + "\"");
        } else if (!(item.Kind == "style" ? _styles : _numbers).try_emplace(item.Name, i).second) {
            item.Report("the package has two items named " + item.Name);
        }
    }
}

std::vector<std::string> UILayoutSource::Uses() const {
    std::vector<std::string> names;
    for (const auto& package : _uses) names.push_back(package->_name);
    return names;
}

// Covers the main text, the parts and, recursively, the used packages. Mistakes in the theme are
// not included, and a package reached by two ways gives its errors twice, as each way reads it
// anew.
std::vector<std::string> UILayoutSource::Errors() const {
    std::vector<std::string> errors = _tree.Errors();
    for (const TextTree& part : _parts) errors.insert(errors.end(), part.Errors().begin(), part.Errors().end());
    for (const auto& package : _uses) {
        auto more = package->Errors();
        errors.insert(errors.end(), more.begin(), more.end());
    }
    return errors;
}

// Both ends of a number series belong to it: "3..5" gives 3, 4 and 5. A series that runs down,
// such as "5..3", is reported and gives no members, so its line makes no nodes.
std::vector<std::string> UILayoutSource::Members(const TextLine& line, std::string_view series) {
    std::vector<std::string> members;
    if (size_t dots = series.find(".."); dots != std::string_view::npos) {
        auto from = ReadInt(series.substr(0, dots)), to = ReadInt(series.substr(dots + 2));
        if (!from || !to || *to < *from || *to - *from >= static_cast<int>(MostMembers)) {
            line.Report("{" + std::string(series) + "} is no series from one number up to another");
            return members;
        }
        for (int number = *from; number <= *to; ++number) members.push_back(std::to_string(number));
        return members;
    }
    // The end itself is still visited, so "a," gives "a" and an empty member, and a series without
    // a comma gives one member.
    for (size_t at = 0; at <= series.size();) {
        size_t comma = std::min(series.size(), series.find(',', at));
        members.emplace_back(series.substr(at, comma - at));
        at = comma + 1;
    }
    return members;
}

std::vector<UILayoutNode> UILayoutSource::ReadAll(const std::vector<TextLine>& lines,
                                                  const UILayoutResources& resources) const {
    std::vector<UILayoutNode> nodes;
    for (const TextLine& line : lines) {
        size_t open = line.Word(1).find('{'), close = line.Word(1).find('}', open);
        if (IsNameless(line.Word(0)) || open == std::string::npos || close == std::string::npos) {
            nodes.push_back(Read(line, resources));
            continue;
        }
        // A copy that must stay unchanged through the loop, because between is a view into it.
        std::string name = line.Word(1);
        std::vector<UILayoutNode> series;
        std::string_view between = std::string_view(name).substr(open + 1, close - open - 1);
        // A series without dots or commas is the name of a table, whose members come from the
        // resources. If they offer no series, the word itself becomes the only member.
        bool isOfTable = resources.Series && between.find_first_of(".,") == std::string_view::npos;
        auto members = isOfTable ? resources.Series(std::string(between)) : Members(line, between);
        for (size_t i = 0; i < members.size(); ++i) {
            TextLine one = Filled(line, members[i], i);
            // Filling leaves "Text_{1..3}" as it is, so the name is put together here from the
            // original: its second member becomes "Text_2". Whatever follows the first closing
            // brace is kept as written.
            one.Words[1] = name.substr(0, open) + members[i] + name.substr(close + 1);
            series.push_back(Read(one, resources));
            // Only a table name without a colon marks its nodes as giving way to others of the
            // same name; with a colon they count as lines of their own.
            series.back().IsOfTable = isOfTable && between.find(':') == std::string_view::npos;
        }
        // "text Text_{1..3} row left in Panel 200x60": the size is each one's, the place that of the row.
        auto arrangement = std::ranges::find_if(line.Words, IsArrangement);
        if (arrangement == line.Words.end() || series.empty()) {
            std::move(series.begin(), series.end(), std::back_inserter(nodes));
            continue;
        }
        UILayoutNode row;
        row.Kind = *arrangement;
        row.Home = this;
        row.Line = line;
        row.Line.Children.clear();
        // The row keeps just the pairs that place or space it; the others, such as those for the
        // look, belong to the members.
        std::erase_if(row.Line.Pairs, [](const auto& pair) {
            return pair.Key != "gap" && pair.Key != "margin" && pair.Key != "columns" && pair.Key != "offset" &&
                   pair.Key != "align";
        });
        // In the example above, the row gets "left in Panel" and each member keeps "200x60". The
        // words come from the first member, already filled with its values.
        for (const std::string& word : series[0].Words)
            if (!IsArrangement(word) && !IsSize(word)) row.Words.push_back(word);
        for (UILayoutNode& one : series) {
            std::erase_if(one.Words, [](const std::string& word) { return !IsSize(word); });
            // What the row has taken over would otherwise apply a second time to each member. Only
            // align stays on both.
            std::erase_if(one.Line.Pairs,
                          [&](const auto& pair) { return row.Line.Has(pair.Key) && pair.Key != "align"; });
        }
        row.Children = std::move(series);
        nodes.push_back(std::move(row));
    }
    return nodes;
}

UILayoutNode UILayoutSource::Read(const TextLine& line, const UILayoutResources& resources) const {
    UILayoutNode node;
    node.Kind = line.Word(0);
    node.Home = this;
    size_t first = IsNameless(node.Kind) ? 1 : 2;
    if (first == 2) {
        node.Name = line.Word(1);
        if (line.Words.size() < 2) line.Report("\"" + node.Kind + "\" needs a name");
    }
    for (size_t i = first; i < line.Words.size(); ++i) node.Words.push_back(line.Words[i]);
    node.Line = line;
    // The children live on as nodes, read from the original line just below; keeping them here too
    // would store each subtree twice.
    node.Line.Children.clear();
    node.Children = ReadAll(line.Children, resources);
    return node;
}

// The pointer leads into the list of items, so it holds only while this source lives and its items
// are not changed.
const UILayoutNode* UILayoutSource::FindOwn(std::string_view name, bool isStyle) const {
    const auto& numbers = isStyle ? _styles : _numbers;
    auto found = numbers.find(name);
    return found == numbers.end() ? nullptr : &_items[found->second];
}

UILayoutSource::Found UILayoutSource::Find(std::string_view name) const {
    if (name.starts_with("ui://")) name.remove_prefix(5);
    std::string_view package;
    if (size_t slash = name.find('/'); slash != std::string_view::npos) {
        package = name.substr(0, slash);
        name.remove_prefix(slash + 1);
    }
    if (package.empty() || package == _name)
        if (const UILayoutNode* own = FindOwn(name, false)) return {this, own};
    for (const auto& used : _uses)
        if (package.empty() || package == used->_name)
            if (const UILayoutNode* theirs = used->FindOwn(name, false)) return {used.get(), theirs};
    // Packages further down are searched only when the name says which package is meant. The
    // search ends because no package is loaded again beneath itself.
    if (!package.empty())
        for (const auto& used : _uses)
            if (Found deeper = used->Find(std::string(package) + "/" + std::string(name))) return deeper;
    if (_theme && (package.empty() || package == _theme->_name))
        if (const UILayoutNode* common = _theme->FindOwn(name, false)) return {_theme.get(), common};
    return {};
}

// The same order as for items, but names are taken whole: a package in front of a style name is
// not split off.
UILayoutSource::Found UILayoutSource::FindStyle(std::string_view name) const {
    if (const UILayoutNode* own = FindOwn(name, true)) return {this, own};
    for (const auto& used : _uses)
        if (const UILayoutNode* theirs = used->FindOwn(name, true)) return {used.get(), theirs};
    if (_theme)
        if (const UILayoutNode* common = _theme->FindOwn(name, true)) return {_theme.get(), common};
    return {};
}

// Its names as everyone understands them.
UILayoutNode UILayoutSource::Qualified(UILayoutNode node) {
    // A short name holds in the package where it was written. Merge gives the node a new home,
    // where the same name could mean another item or none, so these values become full urls first.
    // Values that are not found stay as they are.
    for (TextLine::Pair& pair : node.Line.Pairs) {
        if (pair.Key != "icon" && pair.Key != "cell" && pair.Key != "selectedicon") continue;
        if (Found found = node.Home->Find(pair.Value)) pair.Value = found.Url();
    }
    return node;
}

// Lays own over base. With "gap" 4 and "align" left in the base and "gap" 8 in own, the result has
// "gap" 8 and "align" left. Words are not mixed: if own has some, they replace all of the base's.
// The kind stays that of the base.
UILayoutNode UILayoutSource::Merge(const UILayoutNode& base, const UILayoutNode& own) {
    UILayoutNode merged = base.Home == own.Home ? base : Qualified(base);
    merged.Home = own.Home;
    merged.Name = own.Name;
    merged.Line.Number = own.Line.Number;
    TextLine line = own.Line;  // mistakes are reported where it was written last
    std::vector<TextLine::Pair> pairs = merged.Line.Pairs;
    for (const TextLine::Pair& pair : own.Line.Pairs) {
        auto same = std::ranges::find(pairs, pair.Key, &TextLine::Pair::Key);
        if (same == pairs.end())
            pairs.push_back(pair);
        else
            *same = pair;
    }
    line.Pairs = std::move(pairs);
    merged.Line = std::move(line);
    if (!own.Words.empty()) merged.Words = own.Words;
    // Children of the base keep their order and new ones follow. A "set" child changes the one of
    // its name whatever its kind; others must match in kind too. Children without a name never
    // match and are added.
    for (const UILayoutNode& child : own.Children) {
        auto same = std::ranges::find_if(merged.Children, [&](const UILayoutNode& each) {
            return !child.Name.empty() && each.Name == child.Name && (child.Kind == "set" || child.Kind == each.Kind);
        });
        if (same == merged.Children.end())
            merged.Children.push_back(child);
        else
            *same = Merge(*same, child);
    }
    return merged;
}

// The base is completed before own is laid over it, so in a chain A like B like C, C lies at the
// bottom and A has the last word.
UILayoutNode UILayoutSource::Complete(const UILayoutNode& node, int depth) {
    UILayoutNode own = node;
    std::string like = own["like"].AsText("");
    // "like" may be a pair or a word followed by the name; the word wins if both are there. Both
    // words go, or they would pass for placement later.
    if (auto word = std::ranges::find(own.Words, "like"); word != own.Words.end() && word + 1 != own.Words.end()) {
        like = *(word + 1);
        own.Words.erase(word, word + 2);
    }
    if (like.empty()) return own;
    Found base = node.Home->Find(like);
    // The depth limit ends circles such as A like B like A. On each of these mistakes the node is
    // returned without its base.
    if (!base || base.Item->Kind != "component" || depth > 20) {
        node.Report(depth > 20 ? "it is like itself in the end" : "there is no component " + like);
        return own;
    }
    // Dropped so that the merged node no longer asks for a base it already contains.
    std::erase_if(own.Line.Pairs, [](const auto& pair) { return pair.Key == "like"; });
    return Merge(Complete(*base.Item, depth + 1), own);
}

}  // namespace Engine
