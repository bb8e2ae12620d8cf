/*
 * Finds the component behind a line and works out what size and behaviour the placer should assume
 * for it. PartOf resolves a kind and style to a completed component, ChildAt uses it to follow
 * paths into components, and ShapeOf uses it to describe an instance by the words and attributes
 * of its component. Lookups start from the Home of the node.
 */
#include "Engine/Toolkit/UILayoutParts.h"

#include <cmath>

#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UILayoutText.h"

namespace Engine {
namespace {

constexpr Vec2 FullSize{3326, 1536};
constexpr Vec2 UsualComponentSize{600, 400};

std::string StyleOf(const UILayoutNode& node) {
    std::string style = node["style"].AsText("");
    // A given style= wins. Otherwise "close" anywhere in a button's name, in upper or lower case,
    // is enough: "CloseButton" becomes button.close.
    if (style.empty() && node.Kind == "button" && ToLower(node.Name).find("close") != std::string::npos) return "close";
    return style;
}

Vec2 PictureSize(const UILayoutNode& picture) {
    Vec2 size = picture.HasWord("emoji") ? Vec2{136, 128} : Vec2{128, 128};
    // Relies on IsSize leaving the size alone for words that are none. An explicit size= wins over
    // all of them.
    for (const std::string& word : picture.Words) UILayoutPlacer::IsSize(word, &size);
    return picture["size"].AsVec2(size);
}

}  // namespace

// The component behind a kind that is none of the plain ones: "button" with style=green is the part "button.green".
std::optional<UILayoutPart> PartOf(const UILayoutNode& node) {
    std::string style = StyleOf(node);
    UILayoutSource::Found found;
    if (!style.empty()) {
        found = node.Home->Find(node.Kind + "." + style);
        if (!found) node.Report("there is no " + node.Kind + " of the style " + style);
    }
    // A missing style is reported above, and the plain kind takes its place. Something found that
    // is no component, such as a picture, counts as nothing.
    if (!found) found = node.Home->Find(node.Kind);
    if (!found || found.Item->Kind != "component") return std::nullopt;
    return UILayoutPart{found, UILayoutSource::Complete(*found.Item)};
}

std::optional<UILayoutNode> ChildAt(const UILayoutNode& node, std::string_view path) {
    size_t slash = path.find('/');
    const UILayoutNode* child = node.Child(path.substr(0, slash));
    if (!child) return std::nullopt;
    if (slash == std::string_view::npos) return *child;
    path.remove_prefix(slash + 1);
    // In "Panel/Title", a Title written below this Panel wins over the one inside its component.
    // The result is a copy because the completed component lives only within this call.
    if (auto own = ChildAt(*child, path)) return own;
    auto part = child->IsPlain() ? std::nullopt : PartOf(*child);
    return part ? ChildAt(part->Whole, path) : std::nullopt;
}

Vec2 SizeOfComponent(const UILayoutNode& component) {
    Vec2 size = UsualComponentSize;
    // Later sources win: the usual size, then "full", then a size among the words, then size=.
    if (component.HasWord("full")) size = FullSize;
    for (const std::string& word : component.Words) UILayoutPlacer::IsSize(word, &size);
    size = component["size"].AsVec2(size);
    constexpr float Largest = 20000;
    if (size.X < 0 || size.Y < 0 || size.X > Largest || size.Y > Largest) {
        component.Report("a size is 0 to 20000 in both directions");
        // A size out of range is not cut to the limit but replaced by 600 by 400.
        return UsualComponentSize;
    }
    return size;
}

UILayoutShape ShapeOf(const UILayoutNode& node) {
    UILayoutShape shape;
    if (node.IsText()) {
        TextStyle style = ReadTextStyle(node);
        bool wraps = !style.SingleLine;
        // An estimate from the font size alone: at 50 a text is 300 wide and 130 high if it wraps,
        // or 68 high on a single line, as 67.5 is rounded up.
        shape.Size = {style.Size * 6, std::ceil(style.Size * (wraps ? 2.6f : 1.35f))};
        shape.GrowsX = true;
        shape.GrowsY = wraps;
        shape.IsTitle = IsTitle(node);
        if (auto title = node.Home->FindStyle("title"); title && shape.IsTitle) {
            shape.Outside = (*title.Item)["outside"].AsVec2({0, 0});
            shape.Inset = (*title.Item)["inset"].AsVec2({0, 0});
        }
    } else if (node.Kind == "image" || node.Kind == "loader") {
        shape.Size = {140, 140};
        std::string icon = node["icon"].AsText("");
        // A known picture brings its own size; otherwise 140 by 140 stays.
        if (auto found = node.Home->Find(icon); found && found.Item->Kind == "picture")
            shape.Size = PictureSize(*found.Item);
    } else if (node.Kind == "graph") {
        shape.Size = {100, 100};
    } else if (node.Kind == "holder" || node.Kind == "group") {
        shape.Floats = true;
    } else if (node.Kind == "list" || node.Kind == "box") {
        shape.Size = {400, 240};
        shape.GrowsX = shape.GrowsY = true;
    } else if (auto part = PartOf(node)) {
        shape.Size = SizeOfComponent(part->Whole);
        auto pad = part->Whole["pad"].AsFloats();
        if (pad.size() == 4) shape.Pad = {pad[0], pad[1], pad[2], pad[3]};
        shape.IsPanel = part->Whole.HasWord("container");
        shape.IsClose = part->Whole.HasWord("onedge");
        shape.Outside = part->Whole["outside"].AsVec2({0, 0});
        shape.GrowsX = part->Whole.HasWord("grows");
        // Needs GrowsX from the line above: a component that grows is not treated as a button even
        // if it extends one.
        shape.IsButton = part->Whole["extends"].AsText("") == "button" && !shape.GrowsX;
    }
    return shape;
}

}  // namespace Engine
