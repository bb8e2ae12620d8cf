/*
 * Holds the state of the jigsaw event and decides what the player may claim. A new event draws one
 * task for each piece; progress arrives by message and moves a task from OnGoing to Receivable,
 * and a claim makes it Received. Only then can its piece be laid on the table, and a box opens
 * when all its pieces lie there. Claims are recorded before rewards are granted, and most changes
 * end in Keep, which saves them and wakes the badge. Little works before UpdateLocalData has set
 * EventConfig, because GetStatus answers Unavailable until then.
 */
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskConfig.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

REGISTER_CLASS(PuzzleActivityProfile);

static constexpr RedPointEventType FinishedPiece = BadgeNamed("Puzzle");
static constexpr SubjectType PieceChanged = SubjectNamed("Puzzle");
// Asked again when PieceChanged is notified, which Keep does. Only a finished, unclaimed task
// lights it; a box that could be opened doesn't.
REGISTER(Badge{FinishedPiece, {PieceChanged}, [] {
                   Handle<PuzzleActivityProfile> puzzle = Profile<PuzzleActivityProfile>();
                   return puzzle->GetStatus() == ActivityStatus::IsActive && puzzle->HasClaimableTask();
               }});

RedPointEventType PuzzleActivityProfile::GetRedPointEventType() const {
    return FinishedPiece;
}

bool PuzzleTaskItem::CheckTaskType(PuzzleTaskType type) const {
    return std::ranges::count(TaskItems, type, &TaskItem::TaskType) > 0;
}

// The event

static std::vector<PuzzleTaskRef> DrawTasks() {
    std::vector<PuzzleTaskRef> tasks;
    for (int piece = 1; piece <= PuzzleActivityProfile::PuzzleCount; ++piece) {
        const PuzzleTaskEntry* row = Config<PuzzleTaskConfig>().GetRandomTasksByPuzzleIndex(piece);
        // One piece without a task would leave a gap in the photo and keep its column and row
        // shut, so the whole draw fails. UpdateLocalData catches this and passes it on.
        if (!row) throw std::runtime_error("no task uncovers piece " + std::to_string(piece) + " of the jigsaw");
        auto task = std::make_shared<PuzzleTaskItem>();
        task->Id = row->Id;
        task->PuzzleIndex = piece;
        // Only the kind is copied. The target stays in the table and is looked up by Id and kind
        // each time, so Id has to remain that of a row in the table.
        for (const auto& condition : row->TaskConditions)
            task->TaskItems.push_back({static_cast<PuzzleTaskType>(condition.CompleteType)});
        tasks.push_back(task);
    }
    return tasks;
}

// Whatever can't be read changes nothing of a running event; an event that can't begin leaves none.
void PuzzleActivityProfile::UpdateLocalData(const InGameEvent& event) {
    // Compared before the base class takes in the event. It decides between drawing tasks and
    // keeping those that already have progress.
    const bool isNew = event.EventId != EventId;
    std::shared_ptr<PuzzleConfig> config;
    std::vector<PuzzleTaskRef> tasks;
    try {
        // Both results go into locals, and the members are written only after both have succeeded.
        config = std::make_shared<PuzzleConfig>(event.ConvertConfig<PuzzleConfig>());
        if (isNew) tasks = DrawTasks();
    } catch (...) {
        if (isNew) ClearData();
        throw;
    }
    ServerActivity::UpdateLocalData(event);
    EventConfig = config;
    if (isNew) EventParameters.TaskList = std::move(tasks);
    // Has to follow the two assignments: it needs EventConfig to see an active event, and the
    // tasks so that today's login has something to count for. Any earlier, the day could be used
    // up for nothing.
    CheckLastLoginTime();
    Keep();
}

void PuzzleActivityProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    // The one value that outlives the reset, so that CanAutoOpenWindow still answers true after a
    // box opening that was cut short.
    const bool isClaiming = EventParameters.HaveBoxCamClaim;
    EventParameters = {};
    EventParameters.HaveBoxCamClaim = isClaiming;
    SaveToCache();
}

ActivityStatus PuzzleActivityProfile::GetStatus() const {
    return EventConfig ? ServerActivity::GetStatus() : ActivityStatus::Unavailable;
}

bool PuzzleActivityProfile::CanAutoOpenWindow() {
    return EventParameters.HaveBoxCamClaim || HasClaimableTask();
}

// Call it after the change, not before: what is saved, and what the badge finds when it is
// notified, is the state at this moment.
void PuzzleActivityProfile::Keep() {
    SaveToCache();
    StoreAtFrameEnd();
    RedPointEventSystem::Instance().NotifySubject(PieceChanged);
}

// Tasks

PuzzleTaskRef PuzzleActivityProfile::GetTaskByIndex(int puzzleIndex) const {
    auto task = std::ranges::find_if(EventParameters.TaskList,
                                     [&](const PuzzleTaskRef& each) { return each->PuzzleIndex == puzzleIndex; });
    return task == EventParameters.TaskList.end() ? nullptr : *task;
}

// The one that counts now. Were it always the first of its kind, a second one could never be finished.
PuzzleTaskRef PuzzleActivityProfile::GetTaskByType(PuzzleTaskType type) const {
    PuzzleTaskRef first;
    // Tasks of one kind fill one after another, in the order of the list. With the first Received
    // and the second OnGoing, the second is returned; with none OnGoing it is the first of the
    // kind, and null if the kind wasn't drawn.
    for (const PuzzleTaskRef& task : EventParameters.TaskList) {
        if (!task->CheckTaskType(type)) continue;
        if (task->State == TaskState::OnGoing) return task;
        if (!first) first = task;
    }
    return first;
}

// Reached through Puzzle_CheckTasks and OnAdsCompleted. One report goes to one task at most, and
// what exceeds its target isn't carried over to the next of the same kind.
void PuzzleActivityProfile::CheckTaskProgress(PuzzleTaskType type, int value, SetValueMethod method) {
    const PuzzleTaskRef task = GetTaskByType(type);
    if (!task || task->State != TaskState::OnGoing) return;
    const auto& table = Config<PuzzleTaskConfig>();
    for (TaskItem& item : task->TaskItems) {
        if (item.TaskType != type) continue;
        // Adding stops at the target: 4 of 5 plus 3 gives 5. Setting keeps the higher value, so 3
        // after 5 leaves 5, but a 0 starts the count again.
        if (method == SetValueMethod::Add)
            item.Progress = std::min(item.Progress + value, table.GetCompleteParamById(task->Id, type));
        else
            item.Progress = value == 0 ? 0 : std::max(item.Progress, value);
    }
    // A task with several conditions is finished only when each has reached its own target, not
    // just the one reported now.
    const bool isFinished = std::ranges::all_of(task->TaskItems, [&](const TaskItem& item) {
        return item.Progress >= table.GetCompleteParamById(task->Id, item.TaskType);
    });
    // After the end the progress is still kept, but the task stays OnGoing and TakeUncollected
    // passes it over.
    if (isFinished && GetEndRemainTime() > 0) {  // later it would be paid for without a word
        task->State = TaskState::Receivable;
        // Counted after the state has changed, so this task is no longer among them: the first of
        // twelve reports 11, the last one 0.
        const auto left = std::ranges::count(EventParameters.TaskList, TaskState::OnGoing,
                                             [](const PuzzleTaskRef& each) { return each->State; });
        Messages().DispatchMessage(MessageKey::Puzzle_TaskCompleted, EventConfig ? EventConfig->EventType : "",
                                   task->Id, static_cast<int>(left));
    }
    Keep();
}

void PuzzleActivityProfile::OnAdsCompleted(AdType, AdPlacement) {
    CheckTaskProgress(PuzzleTaskType::WatchAds, 1, SetValueMethod::Add);
}

void PuzzleActivityProfile::CheckLastLoginTime() {
    if (GetStatus() != ActivityStatus::IsActive) return;
    const DateTime now = TimeKit::GetServerTimeUtc();
    std::string& last = EventParameters.LastLoginTime;
    // Compares days, not hours: 23:50 and 00:10 are two days though only twenty minutes apart. A
    // clock that has gone back counts nothing.
    if (!last.empty() && DateTimeUtils::Convert2DateTime(last).Date() >= now.Date()) return;
    last = DateTimeUtils::ToUnifiedString(now);
    Messages().DispatchMessage(MessageKey::Puzzle_CheckTasks, PuzzleTaskType::AccumulatedLogin, 1, SetValueMethod::Add);
    // CheckTaskProgress returns before its Keep when no login task is open, and the new day has to
    // be saved even then.
    SaveToCache();
}

int PuzzleActivityProfile::CalculateTaskProgress(const PuzzleTaskRef& task, bool isOld) const {
    // A claimed task shows as full, whether the old or the new value is asked for. No task, or one
    // without conditions, gives 0. Of several conditions only the first is shown.
    if (!task || task->State == TaskState::Received || task->TaskItems.empty()) return GetTargetProgress(task);
    return isOld ? task->TaskItems.front().LastProgress : task->TaskItems.front().Progress;
}

int PuzzleActivityProfile::GetTargetProgress(const PuzzleTaskRef& task) const {
    if (!task || task->TaskItems.empty()) return 0;
    return Config<PuzzleTaskConfig>().GetCompleteParamById(task->Id, task->TaskItems.front().TaskType);
}

// Call it once the old value has been shown, since afterwards CalculateTaskProgress gives the same
// number for old and new and there is nothing left to animate.
void PuzzleActivityProfile::SetTaskLastProgress(const PuzzleTaskRef& task) {
    if (!task) return;
    if (task->State != TaskState::Received)
        for (TaskItem& item : task->TaskItems) item.LastProgress = item.Progress;
    SaveToCache();
}

bool PuzzleActivityProfile::HasClaimableTask() const {
    return std::ranges::any_of(EventParameters.TaskList,
                               [](const PuzzleTaskRef& task) { return task->State == TaskState::Receivable; });
}

Granted PuzzleActivityProfile::ClaimTask(const PuzzleTaskRef& task, const std::string& channel) {
    if (!task || task->State != TaskState::Receivable) return {};
    // Changed and kept before the reward is granted, so a second call finds Received and gets
    // nothing.
    task->State = TaskState::Received;
    Keep();
    return RewardHelper::Grant(Config<PuzzleTaskConfig>().RewardsOf(task->Id), channel);
}

void PuzzleActivityProfile::ToDoTask(PuzzleTaskType type) {
    using namespace GoToManager;
    // Leaves before the messages, so that an invalid kind closes no window. Kinds without a place
    // of their own, such as WatchAds and AccumulatedLogin, do send both messages and then end in
    // the default.
    if (type == PuzzleTaskType::Invalid) return;
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_Close);
    Messages().DispatchMessage(MessageKey::Task_ToDoTask);
    switch (type) {
        case PuzzleTaskType::SpeechesOfTheGuild:
        case PuzzleTaskType::HelpGuildMembers:
        case PuzzleTaskType::DonateGoldCoinsToTheGuild: return GotoGuild(GuildCenterPage::GuildCenterPage);
        case PuzzleTaskType::PlayDelivery:
        case PuzzleTaskType::PlayHungry: return GotoAmusementPark();
        case PuzzleTaskType::FeedPets: return GotoFeedPet();
        case PuzzleTaskType::TryOnDifferentClothing: return GotoClothShop();
        case PuzzleTaskType::ServingCustomersWhoAreNotAngry:
        case PuzzleTaskType::UsingPropsInLevels: return OpenCurMaxLevel();
        case PuzzleTaskType::CompleteDailyTasks: return GoToDailyTask();
        case PuzzleTaskType::ReplaceFurniture: return GotoHome();
        default: return;
    }
}

void PuzzleActivityProfile::RegisterMessages() {
    // This is how deeds and logins reach the private CheckTaskProgress; what is sent before this
    // has run doesn't arrive here.
    Messages().RegisterMessage(MessageKey::Puzzle_CheckTasks, this, &PuzzleActivityProfile::CheckTaskProgress);
    Messages().RegisterMessage(MessageKey::Ads_AdsCompleted, this, &PuzzleActivityProfile::OnAdsCompleted);
}
void PuzzleActivityProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

// The board

bool PuzzleActivityProfile::CheckPuzzleUnlocked(int puzzleIndex) const {
    // True while the piece is not on the table yet, so mind the direction: PuzzleItem wants true
    // before it lays a piece, CheckBoxCanClaim wants false for all pieces of a box.
    return std::ranges::count(EventParameters.UnlockPuzzles, puzzleIndex) == 0;
}

void PuzzleActivityProfile::AddUnlockPuzzle(int puzzleIndex) {
    // Doesn't look for duplicates; the caller asks CheckPuzzleUnlocked first, as
    // PuzzleItem::Unlock does.
    EventParameters.UnlockPuzzles.push_back(puzzleIndex);
    Keep();
}

std::vector<int> PuzzleActivityProfile::PiecesOfBox(int box) {
    constexpr int Columns = PuzzleHorizontalQuantity, Rows = PuzzleVerticalQuantity;
    std::vector<int> pieces;
    // Expects a box from 1 to 7. Box 2 is a column: 2, 6, 10. Box 5 is the lowest row: (4 + 3 - 5)
    // * 4 = 8, so 9 to 12; box 7 gives 0 and so 1 to 4.
    if (box <= Columns)
        for (int i = 0; i < Rows; ++i) pieces.push_back(box + i * Columns);
    else
        for (int i = 0; i < Columns; ++i) pieces.push_back((Columns + Rows - box) * Columns + i + 1);
    return pieces;
}

int PuzzleActivityProfile::FinishedPiecesOfBox(int box) const {
    return static_cast<int>(std::ranges::count_if(PiecesOfBox(box), [this](int piece) {
        const PuzzleTaskRef task = GetTaskByIndex(piece);
        // Finished tasks count even when unclaimed, so a box can show 3/3 while CheckBoxCanClaim,
        // which wants the pieces on the table, still says no.
        return task && task->State != TaskState::OnGoing;
    }));
}

bool PuzzleActivityProfile::CheckGiftBoxIsClaimed(int box) const {
    return std::ranges::count(EventParameters.ClaimedChests, box) > 0;
}

bool PuzzleActivityProfile::CheckBoxCanClaim(int box) const {
    return !CheckGiftBoxIsClaimed(box) &&
           std::ranges::none_of(PiecesOfBox(box), [this](int piece) { return CheckPuzzleUnlocked(piece); });
}

std::vector<Reward> PuzzleActivityProfile::GetBoxRewards(int box) const {
    // ChestIndex counts from 0 and boxes from 1, so chest 0 belongs to box 1. Without a config or
    // a matching chest the list is empty.
    if (EventConfig)
        for (const PuzzleChestItem& chest : EventConfig->PuzzleChests)
            if (chest.ChestIndex + 1 == box) return chest.Rewards;
    return {};
}

Granted PuzzleActivityProfile::ClaimBox(int box, const std::string& channel) {
    if (!CheckBoxCanClaim(box)) return {};
    // Marked before granting, as in ClaimTask, so the same box can't pay twice.
    EventParameters.ClaimedChests.push_back(box);
    Keep();
    return RewardHelper::Grant(GetBoxRewards(box), channel);
}

// Each finished piece with its present, and each tin that these pieces open.
std::vector<Reward> PuzzleActivityProfile::TakeUncollected() {
    // The rewards are only collected here and handed to the caller; nothing is granted.
    std::vector<Reward> left;
    auto take = [&left](const std::vector<Reward>& rewards) { left.insert(left.end(), rewards.begin(), rewards.end()); };
    for (const PuzzleTaskRef& task : EventParameters.TaskList) {
        if (task->State == TaskState::OnGoing) continue;
        // Only a Receivable task adds its reward. One that was claimed already adds none, but its
        // piece is still laid below if that hadn't happened.
        if (std::exchange(task->State, TaskState::Received) == TaskState::Receivable)
            take(Config<PuzzleTaskConfig>().RewardsOf(task->Id));
        if (CheckPuzzleUnlocked(task->PuzzleIndex)) EventParameters.UnlockPuzzles.push_back(task->PuzzleIndex);
    }
    // Has to come after the pieces, because those laid just now may complete a column or a row.
    for (int box = 1; box <= BoxCount; ++box) {
        if (!CheckBoxCanClaim(box)) continue;
        EventParameters.ClaimedChests.push_back(box);
        take(GetBoxRewards(box));
    }
    if (!left.empty()) Keep();
    return left;
}

void PuzzleActivityProfile::SetBoxClaimTag(bool isClaiming) {
    if (EventParameters.HaveBoxCamClaim == isClaiming) return;
    EventParameters.HaveBoxCamClaim = isClaiming;
    Keep();
}

bool PuzzleActivityProfile::CheckIsAllClear() const {
    // Comparing sizes is enough, since both places that add a box ask CheckBoxCanClaim first and
    // so none is listed twice.
    return EventConfig && EventParameters.ClaimedChests.size() == EventConfig->PuzzleChests.size();
}

}  // namespace Game
