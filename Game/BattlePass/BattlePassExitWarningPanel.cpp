/*
 * Fills a warning into a component it is handed and plays its entrance. The constructor picks the
 * text and the score page once, by whether the current level is a first try; Show then makes the
 * component visible and starts the animation without waiting for it.
 */
#include "Game/BattlePass/BattlePassExitWarningPanel.h"

#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

BattlePassExitWarningPanel::BattlePassExitWarningPanel(Handle<UIComponent> root) : _root(root) {
    const bool isFirstTry = Profile<BattlePassProfile>()->QueryCurrentLevelIsFirstEntry();
    auto tips = root->Need<UIComponent>("CompGiveUpTips");
    tips->Need("TextDes")->SetText(StringUtils::GetLocalizedString(isFirstTry ? "SEASON_PASS_TIPS_LOSE_FIRST_TRY_POINTS"
                                                                              : "SEASON_PASS_TIPS_LOSE_POINT"));
    tips->Need<UIComponent>("CompScore/CompScoreBase")->SelectPage("ScoreType", isFirstTry ? "Two" : "One");
}

void BattlePassExitWarningPanel::Show() {
    _root->SetVisible(true);
    PlayShow(_root).Detach();
}

// Static and given the root by value, so the detached coroutine doesn't depend on the panel object
// still being there.
Task<> BattlePassExitWarningPanel::PlayShow(Handle<UIComponent> root) {
    TouchHold hold;
    auto score = root->Need<UIComponent>("CompGiveUpTips/CompScore");
    Handle<SceneObject> dust = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/Effect/BattlePassEffect/Prefabs/Effect_UI_BattlePassGrayLockPs.prefab",
        score->Need<UIGraph>("GraphEffect"), 100);
    // The component may have gone while the effect was loading.
    if (!root) co_return;
    if (dust) dust->SetActive(false);
    // Hooked in before Play, so the label can't be passed unheard. The score turns grey and the
    // dust appears at the same moment.
    score->Transition("Show").OnLabel("SetGray", [score, dust] {
        score->Need("CompScoreBase")->SetGreyed(true);
        if (dust) dust->SetActive(true);
    });
    score->Transition("Show").Play();
    co_await root->Transition("Show").PlayToEnd();
}

}  // namespace Game
