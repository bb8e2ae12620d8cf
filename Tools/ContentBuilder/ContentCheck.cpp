#include "Tools/ContentBuilder/ContentCheck.h"

#include <algorithm>
#include <set>

#include "Engine/Animation/Keys.h"
#include "Engine/Animation/SkeletonData.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Graphics/MaterialCheck.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

constexpr std::string_view Starts = "Assets/Game/Save/";

bool IsPicture(std::string_view address) {
    return address.ends_with(".png") || address.ends_with(".jpg");
}

// These texts have other readers, who check them too; the legal ones are plain.
bool IsTextOfObjects(std::string_view address) {
    for (std::string_view folder :
         {"Assets/Game/Config/", "Assets/Game/Localisation/", "Assets/Game/PrivacyPolicy/", "UI/"})
        if (address.starts_with(folder)) return false;
    for (std::string_view ending : {".txt", ".prefab", ".scene"})
        if (address.ends_with(ending)) return true;
    return false;
}

bool HoldsSceneObjects(const TextTree& text, std::string_view address) {
    if (!address.ends_with(".txt")) return true;
    return !text.Lines().empty() && (text.Lines()[0].Is("object") || text.Lines()[0].Is("data"));
}

}  // namespace

static std::vector<ContentCheck::Rule::Check>& Rules() {
    static std::vector<ContentCheck::Rule::Check> rules;
    return rules;
}
ContentCheck::Rule::Rule(Check check) {
    Rules().push_back(check);
}

std::string ContentCheck::BytesOf(const std::string& address) const {
    auto found = _content.find(address);
    return found == _content.end() ? "" : found->second();
}

bool ContentCheck::HasAny(const std::string& start) const {
    auto found = _content.lower_bound(start);
    return found != _content.end() && found->first.starts_with(start);
}

const std::vector<std::string>* ContentCheck::ItemsOf(const std::string& package) const {
    const std::string name = package.substr(package.rfind('/') + 1);
    auto [items, isNew] = _items.emplace(name, std::vector<std::string>());
    if (isNew)
        for (const std::string& address : AddressesThatEndWith("/" + name + "_ui.bytes"))
            items->second = UIPackage::AddBytes(BytesOf(address), address.substr(0, address.rfind('_')))->ItemNames();
    return items->second.empty() ? nullptr : &items->second;
}

std::vector<std::string> ContentCheck::AddressesThatEndWith(std::string_view ending) const {
    std::vector<std::string> addresses;
    for (const auto& [address, bytes] : _content)
        if (address.ends_with(ending)) addresses.push_back(address);
    return addresses;
}

std::string ContentCheck::PlaceOfRow(std::string_view table, int id) const {
    constexpr std::string_view Tables = "Assets/Game/Config/";
    if (_rows.empty()) {
        for (const std::string& path : SourcesIn(".")) {
            if (!path.starts_with(Tables) || !path.ends_with(".txt")) continue;
            for (const Game::AuthoredTables::Part& part :
                 Game::AuthoredTables::Split(ReadFile(path).value_or(""), path)) {
                TextTree rows = TextTree::Parse(part.Text, "Content/" + path);
                for (const TextLine& row : rows.Lines()) _rows.emplace(part.Table + " " + row.Word(0), row.Place());
            }
        }
    }
    auto place = _rows.find(std::string(table) + " " + std::to_string(id));
    return place == _rows.end() ? "Content/" + std::string(Tables) + std::string(table) + ".txt" : place->second;
}

// "Assets/…/Lid.txt:7: …" becomes the place in the source. What a recipe wrote names its sources in comments.
std::string ContentCheck::InSource(const std::string& error) const {
    size_t colon = error.find(':');
    auto made = _content.find(error.substr(0, colon));
    if (made == _content.end()) return error;
    size_t end = error.find(':', colon + 1);
    std::string text = made->second();
    if (text.find("# Content/") == std::string::npos || end == std::string::npos) return "Content/" + error;
    std::string place;
    int number = ReadInt(error.substr(colon + 1, end - colon - 1)).value_or(0);
    for (std::string_view line : SplitAt(text, '\n')) {
        if (number-- <= 0) break;
        if (line.starts_with("# Content/")) place = line.substr(2);
    }
    return place + error.substr(end);
}

std::vector<std::string> ContentCheck::Run() const {
    LogCapture log;
    std::map<std::string, std::shared_ptr<Asset>> read;
    Template::Resolver find = [&](const std::string& address, const std::type_info& type) -> std::shared_ptr<Asset> {
        // An address may go without its ending.
        auto content = _content.lower_bound(address);
        if (content == _content.end() || (content->first != address && !content->first.starts_with(address + ".")))
            return nullptr;
        // What these hold was checked by those who made them, and takes long to read.
        if (type == typeid(Sprite)) return IsPicture(content->first) ? Sprite::Whole(Texture::Solid()) : nullptr;
        if (type == typeid(Texture)) return IsPicture(content->first) ? Texture::Solid() : nullptr;
        std::shared_ptr<Asset>& asset = read[address];
        if (asset) return asset;
        try {
            if (type == typeid(SkeletonData)) {
                if (content->first.ends_with(".skeleton")) asset = SkeletonData::FromBytes(content->second(), address);
            } else if (AssetReader::Read reader = AssetReader::Find(type)) {
                asset = reader(address, content->second());
            } else {
                asset = DataObject::Read(content->second(), address);
            }
        } catch (const std::exception& error) {
            Log::Error(address + ": " + error.what(), "Content");
        }
        return asset;
    };
    Template::SetResolver(find);
    std::vector<std::string> mistakes;
    for (const auto& [address, bytes] : _content) {
        if (address.ends_with(".mat")) {
            auto material = std::dynamic_pointer_cast<Material>(find(address, typeid(Material)));
            if (std::string mistake = material ? MistakeIn(*material) : ""; !mistake.empty())
                mistakes.push_back("Content/" + address + ":1: " + mistake);
            continue;
        }
        // Skeletons name their pictures without an ending, so they would find themselves and draw nothing.
        const std::string stem = address.substr(0, address.rfind('.'));
        if (address.ends_with(".skeleton") && (Has(stem + ".png") || Has(stem + ".jpg"))) {
            auto skeleton = std::dynamic_pointer_cast<SkeletonData>(find(address, typeid(SkeletonData)));
            const std::string own = stem.substr(stem.rfind('/') + 1);
            if (skeleton && std::ranges::count(skeleton->PictureNames(), own) > 0)
                mistakes.push_back("Content/" + address + ": has the same name as its picture " + own +
                                   ", which is never drawn so; rename one of them");
        }
        if (!IsTextOfObjects(address)) continue;
        if (HoldsSceneObjects(TextTree::Parse(bytes(), address), address)) {
            find(address, typeid(Template));
            continue;
        }
        auto data = std::dynamic_pointer_cast<DataObject>(find(address, typeid(DataObject)));
        // A start that no class asks for would never be used.
        if (data && address.starts_with(Starts) && address != std::string(Starts) + data->ClassName() + ".txt")
            mistakes.push_back("Content/" + address + ": must be called " + data->ClassName() + ".txt like its class");
    }
    std::set<std::string> known;
    for (const LogLine& line : log.Lines())
        if (line.Channel == "Content" && known.insert(line.Text).second) mistakes.push_back(InSource(line.Text));
    for (Rule::Check check : Rules()) check(*this, mistakes);
    read.clear();
    DataObject::EndAll();
    Template::SetResolver(nullptr);
    return mistakes;
}
