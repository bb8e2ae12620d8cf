#include "Game/BattlePass/BattlePassExitWarningPanel.h"

#include "Engine/Toolkit/UITransition.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

BattlePassExitWarningPanel::BattlePassExitWarningPanel(Handle<UIComponent> root) : _root(root) {
    const bool isFirstTry = Profile<BattlePassProfile>()->QueryCurrentLevelIsFirstEntry();
    auto tips = root->Need<UIComponent>("CompGiveUpTips");
    tips->Need("TextDes")->SetText(StringUtils::GetLocalizedString(
        isFirstTry ? "SEASON_PASS_TIPS_LOSE_FIRST_TRY_POINTS" : "SEASON_PASS_TIPS_LOSE_POINT"));
    tips->Need<UIComponent>("CompScore/CompScoreBase")->SelectPage("ScoreType", isFirstTry ? "Two" : "One");
}

void BattlePassExitWarningPanel::Show() {
    _root->SetVisible(true);
    PlayShow(_root).Detach();
}

Task<> BattlePassExitWarningPanel::PlayShow(Handle<UIComponent> root) {
    TouchHold hold;
    auto score = root->Need<UIComponent>("CompGiveUpTips/CompScore");
    score->Transition("Show").OnLabel("SetGray", [score] { score->Need("CompScoreBase")->SetGreyed(true); });
    score->Transition("Show").Play();
    co_await root->Transition("Show").PlayToEnd();
}

}  // namespace Game
