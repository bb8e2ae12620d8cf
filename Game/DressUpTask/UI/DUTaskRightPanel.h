// The right side of the list of styling tasks: the client speaks, then comes what she wants and pays, and after the
// first success her thanks. What is new appears line by line. A line may be a story, which then plays by itself.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/DressUpTask/DressUpTaskData.h"

namespace Game {

class DUTaskSkinRewardInfo;

// A task's score and status when it was started: what has changed is animated.
struct TempDataWithGameStart {
    int Score = 0;
    DressUpTaskStatus TaskStatus = DressUpTaskStatus::New;
};

// A row of the list. Rows, panels and the save share the task.
struct DUTaskItemData {
    std::shared_ptr<DressUpTaskData> TaskData;
    bool IsSelected = false;
    int CountDown = -1;                  // seconds; -1: not known yet
    bool ForcePlayLookOverAnim = false;  // once: her words come slowly, as at a first meeting
};
using DUTaskItemRef = std::shared_ptr<DUTaskItemData>;

// A line of the talk; without a text it stands for what she wants.
struct DialogueItemData {
    const Game::DialogueText* DialogueText = nullptr;
    bool IsFirstPart = true;  // before the task; the rest is said after the first success
    bool IsShowing = false;
    bool IsCanShow(const DressUpTaskData& task) const { return IsFirstPart || task.IsPassed(); }
};

class DUTaskDialogueItem : public UIComponent {
public:
    void SetData(const DialogueText& line, DUTaskItemRef row);
    void AutoPlayDialogue();

protected:
    void Constructed() override;

private:
    DialogueText _line;
    DUTaskItemRef _row;
};

class DUTaskFirstPassRewardItem : public UIButton {
public:
    Task<> SetData(Game::Reward reward, std::function<void(Handle<DUTaskFirstPassRewardItem>)> onClick);
    const Game::Reward& Reward() const { return _reward; }

private:
    Game::Reward _reward;
};

class DUTaskGoalStageItemAtTaskInfo : public UIComponent {
public:
    void SetData(DUTaskItemRef row, int stage);
    void UpdateFinishedStatus();

private:
    DUTaskItemRef _row;
    int _stage = 0;
};

class DUTaskInfoContent : public UIComponent {
public:
    void SetData(DUTaskItemRef row);
    void RefreshUI();
    Task<> PlayScoreChangeAnimation(TempDataWithGameStart before);
    void OnTouchBeginHandler();
    void OnWindowCloseHandler();

protected:
    void Constructed() override;

private:
    void ShowBestScore(int score);
    void ShowGoals();
    Task<> SetFirstPassRewardUI(std::vector<Reward> rewards);
    void ShowReceived(bool isReceived);
    Handle<DUTaskSkinRewardInfo> Tip() const;

    DUTaskItemRef _row;
};

class DUTaskRightPanel : public UIComponent {
public:
    void SetData(DUTaskItemRef row);
    Task<> CheckShowDialogueItem();  // shows what may be shown by now
    Task<> PlayScoreChangeAnimation(TempDataWithGameStart before);
    void OnTouchBeginHandler();
    void OnWindowCloseHandler();

private:
    void UpdateTaskStatus();
    void InitDatas();
    bool IsNeedPlayShowAnimation() const;
    bool PlaysByItself(const DialogueItemData& line) const;
    void AddItem(DialogueItemData& line);
    void CheckGuideTriggers() const;

    Handle<DUTaskInfoContent> _taskInfoContent;
    Handle<DUTaskDialogueItem> _lastLine;
    std::vector<DialogueItemData> _lines;
    DialogueText _dailyLine;
    DUTaskItemRef _row;
    bool _isFirstLookOverTask = false, _isForcePlayLookOverAnim = false, _isFirstPass = false;
};

}  // namespace Game
