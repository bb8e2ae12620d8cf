/*
 * Keeps what the player has reached in one restaurant: stars, records and combos by level, the
 * upgrades of devices and ingredients, and which items are marked. A won level enters through
 * UpdatePassedLevel, which updates its score, reports records and full stars to the server and
 * moves PassedLv forward. Upgrades go through UpdateEntity to the entity in question, or create it
 * at level 2 when there is none yet. Levels are known here by their number within the restaurant,
 * while the configs supply goals, rewards and costs. Key counts are worked out when first asked
 * for and then kept.
 */
#include "Game/Restaurant/Model/RestaurantEntry.h"

#include <algorithm>
#include <tuple>

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Server/DataModels/LevelRecord.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

constexpr int Key = CurrencyConfig::RestaurantKey;

LevelScore::LevelScore(int id, int score, int goal, LevelGoal goalType, int combo)
    : Score(score), Goal(goalType), HistoryGoal(goal), HistoryCombo(combo) {
    // Takes the level's number within the restaurant and not its table id; FindScore searches by
    // it.
    Id = id;
}

// A record only means something for the goal it was made with: 500 coins can't be compared with 12
// dishes. When the goal has changed the record is dropped, while stars and combo stay.
void LevelScore::CheckHistoryGoalValidity(LevelGoal goalType) {
    if (goalType == Goal) return;
    HistoryGoal = 0;
    Goal = goalType;  // so that the next result stays
}

int RestaurantEntry::CityId() const {
    return Config<RestaurantConfig>().GetCityIdByRegionId(Id);
}

// Gives -1, with a line in the log, if the restaurant has no row; CityId answers with the first
// restaurant's city instead.
int RestaurantEntry::RestaurantId() const {
    return Config<RestaurantConfig>().GetIdByRegionId(Id);
}

int RestaurantEntry::GetSumScore() const {
    int stars = 0;
    for (const auto& score : LevelScores) stars += score->Score;
    return stars;
}

// Compares the stars with the last stage's requirement. With 60 asked for, 59 isn't full.
bool RestaurantEntry::IsFullStar() const {
    return GetSumScore() == Config<RestaurantConfig>().GetMaxScoreByRegionId(Id);
}

int RestaurantEntry::GetCurrentDiff() const {
    // A limit of 0 or less reads as 1. The stored value itself isn't corrected.
    return std::clamp(CurDiffLimit, 1, SharedConsts::ExtraLimitDiff);
}

bool RestaurantEntry::IsPassedAllLevelOnRegion() const {
    return PassedLv >= Config<LevelConfig>().GetMaxRegionLvlByRegion(Id);
}

int RestaurantEntry::MaxKeyCount() {
    // Anything below 1 counts as not worked out yet, so a restaurant without keys is summed again
    // at each call.
    if (_maxKeyCount < 1) _maxKeyCount = Config<RestaurantConfig>().GetMaxKeyByRegionId(Id);
    return _maxKeyCount;
}

int RestaurantEntry::KeyCount() {
    // -1 means not counted yet, because 0 is a proper result for a player without stars.
    if (_keyCount != -1) return _keyCount;
    _keyCount = 0;
    for (const LevelEntry* level : Config<LevelConfig>().GetLevelsByRegion(Id)) {
        // Reward 0 belongs to the first star, reward 1 to the second. Taking the smaller number
        // keeps the index in range: 3 stars with 2 rewards count both and stop.
        int stars = std::min(GetLevelScore(level->RegionLvl), static_cast<int>(level->Rewards.size()));
        for (int star = 0; star < stars; ++star) _keyCount += level->Rewards[static_cast<size_t>(star)].AmountOf(Key);
    }
    return _keyCount;
}

// Finds the first level, in the table's order, where a star still to be won pays a key. It gives
// the level's table id, or -1 if none is left.
int RestaurantEntry::GetCanGetKeyLevelId() const {
    for (const LevelEntry* level : Config<LevelConfig>().GetLevelsByRegion(Id)) {
        auto rewards = level->Rewards.begin();
        // Skips the rewards already earned. With 1 star of 3, the search covers the second and
        // third reward; with all stars it covers nothing and goes on to the next level.
        rewards += std::min(GetLevelScore(level->RegionLvl), static_cast<int>(level->Rewards.size()));
        if (std::any_of(rewards, level->Rewards.end(), [](const LevelReward& reward) {
                return std::find(reward.Ids.begin(), reward.Ids.end(), Key) != reward.Ids.end();
            }))
            return level->Id;
    }
    return -1;
}

LevelScore* RestaurantEntry::FindScore(int regionLvl) const {
    return FindById(LevelScores, regionLvl).get();
}

// True when the level is new, gained stars or moved PassedLv forward. A better record or combo
// alone gives false.
bool RestaurantEntry::UpdatePassedLevel(int level, int levelScore, int levelRecord, int combo) {
    CleanKeyCount();
    bool improved = UpdateLevelScore(level, levelScore, levelRecord, combo);
    // Told on every win with three stars, also when the level had them before.
    if (levelScore == 3) Did(Deed::WonEveryStar);
    // Needs an improvement too, so replaying a level in a finished restaurant doesn't bring up the
    // window or the message again.
    if (improved && IsFullStar()) {
        NeedShowComplateWindow = true;
        SendAllStars();
    }
    // Winning an earlier level again must not move progress back: with PassedLv 8, a win of level
    // 5 leaves it at 8.
    if (PassedLv >= level) return improved;
    PassedLv = level;
    return true;
}

bool RestaurantEntry::UpdateLevelScore(int regionLvl, int levelScore, int levelRecord, int combo) {
    LevelScore* score = FindScore(regionLvl);
    LevelGoal goal = Config<LevelConfig>().GetLevelGoal(Id, regionLvl);
    // The first result is stored and sent as it is, even with no stars, and counts as an
    // improvement.
    if (!score) {
        LevelScores.push_back(std::make_shared<LevelScore>(regionLvl, levelScore, levelRecord, goal, combo));
        SendLevelRecord(regionLvl, levelRecord);
        return true;
    }
    // Has to come before the comparison, or a high number from an old goal type would keep out
    // every new result.
    score->CheckHistoryGoalValidity(goal);
    // Only a higher record is sent; reaching the same one again is not.
    if (score->HistoryGoal < levelRecord) {
        score->HistoryGoal = levelRecord;
        SendLevelRecord(regionLvl, levelRecord);
    }
    score->HistoryCombo = std::max(score->HistoryCombo, combo);
    if (score->Score >= levelScore) return false;
    score->Score = levelScore;
    return true;
}

void RestaurantEntry::SendLevelRecord(int regionLvl, int levelRecord) const {
    const LevelEntry* level = Config<LevelConfig>().GetLevelEntry(Id, regionLvl);
    // Without a row there is no id or goal to report, so the record stays with the player alone.
    if (!level) return;
    UpdateLevelRecordRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.LevelId = level->Id;
    request.LevelGoal = level->LevelGoal();
    request.LevelGoalValue = level->GetLevelGoal();
    request.LevelRecord = levelRecord;
    // Nothing here waits for the answer. The local record is kept whatever comes of the request.
    ServerHttpApi::UpdateLevelRecord(request).Detach();
}

void RestaurantEntry::SendAllStars() const {
    Logger::Debug(Format("All stars in restaurant {0}", RestaurantId()));
    SendAllStarRestaurantMessage request;
    request.UserId = LoginUtils::GetBackendId();
    request.RestaurantId = RestaurantId();
    ServerHttpApi::SendAllStarRestaurantMessage(request).Detach();
}

int RestaurantEntry::GetLevelScore(int regionLvl) const {
    const LevelScore* score = FindScore(regionLvl);
    return score ? score->Score : 0;
}

int RestaurantEntry::GetLevelCombo(int regionLvl) const {
    const LevelScore* score = FindScore(regionLvl);
    return score ? score->HistoryCombo : 0;
}

// Not const, because a record made with another goal type is dropped on reading. Without a record
// the stars give the least result that must have been reached: with thresholds 300, 450, 600 and 2
// stars it is 450.
int RestaurantEntry::GetLevelHistory(int regionLvl) {
    LevelScore* score = FindScore(regionLvl);
    if (!score) return 0;
    const auto& levels = Config<LevelConfig>();
    score->CheckHistoryGoalValidity(levels.GetLevelGoal(Id, regionLvl));
    if (score->HistoryGoal != 0) return score->HistoryGoal;
    std::vector<int> thresholds = levels.GetGoalValues(Id, regionLvl);
    // The stars serve as an index below, so 0 stars, or more stars than thresholds, give 0.
    if (score->Score < 1 || score->Score > static_cast<int>(thresholds.size())) return 0;
    return thresholds[static_cast<size_t>(score->Score) - 1];
}

bool RestaurantEntry::ClearInfo() {
    Devices.clear();
    Ingredients.clear();
    LockedIds.clear();
    LockedInLevelIds.clear();
    PassedLv = 0;
    return true;
}

// Gives three stars to every level up to PassedLv. It doesn't look for existing scores, so those
// levels must have none, or GetSumScore would count them twice. With no record and an undefined
// goal, GetLevelHistory answers from the stars.
void RestaurantEntry::FixErrorData() {
    for (const LevelEntry* level : Config<LevelConfig>().GetLevelsByRegion(Id))
        if (level->RegionLvl <= PassedLv)
            LevelScores.push_back(std::make_shared<LevelScore>(level->RegionLvl, 3, 0, LevelGoal::Undefined, 0));
}

std::shared_ptr<UpgradableEntityEntry> RestaurantEntry::Find(const Entities& entities, int id) {
    return FindById(entities, id);
}

// A new entity joins the list at once, so asking for one already changes the player's data.
std::shared_ptr<UpgradableEntityEntry> RestaurantEntry::GetOrCreate(Entities& entities, int id) {
    if (auto entity = Find(entities, id)) return entity;
    return entities.emplace_back(std::make_shared<UpgradableEntityEntry>(id));
}

std::shared_ptr<UpgradableEntityEntry> RestaurantEntry::QueryDeviceEntity(int id) const {
    return Find(Devices, id);
}

std::shared_ptr<UpgradableEntityEntry> RestaurantEntry::QueryIngredientEntity(int id) const {
    return Find(Ingredients, id);
}

std::shared_ptr<UpgradableEntityEntry> RestaurantEntry::GetOrCreateEntity(SlotType type, int uId) {
    // Every type other than Device ends up among the ingredients.
    return GetOrCreate(type == SlotType::Device ? Devices : Ingredients, uId);
}

// Something without an entity stands at level 1, so its first upgrade creates it at level 2 with
// the waiting time of level 1. If the table ends at level 1, nothing is created. True means the
// upgrade is done already; false may also mean that it has begun and is still running.
bool RestaurantEntry::Upgrade(Entities& entities, int id, int maxLevel, int secondsAtLevel1) {
    if (maxLevel < 2) return false;
    auto entity = std::make_shared<UpgradableEntityEntry>(id, 2, static_cast<float>(secondsAtLevel1));
    entities.push_back(entity);
    return !entity->IsUpgrading;
}

bool RestaurantEntry::UpdateEntity(SlotType type, int uId) {
    return type == SlotType::Device ? UpdateDevice(uId) : UpdateIngredient(uId);
}

bool RestaurantEntry::UpdateDevice(int id) {
    // An existing entity knows its own level and time. The table's time for level 1 serves only
    // the first upgrade.
    if (auto entity = QueryDeviceEntity(id))
        return entity->TryUpdateEntity(static_cast<float>(entity->GetUpgradeSec()));
    const auto& table = Config<DeviceConfig>();
    return Upgrade(Devices, id, table.GetMaxLevel(id), table.GetUpgradeTime(id, 1));
}

bool RestaurantEntry::UpdateIngredient(int id) {
    if (auto entity = QueryIngredientEntity(id))
        return entity->TryUpdateEntity(static_cast<float>(entity->GetUpgradeSec()));
    const auto& table = Config<IngredientConfig>();
    return Upgrade(Ingredients, id, table.GetMaxLevel(id), table.GetUpgradeTime(id, 1));
}

void RestaurantEntry::SetAllInstantDelivery() {
    for (const Entities* entities : {&Ingredients, &Devices})
        for (const auto& entity : *entities)
            if (entity->IsUpgrading) entity->SpeedUpOverTime();
}

int RestaurantEntry::GetItemMinLevel(int itemId) {
    const auto* row = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(itemId);
    return row ? row->MinLevel : -1;
}

// The lists hold what has been added by AddUnLockedItem, so this is true for an id that isn't in
// them and turns false once it is. Inside and outside a level are kept apart.
bool RestaurantEntry::IsUnLockedItem(int uId, bool isInLevel) const {
    const std::vector<int>& announced = isInLevel ? LockedInLevelIds : LockedIds;
    return std::find(announced.begin(), announced.end(), uId) == announced.end();
}

void RestaurantEntry::AddUnLockedItem(int uId, bool isInLevel) {
    // The test keeps an id from entering the same list twice.
    if (IsUnLockedItem(uId, isInLevel)) (isInLevel ? LockedInLevelIds : LockedIds).push_back(uId);
}

bool RestaurantEntry::AnyDeviceCouldUpgrade(int currency) const {
    // Only devices that have an entity are asked; one without can't make this true.
    return std::any_of(Devices.begin(), Devices.end(),
                       [=](const auto& entity) { return entity->CanUpgrade(currency); });
}

bool RestaurantEntry::AnyIngredientCouldUpgrade(int currency) const {
    return std::any_of(Ingredients.begin(), Ingredients.end(),
                       [=](const auto& entity) { return entity->CanUpgrade(currency); });
}

bool RestaurantEntry::CheckAnyEntryUpgradable(int currencyAmount) const {
    return AnyDeviceCouldUpgrade(currencyAmount) || AnyIngredientCouldUpgrade(currencyAmount);
}

namespace {

// The first of the rows by an order, among those that can be upgraded now; ties keep the table's order.
template <class Row, class GetEntity, class Order>
int BestUpgrade(const std::vector<const Row*>& rows, int levelUid, GetEntity entityOf, Order order) {
    const Row* best = nullptr;
    // Only the type is taken from this expression. It is never run, so an empty list of rows does
    // no harm.
    decltype(order(*rows[0], 1)) bestOrder{};
    for (const Row* row : rows) {
        auto entity = entityOf(row->Id);
        // The entity is used without a null test, so entityOf must give one for each row. MinLevel
        // is compared with a level's table id and not with its number in the restaurant.
        if (entity->IsUpgrading || entity->IsMaxLevel() || row->MinLevel > levelUid) continue;
        auto rank = order(*row, entity->Level);
        // Only a strictly smaller rank replaces the best, which leaves the earlier row in front on
        // a tie.
        if (best && !(rank < bestOrder)) continue;
        best = row;
        bestOrder = rank;
    }
    return best ? best->Id : -1;
}

}  // namespace

int RestaurantEntry::GetRecItem(SlotType type, int levelUid) {
    return type == SlotType::Ingredient ? GetRecIngredient(levelUid) : GetRecDevice(levelUid);
}

int RestaurantEntry::GetRecDevice(int levelUid) {
    std::vector<const DeviceEntry*> devices = Config<DeviceConfig>().GetDevicesByRegion(Id);
    // Devices marked as not upgradable go before the search, since BestUpgrade doesn't know that
    // mark.
    std::erase_if(devices, [](const DeviceEntry* device) { return device->NotUpgrade == 1; });
    // Tuples compare from left to right: lowest level, then lowest recommended level, then lowest
    // cost. So (1, 5, 300) beats (2, 1, 100), and (1, 4, 900) beats both.
    return BestUpgrade(
        devices, levelUid, [this](int id) { return GetOrCreateDeviceEntity(id); },
        [](const DeviceEntry& device, int level) { return std::tuple(level, device.CurRecLevel(), device.CurCost()); });
}

int RestaurantEntry::GetRecIngredient(int levelUid) {
    return BestUpgrade(
        Config<IngredientConfig>().GetIngredientsByRegion(Id), levelUid,
        [this](int id) { return GetOrCreateIngredientEntity(id); },
        [](const IngredientEntry& ingredient, int level) {
            // The last value is negated because the smallest rank wins: at equal level and step, 8
            // becomes -8 and comes before -5, so the better value for money is recommended.
            return std::tuple(level, ingredient.Step, -ingredient.CostPerformance());
        });
}

}  // namespace Game
