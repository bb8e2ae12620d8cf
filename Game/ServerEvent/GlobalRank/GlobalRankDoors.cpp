/*
 * Two ways to the rankings: the HUD's button, tied to the Rankings system, and a direct call that
 * opens the window.
 */
#include "Game/Activity/EventWindow.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"

namespace Game {

REGISTER(HudFeature{"BtnRank", Systems::Rankings, OpenWindowOnline<GlobalRankWindow>});

void GoToManager::GoToGlobalRank() {
    OpenWindow<GlobalRankWindow>();
}

}  // namespace Game
