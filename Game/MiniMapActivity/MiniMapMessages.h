#pragma once

#include <memory>
#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

struct MiniMapWindowParamters;

namespace MessageKey {
NUMBERED_MESSAGE(423, MiniMap_PurchaseKeySuccess, int, bool)
NUMBERED_MESSAGE(424, MiniMap_LevelSuccess)
NUMBERED_MESSAGE(425, MiniMap_ClaimGiftBox)
NUMBERED_MESSAGE(426, MiniMap_ClosePurchaseWindow)
NUMBERED_MESSAGE(427, MiniMap_RefershBtnClaimAll)
NUMBERED_MESSAGE(428, MiniMap_CloseMainWindow)
NUMBERED_MESSAGE(429, MiniMap_ShowMiniMapRestaurantPanel, std::shared_ptr<MiniMapWindowParamters>)
NUMBERED_MESSAGE(430, MiniMap_ShowMiniMapMainPanel)
NUMBERED_MESSAGE(431, MiniMap_BackToMainWindow)
NUMBERED_MESSAGE(432, MiniMap_ChangeTitleText, std::string)
}  // namespace MessageKey

}  // namespace Game
