/*
 * Plays the two warnings before points are lost, and counts in ShowStage those that ran to their
 * end. PlayFirst makes the root visible, PlayLast drains the progress bar and then calls back.
 * IsShow becomes true when the second has ended, so PlayFirst has to come before PlayLast.
 */
#include "Game/Activity/DizivezuveFun/DizivezuveFunExitWarningPanel.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {

Task<> DizivezuveFunExitWarningPanel::PlayFirst() {
    TouchHold hold;
    _root->SetVisible(true);
    auto score = _root->Need<UIComponent>("CompGiveUpTips/CompScore");
    // Set before Play, so that the label finds its handler when the transition reaches it.
    score->Transition("Show").OnLabel("SetGray", [score] { score->Need("CompScoreBase")->SetGreyed(true); });
    score->Transition("Show").Play();
    co_await _root->Transition("Show").PlayToEnd();
    ShowStage = 1;
}

Task<> DizivezuveFunExitWarningPanel::PlayLast(Callback closeCallback) {
    constexpr float Step = 0.3f;
    {
        // The braces end this hold before closeCallback runs, so the callback doesn't start under
        // it.
        TouchHold hold;
        Handle<DizivezuveFunProfile> cake = Profile<DizivezuveFunProfile>();
        const auto [from, to] = cake->GetCurScopeWithUnsettledScore();
        const int total = cake->CurScoreAndUnsettledScore();
        auto bar = _root->Need<UIProgressBar>("Progress");
        auto fade = [bar](float start, float end) {
            return Tween::FromTo<float>(bar.Life(), start, end, Step, [bar](float alpha) { bar->SetAlpha(alpha); })
                .WaitForEnd();
        };
        bar->SetVisible(true);
        // Counted within the current stage: from 5 to 8 with a total of 7 reads 2/3.
        bar->Need("value")->SetText(Format("{0}/{1}", total - from, to - from));
        bar->SelectPage("BoxType", cake->GetRewardsStageOfScore(total) == cake->MaxStage() ? "Final" : "Normal");
        // At least 1, so the bar has a length even if both ends of the scope are equal.
        bar->SetMax(std::max(to - from, 1));
        bar->SetValue(total - from);
        co_await fade(0, 1);
        co_await bar->TweenTo(0, Step).WaitForEnd();
        bar->Need("value")->SetText(Format("0/{0}", to - from));
        co_await Seconds(Step);
        co_await fade(1, 0);
        ShowStage = 2;
    }
    if (closeCallback) closeCallback();
}

}  // namespace Game
