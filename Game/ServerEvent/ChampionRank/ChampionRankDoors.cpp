#include "Game/Activity/EventWindow.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/EventKind.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankPreviewWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankTopWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankWindow.h"

namespace Game {

REGISTER(EventKind::Of<ChampionRankProfile, RankEventConfig>());
REGISTER(EventWindow::Of<ChampionRankProfile>(OpenWindow<ChampionRankWindow>));
REGISTER(EventWindow::Of<ChampionRankProfile>(OpenWindow<ChampionRankPreviewWindow>, EventWindow::Preview));
REGISTER(EventWindow::Of<ChampionRankProfile>(OpenWindow<ChampionRankTopWindow>, EventWindow::RankTop));

}  // namespace Game
