// What a designer adds to one table and forgets in another place: a dish without its plate, a device without its picture
// in the upgrade window, a booster that does nothing.

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/UI/ShortcutTool/ShortcutToolBar.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tools/ContentBuilder/ContentCheck.h"

using namespace Engine;

namespace {

using Mistakes = std::vector<std::string>;

// A kitchen's template names the ids of all that it holds.
bool Names(const std::string& text, int id) {
    return text.find(std::to_string(id)) != text.npos;
}

template <class Table>
void CheckPictures(const ContentCheck& content, int region, Mistakes& mistakes) {
    const Table& table = Game::Config<Table>();
    const std::string package = Format("GameSceneRes_{0}Package", region);
    const std::vector<std::string>* pictures = content.ItemsOf(package);
    for (const auto& row : table.AllEntries()) {
        if (row.Region != region || row.Flag == 0 || row.NotUpgrade == 1) continue;
        for (int level = 1; level <= row.MaxLevel; ++level)
            if (!pictures || !std::ranges::count(*pictures, Format("{0}_{1}", row.Id, level)))
                mistakes.push_back(Format("{0}: {1} can be upgraded, but its kitchen's Textures/ draw no picture for {2}/{1}_{3}",
                                          content.PlaceOfRow(table.ClassName(), row.Id), row.Id, package, level));
    }
}

const ContentCheck::Rule g_kitchens([](const ContentCheck& content, Mistakes& mistakes) {
    for (const Game::RestaurantDataEntry& restaurant : Game::Config<Game::RestaurantConfig>().AllEntries()) {
        const std::string name = Format("RestaurantRoot_{0}", restaurant.Id);
        const std::string kitchen = content.BytesOf(
            Format("Assets/Game/Restaurants/Restaurant_{0}/Prefabs/{1}.txt", restaurant.Id, name));
        if (kitchen.empty()) continue;
        const std::string layout = content.BytesOf(
            Format("Assets/Game/Restaurants/Restaurant_{0}/Prefabs/OrderLayout.txt", restaurant.Id));
        for (const Game::DishEntry* dish : Game::Config<Game::DishConfig>().GetDishInfosByRegion(restaurant.Region)) {
            auto report = [&](const std::string& what) {
                mistakes.push_back(Format("{0}: {1}", content.PlaceOfRow("DishConfig", dish->Id), what));
            };
            for (int ingredient : dish->Ingredients)
                if (!Names(kitchen, ingredient))
                    report(Format("guests order {0}, but {1}.kitchen has no {2}", dish->Id, name, ingredient));
            // A press hands out its glass itself.
            const bool isPressed = std::ranges::any_of(dish->Ingredients, [&](int ingredient) {
                return kitchen.find(Format("AcceptIngredientId={0}", ingredient)) != kitchen.npos;
            });
            if (!isPressed && !Names(kitchen, dish->DishGroup))
                report(Format("{0} has no plate: {1}.kitchen has none for dishes={2}", dish->Id, name, dish->DishGroup));
            if (!Names(layout, dish->DishGroup))
                report(Format("{0} can't be drawn in orders: no line of {1}.kitchen has dishes={2}", dish->Id, name, dish->DishGroup));
        }
        CheckPictures<Game::DeviceConfig>(content, restaurant.Region, mistakes);
        CheckPictures<Game::IngredientConfig>(content, restaurant.Region, mistakes);
    }
});

// A town's restaurant is met at its house, its picture stands in windows, and a celebration shows the house again.
const ContentCheck::Rule g_houses([](const ContentCheck& content, Mistakes& mistakes) {
    const std::vector<std::string>* icons = content.ItemsOf("RestaurantIconPackage");
    for (const Game::CityEntry& city : Game::Config<Game::CityConfig>().AllEntries()) {
        const std::string folder = Format("Assets/Game/MainCity/City_{0}/", city.Id);
        const std::string file = Format("{0}Prefabs/Town_{1}.prefab", folder, city.Id);
        const std::string town = content.BytesOf(file);
        if (town.empty()) continue;
        for (int region : city.Restaurant) {
            const int id = Game::Config<Game::RestaurantConfig>().GetIdByRegionId(region);
            auto report = [&](const std::string& what) {
                mistakes.push_back(Format("{0}: {1}", content.PlaceOfRow("RestaurantConfig", id), what));
            };
            if (!Names(town, id)) report(Format("{0} has no house in {1}", id, file));
            const std::string celebrated = Format("{0}RestaurantBuilding_{1}.txt", folder, id);
            if (!content.Has(celebrated)) report(Format("{0} can't be celebrated without {1}", id, celebrated));
            if (icons && !std::ranges::count(*icons, Format("icon_{0}", id)))
                report(Format("{0} has no picture icon_{0} in RestaurantIconPackage.ui", id));
        }
    }
});

const ContentCheck::Rule g_boosters([](const ContentCheck& content, Mistakes& mistakes) {
    const auto& boosters = Game::Config<Game::ConsumablesConfig>();
    for (const Game::ConsumablesEntry* booster : boosters.GetItemsByTypes(Game::ConsumableType::ShortcutTool))
        if (!Game::ShortcutToolItem::Knows(booster->Effect))
            mistakes.push_back(Format("{0}: {1} lies on the toolbar, where nobody handles the effect {2}",
                                      content.PlaceOfRow("ConsumablesConfig", booster->Id), booster->Id,
                                      EnumName(booster->Effect)));
});

}  // namespace
