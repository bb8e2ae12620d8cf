#include "Game/Activity/Puzzle/PuzzleTaskWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Puzzle/PuzzleActivityMainWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Activity/Puzzle/PuzzleBoard.h"
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PuzzleTaskWindow);
UI_CLASS(PuzzleHelpWindow);

enum class TaskPage { OnGoing, Claimed, Claimable, Message };

static void Turn(const Handle<UIComponent>& page, TaskPage to) {
    page->SelectPage("TaskCtr", static_cast<int>(to));
}

Task<> PuzzleTaskWindow::Initialize(PuzzleTaskWindowParams params) {
    _profile = Profile<PuzzleActivityProfile>();
    _taskItem = params.TaskItem;
    _page = Content()->Need<UIComponent>("Page");
    _taskProgress = _page->Need<UIProgressBar>("TaskProgress");
    CloseWith(_page->Need<UIButton>("BtnClose"));
    if (_taskItem)
        InitUI();
    else if (params.TaskMessageItem)
        InitMessageUI(*params.TaskMessageItem);
    return {};
}

void PuzzleTaskWindow::InitUI() {
    const auto& table = Config<PuzzleTaskConfig>();
    _page->Need("PuzzleTaskTitle")
        ->SetText(StringUtils::GetLocalizedString("PUZZLE_ACTIVITY_TASKS_22", _taskItem->PuzzleIndex));
    std::string conditions;
    if (const PuzzleTaskEntry* row = table.QueryById(_taskItem->Id))
        for (const auto& condition : row->TaskConditions)
            conditions += (conditions.empty() ? "" : "\n") +
                          StringUtils::GetLocalizedString(condition.DesTextId, condition.CompleteParam);
    _page->Need("TextIntroduce")->SetText(conditions);
    _taskProgress->SetMax(_profile->GetTargetProgress(_taskItem));
    _taskProgress->SetValue(_profile->CalculateTaskProgress(_taskItem, true));
    SetRewardList(table.RewardsOf(_taskItem->Id));

    Handle<UIObject> go = _page->Need("BtnGo");
    go->OnClick.Set(*this, [this] { ToDoTask(); });
    const bool isPlaceless = _taskItem->CheckTaskType(PuzzleTaskType::AccumulatedLogin) ||
                             _taskItem->CheckTaskType(PuzzleTaskType::WatchAds);
    if (isPlaceless) {  // its page decides whether it is visible
        go->SetAlpha(0);
        go->SetTouchable(false);
    }
    _page->Need("BtnClaim")->OnClick.Set(*this, [this] { ClaimBtnOnClick().Detach(); });
    if (_taskItem->State == TaskState::Receivable) Turn(_page, TaskPage::Claimable);
    if (_taskItem->State == TaskState::Received) {
        Turn(_page, TaskPage::Claimed);
        _page->Need("PropList")->SetGreyed(true);
        _page->Need("CompComplate")->SetAlpha(1);
    }
}

void PuzzleTaskWindow::InitMessageUI(const TaskMessage& message) {
    Turn(_page, TaskPage::Message);
    _page->Need("PuzzleTaskTitle")->SetText(message.TitleText);
    _page->Need("TextIntroduce")->SetText(message.IntroduceText);
    _taskProgress->SetMax(message.MaxProgress);
    _taskProgress->SetValue(message.NowProgress);
    SetRewardList(message.MessageRewards);
}

void PuzzleTaskWindow::SetRewardList(const std::vector<Reward>& rewards) {
    auto list = _page->Need<UIList>("PropList");
    list->ReturnAll();
    for (const Reward& reward : RewardHelper::CheckRewards(rewards)) {
        auto cell = list->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("TextNum"));
        icon->SetData(reward,
                      "[color=#f7fb70,#ffd923]x" + std::to_string(RewardHelper::GetDisplayAmount(reward)) + "[/color]")
            .Detach();
    }
}

void PuzzleTaskWindow::OnShown() {
    UIWindowView::OnShown();
    if (_taskItem) ShowProgressAnim().Detach();
}

Task<> PuzzleTaskWindow::ShowProgressAnim() {
    const int now = _profile->CalculateTaskProgress(_taskItem, false);
    if (static_cast<int>(_taskProgress->Value()) == now) co_return;
    TouchHold hold;
    co_await _taskProgress->TweenTo(now, 0.3f).WaitForEnd();
    _profile->SetTaskLastProgress(_taskItem);
    if (_taskItem->State == TaskState::Receivable) Turn(_page, TaskPage::Claimable);
}

Task<> PuzzleTaskWindow::ClaimBtnOnClick() {
    if (_taskItem->State != TaskState::Receivable) co_return;
    Granted reward = _profile->ClaimTask(_taskItem, PuzzleActivityMainWindow::ClassViewName);
    {
        TouchHold hold;
        Turn(_page, TaskPage::Claimed);
        co_await _page->Transition("ShowComplateTag").PlayToEnd();
        _page->Need("PropList")->SetGreyed(true);
    }
    if (!reward.IsEmpty()) co_await RewardHelper::Show(std::move(reward));
}

void PuzzleTaskWindow::ToDoTask() {
    const PuzzleTaskType type =
        _taskItem->TaskItems.empty() ? PuzzleTaskType::Invalid : _taskItem->TaskItems.front().TaskType;
    Close();
    Messages().DispatchMessage(MessageKey::Puzzle_ToDoTasks);
    PuzzleActivityProfile::ToDoTask(type);
}

void PuzzleTaskWindow::CloseWindow() {
    if (IsClosing()) return;
    Close();
    if (_taskItem) Messages().DispatchMessage(MessageKey::Puzzle_CloseTaskWindow, _taskItem);
}

Task<> PuzzleHelpWindow::Initialize() {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    Content()->OnClick.Set(*this, [this] { CloseWindow(); });
    return {};
}

}  // namespace Game
