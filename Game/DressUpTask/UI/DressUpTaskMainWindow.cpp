/*
 * Runs the list of styling tasks, with the chosen client beside it, and plays the progress after a
 * show. The rows are shared objects: the window changes their selection and countdown and
 * refreshes the list, and the items read them when drawn. A click on an item travels as a message
 * to the window, which selects the row and fills both panels. OnPlayButtonClick keeps the score
 * and status from before the show, and when the window is shown again ShowAgain compares them with
 * the present ones, plays what was gained and then adds new tasks.
 */
#include "Game/DressUpTask/UI/DressUpTaskMainWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/StylingResultMessages.h"
#include "Game/DressUpTask/UI/DUTaskFigure.h"
#include "Game/DressUpTask/UI/DUTaskRequirements.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(DressUpTaskMainWindow);
UI_CLASS(DUTaskItem);
UI_CLASS(DUTaskCharacterPanel);

// A row

void DUTaskItem::Constructed() {
    UIButton::Constructed();
    OnClick.Add(*this, [this] {
        // The row is looked up at the time of the click, because an item can be given another row
        // by SetData.
        if (!_row || _row->IsSelected) return;
        Messages().DispatchMessage(MessageKey::DressUpTask_TaskItemClick, _row);
    });
}

void DUTaskItem::SetData(DUTaskItemRef row) {
    // Compared before the row is moved. An unchanged row gets only its status refreshed, which
    // leaves _completedStages alone; otherwise the refresh of each second would finish
    // PlayScoreChangeAnimation's marks ahead of time.
    const bool isSame = row == _row && row->TaskData == _task;
    _row = std::move(row);
    _task = _row->TaskData;
    if (isSame)
        RefreshItemStatus();
    else
        RefreshUI();
}

void DUTaskItem::RefreshUI() {
    Need<DUTaskAvatar>("CompTaskItemBase/CompAvatar")->SetNpcAvatar(AvatarPosition::MainWindowTaskItem, *_task);
    SelectPage("TaskType", EnumName(_task->Type()));
    const DressUpTaskEntry* entry = _task->TaskEntry();
    const bool isStaged = entry && entry->IsStageGoal();
    SelectPage("GoalType", isStaged ? "StageScore" : "UniqueScore");
    auto marks = Need<UIList>("CompTaskItemBase/ListStageGoal");
    marks->ReturnAll();
    // Each mark has its own copy of the number of completed stages, so that the marks can be
    // brought up to date one by one. A task without stages has no copies and no marks.
    _completedStages.assign(isStaged ? static_cast<size_t>(entry->GoalStageCount()) : 0, _task->CompletionStage());
    for (size_t i = 0; i < _completedStages.size(); ++i) marks->AddItem();
    Need("CompTaskItemBase/TextTitle")->SetText(_task->GetTaskTitleText());
    Need("CompTaskItemBase/TextDes")->SetText(_task->GetTaskDescribeText());
    RefreshItemStatus();
    RefresCompletedStatus(false);
}

void DUTaskItem::RefreshItemStatus() {
    Need("CompNewTaskTips")->SetVisible(_task->TaskStatus < DressUpTaskStatus::Activated);
    const char* status = _row->IsSelected ? "Selected" : "Unselected";
    SelectPage("SelectedStatus", status);
    // The selected row takes no touches, which matches the test in the click handler.
    SetTouchable(!_row->IsSelected);
    auto marks = Need<UIList>("CompTaskItemBase/ListStageGoal");
    for (int i = 0; i < marks->ChildCount(); ++i) {
        // With 2 of 3 stages completed the copies are 2, 2, 2: marks 0 and 1 are finished, while
        // mark 2 fails because 2 > 2 is false.
        const bool isReached = _completedStages[static_cast<size_t>(i)] > i;
        marks->ChildAt(i).As<UIComponent>()->SelectPage("Status", isReached ? "Finished" : status);
    }
    if (_task->IsDailyTypeTask())
        Need("CompTaskItemBase/CompTime/TextTime")
            ->SetText(_row->CountDown < 0 ? "00:00" : TimeKit::GetLeftTimeText(_row->CountDown));
}

void DUTaskItem::RefresCompletedStatus(bool playShowAnim) {
    constexpr float Done = 0.6f;
    auto body = Need("CompTaskItemBase");
    auto stamp = Need<UIComponent>("CompTaskFinishedTips");
    stamp->SetVisible(_task->IsFinished());
    // With the animation the body stays bright until the stamp has landed, and the callback below
    // dims it. An unfinished task sets the alpha back to 1, as the item may have shown a finished
    // one before.
    body->SetAlpha(_task->IsFinished() && !playShowAnim ? Done : 1);
    if (_task->IsFinished())
        stamp->Transition(playShowAnim ? "Show" : "ImmediatelyShow").Play([body] { body->SetAlpha(Done); });
}

Task<> DUTaskItem::PlayScoreChangeAnimation(TempDataWithGameStart before) {
    // The stamp is played only if the show itself finished the task, not if it had been finished
    // before.
    if (before.TaskStatus < DressUpTaskStatus::Finished && _task->IsFinished()) {
        RefresCompletedStatus(true);
        PlaySound(SoundEffect::DUTaskFinished);
    }
    const int completed = _task->CompletionStage();
    // Updates one copy every 100 milliseconds. Going from 1 to 2 of 3 stages, the first step gives
    // 2, 1, 1 and changes nothing to see; the second gives 2, 2, 1 and lights the second mark.
    for (int& stage : _completedStages) {
        co_await Milliseconds(100);
        stage = completed;
        RefreshItemStatus();
    }
}

// The client

Task<> DUTaskCharacterPanel::SetData(std::shared_ptr<DressUpTaskData> task) {
    // Clicking through the rows can leave several figures loading at once. Only the latest request
    // may hide the loading sign, so an earlier one that ends late doesn't take it away too soon.
    const int request = ++_request;
    const DressUpDailyTaskData* daily = task->AsDressUpDailyTaskData();
    const DressUpTaskEntry* entry = task->TaskEntry();
    const DressUpTaskNpcEntry* client = daily ? daily->NpcEntry() : nullptr;
    SetVisible(true);
    // The name comes from the daily task's client, else from the task's entry, and stays empty if
    // there is neither.
    Need("TextNpcName")->SetText(client ? client->Name : entry ? entry->RoleName() : "");
    Need("CompLoading")->SetVisible(true);
    TouchHold hold;
    co_await DUTaskFigure::PutClient(*task, Need<UIGraph>("GraphCharater"), 112);
    if (request == _request) Need("CompLoading")->SetVisible(false);
}

// The window

Task<> DressUpTaskMainWindow::Initialize(DressUpTaskMainWindowData data) {
    _data = std::move(data);
    _profile = Profile<DressUpTaskProfile>();
    _profile->UpdateTaskNewStatusToNotActiveStatus();
    Messages().RegisterMessage(MessageKey::DressUpTask_TaskItemClick, *this,
                               [this](const DUTaskItemRef& row) { OnTaskItemButtonClick(row); });
    Messages().RegisterMessage(MessageKey::DressUpTask_PlayButtonClick, *this,
                               [this](const DUTaskItemRef& row) { OnPlayButtonClick(row).Detach(); });

    auto panel = Content()->Need<UIComponent>("CompTaskPanel");
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    _list = panel->Need<UIList>("CompLeft/ListTaskItem");
    _rightPanel = panel->Need<DUTaskRightPanel>("CompRight");
    _characterPanel = panel->Need<DUTaskCharacterPanel>("CompCharater");
    OnTouchBegin.Add(*this, [this] { _rightPanel->OnTouchBeginHandler(); });
    // Fills _dailyRow and selects a row, so the list and both panels have to be looked up before,
    // and the countdown can only be set after it.
    InitTaskItemGlist();
    // The countdown is wanted before the window is visible, so this call ignores visibility; those
    // of the timer don't.
    RefreshDailyTaskCountDownDisplay(true);
    Timer::Register(1, [this] { RefreshDailyTaskCountDownDisplay(false); },
                    {.IsLooped = true, .UsesRealTime = true, .LinkedObject = *this});
    BGMSwitcher::FadeIn(Bgm::DressUpTask, 3);
    return {};
}

void DressUpTaskMainWindow::CheckScreenAdaptation() {
    const float width = Content()->Width();
    Content()->Need("CompTaskPanel")->SetScale(width >= 2600 ? 1 : width >= 2300 ? 0.9f : 0.8f);
}

void DressUpTaskMainWindow::InitTaskItemGlist() {
    auto add = [this](std::shared_ptr<DressUpTaskData> task) {
        return _rows.emplace_back(std::make_shared<DUTaskItemData>(DUTaskItemData{std::move(task)}));
    };
    // Only the first daily task gets a row, and that row is remembered for the countdown.
    if (!_profile->DailyTasks.empty()) _dailyRow = add(_profile->DailyTasks.front());
    for (const auto& task : _profile->SystemTasks)
        if (task->TaskEntry()) add(task);
    // Tasks of equal sort value keep the order in which they were added, the daily one ahead of
    // the system tasks.
    std::ranges::stable_sort(_rows, {}, [](const DUTaskItemRef& row) { return row->TaskData->SortValue(); });
    // The wish is taken out of the data, so it counts once.
    if (auto first = std::exchange(_data.DefaultSelectedTask, nullptr)) {
        auto found = std::ranges::find(_rows, first->Id, [](const DUTaskItemRef& row) { return row->TaskData->Id; });
        if (found != _rows.end()) {
            (*found)->ForcePlayLookOverAnim = _data.IsFirstLookOver;
            // Brings the wanted row to the front and shifts those before it by one: A B C D with C
            // wanted becomes C A B D.
            std::rotate(_rows.begin(), found, found + 1);
        }
    }
    _list->SetRenderer([this](int index, const Handle<UIObject>& item) {
        item.As<DUTaskItem>()->SetData(_rows[static_cast<size_t>(index)]);
    });
    _list->MakeVirtual();
    _list->SetCount(static_cast<int>(_rows.size()));
    // The first row is selected as if it had been clicked, which also fills the two panels.
    if (!_rows.empty()) OnTaskItemButtonClick(_rows.front());
}

// Gives -1 when no row is selected; callers test for that before they use it as an index.
int DressUpTaskMainWindow::SelectedIndex() const {
    auto found = std::ranges::find(_rows, true, [](const DUTaskItemRef& row) { return row->IsSelected; });
    return found == _rows.end() ? -1 : static_cast<int>(found - _rows.begin());
}
// Looks only through the items the list holds at the moment, so a row that is out of view gives
// null.
Handle<DUTaskItem> DressUpTaskMainWindow::ItemOf(const DUTaskItemRef& row) const {
    for (const auto& item : _list->ChildrenOf<DUTaskItem>())
        if (item->ItemData() == row) return item;
    return nullptr;
}

void DressUpTaskMainWindow::OnTaskItemButtonClick(const DUTaskItemRef& row) {
    // Clears the old selection before setting the new one, so one row at most is selected and
    // choosing the same row again works too.
    if (int before = SelectedIndex(); before >= 0) _rows[static_cast<size_t>(before)]->IsSelected = false;
    row->IsSelected = true;
    _characterPanel->SetData(row->TaskData).Detach();
    _rightPanel->SetData(row);
    _list->Refresh();  // a look at the task may have begun it
}

void DressUpTaskMainWindow::RefreshDailyTaskCountDownDisplay(bool ignoreVisible) {
    if (!_dailyRow || (!ignoreVisible && !IsVisible())) return;
    // Never below 0, so a reset time that has passed shows as no time left until the profile has a
    // new one.
    _dailyRow->CountDown =
        std::max(0, static_cast<int>(TimeKit::GetTimeSpanByDate(_profile->DailyTaskNextResetDateTime())));
    _list->Refresh();
}

// Takes the row by value, since the coroutine waits for the wardrobe window and a reference might
// not last that long.
Task<> DressUpTaskMainWindow::OnPlayButtonClick(DUTaskItemRef row) {
    const std::shared_ptr<DressUpTaskData> task = row->TaskData;
    // Score and status from before the show, for CheckPlayWinAnimation to compare with. A further
    // start replaces them.
    _gameStart = std::make_unique<TempDataWithGameStart>(task->Score, task->TaskStatus);
    _isNeedReleasePackage = true;
    co_await Windows().Open<DressUpTaskWardrobeWindow>({task});
    if (task->IsSystemTypeTask()) Messages().DispatchMessage(MessageKey::DressUpTask_SystemTaskStart, task->Id);
}

// After a show

void DressUpTaskMainWindow::OnShown() {
    Window::OnShown();
    ShowAgain().Detach();
}
Task<> DressUpTaskMainWindow::ShowAgain() {
    // The first showing has nothing to catch up on and goes straight to the guide.
    if (!std::exchange(_isFirstShow, false)) {
        co_await CheckPlayWinAnimation();
        co_await _rightPanel->CheckShowDialogueItem();
        // Comes last because it selects a new row, while the win animation looks for the played
        // task through the selection.
        CheckShowNewTask();
    }
    GuideManager::Instance().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"DressUpTaskMainWindow"});
}

Task<> DressUpTaskMainWindow::CheckPlayWinAnimation() {
    const int index = SelectedIndex();
    if (index < 0 || !_gameStart) co_return;
    const DUTaskItemRef row = _rows[static_cast<size_t>(index)];
    // Without a better score nothing is played. The row is held by its own pointer, so it outlasts
    // changes to _rows.
    if (_gameStart->Score >= row->TaskData->Score) co_return;
    Handle<DUTaskItem> item = ItemOf(row);
    if (!item) {
        Logger::Error("The row of the styling task is out of view");
        // Scrolling and refreshing should give the row an item; if there is still none, the
        // animation is left out and _gameStart is kept.
        _list->ScrollToItem(index);
        OnTaskItemButtonClick(row);
        _list->Refresh();
        item = ItemOf(row);
        if (!item) co_return;
    }
    TouchHold hold;
    // Taken out before the first wait, so that another showing during the animation doesn't play
    // it again.
    const TempDataWithGameStart before = *std::exchange(_gameStart, nullptr);
    co_await Milliseconds(300);
    Task<> marks = item->PlayScoreChangeAnimation(before);
    co_await _rightPanel->PlayScoreChangeAnimation(before);
    // Both animations must have ended before this returns, as ShowAgain goes on to the dialogue.
    co_await marks;
    co_await Milliseconds(300);
}

void DressUpTaskMainWindow::CheckShowNewTask() {
    std::vector<DUTaskItemRef> fresh;
    for (const auto& task : _profile->SystemTasks)
        if (task->TaskStatus == DressUpTaskStatus::New && task->TaskEntry() &&
            std::ranges::find(_rows, task, &DUTaskItemData::TaskData) == _rows.end())
            fresh.push_back(std::make_shared<DUTaskItemData>(DUTaskItemData{task}));
    if (fresh.empty()) return;
    const int selected = SelectedIndex();
    // New rows go right below the selected one, or to the end if none is selected: with row 2
    // selected they start at 3.
    const int place = selected < 0 ? static_cast<int>(_rows.size()) : selected + 1;
    _rows.insert(_rows.begin() + place, fresh.begin(), fresh.end());
    // Has to wait until the search above is done, because that search goes by the status.
    _profile->UpdateTaskNewStatusToNotActiveStatus();
    // The list must know the larger count before it can scroll to the new place.
    _list->SetCount(static_cast<int>(_rows.size()));
    _list->ScrollToItem(place, true);
    OnTaskItemButtonClick(fresh.front());
    RefreshDailyTaskCountDownDisplay(false);
}

void DressUpTaskMainWindow::CloseWindow() {
    _rightPanel->OnWindowCloseHandler();
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
    Close();
    // _profile is still used after Close(), so closing must not destroy the window before this
    // function returns. The message goes out last, when the profile has dealt with the closing.
    _profile->MainWindowOnCloseHandler();
    Messages().DispatchMessage(MessageKey::DressUpTask_MainWindowOnClose);
}

void DressUpTaskMainWindow::OnDispose() {
    Window::OnDispose();
    // Set by OnPlayButtonClick, so a window from which no show was started releases nothing. The
    // release is detached, as the window can't wait for it while being disposed.
    if (_isNeedReleasePackage) IconLoadHelper::ReleasePackage(IconLoadHelper::DressUpIconPath).Detach();
}

}  // namespace Game
