#include "Tools/ContentBuilder/KitchenDress.h"

#include <algorithm>
#include <map>
#include <set>

#include "Engine/Animation/Keys.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Tools/ContentBuilder/ArtRecipe.h"

using namespace Engine;

namespace {

constexpr int FirstRestaurant = 35000;

std::string TexturesOf(int restaurant) {
    return Format("Assets/Game/Restaurants/Restaurant_{0}/Textures/", restaurant);
}

// What the sources of that folder become.
std::set<std::string> PicturesOf(Cooking& cooking, int restaurant) {
    const std::string folder = TexturesOf(restaurant);
    std::set<std::string> pictures;
    for (const std::string& path : cooking.SourcesOf(folder)) {
        const std::string stem = path.substr(0, path.rfind('.'));
        if (path.ends_with(".art") || path.ends_with(".pictures")) {
            TextTree drawn = TextTree::Parse(cooking.ReadFile(path).value_or(""), path);
            for (const TextLine& line : drawn.Lines())
                if (line.Is("picture"))
                    for (const TextLine& each : WrittenOut(line)) pictures.insert(folder + each.Word(1) + ".png");
        } else {
            pictures.insert(path.ends_with(".painting") ? stem + ".jpg" : path);
        }
    }
    return pictures;
}

// Appends what the other restaurant's rows become; change() adapts each of them.
template <class Table, class Change>
void AddTo(const Game::AuthoredTables& tables, const char* name, int region, Change change) {
    auto table = std::dynamic_pointer_cast<Table>(tables.Find(name));
    if (!table) return;
    std::vector<typename Table::Entry> rows = table->AllEntries();
    for (const auto& row : table->AllEntries()) {
        if (row.Region != region) continue;
        auto own = DeepCopy(row);
        change(own);
        if (!table->QueryById(own.Id)) rows.push_back(std::move(own));
    }
    table->SetEntries(std::move(rows));
}

}  // namespace

std::string KitchenDress::PathOf(int restaurant) {
    return Format("Assets/Game/Restaurants/Restaurant_{0}/Prefabs/RestaurantRoot_{0}.kitchen", restaurant);
}

std::optional<KitchenDress> KitchenDress::Of(std::string_view kitchen) {
    TextTree tree = TextTree::Parse(kitchen, "");
    if (tree.Lines().empty() || !tree.Lines()[0].Is("kitchen") || !tree.Lines()[0].Has("like")) return std::nullopt;
    const std::string& name = tree.Lines()[0].Word(1);
    KitchenDress dress;
    dress.Like = tree.Lines()[0]["like"].AsInt();
    dress.Own = ReadInt(name.substr(name.rfind('_') + 1)).value_or(0);
    return dress;
}

// A level, dish or group has its restaurant in three digits, a device or ingredient in four.
int KitchenDress::Renumbered(int id) const {
    const int table = id / 1'000'000;
    if (table < 21 || table > 25) return id;
    const int numbers = table == 22 || table == 23 ? 100 : 1000;
    const int region = id % 1'000'000 / numbers;
    return region == Like - FirstRestaurant ? id + (Own - Like) * numbers : id;
}

std::string KitchenDress::Renumbered(std::string_view text) const {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        while (end < text.size() && std::isdigit(static_cast<unsigned char>(text[end]))) ++end;
        if (end - at == 8)
            result += std::to_string(Renumbered(ReadInt(text.substr(at, 8)).value_or(0)));
        else
            result += text.substr(at, std::max<size_t>(end - at, 1));
        at = std::max(end, at + 1);
    }
    return result;
}

std::string KitchenDress::Completed(Cooking& cooking, std::string source) const {
    const std::string like = Format("like={0}", Like), pictures = TexturesOf(Own);
    source.replace(source.find(like), like.size(),
                   "pictures=" + pictures.substr(0, pictures.size() - 1));
    const std::string other = cooking.ReadFile(PathOf(Like)).value_or("");
    std::string taken;
    bool isHead = false;
    for (std::string_view line : SplitAt(other, '\n')) {
        isHead = line.starts_with("kitchen ") || (isHead && line.starts_with(" "));
        if (!isHead) taken += std::string(line) + "\n";
    }
    return source + "\n" + Renumbered(taken);
}

std::string KitchenDress::WithPictures(Cooking& cooking, std::string text) const {
    const std::string own = TexturesOf(Own), other = TexturesOf(Like);
    const std::set<std::string> drawn = PicturesOf(cooking, Own), known = PicturesOf(cooking, Like);
    for (size_t at = text.find(own); at != text.npos; at = text.find(own, at + 1)) {
        const size_t from = at + own.size(), end = text.find_first_of(" \n", from);
        std::string name = text.substr(from, end - from);
        // Without upgrades everything stays at its first level.
        if (name.ends_with("_2.png") || name.ends_with("_3.png")) name.replace(name.size() - 5, 1, "1");
        const bool isOther = !drawn.contains(own + name) && known.contains(other + name);
        text.replace(at, end - at, (isOther ? other : own) + name);
    }
    return text;
}

void KitchenDress::AddRows(Cooking& cooking, const Game::AuthoredTables& tables) {
    auto restaurants = std::dynamic_pointer_cast<Game::RestaurantConfig>(tables.Find("RestaurantConfig"));
    if (!restaurants) return;
    auto levels = std::dynamic_pointer_cast<Game::ActivityLevelConfig>(tables.Find("ActivityLevelConfig"));
    std::map<int, int> ladders;  // by the kitchen that several are like: the first of them with levels
    for (const Game::RestaurantDataEntry& restaurant : restaurants->AllEntries()) {
        auto dress = Of(cooking.ReadFile(PathOf(restaurant.Id)).value_or(""));
        if (!dress) continue;
        const int like = dress->Like - FirstRestaurant;
        auto number = [&](std::vector<int>& ids) {
            for (int& id : ids) id = dress->Renumbered(id);
        };
        // Kitchens that take turns on one road share the road's numbers.
        std::vector<int> ladder;
        if (levels)
            for (const Game::LevelEntry* level : levels->GetLevelsByRegion(restaurant.Region))
                ladder.push_back(level->Id);
        std::ranges::sort(ladder);
        auto levelOf = [&](int number) {
            return ladder.empty() ? 21'000'000 + restaurant.Region * 1000 + number
                                  : ladder[std::min(static_cast<size_t>(number), ladder.size()) - 1];
        };
        auto belong = [&](auto& row) {
            row.Id = dress->Renumbered(row.Id);
            row.Region = restaurant.Region;
            row.CityId = restaurant.CityId;
        };
        auto changeUpgradable = [&](Game::UpgradableEntry& row) {
            belong(row);
            row.DishGroup = dress->Renumbered(row.DishGroup);
            row.MinLevel = levelOf(row.MinLevel % 1000);
            row.NotUpgrade = 1;
            row.UpgradeDiamond = row.UpgradeGold = row.UpgradeTime = {};
            // It grows by itself on the way through its ten levels.
            if (row.MaxLevel > 1) row.RecomLevels = {levelOf(4), levelOf(8)};
        };
        AddTo<Game::DeviceConfig>(tables, "DeviceConfig", like, changeUpgradable);
        AddTo<Game::IngredientConfig>(tables, "IngredientConfig", like, changeUpgradable);
        AddTo<Game::DishConfig>(tables, "DishConfig", like, [&](Game::DishEntry& row) {
            belong(row);
            row.DishGroup = dress->Renumbered(row.DishGroup);
            row.MinLevel = levelOf(row.MinLevel % 1000);
            number(row.Ingredients);
            number(row.Dishes);
        });
        AddTo<Game::DishGroupConfig>(tables, "DishGroupConfig", like, [&](Game::DishGroupEntry& row) {
            belong(row);
            number(row.Machines);
            number(row.Dishes);
        });

        if (!levels) continue;
        if (!ladder.empty()) {
            ladders.emplace(like, restaurant.Region);
            continue;
        }
        KitchenDress first;
        first.Like = FirstRestaurant + ladders[like];
        first.Own = dress->Own;
        std::vector<Game::ActivityLevelEntry> rows = levels->AllEntries();
        for (const Game::ActivityLevelEntry& row : levels->AllEntries()) {
            if (row.LevelEntry.Region != ladders[like]) continue;
            Game::ActivityLevelEntry own = DeepCopy(row);
            own.Id += (dress->Own - first.Like) * 100;
            own.LevelEntry.Id = first.Renumbered(row.LevelEntry.Id);
            own.LevelEntry.Region = restaurant.Region;
            own.LevelEntry.CityId = restaurant.CityId;
            rows.push_back(std::move(own));
        }
        levels->SetEntries(std::move(rows));
    }
}
