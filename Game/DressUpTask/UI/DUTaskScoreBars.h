// The score of a styling show on a bar: alone towards the task's goals, or against a rival, where the bar shows the
// player's share. What the audience adds or takes is collected beside it and flies in at the end.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class DUTaskLikesButton;
class DUTaskLikesTotalExtendScoreItem;
struct DressUpTaskData;

// Shows "120/400" above the next goal.
class DUTaskStageScoreTips : public UIComponent {
public:
    void ShowTips(float posX, int goalScore, int stage, bool playAnim);
    void SetScore(int score);
    int Stage() const { return _stage; }

private:
    int _goalScore = 0;
    int _stage = -1;
};

// Stands at the end of the bar once the only goal is reached.
class DUTaskPerfectItem : public UIComponent {
public:
    void Show();
    void Hide();

private:
    bool _isShown = false;
};

class DUTaskScoreBar : public UIComponent {
public:
    static constexpr float MaxWidth = 2770;

    virtual Task<> InitUI(std::shared_ptr<DressUpTaskData> task) = 0;
    virtual void CheckScreenAdaptation() = 0;
    void RegisterMessage();
    void UnregisterMessage();
    void PlayExtendScoreFlyAnimation();
    void SkipExtendScoreAnimation();

protected:
    virtual Handle<DUTaskLikesTotalExtendScoreItem> ExtendScoreOf(bool isSelf) const = 0;
    void SetProgressBarValue(float percent);

private:
    struct Listener : Object {};
    std::unique_ptr<Listener> _listener;
};

class DUTaskSingleScoreProgressBar : public DUTaskScoreBar {
public:
    Task<> InitUI(std::shared_ptr<DressUpTaskData> task) override;
    void CheckScreenAdaptation() override;
    void PlayScoreAnimation(int targetScore, float duration);  // 0: at once
    void UpdateScoreDisplay(int score);
    float GetProgressBarValue(int score) const;
    int WinScore() const { return _goals.empty() ? 0 : _goals.front().Score; }
    Handle<DUTaskLikesTotalExtendScoreItem> ExtendScoreItem() const;

protected:
    Handle<DUTaskLikesTotalExtendScoreItem> ExtendScoreOf(bool) const override { return ExtendScoreItem(); }

private:
    struct Goal {
        int Score;
        float Percent;  // of the bar
    };
    Handle<UIComponent> Mark(size_t goal) const;
    void ShowStage(int completed);

    std::vector<Goal> _goals;
    int _currentDisplayScore = 0, _currentDisplayCompletedStage = 0;
};

class DUTaskDoubleScoreProgressBar : public DUTaskScoreBar {
public:
    Task<> InitUI(std::shared_ptr<DressUpTaskData> task) override;
    void CheckScreenAdaptation() override;
    void PlayScoreAnimation(int leftTargetScore, int rightTargetScore, float duration);
    static float GetProgressBarValue(int leftScore, int rightScore);
    Handle<DUTaskLikesTotalExtendScoreItem> LeftExtendScoreItem() const { return ExtendScoreOf(true); }
    Handle<DUTaskLikesTotalExtendScoreItem> RightExtendScoreItem() const { return ExtendScoreOf(false); }

protected:
    Handle<DUTaskLikesTotalExtendScoreItem> ExtendScoreOf(bool isSelf) const override;

private:
    int _left = 0, _right = 0;
    float _percent = 0;
};

}  // namespace Game
