/*
 * Shows the tasks of one refresh type with their activity bar and gifts, and claims finished
 * tasks. The panel's Initialize sets up the progress part and then builds the rows from the
 * profile. A click on a row's claim button runs ClaimTask for the whole list: it books the rewards
 * first, then plays the rows one after another and finally rebuilds the list. The profile is thus
 * ahead of the screen during the animation, and rows, bar and gifts catch up step by step.
 */
#include "Game/DailyTasks/CompTaskPanel.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/DailyTasks/TaskWindowMessages.h"

namespace Game {

UI_CLASS(CompTaskPanel);
UI_CLASS(CompTaskProgress);
UI_CLASS(CompTaskItem);

// ClaimTask adds both up to know when the last row has gone, so the animation and the wait change
// together.
static constexpr float FlySeconds = 0.6f, LeaveSeconds = 0.6f;

static std::string ActivityIcon(bool isDaily) {
    return isDaily ? "ui://DailyTasksPackage/icon_xp" : "ui://DailyTasksPackage/icon_tasks";
}

// A task

void CompTaskItem::Initialize(TaskEntryRef task, Callback claimHandler) {
    _taskEntry = std::move(task);
    // The row is used unchecked: each task's id must exist in DailyTaskConfig.
    const DailyTaskEntry& row = *Config<DailyTaskConfig>().QueryById(_taskEntry->Id);
    Need("DescriptionText")->SetText(row.Description());
    auto bar = Need<UIProgressBar>("ProgressSlider");
    bar->SetMax(row.CompleteParam);
    const bool isDone = _taskEntry->State != TaskState::OnGoing;  // also when the streak has broken since
    // A task that is no longer ongoing shows a full bar, whatever progress is stored. An ongoing
    // one is capped: 7 of 5 shows as 5.
    bar->SetValue(isDone ? row.CompleteParam : std::min(_taskEntry->Progress, row.CompleteParam));
    Need("CompExp/Icon")->SetIcon(ActivityIcon(row.Is(RefreshType::DailyTask)));
    Need("CompExp/Text")->SetText(std::to_string(row.Activity));
    Need("BtnGo")->OnClick.Set(
        this, [type = static_cast<DailyTaskType>(_taskEntry->TaskType)] { DailyTaskConfig::ToDoTask(type); });
    Need("BtnClaim")->OnClick.Set(this, std::move(claimHandler));
    RefreshItemState();
}

void CompTaskItem::RefreshItemState() {
    // The pages of the ItemState controller must be named like the values of TaskState.
    SelectPage("ItemState", EnumName(_taskEntry->State));
}

// The activity

void CompTaskProgress::Initialize(RefreshType type) {
    _refreshType = type;
    Need("ExpIconLoader")->SetIcon(ActivityIcon(type == RefreshType::DailyTask));
    // Comes before the bar is set up, because the last gift's threshold is the bar's maximum.
    // Without gifts the maximum is 1, not 0.
    AddGifts();
    auto bar = Need<UIProgressBar>("TaskProgress");
    bar->SetMax(_gifts.empty() ? 1 : _gifts.back().Threshold);
    bar->SetValue(Profile<DailyTaskProfile>()->GetCurrentExp(type));
    ShowCountdown(Need("TimerText"), DailyTaskConfig::GetNextRefreshTime(type));
}

Handle<UIObject> CompTaskProgress::FlyTarget() const {
    return Need("ExpIconLoader");
}

void CompTaskProgress::AddGifts() {
    auto container = Need<UIComponent>("GiftContainer");
    container->RemoveAll(true);
    _gifts.clear();
    DailyTaskConfig::Rows rows = Config<DailyTaskConfig>().GetGiftListByType(_refreshType);
    // Ascending order makes the last row the highest threshold, on which the positions below and
    // the bar's maximum rely.
    std::ranges::sort(rows, {}, &DailyTaskEntry::CompleteParam);
    for (const DailyTaskEntry* row : rows) {
        const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(row->RewardId);
        auto box = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
        // A gift without a bundle or a box is left out before anything of it is added.
        if (!bundle || !box) continue;
        const int threshold = row->CompleteParam;
        container->Add(box);
        box->Initialized({
            .GiftType = static_cast<GiftType>(bundle->AnimationType),
            .Channel = EnumName(_refreshType) + "_Gift",
            .Value = threshold,
            .Rewards = bundle->BundledRewards,
            .Callback =
                [type = _refreshType, threshold] {
                    Profile<DailyTaskProfile>()->ReceivedGift(threshold, type);
                    Messages().DispatchMessage(MessageKey::DailyTask_RewardClaimed, 0, EnumName(type), threshold);
                    RedPointEventSystem::Instance().NotifySubject(type == RefreshType::DailyTask
                                                                      ? SubjectType::ENET_DailyTasks_CanGetReward
                                                                      : SubjectType::ENET_WeeklyTasks_CanGetReward);
                },
        });
        const float share = static_cast<float>(threshold) / static_cast<float>(rows.back()->CompleteParam);
        // Centres the box on its share of the width: threshold 50 of 100 in a container of 400 is
        // at 200, and a box 60 wide starts at 170.
        box->SetPosition({container->Width() * share - box->Width() / 2, 0});
        _gifts.push_back({threshold, box});
    }
    RefreshGifts();
}

void CompTaskProgress::RefreshGifts() {
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    for (const Gift& gift : _gifts)
        gift.Box->ChangeState(tasks->CheckReceivedGift(gift.Threshold, _refreshType) ? GiftState::Claimed
                              : tasks->GetCurrentExp(_refreshType) >= gift.Threshold ? GiftState::WaitClaim
                                                                                     : GiftState::Idle);
}

void CompTaskProgress::ProgressIncrease(float duration) {
    Need<UIProgressBar>("TaskProgress")
        ->TweenTo(Profile<DailyTaskProfile>()->GetCurrentExp(_refreshType), duration)
        .OnComplete([this] { RefreshGifts(); });
}

// The page

void CompTaskPanel::Initialize(RefreshType type) {
    _refreshType = type;
    Need<CompTaskProgress>("TaskProgress")->Initialize(type);
    RefreshTaskList();
}

// What can be claimed comes first, then what is nearly done.
void CompTaskPanel::RefreshTaskList() {
    auto list = Need<UIList>("TaskList/TaskList");
    list->RemoveAll(true);  // a row that is still leaving must not take the next task along
    _compTaskItems.clear();
    std::vector<TaskEntryRef> tasks = Profile<DailyTaskProfile>()->GetTasksByType(_refreshType);
    std::ranges::stable_sort(tasks, {}, [](const TaskEntryRef& task) {
        // The state sorts by the order of TaskState's values. Within a state the negative share
        // puts the larger one first: 3 of 4 gives -0.75 and precedes 1 of 2 with -0.5. A target of
        // 0 counts as 1 to avoid a division by zero.
        return std::pair(task->State, -static_cast<double>(task->Progress) / std::max(1, task->Target()));
    });
    for (const TaskEntryRef& task : tasks) {
        auto item = list->AddItem().As<CompTaskItem>();
        // The button of one row claims all rows that are ready. The coroutine is detached, as the
        // click doesn't wait for it.
        item->Initialize(task, [this] { ClaimTask().Detach(); });
        _compTaskItems.push_back(item);
    }
}

// Everything is claimed at once, whatever happens while the activity flies.
Task<> CompTaskPanel::ClaimTask() {
    // Works on a copy, from which the rows that have nothing to claim are removed; the panel keeps
    // its full list.
    std::vector<Handle<CompTaskItem>> waiting = _compTaskItems;
    std::erase_if(waiting, [](const auto& item) { return item->TaskEntry()->State != TaskState::Receivable; });
    // Also keeps the division by count below from meeting a zero.
    if (waiting.empty()) co_return;
    // Lives until the coroutine ends, so it spans all the waits below.
    TouchHold hold;
    for (const auto& item : waiting) {
        const int id = item->TaskEntry()->Id;
        // All rewards are booked before the first wait. A task that the profile refuses sends no
        // message.
        if (Profile<DailyTaskProfile>()->FinishedTask(id))
            Messages().DispatchMessage(MessageKey::DailyTask_RewardClaimed, id, EnumName(_refreshType), 0);
    }
    // Claims are counted themselves, in both lists.
    for (SubjectType list : {SubjectType::ENET_DailyTasks_CanGetReward, SubjectType::ENET_WeeklyTasks_CanGetReward})
        RedPointEventSystem::Instance().NotifySubject(list);
    co_await Milliseconds(200);

    // Rows start 0.1 seconds apart, or closer when there are many: 3 rows take 0.1 each, 12 rows
    // take 0.6 / 12 = 0.05.
    const float count = static_cast<float>(waiting.size()), interval = std::min(0.1f, FlySeconds / count);
    for (const auto& item : waiting) {
        const bool isFirst = item == waiting.front();
        item->RefreshItemState();
        // Only the first row moves the bar, since the profile already holds the activity of all of
        // them. The bar fills while the others follow, but for at least 0.3 seconds: 2 rows would
        // give 0.2, 12 give 0.6.
        item->Transition("Complete").Play([this, item, isFirst, fill = std::max(0.3f, interval * count)] {
            FlyActivity(item, [this, isFirst, fill] {
                if (isFirst) Need<CompTaskProgress>("TaskProgress")->ProgressIncrease(fill);
            });
        });
        co_await Seconds(interval);
    }
    // Rebuilding destroys the rows, so it waits for the last one's transition, its flight and its
    // way out, with 0.2 seconds to spare.
    co_await Seconds(waiting.back()->Transition("Complete").Duration() + FlySeconds + LeaveSeconds + 0.2f);
    RefreshTaskList();
}

// The icons pulse as they land; the last one takes the row along.
void CompTaskPanel::FlyActivity(Handle<CompTaskItem> item, Callback arrived) {
    Handle<UIObject> target = Need<CompTaskProgress>("TaskProgress")->FlyTarget();
    auto pulse = [target] {
        if (!target) return;
        // Icons land in quick succession; without this, an older pulse would go on changing the
        // same scale.
        Tween::KillAllOf(target.Life());
        Tween::FromTo<float>(target.Life(), 1, 1.2f, 0.05f, [target](float scale) {
            target->SetScale(scale);
        }).SetLoops(2, true);
    };
    auto leave = [panel = Handle<CompTaskPanel>(this), item, arrived = std::move(arrived)] {
        // arrived holds a bare pointer to the panel, so it may run only while the panel's handle
        // is alive. The row is checked on its own, as it can vanish before the panel does.
        if (panel) arrived();
        if (!item) return;
        const float rest = item->X();
        // Moves left by the row's width and 275 more: a row 600 wide at 0 ends at -875.
        Tween::FromTo<float>(item.Life(), rest, rest - item->Width() - 275, LeaveSeconds, [item](float x) {
            item->SetX(x);
        }).OnComplete([item] { item->SetVisible(false); });
    };
    IconFlyHelper::PlayIconFlyingAnim(item->ExpObj(), target,
                                      {.FlyCount = 3,
                                       .FlyTime = FlySeconds,
                                       .Midpoint = IconFlySharedConsts::ConcaveCurveMidpoint,
                                       .IsTweenToTargetSize = true,
                                       .EveryFlightEndCallBack = pulse,
                                       .LastFlightEndCallBack = leave});
}

}  // namespace Game
