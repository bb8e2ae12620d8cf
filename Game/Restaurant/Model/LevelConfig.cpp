/*
 * Reads the table of regular levels: goals, rewards, numbering, and the first and last level of a
 * restaurant or city. A level can be named by its id, by its total number, or by its place within
 * a region or city; First and Highest do the searching for all but the id. Levels with Flag -1 are
 * not playable: the highest, the lowest and the next level pass over them, while a direct lookup
 * still finds them. A level that isn't found gives -1, null or a neutral value, and many of the
 * lookups log it.
 */
#include "Game/Restaurant/Model/LevelConfig.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Records.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(LevelConfig);

namespace {

constexpr const char* UnknownLevel = "[GetLvlById] LevelID:{0} is not exist!!!";
constexpr const char* UnknownRegion = "[GetRegionById] LevelID:{0} is not exist!!!";
constexpr const char* UnknownNumber = "[GetLvlById] TotalLv:{0} is not exist!!!";
// Stands in for the real goals in easy play, and in GetGoalValues for a level that doesn't exist.
const std::vector<int> EasyGoals{1, 2, 3};

int LogMissing(const char* sentence, int number) {
    if (number != 0) Logger::Error(Format(sentence, number));  // 0: the player has won none yet
    return -1;
}

// Returns a pointer into rows, so the container must outlive it.
template <class Rows, class Matches>
const LevelEntry* First(const Rows& rows, Matches matches) {
    auto found = std::find_if(rows.begin(), rows.end(), matches);
    return found == rows.end() ? nullptr : &*found;
}

// The playable level that stands highest by some number, or null.
template <class Matches, class Number>
const LevelEntry* Highest(const std::vector<LevelEntry>& rows, Matches matches, Number number) {
    const LevelEntry* highest = nullptr;
    // Only a strictly greater number replaces the level found so far, so the earlier row wins a
    // tie.
    for (const LevelEntry& level : rows)
        if (level.Flag != -1 && matches(level) && (!highest || number(level) > number(*highest))) highest = &level;
    return highest;
}

auto InRegion(int region) {
    // The region is captured by value, because the returned test outlives this call.
    return [region](const LevelEntry& level) { return level.Region == region; };
}
auto InCity(int city) {
    return [city](const LevelEntry& level) { return level.CityId == city; };
}
int IdOf(const LevelEntry& level) {
    return level.Id;
}
int CityLvlOf(const LevelEntry& level) {
    return level.CityLvl;
}

}  // namespace

int LevelReward::AmountOf(int itemId) const {
    // Ids and Amounts belong together by position. If one list is shorter, the surplus of the
    // other is ignored.
    for (size_t i = 0; i < Ids.size() && i < Amounts.size(); ++i)
        if (Ids[i] == itemId) return Amounts[i];
    return 0;
}

std::unordered_map<int, int> Orders::GetDishGroupWeightDic() const {
    std::unordered_map<int, int> weights;
    // If a dish group is listed twice, emplace keeps its first weight.
    for (const auto& group : DishGroupWeight) weights.emplace(group.DishGroup, group.Weight);
    return weights;
}

std::vector<int> LevelEntry::LevelGoalValue() const {
    return DebugProfile::IsEasilyPlay ? EasyGoals : Goal.Value;
}

// The goal is the third threshold if exactly three are above 0, else the first: 10, 20, 30 gives
// 30, and 10, 0, 0 gives 10.
int LevelEntry::GetLevelGoal() const {
    if (DebugProfile::IsEasilyPlay) return 3;
    if (Goal.Value.empty()) return 1;
    auto thresholds = std::count_if(Goal.Value.begin(), Goal.Value.end(), [](int value) { return value > 0; });
    return thresholds == 3 ? Goal.Value[2] : Goal.Value[0];
}

int LevelEntry::GetGoalValue(int stars) const {
    if (DebugProfile::IsEasilyPlay) return 3;
    // Must come before the clamp, whose upper bound would otherwise be 0 and lie below the lower
    // one.
    if (Goal.Value.empty()) return 1;
    // Stars count from 1 and are held to the thresholds there are: of three, 0 stars takes the
    // first and 5 stars the third.
    return Goal.Value[static_cast<size_t>(std::clamp(stars, 1, static_cast<int>(Goal.Value.size())) - 1)];
}

// Reports a single limit even if several are set: burning goes before trash, and trash before
// visitors who leave.
int LevelEntry::GetFirstLimitType() const {
    if (Limits.NoBurn) return 11;
    if (Limits.NoTrash) return 12;
    return Limits.NoAwayVistors ? 13 : -1;
}

int LevelConfig::GetCityLvlById(int id) const {
    const LevelEntry* level = QueryById(id);
    return level ? level->CityLvl : LogMissing(UnknownLevel, id);
}

int LevelConfig::GetTotalLvById(int id) const {
    const LevelEntry* level = QueryById(id);
    return level ? level->TotalLvl : LogMissing(UnknownLevel, id);
}

int LevelConfig::GetRegionLvlById(int id) const {
    const LevelEntry* level = QueryById(id);
    return level ? level->RegionLvl : LogMissing(UnknownLevel, id);
}

int LevelConfig::GetRegionById(int id) const {
    const LevelEntry* level = QueryById(id);
    return level ? level->Region : LogMissing(UnknownRegion, id);
}

int LevelConfig::GetCityId(int id) const {
    const LevelEntry* level = QueryById(id);
    return level ? level->CityId : LogMissing(UnknownRegion, id);
}

// The copy belongs to the caller, who can change it without altering the table.
std::shared_ptr<LevelEntry> LevelConfig::GetDeepCopy(int id) const {
    if (const LevelEntry* level = QueryById(id)) return std::make_shared<LevelEntry>(DeepCopy(*level));
    LogMissing(UnknownLevel, id);
    return nullptr;
}

const std::vector<LevelReward>& LevelConfig::GetLevelRewards(int id) const {
    // Static, so that the reference returned for an unknown level stays valid after the call.
    static const std::vector<LevelReward> none;
    if (const LevelEntry* level = QueryById(id)) return level->Rewards;
    LogMissing(UnknownLevel, id);
    return none;
}

int LevelConfig::GetNextLevelId(int id) const {
    if (const LevelEntry* level = QueryById(id)) {
        // Walks on through the rows themselves, so the order of the table decides what comes next,
        // not the ids. This needs QueryById to point into Entries.
        for (const LevelEntry* next = level + 1; next != Entries.data() + Entries.size(); ++next)
            if (next->Flag != -1) return std::min(next->Id, SharedConsts::UnlockedLevel);
        return -1;  // it was the last one
    }
    return LogMissing("[GetNextLevelId] LevelID:{0} is not exist!!!", id);
}

LevelGoal LevelConfig::GetLevelGoal(int levelId) const {
    const LevelEntry* level = QueryById(levelId);
    return level ? level->LevelGoal() : LevelGoal::Undefined;
}

std::string LevelConfig::GetLevelMusic(int id) const {
    const LevelEntry* level = QueryById(id);
    return level ? level->LevelMusic : "";
}

SpecificMissionType LevelConfig::GetLevelSpecificMissionType(int id) const {
    const LevelEntry* level = QueryById(id);
    return level ? level->SpecificMissionType : SpecificMissionType::None;
}

// Collects what the player gains by going from historyScore to score stars. From 1 to 3 that is
// two decoration coins and the rewards at positions 1 and 2, those of the second and third star;
// the first star's was due earlier.
std::vector<Reward> LevelConfig::GetRewardById(int id, int historyScore, int score) const {
    std::vector<Reward> rewards;
    const LevelEntry* level = QueryById(id);
    if (!level) return rewards;
    // Adds to an item that is already in the list, so each id appears once with its whole amount.
    auto add = [&](int item, int amount) {
        auto known =
            std::find_if(rewards.begin(), rewards.end(), [&](const Reward& reward) { return reward.Id == item; });
        if (known == rewards.end())
            rewards.emplace_back(item, amount);
        else
            known->Amount += amount;
    };
    add(Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::DecorateCoin), score - historyScore);
    // The lower bound keeps a negative historyScore from becoming an index. Stars beyond the
    // listed rewards bring no items.
    for (int star = std::max(historyScore, 0); star < score && star < static_cast<int>(level->Rewards.size()); ++star) {
        const LevelReward& reward = level->Rewards[static_cast<size_t>(star)];
        for (size_t i = 0; i < reward.Ids.size() && i < reward.Amounts.size(); ++i)
            add(reward.Ids[i], reward.Amounts[i]);
    }
    Logger::Info(Format("[GetRewardById] LevelID:{0} historyScore {1} score {2}", id, historyScore, score));
    for (const Reward& reward : rewards)
        Logger::Info(Format("[GetRewardById] reward Id :{0} Amount {1}", reward.Id, reward.Amount));
    return rewards;
}

// Doesn't look at Flag, so it can return a level that isn't playable.
const LevelEntry* LevelConfig::GetLevelEntry(int regionId, int regionLvl) const {
    return First(Entries,
                 [&](const LevelEntry& level) { return level.Region == regionId && level.RegionLvl == regionLvl; });
}

// Takes the goals straight from the row; easy play doesn't change them here.
std::vector<int> LevelConfig::GetGoalValues(int regionId, int regionLvl) const {
    const LevelEntry* level = GetLevelEntry(regionId, regionLvl);
    return level ? level->Goal.Value : EasyGoals;
}

LevelGoal LevelConfig::GetLevelGoal(int regionId, int regionLvl) const {
    const LevelEntry* level = GetLevelEntry(regionId, regionLvl);
    return level ? level->LevelGoal() : LevelGoal::Undefined;
}

const LevelEntry* LevelConfig::GetLevelEntryByTotalLvl(int totalLv) const {
    return First(Entries, [&](const LevelEntry& level) { return level.TotalLvl == totalLv; });
}

int LevelConfig::GetCityLvlByTotalLvl(int totalLv) const {
    const LevelEntry* level = GetLevelEntryByTotalLvl(totalLv);
    return level ? level->CityLvl : LogMissing(UnknownNumber, totalLv);
}

int LevelConfig::GetLevelIdByTotalLv(int totalLv) const {
    const LevelEntry* level = GetLevelEntryByTotalLvl(totalLv);
    return level ? level->Id : LogMissing(UnknownNumber, totalLv);
}

// Gives 0 for a level that doesn't exist, unlike the other lookups of an id, which give -1.
int LevelConfig::DebugGetLevelIdByLvl(int lvl, int cityId) const {
    const LevelEntry* level =
        First(Entries, [&](const LevelEntry& each) { return each.CityId == cityId && each.CityLvl == lvl; });
    return level ? level->Id : 0;
}

std::vector<const LevelEntry*> LevelConfig::GetLevelsByRegion(int region) const {
    std::vector<const LevelEntry*> levels;
    for (const LevelEntry& level : Entries)
        if (level.Region == region && level.Flag != -1) levels.push_back(&level);
    return levels;
}

// Levels with Flag -1 are included, unlike in GetLevelsByRegion.
std::vector<const LevelEntry*> LevelConfig::GetLevelsByLevelGoal(LevelGoal levelGoal) const {
    std::vector<const LevelEntry*> levels;
    for (const LevelEntry& level : Entries)
        if (level.LevelGoal() == levelGoal) levels.push_back(&level);
    return levels;
}

int LevelConfig::GetMinLevelIdByRegion(int regionId) const {
    // With the ids negated, the highest number belongs to the lowest id: of 101 and 105, -101 is
    // the greater.
    const LevelEntry* level = Highest(Entries, InRegion(regionId), [](const LevelEntry& each) { return -each.Id; });
    return level ? level->Id : -1;
}

int LevelConfig::GetMinLevelIdByCityId(int cityId) const {
    const LevelEntry* level = Highest(Entries, InCity(cityId), [](const LevelEntry& each) { return -each.Id; });
    return level ? level->Id : -1;
}

int LevelConfig::GetMaxLevelIdByRegion(int regionId) const {
    const LevelEntry* level = Highest(Entries, InRegion(regionId), IdOf);
    return level ? level->Id : -1;
}

int LevelConfig::GetMaxLevelIdByCityId(int cityId) const {
    const LevelEntry* level = Highest(Entries, InCity(cityId), IdOf);
    return level ? level->Id : -1;
}

int LevelConfig::GetMaxCityLvlByCityId(int cityId) const {
    const LevelEntry* level = Highest(Entries, InCity(cityId), CityLvlOf);
    return level ? level->CityLvl : -1;
}

// Compares CityLvl itself, so the answer doesn't depend on the order of the ids.
int LevelConfig::GetMaxCityLvlByRegion(int regionId) const {
    const LevelEntry* level = Highest(Entries, InRegion(regionId), CityLvlOf);
    return level ? level->CityLvl : -1;
}

int LevelConfig::GetMaxRegionLvlByRegion(int regionId) const {
    // Takes the level with the highest id and returns its RegionLvl. That is the greatest
    // RegionLvl only as long as the numbers rise with the ids.
    const LevelEntry* level = Highest(Entries, InRegion(regionId), IdOf);
    return level ? level->RegionLvl : -1;
}

}  // namespace Game
