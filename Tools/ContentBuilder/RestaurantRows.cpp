#include "Tools/ContentBuilder/RestaurantRows.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "Engine/Data/Format.h"
#include "Engine/Data/Records.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

using namespace Engine;

namespace {

template <class Table, class Change>
void ChangeRows(const Game::AuthoredTables& tables, Change change) {
    auto table = std::dynamic_pointer_cast<Table>(tables.Find(Table::DescribeRecord().Name));
    if (!table) return;
    std::vector<typename Table::Entry> rows = table->AllEntries();
    change(rows);
    table->SetEntries(std::move(rows));
}

// A level, dish or group has its restaurant in three digits, a device or ingredient in four.
int RegionOf(int id) {
    const int table = id / 1'000'000;
    return table == 22 || table == 23 ? id / 100 % 10'000 : id / 1000 % 1000;
}

void NumberLevels(std::vector<Game::LevelEntry>& levels) {
    std::vector<Game::LevelEntry*> inOrder;
    for (Game::LevelEntry& level : levels)
        if (level.Flag != -1) inOrder.push_back(&level);
    std::ranges::stable_sort(inOrder, {}, &Game::LevelEntry::Id);
    std::map<int, int> inCity;
    int total = 0;
    for (Game::LevelEntry* level : inOrder) {
        if (!level->RegionLvl) level->RegionLvl = level->Id % 1000;
        const int cityLevel = ++inCity[level->CityId], totalLevel = ++total;
        if (!level->CityLvl) level->CityLvl = cityLevel;
        if (!level->TotalLvl) level->TotalLvl = totalLevel;
    }
}

std::string Listed(const std::vector<int>& ids) {
    std::string text;
    for (int id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
    return text;
}

void AddDishGroups(Game::AuthoredTables& tables) {
    std::map<int, std::vector<int>> dishes, devices;
    ChangeRows<Game::DishConfig>(tables, [&](std::vector<Game::DishEntry>& rows) {
        for (Game::DishEntry& dish : rows) {
            std::vector<int>& group = dishes[dish.DishGroup];
            dish.DishGroupIndex = static_cast<int>(group.size());
            group.push_back(dish.Id);
        }
    });
    ChangeRows<Game::DeviceConfig>(tables, [&](const std::vector<Game::DeviceEntry>& rows) {
        for (const Game::DeviceEntry& device : rows)
            if (device.DishGroup) devices[device.DishGroup].push_back(device.Id);
    });
    auto written = tables.Find("DishGroupConfig");
    std::string rows;
    for (const auto& [group, members] : dishes)
        if (devices.contains(group) && !(written && written->Query(group)))
            rows += Format("{0} Num={1} Type={1} Machines={2} Dishes={3}\n", group, group % 1000, Listed(devices[group]),
                           Listed(members));
    if (!rows.empty()) tables.Read(rows, "DishGroupConfig.txt");
}

}  // namespace

void RestaurantRows::Complete(Game::AuthoredTables& tables) {
    std::map<int, int> cities;
    ChangeRows<Game::RestaurantConfig>(tables, [&](std::vector<Game::RestaurantDataEntry>& rows) {
        for (Game::RestaurantDataEntry& restaurant : rows) {
            if (!restaurant.Region) restaurant.Region = restaurant.Id % 1000;
            cities[restaurant.Region] = restaurant.CityId;
        }
    });
    auto belong = [&](auto& rows) {
        for (auto& row : rows) {
            if (!row.Region) row.Region = RegionOf(row.Id);
            if (!row.CityId) row.CityId = cities[row.Region];
        }
    };
    AddDishGroups(tables);
    ChangeRows<Game::DeviceConfig>(tables, belong);
    ChangeRows<Game::IngredientConfig>(tables, belong);
    ChangeRows<Game::DishConfig>(tables, belong);
    ChangeRows<Game::DishGroupConfig>(tables, belong);
    ChangeRows<Game::LevelConfig>(tables, [&](std::vector<Game::LevelEntry>& levels) {
        belong(levels);
        NumberLevels(levels);
    });
}

// What the restaurant's food brings in the end, as a multiple of what is usual when the level comes.
static double PriceGrowth(const Game::IngredientConfig& table, const Game::LevelEntry& level) {
    double usual = 0, last = 0;
    for (const Game::IngredientEntry& food : table.AllEntries()) {
        if (food.Region != level.Region || food.MinLevel > level.Id || food.Gold.empty()) continue;
        usual += Game::AtLevel(food.Gold, food.GetRecommendedLevel(level.Id));
        last += food.Gold.back();
    }
    return usual > 0 ? last / usual : 1;
}

// Own levels return with all dishes: seven of them, from the middle of the restaurant to its end.
static void AddExtraLevels(const Game::AuthoredTables& tables) {
    auto levels = std::dynamic_pointer_cast<Game::LevelConfig>(tables.Find("LevelConfig"));
    auto food = std::dynamic_pointer_cast<Game::IngredientConfig>(tables.Find("IngredientConfig"));
    if (!levels || !food) return;
    std::map<int, std::vector<const Game::LevelEntry*>> restaurants;
    for (const Game::LevelEntry& level : levels->AllEntries())
        if (level.Flag != -1) restaurants[level.Region].push_back(&level);
    ChangeRows<Game::ExtraLevelConfig>(tables, [&](std::vector<Game::ExtraLevelEntry>& rows) {
        constexpr int Difficulties[] = {1, 1, 2, 3, 4, 5, 6};
        constexpr size_t Count = std::size(Difficulties);
        for (const auto& [region, own] : restaurants) {
            if (own.size() < Count || std::ranges::any_of(rows, [&](const auto& row) {
                    return row.LevelEntry.Region == region;
                }))
                continue;
            for (size_t i = 0; i < Count; ++i) {
                Game::ExtraLevelEntry& extra = rows.emplace_back();
                const int number = static_cast<int>(i) + 1;
                extra.Id = 5'500'000 + region * 1000 + number;
                extra.MinUserCoin = 15, extra.MaxUserCoin = 30;
                extra.LevelEntry = DeepCopy(*own[own.size() - Count + i]);
                extra.LevelEntry.Id = 21'900'000 + region * 1000 + number;
                extra.LevelEntry.LevelType = Game::LevelType::Extra;
                extra.LevelEntry.RegionLvl = number;
                extra.LevelEntry.CityLvl = extra.LevelEntry.TotalLvl = extra.LevelEntry.Diff = 0;
                extra.LevelEntry.DiffControl = Difficulties[i];
                extra.LevelEntry.Rewards.clear();
                // Its orders are made for coins at the prices of a finished kitchen, and this cook's may not be one.
                const double growth = PriceGrowth(*food, *own[own.size() - Count + i]);
                extra.LevelEntry.Limits.Costs = static_cast<int>(std::lround(extra.LevelEntry.Limits.Costs * growth));
                extra.LevelEntry.Orders.MinTipsPerOrder /= growth;
                extra.LevelEntry.Orders.MaxTipsPerOrder /= growth;
            }
        }
    });
}

void RestaurantRows::Finish(const Game::AuthoredTables& tables) {
    auto sort = [](auto& rows) { std::ranges::stable_sort(rows, {}, [](const auto& row) { return row.Id; }); };
    ChangeRows<Game::RestaurantConfig>(tables, sort);
    ChangeRows<Game::DeviceConfig>(tables, sort);
    ChangeRows<Game::IngredientConfig>(tables, sort);
    ChangeRows<Game::DishConfig>(tables, sort);
    ChangeRows<Game::DishGroupConfig>(tables, sort);
    ChangeRows<Game::LevelConfig>(tables, sort);
    AddExtraLevels(tables);
}
