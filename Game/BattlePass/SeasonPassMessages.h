#pragma once

#include <memory>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIComponent;
}

namespace Game {

enum class BattlePassRewardType : int;
struct SeasonPassReward;

namespace MessageKey {
NUMBERED_MESSAGE(318, BattlePass_ReceiveFirstReward, BattlePassRewardType)
NUMBERED_MESSAGE(319, BattlePass_ReceiveFinalReward)
NUMBERED_MESSAGE(320, BattlePass_RewardItemOnClick, BattlePassRewardType, int, std::shared_ptr<SeasonPassReward>,
                 Handle<UIComponent>)
NUMBERED_MESSAGE(321, BattlePass_ReceiveNormalReward)
NUMBERED_MESSAGE(403, BattlePass_MainWindowClose)
NUMBERED_MESSAGE(404, BattlePass_StageChange, int, int, int)
NUMBERED_MESSAGE(405, BattlePass_PurchasedTicket, int, int, int)
}  // namespace MessageKey

}  // namespace Game
