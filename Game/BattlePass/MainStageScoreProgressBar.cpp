/*
 * Shows the points of the stage in progress and animates the change when points were won.
 * RefreshUI stores the newest StageData in _currentShowStageData as the state on screen.
 * PlayScoreChangeAnimation starts from that stored state, moves to a freshly queried one, and ends
 * in RefreshUI, which stores the new state for next time. RefreshUI therefore has to run before
 * the first animation, or it starts from an empty StageData.
 */
#include "Game/BattlePass/MainStageScoreProgressBar.h"

#include <algorithm>
#include <cmath>

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

UI_CLASS(MainStageScoreProgressBar);

void MainStageScoreProgressBar::RefreshUI() {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    const StageData& shown = _currentShowStageData = pass->QueryNewestStageData(true);
    auto bar = Need<UIProgressBar>("ProgressBarScore");
    // A season without stages reports a MaxStageScore of 0; the bar still gets a maximum of 1.
    bar->SetMax(std::max(1, shown.MaxStageScore));
    bar->SetValue(shown.CurrentStageScore);
    // Triple is asked first, so it wins when both bonuses hold.
    Need<UIComponent>("BtnScoreHelp")
        ->SelectPage("MultipleSignboard", pass->CheckIsTripleScore()   ? "Three"
                                          : pass->CheckIsDoubleScore() ? "Two"
                                                                       : "One");
    Need("BtnBuyScore/TextStage")->SetText(std::to_string(shown.Stage));
    Need("BtnBuyScore/ImageAdd")->SetVisible(!shown.ScoreIsFull && !pass->Season().ScoreSale.empty());
}

// A full stage first fills up, and the next one begins at nothing.
Task<> MainStageScoreProgressBar::PlayScoreChangeAnimation() {
    constexpr float Fill = 0.3f;
    // Copies, because the member may be replaced by RefreshUI while this waits.
    const StageData old = _currentShowStageData, now = Profile<BattlePassProfile>()->QueryNewestStageData(true);
    auto bar = Need<UIProgressBar>("ProgressBarScore");
    if (old.Stage != now.Stage) {
        bar->TweenTo(old.MaxStageScore, Fill);
        // A little longer than the tween, so the bar stands full for a moment before the number
        // counts up.
        co_await Seconds(Fill + 0.1);
        co_await CountStages(old.Stage, now.Stage);
        bar->SetMax(std::max(1, now.MaxStageScore));
        bar->SetValue(0);
    }
    if (now.CurrentStageScore > 0) {
        bar->TweenTo(now.CurrentStageScore, Fill);
        co_await Seconds(Fill);
    }
    RefreshUI();
}

Task<> MainStageScoreProgressBar::CountStages(int from, int to) {
    constexpr float Larger = 1.2f, Grow = 0.1f;
    Handle<UIObject> button = Need("BtnBuyScore"), text = Need("BtnBuyScore/TextStage");
    auto scale = [button](float size) { button->SetScale(size); };
    // Not awaited: the badge grows while the number counts. Growing takes 0.1 s and counting at
    // least 0.2 s, so it is done before the shrinking below begins.
    Tween::FromTo<float>(button.Life(), 1, Larger, Grow, scale);
    // One stage takes 0.2 s, three take 0.6 s, five or more take 1 s.
    const float seconds = std::clamp(static_cast<float>(to - from) * 0.2f, 0.2f, 1.0f);
    co_await Tween::FromTo<float>(text.Life(), static_cast<float>(from), static_cast<float>(to), seconds,
                                  [text](float stage) { text->SetText(std::to_string(std::lround(stage))); })
        .SetEase(Ease::Linear)
        .WaitForEnd();
    co_await Tween::FromTo<float>(button.Life(), Larger, 1, Grow, scale).WaitForEnd();
}

}  // namespace Game
