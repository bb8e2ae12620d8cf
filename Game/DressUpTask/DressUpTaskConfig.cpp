/*
 * Turns the styling tables into answers for the game: which story tasks are open, who the client
 * is and how she looks, what a stage pays, and what daily tasks may ask for. A task row holds just
 * an NpcId, which is looked up first among the people of the stories and then among the styling
 * clients. Queries that find nothing give null, an empty result, 0 or -1, so callers have to
 * expect these. Each table's Check states the rules that the queries lean on, such as goals in
 * ascending order. The client table can also be edited while the game runs, through a copy that
 * SetEntries takes whole.
 */
#include "Game/DressUpTask/DressUpTaskConfig.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Game/Common/Album/RoleConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(DressUpTaskConfig);
REGISTER_CLASS(DressUpTaskNpcConfig);
REGISTER_CLASS(DressUpTaskCustomizeConfig);

namespace {

bool Contains(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != std::ranges::end(list);
}

std::vector<ClothingItem> ItemsOf(const auto& ids) {
    std::vector<ClothingItem> items;
    for (int id : ids) items.push_back({id});
    return items;
}

// The pointer leads into the caller's vector, so a change made through it changes the look itself.
// It holds until that vector grows or shrinks. Null means that the look has no item of this
// category.
CustomizationItem* ItemOf(std::vector<CustomizationItem>& items, const std::string& category) {
    auto found = std::ranges::find(items, category, &CustomizationItem::QueryCategory);
    return found == items.end() ? nullptr : &*found;
}

}  // namespace

// Category is stored already converted, and CategoryIcon converts it once more for the file name.
// Code that sets Category directly, or reads it from a table, bypasses this first conversion.
MandatoryPart::MandatoryPart(const std::string& category, SkinColor value)
    : Category(DressUpTaskHelper::CategoryConversion(category)), Value(value) {}
std::string MandatoryPart::CategoryIcon() const {
    return "ui://DressUpTaskCommonPackage/category_" + DressUpTaskHelper::CategoryConversion(Category);
}
std::string MandatoryPart::ColorIcon() const {
    return "ui://DressUpTaskCommonPackage/color_" + std::to_string(static_cast<int>(Value));
}

// Ids and Amounts are paired by position, and the shorter list sets the end: three ids with two
// amounts give two rewards.
std::vector<Game::Reward> GoalReward::Reward() const {
    std::vector<Game::Reward> rewards;
    for (size_t i = 0; i < std::min(Ids.size(), Amounts.size()); ++i) rewards.emplace_back(Ids[i], Amounts[i]);
    return rewards;
}

std::string DressUpTaskNpcEntry::AvatarUrl() const {
    return "ui://DressUpTaskAvatarPackage/Avatar_" + std::to_string(Id);
}

// Stages count from 1 while the vector counts from 0. With goals {100, 200}, stage 2 gives 200,
// and stages 0 and 3 both give 0.
int DressUpTaskEntry::QueryGoalValueByStage(int stage) const {
    return stage >= 1 && stage <= GoalStageCount() ? GoalValue[static_cast<size_t>(stage) - 1] : 0;
}
// The bound here is the number of GoalRewards, not of goals, so a stage without a reward row of
// its own pays nothing.
std::vector<Reward> DressUpTaskEntry::QueryGoalRewardByStage(int stage) const {
    if (stage < 1 || static_cast<size_t>(stage) > GoalRewards.size()) return {};
    return GoalRewards[static_cast<size_t>(stage) - 1].Reward();
}
const Game::RoleEntry* DressUpTaskEntry::RoleEntry() const {
    return Config<RoleConfig>().QueryById(NpcId);
}
const DressUpTaskNpcEntry* DressUpTaskEntry::DUTaskNpcEntry() const {
    return Config<DressUpTaskNpcConfig>().QueryById(NpcId);
}
// A person of the stories wins over a styling client with the same id. NpcAvatarUrl keeps the same
// order, so name and picture belong to one person.
std::string DressUpTaskEntry::RoleName() const {
    if (const Game::RoleEntry* role = RoleEntry()) return role->Name();
    const DressUpTaskNpcEntry* client = DUTaskNpcEntry();
    return client ? client->Name : "";
}
std::string DressUpTaskEntry::NpcAvatarUrl() const {
    if (const Game::RoleEntry* role = RoleEntry()) return role->AvatarUrl();
    const DressUpTaskNpcEntry* client = DUTaskNpcEntry();
    return client ? client->AvatarUrl() : "";
}

// Starts from the client's own look and lays the task's NpcClothing over it. Without NpcClothing
// she keeps her own clothes, or the blank default ones if she has none. With it, her own clothes
// are replaced as a whole, while her features stay except where an id changes one.
ClientLook DressUpTaskEntry::QueryDUTaskNpcDressUpData() const {
    const DressUpTaskNpcEntry* client = DUTaskNpcEntry();
    // A person of the stories has no row among the styling clients and ends here too, with the
    // default clothes and no features.
    if (!client) return {ItemsOf(BlankDefaultClothing), {}};
    ClientLook look{client->QueryClothingItems(), client->QueryCustomizationItems()};
    if (NpcClothing.empty()) {
        if (look.Clothing.empty()) look.Clothing = ItemsOf(BlankDefaultClothing);
        return look;
    }
    const GameConfig& tables = PersistentObjectLocator::Get<GameConfig>();
    std::vector<int> worn;
    // Keeps each id once, in the order of its first appearance, so a piece listed both alone and
    // within an outfit isn't worn twice.
    auto wear = [&](int id) {
        if (!Contains(worn, id)) worn.push_back(id);
    };
    // NpcClothing mixes ids of three tables, and the first table that knows an id decides what it
    // means. An id that none of them knows is passed over.
    for (int id : NpcClothing) {
        if (const auto* color = tables.QueryById<CustomizationColorEntry>(id)) {
            // A colour or a feature changes an item that the client already has in that category;
            // it never adds one. The colour sets just ColorIndex and the feature just Id, so the
            // two can stand in any order.
            if (CustomizationItem* item = ItemOf(look.Customization, color->Category))
                item->ColorIndex = color->ColorIndex;
        } else if (const auto* feature = tables.QueryById<CustomizationEntry>(id)) {
            if (CustomizationItem* item = ItemOf(look.Customization, feature->Category)) item->Id = id;
        } else if (const auto* clothing = tables.QueryById<ClothingEntry>(id)) {
            // An outfit is replaced by the pieces of its Collection, and its own id isn't worn.
            if (clothing->IsOutfit())
                std::ranges::for_each(clothing->Collection, wear);
            else
                wear(id);
        }
    }
    look.Clothing = ItemsOf(worn);
    return look;
}

// Level ids are compared by size, so a later level needs a higher id. The pointers lead into
// Entries and are good only as long as that vector isn't changed.
std::vector<const DressUpTaskEntry*> DressUpTaskConfig::QueryUnlockTaskEntries() const {
    std::vector<const DressUpTaskEntry*> rows;
    const int level = Profile<RestaurantProfile>()->LevelId;
    for (const DressUpTaskEntry& row : Entries)
        if (row.Flag != -1 && row.UnlockLv <= level) rows.push_back(&row);
    return rows;
}
// Finds direct successors only, and only those already unlocked. Whether the task before has been
// passed is for the caller to know.
std::vector<const DressUpTaskEntry*> DressUpTaskConfig::QueryUnlockTaskEntriesByPredecessors(
    const DressUpTaskEntry& before) const {
    std::vector<const DressUpTaskEntry*> rows = QueryUnlockTaskEntries();
    std::erase_if(rows, [&](const DressUpTaskEntry* row) { return row->Predecessors != before.Id; });
    return rows;
}
// Disabled and locked rows count as well, since neither Flag nor UnlockLv is looked at. Each
// client appears once, in table order.
std::vector<int> DressUpTaskConfig::QueryAllUsedNpcId() const {
    std::vector<int> ids;
    for (const DressUpTaskEntry& row : Entries)
        if (!Contains(ids, row.NpcId) && row.IsDUTaskNpcEntry()) ids.push_back(row.NpcId);
    return ids;
}
void DressUpTaskConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("59");
    for (const DressUpTaskEntry& row : Entries) {
        check.At(row);
        // The daily types belong to tasks made during play and aren't allowed in a row of this
        // table.
        check.That(row.Type == DressUpTaskType::Single || row.Type == DressUpTaskType::PK, "is Single or PK");
        check.That(row.IsRole() || row.IsDUTaskNpcEntry(), "needs a client that exists");
        // A contest is decided by winning and may do without goals; a Single task takes its stages
        // from them.
        check.That(row.Type == DressUpTaskType::PK || !row.GoalValue.empty(), "needs a goal");
        // Finding the stage for a score stops at the first goal above it, which is right only for
        // ascending goals. Equal neighbours pass this check.
        check.That(std::ranges::is_sorted(row.GoalValue), "needs goals that grow");
        if (row.Predecessors != 0) check.Needs<DressUpTaskConfig>("Predecessors", row.Predecessors);
        for (int id : row.NpcClothing) check.NeedsItem("NpcClothing", id);
        for (const Reward& reward : row.FirstPassRewards) check.NeedsItem("FirstPassRewards", reward.Id);
        for (const GoalReward& reward : row.GoalRewards) {
            // GoalReward::Reward silently drops whatever has no partner, so a mismatch would
            // otherwise show only as a missing reward.
            check.That(reward.Ids.size() == reward.Amounts.size(), "needs an amount for each reward of a goal");
            for (int id : reward.Ids) check.NeedsItem("GoalRewards", id);
        }
    }
}

std::vector<int> DressUpTaskNpcConfig::QueryAllNpcId() const {
    if (Entries.empty()) Logger::Error("换装任务的Npc配置表为空");
    std::vector<int> ids;
    for (const DressUpTaskNpcEntry& row : Entries) ids.push_back(row.Id);
    return ids;
}
// Gives the lowest free id: with 59001 and 59003 taken, 59002. If all 999 are taken it falls back
// to 59001, and AddNpcData with that id replaces the client who has it.
int DressUpTaskNpcConfig::QueryAvailableNewNpcId() const {
    for (int id = NpcOriginId + 1; id <= LastNpcId; ++id)
        if (!QueryById(id)) return id;
    return NpcOriginId + 1;
}
// Adds a client or replaces the one with the same id. The id is tested before the name, and just
// the first trouble is logged and returned; the table is then left as it was.
std::string DressUpTaskNpcConfig::AddNpcData(DressUpTaskNpcEntry entry) {
    std::string trouble;
    if (entry.Id <= NpcOriginId || entry.Id > LastNpcId)
        trouble = Format("保存失败 NpcId [{0}] 不符合要求，请输入59001~ 59999之间的Id", entry.Id);
    else if (entry.Name.empty())
        trouble = "保存失败 NpcName 为空";
    if (!trouble.empty()) {
        Logger::Error(trouble);
        return trouble;
    }
    std::vector<DressUpTaskNpcEntry> rows = Entries;
    std::erase_if(rows, [&](const DressUpTaskNpcEntry& row) { return row.Id == entry.Id; });
    // Searching from the back finds the last row with a smaller id, and base() is the place right
    // after it. Adding 59002 to 59001 and 59003 puts it between them. If no id is smaller, base()
    // is the beginning, which also serves an empty table.
    auto before = std::find_if(rows.rbegin(), rows.rend(), [&](const auto& row) { return row.Id < entry.Id; });
    rows.insert(before.base(), std::move(entry));
    SetEntries(std::move(rows));
    return "";
}
std::string DressUpTaskNpcConfig::RemoveNpcData(int npcId) {
    if (!QueryById(npcId)) {
        std::string trouble = Format("未找到Id = {0} 的Npc数据", npcId);
        Logger::Error(trouble);
        return trouble;
    }
    std::vector<DressUpTaskNpcEntry> rows = Entries;
    std::erase_if(rows, [&](const DressUpTaskNpcEntry& row) { return row.Id == npcId; });
    SetEntries(std::move(rows));
    return "";
}
// Walks forward and wraps at the end. An id that isn't in the table leads to the first row, or to
// null if the table is empty, before the division by its size is reached.
const DressUpTaskNpcEntry* DressUpTaskNpcConfig::Neighbour(int npcId, size_t steps) const {
    auto found = std::ranges::find(Entries, npcId, &DressUpTaskNpcEntry::Id);
    if (found == Entries.end()) return QueryFirstNpcData();
    return &Entries[(static_cast<size_t>(found - Entries.begin()) + steps) % Entries.size()];
}
const DressUpTaskNpcEntry* DressUpTaskNpcConfig::QueryLastNpcData(int npcId) const {
    // One step back is size - 1 steps forward: among five rows, index 0 goes to (0 + 4) % 5 = 4.
    // For an empty table the subtraction wraps around, but Neighbour returns before it uses steps.
    return Neighbour(npcId, Entries.size() - 1);
}
const DressUpTaskNpcEntry* DressUpTaskNpcConfig::QueryNextNpcData(int npcId) const {
    return Neighbour(npcId, 1);
}
int DressUpTaskNpcConfig::QueryNpcIdWithName(const std::string& name) const {
    auto found = std::ranges::find(Entries, name, &DressUpTaskNpcEntry::Name);
    return found == Entries.end() ? -1 : found->Id;
}
// The first client who has all wanted items, with the same colours, is the answer; she may have
// others besides. An empty list therefore matches the first row.
int DressUpTaskNpcConfig::QueryNpcIdByUseCustomizationItems(const std::vector<CustomizationItem>& items) const {
    for (const DressUpTaskNpcEntry& row : Entries) {
        bool hasAll = std::ranges::all_of(items, [&](const CustomizationItem& wanted) {
            return std::ranges::any_of(row.CustomizationItems, [&](const CustomizationItem& item) {
                return item.Id == wanted.Id && item.ColorIndex == wanted.ColorIndex;
            });
        });
        if (hasAll) return row.Id;
    }
    return -1;
}
void DressUpTaskNpcConfig::Check(TableCheck& check) const {
    for (const DressUpTaskNpcEntry& row : Entries) {
        check.At(row);
        check.That(row.Id > NpcOriginId && row.Id <= LastNpcId, "has an id from 59001 to 59999");
        check.That(!row.Name.empty(), "needs a name");
        for (const CustomizationItem& item : row.CustomizationItems)
            check.Needs<CustomizationConfig>("CustomizationItems", item.Id);
        for (const ClothingItem& item : row.ClothingItems) check.Needs<ClothingConfig>("ClothingItems", item.Id);
    }
}

float DUTaskLikesEntry::RandomValue() const {
    return Random::Shared().Range(MinScorePercentage, MaxScorePercentage);
}

// A category is open to every difficulty that its row doesn't name, so an empty DisabledDifficulty
// opens it to all.
std::vector<std::string> DressUpTaskCustomizeConfig::QueryDUDailyTaskCanUseCategory(
    DailyTaskDifficulty difficulty) const {
    std::vector<std::string> categories;
    for (const DUDailyTaskCanUseCategoryEntry& row : DUDailyTaskCanUseCategoryEntries)
        if (!Contains(row.DisabledDifficulty, difficulty)) categories.push_back(row.Category);
    return categories;
}

// Draws one bundle from the first row for this difficulty and returns all its rewards. The test
// for an empty list comes first so that there is something to pick from.
std::vector<Reward> DressUpTaskCustomizeConfig::RandomDailyTaskReward(DailyTaskDifficulty difficulty) const {
    auto row = std::ranges::find(DUDailyTaskRewardEntries, difficulty, &DUDailyTaskRewardEntry::Difficulty);
    if (row == DUDailyTaskRewardEntries.end() || row->RewardBundleIds.empty()) return {};
    const auto* bundle = Config<RewardBundleConfig>().QueryById(Random::Shared().Pick(row->RewardBundleIds));
    return bundle ? bundle->BundledRewards : std::vector<Reward>();
}

// Likes get the larger share on the player's side (isSelf) and the smaller one on the other. If
// the total is 30 and most is 20, that is 20 likes and 10 dislikes against 10 and 20. Two calls
// draw separately, so their numbers needn't mirror each other. The list isn't shuffled: likes come
// first, then dislikes, with fixed rows before fillers.
std::vector<DUTaskLikesEntry> DressUpTaskCustomizeConfig::QueryLikesBubbleData(bool isSelf) const {
    auto share = [&](float part) {
        return static_cast<int>(std::nearbyint(static_cast<float>(LikesBubbleMaxAmount) * part));
    };
    // For a total of 30 the bounds handed to Range are 18 and 22.
    const int most = Random::Shared().Range(share(0.6f), share(0.7f) + 1);
    const int likes = isSelf ? most : LikesBubbleMaxAmount - most;

    std::vector<DUTaskLikesEntry> bubbles;
    // Rows with a MaxDisplayCount go in exactly that often, and the rest is drawn from the
    // fillers. For a count of 20 and fixed rows of 3 and 5, 12 fillers follow.
    auto add = [&](DUTaskLikesType type, int count) {
        std::vector<const DUTaskLikesEntry*> fillers;
        for (const DUTaskLikesEntry& row : LikesEntries) {
            if (row.Type != type) continue;
            if (row.MaxDisplayCount < 1) fillers.push_back(&row);
            for (int i = 0; i < row.MaxDisplayCount; ++i, --count) bubbles.push_back(row);
        }
        // The count is below zero if the fixed rows alone exceed it, and then nothing is added or
        // taken away. Without fillers the list stays short.
        for (; count > 0 && !fillers.empty(); --count) bubbles.push_back(*Random::Shared().Pick(fillers));
    };
    add(DUTaskLikesType::Like, likes);
    add(DUTaskLikesType::Dislike, LikesBubbleMaxAmount - likes);
    // A wrong total is only logged, and the list goes out as it is, so callers should go by its
    // size.
    if (static_cast<int>(bubbles.size()) != LikesBubbleMaxAmount)
        Logger::Error(Format("生成的点赞气泡数量不对 CurrentCount = {0}, TargetCount = {1}", bubbles.size(),
                             LikesBubbleMaxAmount));
    return bubbles;
}

void DressUpTaskCustomizeConfig::Check(TableCheck& check) const {
    for (size_t i = 0; i < DUDailyTaskRewardEntries.size(); ++i) {
        check.AtElement("DUDailyTaskRewardEntries", i);
        check.Needs<RewardBundleConfig>("RewardBundleIds", DUDailyTaskRewardEntries[i].RewardBundleIds);
    }
    for (size_t i = 0; i < LikesEntries.size(); ++i) {
        const DUTaskLikesEntry& likes = LikesEntries[i];
        check.AtElement("LikesEntries", i);
        check.That(likes.MinScorePercentage <= likes.MaxScorePercentage, "has a range that ends before it begins");
        // Together with the check above, this keeps both ends of a Dislike's range at or below
        // zero.
        if (likes.Type == DUTaskLikesType::Dislike)
            check.That(likes.MaxScorePercentage <= 0, "adds points, though it is a Dislike");
    }
}

}  // namespace Game
