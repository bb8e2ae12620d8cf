/*
 * Keys by which the champions' windows ask ChampionRankProfile to act, without calling it.
 */
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(388, ChampionRank_ShowTopWindow)
NUMBERED_MESSAGE(389, ChampionRank_GetRankReward)
NUMBERED_MESSAGE(390, ChampionRank_GetJoinReward)
}  // namespace MessageKey

}  // namespace Game
