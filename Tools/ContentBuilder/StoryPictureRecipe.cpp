// What stories show behind and between their people: each picture of a .storyart text, which is written as an .art
// text, becomes a package of its own, so that a story only loads what it shows. Bg_Street_01 lies in
// "UI/DialogueExtendStreet_01Package".

#include "Engine/Animation/Keys.h"
#include "Engine/Toolkit/UILayout.h"
#include "Tools/ContentBuilder/ArtRecipe.h"

using namespace Engine;

static const Recipe g_storyPictures(".storyart", [](Cooking& cooking) {
    Drawings drawings(cooking, cooking.Source(), cooking.ErrorName());
    for (const TextLine& picture : drawings.Pictures) {
        const std::string& name = picture.Word(1);
        std::vector<std::string_view> parts = SplitAt(name, '_');
        if (parts.size() < 3) {
            picture.Report("stories find their pictures by names such as Bg_Street_01, not \"" + name + "\"");
            continue;
        }
        std::string package = "DialogueExtend" + std::string(parts[parts.size() - 2]) + "_" + std::string(parts.back());
        UILayoutResources resources;
        resources.File = [&](const std::string&) { return drawings.DrawWhole(picture).EncodePng(); };
        UICompiledPackage made = CompileLayout("package " + package + "Package\npicture " + name + " file=drawing\n",
                                               cooking.ErrorName(), resources);
        for (const std::string& error : made.Errors) cooking.Fail(error);
        cooking.Add({.Address = "UI/" + made.Name + "_ui.bytes", .Bytes = std::move(made.Bytes)});
        for (UICompiledPackage::Atlas& atlas : made.Atlases)
            cooking.Add({.Address = "UI/" + atlas.FileName, .Bytes = atlas.Content.EncodeWebP()});
    }
    drawings.TakeErrors(cooking);
});
