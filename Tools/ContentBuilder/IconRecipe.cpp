// Icons that live: a line for each item, with its id, an emoji and the motions of its "idle". Item 12010011 becomes the
// skeleton icon_12010011/icon_12010011_SkeletonData beside the text. In a folder of prefabs it also gets one that shows
// it: soup_festival.prefab. The boosters of a kind need no lines of their own: their emoji is that of their icon in
// CommonResIconPackage.
//
//     boosters ShortcutTool sway
//     12020041 🔥 pulse

#include <map>

#include "Engine/Animation/SkeletonText.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Tools/ContentBuilder/ArtRecipe.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

using Emojis = std::map<std::string, std::string>;  // by id

Emojis EmojisOfIcons(Cooking& cooking) {
    constexpr std::string_view Start = "icon_";
    Emojis emojis;
    TextTree layout = TextTree::Parse(cooking.ReadFile("UI/Common/CommonResIconPackage.ui").value_or(""), "Icons");
    for (const TextLine& line : layout.Lines())
        for (const TextLine& one : WrittenOut(line))
            if (one.Is("picture") && one.Word(1).starts_with(Start) && one.Word(2) == "emoji")
                emojis.emplace(one.Word(1).substr(Start.size()), one.Word(3));
    return emojis;
}

// "boosters ShortcutTool sway" as a line for each of them that has none.
std::vector<TextLine> LinesOfBoosters(Cooking& cooking, const TextLine& line, const TextTree& icons) {
    auto kind = EnumValue<Game::ConsumableType>(line.Word(1));
    if (!kind) line.Report("there are no boosters " + line.Word(1));
    auto table = Game::AuthoredTables::FromText<Game::ConsumablesConfig>(
        cooking.ReadTable("ConsumablesConfig").value_or(""));
    Emojis emojis = EmojisOfIcons(cooking);
    std::vector<TextLine> lines;
    for (const Game::ConsumablesEntry& booster : table->AllEntries()) {
        const std::string id = std::to_string(booster.Id);
        if (booster.Type != kind || std::ranges::any_of(icons.Lines(), [&](const TextLine& own) { return own.Is(id); }))
            continue;
        if (!emojis.contains(id)) line.Report("CommonResIconPackage has no picture icon_" + id + " emoji …");
        lines.push_back(line);
        lines.back().Words[0] = id;
        lines.back().Words[1] = emojis[id];
    }
    return lines;
}

void Cook(Cooking& cooking, const TextLine& line) {
    auto drawn = ReadPicture(cooking, "emoji/" + line.Word(1) + "@128");
    if (!drawn) return line.Report("the second word must be an emoji that UI/Common/Icons.art draws");
    Product picture{.Address = cooking.Folder() + "icon_" + line.Word(0) + ".png", .Picture = Image::Decode(*drawn)};
    std::string text = "skeleton\n    picture " + picture.Address + "\n    animations\n        idle";
    for (size_t i = 2; i < line.Words.size(); ++i) text += " " + line.Words[i];
    TextTree tree = TextTree::Parse(text, cooking.ErrorName());
    std::shared_ptr<SkeletonData> skeleton = ReadSkeleton(tree);
    for (const std::string& error : tree.Errors()) line.Report(error);
    std::string name = "icon_" + line.Word(0);
    std::string address = cooking.Folder() + name + "/" + name + "_SkeletonData.skeleton";
    if (skeleton && !tree.HasErrors()) cooking.Add({.Address = address, .Bytes = skeleton->ToBytes()});
    if (cooking.Folder().find("/Prefabs/") != std::string::npos)
        cooking.Add({.Address = cooking.Folder() + line.Word(0) + ".prefab",
                     .Bytes = "object " + line.Word(0) + "\n    Skeleton Data=" + address + "\n    SkeletalAnimation\n"});
    cooking.Add(std::move(picture));
}

const Recipe g_icons(".icons", [](Cooking& cooking) {
    TextTree icons = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    for (const TextLine& line : icons.Lines()) {
        if (!line.Is("boosters"))
            Cook(cooking, line);
        else
            for (const TextLine& booster : LinesOfBoosters(cooking, line, icons)) Cook(cooking, booster);
    }
    for (const std::string& error : icons.Errors()) cooking.Fail(error);
});

}  // namespace
