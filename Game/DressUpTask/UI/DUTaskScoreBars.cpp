/*
 * Draws the score of a styling show as a bar, with its numbers, goal marks and tips. On the single
 * bar InitUI has to come before CheckScreenAdaptation, since the layout is worked out from the
 * goals it collects. Later scores enter through PlayScoreAnimation, which stores the target at
 * once and then draws it or counts up to it; on the single bar each step of the count passes
 * through UpdateScoreDisplay, so fill, stage and tips move together. The bar against a rival
 * counts two numbers and moves the share with a tween of its own. Extra scores arrive as messages
 * once RegisterMessage has run.
 */
#include "Game/DressUpTask/UI/DUTaskScoreBars.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/UI/DUTaskLikes.h"
#include "Game/DressUpTask/UI/DUTaskRequirements.h"
#include "Game/DressUpTask/UI/DUTaskScoreItems.h"

namespace Game {

UI_CLASS(DUTaskStageScoreTips);
UI_CLASS(DUTaskPerfectItem);
UI_CLASS(DUTaskSingleScoreProgressBar);
UI_CLASS(DUTaskDoubleScoreProgressBar);

// Centres the tips on posX in every case, but takes a goal only when the stage changes. A repeated
// call for the same stage, as after a resize, just moves them and plays nothing. _stage starts at
// -1, so the first call for a real stage gets through.
void DUTaskStageScoreTips::ShowTips(float posX, int goalScore, int stage, bool playAnim) {
    SetX(posX - Width() / 2);
    if (stage == _stage) return;
    _goalScore = goalScore;
    _stage = stage;
    SetVisible(true);
    if (playAnim) Transition("Show").Play();
}
void DUTaskStageScoreTips::SetScore(int score) {
    Need("TextScore")->SetText(Format("{0}/{1}", score, _goalScore));
}

void DUTaskPerfectItem::Show() {
    // The flag lets repeated calls pass without a second sound or jump.
    if (std::exchange(_isShown, true)) return;
    // A fade begun by Hide may still be running and would go on lowering the alpha that is set
    // next.
    Tween::KillAllOf(*this);
    SetAlpha(1);
    SetVisible(true);
    PlaySound(SoundEffect::DUTaskPerfect);
    Transition("Jump").Play();
}
void DUTaskPerfectItem::Hide() {
    if (!std::exchange(_isShown, false)) return;
    // Starts from the present alpha and drops the visibility only when the fade is complete.
    Tween::FromTo<float>(*this, Alpha(), 0, 0.2f, [this](float alpha) { SetAlpha(alpha); }).OnComplete([this] {
        SetVisible(false);
    });
}

// What both bars share

void DUTaskScoreBar::RegisterMessage() {
    // Both handlers are registered in the name of this object and not of the bar, so that
    // UnregisterMessage can end them by destroying it while the bar lives on.
    _listener = std::make_unique<Listener>();
    Messages().RegisterMessage(MessageKey::DressUpTask_LikesButtonClick, *_listener,
                               [this](const Handle<DUTaskLikesButton>& button) {
                                   ExtendScoreOf(button->IsSelf())->AddScore(button->ExtendScore());
                               });
    Messages().RegisterMessage(MessageKey::DressUpTask_ComboToExtendScore, *_listener,
                               [this](int score, bool isSelf) { ExtendScoreOf(isSelf)->AddScore(score); });
}
void DUTaskScoreBar::UnregisterMessage() {
    _listener = nullptr;
}
void DUTaskScoreBar::PlayExtendScoreFlyAnimation() {
    Transition("ExtendScoreFly").Play();
}
void DUTaskScoreBar::SkipExtendScoreAnimation() {
    Transition("ExtendScoreFly").Stop();
    // The single bar answers with the same item for both sides, so there the second pass changes
    // nothing.
    for (bool isSelf : {true, false}) ExtendScoreOf(isSelf)->SetVisible(false);
}
void DUTaskScoreBar::SetProgressBarValue(float percent) {
    auto bar = Need<UIProgressBar>("ProgressBarScore");
    bar->SetValue(percent);
    // Keeps the middle of the glow on the edge of the fill: on a bar 1000 wide at 50 percent, a
    // glow 40 wide goes to 500 - 20 = 480. A bar without a glow is allowed.
    if (auto glow = bar->Find("GraphProgressBarEffect")) glow->SetX(bar->Width() * percent / 100 - glow->Width() / 2);
}

// Towards the goals

Handle<DUTaskLikesTotalExtendScoreItem> DUTaskSingleScoreProgressBar::ExtendScoreItem() const {
    return Need<DUTaskLikesTotalExtendScoreItem>("CompExtendScore");
}
Handle<UIComponent> DUTaskSingleScoreProgressBar::Mark(size_t goal) const {
    return Find<UIComponent>(Format("GraphGoalPoint_{0}", goal + 1));
}

Task<> DUTaskSingleScoreProgressBar::InitUI(std::shared_ptr<DressUpTaskData> task) {
    Need<DUTaskAvatar>("CompAvatar")->SetNpcAvatar(AvatarPosition::ScoreWindow, *task);
    const DressUpDailyTaskData* daily = task->AsDressUpDailyTaskData();
    const DressUpTaskEntry* entry = task->TaskEntry();
    _goals.clear();
    // A daily task, or one without stages, gets a single goal at the very end of the bar. Having
    // fewer than two goals is what later chooses the perfect item instead of the marks.
    if (daily || !entry->IsStageGoal()) {
        _goals.push_back({daily ? daily->GoalValue : entry->MaxGoalScore(), 100});
        return {};
    }
    for (int score : entry->GoalValue)
        _goals.push_back({score, static_cast<float>(score) / static_cast<float>(entry->MaxGoalScore()) * 100});
    // Marks neither touch one another nor leave all the way to the last of them.
    for (size_t i = _goals.size() - 1; i-- > 0;) {
        const float next = _goals[i + 1].Percent;
        _goals[i].Percent = next - std::clamp(next - _goals[i].Percent, 10.0f, 20.0f);
    }
    return {};
}

void DUTaskSingleScoreProgressBar::CheckScreenAdaptation() {
    if (Width() > MaxWidth) SetWidth(MaxWidth);
    auto tips = Need<DUTaskStageScoreTips>("CompGoalScoreTips");
    if (_goals.size() < 2) {
        Need("CompPerfect")->SetX(Width());
        tips->ShowTips(Width(), WinScore(), 1, false);
    } else {
        for (size_t i = 0; i < _goals.size(); ++i) {
            auto mark = Mark(i);
            if (!mark) continue;
            // The last mark is drawn 15 units short of its goal's position; the others stand
            // exactly on theirs.
            mark->SetX(_goals[i].Percent / 100 * Width() - (i + 1 == _goals.size() ? 15.0f : 0.0f));
            mark->SetVisible(true);
        }
        // Stage() is still -1 before the tips have been shown, which counts as stage 1 here.
        // Afterwards the stage is unchanged and ShowTips merely moves the tips to the new width.
        const int stage = std::max(1, tips->Stage());
        const Goal& next = _goals[static_cast<size_t>(stage) - 1];
        tips->ShowTips(next.Percent / 100 * Width(), next.Score, stage, false);
    }
    // Redraws fill and glow for the new width. A count in progress is cut short and its target
    // shown at once.
    PlayScoreAnimation(_currentDisplayScore, 0);
}

// Interpolates between neighbouring goals, because their places on the bar are not proportional to
// their scores. With goals of 100 at 60 percent and 400 at 80, a score of 250 gives 60 + 150 / 300
// * 20 = 70. Scores below 1 give 0, and those beyond the last goal give 100.
float DUTaskSingleScoreProgressBar::GetProgressBarValue(int score) const {
    if (score < 1) return 0;
    Goal before{0, 0};
    for (const Goal& goal : _goals) {
        if (score <= goal.Score)
            return before.Percent + static_cast<float>(score - before.Score) /
                                        static_cast<float>(std::max(1, goal.Score - before.Score)) *
                                        (goal.Percent - before.Percent);
        before = goal;
    }
    return 100;
}

void DUTaskSingleScoreProgressBar::PlayScoreAnimation(int targetScore, float duration) {
    // Holds the target and not the number on screen. A new count therefore starts from the
    // previous target, and asking for the same target again leaves a running count alone.
    const int before = std::exchange(_currentDisplayScore, targetScore);
    auto text = Need("TextScore");
    if (duration <= 0) {
        Tween::KillAllOf(text.Life());
        UpdateScoreDisplay(targetScore);
    } else if (before != targetScore) {
        CountUp(text, before, targetScore, duration, [this](int score) { UpdateScoreDisplay(score); }).Detach();
    }
}

void DUTaskSingleScoreProgressBar::UpdateScoreDisplay(int score) {
    Need("TextScore")->SetText(std::to_string(score));
    SetProgressBarValue(GetProgressBarValue(score));
    // A goal counts as reached when the score equals it: with 100, 400 and 1000, a score of 400
    // gives 2.
    const auto stage = std::ranges::count_if(_goals, [score](const Goal& goal) { return goal.Score <= score; });
    ShowStage(static_cast<int>(stage));
    // Has to follow ShowStage, which may have given the tips a new goal to print behind the slash.
    Need<DUTaskStageScoreTips>("CompGoalScoreTips")->SetScore(score);
}

void DUTaskSingleScoreProgressBar::ShowStage(int completed) {
    // This runs for each step of a count, so nothing may happen unless the number of reached goals
    // has changed.
    const int before = std::exchange(_currentDisplayCompletedStage, completed);
    if (completed == before) return;
    if (_goals.size() < 2) {
        auto perfect = Need<DUTaskPerfectItem>("CompPerfect");
        return completed < 1 ? perfect->Hide() : perfect->Show();
    }
    for (size_t i = 0; i < _goals.size(); ++i) {
        const bool isReached = static_cast<int>(i) < completed, wasReached = static_cast<int>(i) < before;
        auto mark = Mark(i);
        // Only marks that change sides are touched. Going from 1 to 3 plays the second and third;
        // a falling score turns marks back to idle without sound or transition.
        if (!mark || isReached == wasReached) continue;
        mark->SelectPage("Status", isReached ? "done" : "idle");
        if (!isReached) continue;
        mark->Transition("show").Play();
        PlaySound(SoundEffect::DUTaskStageComplete);
    }
    // It only goes forward: a goal that is lost again was reached all the same.
    const int next = std::clamp(completed + 1, 1, static_cast<int>(_goals.size()));
    auto tips = Need<DUTaskStageScoreTips>("CompGoalScoreTips");
    const Goal& goal = _goals[static_cast<size_t>(next) - 1];
    if (tips->Stage() < next) tips->ShowTips(goal.Percent / 100 * Width(), goal.Score, next, true);
}

// Against a rival

Handle<DUTaskLikesTotalExtendScoreItem> DUTaskDoubleScoreProgressBar::ExtendScoreOf(bool isSelf) const {
    return Need<DUTaskLikesTotalExtendScoreItem>(isSelf ? "CompLeftExtendScore" : "CompRightExtendScore");
}
Task<> DUTaskDoubleScoreProgressBar::InitUI(std::shared_ptr<DressUpTaskData> task) {
    Need<DUTaskAvatar>("CompRightAvatar")->SetNpcAvatar(AvatarPosition::ScoreWindow, *task);
    return Need<DUTaskAvatar>("CompLeftAvatar")->SetSelfAvatar(AvatarPosition::ScoreWindow);
}
void DUTaskDoubleScoreProgressBar::CheckScreenAdaptation() {
    if (Width() > MaxWidth) SetWidth(MaxWidth);
    PlayScoreAnimation(_left, _right, 0);
}
// Gives the player's share in percent: 300 against 100 gives 75. Equal scores, 0 to 0 included,
// give 50. The two tests below leave only scores of at least 1 for the division.
float DUTaskDoubleScoreProgressBar::GetProgressBarValue(int leftScore, int rightScore) {
    if (leftScore == rightScore) return 50;
    if (leftScore < 1) return 0;
    if (rightScore < 1) return 100;
    return static_cast<float>(leftScore) / static_cast<float>(leftScore + rightScore) * 100;
}
void DUTaskDoubleScoreProgressBar::PlayScoreAnimation(int leftTargetScore, int rightTargetScore, float duration) {
    auto count = [duration](Handle<UIObject> text, int& shown, int target) {
        const int before = std::exchange(shown, target);
        if (duration <= 0) {
            Tween::KillAllOf(text.Life());
            text->SetText(std::to_string(target));
        } else if (before != target) {
            CountUp(text, before, target, duration, [text](int score) {
                text->SetText(std::to_string(score));
            }).Detach();
        }
    };
    count(Need("TextLeftScore"), _left, leftTargetScore);
    count(Need("TextRightScore"), _right, rightTargetScore);

    auto bar = Need<UIProgressBar>("ProgressBarScore");
    // Both counts have stored their targets by now, so the bar heads for the final share while the
    // numbers are still running.
    const float target = GetProgressBarValue(_left, _right);
    const float before = std::exchange(_percent, target);
    // An unchanged share leaves a running tween alone. With no duration the bar is redrawn all the
    // same, as its width may have changed.
    if (duration > 0 && target == before) return;
    Tween::KillAllOf(bar.Life());
    if (duration <= 0) return SetProgressBarValue(target);
    // Starts from the value shown and not from the old target, so an interrupted move goes on
    // without a jump. A full or empty bar gets there in 0.3 seconds whatever the duration.
    Tween::FromTo<float>(bar.Life(), static_cast<float>(bar->Value()), target,
                         target == 0 || target == 100 ? 0.3f : duration,
                         [this](float percent) { SetProgressBarValue(percent); })
        .SetEase(Ease::Linear);
}

}  // namespace Game
