/*
 * Writes a component and everything in it as nested UIBlocks. WriteComponent collects the children
 * into a UILayoutPlacer, lets it place them all at once, and only then writes each object with its
 * final place, followed by pages and transitions. Boxes, and uses of components that add children
 * of their own, lead back into WriteComponent one level deeper. The line's ReportUnused comes
 * after its attributes have been looked up, so a new attribute must be read before that call.
 */
#include "Engine/Toolkit/UILayoutObjects.h"

#include <algorithm>
#include <map>
#include <set>

#include "Engine/Toolkit/UILayoutAttributes.h"
#include "Engine/Toolkit/UILayoutMotion.h"
#include "Engine/Toolkit/UILayoutPages.h"
#include "Engine/Toolkit/UILayoutParts.h"
#include "Engine/Toolkit/UILayoutText.h"

namespace Engine {
namespace {

// A kind outside the table is taken for the name of a component. AddThings has by then dropped
// those for which no component exists.
UITag TagOf(const UILayoutNode& node) {
    static const std::map<std::string_view, UITag> tags{
        {"text", UITag::Text},     {"richtext", UITag::RichText}, {"input", UITag::Input},  {"image", UITag::Image},
        {"loader", UITag::Loader}, {"graph", UITag::Graph},       {"holder", UITag::Graph}, {"list", UITag::List},
        {"group", UITag::Group},   {"box", UITag::Inline}};
    auto found = tags.find(node.Kind);
    return found == tags.end() ? UITag::Instance : found->second;
}

// What the player writes on. The words themselves keep away from its round ends.
void AddField(UIBlock& parent, UIBlock& input, const UILayoutPlacer::Thing& thing) {
    // The picture keeps the whole place and the input loses 34 at each side: an input 400 wide at
    // x 100 becomes 332 wide at x 134. WriteObject must have set size and place before, as they
    // are replaced here. The picture joins the parent first and so precedes its input.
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

// One that only changes what is there stays a reference; one with children of its own is written out.
void WriteInstance(UIBlock& block, const UILayoutNode& node, Vec2 size, int depth) {
    auto part = PartOf(node);
    if (!part) return;
    // "set" lines only change children that the component already has; any other child has to be
    // added to it.
    bool hasOwn = std::ranges::any_of(node.Children, [](const UILayoutNode& child) { return child.Kind != "set"; });
    if (hasOwn) {
        block.Tag = UITag::Inline;
        UILayoutNode additions = node;
        // The words and pairs of this line describe the instance, not the inside of the component.
        // WriteObject puts them on the block through WriteAttributes, so they are kept out of the
        // merge.
        additions.Words = part->Whole.Words;
        additions.Line.Pairs.clear();
        WriteComponent(block, UILayoutSource::Merge(part->Whole, additions), size, depth + 1);
        return;
    }
    block.Set(UIKey::Url, part->From.Url());
    for (const UILayoutNode& change : node.Children) {
        const UILayoutNode* target = part->Whole.Child(change.Name);
        if (!target) {
            change.Report(node.Kind + " has no child " + change.Name);
            continue;
        }
        UIBlock& written = block.Add(UITag::Override, change.Name);
        WriteCommonAttributes(written, change);
        for (const std::string& word : change.Words) {
            Vec2 given;
            if (UILayoutPlacer::IsSize(word, &given)) written.Set(UIKey::Size, given);
        }
        // After the loop, so that size= wins over a size given as a bare word.
        if (change["size"]) written.Set(UIKey::Size, change["size"].AsVec2());
        if (change["at"]) written.Set(UIKey::Place, change["at"].AsVec2());
        // A style is written whole, so a change of colour alone still needs the font of the
        // original text. Names in it are looked up from where the change stands.
        UILayoutNode look = UILayoutSource::Merge(*target, change);
        look.Home = change.Home;
        if (target->IsText() && (change.Line.Has("font") || change.Line.Has("color") || change.Line.Has("outline") ||
                                 change.Line.Has("style")))
            WriteTextStyle(written, ReadTextStyle(look));
        if (!target->IsText()) WritePictureAttributes(written, change);
        // Looked up only to count as used, since some of them have no effect on this kind of
        // child.
        for (const char* key : {"font", "color", "outline", "shadow", "style", "align"}) (void)change[key].IsPresent();
        change.Line.ReportUnused();
    }
}

void WriteObject(UIBlock& parent, const UILayoutPlacer::Thing& thing, int depth) {
    const UILayoutNode& node = *thing.Node;
    UIBlock block{TagOf(node), node.Name, {}, {}};
    Vec2 size = thing.Place.Size();
    // The contents come first; size, place and attributes of this line are set afterwards and have
    // the last word.
    if (block.Tag == UITag::Instance) WriteInstance(block, node, size, depth);
    if (node.Kind == "box") {
        if (!node.HasWord("opaque")) block.Set(UIKey::Opaque, 0.0f);
        WriteComponent(block, node, size, depth + 1);
    }
    block.Set(UIKey::Size, size);
    block.Set(UIKey::Place, thing.Place.Position());
    WriteAttributes(block, node);
    if (node.Kind == "input" && !node.HasWord("bare")) AddField(parent, block, thing);
    for (const auto& relation : thing.Relations)
        block.Add(UITag::Relation, relation.Other).Set(UIKey::Kind, static_cast<float>(relation.Kind));
    node.Line.ReportUnused();
    parent.Children.push_back(std::move(block));
}

// Rows are flattened into one list in the order of the lines, with `row` as the index of the row
// around them, or -1. Names are therefore unique across all rows of a component. A duplicate is
// reported but still placed.
void AddThings(UILayoutPlacer& placer, std::vector<int>& things, std::set<std::string>& names,
               const std::vector<UILayoutNode>& nodes, int row) {
    for (const UILayoutNode& node : nodes) {
        if (node.IsRule()) continue;
        if (node.IsRow()) {
            int index = placer.Add(node, {}, row);
            things.push_back(index);
            AddThings(placer, things, names, node.Children, index);
            continue;
        }
        if (!node.IsPlain() && !PartOf(node)) {
            node.Report("there is no kind or component \"" + node.Kind + "\"");
            continue;
        }
        if (!names.insert(node.Name).second) node.Report("two children are named \"" + node.Name + "\"");
        things.push_back(placer.Add(node, ShapeOf(node), row));
    }
}

}  // namespace

void WriteComponent(UIBlock& block, const UILayoutNode& node, Vec2 size, int depth) {
    // This also ends the recursion of a component that contains itself.
    if (depth >= 20) return node.Report("it is nested too deeply");
    block.Set(UIKey::Size, size);
    if (node["class"]) block.Set(UIKey::Class, node["class"].AsText());
    if (node["extends"]) block.Set(UIKey::Extends, node["extends"].AsText());
    WriteCommonAttributes(block, node);
    // The mask has been written by WriteCommonAttributes just above, and it must name a direct
    // child.
    if (!block.Text(UIKey::Mask).empty() && !node.Child(block.Text(UIKey::Mask)))
        node["mask"].ReportUnfit("a child of it");
    auto pads = node["pad"].AsFloats();
    // Only four numbers count as a pad; any other amount means none.
    Vec4 pad = pads.size() == 4 ? Vec4{pads[0], pads[1], pads[2], pads[3]} : Vec4{};
    node["outside"].AsVec2({0, 0});

    UILayoutPlacer placer({0, 0, size.X, size.Y}, pad);
    std::vector<int> things;
    std::set<std::string> names;
    AddThings(placer, things, names, node.Children, -1);
    // Places may be read only from here on, once every child has been added.
    placer.PlaceAll();
    for (int index : things) {
        const auto& thing = placer[index];
        if (!thing.IsRow)
            WriteObject(block, thing, depth);
        else
            thing.Node->Line.ReportUnused();
    }
    WritePages(block, node);
    WriteTransitions(block, node);
}

}  // namespace Engine
