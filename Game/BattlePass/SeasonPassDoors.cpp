#include "Game/Activity/EventWindow.h"
#include "Game/BattlePass/BattlePassDoubleScoreWindow.h"
#include "Game/BattlePass/BattlePassMainWindow.h"

namespace Game {

REGISTER(EventWindow{"season_pass", OpenWindow<BattlePassMainWindow>});
REGISTER(EventWindow{"double_season_pass_points", OpenWindow<BattlePassDoubleScoreWindow>});

}  // namespace Game
