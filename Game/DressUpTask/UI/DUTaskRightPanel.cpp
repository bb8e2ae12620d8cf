/*
 * Builds the talk of the selected task as a list of lines and reveals those that may be shown.
 * SetData resets the panel, notes a first look, collects the lines and starts
 * CheckShowDialogueItem, which can be called again after a success to add the closing lines. For
 * these to appear slowly, PlayScoreChangeAnimation has to be called first, as it notes the first
 * pass. Panel, lines and info content share one row, and the coroutines compare it with the row
 * they began with to notice that another task was selected while they waited.
 */
#include "Game/DressUpTask/UI/DUTaskRightPanel.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/BasicInformation/BasicInformationController.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/UI/DUTaskRequirements.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(DUTaskDialogueItem);
UI_CLASS(DUTaskFirstPassRewardItem);
UI_CLASS(DUTaskGoalStageItemAtTaskInfo);
UI_CLASS(DUTaskInfoContent);
UI_CLASS(DUTaskRightPanel);

// Null for a reward that isn't a skin; such a reward can't be tapped for a closer look.
static const SkinEntry* AsSkin(const Reward& reward) {
    return dynamic_cast<const SkinEntry*>(reward.ItemEntry());
}

// A line of the talk

void DUTaskDialogueItem::Constructed() {
    UIComponent::Constructed();
    Need("BtnDialoguePlay")->OnClick.Add(*this, [this] { AutoPlayDialogue(); });
}
void DUTaskDialogueItem::SetData(const DialogueText& line, DUTaskItemRef row) {
    _line = line;
    _row = std::move(row);
    const DressUpTaskData& task = *_row->TaskData;
    Need<DUTaskAvatar>("CompAvatar")->SetNpcAvatar(AvatarPosition::MainWindowDialogue, task);
    SelectPage("DialogueType", EnumName(_line.Type));
    // For the other types the page chosen above is enough, as the text isn't something to read; a
    // video keeps its story number there.
    if (_line.Type != DialogueType::Text) return;
    // Only the first style is named, and only a daily text receives it, after the player's name.
    const std::vector<SkinStyle> styles = task.Styles();
    const std::string style = styles.empty() ? "" : DressUpTaskHelper::GetStyleLanguage(styles.front());
    Need("TextDialogue")
        ->SetText(task.IsDailyTypeTask() ? StringUtils::GetLocalizedString(
                                               _line.Text, BasicInformationController::PlayerNameInSentence(), style)
                                         : StringUtils::GetLocalizedString(_line.Text));
}
// Called by the play button and by the panel. A task whose opening holds a story is still
// NotActive at this point and becomes Activated here. A video's text is read as a number: "1203"
// plays story 1203, and a text that is no number plays nothing.
void DUTaskDialogueItem::AutoPlayDialogue() {
    DressUpTaskData& task = *_row->TaskData;
    if (task.TaskStatus == DressUpTaskStatus::NotActive) task.UpdateTaskStatus(DressUpTaskStatus::Activated);
    if (_line.Type != DialogueType::Video) return;
    if (std::optional<int> story = ReadInt(_line.Text)) DialogueManager::Instance()->PlayDialogue(*story);
}

// What she wants and pays

Task<> DUTaskFirstPassRewardItem::SetData(Game::Reward reward,
                                          std::function<void(Handle<DUTaskFirstPassRewardItem>)> onClick) {
    // Stored first, because the touch state, the icon and the later tap all read the field. The
    // click handler must not be empty: it is called unchecked.
    _reward = std::move(reward);
    SetTouchable(AsSkin(_reward));
    OnClick.Set(*this, [this, onClick] { onClick(this); });
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("TextNum"));
    return icon->SetData(_reward);
}

// Stages count from 1. The task must have an entry, which ShowGoals makes sure of before it adds
// these items.
void DUTaskGoalStageItemAtTaskInfo::SetData(DUTaskItemRef row, int stage) {
    _row = std::move(row);
    _stage = stage;
    const DressUpTaskEntry& entry = *_row->TaskData->TaskEntry();
    Need("TextTargetScore")->SetText(std::to_string(entry.QueryGoalValueByStage(stage)));
    auto rewards = Need<UIList>("ListReward");
    rewards->ReturnAll();
    for (const Reward& reward : entry.QueryGoalRewardByStage(stage)) {
        auto item = rewards->AddItem().As<UIComponent>();
        for (const char* loader : {"LoaderIconShadow", "LoaderIcon"}) item->Need(loader)->SetIcon(reward.ImageUrl());
    }
    UpdateFinishedStatus();
}
void DUTaskGoalStageItemAtTaskInfo::UpdateFinishedStatus() {
    // With a completion stage of 2, stages 1 and 2 count as reached and hide their rewards, while
    // stage 3 still shows its own.
    const bool isReached = _row->TaskData->CompletionStage() >= _stage;
    SelectPage("FinishedStatus", isReached ? "True" : "False");
    Need("ListReward")->SetVisible(!isReached);
}

void DUTaskInfoContent::Constructed() {
    UIComponent::Constructed();
    // The row is read at the moment of the tap, so the message carries the task shown then.
    Need("BtnPlay")->OnClick.Add(*this,
                                 [this] { Messages().DispatchMessage(MessageKey::DressUpTask_PlayButtonClick, _row); });
}
Handle<DUTaskSkinRewardInfo> DUTaskInfoContent::Tip() const {
    return Need<DUTaskSkinRewardInfo>("CompSkinRewardInfo");
}
void DUTaskInfoContent::OnTouchBeginHandler() {
    Tip()->Hide();
}
void DUTaskInfoContent::OnWindowCloseHandler() {
    Tip()->ImmediatelyHide();
}
void DUTaskInfoContent::SetData(DUTaskItemRef row) {
    _row = std::move(row);
    RefreshUI();
}

void DUTaskInfoContent::ShowBestScore(int score) {
    Need("TextBestScore")->SetText(StringUtils::GetLocalizedString("LEVEL_YOUR_BEST", score));
}

void DUTaskInfoContent::RefreshUI() {
    const DressUpTaskData& task = *_row->TaskData;
    const DressUpDailyTaskData* daily = task.AsDressUpDailyTaskData();
    const DressUpTaskEntry* entry = task.TaskEntry();
    SelectPage("TaskType", EnumName(task.Type()));
    ShowBestScore(task.Score);
    Need("TextTaskTitle")->SetText(task.GetTaskTitleText());
    // A daily task may lack its client and then names nobody. Any other task must have an entry,
    // which is used here and below without a check.
    const std::string opponent = daily ? (daily->NpcEntry() ? daily->NpcEntry()->Name : "") : entry->RoleName();
    Need("TextPKTips")
        ->SetText(task.IsPKTask() ? StringUtils::GetLocalizedString("DRESSUP_BEAT_OPPONENT", opponent) : "");
    Need<DUTaskPreferenceStyleContent>("CompPreferenceStyle")->SetData(task.Styles(), task.Labels());
    Need<DUTaskMandatoryPartsContent>("CompMandatoryParts")->SetData(task.Parts(), DUTaskWindowType::Main);
    ShowGoals();
    // Not waited for: the rewards may appear after the rest, once their icons are loaded.
    SetFirstPassRewardUI(daily ? daily->FirstPassRewards : entry->FirstPassRewards).Detach();
    // The closer look may still belong to a reward of the task shown before.
    Tip()->ImmediatelyHide();
}

void DUTaskInfoContent::ShowGoals() {
    const DressUpTaskData& task = *_row->TaskData;
    const DressUpDailyTaskData* daily = task.AsDressUpDailyTaskData();
    const DressUpTaskEntry* entry = task.TaskEntry();
    const bool isStaged = entry && entry->IsStageGoal();
    const char* page = isStaged ? "StageScore" : "UniqueScore";
    SelectPage("GoalType", page);
    Need<UIComponent>("CompFirstPassRewards")->SelectPage("GoalType", page);
    auto stages = Need<UIList>("CompStageGoal/ListGoalTarget");
    // Emptied before the branch, so that a task with a single goal keeps no stages of the previous
    // one.
    stages->ReturnAll();
    if (!isStaged) {
        Need("CompTargetScore/TextScore")->SetText(std::to_string(daily ? daily->GoalValue : entry->MaxGoalScore()));
        return;
    }
    for (int stage = 1; stage <= entry->GoalStageCount(); ++stage)
        stages->AddItem().As<DUTaskGoalStageItemAtTaskInfo>()->SetData(_row, stage);
    Need("CompStageGoal/CompTargetScore/TextScore")->SetText(std::to_string(entry->GoalValue.front()));
}

// The rewards are taken by value, since the coroutine still needs them after the wait, when the
// caller's list may be gone.
Task<> DUTaskInfoContent::SetFirstPassRewardUI(std::vector<Reward> rewards) {
    auto panel = Need<UIComponent>("CompFirstPassRewards");
    panel->SetVisible(!rewards.empty());
    if (rewards.empty()) co_return;
    auto list = panel->Need<UIList>("ListReward");
    list->ReturnAll();
    DUTaskItemRef row = _row;
    {
        // The hold ends with this block, before the rewards are added.
        TouchHold hold;
        std::vector<int> ids;
        for (const Reward& reward : rewards) ids.push_back(reward.Id);
        co_await IconLoadHelper::LoadPackage(ids);
    }
    if (row != _row) co_return;  // another task is shown by now
    // Cleared again after the wait: two refreshes of the same row both pass the check above, and
    // without this the rewards would be listed twice.
    list->ReturnAll();
    for (const Reward& reward : rewards)
        list->AddItem()
            .As<DUTaskFirstPassRewardItem>()
            ->SetData(reward,
                      [this](Handle<DUTaskFirstPassRewardItem> item) { Tip()->Show(AsSkin(item->Reward()), item); })
            .Detach();
    const size_t count = rewards.size();
    // Up to three rewards get a gap of 5, exactly four are drawn together with -20, and five or
    // more get -5.
    list->SetGaps({count < 4 ? 5.0f : count == 4 ? -20.0f : -5.0f, list->Gaps().Y});
    // Comes after the items are added, because dragging depends on their count.
    ShowReceived(_row->TaskData->IsPassed());
}

void DUTaskInfoContent::ShowReceived(bool isReceived) {
    auto panel = Need<UIComponent>("CompFirstPassRewards");
    auto list = panel->Need<UIList>("ListReward");
    list->SetTouchable(!isReceived);
    // Three rewards or fewer don't need dragging, and received ones can be neither dragged nor
    // tapped.
    if (list->Scroll()) list->Scroll()->SetDraggable(!isReceived && list->Count() > 3);
    for (const char* mark : {"CompReceivedRewardTips", "ImageReceived"}) panel->Need(mark)->SetVisible(isReceived);
}

Task<> DUTaskInfoContent::PlayScoreChangeAnimation(TempDataWithGameStart before) {
    const DressUpTaskData& task = *_row->TaskData;
    // Relies on the order of the status values: the mark is played only when the task has moved
    // from Activated or below to above it.
    if (before.TaskStatus <= DressUpTaskStatus::Activated && task.TaskStatus > DressUpTaskStatus::Activated) {
        ShowReceived(true);
        Need<UIComponent>("CompFirstPassRewards/CompReceivedRewardTips")->Transition("Show").Play();
    }
    Tween count;
    // Runs alongside the stage updates below. From 1200 to 1500 it shows about 1350 after 0.15
    // seconds; the cast drops fractions, so the exact score is set at the end.
    if (before.Score < task.Score)
        count = Tween::FromTo<float>(*this, static_cast<float>(before.Score), static_cast<float>(task.Score), 0.3f,
                                     [this](float score) { ShowBestScore(static_cast<int>(score)); })
                    .SetEase(Ease::Linear)
                    .OnComplete([this, score = task.Score] { ShowBestScore(score); });
    for (const auto& stage :
         Need<UIList>("CompStageGoal/ListGoalTarget")->ChildrenOf<DUTaskGoalStageItemAtTaskInfo>()) {
        co_await Milliseconds(100);
        // The item may be gone after the wait, hence the check.
        if (stage) stage->UpdateFinishedStatus();
    }
    co_await count.WaitForEnd();
}

// The talk

void DUTaskRightPanel::SetData(DUTaskItemRef row) {
    _row = std::move(row);
    // Reset before UpdateTaskStatus, which sets the first of these flags again for a task not yet
    // active.
    _isFirstLookOverTask = _isFirstPass = false;
    // Taken and cleared in one step, so the slow showing is forced once and not at the next
    // selection of this row.
    _isForcePlayLookOverAnim = std::exchange(_row->ForcePlayLookOverAnim, false);
    Need<UIList>("ListDialogue")->ReturnAll();
    _taskInfoContent = nullptr;
    UpdateTaskStatus();
    InitDatas();
    CheckShowDialogueItem().Detach();
}

void DUTaskRightPanel::UpdateTaskStatus() {
    DressUpTaskData& task = *_row->TaskData;
    if (task.TaskStatus != DressUpTaskStatus::NotActive) return;
    // Noted before the status changes below, since afterwards nothing would tell that this is the
    // first look.
    _isFirstLookOverTask = true;
    const DressUpTaskEntry* entry = task.TaskEntry();
    // A story that opens the task comes first.
    if (!entry || std::ranges::find(entry->StartDialogueTexts, DialogueType::Video, &DialogueText::Type) ==
                      entry->StartDialogueTexts.end())
        task.UpdateTaskStatus(DressUpTaskStatus::Activated);
}

void DUTaskRightPanel::InitDatas() {
    _lines.clear();
    auto name = Need("TextNpcName");
    if (const DressUpDailyTaskData* daily = _row->TaskData->AsDressUpDailyTaskData()) {
        name->SetText(daily->NpcEntry() ? daily->NpcEntry()->Name : "");
        // The index is kept within 1 to 10: 0 leads to the key ending in 1, and 14 to the one
        // ending in 10.
        _dailyLine.Text = daily->IsDailyPKTask()
                              ? Format("DRESSUP_TASK_DAILY_PK_NPC_TEXT_{0}", std::clamp(daily->NpcTalkKeyIndex, 1, 10))
                              : "DRESSUP_DAILY_TASK_TEXT_1";
        // Lines hold pointers, not copies. The daily text is therefore a member, which lives as
        // long as the lines; the empty second line is the task info.
        _lines = {{&_dailyLine}, {}};
        return;
    }
    const DressUpTaskEntry* entry = _row->TaskData->TaskEntry();
    if (!entry) return;
    name->SetText(entry->RoleName());
    for (const DialogueText& line : entry->StartDialogueTexts) _lines.push_back({&line});
    // Without a text, this places the task info between the opening and the closing lines.
    _lines.push_back({});
    for (const DialogueText& line : entry->EndDialogueTexts) _lines.push_back({&line, false});
}

// Opening lines come slowly on a first look or when forced, closing lines only after a first pass.
// When a task passed long ago is selected, they all appear at once.
bool DUTaskRightPanel::IsNeedPlayShowAnimation() const {
    auto waits = [this](bool isFirstPart) {
        return std::ranges::any_of(_lines, [&](const DialogueItemData& line) {
            return line.IsFirstPart == isFirstPart && !line.IsShowing && line.IsCanShow(*_row->TaskData);
        });
    };
    return ((_isForcePlayLookOverAnim || _isFirstLookOverTask) && waits(true)) || (_isFirstPass && waits(false));
}

// A forced slow showing isn't enough to start a story; it takes a real first look or first pass.
// Otherwise the play button is left for it.
bool DUTaskRightPanel::PlaysByItself(const DialogueItemData& line) const {
    return line.DialogueText && line.DialogueText->Type == DialogueType::Video &&
           (line.IsFirstPart ? _isFirstLookOverTask : _isFirstPass);
}

void DUTaskRightPanel::AddItem(DialogueItemData& line) {
    auto list = Need<UIList>("ListDialogue");
    // Keeps later calls from adding the line twice; InitDatas starts over with fresh lines.
    line.IsShowing = true;
    if (line.DialogueText) {
        _lastLine = list->AddItem("ui://DressUpTaskMainPackage/CompDialogueItem").As<DUTaskDialogueItem>();
        _lastLine->SetData(*line.DialogueText, _row);
    } else {
        _taskInfoContent = list->AddItem("ui://DressUpTaskMainPackage/CompTaskInfoContent").As<DUTaskInfoContent>();
        _taskInfoContent->SetData(_row);
    }
}

Task<> DUTaskRightPanel::CheckShowDialogueItem() {
    const DUTaskItemRef row = _row;
    if (!row) co_return;
    auto list = Need<UIList>("ListDialogue");
    auto isNext = [&](const DialogueItemData& line) { return !line.IsShowing && line.IsCanShow(*row->TaskData); };
    if (std::ranges::any_of(_lines, isNext)) {
        TouchHold hold;
        // Decided once, before any line is added, because each added line counts as showing and
        // would change the answer.
        const bool isAnimated = IsNeedPlayShowAnimation();
        if (isAnimated) co_await Milliseconds(_isForcePlayLookOverAnim ? 350 : 150);
        // SetData may replace _lines during a wait, so the row is compared before the index is
        // used.
        for (size_t i = 0; row == _row && i < _lines.size(); ++i) {
            if (!isNext(_lines[i])) continue;
            AddItem(_lines[i]);
            if (!isAnimated) continue;
            list->EnsureBounds();
            list->ScrollToItem(list->ChildCount() - 1);
            co_await Milliseconds(100);
            // Checked before _lines is read again, as it may belong to another task by now.
            if (row != _row) co_return;
            if (!PlaysByItself(_lines[i])) continue;
            Handle<DUTaskDialogueItem> story = _lastLine;
            co_await Milliseconds(200);
            if (story && row == _row) story->AutoPlayDialogue();
            // Released before waiting for the story, so the hold doesn't last through it.
            hold.Release();
            co_await While([] { return DialogueManager::Instance()->InDialogue(); });
            // Goes on with the lines after the story, which itself counts as showing and isn't
            // repeated. Each round adds at least one line, so this ends, and the last round checks
            // the guides.
            if (row == _row) co_await CheckShowDialogueItem();
            co_return;
        }
        if (row != _row) co_return;
        if (isAnimated) {
            co_await Milliseconds(300);
        } else {
            list->EnsureBounds();
            // Without animation the view starts at the first line; with it, the view has followed
            // each new line to the bottom.
            if (list->ChildCount() > 0) list->ScrollToItem(0, false, true);
        }
    }
    if (row == _row) CheckGuideTriggers();
}

// A system PK task sends two conditions, the general one and then its own id; other tasks send
// only the id.
void DUTaskRightPanel::CheckGuideTriggers() const {
    GuideManager& guide = GuideManager::Instance();
    if (_row->TaskData->IsSystemPKTask())
        guide.CheckGuideTrigger<TriggerGuideType::CustomCondition>({"DressUpTask_PKType"});
    guide.CheckGuideTrigger<TriggerGuideType::CustomCondition>({std::to_string(_row->TaskData->Id)});
}

Task<> DUTaskRightPanel::PlayScoreChangeAnimation(TempDataWithGameStart before) {
    // Set as soon as this is called, not when the returned task is awaited, so a following
    // CheckShowDialogueItem already sees it.
    if (before.TaskStatus < DressUpTaskStatus::Pass && _row->TaskData->IsPassed()) _isFirstPass = true;
    return _taskInfoContent ? _taskInfoContent->PlayScoreChangeAnimation(before) : Task<>();
}
void DUTaskRightPanel::OnTouchBeginHandler() {
    if (_taskInfoContent) _taskInfoContent->OnTouchBeginHandler();
}
void DUTaskRightPanel::OnWindowCloseHandler() {
    if (_taskInfoContent) _taskInfoContent->OnWindowCloseHandler();
}

}  // namespace Game
