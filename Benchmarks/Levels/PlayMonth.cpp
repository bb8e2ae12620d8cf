// Lives some days with players of three speeds, who always know the right next touch, and prints for each day what they
// have. They play twenty minutes a day, take every present, task and achievement, buy what the game recommends and
// choose a booster when they try a level again. They see no adverts and no events.
//
//     PlayMonth                                    a week of two players for each speed
//     PlayMonth --days 45 --players 5 --jobs 8
//     PlayMonth --speed 30                         one of the speeds alone
#include <algorithm>
#include <cstdio>
#include <cstring>

#include "Benchmarks/Levels/Workers.h"
#include "Game/Achievement/AchievementProfile.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/Debug/Developers.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/Road.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

std::vector<int> Speeds = {30, 45, 60};  // touches a minute
constexpr int MostDays = 60, MostPlayers = 20;
// A day has 1200 seconds, and with 25 before each level it holds 48 levels at the very most.
constexpr double SecondsADay = 20 * 60, SecondsBetweenLevels = 25, LongestLevel = 400;  // of the game's time

// Hearts, Earned and Levels add up during the day; the others are what the player has at its end.
// All but the purses are single floats, so that the table can average them through one pointer to
// a member.
struct Evening {
    float Won = 0, Left = 0, Hearts = 0, Earned = 0, Coins = 0, Upgrades = 0, Gems = 0, Stars = 0, DressCoins = 0,
          Boosters = 0, Levels = 0;
    float Purses[8] = {};  // coins by town
};

// One player's life: presents, then a level, and again until bedtime, an empty heart or nothing
// left to do. Progress stays in the game's profiles from day to day, and the tries of each level
// stay here.
class Player {
public:
    explicit Player(int touchesPerMinute) { _hands.TouchesPerMinute = touchesPerMinute; }

    Evening Live(int day) {
        _today = {};
        _hasPlayedExtra = false;
        // Moves on by whole days, so each evening starts at the same hour. Energy is brought up to
        // date after it, to count the time in between.
        TimeKit::SetServerTimeUtc(DateTime(2026, 3, 2, 18).AddDays(day));
        EnergyManager::Instance().UpdateEnergyState();
        const double bedtime = Clock::Time() + SecondsADay;
        // Presents come at least once, even without a heart to play with. Bedtime is looked at
        // between levels only, so the last one may run past it.
        do TakePresents();
        while (Clock::Time() < bedtime && EnergyManager::Instance().IsCanEnterRestaurant() && PlayNext());
        return Count();
    }

private:
    static int64_t Owned(int currency) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currency); }
    // Over all towns, so that a difference between two sums stays right when the player moves to
    // another town in between.
    static int64_t Coins() {
        int64_t coins = 0;
        for (const CityEntry& city : Config<CityConfig>().AllEntries()) coins += Owned(city.CityCoinId);
        return coins;
    }
    static void Take(const std::vector<Reward>& rewards) {
        if (!rewards.empty()) RewardHelper::Grant(rewards, "Month");
    }

    // Whatever coins the presents bring show up as the difference between before and after.
    void TakePresents() {
        const int64_t before = Coins();
        const auto& systems = Config<SystemUnlockConfig>();
        if (systems.CheckUnlock(Systems::SignIn)) {
            if (auto present = Profile<DailySignProfile>()->SetSignDay()) Take({*present});
            if (auto box = Profile<DailySignProfile>()->SetSignBoxDay()) Take({*box});
        }
        if (MagicActivityWheelDataController wheel; wheel.CheckIsUnlock() && wheel.IsFree()) {
            float angle = 0;
            wheel.InitCurrentRewardPool();
            wheel.TryGetReward(angle);
        }
        if (systems.CheckUnlock(Systems::DailyTasks)) {
            if (!Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::DailyTasks))  // the town's lesson does it
                Profile<SystemProfile>()->Unlock(Systems::DailyTasks);
            // The lists are renewed before they are walked, so that the tasks taken are today's.
            Profile<DailyTaskProfile>()->CheckRefreshTask();
            for (RefreshType list : {RefreshType::DailyTask, RefreshType::WeeklyTask}) TakeTasks(list);
        }
        if (systems.CheckUnlock(Systems::Achievements)) Take(Profile<AchievementProfile>()->RecordAllClaims());
        // Walks a copy, so that a reward which changes the list can't upset the loop.
        for (const auto& restaurant : std::vector(Profile<RestaurantProfile>()->Restaurants))
            for (const StageReward& stage : Config<RestaurantConfig>().GetStageRewardsByRegionId(restaurant->Id))
                if (stage.Stage > restaurant->StageRewardsClaimed && restaurant->GetSumScore() >= stage.Requirement) {
                    // Stages up to the last claimed one are passed over: with 1 claimed, stage 2
                    // is paid as soon as the score suffices, and stage 1 isn't paid again.
                    restaurant->GetStageReward(stage.Stage);
                    Take(stage.RewardsList);
                }
        _today.Earned += static_cast<float>(Coins() - before);
    }

    static void TakeTasks(RefreshType list) {
        Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
        // Tasks come before gifts, so that a gift which the last task makes due is taken on the
        // same visit. The list is copied, as handing in a task may change it.
        for (const TaskEntryRef& task : std::vector(tasks->GetTasksByType(list))) tasks->FinishedTask(task->Id);
        for (const DailyTaskEntry* gift : Config<DailyTaskConfig>().GetGiftListByType(list))
            if (tasks->ReceivedGift(gift->CompleteParam, list)) Take({{gift->RewardId, 1}});
    }

    // False when there is nothing to do before tomorrow.
    bool PlayNext() {
        // New levels come first, then the next town, and replaying old levels last. Missing keys
        // turn either of the first two into a hunt for keys.
        Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
        const int city = progress->CurCityId();
        const int keys = progress->QueryKeyCountByCityId(city);
        if (const LevelEntry* next = Road::NextLevel()) {
            const auto& restaurants = Config<RestaurantConfig>();
            const int building = restaurants.GetIdByRegionId(next->Region);
            if (!Profile<BuildingProfile>()->QueryIsUnlockById(building)) {
                const bool isFirst = Config<CityConfig>().GetFirstRestaurantId(city) == building;
                // The town's first restaurant asks for no keys. For another one that wants 5, a
                // player with 3 goes to play for keys instead.
                if (!isFirst && keys < restaurants.GetUnLockKeyByRegionId(next->Region)) return PlayForKey();
                Profile<BuildingProfile>()->FindOrCreateFileById(building);
                Profile<BuildingProfile>()->Unlock(building);
                // One of the boxes is drawn at random; a restaurant without boxes gives nothing.
                const std::vector<int>& boxes = restaurants.QueryById(building)->UnlockRewards;
                if (!boxes.empty())
                    Take({{boxes[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(boxes.size())))], 1}});
            }
            return Play(next->Id);
        }
        if (const CityEntry* next = Road::NextCity()) {
            // Keys matter only while the town is still locked.
            if (Profile<CityProfile>()->GetCityStateById(next->Id) != CityState::Unlock && keys < next->UnLockKey)
                return PlayForKey();
            Profile<CityProfile>()->OpenCity(next->Id);
            progress->SetCurCityId(next->Id);
            // No level was played, but the day goes on: the next call looks for a level in the new
            // town.
            return true;
        }
        // Each is tried only when the one before it answered false; when the last one does too,
        // the day is over.
        return PlayExtra() || PlayForUpgrade() || PlayForStar();
    }

    // One that is won offers another level every few hours.
    bool PlayExtra() {
        Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
        if (_hasPlayedExtra || Profile<CityProfile>()->GetLeftTimeOfLastPlayExtr(progress->CurCityId()) > 0)
            return false;
        // Set before the search, so that a day without a finished restaurant isn't searched again
        // and again.
        _hasPlayedExtra = true;
        const std::vector<int> regions = Config<CityConfig>().GetRestaurantById(progress->CurCityId());
        // From the back, so the last restaurant in the list with all levels won is taken.
        auto won = std::find_if(regions.rbegin(), regions.rend(),
                                [&](int region) { return progress->IsPassedAllLevelOnRegion(region); });
        return won != regions.rend() && Play(progress->GetExtraLevelOnRegion(*won), LevelType::Extra);
    }
    // Not the same one for ever: the least tried goes first.
    bool PlayForKey() {
        if (PlayExtra()) return true;
        std::vector<int> levels;
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
            if (level.CityId != Profile<RestaurantProfile>()->CurCityId() || !IsWon(level)) continue;
            const int stars = Profile<RestaurantProfile>()->GetLevelScore(level.Id);
            // Looks at what the stars still missing would bring, and keeps the level if a key is
            // among it.
            const std::vector<Reward> left = Config<LevelConfig>().GetRewardById(level.Id, stars, 3);
            if (std::ranges::any_of(left, [](const Reward& each) { return each.Id == CurrencyConfig::RestaurantKey; }))
                levels.push_back(level.Id);
        }
        return PlayLeastTried(levels);
    }
    // With organic food a won level pays its coins again: best where a kitchen still wants them.
    bool PlayForUpgrade() {
        // Without the food another win wouldn't pay, so there is no point in choosing a level.
        if (Profile<ConsumablesProfile>()->GetCount(Boosters::OrganicFood) < 1) return false;
        std::vector<int> levels;
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
            // Empty for a restaurant that the player doesn't have yet. A negative answer below
            // means that nothing is recommended.
            auto kitchen = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(level.Region);
            if (IsWon(level) && kitchen && (kitchen->GetRecItem(SlotType::Device, level.Id) >= 0 ||
                                            kitchen->GetRecItem(SlotType::Ingredient, level.Id) >= 0))
                levels.push_back(level.Id);
        }
        return PlayLeastTried(levels);
    }
    bool PlayForStar() {
        std::vector<int> levels;
        // Leaves the levels with one or two stars.
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (IsWon(level) && Profile<RestaurantProfile>()->GetLevelScore(level.Id) < 3) levels.push_back(level.Id);
        return PlayLeastTried(levels);
    }
    static bool IsWon(const LevelEntry& level) {
        return level.Flag != -1 && Profile<RestaurantProfile>()->GetLevelScore(level.Id) > 0;
    }
    // Levels never tried count as 0, and the first of equals wins: with 2, 1 and 1 tries, the
    // second level is played. An empty list answers false.
    bool PlayLeastTried(const std::vector<int>& levels) {
        return !levels.empty() && Play(*std::ranges::min_element(levels, {}, [this](int id) { return _tries[id]; }));
    }

    // Buys upgrades, chooses the level, takes a booster, and only then loads it: the booster is
    // added to the chosen level, so it needs the choice first. Answers false when the level is
    // gone after playing, which ends the day.
    bool Play(int levelId, LevelType type = LevelType::Normal) {
        // The way between two levels uses up the day's time, too.
        _hands.Pass(SecondsBetweenLevels);
        if (type == LevelType::Normal) {
            Profile<RestaurantProfile>()->SetCurCityId(Config<LevelConfig>().GetCityId(levelId));  // with its purse
            _hands.BuyUpgrades(0, levelId);
        }
        Developers::ChooseLevel(levelId, type);
        // The first try goes without a booster; from the second on one is used.
        if (_tries[levelId]++ > 0) UseBooster();
        Windows().DestroyAllWindows();
        // Read after the shopping, so that what was spent on upgrades doesn't lessen what the
        // level earned.
        const int64_t before = Coins();
        _hands.LoadLevel();
        // A card that tells of special guests stays until it is tapped.
        for (int i = 0; i < 20 && Level() && !Level()->IsRunning(); ++i) {
            _hands.Tap(_hands.Phone.ScreenSize / 2);
            _hands.Pass(0.5);
        }
        _hands.PlayOn(LongestLevel);
        // Such a try is already counted in `_tries`, but not among the day's levels.
        if (!Level()) return false;
        ++_today.Levels;
        // Whatever isn't one of the two wins is given up, and so is a level still running when its
        // time here is over.
        const LevelResult result = Level()->Result();
        if (result == LevelResult::TimeOverWin || result == LevelResult::CustomerOverWin)
            _hands.Pass(0.2);  // the win is booked
        else
            GiveUp();
        _today.Earned += static_cast<float>(Coins() - before);
        return true;
    }

    // Leaves the level as a loser would. The result is set before the message goes out, so that
    // listeners find it in the level.
    void GiveUp() {
        const std::shared_ptr<LevelInfo>& level = Level()->LevelInfo();
        EnergyManager::Instance().ExitRestaurant(true);
        _today.Hearts += 1;
        level->GameResult = GameResult::Failed;
        Messages().DispatchMessage(MessageKey::LevelManager_GameFailed, Level()->LevelStatistics, level);
    }

    static void UseBooster() {
        const LevelInfo& level = ChosenLevel();
        const bool isWon = Profile<RestaurantProfile>()->GetLevelScore(level.LevelId()) > 0;  // only food pays again
        // Food for a level won before or one that asks for gold, the flame for the rest.
        const int booster =
            isWon || level.LevelGoal() == LevelGoal::Gold ? Boosters::OrganicFood : Boosters::QuickFlame;
        if (Profile<ConsumablesProfile>()->GetCount(booster) < 1) return;
        Profile<ConsumablesProfile>()->UseConsumable(booster);
        // Taking it from the stock isn't enough; the level has to be given its effect as well.
        ChosenLevel().LevelBuffs.AddBuff(booster, true);
    }

    // Asked anew each time, because a level can disappear while time passes.
    static Handle<LevelManager> Level() { return LevelManager::Instance(); }

    // Adds to today's numbers, so it may run only once after they were reset.
    Evening Count() {
        Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
        // A level raises either Won or Left; those with the flag -1 count for neither.
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Flag != -1) ++(IsWon(level) ? _today.Won : _today.Left);
        _today.Coins = static_cast<float>(Coins());
        // Only the first eight towns have a place here, while Coins covers all of them.
        size_t town = 0;
        for (const CityEntry& city : Config<CityConfig>().AllEntries())
            if (town < std::size(_today.Purses)) _today.Purses[town++] = static_cast<float>(Owned(city.CityCoinId));
        // Things start at level 1, so one at level 3 counts as two upgrades.
        for (const auto& restaurant : progress->Restaurants)
            for (const auto* things : {&restaurant->Devices, &restaurant->Ingredients})
                for (const auto& thing : *things) _today.Upgrades += static_cast<float>(thing->Level - 1);
        _today.Gems = static_cast<float>(Owned(CurrencyConfig::Gem));
        _today.Stars = static_cast<float>(progress->GetSumStar());
        _today.DressCoins =
            static_cast<float>(Profile<CurrencyProfile>()->GetCurrencyNumByType(CurrencyType::DressCoin));
        for (const auto& booster : Profile<ConsumablesProfile>()->Entries)
            _today.Boosters += static_cast<float>(booster->Count);
        return _today;
    }

    ScriptedPlayer _hands;
    Evening _today;
    bool _hasPlayedExtra = false;  // today
    // Kept for the whole life, so a level that failed yesterday gets a booster today.
    std::map<int, int> _tries;
};

// By speed, player and day. The sizes are fixed, because the table lies in memory shared with the
// workers.
struct Month {
    Evening Days[3][MostPlayers][MostDays];
};

void Print(const Month& month, int players, int days) {
    // Stuck is who hasn't won anything new since the day before, although there is more.
    std::puts("touches day  played   won stuck hearts  earned unspent upgrades  gems stars  dress boosters");
    for (size_t speed = 0; speed < std::size(Speeds); ++speed)
        for (int day = 0; day < days; ++day) {
            // Averages one number over all players of this speed on this day.
            auto mean = [&](float Evening::*value) {
                float sum = 0;
                for (int player = 0; player < players; ++player) sum += month.Days[speed][player][day].*value;
                return static_cast<double>(sum) / players;
            };
            int stuck = 0;
            // The first day has no day before it. Who had won 40 levels yesterday and still has 40
            // today, with 5 left, is stuck; with 41 not.
            for (int player = 0; player < players && day > 0; ++player) {
                const Evening* days = month.Days[speed][player];
                stuck += days[day].Left > 0 && days[day].Won <= days[day - 1].Won;
            }
            std::printf("%7d %3d %7.1f %5.1f %5d %6.1f %7.0f %7.0f %8.0f %5.0f %5.0f %6.0f %8.0f\n", Speeds[speed],
                        day + 1, mean(&Evening::Levels), mean(&Evening::Won), stuck, mean(&Evening::Hearts),
                        mean(&Evening::Earned), mean(&Evening::Coins), mean(&Evening::Upgrades), mean(&Evening::Gems),
                        mean(&Evening::Stars), mean(&Evening::DressCoins), mean(&Evening::Boosters));
        }
    std::puts("\nCoins left at the end, by town");
    for (size_t speed = 0; speed < std::size(Speeds); ++speed) {
        std::printf("%7d", Speeds[speed]);
        for (size_t town = 0; town < std::size(Evening{}.Purses); ++town) {
            float sum = 0;
            // The last day alone, as purses are balances and not sums.
            for (int player = 0; player < players; ++player) sum += month.Days[speed][player][days - 1].Purses[town];
            std::printf(" %6.0f", static_cast<double>(sum) / players);
        }
        std::puts("");
    }
}

}  // namespace
}  // namespace Game

int main(int count, char** arguments) {
    using namespace Game;
    int days = 7, players = 2, jobs = 2;
    // Arguments come as a name and its number. A name without a number at the end is passed over,
    // and anything below 1 or not a number becomes 1.
    for (int i = 1; i + 1 < count; i += 2) {
        const int value = std::max(1, std::atoi(arguments[i + 1]));
        // More days than the table holds are cut off, and so are players.
        if (!std::strcmp(arguments[i], "--days")) days = std::min(value, MostDays);
        if (!std::strcmp(arguments[i], "--players")) players = std::min(value, MostPlayers);
        if (!std::strcmp(arguments[i], "--jobs")) jobs = value;
        if (!std::strcmp(arguments[i], "--speed")) Speeds = {value};
    }
    auto& month = Shared<Month>();
    // One job is the whole life of one player, as each day builds on the one before.
    Share(static_cast<int>(std::size(Speeds)) * players, static_cast<unsigned>(jobs), [&](int i) {
        // With 2 players a speed, job 5 is the second player of the third speed.
        const int speed = i / players, number = i % players;
        Player player(Speeds[speed]);
        // Players with the same number start from the same seed at each speed, so the speeds are
        // compared on equal terms.
        Random::Shared().Seed(static_cast<uint64_t>(number + 1));
        for (int day = 0; day < days; ++day) month.Days[speed][number][day] = player.Live(day);
    });
    Print(month, players, days);
}
