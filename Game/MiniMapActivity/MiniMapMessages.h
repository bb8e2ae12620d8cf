// Between the map and its two views.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game::MessageKey {

NUMBERED_MESSAGE(427, MiniMap_RefershBtnClaimAll)
NUMBERED_MESSAGE(428, MiniMap_CloseMainWindow)
NUMBERED_MESSAGE(429, MiniMap_ShowMiniMapRestaurantPanel, int)  // the region
NUMBERED_MESSAGE(430, MiniMap_ShowMiniMapMainPanel)
NUMBERED_MESSAGE(432, MiniMap_ChangeTitleText, std::string)  // empty: the feast's own

}  // namespace Game::MessageKey
