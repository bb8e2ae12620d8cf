/*
 * Draws new task lists from the table's rows, answers questions about rows and leads the player to
 * where a task is done. RandomTaskByType hands over to a draw for the day, the week or the guild,
 * which collects groups or places and takes a row for each through PickNew. The lists hold
 * pointers into Entries, so they are good only as long as the table stays unchanged. Drawing reads
 * the player's profiles but stores nothing; keeping the list is up to the caller. Check holds the
 * rules on rows that the draws count on.
 */
#include "Game/DailyTasks/DailyTaskConfig.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/DailyTasks/TaskCondition.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(DailyTaskConfig);

std::string DailyTaskEntry::Description() const {
    // ExtendParam is read as a pet's id in PetGroup alone; there the text gets a second argument,
    // the pet's name.
    if (GroupID != PetGroup) return StringUtils::GetLocalizedString(DesTextId, CompleteParam);
    return StringUtils::GetLocalizedString(DesTextId, CompleteParam,
                                           Profile<PetProfile>()->QueryPetNameById(ExtendParam));
}

// Rows

namespace {

using Rows = DailyTaskConfig::Rows;

template <class Is>
Rows Filtered(const Rows& rows, Is is) {
    Rows found;
    std::ranges::copy_if(rows, std::back_inserter(found), is);
    return found;
}

// The groups of rows that qualify, in the table's order.
template <class Is>
std::vector<int> GroupsOf(const Rows& rows, int DailyTaskEntry::*group, Is is) {
    // One qualifying row is enough for its group, which is listed once, where that row stands.
    // Rows of groups 5, 3, 5, 8, where the row of 3 doesn't qualify, give 5, 8.
    std::vector<int> groups;
    for (const DailyTaskEntry* row : rows)
        if (is(*row) && std::ranges::find(groups, row->*group) == groups.end()) groups.push_back(row->*group);
    return groups;
}

// Null for an empty list. The draws pass it on to TryAddTask, which drops it.
const DailyTaskEntry* AnyOf(const Rows& rows) {
    return rows.empty() ? nullptr : Random::Shared().Pick(rows);
}

// One that the player doesn't have is better than one that he has.
const DailyTaskEntry* PickNew(const Rows& candidates, bool dontCheckCondition) {
    // First what can be done now, then what no list of the player holds yet. When he has all the
    // possible ones, one of them comes again; when none is possible, the result is null.
    Rows possible = Filtered(candidates, [&](const DailyTaskEntry* row) {
        return dontCheckCondition || DailyTaskConfig::CheckTaskUsable(*row);
    });
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    Rows fresh = Filtered(possible, [&](const DailyTaskEntry* row) { return !tasks->CheckContainsTaskById(row->Id); });
    return AnyOf(fresh.empty() ? possible : fresh);
}

// Rows are compared by address, which works because the pointers lead into the same table.
void TryAddTask(Rows& tasks, const DailyTaskEntry* task) {
    if (task && std::ranges::find(tasks, task) == tasks.end()) tasks.push_back(task);
}

bool IsInOrdinaryGroup(const DailyTaskEntry& row) {
    return !row.FoundationType && !row.SafetyTasks;
}

}  // namespace

Rows DailyTaskConfig::ValidEntries() const {
    Rows valid;
    for (const DailyTaskEntry& row : Entries)
        if (row.Flag != DailyTaskEntry::Off) valid.push_back(&row);
    return valid;
}

// Gifts share the table and the RefreshType with the tasks, and GroupID alone tells them apart.
// Without the second test, GiftGroup would be drawn from like a group of tasks.
Rows DailyTaskConfig::TasksOf(Game::RefreshType type) const {
    return Filtered(ValidEntries(), [type](const DailyTaskEntry* row) {
        return row->Is(type) && row->GroupID != DailyTaskEntry::GiftGroup;
    });
}

Rows DailyTaskConfig::GetGiftListByType(Game::RefreshType type) const {
    return Filtered(ValidEntries(), [type](const DailyTaskEntry* row) {
        return row->Is(type) && row->GroupID == DailyTaskEntry::GiftGroup;
    });
}

Rows DailyTaskConfig::GetReturnTasksByDay(int day) const {
    Rows found;
    // Goes through Entries itself and not ValidEntries, so rows whose Flag is Off are found too.
    for (const DailyTaskEntry& row : Entries)
        if (row.Is(RefreshType::ReturnTask) && (day == -1 || row.TaskPositionNum == day)) found.push_back(&row);
    return found;
}

int DailyTaskConfig::GetTaskRefreshTypeById(int id) const {
    const DailyTaskEntry* row = QueryById(id);
    return row ? row->RefreshType : -1;
}
int DailyTaskConfig::GetCompleteParamById(int id) const {
    const DailyTaskEntry* row = QueryById(id);
    return row ? row->CompleteParam : 0;
}

// Drawing

Rows DailyTaskConfig::RandomTaskByType(Game::RefreshType type) const {
    switch (type) {
        case RefreshType::DailyTask: return RandomDailyTasks();
        case RefreshType::WeeklyTask: return RandomWeeklyTasks();
        case RefreshType::GuildTask: return RandomGuildTasks();
        // Asking for another list, such as ReturnTask, throws, so that it can't be mistaken for a
        // draw that found nothing.
        default: throw std::invalid_argument("No list is drawn of " + EnumName(type));
    }
}

const DailyTaskEntry* DailyTaskConfig::RandomTasksWithGroup(int groupId, bool dontCheckCondition) const {
    // Goes by GroupID alone and doesn't look at the type of list. That a group stays within one
    // list is a rule that Check tests.
    return PickNew(Filtered(ValidEntries(), [=](const DailyTaskEntry* row) { return row->GroupID == groupId; }),
                   dontCheckCondition);
}

const DailyTaskEntry* DailyTaskConfig::RandomGuildTaskWithGroup(int posNum, bool dontCheckCondition) const {
    Rows candidates = Filtered(ValidEntries(), [=](const DailyTaskEntry* row) {
        return row->Is(RefreshType::GuildTask) && row->TaskPositionNum == posNum;
    });
    const DailyTaskEntry* possible = PickNew(candidates, dontCheckCondition);
    // A place without a usable row takes one that fails CheckTaskUsable. Null is left for a place
    // that has no valid row at all.
    return possible ? possible : AnyOf(candidates);  // no place stays empty
}

// As many tasks as bring the activity for all gifts of the day.
Rows DailyTaskConfig::RandomDailyTasks() const {
    // The activity still to be covered. It may end below 0, as the last task counts in full. From
    // 210, foundation tasks of 60, 60 and 50 leave 40; an ordinary task of 30 leaves 10, the next
    // one of 30 makes it -20, and the remaining groups are passed over.
    int missing = Random::Shared().Range(200, 230);
    const Rows pool = TasksOf(RefreshType::DailyTask);
    Rows tasks;
    auto add = [&](int group, bool dontCheckCondition) {
        const size_t before = tasks.size();
        TryAddTask(tasks, RandomTasksWithGroup(group, dontCheckCondition));
        // A null or a repeated row adds nothing and must not lower the missing activity. Without
        // this test, back() would count the previous task again or be called on an empty list.
        if (tasks.size() > before) missing -= tasks.back()->Activity;
    };
    const std::vector<int> foundation =
        GroupsOf(pool, &DailyTaskEntry::GroupID, std::mem_fn(&DailyTaskEntry::FoundationType));
    // Without a foundation group there is no list, even if other groups have rows.
    if (foundation.empty()) return {};
    // Foundation groups are drawn even when the activity is already covered; the two loops below
    // stop drawing then.
    for (int group : foundation) add(group, false);
    for (int group : GroupsOf(pool, &DailyTaskEntry::GroupID, IsInOrdinaryGroup))
        if (missing > 0) add(group, false);
    // The last resort passes true and so skips CheckTaskUsable, which lets the list fill up even
    // when the player has little unlocked.
    for (int group : GroupsOf(pool, &DailyTaskEntry::GroupID, std::mem_fn(&DailyTaskEntry::SafetyTasks)))
        if (missing > 0) add(group, true);
    return tasks;
}

Rows DailyTaskConfig::RandomWeeklyTasks() const {
    const Rows pool = TasksOf(RefreshType::WeeklyTask);
    std::vector<int> groups =
        GroupsOf(pool, &DailyTaskEntry::GroupID, [](const DailyTaskEntry& row) { return !row.SafetyTasks; });
    // The loop below stops adding at MaxWeeklyTasks. In the table's order, the last groups would
    // get no turn once the first ones fill the list.
    Random::Shared().Shuffle(groups);
    Rows tasks;
    for (int group : groups)
        if (tasks.size() < MaxWeeklyTasks) TryAddTask(tasks, RandomTasksWithGroup(group, false));
    // Fills the rest in the table's order and without CheckTaskUsable. If 12 groups gave 11 tasks,
    // up to 3 rows follow. A safety row may have been drawn with its group above, so TryAddTask
    // has to look for repeats.
    for (const DailyTaskEntry* row : pool)
        if (row->SafetyTasks && tasks.size() < MaxWeeklyTasks) TryAddTask(tasks, row);
    return tasks;
}

Rows DailyTaskConfig::RandomGuildTasks() const {
    Rows tasks;
    // GroupsOf collects TaskPositionNum here, so these are places and not groups. Each place gives
    // at most one task.
    for (int place : GroupsOf(TasksOf(RefreshType::GuildTask), &DailyTaskEntry::TaskPositionNum,
                              [](const DailyTaskEntry&) { return true; }))
        TryAddTask(tasks, RandomGuildTaskWithGroup(place, false));
    return tasks;
}

bool DailyTaskConfig::CheckTaskUsable(const DailyTaskEntry& task) {
    if (task.UnlockLv != 0 && Profile<RestaurantProfile>()->LevelId < task.UnlockLv) return false;
    // A condition decides only on the types in its Tasks and counts as met for the others. A type
    // that no condition names is therefore usable, and one named by several needs them all.
    return std::ranges::all_of(Registered<TaskCondition>::All(), [&task](const TaskCondition& condition) {
        return std::ranges::find(condition.Tasks, static_cast<DailyTaskType>(task.CompleteType)) ==
                   condition.Tasks.end() ||
               condition.IsPossible(task);
    });
}

DateTime DailyTaskConfig::GetNextRefreshTime(Game::RefreshType type) {
    // Types other than the day's and the guild's, ReturnTask included, get the next week.
    return type == RefreshType::DailyTask || type == RefreshType::GuildTask ? TimeKit::GetStartTimeOfNextDay()
                                                                            : TimeKit::GetFirstDayOfNextWeek();
}

// Where a task is done

static void GoToPlaceOf(DailyTaskType type) {
    using enum DailyTaskType;
    using namespace GoToManager;
    // A type without a case, such as ETT_ViewAds, leads nowhere. A new type needs a case here if
    // its task is to open something.
    switch (type) {
        case ETT_GetLikes:
        case ETT_GetHeart:
        case ETT_Wins:
        case ETT_UseProps:
        case ETT_TriggerSkillOfLabrador:
        case ETT_TriggerSkillOfAmerShort:
        case ETT_TriggerSkillOfDoberman:
        case ETT_TriggerSkillOfSiamese:
        case ETT_TriggerSkillOfBeagle:
        case ETT_TriggerSkillOfPomeranian:
        case ETT_Combo:
        case ETT_FoundThieves:
        case ETT_PassNormalLevel:
        case ETT_PassDifficultLevel:
        case ETT_TriggerPetSkill:
        case ETT_CompleteDish:
        case ETT_PlayLevel:
        case ETT_ClearLevel:
        case ETT_PerfectPassLevel:
        case ETT_GetCoin:
        case ETT_GetNewBest:
        case ETT_ConsumeHeart: return OpenCurMaxLevel();
        case ETT_SpendGem:
        case ETT_Pay:
        case ETT_PlayLuckyWheel:
        case ETT_GetGem: return GotoShop();
        case ETT_ObtainConsumables: return GotoBoostShop();
        case ETT_ChangeClothes:
        case ETT_TakePhoto:
        case ETT_ChangeImage: return GotoChangeDressing();
        case ETT_FeedPets:
        case ETT_GetPetClothes:
        case ETT_UpgradePet: return GotoFeedPet();
        case ETT_UpgradeProps:
        case ETT_SpendCoins:
        case ETT_UpgradeDevice:
        case ETT_UpgradeIngredient:
        case ETT_UpgradePropsToMax:
        case ETT_UpgradeDeviceOrIngred: return OpenCurDeviceUpgradePanel();
        case ETT_BuyClothesR:
        case ETT_BuyClothesSR:
        case ETT_BuyClothesSSR:
        case ETT_VisitClothinStore:
        case ETT_PurchaseClothes: return GotoClothShop();
        case ETT_PlayDelivery:
        case ETT_PlayHungry:
        case ETT_ExchangeProps:
        case ETT_PassDelivery:
        case ETT_PassHungry: return GotoAmusementPark();
        case ETT_DoDecorationTask:
        case ETT_ChangeDecoration: return GotoHome();
        case ETT_WatchAlbum: return WatchAlbum();
        case ETT_SmileyCollector: return GoToSmileyRank();
        case ETT_ViewLeaderboard: return GoToGlobalRank();
        case ETT_ClaimDailyActiveGift: return GoToDailyTask();
        case ETT_ClaimWeeklyActiveGift: return GoToWeeklyTask();
        case ETT_GetGuildWelfare:
        case ETT_GuildGoldDonate:
        case ETT_GuildDiamondDonate:
        case ETT_GuildSignIn: return GotoGuild(GuildCenterPage::GuildCenterPage);
        case ETT_ClearGuildQuest:
        case ETT_GatherGuildExp: return GotoGuild(GuildCenterPage::GuildTaskPage);
        case ETT_SpeakInGuildChannel: return GotoGuild(GuildCenterPage::GuildChatPage);
        case ETT_PurchaseInGuildShop: return GotoGuild(GuildCenterPage::GuildShopPage);
        default: return;
    }
}

void DailyTaskConfig::ToDoTask(DailyTaskType type) {
    if (type == DailyTaskType::ETT_Invalid) return;
    // The messages go out before the new place is opened, so that the tasks' window is told to
    // close first. ETT_Invalid has returned by then and closes nothing.
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_Close);
    Messages().DispatchMessage(MessageKey::Task_ToDoTask);
    GoToPlaceOf(type);
}

// What the author must look after

void DailyTaskConfig::Check(TableCheck& check) const {
    using enum DailyTaskType;
    check.IdsBeginWith("31");
    const std::set<DailyTaskType> uncounted = {ETT_BuyClothesR,         ETT_BuyClothesSR, ETT_BuyClothesSSR,
                                               ETT_SpeakInGuildChannel, ETT_GetCoin,      ETT_GetGem};
    for (const DailyTaskEntry& row : Entries) {
        check.At(row);
        check.That(row.CompleteParam > 0, "needs a CompleteParam above 0");
        if (row.UnlockLv != 0) check.Needs<LevelConfig>("UnlockLv", row.UnlockLv);
        if (row.GroupID == DailyTaskEntry::GiftGroup) {
            check.Needs<RewardBundleConfig>("RewardId", row.RewardId);
            // The rules below don't fit gifts: they add no activity, and those of the day and the
            // week share GiftGroup, which the rule on GroupID would report.
            continue;
        }
        check.That(row.Is(RefreshType::ReturnTask) || !uncounted.contains(static_cast<DailyTaskType>(row.CompleteType)),
                   "has a CompleteType that nothing counts");
        // The daily draw goes on until the sum of Activity covers its goal; a row with 0 would
        // lengthen the list without bringing it nearer.
        check.That(row.Activity > 0 || row.Is(RefreshType::ReturnTask), "needs an Activity above 0");
        // Needed because RandomTasksWithGroup goes by GroupID alone. If group 12 had a daily and a
        // weekly row, drawing it for the day could bring the weekly one.
        check.That(std::ranges::all_of(Entries,
                                       [&row](const DailyTaskEntry& other) {
                                           return other.GroupID != row.GroupID || other.RefreshType == row.RefreshType;
                                       }),
                   "shares its GroupID with another list, so that one would draw the other's tasks");
    }
}

}  // namespace Game
