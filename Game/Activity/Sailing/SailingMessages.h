#pragma once

#include <vector>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIComponent;
}

namespace Game {

struct Reward;

namespace MessageKey {
NUMBERED_MESSAGE(438, Sailing_PlayerScoreChange)
NUMBERED_MESSAGE(439, Sailing_PlayerWin)
NUMBERED_MESSAGE(440, Sailing_RefreshEntry)
NUMBERED_MESSAGE(441, Sailing_ShowTips, Handle<UIComponent>, std::vector<Reward>)
NUMBERED_MESSAGE(442, Sailing_HideTips, bool)  // whether animated
NUMBERED_MESSAGE(443, Sailing_RefershBotScore)
// Rank, first level, highest and lowest pace of the others
NUMBERED_MESSAGE(444, Sailing_TurnComplate, int, int, int, int)
}  // namespace MessageKey

}  // namespace Game
