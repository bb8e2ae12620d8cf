// The photo of a story.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(194, DialoguePhotoSharing_OnClose)
NUMBERED_MESSAGE(195, DialoguePhotoSharing_OnPhotoButtonClick)
}  // namespace MessageKey

}  // namespace Game
