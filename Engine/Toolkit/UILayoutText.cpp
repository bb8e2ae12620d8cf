/*
 * Turns a line of a layout into a text style, and that style into the keys of a block.
 * ReadTextStyle lays values over one another, from general to particular: the defaults, the style
 * named "text", the words for a side, the named style with its bases, and last the line's own
 * pairs. A pair that is absent leaves the value from the step before. WriteTextStyle skips several
 * values that equal the defaults.
 */
#include "Engine/Toolkit/UILayoutText.h"

#include <algorithm>

#include "Engine/Data/Numbers.h"

namespace Engine {
namespace {

// Descriptions are long in some language at least.
bool Wraps(const UILayoutNode& node) {
    return node.HasWord("wrap") || node.Name.find("Des") != std::string::npos ||
           node.Name.find("Content") != std::string::npos;
}

// Goes down to the base style first and applies its own pairs on the way back, so the nearest line
// wins. The depth limit ends styles that are like each other in a circle.
void ReadStyle(TextStyle& style, const UILayoutNode& node, int depth = 0) {
    // Only the text itself, at depth 0, falls back to "title" or "input". Deeper nodes are styles,
    // where an absent key ends the chain.
    std::string name = node["style"].AsText(depth == 0 && IsTitle(node)          ? "title"
                                            : depth == 0 && node.Kind == "input" ? "input"
                                                                                 : "");
    if (!name.empty()) {
        // Looked up from the package that wrote this line, so a style taken from another package
        // finds its own bases there.
        auto found = node.Home->FindStyle(name);
        if (found && depth < 10)
            ReadStyle(style, *found.Item, depth + 1);
        else
            node.Report("there is no text style " + name);
    }
    // "font=Title,72": a name, a size, or both.
    for (const std::string& part : node["font"].AsTexts()) {
        // What reads as a number is the size, in either order: "72,Title" equals "Title,72", and a
        // size of 5000 becomes 1000.
        if (auto size = ReadFloat(part))
            style.Size = std::clamp(*size, 1.0f, 1000.0f);
        else
            style.Font = part;
    }
    // A single colour also removes a gradient taken over from a base style.
    if (auto tints = node["color"].Parts(); !tints.empty()) {
        style.Tint = tints[0].AsColor();
        style.BottomTint = tints.size() > 1 ? std::optional(tints[1].AsColor()) : std::nullopt;
    }
    if (auto edge = node["outline"].Parts(); !edge.empty()) {
        style.OutlineWidth = edge[0].AsFloat();
        if (edge.size() > 1) style.OutlineTint = edge[1].AsColor();
    }
    // With one part the offset becomes zero, and WriteTextStyle then writes no shadow: this is how
    // a line drops an inherited one.
    if (auto shadow = node["shadow"].Parts(); !shadow.empty()) {
        style.ShadowOffset = shadow.size() > 1 ? Vec2{shadow[0].AsFloat(), shadow[1].AsFloat()} : Vec2{};
        if (shadow.size() > 2) style.ShadowTint = shadow[2].AsColor();
    }
    // Passing the present value as the fallback keeps the inherited choice when the key is absent
    // or its word is unknown.
    style.Align = Choose(node["align"], style.Align,
                         {{"left", TextAlign::Left}, {"center", TextAlign::Center}, {"right", TextAlign::Right}});
    style.VerticalAlign = Choose(node["valign"], style.VerticalAlign,
                                 {{"top", TextVerticalAlign::Top},
                                  {"middle", TextVerticalAlign::Middle},
                                  {"bottom", TextVerticalAlign::Bottom}});
    style.Sizing = Choose(node["sizing"], style.Sizing,
                          {{"fixed", TextSizing::Fixed},
                           {"both", TextSizing::Both},
                           {"height", TextSizing::Height},
                           {"shrink", TextSizing::Shrink}});
    style.Bold = node["bold"].AsBool(style.Bold);
    style.Italic = node["italic"].AsBool(style.Italic);
    style.Underline = node["underline"].AsBool(style.Underline);
    style.LineSpacing = node["linespacing"].AsFloat(style.LineSpacing);
    style.LetterSpacing = node["letterspacing"].AsFloat(style.LetterSpacing);
}

}  // namespace

bool IsTitle(const UILayoutNode& node) {
    return node.Kind == "text" && !node.Line.Has("style") &&
           (node.Name == "Title" || node.Name == "TitleText" || node.Name == "Text_Title");
}

TextStyle ReadTextStyle(const UILayoutNode& node) {
    TextStyle style;
    if (auto usual = node.Home->FindStyle("text")) ReadStyle(style, *usual.Item, 1);
    // Set before the line is read, so an align in the line or in its named style overrides these
    // words.
    if (node.HasWord("left") || node.HasWord("after")) style.Align = TextAlign::Left;
    if (node.HasWord("right") || node.HasWord("before")) style.Align = TextAlign::Right;
    ReadStyle(style, node);
    // Decided by the text's own words and name alone; a style has no say in it.
    style.SingleLine = !Wraps(node);
    return style;
}

void WriteTextStyle(UIBlock& block, const TextStyle& style) {
    const TextStyle usual;
    // The exact comparison is enough, since an untouched value is still the very default it began
    // with.
    auto number = [&](UIKey key, float value, float other) {
        if (value != other) block.Set(key, value);
    };
    if (!style.Font.empty()) block.Set(UIKey::Font, style.Font);
    block.Set(UIKey::FontSize, style.Size);
    block.Set(UIKey::Tint, style.Tint);
    if (style.BottomTint) block.Set(UIKey::BottomTint, *style.BottomTint);
    number(UIKey::TextAlign, static_cast<float>(style.Align), static_cast<float>(usual.Align));
    block.Set(UIKey::TextVerticalAlign, static_cast<float>(style.VerticalAlign));
    number(UIKey::Sizing, static_cast<float>(style.Sizing), static_cast<float>(usual.Sizing));
    block.Set(UIKey::SingleLine, style.SingleLine ? 1.0f : 0.0f);
    number(UIKey::Bold, style.Bold, false);
    number(UIKey::Italic, style.Italic, false);
    number(UIKey::Underline, style.Underline, false);
    number(UIKey::LineSpacing, style.LineSpacing, 0);
    number(UIKey::LetterSpacing, style.LetterSpacing, 0);
    number(UIKey::OutlineWidth, style.OutlineWidth, 0);
    // Without a width the tint would have nothing to colour, so the key is left out.
    if (style.OutlineWidth > 0) block.Set(UIKey::OutlineTint, style.OutlineTint);
    if (style.ShadowOffset != Vec2{}) {
        block.Set(UIKey::ShadowOffset, style.ShadowOffset);
        block.Set(UIKey::ShadowTint, style.ShadowTint);
    }
}

}  // namespace Engine
