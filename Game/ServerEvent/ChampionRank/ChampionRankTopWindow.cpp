#include "Game/ServerEvent/ChampionRank/ChampionRankTopWindow.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankHelpWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankMessages.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

namespace Game {

UI_CLASS(ChampionRankTopWindow);
UI_CLASS(ChampionRankHelpWindow);

Task<> ChampionRankHelpWindow::Initialize() {
    Content()->Need("Root/TextTitle")
        ->SetText("[color=#ffee92,#ffd116]" + StringUtils::GetLocalizedString("SEASON_PASS_HELP_WINDOW_TITLE") + "[/color]");
    return RankHelpWindow::Initialize();
}

ChampionRankTopWindow::ChampionRankTopWindow()
    : RankTopWindow(Profile<ChampionRankProfile>(), "Assets/Game/ChampionRank/Prefab/") {}

void ChampionRankTopWindow::TellShown() {
    Messages().DispatchMessage(MessageKey::ChampionRank_ShowTopWindow);
}

}  // namespace Game
