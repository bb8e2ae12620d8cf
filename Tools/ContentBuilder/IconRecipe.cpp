// Icons that live: a line for each item, with its id, an emoji and the motions of its "idle". Item 12010011 becomes the
// skeleton icon_12010011/icon_12010011_SkeletonData beside the text. In a folder of prefabs it also gets one that shows
// it: soup_festival.prefab.

#include "Engine/Animation/SkeletonText.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UIPackagePictures.h"
#include "Tools/ContentBuilder/ArtRecipe.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

const Recipe g_icons(".icons", [](Cooking& cooking) {
    TextTree icons = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    for (const TextLine& line : icons.Lines()) {
        std::u32string emoji = Characters(line.Word(1));
        Product picture{.Address = cooking.Folder() + "icon_" + line.Word(0) + ".png"};
        if (auto drawn = ReadPicture(cooking, "emoji/" + line.Word(1) + "@128"))
            picture.Picture = Image::Decode(*drawn);
        else if (!emoji.empty())
            picture.Picture = PaintEmoji(emoji[0]);
        if (picture.Picture.IsEmpty()) {
            line.Report("the second word must be an emoji");
            continue;
        }
        std::string text = "skeleton\n    picture " + picture.Address + "\n    animations\n        idle";
        for (size_t i = 2; i < line.Words.size(); ++i) text += " " + line.Words[i];
        TextTree tree = TextTree::Parse(text, cooking.ErrorName());
        std::shared_ptr<SkeletonData> skeleton = ReadSkeleton(tree);
        for (const std::string& error : tree.Errors()) line.Report(error);
        std::string name = "icon_" + line.Word(0);
        std::string address = cooking.Folder() + name + "/" + name + "_SkeletonData.skeleton";
        if (skeleton && !tree.HasErrors()) cooking.Add({.Address = address, .Bytes = skeleton->ToBytes()});
        if (cooking.Folder().find("/Prefabs/") != std::string::npos)
            cooking.Add(
                {.Address = cooking.Folder() + line.Word(0) + ".prefab",
                 .Bytes = "object " + line.Word(0) + "\n    Skeleton Data=" + address + "\n    SkeletalAnimation\n"});
        cooking.Add(std::move(picture));
    }
    for (const std::string& error : icons.Errors()) cooking.Fail(error);
});

}  // namespace
