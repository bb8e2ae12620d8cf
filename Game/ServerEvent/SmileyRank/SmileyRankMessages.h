/*
 * Defines the event's messages and the types they carry. The event's windows and StampBar send
 * claims through them, and SmileyRankProfile answers, so neither calls the other's claiming
 * methods.
 */
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

class MenuActivityScore;

namespace MessageKey {
NUMBERED_MESSAGE(365, SmileyRank_GetJoinReward)
NUMBERED_MESSAGE(366, SmileyRank_GetScoreInGame, int, Handle<MenuActivityScore>)  // stamps
NUMBERED_MESSAGE(367, SmileyRank_SettleScoreInGame)
NUMBERED_MESSAGE(368, SmileyRank_GetStageReward, int)  // the stage
NUMBERED_MESSAGE(369, SmileyRank_ShowTopWindow)
NUMBERED_MESSAGE(370, SmileyRank_GetRankReward)
}  // namespace MessageKey

}  // namespace Game
