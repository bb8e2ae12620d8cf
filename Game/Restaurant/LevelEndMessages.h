// What brings a running level to its end.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class LevelResult : int;

namespace MessageKey {
NUMBERED_MESSAGE(126, LevelManager_GameSettlementFail, LevelResult, Callback)
NUMBERED_MESSAGE(128, LevelManager_TimeOverWin)
NUMBERED_MESSAGE(129, LevelManager_CustomerOverWin)
NUMBERED_MESSAGE(130, LevelManager_LimitTimerExpire)
NUMBERED_MESSAGE(131, LevelManager_UnCostCustomerExpire)
}  // namespace MessageKey

}  // namespace Game
