/*
 * Declares the messages numbered 20 to 22, whose keys concern refreshing the achievements.
 */
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(20, Achievements_Refresh)
NUMBERED_MESSAGE(21, Achievements_RefreshList)
NUMBERED_MESSAGE(22, Achievements_ClaimRefresh)
}  // namespace MessageKey

}  // namespace Game
