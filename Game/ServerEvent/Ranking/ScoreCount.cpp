/*
 * Plays the growth of a score as one coroutine: a pause, the transition, the stars, then the
 * number. The row may vanish during any wait, so the handles are tested again after it. The names
 * come by value because they are still needed after the first wait.
 */
#include "Game/ServerEvent/Ranking/ScoreCount.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

Task<> CountUpScore(Handle<UIComponent> row, std::string text, std::string effect, int from, int to, float seconds,
                    Callback begins) {
    co_await Seconds(0.3f);
    if (!row) co_return;
    PlaySound(SoundEffect::ScoreShow);
    co_await row->Transition("ChangeScore").PlayToEnd();
    if (!row) co_return;
    Handle<UIGraph> stars = row->Need<UIGraph>(effect);
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_UI_StarSpreadOut.prefab", stars, 130).Detach();
    PlaySound(SoundEffect::ScoreHide);
    co_await Seconds(0.4f);
    if (!row) co_return;
    // Called just before the number starts to run, and not at all if the row has gone by then.
    if (begins) begins();
    Handle<UIObject> number = row->Need(text);
    co_await Tween::FromTo<int>(number.Life(), from, to, seconds,
                                [number](int score) { number->SetText(std::to_string(score)); })
        .SetEase(Ease::Linear)
        .WaitForEnd();
    if (!number) co_return;
    // Whatever the last step of the tween wrote, the text ends on the exact score.
    number->SetText(std::to_string(to));
    co_await Seconds(0.3f);
    if (stars) stars->SetContent(nullptr);
}

}  // namespace Game
