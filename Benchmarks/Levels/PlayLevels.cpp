// Plays every level of the town as people of different speeds would, and prints in how many of a hundred plays they
// win, and with all three stars: first without any help, then with the upgrades that the coins of the earlier levels
// have bought by then, and a booster where a level is marked as hard. They always know the right next touch.
//
//     PlayLevels                                   all levels
//     PlayLevels --plays 100 21001003 21901001     just these, more often; 21901001 is an event's
//     PlayLevels --extra 21901001                  the bonus level of that number
//     PlayLevels --speed 45 --course 21002010      at one speed, and how the plays went
//     PlayLevels --rounds 5 21002010               for somebody who won each earlier level five times to save up
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <thread>

#include "Game/Restaurant/Manager/DynamicDifficulty.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

std::vector<int> Speeds = {30, 45, 60, 90};  // touches a minute
LevelType OutsideTown = LevelType::Activity;
constexpr double LongestLevel = 400;         // seconds

struct Play {
    int Level = 0, Speed = 0, Seed = 0;
    bool IsHelped = false;
    // What came of it.
    int Coins = 0;  // paid for the win
    int Stars = 0;
    LevelResult Result = LevelResult::Unknown;
    float Seconds = 0, Reached = 0;
    int Dishes = 0, Guests = 0, Lost = 0;
};

// What the levels before this one have paid on average to players of that speed, and where that money went.
using Incomes = std::map<std::pair<int, int>, int>;  // by level and speed
void BuyHelp(ScriptedPlayer& player, const Play& play, const Incomes& incomes) {
    const LevelEntry* won = nullptr;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        if (level.Id > play.Level) break;
        Profile<RestaurantProfile>()->LevelId = won ? won->Id : 0;
        Profile<CityProfile>()->OpenCity(level.CityId);  // with its first coins
        Profile<RestaurantProfile>()->SetCurCityId(level.CityId);
        // Each city has its own coins.
        auto income = won && won->CityId == level.CityId ? incomes.find({won->Id, play.Speed}) : incomes.end();
        player.BuyUpgrades(income == incomes.end() ? 0 : income->second, level.Id);
        won = &level;
    }
}

// Whoever reaches a level has won all before it, so it is as hard as it gets for that player.
void Run(Play& play, const Incomes& incomes) {
    ScriptedPlayer player;
    const LevelEntry* level = Config<LevelConfig>().QueryById(play.Level);
    const int won = level ? level->TotalLvl - 1 : 20;  // the others come later
    if (level) Profile<RestaurantProfile>()->SetCurCityId(level->CityId);
    if (play.IsHelped && level) BuyHelp(player, play, incomes);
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
    if (play.IsHelped && level) player.UseBooster(*level);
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

// All plays lie in memory that the processes share; each takes the next one that nobody has begun.
struct Plan {
    std::atomic<int> Next;
    int Count;
    int TownLevels[1024];  // in the order of play, then 0
    Play Plays[1 << 16];
};

void PlayAll(Plan& plan, const Incomes& incomes) {
    for (unsigned worker = 0; worker < std::max(1u, std::thread::hardware_concurrency()); ++worker) {
        if (fork()) continue;
        for (int i; (i = plan.Next++) < plan.Count;) Run(plan.Plays[i], incomes);
        _exit(0);
    }
    while (wait(nullptr) > 0) {
    }
}

// Read by a process of its own, since a game is alone in its process.
std::vector<int> TownLevels(Plan& plan) {
    if (!fork()) {
        ScriptedPlayer player;
        int count = 0;
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Flag != -1 && count < std::ssize(plan.TownLevels) - 1) plan.TownLevels[count++] = level.Id;
        _exit(0);
    }
    wait(nullptr);
    return {plan.TownLevels, std::ranges::find(plan.TownLevels, 0)};
}

Incomes IncomesOf(std::span<const Play> plays, int rounds) {
    std::map<std::pair<int, int>, std::pair<int, int>> sums;
    for (const Play& play : plays) {
        if (play.Stars < 1) continue;
        auto& [coins, wins] = sums[{play.Level, play.Speed}];
        coins += play.Coins;
        ++wins;
    }
    Incomes incomes;
    for (const auto& [key, sum] : sums) incomes[key] = rounds * sum.first / sum.second;
    return incomes;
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

}  // namespace
}  // namespace Game

int main(int count, char** arguments) {
    using namespace Game;
    int plays = 20, rounds = 1;
    bool withCourse = false;
    std::vector<int> levels;
    for (int i = 1; i < count; ++i) {
        std::string argument = arguments[i];
        if (argument == "--plays" && i + 1 < count)
            plays = std::atoi(arguments[++i]);
        else if (argument == "--speed" && i + 1 < count)
            Speeds = {std::atoi(arguments[++i])};
        else if (argument == "--rounds" && i + 1 < count)
            rounds = std::atoi(arguments[++i]);
        else if (argument == "--course")
            withCourse = true;
        else if (argument == "--extra")
            OutsideTown = LevelType::Extra;
        else
            levels.push_back(std::atoi(arguments[i]));
    }
    void* shared = mmap(nullptr, sizeof(Plan), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (shared == MAP_FAILED) return std::perror("mmap"), 1;
    Plan& plan = *new (shared) Plan{};
    std::vector<int> all = TownLevels(plan);
    if (levels.empty()) levels = all;
    // Answers what came of it.
    auto play = [&](const std::vector<int>& which, int times, const Incomes* incomes) {
        const int first = plan.Next = plan.Count;
        for (int level : which)
            for (int speed : Speeds)
                for (int seed = 1; seed <= times && plan.Count < std::ssize(plan.Plays); ++seed)
                    plan.Plays[plan.Count++] = {
                        .Level = level, .Speed = speed, .Seed = seed, .IsHelped = incomes != nullptr};
        PlayAll(plan, incomes ? *incomes : Incomes());
        return std::span(plan.Plays + first, static_cast<size_t>(plan.Count - first));
    };
    Print(play(levels, plays, nullptr), "without any help", withCourse);
    if (std::ranges::none_of(levels, [&](int level) { return std::ranges::count(all, level); })) return 0;
    std::erase_if(all, [&](int level) {
        return level > std::ranges::max(levels) || std::ranges::find(levels, level) != levels.end();
    });
    play(all, std::min(plays, 4), nullptr);  // only for what they pay
    const Incomes incomes = IncomesOf({plan.Plays, static_cast<size_t>(plan.Count)}, rounds);
    Print(play(levels, plays, &incomes), "with upgrades and boosters", withCourse);
}
