// The windows that open in the town by themselves.
#pragma once

#include "Game/Common/Message/Message.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

// A level whose start window shall open.
struct LevelParam {
    int levelId = 0;
    LevelType levelType{};
};

namespace MessageKey {
NUMBERED_MESSAGE(48, MainTown_UpgradeWindowTimer)
// The next level; the one just played, or -1
NUMBERED_MESSAGE(49, MainTown_AfterGameWinCheckOpenWindow, LevelParam, int)
NUMBERED_MESSAGE(50, MainTown_StartCheckActivityGuide)
NUMBERED_MESSAGE(305, ModalWindow_EnqueueLevelSelectWindow, LevelParam)
NUMBERED_MESSAGE(306, ModalWindow_EndOfQueueCheck)
NUMBERED_MESSAGE(307, ModalWindow_ClearQueue)
}  // namespace MessageKey

}  // namespace Game
