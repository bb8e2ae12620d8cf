#include "Game/Activity/EventWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankPreviewWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankTopWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankWindow.h"

namespace Game {

REGISTER(EventWindow{"champion_rank", OpenWindow<ChampionRankWindow>});
REGISTER(EventWindow{"champion_rank", OpenWindow<ChampionRankPreviewWindow>, EventWindow::Preview});
REGISTER(EventWindow{"champion_rank", OpenWindow<ChampionRankTopWindow>, EventWindow::RankTop});

}  // namespace Game
