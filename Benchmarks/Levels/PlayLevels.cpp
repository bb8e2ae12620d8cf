// Plays every level of the town as people of different speeds would, and prints in how many of a hundred plays they
// win, and with all three stars: first without any help, then with the upgrades that the coins of the restaurant's
// earlier levels have bought by then, and those marked as hard with a booster, too. They always know the right next
// touch.
//
//     PlayLevels                                   all levels
//     PlayLevels --plays 100 21001003 21901001     just these, more often; 21901001 is an event's
//     PlayLevels --extra 21901001                  the bonus level of that number
//     PlayLevels --speed 45 --course 21002010      at one speed, and how the plays went
//     PlayLevels --upgraded                        only with upgrades: what the levels are balanced by
//     PlayLevels --rounds 5 21002010               for somebody who won each earlier level five times to save up
//     PlayLevels --goals 21002010                  what its three stars should ask for, and what its restaurant pays
//     PlayLevels --goals 21802001                  the same for an event's, in a kitchen with all second levels
//     PlayLevels --worth 2                         how many more coins each upgrade brings in that restaurant
//     PlayLevels --worth 2 --plays 40 22000201     just this one: few plays tell little about a small gain
//     PlayLevels --jobs 2                          on a computer that others use, too
#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdio>
#include <thread>

#include "Benchmarks/Levels/Workers.h"
#include "Game/Restaurant/Manager/DynamicDifficulty.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

std::vector<int> Speeds = {30, 45, 60, 90};  // touches a minute
LevelType OutsideTown = LevelType::Activity;
constexpr double LongestLevel = 400;  // seconds

enum class Help { None, Upgrades, UpgradesAndBooster };

struct Play {
    int Level = 0, Speed = 0, Seed = 0;
    Help Given = Help::None;
    int Upgrade = 0;  // the only thing at its second level; 0: none
    // What came of it.
    int Coins = 0;  // paid for the win
    int Stars = 0;
    LevelResult Result = LevelResult::Unknown;
    float Seconds = 0, Reached = 0;
    int Dishes = 0, Guests = 0, Lost = 0;
};

// What the restaurant's levels before this one have paid on average to players of that speed, and where it went.
using Incomes = std::map<std::pair<int, int>, int>;  // by level and speed
void BuyUpgrades(ScriptedPlayer& player, const Play& play, const Incomes& incomes) {
    const LevelEntry* won = nullptr;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        if (level.Id > play.Level) break;
        Profile<RestaurantProfile>()->LevelId = won ? won->Id : 0;
        Profile<CityProfile>()->OpenCity(level.CityId);  // with its first coins
        Profile<RestaurantProfile>()->SetCurCityId(level.CityId);
        auto income = won && won->Region == level.Region ? incomes.find({won->Id, play.Speed}) : incomes.end();
        player.BuyUpgrades(income == incomes.end() ? 0 : income->second, level.Id);
        won = &level;
    }
}

void Raise(int itemId) {
    auto item = Profile<RestaurantProfile>()->GetUpgradableEntryById(itemId);
    const UpgradePrice price = PriceOfUpgrade(*item);
    Profile<CurrencyProfile>()->AddCurrencyNumById(price.CoinId, price.Coins, false);
    BuyUpgrade(itemId);
    if (item->IsUpgrading) item->SpeedUpOverTime();
    item->TryReceiving();
}

// Events come to kitchens that are half improved.
void RaiseAll(int region) {
    Profile<CityProfile>()->OpenCity(Config<RestaurantConfig>().GetCityIdByRegionId(region));
    for (SlotType kind : {SlotType::Device, SlotType::Ingredient})
        for (int item : Profile<RestaurantProfile>()->GetWorkTablesIdByRegion(kind, region)) Raise(item);
}

// Whoever reaches a level has won all before it, so it is as hard as it gets for that player.
void Run(Play& play, const Incomes& incomes) {
    ScriptedPlayer player;
    const LevelEntry* level = Config<LevelConfig>().QueryById(play.Level);
    const int region = level                             ? level->Region
                       : OutsideTown == LevelType::Extra ? Config<ExtraLevelConfig>().GetRegionByLevelId(play.Level)
                                                         : Config<ActivityLevelConfig>().GetRegionByLevelId(play.Level);
    int won = level ? level->TotalLvl - 1 : 20;  // the others come later
    if (!level && region > 0)
        won = std::max(won, Config<LevelConfig>().GetTotalLvById(Config<LevelConfig>().GetMaxLevelIdByRegion(region)));
    if (level) Profile<RestaurantProfile>()->SetCurCityId(level->CityId);
    if (play.Given != Help::None && level) BuyUpgrades(player, play, incomes);
    if (play.Given != Help::None && !level && region > 0) RaiseAll(region);
    if (play.Upgrade) Raise(play.Upgrade);
    if (won > 0) Profile<RestaurantProfile>()->LevelId = Config<LevelConfig>().GetLevelIdByTotalLv(won);
    DynamicDifficulty::Instance().SetBasePoints(static_cast<float>(won));
    DynamicDifficulty::Instance().SetBalancePoints(static_cast<float>(10 * won));
    Random::Shared().Seed(static_cast<uint64_t>(play.Seed));
    player.TouchesPerMinute = play.Speed;
    player.Enter(play.Level, level ? LevelType::Normal : OutsideTown);
    // A card that tells of special guests stays until it is tapped.
    for (int i = 0; i < 20 && player.Level() && !player.Level()->IsRunning(); ++i) {
        player.Tap(player.Phone.ScreenSize / 2);
        player.Pass(0.5);
    }
    if (play.Given == Help::UpgradesAndBooster && level) player.UseBooster(*level);
    auto purse = Profile<CurrencyProfile>()->GetCurrencyData(Config<CurrencyConfig>().CurrentCityCoin());
    const int64_t before = purse->Amount;
    player.PlayOn(LongestLevel);
    if (!player.Level()) return;
    const LevelStatistics& course = *player.Level()->LevelStatistics;
    play.Result = player.Level()->Result();
    if (play.Result == LevelResult::TimeOverWin || play.Result == LevelResult::CustomerOverWin)
        play.Stars = player.Level()->LevelScore;
    player.Pass(0.2);  // the win is booked
    play.Coins = static_cast<int>(purse->Amount - before);
    if (!player.Level()) return;
    play.Seconds = course.IntervalTime;
    play.Reached = player.Level()->GetCurLevelGoal();
    play.Dishes = course.CurDishCount;
    play.Guests = course.CurCreateCustomerCount;
    play.Lost = course.CurLostCustomerCount;
}

struct TownLevel {
    int Id, Region, Number;  // the number in its restaurant
    bool IsHard;
    const char* Fixed;  // the goal that its orders are made for
};
// Without a clock, a level is as long as its goal wants.
const char* FixedGoal(const LevelEntry& level) {
    if (level.HasTime()) return nullptr;
    if (level.LevelGoal() == LevelGoal::Tips) return "first";
    return level.LevelGoal() == LevelGoal::Gold && level.Limits.Costs < 1 ? "third" : nullptr;
}
struct Plan {
    int LevelCount;
    TownLevel TownLevels[1024];  // in the order of play
    int Count;
    Play Plays[1 << 17];
};

// Read by a process of its own, since a game is alone in its process.
void ReadTownLevels(Plan& plan) {
    Share(1, 1, [&](int) {
        ScriptedPlayer player;
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Flag != -1 && plan.LevelCount < std::ssize(plan.TownLevels))
                plan.TownLevels[plan.LevelCount++] = {level.Id, level.Region, level.RegionLvl, level.Diff > 0,
                                                      FixedGoal(level)};
    });
}

// Who loses pays nothing, and wins another time.
void AddIncomes(Incomes& incomes, std::span<const Play> plays, int rounds) {
    std::map<std::pair<int, int>, std::pair<int, int>> sums;
    for (const Play& play : plays) {
        if (play.Stars < 1) continue;
        auto& [coins, wins] = sums[{play.Level, play.Speed}];
        coins += play.Coins;
        ++wins;
    }
    for (const auto& [key, sum] : sums) incomes[key] = rounds * sum.first / sum.second;
}

void Print(std::span<const Play> plays, const char* title, bool withCourse) {
    std::map<int, std::map<int, std::vector<Play>>> table;
    for (const Play& play : plays) table[play.Level][play.Speed].push_back(play);
    std::printf("Won in 100 plays, and with three stars, %s\n\n", title);
    std::printf("%-10s", "touches");
    for (int speed : Speeds) std::printf("%12d", speed);
    std::puts(" a minute");
    for (const auto& [level, row] : table) {
        std::printf("%-10d", level);
        for (const auto& [speed, cell] : row) {
            auto share = [&](int stars) {
                return static_cast<int>(
                    std::ranges::count_if(cell, [&](const Play& each) { return each.Stars >= stars; }) * 100 /
                    std::ssize(cell));
            };
            std::printf("%7d %3d%%", share(1), share(3));
        }
        std::puts("");
        if (!withCourse) continue;
        for (const auto& [speed, cell] : row) {
            std::vector<float> reached;
            std::map<std::string, int> results;
            Play sum;
            for (const Play& each : cell) {
                reached.push_back(each.Reached);
                ++results[EnumName(each.Result)];
                sum.Seconds += each.Seconds;
                sum.Dishes += each.Dishes;
                sum.Guests += each.Guests;
                sum.Lost += each.Lost;
                sum.Coins += each.Coins;
            }
            std::ranges::sort(reached);
            auto at = [&](double part) {
                return reached[static_cast<size_t>(part * static_cast<double>(reached.size() - 1))];
            };
            auto count = static_cast<float>(cell.size());
            std::printf(
                "    %3d: goal at %.0f %.0f %.0f %.0f %.0f, %.0f s, %.1f dishes, %.1f guests, %.1f lost, %.0f coins;",
                speed, at(0), at(0.15), at(0.5), at(0.85), at(1), sum.Seconds / count, sum.Dishes / count,
                sum.Guests / count, sum.Lost / count, sum.Coins / count);
            for (const auto& [result, times] : results) std::printf(" %s %d", result.c_str(), times);
            std::puts("");
        }
    }
}

// The first star is what most slow cooks reach, or half of them where a level is marked as hard; the second what half
// of the middling ones do, the third what half of the quick ones do. The second one brings a key, so in a restaurant's
// first levels half of the slow cooks reach it, too: enough to open the next restaurant.
void PrintGoals(const TownLevel& level, std::span<const Play> plays) {
    constexpr int LevelsWithEasyKeys = 5;
    std::map<int, std::vector<float>> table;
    for (const Play& play : plays) {
        const bool isBroken = play.Result == LevelResult::LostCustomer || play.Result == LevelResult::Burned ||
                              play.Result == LevelResult::ThrowAway;
        table[play.Speed].push_back(isBroken ? 0 : play.Reached);
    }
    for (auto& [speed, reached] : table) std::ranges::sort(reached);
    auto reachedBy = [&](int speed, double part) {
        const std::vector<float>& reached = table[speed];
        return std::floor(reached[static_cast<size_t>((1 - part) * static_cast<double>(reached.size() - 1))]);
    };
    const int slow = Speeds[0], middling = Speeds[1], quick = Speeds[2];
    std::printf("%d %.0f,%.0f,%.0f", level.Id,
                reachedBy(slow, level.IsHard        ? 0.5
                                : level.Number == 1 ? 0.95
                                                    : 0.85),
                reachedBy(level.Number <= LevelsWithEasyKeys ? slow : middling, 0.5), reachedBy(quick, 0.5));
    if (const auto broken = std::ranges::count(table[slow], 0.0f))
        std::printf("  %d of 100 slow cooks break a limit", static_cast<int>(broken * 100 / std::ssize(table[slow])));
    if (level.Fixed) std::printf("  keep the %s goal: its orders are made for it", level.Fixed);
    std::puts("");
    std::fflush(stdout);
}

void PrintIncomes(const Plan& plan, const Incomes& incomes) {
    std::map<int, std::map<int, int>> sums;
    for (const TownLevel& level : std::span(plan.TownLevels, static_cast<size_t>(plan.LevelCount)))
        for (int speed : Speeds)
            if (auto income = incomes.find({level.Id, speed}); income != incomes.end())
                sums[level.Region][speed] += income->second;
    for (const auto& [region, row] : sums) {
        std::printf("Restaurant %d pays for its first wins:", region);
        for (const auto& [speed, coins] : row) std::printf("  %d at %d touches", coins, speed);
        std::puts("");
    }
}

// In the restaurant's last levels, which have all of its dishes.
void PrintWorth(int region, const std::vector<int>& only, int plays, unsigned jobs) {
    struct Worths {
        int Count, Items[64], Prices[64];
        int PlayCount;
        Play Plays[1 << 14];
    };
    auto& worths = Shared<Worths>();
    worths.Count = 1;  // the first one is none
    Share(1, 1, [&](int) {
        ScriptedPlayer player;
        for (SlotType kind : {SlotType::Device, SlotType::Ingredient})
            for (int item : Profile<RestaurantProfile>()->GetWorkTablesIdByRegion(kind, region)) {
                if (!only.empty() && !std::ranges::count(only, item)) continue;
                worths.Prices[worths.Count] =
                    PriceOfUpgrade(*Profile<RestaurantProfile>()->GetUpgradableEntryById(item)).Coins;
                worths.Items[worths.Count++] = item;
            }
        const int last = Config<LevelConfig>().GetMaxLevelIdByRegion(region);
        for (int i = 0; i < worths.Count; ++i)
            for (int level = last - 4; level <= last; ++level)
                for (int speed : {45, 60})
                    for (int seed = 1; seed <= plays && worths.PlayCount < std::ssize(worths.Plays); ++seed)
                        worths.Plays[worths.PlayCount++] = {
                            .Level = level, .Speed = speed, .Seed = seed, .Upgrade = worths.Items[i]};
    });
    Share(worths.PlayCount, jobs, [&](int i) { Run(worths.Plays[i], {}); });
    std::map<int, std::pair<int, int>> coins;  // sum and plays
    for (const Play& play : std::span(worths.Plays, static_cast<size_t>(worths.PlayCount)))
        if (play.Stars > 0) coins[play.Upgrade].first += play.Coins, ++coins[play.Upgrade].second;
    auto mean = [&](int item) { return static_cast<double>(coins[item].first) / std::max(1, coins[item].second); };
    for (int i = 1; i < worths.Count; ++i)
        std::printf("%d costs %d, brings %.1f%%\n", worths.Items[i], worths.Prices[i],
                    100 * (mean(worths.Items[i]) / mean(0) - 1));
}

}  // namespace
}  // namespace Game

int main(int count, char** arguments) {
    using namespace Game;
    int plays = 20, rounds = 1, restaurant = 0;
    unsigned jobs = std::max(1u, std::thread::hardware_concurrency());
    bool withCourse = false, asksForGoals = false, onlyUpgraded = false;
    std::vector<int> levels;
    for (int i = 1; i < count; ++i) {
        std::string argument = arguments[i];
        if (argument == "--plays" && i + 1 < count)
            plays = std::atoi(arguments[++i]);
        else if (argument == "--speed" && i + 1 < count)
            Speeds = {std::atoi(arguments[++i])};
        else if (argument == "--rounds" && i + 1 < count)
            rounds = std::atoi(arguments[++i]);
        else if (argument == "--jobs" && i + 1 < count)
            jobs = static_cast<unsigned>(std::atoi(arguments[++i]));
        else if (argument == "--worth" && i + 1 < count)
            restaurant = std::atoi(arguments[++i]);
        else if (argument == "--goals")
            asksForGoals = true, Speeds = {30, 45, 60};
        else if (argument == "--course")
            withCourse = true;
        else if (argument == "--upgraded")
            onlyUpgraded = true;
        else if (argument == "--extra")
            OutsideTown = LevelType::Extra;
        else
            levels.push_back(std::atoi(arguments[i]));
    }
    if (restaurant) return PrintWorth(restaurant, levels, plays, jobs), 0;
    Plan& plan = Shared<Plan>();
    ReadTownLevels(plan);
    const std::span townLevels(plan.TownLevels, static_cast<size_t>(plan.LevelCount));
    if (levels.empty())
        for (const TownLevel& level : townLevels) levels.push_back(level.Id);
    auto isAsked = [&](const TownLevel& level) { return std::ranges::count(levels, level.Id) > 0; };
    // Answers what came of it.
    auto play = [&](const std::vector<int>& which, int times, Help help, const Incomes& incomes) {
        const int first = plan.Count;
        for (int level : which)
            for (int speed : Speeds)
                for (int seed = 1; seed <= times && plan.Count < std::ssize(plan.Plays); ++seed)
                    plan.Plays[plan.Count++] = {.Level = level, .Speed = speed, .Seed = seed, .Given = help};
        Share(plan.Count - first, jobs, [&](int i) { Run(plan.Plays[first + i], incomes); });
        return std::span(plan.Plays + first, static_cast<size_t>(plan.Count - first));
    };
    if (!asksForGoals && !onlyUpgraded) Print(play(levels, plays, Help::None, {}), "without any help", withCourse);
    if (asksForGoals)
        for (int level : levels)
            if (std::ranges::find(townLevels, level, &TownLevel::Id) == townLevels.end())
                PrintGoals({.Id = level, .Number = INT_MAX}, play({level}, plays, Help::Upgrades, {}));
    if (std::ranges::none_of(townLevels, isAsked)) return 0;

    // What a level pays buys upgrades for the next one. What earlier restaurants paid was spent there.
    Incomes incomes;
    std::vector<Play> upgraded;
    std::vector<int> hard;
    for (auto level = townLevels.begin(); level != townLevels.end(); ++level) {
        if (std::none_of(level, townLevels.end(),
                         [&](const TownLevel& later) { return later.Region == level->Region && isAsked(later); }))
            continue;
        const auto played = play({level->Id}, isAsked(*level) ? plays : std::min(plays, 6), Help::Upgrades, incomes);
        AddIncomes(incomes, played, rounds);
        if (!isAsked(*level)) continue;
        if (asksForGoals) PrintGoals(*level, played);
        upgraded.insert(upgraded.end(), played.begin(), played.end());
        if (level->IsHard) hard.push_back(level->Id);
    }
    if (!asksForGoals) {
        Print(upgraded, "with upgrades", withCourse);
        if (!hard.empty() && !onlyUpgraded)
            Print(play(hard, plays, Help::UpgradesAndBooster, incomes), "with upgrades and a booster", withCourse);
    }
    if (asksForGoals || withCourse) PrintIncomes(plan, incomes);
}
