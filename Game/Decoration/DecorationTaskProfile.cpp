/*
 * Keeps for each city the active and finished tasks, the rooms reached and the gifts taken, and
 * decides what opens next. CompletedTask counts one step per call until the task is Completed; it
 * stays in the active list until FinishedTask moves it to the finished ones and lets ActivateNext
 * look for new tasks. The const questions leave a city that has no record as it is, while
 * CurDecTaskEntry makes the record and begins its first task if that isn't locked. Changes are
 * written with SaveToCache once the lists agree again.
 */
#include "Game/Decoration/DecorationTaskProfile.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

REGISTER_CLASS(DecorationTaskProfile);

using Rows = DecorationTaskConfig::Rows;

static int CurrentCity() {
    return Config<DecorationConfig>().HomeOfPlayer();
}

static DecorationRoomData* FindRoom(CityDecorationTaskData& city, int room) {
    auto found = std::ranges::find(city.RoomsData, room, &DecorationRoomData::Room);
    return found == city.RoomsData.end() ? nullptr : &*found;
}

// Adding a room may move the others in memory, so a pointer from FindRoom or an earlier reference
// must not be used after this.
static DecorationRoomData& RoomOf(CityDecorationTaskData& city, int room) {
    if (DecorationRoomData* found = FindRoom(city, room)) return *found;
    return city.RoomsData.emplace_back(DecorationRoomData{room});
}

// Status and Progress start from their defaults, Activated and 0. The room is copied so that
// finished tasks can be counted by room without the table.
static TaskRef NewTask(const DecorationTaskEntry& entry) {
    auto task = std::make_shared<TaskData>();
    task->Id = entry.Id;
    task->Room = entry.RoomId;
    return task;
}

const DecorationTaskEntry* TaskData::Entry() const {
    return Config<DecorationTaskConfig>().QueryById(Id);
}

std::vector<TaskRef> CityDecorationTaskData::GetActivatedTasks() const {
    // Works on a copy, so the stored order stays the order of arrival.
    std::vector<TaskRef> tasks(ActivatedTasks.rbegin(), ActivatedTasks.rend());
    auto rewarded =
        std::ranges::stable_partition(tasks, [](const TaskRef& task) { return task->Status != TaskStatus::Completed; });
    // The partition answers the completed tail, which is turned back to oldest first. With A, B,
    // C, D stored and B and D completed: reversed D, C, B, A; parted C, A, D, B; in the end C, A,
    // B, D.
    std::ranges::reverse(rewarded);
    return tasks;
}

// Cities

std::shared_ptr<CityDecorationTaskData> DecorationTaskProfile::FindCity(int cityId) const {
    auto found = std::ranges::find(CityDecorationTasks, cityId, &CityDecorationTaskData::CityId);
    return found == CityDecorationTasks.end() ? nullptr : *found;
}

static void Begin(CityDecorationTaskData& city) {
    const DecorationTaskEntry* first = Config<DecorationTaskConfig>().GetFirstTaskByCityId(city.CityId);
    // Pushed directly and not through AddTask: CityOf calls this before the city is in the list,
    // and AddTask would ask CityOf for it again without end. If the first task is locked the list
    // stays empty, and CheckActivatedTask can try again.
    if (first && !first->Lock) city.ActivatedTasks.push_back(NewTask(*first));
}

// Every home has something to do from the first visit on, whether its story has been told or not.
CityDecorationTaskData& DecorationTaskProfile::CityOf(int cityId) {
    if (auto city = FindCity(cityId)) return *city;
    auto city = std::make_shared<CityDecorationTaskData>();
    city->CityId = cityId;
    city->CurRoom = Config<DecorationConfig>().GetFirstRoomOnCity(cityId);
    RoomOf(*city, city->CurRoom);
    Begin(*city);
    // The list holds pointers, so references to a city stay good when another one is added.
    CityDecorationTasks.push_back(city);
    SaveToCache();
    return *city;
}

CityDecorationTaskData& DecorationTaskProfile::CurDecTaskEntry() {
    return CityOf(CurrentCity());
}

// Finds completed tasks too, as long as their reward waits; finished ones have left this list.
TaskRef DecorationTaskProfile::GetActivatedTasksEntry(int taskId) const {
    auto city = FindCity(CurrentCity());
    return city ? FindById(city->ActivatedTasks, taskId) : nullptr;
}

bool DecorationTaskProfile::CheckIsCompleted(int taskId) const {
    TaskRef task = GetActivatedTasksEntry(taskId);
    return task && task->Status == TaskStatus::Completed;
}

// Looks through all cities, while CheckIsCompleted knows just the player's home.
bool DecorationTaskProfile::CheckTaskFinished(int taskId) const {
    return std::ranges::any_of(CityDecorationTasks,
                               [&](const auto& city) { return FindById(city->FinishedTasks, taskId) != nullptr; });
}

// A completed task whose reward hasn't been taken doesn't count towards the gifts yet.
int DecorationTaskProfile::GetFinishedTaskCountByRoom(int room) const {
    auto city = FindCity(CurrentCity());
    return city ? static_cast<int>(std::ranges::count(city->FinishedTasks, room, &TaskData::Room)) : 0;
}

int DecorationTaskProfile::GetFinishedTaskCountOnCity() const {
    auto city = FindCity(CurrentCity());
    return city ? static_cast<int>(city->FinishedTasks.size()) : 0;
}

// Tasks

void DecorationTaskProfile::AddTask(const DecorationTaskEntry& entry, bool saveToFile) {
    CityDecorationTaskData& city = CityOf(entry.CityId);
    RoomOf(city, entry.RoomId);
    // A task known in either list isn't added again, so ActivateNext may offer the same rows each
    // time.
    if (!FindById(city.ActivatedTasks, entry.Id) && !FindById(city.FinishedTasks, entry.Id))
        city.ActivatedTasks.push_back(NewTask(entry));
    if (saveToFile) SaveToCache();
}

const DecorationTaskEntry* DecorationTaskProfile::CompletedTask(int taskId) {
    TaskRef task = GetActivatedTasksEntry(taskId);
    const DecorationTaskEntry* entry = task ? task->Entry() : nullptr;
    if (!entry || task->Status == TaskStatus::Completed) {
        Log::Error(Format("Decoration task {0} is not to be done now", taskId));
        return nullptr;
    }
    ++task->Progress;
    Rows next;
    // Three pieces need three calls. Without pieces the maximum is 0 and the first call completes
    // the task, 1 being more than 0.
    if (task->Progress >= entry->ProgressMax()) {
        task->Status = TaskStatus::Completed;
        Did(Deed::DidHomeTask);
        // The task just completed is still in the list, so a size of 1 means that nothing else is
        // active.
        if (CurDecTaskEntry().ActivatedTasks.size() == 1)
            next = Config<DecorationTaskConfig>().GetNextGroupTaskEntry(*entry);
    }
    SaveToCache();
    return next.empty() ? nullptr : next.front();
}

// A group begins when nothing of the one before it is left to do. A door waits for all gifts of the room before it, and
// what lies behind it waits for the door.
bool DecorationTaskProfile::ActivateNext() {
    CityDecorationTaskData& city = CurDecTaskEntry();
    // Holds the groups whose tasks may come now. With task 5 of group 1 finished and task 6 active
    // it is {1}; once 6 is finished too, it is {1, 2} if 2 is the next group. The old group stays
    // in, so that those of its tasks that waited for a room can still come. A completed task with
    // its reward untaken holds the next group back as well.
    std::set<int> groups;
    for (const TaskRef& done : city.FinishedTasks) {
        const DecorationTaskEntry* entry = done->Entry();
        if (!entry) continue;
        groups.insert(entry->Group);
        if (std::ranges::none_of(city.ActivatedTasks, [&](const TaskRef& task) {
                return task->Entry() && task->Entry()->Group == entry->Group;
            }))
            groups.insert(entry->NextGroup);
    }
    const bool isRoomDone = CheckHasReceivedAllRewardOnRoom(city.CurRoom);
    const size_t before = city.ActivatedTasks.size();
    for (const DecorationTaskEntry& task : Config<DecorationTaskConfig>().AllEntries()) {
        // A door asks about the room reached so far, any other task about its own room.
        const bool isOpen =
            task.Type == TaskType::UnlockRoom ? isRoomDone : Profile<DecorationProfile>()->CheckRoomUnlock(task.RoomId);
        if (task.CityId == city.CityId && groups.contains(task.Group) && isOpen) AddTask(task, false);
    }
    // AddTask may have skipped rows, so the size tells whether something really came.
    return city.ActivatedTasks.size() > before;
}

bool DecorationTaskProfile::FinishedTask(int taskId) {
    TaskRef task = GetActivatedTasksEntry(taskId);
    if (!task) {
        Log::Error(Format("Decoration task {0} is not to be done now, so it can't be finished", taskId));
        return false;
    }
    CityDecorationTaskData& city = CurDecTaskEntry();
    task->Status = TaskStatus::Finished;
    // ActivateNext reads both lists, so the move must be finished before it: a task still active
    // would keep its own group from being over.
    city.FinishedTasks.push_back(task);
    std::erase(city.ActivatedTasks, task);
    const bool hasNew = ActivateNext();
    SaveToCache();
    return hasNew;
}

void DecorationTaskProfile::CheckActivatedTask() {
    CityDecorationTaskData& city = CurDecTaskEntry();
    if (!city.ActivatedTasks.empty()) return;
    // ActivateNext starts from finished tasks and would find no group here.
    if (city.FinishedTasks.empty())
        Begin(city);
    else
        ActivateNext();
    SaveToCache();
}

void DecorationTaskProfile::UpgradeCurrentRoom(int roomId) {
    CityDecorationTaskData& city = CurDecTaskEntry();
    RoomOf(city, roomId);
    city.CurRoom = roomId;
    SaveToCache();
}

// Gifts

bool DecorationTaskProfile::IsReceived(int room, int bundleId) const {
    // A gift is known by its bundle within the room, so the stages of one room need different
    // bundles to be told apart.
    auto city = FindCity(CurrentCity());
    const DecorationRoomData* data = city ? FindRoom(*city, room) : nullptr;
    return data && std::ranges::find(data->ReceivedReward, bundleId) != data->ReceivedReward.end();
}

void DecorationTaskProfile::GetGift(int room, int bundleId) {
    if (IsReceived(room, bundleId))
        return Log::Warn(Format("The gift {0} of room {1} was taken before", bundleId, room));
    // Just notes that the gift was taken; handing it out is the caller's part.
    RoomOf(CurDecTaskEntry(), room).ReceivedReward.push_back(bundleId);
    SaveToCache();
}

bool DecorationTaskProfile::CheckHasReceivedAllRewardOnRoom(int room) const {
    const StageRewardEntry* entry = Config<DecorationTaskStageRewardConfig>().QueryById(room);
    // A room without an entry answers false, which keeps the next door shut; an entry without
    // stages answers true at once.
    return entry && std::ranges::all_of(entry->Stages,
                                        [&](const Stage& stage) { return IsReceived(room, stage.RewardBundleId); });
}

// Rooms stand in the order in which they were recorded, and the walk stops at the first with a
// gift left. If that room has no entry the answer is null.
const StageRewardEntry* DecorationTaskProfile::GetNeedShowEntry() {
    const StageRewardEntry* shown = nullptr;
    for (const DecorationRoomData& room : CurDecTaskEntry().RoomsData) {
        shown = Config<DecorationTaskStageRewardConfig>().QueryById(room.Room);
        if (!CheckHasReceivedAllRewardOnRoom(room.Room)) break;
    }
    return shown;
}

bool DecorationTaskProfile::IsGiftDue(int room) const {
    const StageRewardEntry* entry = Config<DecorationTaskStageRewardConfig>().QueryById(room);
    int left = GetFinishedTaskCountByRoom(room);
    return entry && std::ranges::any_of(entry->Stages, [&](const Stage& stage) {
               // Each stage counts on from the one before. With stages of 3 and 4 and 5 tasks
               // finished, left is 2 and then -2: the first gift is due, the second isn't. At 7 it
               // is 4 and then 0, so the second is reached too.
               left -= stage.TaskCount;
               return left >= 0 && !IsReceived(room, stage.RewardBundleId);
           });
}

// What can be done

bool DecorationTaskProfile::CanBeDone(const TaskData& task) const {
    const DecorationTaskEntry* entry = task.Entry();
    return task.Status == TaskStatus::Activated && entry && !entry->Lock &&
           entry->UnlockLv <= Profile<RestaurantProfile>()->LevelId &&
           entry->Stars <= Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::DecorateCoin);
}

bool DecorationTaskProfile::CheckIsNeedShowRedPoint() const {
    auto city = FindCity(CurrentCity());
    if (!city) {  // a new home calls, too
        const DecorationTaskEntry* first = Config<DecorationTaskConfig>().GetFirstTaskByCityId(CurrentCity());
        // Asks as if the home had begun, with a task that is gone after the answer; this question
        // must not create the record.
        return first && CanBeDone(*NewTask(*first));
    }
    // Gifts are looked for in the room reached last, not in earlier ones.
    return IsGiftDue(city->CurRoom) ||
           std::ranges::any_of(city->ActivatedTasks, [&](const TaskRef& task) { return CanBeDone(*task); });
}

bool DecorationTaskProfile::CheckAutoOpenTaskWindow() const {
    auto city = FindCity(CurrentCity());
    return CheckIsNeedShowRedPoint() || (city && std::ranges::find(city->ActivatedTasks, TaskStatus::Completed,
                                                                   &TaskData::Status) != city->ActivatedTasks.end());
}

// Back and forth

void DecorationTaskProfile::Reset() {
    CityDecorationTaskData& city = CurDecTaskEntry();
    // Rooms and taken gifts stay. With both lists empty, CheckActivatedTask begins again at the
    // first task.
    city.ActivatedTasks.clear();
    city.FinishedTasks.clear();
    SaveToCache();
}

void DecorationTaskProfile::ResetActivatedTask(int taskId) {
    for (const auto& city : CityDecorationTasks)
        if (TaskRef task = FindById(city->ActivatedTasks, taskId)) {
            task->Progress = 0;
            task->Status = TaskStatus::Activated;
            SaveToCache();
        }
}

void DecorationTaskProfile::DebugFinishedTask(int cityId, int roomId, int taskId) {
    CityDecorationTaskData& city = CityOf(cityId);
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    for (const DecorationTaskEntry& entry : Config<DecorationTaskConfig>().AllEntries()) {
        // With a task id the room is ignored: 5 takes all of this city's tasks up to id 5. This
        // relies on ids that rise along the story.
        const bool isMeant = taskId != 0 ? entry.Id <= taskId : entry.RoomId == roomId;
        if (entry.CityId != cityId || !isMeant || FindById(city.FinishedTasks, entry.Id)) continue;
        TaskRef task = FindById(city.ActivatedTasks, entry.Id);
        std::erase(city.ActivatedTasks, task);
        // An active task is moved over with its record; one that never came gets a new one.
        if (!task) task = NewTask(entry);
        task->Status = TaskStatus::Finished;
        city.FinishedTasks.push_back(task);
        // The home is made to match what the tasks would have left: rubbish cleared, other pieces
        // in skin 0.
        for (int piece : entry.Param) {
            if (entry.Type == TaskType::Remove)
                home->ClearDecoration(piece);
            else
                home->UpdateDecorationItem(piece, 0, true);
        }
        if (entry.Type != TaskType::UnlockRoom) continue;
        home->TryUnlockRoom(entry.RoomId);
        RoomOf(city, entry.RoomId);
        // The last door in table order decides the current room.
        city.CurRoom = entry.RoomId;
    }
    SaveToCache();
}

}  // namespace Game
