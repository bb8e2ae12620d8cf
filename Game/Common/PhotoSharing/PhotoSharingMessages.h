#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(191, PhotoSharing_OnOpen)
NUMBERED_MESSAGE(192, PhotoSharing_OnClose)
NUMBERED_MESSAGE(193, PhotoSharing_OnPhotoButtonClick)
}  // namespace MessageKey

}  // namespace Game
