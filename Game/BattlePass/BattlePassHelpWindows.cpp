/*
 * Shows two help pages on one shared base window. Initialize loads the panel that the derived
 * class names, lets Fill put in its texts and effects, and then listens for the tap;
 * DoShowAnimation plays the page's own transition. DoShowAnimation and CloseWindow use _panelBase
 * unchecked, so Initialize has to be through before either runs.
 */
#include "Game/BattlePass/BattlePassHelpWindows.h"

#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/BattlePass/BattlePassCustomizeConfig.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/BattlePass/SeasonLook.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(BattlePassRewardHelpWindow);
UI_CLASS(BattlePassScoreHelpWindow);

Task<> BattlePassHelpWindow::Initialize() {
    Handle<UIComponent> panel = co_await AddSeasonPanel(Content(), PanelName());
    _panelBase = panel->Need<UIComponent>("CompPanelBase");
    Fill(*_panelBase);
    // A tap during the entrance is ignored, so the page can't be dismissed before its steps have
    // been played.
    panel->OnClick.Add(*this, [this] {
        if (!_panelBase->Transition("Show").IsPlaying()) CloseWindow();
    });
}

void BattlePassRewardHelpWindow::Fill(UIComponent& panel) {
    UIHolder::Put("Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab",
                  panel.Find("CompStep_3/GraphEffectDown"), {2, 2, 2})
        .Detach();
}

void BattlePassScoreHelpWindow::Fill(UIComponent& panel) {
    panel.Need("TextTitle")->SetText(StringUtils::GetLocalizedString(
        Profile<BattlePassProfile>()->Season().IsReusable ? "SEASON_PASS_TIPS_GET_BONUS_PASS_POINTS"
                                                          : "SEASON_PASS_TIPS_HOW_TO_GET_SEASON_POINTS"));
    // The stage number comes from the config, so the text follows a changed setting.
    panel.Need("CompStep_3/Words")
        ->SetText(StringUtils::GetLocalizedString("SEASON_PASS_HELP_6",
                                                  Config<BattlePassCustomizeConfig>().UnlockTripleScoreMinStage));
    for (const char* step : {"CompStep_2", "CompStep_3"})
        UIHolder::Put("Assets/Game/Effects/Effect_UI_BattlePassStar.prefab",
                      panel.Find(std::string(step) + "/GraphEffectUp"))
            .Detach();
}

// OnShown is called right away and doesn't wait for the transition to end.
void BattlePassHelpWindow::DoShowAnimation() {
    _panelBase->Transition("Show").Play();
    OnShown();
}

// The tap waits for the transition, but a direct call may come while it still plays, hence the
// stop.
void BattlePassHelpWindow::CloseWindow() {
    _panelBase->Transition("Show").Stop();
    Close();
}

}  // namespace Game
