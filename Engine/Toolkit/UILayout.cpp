#include "Engine/Toolkit/UILayout.h"

#include <set>

#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Graphics/AtlasPacker.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UILayoutMotion.h"
#include "Engine/Toolkit/UILayoutPlacer.h"
#include "Engine/Toolkit/UILayoutSource.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackagePictures.h"
#include "Engine/Toolkit/UIProgressBar.h"

namespace Engine {

namespace {

constexpr Vec2 FullSize{3326, 1536};
constexpr Vec2 UsualComponentSize{600, 400};

bool IsText(std::string_view kind) {
    return kind == "text" || kind == "richtext" || kind == "input";
}
bool IsPlain(std::string_view kind) {
    return IsText(kind) || kind == "image" || kind == "loader" || kind == "graph" || kind == "holder" ||
           kind == "list" || kind == "group" || kind == "box";
}
bool IsRow(std::string_view kind) {
    return kind == "row" || kind == "column" || kind == "grid";
}
// Lines that are no objects.
bool IsRule(std::string_view kind) {
    return kind == "controller" || kind == "when" || kind == "transition" || kind == "window" || kind == "set" ||
           kind == "item" || kind == "tie" || kind == "mask";
}
bool HoldsIgnoringCase(std::string_view text, std::string_view part) {
    return ToLower(text).find(part) != std::string::npos;
}

class Compiler {
public:
    Compiler(std::string_view text, std::string_view file, const UILayoutResources& resources)
        : _resources(resources), _source(text, file, resources) {}

    UICompiledPackage Compile() {
        UICompiledPackage result;
        result.Name = _source.Name();
        if (_resources.Contract) ReadContract();
        UIBlock root{UITag::Package, _source.Name(), {}, {}};
        root.Set(UIKey::Id, _source.Id());
        for (const std::string& name : _source.Uses()) {
            root.Add(UITag::Needed, name);
            result.Needs.push_back(name);
        }
        PaintPictures(root, result);
        for (const UILayoutNode& item : _source.Items()) {
            if (item.Kind != "component") continue;
            UILayoutNode whole = UILayoutSource::Complete(item);
            AddMissing(whole);
            UIBlock& block = root.Add(UITag::Component, item.Name);
            Vec2 size = SizeOf(whole);
            block.Set(UIKey::Id, whole["id"].AsText(""));
            if (block.Text(UIKey::Id).empty()) block.Attributes.clear();
            WriteComponent(block, whole, size);
            for (const UILayoutNode& line : whole.Children)
                if (line.Kind == "window") AddWindow(result, whole, line);
            whole.Line.ReportUnused();
        }
        for (const auto& [name, demands] : _contract)
            if (!_source.Find(name)) demands.Report("the package has no component " + name);
        result.Errors = _source.Errors();
        if (_contractTree) {
            auto more = _contractTree->Errors();
            result.Errors.insert(result.Errors.end(), more.begin(), more.end());
        }
        result.Warnings = std::move(_warnings);
        if (result.Errors.empty()) result.Bytes = WriteBlock(root);
        return result;
    }

private:
    struct Part {
        UILayoutSource::Found From;
        UILayoutNode Whole;
    };

    // --- Pictures ---

    void PaintPictures(UIBlock& root, UICompiledPackage& result) {
        AtlasPacker packer({.PageSize = 2048, .Padding = 2, .TrimEdges = false});
        std::vector<std::pair<const UILayoutNode*, UIPaintedPicture>> pictures;
        for (const UILayoutNode& item : _source.Items()) {
            if (item.Kind != "picture") continue;
            UIPaintedPicture painted = PaintPicture(item.Line, _resources.File);
            item["id"].AsText("");
            item.Line.ReportUnused();
            if (painted.Content.IsEmpty()) continue;
            packer.Add(std::move(painted.Content));
            pictures.emplace_back(&item, std::move(painted));
        }
        if (pictures.empty()) return;
        packer.Pack();
        for (size_t i = 0; i < packer.Pages().size(); ++i) {
            std::string file = "atlas" + std::to_string(i) + ".png";
            root.Add(UITag::Atlas, file);
            result.Atlases.push_back({_source.Name() + "_" + file, std::move(packer.Pages()[i])});
        }
        for (size_t i = 0; i < pictures.size(); ++i) {
            const auto& place = packer.Places()[i];
            const auto& [item, painted] = pictures[i];
            UIBlock& block = root.Add(UITag::Picture, item->Name);
            if (std::string id = (*item)["id"].AsText(""); !id.empty()) block.Set(UIKey::Id, id);
            block.Set(UIKey::Address, static_cast<float>(place.Page));
            block.Set(UIKey::Region, Vec4{place.Region.X, place.Region.Y, place.Region.Width, place.Region.Height});
            block.Set(UIKey::Size, place.UntrimmedSize);
            const float* slice = painted.NineSlice;
            if (slice[0] + slice[1] + slice[2] + slice[3] > 0)
                block.Set(UIKey::Slice, Vec4{slice[0], slice[1], slice[2], slice[3]});
        }
    }

    // A picture or component by the name that the line uses for it. Other addresses are the game's own.
    std::string Url(const UILayoutNode& node, const std::string& name, std::string_view wanted) {
        bool isForeign = name.find("://") != std::string::npos && !name.starts_with("ui://");
        if (name.empty() || isForeign) return name;
        auto found = node.Home->Find(name);
        if (found && (wanted.empty() || found.Item->Kind == wanted)) return found.Url();
        node.Report("there is no " + std::string(wanted.empty() ? "item" : wanted) + " " + name);
        return {};
    }

    // --- Shapes ---

    // The component behind a kind that is none of the plain ones: "button" with style=green is the part "button.green".
    std::optional<Part> PartOf(const UILayoutNode& node) {
        std::string style = StyleOf(node);
        UILayoutSource::Found found;
        if (!style.empty()) {
            found = node.Home->Find(node.Kind + "." + style);
            if (!found) node.Report("there is no " + node.Kind + " of the style " + style);
        }
        if (!found) found = node.Home->Find(node.Kind);
        if (!found || found.Item->Kind != "component") return std::nullopt;
        return Part{found, UILayoutSource::Complete(*found.Item)};
    }
    std::string StyleOf(const UILayoutNode& node) {
        std::string style = node["style"].AsText("");
        if (style.empty() && node.Kind == "button" && HoldsIgnoringCase(node.Name, "close")) return "close";
        return style;
    }

    static Vec2 SizeOf(const UILayoutNode& component) {
        Vec2 size = UsualComponentSize;
        if (component.HasWord("full")) size = FullSize;
        for (const std::string& word : component.Words) UILayoutPlacer::IsSize(word, &size);
        size = component["size"].AsVec2(size);
        return size;
    }

    UILayoutShape ShapeOf(const UILayoutNode& node) {
        UILayoutShape shape;
        if (IsText(node.Kind)) {
            TextStyle style = TextStyleOf(node);
            bool wraps = Wraps(node);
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
            shape.Size = SizeOf(part->Whole);
            auto pad = part->Whole["pad"].AsFloats();
            if (pad.size() == 4) shape.Pad = {pad[0], pad[1], pad[2], pad[3]};
            shape.IsPanel = part->Whole.HasWord("container");
            shape.IsClose = part->Whole.HasWord("onedge");
            shape.Outside = part->Whole["outside"].AsVec2({0, 0});
            shape.GrowsX = part->Whole.HasWord("grows");
            shape.IsButton = part->Whole["extends"].AsText("") == "button" && !shape.GrowsX;
        }
        return shape;
    }
    static Vec2 PictureSize(const UILayoutNode& picture) {
        Vec2 size = picture.HasWord("emoji") ? Vec2{136, 128} : Vec2{128, 128};
        for (const std::string& word : picture.Words) UILayoutPlacer::IsSize(word, &size);
        return picture["size"].AsVec2(size);
    }
    static bool IsTitle(const UILayoutNode& node) {
        return node.Kind == "text" && !node.Line.Has("style") &&
               (node.Name == "Title" || node.Name == "TitleText" || node.Name == "Text_Title");
    }

    // --- Texts ---

    // Descriptions are long in some language at least.
    static bool Wraps(const UILayoutNode& node) {
        return node.HasWord("wrap") || node.Name.find("Des") != std::string::npos ||
               node.Name.find("Content") != std::string::npos;
    }

    void ReadStyle(TextStyle& style, const UILayoutNode& node, int depth = 0) {
        std::string name = node["style"].AsText(depth == 0 && IsTitle(node)          ? "title"
                                                : depth == 0 && node.Kind == "input" ? "input"
                                                                                     : "");
        if (!name.empty()) {
            auto found = node.Home->FindStyle(name);
            if (found && depth < 10)
                ReadStyle(style, *found.Item, depth + 1);
            else
                node.Report("there is no text style " + name);
        }
        // "font=Title,72": a name, a size, or both.
        for (const std::string& part : node["font"].AsTexts()) {
            if (auto size = ReadFloat(part))
                style.Size = std::clamp(*size, 1.0f, 1000.0f);
            else
                style.Font = part;
        }
        if (auto tints = node["color"].Parts(); !tints.empty()) {
            style.Tint = tints[0].AsColor();
            style.BottomTint = tints.size() > 1 ? std::optional(tints[1].AsColor()) : std::nullopt;
        }
        if (auto edge = node["outline"].Parts(); !edge.empty()) {
            style.OutlineWidth = edge[0].AsFloat();
            if (edge.size() > 1) style.OutlineTint = edge[1].AsColor();
        }
        if (auto shadow = node["shadow"].Parts(); !shadow.empty()) {
            style.ShadowOffset = shadow.size() > 1 ? Vec2{shadow[0].AsFloat(), shadow[1].AsFloat()} : Vec2{};
            if (shadow.size() > 2) style.ShadowTint = shadow[2].AsColor();
        }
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
    TextStyle TextStyleOf(const UILayoutNode& node) {
        TextStyle style;
        if (auto usual = node.Home->FindStyle("text")) ReadStyle(style, *usual.Item, 1);
        if (node.HasWord("left") || node.HasWord("after")) style.Align = TextAlign::Left;
        if (node.HasWord("right") || node.HasWord("before")) style.Align = TextAlign::Right;
        ReadStyle(style, node);
        style.SingleLine = !Wraps(node);
        return style;
    }
    template <class E>
    static E Choose(const TextItem& item, E other, std::initializer_list<std::pair<std::string_view, E>> choices) {
        if (!item) return other;
        std::string text = item.AsText(), all;
        for (const auto& [name, value] : choices) {
            if (name == text) return value;
            all += (all.empty() ? "" : ", ") + std::string(name);
        }
        item.ReportUnfit("one of " + all);
        return other;
    }
    static void WriteTextStyle(UIBlock& block, const TextStyle& style) {
        const TextStyle usual;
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
        if (style.OutlineWidth > 0) block.Set(UIKey::OutlineTint, style.OutlineTint);
        if (style.ShadowOffset != Vec2{}) {
            block.Set(UIKey::ShadowOffset, style.ShadowOffset);
            block.Set(UIKey::ShadowTint, style.ShadowTint);
        }
    }

    // --- Attributes ---

    static void WriteNumber(UIBlock& block, UIKey key, const TextItem& item) {
        if (item) block.Set(key, item.AsFloat());
    }
    static void WriteFlag(UIBlock& block, UIKey key, const TextItem& item) {
        if (item) block.Set(key, item.AsBool() ? 1.0f : 0.0f);
    }
    static void WriteText(UIBlock& block, UIKey key, const TextItem& item) {
        if (item) block.Set(key, item.AsText());
    }
    static void WritePair(UIBlock& block, UIKey key, const TextItem& item) {
        if (item) block.Set(key, item.AsVec2());
    }

    static bool HasFullTransitions(const UILayoutNode& node) {
        return node.Kind == "component" && node.HasWord("full");
    }

    static std::string WayToShow(const UILayoutNode& node) {
        bool isWindow =
            std::ranges::any_of(node.Children, [](const UILayoutNode& line) { return line.Kind == "window"; });
        return node["Show"].AsText(isWindow && HasFullTransitions(node) ? "pop" : "");
    }

    void WriteCommon(UIBlock& block, const UILayoutNode& node) {
        if (node.HasWord("hidden")) block.Set(UIKey::Visible, 0.0f);
        if (node.HasWord("untouchable")) block.Set(UIKey::Touchable, 0.0f);
        if (node.HasWord("grey")) block.Set(UIKey::Greyed, 1.0f);
        if (node.HasWord("opaque")) block.Set(UIKey::Opaque, 1.0f);
        if (node.HasWord("through")) block.Set(UIKey::Opaque, 0.0f);
        if (node.HasWord("clip")) block.Set(UIKey::Clips, 1.0f);
        if (node["pivot"]) {
            auto parts = node["pivot"].AsTexts();
            Vec2 pivot =
                parts.size() > 1 ? Vec2{ReadFloat(parts[0]).value_or(0), ReadFloat(parts[1]).value_or(0)} : Vec2{};
            block.Set(UIKey::Pivot, pivot);
            if (parts.size() > 2 && parts[2] == "anchor") block.Set(UIKey::PivotIsAnchor, 1.0f);
        } else if (std::string way = WayToShow(node); way == "pop" || way == "grow") {
            block.Set(UIKey::Pivot, Vec2{0.5f, 0.5f});  // else it would grow out of its corner
        }
        WritePair(block, UIKey::Scale, node["scale"]);
        WriteNumber(block, UIKey::Rotation, node["rotation"]);
        WriteNumber(block, UIKey::Alpha, node["alpha"]);
        WriteNumber(block, UIKey::Order, node["order"]);
        WriteText(block, UIKey::Data, node["data"]);
        WriteText(block, UIKey::GroupName, node["group"]);
        if (node["mask"]) {
            std::string mask = node["mask"].AsText();
            block.Set(UIKey::MaskReversed, mask.starts_with('!') ? 1.0f : 0.0f);
            block.Set(UIKey::Mask, mask.substr(mask.starts_with('!') ? 1 : 0));
        }
        WriteText(block, UIKey::Text, node["text"]);
        WriteText(block, UIKey::TextKey, node["key"]);
        if (node["icon"]) block.Set(UIKey::Icon, Url(node, node["icon"].AsText(), {}));
    }

    void WriteKind(UIBlock& block, const UILayoutNode& node) {
        // Buttons, bars and what else is built of parts
        if (node["mode"])
            block.Set(
                UIKey::Mode,
                static_cast<float>(Choose(
                    node["mode"], UIButtonMode::Push,
                    {{"push", UIButtonMode::Push}, {"check", UIButtonMode::Check}, {"radio", UIButtonMode::Radio}})));
        if (node.HasWord("selected")) block.Set(UIKey::Selected, 1.0f);
        WriteText(block, UIKey::SelectedText, node["selectedtext"]);
        if (node["selectedicon"]) block.Set(UIKey::SelectedIcon, Url(node, node["selectedicon"].AsText(), {}));
        WriteNumber(block, UIKey::PressScale, node["press"]);
        WriteText(block, UIKey::ClickTransition, node["onclick"]);
        WriteNumber(block, UIKey::Minimum, node["min"]);
        WriteNumber(block, UIKey::Maximum, node["max"]);
        WriteNumber(block, UIKey::Value, node["value"]);
        if (node["shows"])
            block.Set(UIKey::TitleKind, static_cast<float>(Choose(node["shows"], UIProgressTitle::Percent,
                                                                  {{"percent", UIProgressTitle::Percent},
                                                                   {"both", UIProgressTitle::ValueAndMax},
                                                                   {"value", UIProgressTitle::Value},
                                                                   {"max", UIProgressTitle::Max},
                                                                   {"none", UIProgressTitle::None}})));
        if (node.HasWord("reversed")) block.Set(UIKey::Reversed, 1.0f);
        if (node["page"]) {
            std::string page = node["page"].AsText();
            size_t equals = page.find('=');
            if (equals == std::string::npos) node["page"].ReportUnfit("a controller and its page: page=tabs=first");
            block.Set(UIKey::PageOf, page.substr(0, equals));
            block.Set(UIKey::Page, equals == std::string::npos ? "" : page.substr(equals + 1));
            if (!block.Has(UIKey::Mode)) block.Set(UIKey::Mode, static_cast<float>(UIButtonMode::Radio));
        }
        if (node["scroll"]) {
            std::string ways = node["scroll"].AsText();
            if (ways != "x" && ways != "y" && ways != "xy" && ways != "no")
                node["scroll"].ReportUnfit("x, y, xy or no");
            if (ways != "no")
                block.Set(UIKey::Scroll, Vec2{ways.find('x') != std::string::npos ? 1.0f : 0.0f,
                                              ways.find('y') != std::string::npos ? 1.0f : 0.0f});
        }
        WriteFlag(block, UIKey::Draggable, node["drag"]);
        WriteFlag(block, UIKey::Snaps, node["snap"]);
        WriteFlag(block, UIKey::Paged, node["paged"]);
        if (node["view"]) {
            auto edges = node["view"].AsFloats();
            if (edges.size() == 4)
                block.Set(UIKey::ScrollMargins, Vec4{edges[0], edges[1], edges[2], edges[3]});
            else
                node["view"].ReportUnfit("left,top,right,bottom");
        }
    }

    void WritePictureLook(UIBlock& block, const UILayoutNode& node) {
        if (node["color"]) block.Set(UIKey::Tint, node["color"].AsColor());
        WriteText(block, UIKey::Material, node["material"]);
        if (node["flip"])
            block.Set(UIKey::Flip, static_cast<float>(Choose(
                                       node["flip"], UIFlip::None,
                                       {{"x", UIFlip::Horizontal}, {"y", UIFlip::Vertical}, {"xy", UIFlip::Both}})));
        if (node["filling"]) {
            auto parts = node["filling"].AsTexts();
            UIFillWay way = parts[0] == "x"   ? UIFillWay::Horizontal
                            : parts[0] == "y" ? UIFillWay::Vertical
                                              : UIFillWay::Radial;
            if (parts[0] != "x" && parts[0] != "y" && parts[0] != "radial")
                node["filling"].ReportUnfit("x, y or radial");
            block.Set(UIKey::FillWay, static_cast<float>(way));
            if (parts.size() > 1 && parts[1] == "end") block.Set(UIKey::FillFromEnd, 1.0f);
        }
        WriteNumber(block, UIKey::FillAmount, node["amount"]);
        WriteFlag(block, UIKey::Tiled, node["tiled"]);
        if (node.Kind != "loader") return;
        if (node["fit"])
            block.Set(UIKey::Fit, static_cast<float>(Choose(node["fit"], UIFit::Inside,
                                                            {{"none", UIFit::None},
                                                             {"inside", UIFit::Inside},
                                                             {"width", UIFit::Width},
                                                             {"height", UIFit::Height},
                                                             {"stretch", UIFit::Stretch},
                                                             {"cover", UIFit::Cover}})));
        WritePair(block, UIKey::Align, node["align"]);
        WriteFlag(block, UIKey::ShrinkOnly, node["shrinkonly"]);
        WriteFlag(block, UIKey::AutoSize, node["autosize"]);
    }

    void WriteGraph(UIBlock& block, const UILayoutNode& node) {
        std::string shape = node["shape"].AsText(node.Line.Has("fill") || node.Line.Has("line") ? "rect" : "");
        if (shape.empty()) return;
        if (shape != "rect" && shape != "ellipse") node["shape"].ReportUnfit("rect or ellipse");
        block.Set(UIKey::Shape, shape);
        block.Set(UIKey::FillTint, node["fill"].AsColor(White));
        if (auto line = node["line"].Parts(); !line.empty()) {
            block.Set(UIKey::LineWidth, line[0].AsFloat());
            block.Set(UIKey::LineTint, line.size() > 1 ? line[1].AsColor() : Black);
        }
        auto radii = node["radius"].AsFloats();
        if (radii.size() == 1) radii.assign(4, radii[0]);
        if (radii.size() == 4) block.Set(UIKey::Radii, Vec4{radii[0], radii[1], radii[2], radii[3]});
    }

    void WriteList(UIBlock& block, const UILayoutNode& node) {
        UIListLayout layout = Choose(node["layout"], UIListLayout::Column,
                                     {{"column", UIListLayout::Column},
                                      {"row", UIListLayout::Row},
                                      {"grid", UIListLayout::FlowRows},
                                      {"gridx", UIListLayout::FlowColumns}});
        bool isUpright = layout == UIListLayout::Column || layout == UIListLayout::FlowRows;
        block.Set(UIKey::Layout, static_cast<float>(layout));
        if (!node.Line.Has("scroll")) block.Set(UIKey::Scroll, isUpright ? Vec2{0, 1} : Vec2{1, 0});
        block.Set(UIKey::Gap, node["gap"].AsVec2({16, 16}));
        if (node["cell"]) block.Set(UIKey::Cell, Url(node, node["cell"].AsText(), "component"));
        WriteNumber(block, UIKey::Columns, node["columns"]);
        WriteText(block, UIKey::PageOf, node["tabs"]);
        if (node["align"])
            block.Set(UIKey::ItemAlign, node["align"].AsVec2());
        else if (layout != UIListLayout::Column && layout != UIListLayout::Row)
            block.Set(UIKey::ItemAlign, Vec2{0.5f, 0});
        block.Set(UIKey::Stretches, node["stretch"].AsBool(layout == UIListLayout::Column) ? 1.0f : 0.0f);
        if (node["selection"])
            block.Set(UIKey::Selection, static_cast<float>(Choose(node["selection"], UIListSelection::Single,
                                                                  {{"single", UIListSelection::Single},
                                                                   {"multiple", UIListSelection::Multiple},
                                                                   {"none", UIListSelection::None}})));
        block.Set(UIKey::Opaque, node.HasWord("opaque") ? 1.0f : 0.0f);
        for (const UILayoutNode& item : node.Children) {
            if (item.Kind != "item") {
                item.Report("a list holds only items");
                continue;
            }
            UIBlock& child = block.Add(UITag::Item, item["name"].AsText(""));
            if (item["cell"]) child.Set(UIKey::Url, Url(item, item["cell"].AsText(), "component"));
            WriteCommon(child, item);
            WriteKind(child, item);
            item.Line.ReportUnused();
        }
    }

    // --- Components ---

    // What stands in a component of a known size: its objects, pages and transitions.
    void WriteComponent(UIBlock& block, const UILayoutNode& node, Vec2 size) {
        if (++_depth > 20) {
            node.Report("it is nested too deeply");
            --_depth;
            return;
        }
        block.Set(UIKey::Size, size);
        WriteText(block, UIKey::Class, node["class"]);
        WriteText(block, UIKey::Extends, node["extends"]);
        WriteCommon(block, node);
        WriteKind(block, node);
        if (!block.Text(UIKey::Mask).empty() && !Child(node, block.Text(UIKey::Mask)))
            node["mask"].ReportUnfit("a child of it");
        auto pads = node["pad"].AsFloats();
        Vec4 pad = pads.size() == 4 ? Vec4{pads[0], pads[1], pads[2], pads[3]} : Vec4{};
        node["outside"].AsVec2({0, 0});

        UILayoutPlacer placer({0, 0, size.X, size.Y}, pad);
        std::vector<int> things;
        std::set<std::string> names;
        AddThings(placer, things, names, node.Children, -1);
        placer.PlaceAll();
        for (int index : things) {
            const auto& thing = placer[index];
            if (!thing.IsRow)
                WriteObject(block, *thing.Node, thing);
            else
                thing.Node->Line.ReportUnused();
        }
        WriteRules(block, node);
        --_depth;
    }

    void AddThings(UILayoutPlacer& placer, std::vector<int>& things, std::set<std::string>& names,
                   const std::vector<UILayoutNode>& nodes, int row) {
        for (const UILayoutNode& node : nodes) {
            if (IsRule(node.Kind)) continue;
            if (IsRow(node.Kind)) {
                int index = placer.Add(node, {}, row);
                things.push_back(index);
                AddThings(placer, things, names, node.Children, index);
                continue;
            }
            if (!IsPlain(node.Kind) && !PartOf(node)) {
                node.Report("there is no kind or component \"" + node.Kind + "\"");
                continue;
            }
            if (!names.insert(node.Name).second) node.Report("two children are named \"" + node.Name + "\"");
            things.push_back(placer.Add(node, ShapeOf(node), row));
        }
    }

    void WriteObject(UIBlock& parent, const UILayoutNode& node, const UILayoutPlacer::Thing& thing) {
        UIBlock block{TagOf(node), node.Name, {}, {}};
        Vec2 size{thing.Place.Width, thing.Place.Height};
        if (block.Tag == UITag::Instance) WriteInstance(block, node, size);
        if (node.Kind == "box") {
            if (!node.HasWord("opaque")) block.Set(UIKey::Opaque, 0.0f);
            WriteComponent(block, node, size);
        }
        block.Set(UIKey::Size, size);
        block.Set(UIKey::Place, thing.Place.Position());
        WriteCommon(block, node);
        WriteKind(block, node);
        if (IsText(node.Kind)) WriteWords(block, node);
        if (node.Kind == "input" && !node.HasWord("bare")) AddField(parent, block, thing);
        if (node.Kind == "image" || node.Kind == "loader") WritePictureLook(block, node);
        if (node.Kind == "graph") WriteGraph(block, node);
        if (node.Kind == "list") WriteList(block, node);
        for (const auto& relation : thing.Relations)
            block.Add(UITag::Relation, relation.Other).Set(UIKey::Kind, static_cast<float>(relation.Kind));
        node.Line.ReportUnused();
        parent.Children.push_back(std::move(block));
    }

    static UITag TagOf(const UILayoutNode& node) {
        static const std::map<std::string_view, UITag> tags{
            {"text", UITag::Text},     {"richtext", UITag::RichText}, {"input", UITag::Input},  {"image", UITag::Image},
            {"loader", UITag::Loader}, {"graph", UITag::Graph},       {"holder", UITag::Graph}, {"list", UITag::List},
            {"group", UITag::Group},   {"box", UITag::Inline}};
        auto found = tags.find(node.Kind);
        return found == tags.end() ? UITag::Instance : found->second;
    }

    // What the player writes on. The words themselves keep away from its round ends.
    void AddField(UIBlock& parent, UIBlock& input, const UILayoutPlacer::Thing& thing) {
        constexpr float End = 34;
        UIBlock field{UITag::Image, "", {}, {}};
        field.Set(UIKey::Icon, std::string("ui://Theme/Field"));
        field.Set(UIKey::Size, thing.Place.Size());
        field.Set(UIKey::Place, thing.Place.Position());
        for (const auto& relation : thing.Relations)
            field.Add(UITag::Relation, relation.Other).Set(UIKey::Kind, static_cast<float>(relation.Kind));
        input.Set(UIKey::Size, Vec2{std::max(0.0f, thing.Place.Width - 2 * End), thing.Place.Height});
        input.Set(UIKey::Place, Vec2{thing.Place.X + End, thing.Place.Y});
        parent.Children.push_back(std::move(field));
    }

    void WriteWords(UIBlock& block, const UILayoutNode& node) {
        WriteTextStyle(block, TextStyleOf(node));
        if (node.HasWord("markup")) block.Set(UIKey::Markup, 1.0f);
        WriteText(block, UIKey::Prompt, node["prompt"]);
        WriteNumber(block, UIKey::MaxLength, node["max"]);
        if (node.HasWord("password")) block.Set(UIKey::Password, 1.0f);
    }

    // One that only changes what is there stays a reference; one with children of its own is written out.
    void WriteInstance(UIBlock& block, const UILayoutNode& node, Vec2 size) {
        auto part = PartOf(node);
        if (!part) return;
        bool hasOwn = std::ranges::any_of(node.Children, [](const UILayoutNode& child) { return child.Kind != "set"; });
        if (hasOwn) {
            block.Tag = UITag::Inline;
            UILayoutNode additions = node;
            additions.Words = part->Whole.Words;
            additions.Line.Pairs.clear();
            WriteComponent(block, UILayoutSource::Merge(part->Whole, additions), size);
            return;
        }
        block.Set(UIKey::Url, part->From.Url());
        for (const UILayoutNode& change : node.Children) {
            const UILayoutNode* target = Child(part->Whole, change.Name);
            if (!target) {
                change.Report(node.Kind + " has no child " + change.Name);
                continue;
            }
            UIBlock& written = block.Add(UITag::Override, change.Name);
            WriteCommon(written, change);
            WriteKind(written, change);
            for (const std::string& word : change.Words) {
                Vec2 given;
                if (UILayoutPlacer::IsSize(word, &given)) written.Set(UIKey::Size, given);
            }
            WritePair(written, UIKey::Size, change["size"]);
            WritePair(written, UIKey::Place, change["at"]);
            UILayoutNode look = UILayoutSource::Merge(*target, change);
            look.Home = change.Home;
            if (IsText(target->Kind) && (change.Line.Has("font") || change.Line.Has("color") ||
                                         change.Line.Has("outline") || change.Line.Has("style")))
                WriteTextStyle(written, TextStyleOf(look));
            if (!IsText(target->Kind)) WritePictureLook(written, change);
            for (const char* key : {"font", "color", "outline", "shadow", "style", "align"})
                (void)change[key].IsPresent();
            change.Line.ReportUnused();
        }
    }

    static const UILayoutNode* Child(const UILayoutNode& node, std::string_view name) {
        for (const UILayoutNode& child : node.Children) {
            if (IsRow(child.Kind)) {
                if (const UILayoutNode* inside = Child(child, name)) return inside;
            } else if (child.Name == name && !IsRule(child.Kind)) {
                return &child;
            }
        }
        return nullptr;
    }
    // Also deeper ones: "Panel/title".
    const UILayoutNode* ChildAt(const UILayoutNode& node, std::string_view path, UILayoutNode& storage) {
        size_t slash = path.find('/');
        const UILayoutNode* child = Child(node, path.substr(0, slash));
        if (!child || slash == std::string_view::npos) return child;
        if (const UILayoutNode* own = ChildAt(*child, path.substr(slash + 1), storage)) return own;
        if (IsPlain(child->Kind)) return nullptr;
        auto part = PartOf(*child);
        if (!part) return nullptr;
        storage = std::move(part->Whole);
        UILayoutNode deeper;
        const UILayoutNode* found = ChildAt(storage, path.substr(slash + 1), deeper);
        if (!found) return nullptr;
        UILayoutNode copy = *found;
        storage = std::move(copy);
        return &storage;
    }

    // --- Pages ---

    void WriteRules(UIBlock& block, const UILayoutNode& node) {
        std::map<std::string, std::vector<std::string>> controllers;
        for (const UILayoutNode& line : node.Children) {
            if (line.Kind != "controller") continue;
            auto pages = line["pages"].AsTexts();
            if (pages.empty()) line.Report("a controller needs pages=first,second");
            UIBlock& controller = block.Add(UITag::Controller, line.Name);
            for (const std::string& page : pages) controller.Add(UITag::Page, page);
            std::string start = line["start"].AsText(pages.empty() ? "" : pages.front());
            auto found = std::ranges::find(pages, start);
            if (found == pages.end() && start != "none") line["start"].ReportUnfit("one of its pages, or none");
            controller.Set(UIKey::Page, found == pages.end() ? -1.0f : static_cast<float>(found - pages.begin()));
            if (!controllers.emplace(line.Name, pages).second) line.Report("two controllers are named " + line.Name);
            line.Line.ReportUnused();
        }
        WritePages(block, node, controllers);
        for (const UILayoutNode& child : node.Children) CheckPage(child, controllers);
        WriteTransitions(block, node);
    }

    void CheckPage(const UILayoutNode& node, const std::map<std::string, std::vector<std::string>>& controllers) {
        if (IsRow(node.Kind))
            for (const UILayoutNode& child : node.Children) CheckPage(child, controllers);
        if (std::string tabs = node.Kind == "list" ? node["tabs"].AsText("") : "";
            !tabs.empty() && !controllers.contains(tabs))
            node.Report("there is no controller " + tabs);
        std::string page = IsRule(node.Kind) ? "" : node["page"].AsText("");
        size_t equals = page.find('=');
        if (equals == std::string::npos) return;
        auto controller = controllers.find(page.substr(0, equals));
        if (controller == controllers.end())
            node.Report("there is no controller " + page.substr(0, equals));
        else if (std::ranges::find(controller->second, page.substr(equals + 1)) == controller->second.end())
            node.Report("the controller " + controller->first + " has no page " + page.substr(equals + 1));
    }

    void WritePages(UIBlock& block, const UILayoutNode& node,
                    const std::map<std::string, std::vector<std::string>>& controllers) {
        // Several lines may speak about one child: it is hidden on all pages that hide it, and where some page shows
        // it, on all that do not.
        struct Visibility {
            std::set<std::string> Shown, Hidden;
        };
        std::map<std::pair<std::string, std::string>, Visibility> visibilities;
        for (const UILayoutNode& line : node.Children) {
            if (line.Kind == "tie") {
                // "tie status Row_1 Row_2": their controllers of that name follow this one.
                for (size_t i = 1; i < line.Words.size(); ++i) {
                    auto own = controllers.find(line.Words[0]);
                    if (own == controllers.end() || !Child(node, line.Words[i])) {
                        line.Report("there is no controller or child of that name");
                        continue;
                    }
                    for (const std::string& page : own->second)
                        WriteLook(block, line.Words[i], own->first, page, UILook::Page)
                            .Set(UIKey::Text, own->first + "=" + page);
                }
            }
            if (line.Kind != "when") continue;
            if (line.Line.Pairs.empty()) {
                line.Report("\"when\" needs a controller and its page: when status=empty hide List");
                continue;
            }
            const std::string controller = line.Line.Pairs[0].Key;
            auto pages = line[controller].AsTexts();
            auto known = controllers.find(controller);
            if (known == controllers.end()) {
                line.Report("there is no controller " + controller);
                continue;
            }
            for (const std::string& page : pages)
                if (std::ranges::find(known->second, page) == known->second.end())
                    line.Report("the controller " + controller + " has no page " + page);
            bool hides = line.HasWord("hide"), shows = line.HasWord("show");
            for (const std::string& name : line.Words) {
                if (name == "hide" || name == "show") continue;
                UILayoutNode storage;
                if (!ChildAt(node, name, storage)) {
                    line.Report("there is no child " + name);
                    continue;
                }
                if (hides || shows) {
                    auto& visibility = visibilities[{controller, name}];
                    (hides ? visibility.Hidden : visibility.Shown).insert(pages.begin(), pages.end());
                }
                for (const std::string& page : pages) WriteLooks(block, line, name, controller, page);
            }
            line.Line.ReportUnused();
        }
        for (const auto& [key, visibility] : visibilities) {
            for (const std::string& page : controllers.at(key.first))
                if (!visibility.Hidden.contains(page) && (visibility.Shown.empty() || visibility.Shown.contains(page)))
                    WriteLook(block, key.second, key.first, page, UILook::Visible).Set(UIKey::To, 1.0f);
        }
    }

    static UIBlock& WriteLook(UIBlock& block, const std::string& child, const std::string& controller,
                              const std::string& page, UILook look) {
        UIBlock& effect = block.Add(UITag::Effect, child);
        effect.Set(UIKey::PageOf, controller);
        effect.Set(UIKey::Page, page);
        effect.Set(UIKey::Kind, static_cast<float>(look));
        return effect;
    }

    void WriteLooks(UIBlock& block, const UILayoutNode& line, const std::string& child, const std::string& controller,
                    const std::string& page) {
        auto write = [&](UILook look, auto value) {
            UIBlock& effect = WriteLook(block, child, controller, page, look);
            if constexpr (std::is_same_v<decltype(value), std::string>)
                effect.Set(UIKey::Text, std::move(value));
            else
                effect.Set(UIKey::To, value);
            if (line["time"]) effect.Set(UIKey::Duration, line["time"].AsFloat());
            if (line["ease"]) effect.Set(UIKey::Ease, static_cast<float>(ReadEase(line["ease"])));
        };
        if (line["at"]) write(UILook::Position, line["at"].AsVec2());
        if (line["size"]) write(UILook::Size, line["size"].AsVec2());
        if (line["scale"]) write(UILook::Scale, line["scale"].AsVec2());
        if (line["rotation"]) write(UILook::Rotation, line["rotation"].AsFloat());
        if (line["alpha"]) write(UILook::Alpha, line["alpha"].AsFloat());
        if (line["grey"]) write(UILook::Greyed, line["grey"].AsBool() ? 1.0f : 0.0f);
        if (line["touch"]) write(UILook::Touchable, line["touch"].AsBool() ? 1.0f : 0.0f);
        if (line["color"]) write(UILook::Tint, line["color"].AsColor());
        if (line["text"]) write(UILook::Text, line["text"].AsText());
        if (line["icon"]) write(UILook::Icon, Url(line, line["icon"].AsText(), {}));
        if (line["font"]) write(UILook::FontSize, line["font"].AsFloat());
        if (line["page"]) write(UILook::Page, line["page"].AsText());
    }

    // --- Transitions ---

    void WriteTransitions(UIBlock& block, const UILayoutNode& node) {
        std::set<std::string> names;
        auto hasChild = [&](const std::string& path) {
            UILayoutNode storage;
            return ChildAt(node, path, storage) != nullptr;
        };
        for (const UILayoutNode& line : node.Children) {
            if (line.Kind != "transition") continue;
            if (!names.insert(line.Name).second) line.Report("two transitions are named " + line.Name);
            WriteTransition(block, line, hasChild);
        }
        // "Show=pop" beside the component's name.
        for (const TextLine::Pair& pair : node.Line.Pairs) {
            if (pair.Key.empty() || pair.Key[0] < 'A' || pair.Key[0] > 'Z') continue;
            std::string ready = node[pair.Key].AsText();
            if (names.insert(pair.Key).second && ready != "none")
                WriteReadyTransition(block, node.Line, pair.Key, ready);
        }
        if (!HasFullTransitions(node)) return;
        if (names.insert("Show").second) WriteReadyTransition(block, node.Line, "Show", "pop");
        if (names.insert("Hide").second) WriteReadyTransition(block, node.Line, "Hide", "pop");
    }

    void AddWindow(UICompiledPackage& result, const UILayoutNode& component, const UILayoutNode& line) {
        UIWindowEntry entry{component["class"].AsText(component.Name), _source.Name(), component.Name};
        entry.File = line.Line.FileName();
        entry.Line = line.Line.Number;
        for (const TextLine::Pair& pair : line.Line.Pairs) entry.Settings[pair.Key] = pair.Value;
        result.Windows.push_back(std::move(entry));
    }

    // --- What the code demands ---

    void ReadContract() {
        _contractTree = TextTree::Parse(*_resources.Contract, _resources.ContractFile);
        for (const TextLine& line : _contractTree->Lines()) {
            bool isOptional = line.Is("optional");  // a season's or a variant's component, which may be missing
            const std::string& name = line.Word(isOptional ? 2 : 1);
            if (line.Word(isOptional ? 1 : 0) != "component")
                line.Report("a contract lists components");
            else if (!isOptional || _source.Find(name))
                _contract.emplace_back(name, line);
        }
    }

    void AddMissing(UILayoutNode& component) {
        for (const auto& [name, demands] : _contract) {
            if (name != component.Name) continue;
            for (const TextLine& demand : demands.Children) {
                bool isOptional = demand.Is("optional");
                const std::string& kind = demand.Word(isOptional ? 1 : 0);
                const std::string& path = demand.Word(isOptional ? 2 : 1);
                std::string problem = Check(component, demand, kind, path);
                if (problem.empty() || isOptional) continue;
                problem = component.Name + " " + problem + ", which the game's code relies on";
                if (!_resources.ShowMissing) {
                    demand.Report(problem);
                    continue;
                }
                _warnings.push_back(demand.Place() + ": " + problem);
                if (path.find('/') == std::string::npos) AddStandIn(component, demand, kind, path);
            }
        }
    }

    std::string Check(const UILayoutNode& component, const TextLine& demand, const std::string& kind,
                      const std::string& path) {
        if (kind == "controller" || kind == "transition") {
            auto found = std::ranges::find_if(
                component.Children, [&](const UILayoutNode& line) { return line.Kind == kind && line.Name == path; });
            bool isReady = kind == "transition" && (component.Line.Has(path) ||
                                                    (component.HasWord("full") && (path == "Show" || path == "Hide")));
            if (found == component.Children.end()) return isReady ? "" : "has no " + kind + " " + path;
            if (kind == "controller") {
                auto pages = (*found)["pages"].AsTexts();
                for (const std::string& page : demand["pages"].AsTexts())
                    if (std::ranges::find(pages, page) == pages.end())
                        return "has no page " + page + " of its controller " + path;
            }
            return {};
        }
        UILayoutNode storage;
        const UILayoutNode* child = ChildAt(component, path, storage);
        if (!child) return "has no child \"" + path + "\"";
        bool fits = kind == "object" || kind == child->Kind || (kind == "text" && IsText(child->Kind));
        if (!fits && !IsPlain(child->Kind)) {
            auto part = PartOf(*child);
            std::string extends = part ? part->Whole["extends"].AsText("component") : "";
            fits = kind == "component" || kind == extends || (kind == "label" && extends == "button") ||
                   (kind == "progress" && extends == "slider");
        }
        fits |= kind == "component" && (child->Kind == "box" || child->Kind == "list");
        fits |= kind == "graph" && child->Kind == "holder";
        return fits ? "" : "has a child " + path + " that is no " + kind;
    }

    static void AddStandIn(UILayoutNode& component, const TextLine& demand, const std::string& kind,
                           const std::string& name) {
        UILayoutNode node;
        node.Kind = kind == "object" || kind == "component" ? "box" : kind;
        node.Name = name;
        node.Home = component.Home;
        node.Line = demand;
        node.Line.Children.clear();
        std::erase_if(node.Line.Pairs, [](const auto& pair) { return pair.Key != "pages"; });
        if (kind == "text" || kind == "richtext" || kind == "button" || kind == "label")
            node.Line.Pairs.push_back({"text", name});
        if (kind == "graph" || kind == "image" || kind == "loader") {
            node.Kind = kind;
            if (kind != "graph") node.Line.Pairs.push_back({"icon", "Theme/Missing"});
        }
        component.Children.push_back(std::move(node));
    }

    const UILayoutResources& _resources;
    UILayoutSource _source;
    std::optional<TextTree> _contractTree;
    std::vector<std::pair<std::string, TextLine>> _contract;
    std::vector<std::string> _warnings;
    int _depth = 0;
};

}  // namespace

UICompiledPackage CompileLayout(std::string_view source, std::string_view fileName,
                                const UILayoutResources& resources) {
    return Compiler(source, fileName, resources).Compile();
}

}  // namespace Engine
