/*
 * Turns a package's layout text into a tree of blocks under one root, and that into bytes.
 * UILayoutSource reads the text into nodes; pictures are painted and packed into atlases first,
 * then each component is completed and written, and its window lines become entries for the
 * caller. Mistakes don't stop the work but gather in the source, so that one run finds them all.
 */
#include "Engine/Toolkit/UILayout.h"

#include "Engine/Graphics/AtlasPacker.h"
#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UILayoutObjects.h"
#include "Engine/Toolkit/UILayoutParts.h"
#include "Engine/Toolkit/UILayoutSource.h"
#include "Engine/Toolkit/UIPackagePictures.h"

namespace Engine {
namespace {

void PaintPictures(const UILayoutSource& source, const UILayoutResources& resources, UIBlock& root,
                   UICompiledPackage& result) {
    AtlasPacker packer({.PageSize = 1024, .PageHeight = 512, .AloneFrom = 200 * 200, .TrimEdges = false});
    // Holds the pictures in the order in which the packer got them, since Places() is matched by
    // index below. An empty picture is left out of both.
    std::vector<std::pair<const UILayoutNode*, UIPaintedPicture>> pictures;
    for (const UILayoutNode& item : source.Items()) {
        if (item.Kind != "picture") continue;
        UIPaintedPicture painted = PaintPicture(item.Line, resources.File);
        // Read only so that the id counts as used before the next line reports what nobody asked
        // for; its value is taken below.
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
        // The block names the page "atlas0.png", while the file for package Mailbox is
        // "Mailbox_atlas0.png".
        result.Atlases.push_back({source.Name() + "_" + file, std::move(packer.Pages()[i])});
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

// The class is the component's own name unless it gives another. The settings are taken as
// written, without a check, and of a repeated key the last one counts.
UIWindowEntry ReadWindow(const std::string& package, const UILayoutNode& component, const UILayoutNode& line) {
    UIWindowEntry entry{component["class"].AsText(component.Name), package, component.Name};
    entry.File = line.Line.FileName();
    entry.Line = line.Line.Number;
    for (const TextLine::Pair& pair : line.Line.Pairs) entry.Settings[pair.Key] = pair.Value;
    return entry;
}

}  // namespace

UICompiledPackage CompileLayout(std::string_view text, std::string_view fileName, const UILayoutResources& resources) {
    const UILayoutSource source(text, fileName, resources);
    UICompiledPackage result;
    result.Name = source.Name();
    UIBlock root{UITag::Package, source.Name(), {}, {}};
    root.Set(UIKey::Id, source.Id());
    for (const std::string& name : source.Uses()) {
        root.Add(UITag::Needed, name);
        result.Needs.push_back(name);
    }
    PaintPictures(source, resources, root, result);
    for (const UILayoutNode& item : source.Items()) {
        if (item.Kind != "component") continue;
        const UILayoutNode whole = UILayoutSource::Complete(item);
        UIBlock& block = root.Add(UITag::Component, item.Name);
        if (std::string id = whole["id"].AsText(""); !id.empty()) block.Set(UIKey::Id, id);
        WriteComponent(block, whole, SizeOfComponent(whole));
        for (const UILayoutNode& line : whole.Children)
            if (line.Kind == "window") result.Windows.push_back(ReadWindow(source.Name(), whole, line));
        // Comes after ReadWindow, which still reads the component's class.
        whole.Line.ReportUnused();
    }
    // Taken at the end, because painting and writing report mistakes too. With any error Bytes
    // stays empty, though the other results are filled.
    result.Errors = source.Errors();
    if (result.Errors.empty()) result.Bytes = WriteBlock(root);
    return result;
}

}  // namespace Engine
