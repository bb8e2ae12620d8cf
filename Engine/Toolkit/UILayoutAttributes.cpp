/*
 * Translates the attributes of a layout line into the keys of its block. WriteAttributes is the
 * entry: it writes what all kinds share, then what belongs to texts, pictures, graphs or lists.
 * Most attributes that a line lacks write no key, while graphs and lists fill in some defaults of
 * their own. An unfit value is reported and the writing goes on, so one pass finds several
 * mistakes. Reading an attribute also matters to ReportUnused, which therefore has to come after
 * all the writers of a line.
 */
#include "Engine/Toolkit/UILayoutAttributes.h"

#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILayoutMotion.h"
#include "Engine/Toolkit/UILayoutText.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIProgressBar.h"

namespace Engine {
namespace {

void WriteNumber(UIBlock& block, UIKey key, const TextItem& item) {
    if (item) block.Set(key, item.AsFloat());
}
// "drag=no" writes 0, which isn't the same as leaving drag out, where no key is written.
void WriteFlag(UIBlock& block, UIKey key, const TextItem& item) {
    if (item) block.Set(key, item.AsBool() ? 1.0f : 0.0f);
}
void WriteText(UIBlock& block, UIKey key, const TextItem& item) {
    if (item) block.Set(key, item.AsText());
}
void WritePair(UIBlock& block, UIKey key, const TextItem& item) {
    if (item) block.Set(key, item.AsVec2());
}

void WriteGeneral(UIBlock& block, const UILayoutNode& node) {
    if (node.HasWord("hidden")) block.Set(UIKey::Visible, 0.0f);
    if (node.HasWord("untouchable")) block.Set(UIKey::Touchable, 0.0f);
    if (node.HasWord("grey")) block.Set(UIKey::Greyed, 1.0f);
    if (node.HasWord("opaque")) block.Set(UIKey::Opaque, 1.0f);
    if (node.HasWord("through")) block.Set(UIKey::Opaque, 0.0f);
    if (node.HasWord("clip")) block.Set(UIKey::Clips, 1.0f);
    // A written pivot goes before the one for pop and grow. It needs both numbers, else it is 0,0,
    // and a part that isn't a number counts as 0. With "anchor" as the third part, the pivot is
    // also the anchor.
    if (node["pivot"]) {
        auto parts = node["pivot"].AsTexts();
        Vec2 pivot = parts.size() > 1 ? Vec2{ReadFloat(parts[0]).value_or(0), ReadFloat(parts[1]).value_or(0)} : Vec2{};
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
        // "mask=!Hole" writes MaskReversed 1 and Mask "Hole"; "mask=Hole" writes 0 and the same
        // name.
        block.Set(UIKey::MaskReversed, mask.starts_with('!') ? 1.0f : 0.0f);
        block.Set(UIKey::Mask, mask.substr(mask.starts_with('!') ? 1 : 0));
    }
    WriteText(block, UIKey::Text, node["text"]);
    WriteText(block, UIKey::TextKey, node["key"]);
    if (node["icon"]) block.Set(UIKey::Icon, node.UrlOf(node["icon"].AsText()));
}

// Of buttons, bars and what else is built of parts.
void WriteParts(UIBlock& block, const UILayoutNode& node) {
    // The choice after the attribute is only a fallback for a word that isn't in the list, since a
    // missing mode writes nothing.
    if (node["mode"])
        block.Set(UIKey::Mode,
                  static_cast<float>(Choose(
                      node["mode"], UIButtonMode::Push,
                      {{"push", UIButtonMode::Push}, {"check", UIButtonMode::Check}, {"radio", UIButtonMode::Radio}})));
    if (node.HasWord("selected")) block.Set(UIKey::Selected, 1.0f);
    WriteText(block, UIKey::SelectedText, node["selectedtext"]);
    if (node["selectedicon"]) block.Set(UIKey::SelectedIcon, node.UrlOf(node["selectedicon"].AsText()));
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
        // Split at the first equals sign: "page=tabs=first" gives PageOf "tabs" and Page "first".
        // Without a second one it is reported, and the page stays empty.
        size_t equals = page.find('=');
        if (equals == std::string::npos) node["page"].ReportUnfit("a controller and its page: page=tabs=first");
        block.Set(UIKey::PageOf, page.substr(0, equals));
        block.Set(UIKey::Page, equals == std::string::npos ? "" : page.substr(equals + 1));
        // A button bound to a page acts as a radio button unless the line says otherwise. This has
        // to follow the writing of mode above, or the check would not see it.
        if (!block.Has(UIKey::Mode)) block.Set(UIKey::Mode, static_cast<float>(UIButtonMode::Radio));
    }
    if (node["scroll"]) {
        // "y" writes 0,1 and "xy" writes 1,1. "no" writes no key, and as WriteList then finds the
        // attribute on the line, it leaves out its own default as well.
        std::string ways = node["scroll"].AsText();
        if (ways != "x" && ways != "y" && ways != "xy" && ways != "no") node["scroll"].ReportUnfit("x, y, xy or no");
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

void WriteGraph(UIBlock& block, const UILayoutNode& node) {
    // Giving a fill or a line is enough to get a rectangle. With neither of them and no shape, the
    // graph writes nothing and stays without a form.
    std::string shape = node["shape"].AsText(node.Line.Has("fill") || node.Line.Has("line") ? "rect" : "");
    if (shape.empty()) return;
    if (shape != "rect" && shape != "ellipse") node["shape"].ReportUnfit("rect or ellipse");
    block.Set(UIKey::Shape, shape);
    // A graph with only a line still gets a white fill.
    block.Set(UIKey::FillTint, node["fill"].AsColor(White));
    if (auto line = node["line"].Parts(); !line.empty()) {
        block.Set(UIKey::LineWidth, line[0].AsFloat());
        block.Set(UIKey::LineTint, line.size() > 1 ? line[1].AsColor() : Black);
    }
    auto radii = node["radius"].AsFloats();
    // One radius serves all four corners: "radius=8" becomes 8,8,8,8. Any count other than one or
    // four writes no key.
    if (radii.size() == 1) radii.assign(4, radii[0]);
    if (radii.size() == 4) block.Set(UIKey::Radii, Vec4{radii[0], radii[1], radii[2], radii[3]});
}

// Defaults depend on the layout. "layout=grid" alone gives FlowRows, scrolling 0,1, a gap of
// 16,16, items aligned at 0.5,0 and no stretching; a plain column scrolls the same way but
// stretches its items and writes no alignment.
void WriteList(UIBlock& block, const UILayoutNode& node) {
    UIListLayout layout = Choose(node["layout"], UIListLayout::Column,
                                 {{"column", UIListLayout::Column},
                                  {"row", UIListLayout::Row},
                                  {"grid", UIListLayout::FlowRows},
                                  {"gridx", UIListLayout::FlowColumns}});
    // Rows that flow grow downwards like a column, so both scroll vertically; the other two scroll
    // sideways.
    bool isUpright = layout == UIListLayout::Column || layout == UIListLayout::FlowRows;
    block.Set(UIKey::Layout, static_cast<float>(layout));
    if (!node.Line.Has("scroll")) block.Set(UIKey::Scroll, isUpright ? Vec2{0, 1} : Vec2{1, 0});
    block.Set(UIKey::Gap, node["gap"].AsVec2({16, 16}));
    if (node["cell"]) block.Set(UIKey::Cell, node.UrlOf(node["cell"].AsText(), "component"));
    WriteNumber(block, UIKey::Columns, node["columns"]);
    // Shares its key with the first half of "page", which WriteParts has handled before.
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
    // A list states this either way, so without the word it is 0 rather than left open.
    block.Set(UIKey::Opaque, node.HasWord("opaque") ? 1.0f : 0.0f);
    for (const UILayoutNode& item : node.Children) {
        // A wrong child is reported and skipped, and the items after it are still written.
        if (item.Kind != "item") {
            item.Report("a list holds only items");
            continue;
        }
        UIBlock& child = block.Add(UITag::Item, item["name"].AsText(""));
        if (item["cell"]) child.Set(UIKey::Url, item.UrlOf(item["cell"].AsText(), "component"));
        // An item takes only the shared attributes. Those of a single kind, such as the colour of
        // an image, are not read here.
        WriteCommonAttributes(child, item);
        item.Line.ReportUnused();
    }
}

void WriteWords(UIBlock& block, const UILayoutNode& node) {
    WriteTextStyle(block, ReadTextStyle(node));
    if (node.HasWord("markup")) block.Set(UIKey::Markup, 1.0f);
    WriteText(block, UIKey::Prompt, node["prompt"]);
    // The same "max" that WriteParts has already written as Maximum; for a text this key holds the
    // greatest number of letters.
    WriteNumber(block, UIKey::MaxLength, node["max"]);
    if (node.HasWord("password")) block.Set(UIKey::Password, 1.0f);
}

}  // namespace

// Also serves the items of a list, which have no kind of their own to add more.
void WriteCommonAttributes(UIBlock& block, const UILayoutNode& node) {
    WriteGeneral(block, node);
    WriteParts(block, node);
}

void WritePictureAttributes(UIBlock& block, const UILayoutNode& node) {
    if (node["color"]) block.Set(UIKey::Tint, node["color"].AsColor());
    WriteText(block, UIKey::Material, node["material"]);
    if (node["flip"])
        block.Set(UIKey::Flip, static_cast<float>(
                                   Choose(node["flip"], UIFlip::None,
                                          {{"x", UIFlip::Horizontal}, {"y", UIFlip::Vertical}, {"xy", UIFlip::Both}})));
    if (node["filling"]) {
        auto parts = node["filling"].AsTexts();
        UIFillWay way = parts[0] == "x"   ? UIFillWay::Horizontal
                        : parts[0] == "y" ? UIFillWay::Vertical
                                          : UIFillWay::Radial;
        // Any other word is reported, though the way chosen above is then Radial. "filling=y,end"
        // gives Vertical and FillFromEnd 1, which fills from the bottom.
        if (parts[0] != "x" && parts[0] != "y" && parts[0] != "radial") node["filling"].ReportUnfit("x, y or radial");
        block.Set(UIKey::FillWay, static_cast<float>(way));
        if (parts.size() > 1 && parts[1] == "end") block.Set(UIKey::FillFromEnd, 1.0f);
    }
    WriteNumber(block, UIKey::FillAmount, node["amount"]);
    WriteFlag(block, UIKey::Tiled, node["tiled"]);
    // What follows concerns how a loader fits its content into its box. On an image these
    // attributes are not read here.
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

// The shared attributes go first, because WriteList builds on them: it adds scrolling only where
// the line has none. A kind without a branch here, such as a button, gets just the shared ones.
void WriteAttributes(UIBlock& block, const UILayoutNode& node) {
    WriteCommonAttributes(block, node);
    if (node.IsText()) WriteWords(block, node);
    if (node.Kind == "image" || node.Kind == "loader") WritePictureAttributes(block, node);
    if (node.Kind == "graph") WriteGraph(block, node);
    if (node.Kind == "list") WriteList(block, node);
}

}  // namespace Engine
