// The kinds of sources that the engine knows. Those of the game stand in GameRecipes.cpp.

#include "Engine/Data/Numbers.h"
#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UILayout.h"
#include "Engine/Toolkit/UIPackagePictures.h"
#include "Game/Common/UI/UIData.h"
#include "Tools/ContentBuilder/ArtRecipe.h"
#include "Tools/ContentBuilder/Recipe.h"
#include "Tools/ContentBuilder/HeadPicture.h"
#include "Tools/ContentBuilder/WardrobeRecipe.h"

using namespace Engine;

namespace {

void TakeErrors(const TextTree& tree, Cooking& cooking) {
    for (const std::string& error : tree.Errors()) cooking.Fail(error);
}

// A package may name others wherever they lie, and with them come those that they need in turn.
std::optional<std::string> ReadLayout(Cooking& cooking, const std::string& package) {
    std::string path = cooking.Find("UI", package + ".ui");
    return path.empty() ? std::nullopt : cooking.ReadFile(path);
}
void AddNeeded(Cooking& cooking, const std::vector<std::string>& packages, std::vector<std::string>& needed) {
    for (const std::string& package : packages) {
        if (std::find(needed.begin(), needed.end(), package) != needed.end()) continue;
        needed.push_back(package);
        TextTree layout = TextTree::Parse(ReadLayout(cooking, package).value_or(""), package);
        for (const TextLine& line : layout.Lines())
            if (line.Is("use")) AddNeeded(cooking, {line.Words.begin() + 1, line.Words.end()}, needed);
    }
}

// The ids of a table's rows, for icons: of all, or "Table:Column=value" of those that say so or stand below an "each".
std::vector<std::string> IdsOf(Cooking& cooking, const std::string& series) {
    const std::vector<std::string_view> parts = SplitAt(series, ':');
    const std::string table(parts[0]);
    const std::vector<std::string_view> wanted = parts.size() > 1 ? SplitAt(parts[1], '=') : parts;
    const std::string column(wanted.size() > 1 ? wanted[0] : "");
    std::optional<std::string> rows = cooking.ReadTable(table, column);
    if (!rows) cooking.Fail(cooking.ErrorName() + ": there is no table " + table);
    std::vector<std::string> ids;
    TextTree tree = TextTree::Parse(rows.value_or(""), table);
    std::string usual;
    for (const TextLine& line : tree.Lines()) {
        if (line.Is("each")) usual = line[column].AsText("");
        if (!ReadInt64(line.Word(0))) continue;
        if (column.empty() || line[column].AsText(usual) == wanted[1]) ids.push_back(line.Word(0));
    }
    return ids;
}

// The rows of a package's windows, for the game's table of all windows.
std::string WriteWindows(Cooking& cooking, const UICompiledPackage& package) {
    std::vector<std::string> needed;
    AddNeeded(cooking, package.Needs, needed);
    std::string depends;
    for (const std::string& name : needed) {
        std::string path = cooking.Find("UI", name + ".ui");
        depends += (depends.empty() ? " DependPackages=" : ",") + name + ":" + path.substr(0, path.rfind('/') + 1);
    }
    std::string rows;
    for (const UIWindowEntry& window : package.Windows) {
        std::string row = window.Class + " ComponentName=" + window.Component + " Package=" + package.Name + ":" +
                          cooking.Folder() + depends;
        for (const auto& [key, value] : window.Settings) row += " " + key + "=" + value;
        // Read at the place where it was written, so that its mistakes name the layout's line.
        std::string above(static_cast<size_t>(window.Line - 1), '\n');
        TextTree check = TextTree::Parse(above + row, window.File);
        Game::UIViewEntry entry;
        for (const TextLine& line : check.Lines()) FromText(line, 0, entry);
        TakeErrors(check, cooking);
        rows += row + "\n";
    }
    return rows;
}

// What file= names: a picture, or something that is drawn for it.
std::optional<std::string> ReadAnyPicture(Cooking& cooking, const std::string& path) {
    if (auto worn = ReadWornPicture(cooking, path)) return worn;
    if (auto head = ReadHeadOfSkeleton(cooking, path)) return head;
    return ReadPicture(cooking, path);
}

bool IsPartOfPackage(const Cooking& cooking) {
    TextTree layout = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    return !layout.Lines().empty() && layout.Lines().front().Is("part");
}

// UI/Mailbox.ui becomes "UI/Mailbox_ui.bytes" with its atlases, and "UI/Windows/Mailbox.txt" when it has windows.
const Recipe g_layouts(".ui", [](Cooking& cooking) {
    if (IsPartOfPackage(cooking)) return;  // it comes with its package
    UILayoutResources resources;
    resources.Layout = [&](const std::string& package) { return ReadLayout(cooking, package); };
    resources.Series = [&](const std::string& table) { return IdsOf(cooking, table); };
    resources.File = [&](const std::string& path) { return ReadAnyPicture(cooking, path); };
    resources.Contract = cooking.ReadFile(cooking.Stem() + ".contract");
    resources.ContractFile = "Content/" + cooking.Folder() + cooking.Stem() + ".contract";
    UICompiledPackage package = CompileLayout(cooking.Source(), cooking.ErrorName(), resources);
    for (const std::string& error : package.Errors) cooking.Fail(error);
    if (!package.Errors.empty()) return;
    cooking.Add({.Address = cooking.Folder() + package.Name + "_ui.bytes", .Bytes = std::move(package.Bytes)});
    for (UICompiledPackage::Atlas& atlas : package.Atlases)
        cooking.Add({.Address = cooking.Folder() + atlas.FileName, .Bytes = atlas.Content.EncodeWebP()});
    if (!package.Windows.empty())
        cooking.Add({.Address = "UI/Windows/" + package.Name + ".txt", .Bytes = WriteWindows(cooking, package)});
});

// Many pictures in one text: "picture Carrot emoji 🥕 …" is the sprite "Carrot.png" beside it. With alone=yes it
// stays a texture of its own; unit= tells how many of its pixels make one unit of a scene, pivot= where it stands.
const Recipe g_pictures(".pictures", [](Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    for (const TextLine& line : tree.Lines()) {
        bool isAlone = line["alone"].AsBool(false);
        Product product{.Address = cooking.Folder() + line.Word(1) + ".png"};
        product.PixelsPerUnit = line["unit"].AsFloat(100);
        product.Pivot = line["pivot"].AsVec2({0.5f, 0.5f});
        UIPaintedPicture painted =
            PaintPicture(line, [&](const std::string& path) { return ReadAnyPicture(cooking, path); });
        if (painted.Content.IsEmpty()) {
            line.Report("this picture is empty");
            continue;
        }
        line.ReportUnused();
        std::copy(std::begin(painted.NineSlice), std::end(painted.NineSlice), product.NineSlice);
        if (isAlone)
            product.Bytes = painted.Content.EncodeWebP();
        else
            product.Picture = std::move(painted.Content);
        cooking.Add(std::move(product));
    }
    TakeErrors(tree, cooking);
});

}  // namespace
