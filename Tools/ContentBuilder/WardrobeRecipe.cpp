#include "Tools/ContentBuilder/WardrobeRecipe.h"

#include <algorithm>
#include <cmath>

#include "Engine/Animation/SkeletonText.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"
#include "Tools/ContentBuilder/ArtRecipe.h"

using namespace Engine;

namespace {

std::string FolderOf(const std::string& path) {
    return path.substr(0, path.rfind('/') + 1);
}

struct Wardrobe {
    Drawings Drawn;
    std::string Folder;

    Wardrobe(Cooking& cooking, const std::string& text, const std::string& path)
        : Drawn(cooking, text, "Content/" + path, FolderOf(path), {"figure", "wear"}), Folder(FolderOf(path)) {}

    std::vector<const TextLine*> Lines(std::string_view kind) const {
        std::vector<const TextLine*> lines;
        for (const TextLine& line : Drawn.Pictures)
            if (line.Is(kind)) lines.push_back(&line);
        return lines;
    }
};

struct Worn {
    std::string Category, Skin, Texture;
    explicit Worn(const TextLine& line) {
        const std::string& name = line.Word(1);
        size_t mark = name.rfind('_');
        if (mark == std::string::npos || !ReadInt64(name.substr(mark + 1)))
            line.Report("what is worn needs a name such as top_3, not \"" + name + "\"");
        Category = name.substr(0, mark);
        Skin = name.substr(std::min(mark + 1, name.size()));
        Texture = line["texture"].AsText("1");
    }
    // top/skin_3/texture_1/top_skin_3_texture_1_2.png
    std::string SpriteOf(const std::string& piece) const {
        std::string look = "skin_" + Skin + "/texture_" + Texture;
        return Category + "/" + look + "/" + Category + "_skin_" + Skin + "_texture_" + Texture + "_" + piece + ".png";
    }
};

// Lines that begin with the word are taken out, the others keep their numbers.
std::vector<std::string> TakeLines(std::string& text, std::string_view word) {
    std::vector<std::string> taken;
    for (size_t at = 0; at < text.size();) {
        size_t end = std::min(text.find('\n', at), text.size());
        std::string_view line(text.data() + at, end - at);
        if (line.starts_with(word) && line.substr(word.size()).starts_with(" ")) {
            taken.emplace_back(line.substr(word.size() + 1));
            text.erase(at, end - at);
            end = at;
        }
        at = end + 1;
    }
    return taken;
}

Vec2 PlaceOf(const SkeletonData& figure, int slot) {
    Affine place;
    for (int bone = figure.Slots[static_cast<size_t>(slot)].Bone; bone >= 0;
         bone = figure.Bones[static_cast<size_t>(bone)].Parent)
        place = figure.Bones[static_cast<size_t>(bone)].Setup.Local() * place;
    return place * Vec2{};
}

// A picture that lies right when its pivot is at its slot.
Product PlacedSprite(std::string address, Drawings::Cut cut, const SkeletonData& figure, int slot) {
    Vec2 size{static_cast<float>(cut.Picture.Width), static_cast<float>(cut.Picture.Height)};
    Vec2 fromMiddle = PlaceOf(figure, slot) - cut.Middle;
    return {.Address = std::move(address),
            .Picture = std::move(cut.Picture),
            .Pivot = {0.5f + fromMiddle.X / size.X, 0.5f + fromMiddle.Y / size.Y}};
}

const Recipe g_wardrobes(".wardrobe", [](Cooking& cooking) {
    Wardrobe wardrobe(cooking, cooking.Source(), cooking.Path());
    std::shared_ptr<SkeletonData> figure;
    for (const TextLine* line : wardrobe.Lines("figure")) {
        std::string path = wardrobe.Folder + line->Word(1);
        std::optional<std::string> text = cooking.ReadFile(path);
        if (text) figure = ReadFigure(cooking, *text, "Content/" + path, FolderOf(path));
        if (!figure) line->Report("there is no figure " + line->Word(1));
    }
    if (!figure) return cooking.Fail(cooking.ErrorName() + ": it must say whose clothes these are: figure …");
    for (const TextLine* line : wardrobe.Lines("wear")) {
        Worn worn(*line);
        if (!figure->FindSkin(worn.Category + "/" + worn.Category + "_" + worn.Skin))
            line->Report("the figure doesn't name this text, so nobody can wear " + line->Word(1));
        for (const TextLine& piece : line->Children) {
            int slot = figure->FindSlot(worn.Category + "_" + piece.Word(1));
            if (!piece.Is("piece") || slot < 0) {
                piece.Report("the figure has no slot for piece " + piece.Word(1) + " of " + line->Word(1));
                continue;
            }
            Drawings::Cut cut = Drawings::CutOut({{&wardrobe.Drawn, &piece, line}});
            if (cut.Picture.IsEmpty()) {
                piece.Report("this piece is empty");
                continue;
            }
            cooking.Add(PlacedSprite(cooking.Folder() + worn.SpriteOf(piece.Word(1)), std::move(cut), *figure, slot));
        }
    }
    wardrobe.Drawn.TakeErrors(cooking);
});

// Somebody of his own on the figure that others dress: Rosa.person becomes Rosa.skeleton with her pictures.
//
//     figure MainCharacter.skeleton pose=zhanli    # moves as she does in that pose, without its name
//     wears hair_4 tint=#dcd8e2                    # something that the figure can wear; pieces may use its shapes
//     shapes People.art
//     piece flap_1                                 # in that slot of the figure, drawn where it lies when nothing moves
//         use Apron cloth=#ffb0c4
struct Person {
    struct Piece {
        int Slot;
        std::string Name;
        Drawings::Layer Drawn;
        Color Tint;
    };
    std::shared_ptr<SkeletonData> Figure;
    std::vector<Piece> Pieces;  // by slot

    Person(Cooking& cooking, const std::string& path) : Person(cooking, cooking.ReadFile(path).value_or(""), path) {}
    Person(Cooking& cooking, const std::string& text, const std::string& path)
        : _own(cooking, text, "Content/" + path, FolderOf(path), {"figure", "wears", "piece"}) {
        for (const TextLine& line : _own.Pictures) {
            if (!Figure && !line.Is("figure")) {
                line.Report("first comes the figure that this is: figure …");
                return;
            }
            if (line.Is("figure"))
                ReadFigureOf(cooking, line, FolderOf(path) + line.Word(1));
            else if (line.Is("wears"))
                Wear(line);
            else
                Add(line, line.Word(1), {&_own, &line, &line}, line["tint"].AsColor(White));
        }
        std::ranges::stable_sort(Pieces, {}, &Piece::Slot);
        for (const char* clothes : {"top", "pants"})
            if (Figure && Figure->FindSlot(clothes + std::string("_1")) >= 0 && !Covers(clothes) && !Covers("dress"))
                _own.Pictures.front().Report(std::string("nobody goes out without ") + clothes + " or dress");
    }
    void TakeErrors(Cooking& cooking) const {
        _own.TakeErrors(cooking);
        for (const auto& wardrobe : _wardrobes) wardrobe->Drawn.TakeErrors(cooking);
    }

private:
    void ReadFigureOf(Cooking& cooking, const TextLine& line, const std::string& path) {
        std::string text = cooking.ReadFile(path).value_or("");
        for (const std::string& clothes : TakeLines(text, "wardrobe")) {
            std::string source = FolderOf(path) + clothes;
            _wardrobes.push_back(std::make_unique<Wardrobe>(cooking, cooking.ReadFile(source).value_or(""), source));
            const Drawings::ShapesByName& shapes = _wardrobes.back()->Drawn.Shapes;
            _own.Shapes.insert(shapes.begin(), shapes.end());
        }
        Figure = ReadFigure(cooking, text, "Content/" + path, FolderOf(path));
        if (!Figure) return line.Report("there is no figure " + line.Word(1));
        std::string pose = "_" + line["pose"].AsText("");
        if (pose.size() == 1) return;
        std::erase_if(Figure->Animations, [&](SkeletonAnimation& animation) {
            if (!animation.Name.ends_with(pose)) return true;
            animation.Name.resize(animation.Name.size() - pose.size());
            return false;
        });
    }
    bool Covers(std::string_view clothes) const {
        return std::ranges::any_of(Pieces, [&](const Piece& piece) { return piece.Name.starts_with(clothes); });
    }
    void Wear(const TextLine& line) {
        bool isFound = false;
        for (const auto& wardrobe : _wardrobes) {
            for (const TextLine* wear : wardrobe->Lines("wear")) {
                if (wear->Word(1) != line.Word(1)) continue;
                isFound = true;
                for (const TextLine& piece : wear->Children)
                    Add(line, Worn(*wear).Category + "_" + piece.Word(1), {&wardrobe->Drawn, &piece, wear},
                        line["tint"].AsColor(White));
            }
        }
        if (!isFound) line.Report("nobody can wear " + line.Word(1));
    }
    void Add(const TextLine& line, const std::string& name, Drawings::Layer drawn, Color tint) {
        int slot = Figure->FindSlot(name);
        if (slot < 0) return line.Report("the figure has no place for " + name);
        std::erase_if(Pieces, [&](const Piece& other) { return other.Slot == slot; });  // the last word counts
        Pieces.push_back({slot, name, drawn, tint});
    }

    Drawings _own;
    std::vector<std::unique_ptr<Wardrobe>> _wardrobes;
};

const Recipe g_people(".person", [](Cooking& cooking) {
    Person person(cooking, cooking.Source(), cooking.Path());
    for (Person::Piece& piece : person.Pieces) {
        Drawings::Cut cut = Drawings::CutOut({piece.Drawn});
        auto attachment = std::make_shared<Attachment>();
        attachment->Name = piece.Name;
        attachment->PictureName = cooking.Stem() + "/" + piece.Name + ".png";
        attachment->Tint = piece.Tint;
        person.Figure->Skins[0]->Set(piece.Slot, attachment->Name, attachment);
        person.Figure->Attachments.push_back(attachment);
        cooking.Add(
            PlacedSprite(cooking.Folder() + attachment->PictureName, std::move(cut), *person.Figure, piece.Slot));
    }
    if (person.Figure)
        cooking.Add({.Address = cooking.Folder() + cooking.Stem() + ".skeleton", .Bytes = person.Figure->ToBytes()});
    person.TakeErrors(cooking);
});

// The picture lies over what is there already.
void Lay(const Image& picture, Color tint, Vec2 corner, Image& onto) {
    for (int y = 0; y < picture.Height; ++y) {
        for (int x = 0; x < picture.Width; ++x) {
            int toX = x + static_cast<int>(corner.X), toY = y + static_cast<int>(corner.Y);
            if (toX < 0 || toY < 0 || toX >= onto.Width || toY >= onto.Height) continue;
            const uint8_t* from = picture.At(x, y);
            uint8_t* to = onto.At(toX, toY);
            const float over = static_cast<float>(from[3]) / 255, under = static_cast<float>(to[3]) / 255 * (1 - over);
            if (over <= 0) continue;
            const float tones[] = {tint.R, tint.G, tint.B};
            for (int i = 0; i < 3; ++i)
                to[i] = static_cast<uint8_t>(
                    (static_cast<float>(from[i]) * tones[i] * over + static_cast<float>(to[i]) * under) /
                    (over + under));
            to[3] = static_cast<uint8_t>((over + under) * 255 + 0.5f);
        }
    }
}

// A square of the figure: its middle and its side. Whoever wears a bun or a hat gets a larger one, down to the same line.
std::string PortraitOf(Cooking& cooking, const Person& person, Vec2 middle, int side) {
    std::vector<Drawings::Cut> cuts;
    float above = 0;
    for (const Person::Piece& piece : person.Pieces) {
        const Drawings::Cut& cut = cuts.emplace_back(Drawings::CutOut({piece.Drawn}));
        const float top = cut.Middle.Y + static_cast<float>(cut.Picture.Height) / 2;
        above = std::max(above, top - middle.Y - static_cast<float>(side) / 2);
    }
    side += static_cast<int>(std::ceil(above));
    middle.Y += above / 2;
    Image portrait = Image::Blank(side, side, Transparent);
    for (size_t i = 0; i < cuts.size(); ++i) {
        const Person::Piece& piece = person.Pieces[i];
        const Drawings::Cut& cut = cuts[i];
        Vec2 fromMiddle = cut.Middle - middle,
             half{static_cast<float>(cut.Picture.Width) / 2, static_cast<float>(cut.Picture.Height) / 2};
        Lay(cut.Picture, piece.Tint,
            Vec2{fromMiddle.X, -fromMiddle.Y} - half + Vec2{1, 1} * (static_cast<float>(side) / 2), portrait);
    }
    person.TakeErrors(cooking);
    return portrait.EncodePng();
}

// What a styling client looks like, as the text of a person; empty when the table has no such client.
std::string ClientAsPerson(Cooking& cooking, int id) {
    Game::AuthoredTables tables;
    for (const char* name :
         {"DressUpTaskNpcConfig", "ClothingConfig", "CustomizationConfig", "CustomizationColorConfig"}) {
        const std::string path = std::string("Assets/Game/Config/") + name + ".txt";
        tables.Read(cooking.ReadFile(path).value_or(""), "Content/" + path);
    }
    const auto* client = dynamic_cast<const Game::DressUpTaskNpcEntry*>(tables.Find("DressUpTaskNpcConfig")->Query(id));
    if (!client) return "";
    std::string text = "figure MainCharacter.skeleton pose=zhanli\n";
    auto wear = [&](const char* table, int item, int colorIndex) {
        const auto* row = dynamic_cast<const Game::SkinEntry*>(tables.Find(table)->Query(item));
        if (!row) return;
        text += "wears " + row->Category + "_" + std::to_string(row->Skin);
        const auto colors =
            std::dynamic_pointer_cast<Game::CustomizationColorConfig>(tables.Find("CustomizationColorConfig"));
        const auto* color = colors->QueryEntryByCategoryAndColorIndex(row->Category, colorIndex);
        if (color && !row->TargetSlots.empty()) text += " tint=" + color->ColorStr;
        text += "\n";
    };
    for (const Game::CustomizationItem& item : client->CustomizationItems)
        wear("CustomizationConfig", item.Id, item.ColorIndex);
    for (const Game::ClothingItem& item : client->ClothingItems) wear("ClothingConfig", item.Id, -1);
    return text;
}

// The text of a drawn character, which is a seventieth of its bytes; nothing for all others.
std::string TextOfCharacter(const Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    if (tree.Lines().size() != 1 || !tree.Lines()[0].Child("character")) return "";
    std::string text;
    for (std::string_view line : SplitAt(cooking.Source(), '\n')) {
        std::string_view words = Trim(line);
        if (!words.empty() && !words.starts_with("# ")) text += std::string(line) + "\n";
    }
    return text;
}

const Recipe g_figures(".skeleton", [](Cooking& cooking) {
    std::shared_ptr<SkeletonData> figure = ReadFigure(cooking, cooking.Source(), cooking.ErrorName(), cooking.Folder());
    if (!figure) return;
    std::string text = TextOfCharacter(cooking);
    cooking.Add({.Address = cooking.Path(), .Bytes = text.empty() ? figure->ToBytes() : text});
});

}  // namespace

std::shared_ptr<SkeletonData> ReadFigure(Cooking& cooking, const std::string& text, const std::string& name,
                                         const std::string& folder) {
    std::string parts = text;
    std::vector<std::string> wardrobes = TakeLines(parts, "wardrobe");
    TextTree tree = TextTree::Parse(parts, name);
    std::shared_ptr<SkeletonData> figure = ReadSkeleton(tree);
    for (const std::string& error : tree.Errors()) cooking.Fail(error);
    if (!figure || tree.HasErrors()) return nullptr;
    for (const std::string& path : wardrobes) {
        std::optional<std::string> clothes = cooking.ReadFile(folder + path);
        if (!clothes) {
            cooking.Fail(name + ": there is no wardrobe " + path);
            continue;
        }
        Wardrobe wardrobe(cooking, *clothes, folder + path);
        for (const TextLine* line : wardrobe.Lines("wear")) {
            Worn worn(*line);
            std::string skinName = worn.Category + "/" + worn.Category + "_" + worn.Skin;
            std::shared_ptr<Skin> skin = figure->FindSkin(skinName);
            if (!skin) figure->Skins.push_back(skin = std::make_shared<Skin>(skinName));
            for (const TextLine& piece : line->Children) {
                auto attachment = std::make_shared<Attachment>();
                attachment->Name = worn.Category + "_" + piece.Word(1);
                int slot = figure->FindSlot(attachment->Name);
                if (slot < 0 || skin->Get(slot, attachment->Name)) continue;
                skin->Set(slot, attachment->Name, attachment);
                figure->Attachments.push_back(std::move(attachment));
            }
        }
    }
    return figure;
}

// The columns between two halves that lie far apart, as earrings do; in an icon they would be two dots.
static std::pair<int, int> GapIn(const Image& picture) {
    std::pair<int, int> widest{0, 0};
    int begin = -1;  // what is left of the first column with paint is no gap
    for (int x = 0; x < picture.Width; ++x) {
        bool isPainted = false;
        for (int y = 0; y < picture.Height && !isPainted; ++y) isPainted = picture.At(x, y)[3] > 0;
        if (!isPainted) continue;
        if (begin >= 0 && x - begin > widest.second - widest.first) widest = {begin, x};
        begin = x + 1;
    }
    return widest;
}

// As large as an icon may be, the halves of a pair side by side.
static Image IconOf(const std::vector<Drawings::Layer>& layers, float size) {
    Image picture = Drawings::CutOut(layers, size).Picture;
    const auto share = [](const Image& of) {
        auto [begin, end] = GapIn(of);
        return static_cast<float>(end - begin) / static_cast<float>(std::max(of.Width, 1));
    };
    constexpr float Apart = 0.4f, Kept = 0.1f;
    const float gap = share(picture);
    if (gap < Apart) return picture;
    picture = Drawings::CutOut(layers, size / (1 - gap + Kept)).Picture;
    auto [begin, end] = GapIn(picture);
    const int cut = end - begin - static_cast<int>(Kept * static_cast<float>(picture.Width));
    Image pair = Image::Blank(picture.Width - cut, picture.Height, Color{0, 0, 0, 0});
    for (int y = 0; y < pair.Height; ++y)
        for (int x = 0; x < pair.Width; ++x) std::copy_n(picture.At(x < begin ? x : x + cut, y), 4, pair.At(x, y));
    return pair;
}

std::optional<std::string> ReadWornPicture(Cooking& cooking, const std::string& path) {
    if (size_t end = path.find(".person/"); end != std::string::npos) {
        std::string person = path.substr(0, end + std::string_view(".person").size());
        return path.ends_with("/head") ? PortraitOf(cooking, Person(cooking, person), {0, 985}, 360)
                                       : PortraitOf(cooking, Person(cooking, person), {0, 850}, 640);
    }
    if (path.starts_with("client/")) {
        const std::string role = "Assets/Game/DressUp/Role/";
        const std::string client =
            ClientAsPerson(cooking, std::atoi(path.c_str() + std::string_view("client/").size()));
        if (client.empty()) return std::nullopt;
        return PortraitOf(cooking, Person(cooking, client, role + "Client.person"), {0, 985}, 360);
    }
    if (!path.starts_with("worn/")) return std::nullopt;
    const size_t at = std::min(path.rfind('@'), path.size());
    const int id = std::atoi(path.c_str() + std::string_view("worn/").size());
    const std::string config = "Assets/Game/Config/", role = "Assets/Game/DressUp/Role/";
    Game::AuthoredTables tables;
    std::vector<const Game::SkinEntry*> items;
    for (const char* name : {"ClothingConfig", "CustomizationConfig", "PetClothingConfig"})
        tables.Read(cooking.ReadFile(config + name + ".txt").value_or(""), "Content/" + config + name + ".txt");
    auto add = [&](auto& self, int item) -> void {
        for (const char* name : {"ClothingConfig", "CustomizationConfig", "PetClothingConfig"}) {
            const auto* row = dynamic_cast<const Game::SkinEntry*>(tables.Find(name)->Query(item));
            const Game::ClothingEntry* clothing = row ? row->AsClothingEntry() : nullptr;
            if (clothing && clothing->IsOutfit())
                for (int piece : clothing->Collection) self(self, piece);
            else if (row)
                items.push_back(row);
        }
    };
    add(add, id);
    if (items.empty()) return std::nullopt;

    const std::string figurePath =
        role + (items[0]->IsPetClothing() ? "Pets/Corgi.skeleton" : "MainCharacter.skeleton");
    std::string text = cooking.ReadFile(figurePath).value_or("");
    auto figure = ReadFigure(cooking, text, "Content/" + figurePath, FolderOf(figurePath));
    if (!figure) return std::nullopt;
    std::vector<std::unique_ptr<Wardrobe>> wardrobes;
    std::vector<std::pair<int, Drawings::Layer>> layers;  // by the slots, as they lie over one another
    Color tint = White;
    for (const std::string& clothes : TakeLines(text, "wardrobe")) {
        const std::string from = FolderOf(figurePath) + clothes;
        wardrobes.push_back(std::make_unique<Wardrobe>(cooking, cooking.ReadFile(from).value_or(""), from));
        const Wardrobe& wardrobe = *wardrobes.back();
        for (const TextLine* line : wardrobe.Lines("wear")) {
            Worn worn(*line);
            if (std::ranges::none_of(items, [&](const Game::SkinEntry* item) {
                    return item->Category == worn.Category && std::to_string(item->Skin) == worn.Skin &&
                           std::to_string(item->Texture) == worn.Texture;
                }))
                continue;
            tint = (*line)["icon"].AsColor(tint);
            for (const TextLine& piece : line->Children)
                layers.emplace_back(figure->FindSlot(worn.Category + "_" + piece.Word(1)),
                                    Drawings::Layer{&wardrobe.Drawn, &piece, line});
        }
    }
    std::ranges::stable_sort(layers, {}, [](const auto& layer) { return layer.first; });
    std::vector<Drawings::Layer> sorted;
    for (const auto& [slot, layer] : layers) sorted.push_back(layer);
    if (sorted.empty()) return std::nullopt;
    const float size = at < path.size() ? static_cast<float>(std::atoi(path.c_str() + at + 1)) : 150;
    Image picture = IconOf(sorted, size);
    const float tones[] = {tint.R, tint.G, tint.B};
    for (size_t i = 0; i < picture.Pixels.size(); ++i)
        if (i % 4 < 3) picture.Pixels[i] = static_cast<uint8_t>(static_cast<float>(picture.Pixels[i]) * tones[i % 4]);
    return picture.EncodePng();
}
