// The kinds of sources that the engine knows. Those of the game stand in GameRecipes.cpp.

#include "Engine/Animation/SkeletonText.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UILayout.h"
#include "Engine/Toolkit/UIPackagePictures.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

void TakeErrors(const TextTree& tree, Cooking& cooking) {
    for (const std::string& error : tree.Errors()) cooking.Fail(error);
}

// UI/Mailbox.ui becomes "UI/Mailbox_ui.bytes" with its atlases.
const Recipe g_layouts(".ui", [](Cooking& cooking) {
    UILayoutResources resources;
    resources.Layout = [&](const std::string& package) { return cooking.ReadFile(package + ".ui"); };
    resources.File = [&](const std::string& path) { return cooking.ReadFile(path); };
    resources.Contract = cooking.ReadFile(cooking.Stem() + ".contract");
    resources.ContractFile = "Content/" + cooking.Folder() + cooking.Stem() + ".contract";
    UICompiledPackage package = CompileLayout(cooking.Source(), cooking.ErrorName(), resources);
    for (const std::string& error : package.Errors) cooking.Fail(error);
    if (!package.Errors.empty()) return;
    cooking.Add({.Address = cooking.Folder() + package.Name + "_ui.bytes", .Bytes = std::move(package.Bytes)});
    for (UICompiledPackage::Atlas& atlas : package.Atlases)
        cooking.Add({.Address = cooking.Folder() + atlas.FileName, .Bytes = atlas.Content.EncodePng()});
});

const Recipe g_skeletons(".skeleton", [](Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    std::shared_ptr<SkeletonData> skeleton = ReadSkeleton(tree);
    TakeErrors(tree, cooking);
    if (skeleton && !tree.HasErrors()) cooking.Add({.Address = cooking.Path(), .Bytes = skeleton->ToBytes()});
});

// Many pictures in one text: "picture Carrot emoji 🥕 …" is the sprite "Carrot.png" beside it. With alone=yes it stays a
// texture of its own; unit= tells how many of its pixels make one unit of a scene, pivot= where it stands.
const Recipe g_pictures(".pictures", [](Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    for (const TextLine& line : tree.Lines()) {
        bool isAlone = line["alone"].AsBool(false);
        Product product{.Address = cooking.Folder() + line.Word(1) + ".png"};
        product.PixelsPerUnit = line["unit"].AsFloat(100);
        product.Pivot = line["pivot"].AsVec2({0.5f, 0.5f});
        UIPaintedPicture painted = PaintPicture(line, [&](const std::string& path) { return cooking.ReadFile(path); });
        if (painted.Content.IsEmpty()) {
            line.Report("this picture is empty");
            continue;
        }
        std::copy(std::begin(painted.NineSlice), std::end(painted.NineSlice), product.NineSlice);
        if (isAlone) product.Bytes = painted.Content.EncodePng();
        else product.Picture = std::move(painted.Content);
        cooking.Add(std::move(product));
    }
    TakeErrors(tree, cooking);
});

// A font that the system has: the text names its file, and the licence it comes with.
const Recipe g_fonts(".font", [](Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    for (const TextLine& line : tree.Lines()) {
        std::optional<std::string> bytes = cooking.ReadFile(line["file"].AsText());
        if (!bytes) {
            line.Report("there is no font file " + line["file"].AsText() + "; install the package it belongs to");
            continue;
        }
        cooking.Add({.Address = cooking.Folder() + line.Word(0), .Bytes = std::move(*bytes)});
    }
    TakeErrors(tree, cooking);
});

}  // namespace
