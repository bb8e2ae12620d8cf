#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(403, BattlePass_MainWindowClose)
NUMBERED_MESSAGE(404, BattlePass_StageChange, int, int, int)  // season, stage, track
NUMBERED_MESSAGE(405, BattlePass_PurchasedTicket, int, int, int)  // season, highest open stage, kind of ticket
}  // namespace MessageKey

}  // namespace Game
